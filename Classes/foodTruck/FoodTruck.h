#pragma once

#include <vector>

#include "cookbook/Stall.h"
#include "delivery/MapBalloon.h"
#include "engine/node/Sprite.h"
#include "foodTruck/TruckCookingInfo.h"
#include "foodTruck/TruckFoodInfo.h"
#include "shop/MapThing.h"
#include "user/Upgradable.h"

class Shop;

// The truck on the street. It is broken at level 0. Then it cooks dishes of its own, and those who pass by
// buy them portion by portion. When a dish is sold out, a tap on its balloon brings a bonus and makes room.
class FoodTruck : public MapThing, public Upgradable, public Stall {
 public:
  explicit FoodTruck(Shop* shop);

  // --- What it cooks (TruckCookings.cpp) ---
  // The server hears only of the dish on the truck, so the one behind it stays what it is until its turn.
  bool isDone(const Cooking& cooking) const override;
  Request* requestCooking(const TruckCookingInfo& dish, const RecipePanel::Offer& offer) override;
  Request* requestRemoval(const Cooking& cooking, int refund) override;
  void removeCookingInfo(int place) override;
  Request* requestSlot() override;

  double getBoostEndTime() const override { return m_boostEndTime; }
  void setBoost(double /*start*/, double end) override { m_boostEndTime = end; }
  Request* boost(int cash, int coupon, int diamond) override;

  // --- What it sells (TruckSales.cpp) ---
  int getPrice() const;     // of a portion; 0 when there is nothing on the truck
  int getTouchCnt() const;  // portions sold of the dish on the truck
  // Asks the player whether to sell what is left at once, for a viroru each.
  void cookingInstantSell();
  // A portion is left that nobody waits for.
  bool canSell() const;
  // The player decides about the rest. Who waits goes on waiting.
  bool isOnHold() const { return m_isClosing || m_question; }
  int getGuestWait() const;  // how many wait
  // A guest who waited has paid.
  void sellFood();

  // --- Its levels ---
  UpgradeItem getUpgradeItem() const override;
  const UpgradeInfo* getLevelInfo(int level) const override;
  std::vector<rules::Amount> getUpgradePrice() const override;
  std::string getUpgradeName() const override;
  void setUpgrade(int delay) override;
  // Shows whether the parts for the next one are there.
  void drawUpgradeIcon();
  int getSp(int floor) const override;
  static std::string getPicture(int level);

  // --- On the map ---
  static constexpr engine::Vec2 PLACE{946, 1072};
  void draw() override;
  void process() override;
  bool shopTouchBegan(const engine::Touch& touch) override;
  // The truck, and the balloon beside it: what comes next for each.
  void truckClicked();
  void menuBalloonClicked();

  // --- Its screens (TruckScreens.cpp) ---
  void openRepair();
  void openUpgrade();
  void openCookBook();
  void openCookingInfo();  // a bubble about the dish on the truck

 protected:
  TruckFoodInfo* recipeOf(const Cooking& cooking) const override;
  int& boughtSlots() const override;
  Request* requestCompletion(const TruckCookingInfo& dish, int cash, int potion) override;
  Request* reportCompletion(const TruckCookingInfo& dish) override;

 private:
  void sellCompleted();
  // The dish will be gone, so those who wait for it walk on without paying.
  void closeSale();
  void removeTruckGuest() const;
  void onCookingInstantSellCompleted();
  rules::Amount drawBonus(int portions) const;
  void finishSale();
  void onSellCompleted();

  void putUpMenu();  // once it is repaired
  void createBalloon();
  void changeTruck();
  void drawBoost(bool on);
  void twinkle() const;
  void showPress(bool on) override;
  void tapped() override { truckClicked(); }

  engine::Weak<Shop> m_shop;
  double m_boostEndTime = 0;                // server clock
  bool m_isClosing = false;                 // nobody buys more of the dish, until the server has answered
  engine::Weak<engine::Object> m_question;  // whether to sell all of it
  rules::Amount m_bonus;                    // of the dish that is sold out

  engine::Weak<engine::Sprite> m_picture, m_board;
  engine::Weak<engine::Node> m_upgradeIcon, m_boostEffect;
  engine::Weak<MapBalloon> m_balloon;  // of the repair and the upgrades
  engine::Weak<MapBalloon> m_menu;     // of what it cooks and sells
};
