#pragma once

#include <vector>

#include "character/chef/ChefInfo.h"
#include "cookbook/CookingInfo.h"
#include "cookbook/FoodInfo.h"
#include "cookbook/Stove.h"
#include "deco/ItemInfo.h"
#include "tutorial/HandPlace.h"

// A cooking station, with the chef who stands at it and what is being cooked.
class OvenDeco : public ItemInfo, public Stove {
 public:
  using ItemInfo::ItemInfo;

  // Makes the chef.
  void Init();
  Tile getChefPos() const { return getBackPos(); }  // the tile where the chef stands
  // The chef's back is seen, and the oven in front.
  bool isChefAtFront() const { return direction == 1 || direction == 2; }
  void process() { chef->process(); }
  std::vector<Tile> footprint() const override { return {getTile(), getBackPos()}; }

  engine::Ref<ChefInfo> chef;

  // Where the player last was in its cook book.
  struct {
    int recipe = 0;  // chosen, by its place among the oven's own
    engine::Vec2 offset;
  } cookBookPlace;

  // --- What it cooks: one dish after the other (OvenCookings.cpp) ---
  std::vector<engine::Ref<CookingInfo>> cookings;  // the one that finishes first stands first
  CookingInfo* getCookingInfo(int index) const override;
  // Its recipe in the books of its restaurant.
  FoodInfo* getFoodInfo(int index) const override;
  void drawDish(int place, engine::Node* plate) const override;
  // Its time is up.
  void finishCooking(int index);
  int getInstant(const Cooking& cooking) const override;
  void finishNow(Cooking* cooking, int cash, int potion) override;
  bool tellsRefund() const override { return floor == 0; }
  Request* requestRemoval(const Cooking& cooking, int refund) override;
  void removeCookingInfo(int index) override;
  bool takesVideos() const override { return true; }
  engine::Object* offerVideo(Cooking* cooking) override;
  // A dish that leaves it may bring a part for the pantry, in the cafe. NOTHING most of the time.
  rules::Good findPart() const;
  // The first dish is in its new place: the player gets experience for it, with an event some percent more,
  // and what was found.
  void addFoodCompleted(const ItemInfo& place, int bonusExpPercent, rules::Good part);

  int slotCount() const override;
  int openSlots() const override;
  rules::Amount priceOfSlot(int number) const override;
  Training trainingForSlot(int number) const override;
  Request* requestSlot() override;
  void slotOpened() override;

  double getBoostEndTime() const override { return chef->boostEndTime; }
  Request* boost(int cash, int coupon, int diamond) override;

  // --- What the player sees of it (OvenBalloons.cpp) ---
  void drawItem(Shop* shop) override;
  void resetPosition() override;
  void setItemOpacity(int opacity) override;
  // After a change of its cookings.
  void drawCookingInfo();
  // Its balloon fits what the chef does: an empty one, or the first dish with the time left.
  void setStatus(int status);
  // The tutorial's hand leads to its balloon.
  HandPlace taught() const;
  void drawCookingTimer(int secondsLeft, float progress);
  // The time that a chef's training takes stands under the balloon that hangs on the chef.
  void placeBalloons() const;
  // The pot moves with the chef's ladle.
  void stir();
  void drawBoost(bool on);
  void enterDeco() override;
  void exitDeco() override;

  // --- The player ---
  void itemClicked() override;
  // What it cooks, or its recipes.
  void openFood();
  // The dish leaves its place for the one that carries it, and comes back.
  void foodMoveStart();
  void foodMoveTo(engine::Vec2 finger);
  void foodMoveStop();
  // It has its place, though the server hasn't agreed yet.
  void foodIsMoved() const;

 protected:
  void setBoost(double start, double end) override { chef->setBoost(start, end); }
  std::string backLayout() const override { return layoutInSkin(skin, "_b.ccbi"); }
  bool isSeenFromBehind() const override { return !isChefAtFront(); }
  int nextDirection() const override { return (direction + 1) % 4; }
  bool takesTouches() const override { return true; }

 private:
  bool awaitsLesson() const;
  int workStatus() const;
  int& boughtSlots() const;

  void hangBalloons();
  void drawFood();
  void balloon01Clicked(engine::Object* sender, engine::ButtonEvent event);
  void balloon02Clicked(engine::Object* sender, engine::ButtonEvent event);

  // They hang on the chef who stands behind the oven, or else on the oven.
  engine::Weak<engine::Node> m_emptyBalloon;
  engine::Weak<engine::Node> m_foodBalloon;
  engine::Weak<engine::Button> m_btnBalloon02;
  engine::Weak<engine::Layer> m_layerIcon;
  engine::Weak<engine::Layer> m_layerTimer;
  engine::Weak<engine::Sprite> m_sprGauge;
  engine::Weak<engine::Layer> m_layerTimerNumber;
  int m_drawnTime = -1;  // the timer is drawn once a second
  // On the picture that shows.
  engine::Weak<engine::Node> m_smoke;
  engine::Weak<engine::Node> m_boost;
  bool m_decorating = false;
};
