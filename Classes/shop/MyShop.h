#pragma once

#include "grade/GradeTest.h"
#include "shop/Shop.h"

// The player's own restaurant: the game's main scene.
class MyShop : public Shop {
 public:
  ~MyShop() override;
  static engine::Scene* scene();
  bool init();

  // Set by the first frame.
  bool isReady() const { return m_ready; }
  // The ingredient store's shelf screen is open and holds purchases that the server doesn't know of.
  bool hasUnsentShelfPurchases() const { return false; }

  // Changed since the last save, which then carries the layout or the decoration storage.
  bool decoChanged = false;
  bool storageChanged = false;
  // The grade test that runs now.
  engine::Weak<GradeTest> gradeTest;
  // These screens while they are open: what is new is marked in them.
  engine::Weak<QtLayer> decoShop;
  engine::Weak<QtLayer> storage;

  // Whether the player has that much viroru. If not, they are offered what is missing.
  bool checkCash(engine::Node* layer, int amount);
  // The same for diamonds and for cooking mastery coupons (MyShopOffers.cpp).
  bool checkDiamond(engine::Node* layer, int amount);
  bool checkCoupon(engine::Node* layer, int amount);

  bool hasFoodTruck() const { return false; }
  int getTruckTouchCnt() const { return 0; }
  // A recipe line has enough coupons: its legend recipe opens.
  void setLegendRecipeOpen(int /*line*/) {}
  // All recipes of a line are mastered: its master recipe opens.
  void addMasterRecipeOpen(int /*line*/) {}
  // A seasonal recipe was mastered, which may have a reward to be shown.
  bool halloweenCheckPending = false;
  // Whether a screen is open that showed the ad; it claims the reward itself.
  bool videoAdReward() { return false; }
  void onAdDismissed() {}
  // A cooking has been finished early; the screen that showed the ad for it may close.
  void onVideoAdRewardCompleted() {}
  void drawFreeViroru() {}
  void drawTruckUpgradeIcon() {}
  void drawDroneUpgradeIcon() {}
  // Opens a page of the decoration shop, once there is one.
  void decoShopClicked(int /*tab*/, int /*page*/) {}
  // Opens a page of the collection shop, once there is one.
  void showCollectionShop(int /*category*/) {}
  // 1 or 2 while parts are collected for the boat; 0 without one.
  int getBoatStage() const { return 0; }
  bool isBoatFinished() const { return false; }

  void update(float seconds) override;
  void keyReleased(int code) override;

 private:
  void showCashPacks();
  void showDiamondPacks();
  void showCoupons();

  bool m_ready = false;
};
