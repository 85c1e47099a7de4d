#pragma once

#include "cookbook/Stall.h"
#include "deco/ItemInfo.h"
#include "social/SocialCookingInfo.h"
#include "social/SocialFoodInfo.h"

class MapBalloon;

// The stand where friends buy dishes, a portion a day each. When one is sold out, a tap on its balloon brings
// the gold and makes room. At a friend's the player buys there, which brings gold as well. Each restaurant
// has one.
class SocialOvenDeco : public ItemInfo, public Stall {
 public:
  using ItemInfo::ItemInfo;

  // --- What it cooks ---
  Request* requestCooking(const SocialCookingInfo& dish, const RecipePanel::Offer& offer) override;
  Request* requestRemoval(const Cooking& cooking, int refund) override;
  Request* requestSlot() override;

  // --- On the floor, where it stays ---
  bool canSell() const override { return false; }
  bool canToStorage() const override { return false; }
  bool canBuyOneMore() const override { return false; }
  void drawItem(Shop* shop) override;
  void process();
  void enterDeco() override;
  void exitDeco() override;

  // --- Its balloon and screens ---
  void balloonClicked();
  void openCookBook();
  void openCookingInfo();  // a bubble about the first dish

 protected:
  SocialFoodInfo* recipeOf(const Cooking& cooking) const override;
  int& boughtSlots() const override;
  Request* requestCompletion(const SocialCookingInfo& dish, int cash, int potion) override;
  Request* reportCompletion(const SocialCookingInfo& dish) override;

 private:
  // Where rewards pop out.
  engine::Vec2 overCounter() const;
  void askForSales();
  void getSocialCookingInfoCompleted();
  void finishSale();
  void socialCookingSellCompleteCompleted();

  bool sellsToVisitor() const;
  void buyPortion();
  void socialFoodTouchCompleted(const Request& answered);

  engine::Weak<MapBalloon> m_menu;
  engine::Weak<engine::Node> m_smoke;
  bool m_isDecorating = false;
  int m_socialExp = 0;  // of the dish that is sold out
};
