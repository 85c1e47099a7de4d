#pragma once

#include "shop/Shop.h"

class CafeManager;

// The dessert cafe: the second floor of a restaurant. It is a floor like the first and runs its code; here
// stands only what differs.
//
// It lies on the first floor's map, higher by FLOOR_HEIGHT. Guests come up the stair and enter through an
// opening in the right back wall. Roof, railing and outer wall go around the whole building, so they follow
// the size of the first floor, and the gap in the outer wall follows its door.
class Cafe : public Shop {
 public:
  // Builds it from what the server has told (CafeManager::texts). None when that can't be read, which ends
  // the game.
  static Cafe* open(Shop* firstFloor);
  bool init(Shop* firstFloor);

  // It comes into view, or the first floor does again.
  void showCafe(bool show);

  // --- What differs in the world ---
  // The two tiles on which guests arrive from the stair.
  void getDoorIndex(int& cell, int& second) override;
  void InitChars() override;
  void clearNpcs() override;
  int getGuestCnt() const override;
  int getNextSpecialPoint() const override;
  int getMaxTreasureCnt() const override;
  int getSpecialPoint() override;
  bool loadShop(const ShopTexts& saved) override;

  // --- Drawing (CafeDrawing.cpp) ---
  void drawShop() override;
  void drawWall(engine::Node* layer, const std::string& picture) const override;
  // All that goes around the building: the open roof with the way to the stair, the railing, the outer wall.
  void drawFence() override;
  // All of it as it looks from afar, without its door and railing.
  void drawBuilding(engine::Node* layer, int floorId, int wallId, int outerWallId) const;
  void drawCovering(DecoKind kind, int id) override;

 protected:
  void placeDoor() override;
  GuestInfo* makeGuest(int number) override;

 private:
  CafeManager& record() const;
  Shop& firstFloor() const;
  std::array<Tile, 2> landing() const;

  // The first floor may have grown, and its door may have moved: what goes around the building follows it.
  void followFirstFloor();
  // Nothing hangs over the first floor's door: what does goes to the storage. Answers how many.
  void resetOuterWallMap() const;
  int resetOuterWallAcc();
  // For a layout that has none; `levels` are those of everything up here, as the server tells them.
  void createFoodStorage(const std::string& levels);
  void saveLayout(int checkDeco);
  void onUpdateCompleted();
  void movePetHouses(bool up) const;

  // The places of the outer wall that the first floor's door takes.
  struct Gap {
    int first, last;
  };
  Gap getGap() const;
  engine::Vec2 getPiecePlace(int place) const;  // of the outer wall
  void drawRoof(engine::Node* layer, bool isNight) const;
  void drawRailing();
  engine::Node* drawGap(const Gap& gap);
  void drawOuterWall();
  void drawOuterEnds(engine::Node* layer, const std::string& picture) const;
  // `corner` is the layer's place on the floor.
  void drawOuterPiece(engine::Node* layer, const std::string& picture, int place,
                      engine::Vec2 corner = {}) const;

  // What the player is told when that is saved.
  int m_movedToStorage = 0;
  bool m_hasNewFoodStorage = false;
};

// The player's own; none while it isn't open.
Cafe* ownCafe();
