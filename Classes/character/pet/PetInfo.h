#pragma once

#include "character/pet/Animal.h"
#include "user/Rewards.h"

class PetHouse;

// The pet of a house, whose id it has. It strolls about the first floor, or along the street when its house
// stands outside. Once a day it has a gift, and it grows with each that is taken.
class PetInfo : public Animal {
 public:
  explicit PetInfo(PetHouse* home);

  // Pets grow with each touch, and so do whales: the level after so many, from the present one. The last
  // level stays.
  static int levelAfter(int touches, int level);
  // Of the floor's pet of that kind, on which depends what it does for the restaurant (rules/Pets.h). -1
  // until its house is paid for.
  static int levelOn(const Shop* floor, int kind);
  // As a window shows it, with its feet at that point. What it wears tells the level.
  static void drawPortrait(int pet, int level, engine::Vec2 feet, engine::Node* layer, float scale = 1);

  // --- On the map ---
  // Beside its house, or wherever there is room.
  void InitPos();
  void process() override;
  void characterClicked() override;
  void showCharacterInfo(bool show) override;

  // The screen with what its level brings.
  void upgradePetClicked();

  // --- What it gives ---
  int getTouchCnt() const { return m_touchCnt; }
  void setTouchCnt(int count);
  // Seconds from one gift to the next.
  static int getFoodInterval();
  // Seconds until it has the next gift; 0 when it has one.
  double getGiftWait() const;
  // It needn't wait any longer.
  void feed();

  double lastTouchTime = 0;  // server clock

 private:
  enum Status { STANDING, STROLLING, ON_STREET = 3, STROLLING_ON_STREET };

  bool isOutside() const;
  void placeOnStreet();
  void placeInside();
  Tile findInitialPos() const;
  void stand();
  void stroll();
  void strollOnStreet();
  void turnOnStreet();
  void wearAccessory() const;

  void balloonClicked() override;
  void drawGift();
  void onTouchPetCompleted();
  void celebrateLevel();

  engine::Weak<PetHouse> m_house;
  int m_touchCnt = 0;
  Reward m_gift;              // that the server is asked for
  int m_celebrationWait = 0;  // frames until its new level is told
};
