#pragma once

#include <vector>

#include "character/chef/ChefInfo.h"
#include "cookbook/CookingInfo.h"
#include "cookbook/FoodInfo.h"
#include "deco/ItemInfo.h"

// A cooking station, with the chef who stands at it and what is being cooked.
class OvenDeco : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  // Makes the chef.
  void Init();
  Tile getChefPos() const;  // the tile where the chef stands
  // The chef's back is seen, and the oven in front.
  bool isChefAtFront() const { return direction == 1 || direction == 2; }
  void process() { chef->process(); }
  void block() override;
  void unblock() override;
  CookingInfo* getCookingInfo(int index) const;
  int indexOf(const CookingInfo* cooking) const;  // -1 when it isn't there
  // Its recipe, in the restaurant that is shown.
  FoodInfo* getFoodInfo(int index) const;
  // Its time is up.
  void finishCooking(int index);
  // That one doesn't need its time any more: the ones behind it begin earlier.
  void changeEndTime(int index);
  // It has been thrown away, and those behind it move up.
  void removeCookingInfo(int index);

  // --- What the player sees of it (OvenBalloons.cpp) ---
  void drawItem(Shop* shop) override;
  // Its balloon fits what the chef does: an empty one, or the first dish with the time left.
  void setStatus(int status);
  // After a change of its cookings.
  void drawCookingInfo();
  void drawCookingTimer(int secondsLeft, float progress);
  // The pot moves with the chef's ladle.
  void stir();
  void drawBoost(bool /*on*/) {}

  engine::Ref<ChefInfo> chef;
  std::vector<engine::Ref<CookingInfo>> cookings;  // the one that finishes first stands first

 private:
  void checkBalloon();
  void drawFood();

  // They hang on the chef who stands behind the oven, or else on the oven.
  engine::Weak<engine::Node> m_emptyBalloon;
  engine::Weak<engine::Node> m_foodBalloon;
  engine::Weak<engine::Button> m_btnBalloon02;
  engine::Weak<engine::Layer> m_layerIcon;
  engine::Weak<engine::Layer> m_layerTimer;
  engine::Weak<engine::Sprite> m_sprGauge;
  engine::Weak<engine::Layer> m_layerTimerNumber;
  int m_drawnTime = -1;  // the timer is drawn once a second
};
