#pragma once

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

  void update(float seconds) override;
  void keyReleased(int code) override;

 private:
  bool m_ready = false;
};
