#pragma once

#include "character/CharacterInfo.h"

// A pet that lives in its house. Its id is the house's.
class PetInfo : public CharacterInfo {
 public:
  PetInfo() : CharacterInfo(KIND_PET) {}

  // Pets grow with each touch, and so do whales: the level after so many, from the present one. The last
  // level stays.
  static int levelAfter(int touches, int level);

  // As a window shows it, with its feet at that point. What it wears tells the level.
  static void drawPortrait(int pet, int level, engine::Vec2 feet, engine::Node* layer);

  int getTouchCnt() const { return m_touchCnt; }
  void setTouchCnt(int count);

  double lastTouchTime = 0;  // server clock

 private:
  int m_touchCnt = 0;
};
