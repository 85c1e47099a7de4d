#pragma once

#include <string>

#include "engine/base/Object.h"

// A visiting whale. The baby orders dishes, the others bring gifts.
class Whale : public engine::Object {
 public:
  void process() {}
  int getFoodCnt() const { return foodCnt; }
  int getTouchCnt() const { return m_touchCnt; }
  void setTouchCnt(int count);
  int getWhaleLevel() const { return m_level; }

  int whaleId = 0;   // 0 the baby, 1 the daddy, 2 the mommy
  std::string name;  // the player's own for it
  int maxTouchCnt = 30;
  double lastOrderTime = 0;  // server clock
  // The order.
  int chefId = 0;
  int foodId = 0;
  int foodCnt = 0;

 private:
  int m_touchCnt = 0;  // feedings, or gifts received
  int m_level = 0;
};
