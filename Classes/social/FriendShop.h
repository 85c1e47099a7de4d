#pragma once

#include "shop/ShopScene.h"

class FriendActs;
class FriendBar;
class FriendInfo;
class Request;

// The restaurant of whoever is being visited, in a scene over the player's own. It lives like that one, but
// it earns, sends and saves nothing; the visitor looks around, and does what friends do for each other.
class FriendShop : public ShopScene {
 public:
  FriendShop();
  ~FriendShop() override;
  // What the server has told last (FriendManager::getFriendInfo). None when it can't be read, which the
  // player has been told then.
  static engine::Scene* scene();
  bool init();

  FriendInfo& owner() const;
  // Names, counters and buttons around the map.
  engine::Ref<FriendBar> bar;
  // What the visitor does here.
  engine::Ref<FriendActs> acts;

  // What the visitor can clear away today.
  void InitPile();

  void update(float seconds) override;
  void keyReleased(int code) override;
  void counterChanged(rules::Good good) override;
  engine::Vec2 counterPosition(Counter counter) const override;
  engine::Vec2 flightTarget(Counter counter) const override;

 protected:
  bool admits(const IMapTouch& thing) const override;
  void deleteCharacterInfo() override;

 private:
  bool readState();
  void drawWorld();
  void getCafeInfo();
  void onGetCafeInfoCompleted(const Request& answered);
};
