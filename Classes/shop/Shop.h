#pragma once

#include <array>
#include <deque>
#include <string>
#include <vector>

#include "common/QtLayer.h"
#include "deco/DecoKind.h"
#include "deco/DecoPlace.h"
#include "effect/GoldInfo.h"
#include "path/PathWrapper.h"
#include "rules/Goods.h"
#include "shop/ShopTexts.h"

class CashierDeco;
class ChairInfo;
class Cleaner;
class FloorAcc;
class FloorTile;
class FoodDecoCollectEffect;
class FoodTable;
class GuestInfo;
class IMapTouch;
class ItemInfo;
class ManagerInfo;
class NumberInfo;
class OuterWallAccInfo;
class OvenDeco;
class PetHouse;
class ServerInfo;
class SocialOvenDeco;
class TableInfo;
class TextInfo;
class TogoTable;
class Treasure;
class TreasureManager;
class WallAccInfo;
class MapThing;
class Restaurant;

// A covering of the whole floor: the one on the map, and the one that is paid for. They differ until the
// player pays for a new one.
struct Covering {
  int id = 0;
  int grade = 0;
  int paidId = 0;
  int paidGrade = 0;

  bool isPaid() const { return id == paidId && grade == paidGrade; }
};

// What the status bar counts.
enum class Counter { None, Gold, Exp, SocialExp, Cash, Gacha, GiftCard, Diamond, Coupon };

// The world of one floor: an isometric grid of up to 16 x 16 tiles on a map layer, everything that stands,
// hangs and walks there, and the rules that turn a tile into a place on the map and into a drawing order.
//
// Tile (0, 0) is the leftmost one. x runs up to the right to `sizeH`, y down to the right to `sizeV`. A
// tile's cell is y * sizeH + x. Wall places are numbered along the two back walls, from 0 to sizeH + sizeV
// - 1.
class Shop : public QtLayer {
 public:
  static constexpr int TILE_WIDTH = 70;  // the step to the next tile on the map, half a tile's picture
  static constexpr int TILE_HEIGHT = 35;
  static constexpr int WALL_HEIGHT = 245;
  static constexpr int MOVE_SPLIT_CNT = 14;  // frames that a walk takes per tile
  static constexpr int FLOOR_HEIGHT = 230;   // the second floor is drawn so much higher

  Shop();
  ~Shop() override;
  bool init();

  // --- The floor, as the layout gives it ---
  int sizeH = 0;
  int sizeV = 0;
  int version = 0;  // of the layout's coordinates
  int bgId = 0, paidBgId = 0;
  Covering wall, floorCovering, fence;
  Covering stair, outerWall, door;  // second floor

  // --- What is placed, by kind ---
  std::vector<engine::Ref<OvenDeco>> ovenList;
  std::vector<engine::Ref<WallAccInfo>> wallAccList;
  std::vector<engine::Ref<OuterWallAccInfo>> outerWallAccList;
  std::vector<engine::Ref<FloorTile>> floorTileList;
  std::vector<engine::Ref<PetHouse>> petHouseList;
  std::vector<engine::Ref<FloorAcc>> floorAccList;
  std::vector<engine::Ref<Cleaner>> cleanerList;
  std::vector<engine::Ref<TogoTable>> togoTableList;
  std::vector<engine::Ref<TableInfo>> tableList;
  std::vector<engine::Ref<FoodTable>> foodTableList;
  std::vector<engine::Ref<ChairInfo>> chairList;
  std::vector<engine::Ref<CashierDeco>> cashierList;
  engine::Ref<SocialOvenDeco> socialOven;
  // Some accessories have a part to play; they stand in the list too.
  engine::Weak<FloorAcc> lotteryMachine;
  engine::Weak<FloorAcc> foodStorage;
  engine::Weak<FloorAcc> pantry;
  // What the catalogue doesn't know stands nowhere, but its lines stay in the layout until it does.
  std::string unknownThings;
  // Takes all of it off the floor, with who stands at it.
  void removePlaced();
  // One thing comes or goes while the player decorates (ShopPlacing.cpp).
  void installItem(ItemInfo* item);
  void removeItem(ItemInfo* item);
  // What stands here has something to say, in balloons and with effects.
  void enableBalloons(bool on) const;
  Covering getCovering(DecoKind kind) const;
  void setCovering(DecoKind kind, const Covering& covering);

  // --- What stands around the first floor, in the order of their frames ---
  std::vector<engine::Ref<MapThing>> things;
  void add(MapThing* thing);
  // The one of that class; none where the restaurant hasn't got it.
  template <class T>
  T* thing() const {
    for (const auto& one : things) {
      if (auto* found = dynamic_cast<T*>(one.get())) return found;
    }
    return nullptr;
  }

  // Where the player was last in the windows with things for it.
  DecoPlace shopPlace, eventPlace, storagePlace, interiorPlace;
  // And with side dishes for its plates.
  DecoPlace sideDishShopPlace, sideDishStoragePlace;

  // --- Who is there ---
  std::vector<engine::Ref<GuestInfo>> guestList;
  std::vector<engine::Ref<ServerInfo>> serverList;
  engine::Ref<ManagerInfo> manager;  // second floor
  std::vector<engine::Ref<Treasure>> treasureList;

  // --- Whose it is, and its floors (Shop.cpp) ---
  // Both floors share it (shop/Restaurant.h).
  engine::Ref<Restaurant> restaurant;
  // Which floor this is: 0, or 1 for the second.
  int number() const;
  // The player looks at it.
  bool isShown() const;
  // The restaurant's floor that is shown, this one or the other. What stands here has another getShop, its
  // own floor, and so has the root object: the first floor of the restaurant in view.
  int getFloor() const;
  void setFloor(int shown);
  Shop* getShop() const;
  // The second floor; none until it is built.
  Shop* cafe() const;
  // A sound that belongs here, heard while the map is in view.
  void playOnMap(const std::string& sound) const;
  engine::Node* getShopLayer() const { return getShopLayer(getFloor()); }
  engine::Node* getShopLayer(int floor) const;
  // Everything of this floor is drawn there. The first floor's is the map that the player pans; the second
  // floor's lies on it.
  engine::Layer* shopLayer() const;

  // --- Places (ShopGrid.cpp) ---
  virtual void resetShopPos();
  engine::Vec2 getTileXY(int x, int y) const;  // a tile's place on the map
  engine::Vec2 getFloorMiddle() const;
  Tile getTilePos(int px, int py) const;  // the tile under a point of the map
  int getIndexFromPoint(engine::Vec2 tile) const;
  int getIndex(Tile tile) const;  // -1 outside the grid
  Tile getPointFromIndex(int cell) const { return {cell % sizeH, cell / sizeH}; }
  bool isInside(Tile tile) const { return tile.x >= 0 && tile.x < sizeH && tile.y >= 0 && tile.y < sizeV; }
  engine::Vec2 getScreenPos(int x, int y);
  engine::Vec2 getScreenPos2(int x, int y);
  engine::Vec2 getCenter();  // the map point in the middle of the screen
  // The finger, on this floor.
  engine::Vec2 getScaledTouchPoint() const;
  engine::Vec2 getWallAccTileXY(int place) const;
  int getWallPlace(float x) const;  // the nearest one to that point of the map
  engine::Vec2 getOuterWallAccTileXY(int place) const;

  // Drawing order on the map; what lies outside the grid takes the order of its nearest tile.
  int getSortIndex(int x, int y) const;
  int getSortIndex(int x, int y, int direction) const;  // of somebody who walks
  int getWallSortIndex(int place) const;
  int getOuterWallSortIndex(int place) const;
  int getOuterWallDoorSortIndex();
  // The ground's tiles from the right corner to the left one, and the last of them when they are counted.
  int getFloorTileSortIndex(int x, int y) const;
  int getMaxSortIndex() const { return sizeH * sizeV - 1; }

  // --- Maps (ShopMaps.cpp). Reads outside the grid give 0, writes do nothing. ---
  static constexpr int TAKEN = 0;
  static constexpr int FREE = 1;
  static constexpr int DOOR_TILE = 2;
  virtual void resetMap();
  virtual void checkPath();
  int getMap(int y, int x) const;
  void setMap(int y, int x, int value);
  int getServerMap(int y, int x) const;
  void setServerMap(int y, int x, int value);
  int getFloorTileMap(int y, int x) const;
  void setFloorTileMap(int y, int x, int value);
  int getWallMap(int place) const;
  void setWallMap(int place, int value);
  int getOuterWallMap(int place) const;
  void setOuterWallMap(int place, int value);
  int getPetHouseMap(int place) const;
  void setPetHouseMap(int place, int value);
  // Who answers a touch on the tile: a placed object, a character or a treasure.
  engine::Node* getTouchMap(int x, int y) const;
  void setTouchMap(const ItemInfo* item, engine::Node* answer);
  void setTouchMap(Tile tile, engine::Node* answer);
  const TileMap& itemMap() const { return m_itemMap; }
  void resetTableMap();
  void setPetHouseMap();
  virtual void getDoorIndex(int& cell, int& second);
  ItemInfo* getDoorFloorTile();
  int getFoodTableId() const;
  void sortFoodTableList();
  // 0 no table has food, 1 all that have can't be reached, 2 there is one to reach.
  int checkFoodTable() const;
  int getValidChairCnt() const;
  // Chairs that those who come while the player is away would need, too.
  int getNeedChairCnt() const;
  // The layout on the map is the primary one, which sells while the player is away.
  bool sellsWhileAway() const;
  virtual void setDecoOpacity(int opacity, const ItemInfo* except);
  PathWrapper& pathWrapper() { return m_pathWrapper; }

  // --- Drawing (ShopDrawing.cpp) ---
  virtual void drawShop();
  virtual void drawBackground();
  // The scenery's pictures, by day or by night.
  std::string backgroundFolder() const;
  virtual void removeBackground();
  virtual void drawFloor(engine::Node* layer, const std::string& picture) const;
  virtual void drawWall(engine::Node* layer, const std::string& picture) const;
  // This floor's room with another floor and other walls, at the same place of a layer of its own.
  void drawRoom(engine::Node* layer, int floorId, int wallId) const;
  virtual void drawFence();
  void clipWallAcc();
  // The player looks at another one, which the floor doesn't have yet.
  virtual void drawCovering(DecoKind kind, int id);
  void showShop(bool visible);
  void showWall(bool visible);
  void showFloor(bool visible);
  void showFence(bool visible);

  // --- One frame of the world (ShopTick.cpp) ---
  virtual void processShop();
  // While the player visits a friend or decorates, only what flies goes on.
  void processFrozen();
  virtual void InitChars();
  void InitGuests();
  // How many its reputation draws, and with which the next one comes; 0 when there are as many as can be.
  virtual int getGuestCnt() const;
  virtual int getNextSpecialPoint() const;
  void removeGuestList();
  void removeServerList();
  virtual int getSpecialPoint();  // this floor's reputation
  void calculateSpecialPoint() { setSpecialPoint(getSpecialPoint()); }
  virtual int getTipBonus() const;  // percent
  // The best of its cashiers. The season's clothes are worth a level, and so is being the one with that id.
  int getCashierLevel(int cashierId) const;
  void playBackground();
  // A recipe of this floor gained a star; the player hears of it in a quiet moment. `chefId` is the oven's.
  void addFoodLevelUp(int chefId, int category, int foodId);
  // Of the stars that ready dishes brought before the restaurant opened.
  void checkFoodLevelUp();

  // --- Rebuilding it (ShopReload.cpp) ---
  // Another saved layout takes the place of this one; false when one of its texts can't be read.
  virtual bool loadShop(const ShopTexts& saved);
  // Everything keeps its place on the grown grid.
  void expandShop(int h, int v);
  // What guests haven't paid yet is the player's before they are taken off the floor.
  virtual void collectGuestsGold();
  // Everybody leaves, with what they had on the tables.
  virtual void clearNpcs();
  // Shows the warning that more guests would come than there are chairs, on request with the numbers.
  void checkChairs(bool showAlert) const;

  // --- Treasures (ShopTreasure.cpp) ---
  int addTreasure();
  void InitTreasure(int count);
  void removeTreasure();
  void removeTreasure(int count);
  void removeTreasure(Treasure* treasure);
  void processTreasure();
  // The next treasure comes `wait` seconds after the last, of which some have passed.
  void startTreasureTimer(double passed, int wait);
  void onTreasureAppearCompleted(const Request& answered);
  virtual int getMaxTreasureCnt() const { return 0; }

  // --- What the player gains, and the amounts that float over the map (ShopEffects.cpp) ---
  // The HUD draws a counter anew while its bounce is above 0.
  struct {
    int gold = 0, cash = 0, diamond = 0, gacha = 0, giftCard = 0, social = 0;
  } bounce;
  virtual void addGold(int amount);
  virtual void addCash(int amount);
  virtual void addDiamond(int amount);
  virtual void addGacha(int amount);
  virtual void addGiftCard(int amount);
  virtual void addExp(int amount);
  // The player has more experience, and perhaps a new level.
  virtual void tellLevel(bool /*isNew*/) {}
  virtual void addSocialExp(int amount);
  virtual void addSpecialPoint(int /*amount*/) {}
  virtual void counterChanged(rules::Good /*good*/) {}
  // Where a counter stands on the screen, and the pop there when something has arrived. Without a status bar
  // that is the middle of the upper edge.
  virtual engine::Vec2 counterPosition(Counter counter) const;
  void addPopping(Counter counter);
  // Where something flies that has popped out.
  virtual engine::Vec2 flightTarget(Counter counter) const { return counterPosition(counter); }
  // The badge of side dishes, recipe pieces and magic things, which have no counter: some pop out, of which
  // so many are the player's already, and have been collected.
  void showCollected(rules::Good good, int theirs, engine::Object* sideDish);
  void countCollected(rules::Good good, const engine::Object* sideDish) const;

  std::vector<engine::Ref<GoldInfo>> goldList;
  std::vector<engine::Ref<NumberInfo>> numberList;
  std::vector<engine::Ref<TextInfo>> textList;
  // Something to collect, of which more pops out for a larger amount; its scale and its sound are the shop's
  // choice.
  void addGoldList(GoldInfo::Start start);
  void addText(int kind, int level);
  // A dish has come to that place, with experience for it; an event gives some percent more.
  void showDelivery(const ItemInfo& place, int portions, int exp = 0, int bonusExpPercent = 0, int delay = 0);
  // Where amounts for that thing float up; those of both floors do it over the first.
  engine::Vec2 amountPlace(const ItemInfo& thing) const;
  void processGoldList();
  // Collects everything at once, or takes it off the screen uncollected: the player leaves the restaurant.
  virtual void checkGoldList();
  void unscheduleGoldList();
  // The reward banner (CashUp), for what has one; it shows with the next frame, as a level-up does, or when
  // the one before has played.
  void showCashup(rules::Good good, int amount);
  // One shows, or is about to.
  bool hasBanner() const;
  virtual void showSocialLevelup();

 protected:
  void setShopLayer(engine::Layer* layer);
  // Always false; the game ends when the player has read it.
  static bool tellFault(const std::string& text);
  // One of the server's texts. One that can't be read is told, and the answer is false.
  bool readText(ShopText which, const std::string& text);
  virtual GuestInfo* makeGuest(int number);
  // The way in, on the map of free tiles.
  virtual void placeDoor();
  // Of what stands here and who works here; the floors add what only they have.
  int getCommonSp() const;
  static int getCoveringSp(int floor, DecoKind kind, const Covering& covering);
  void setSpecialPoint(int points);

  engine::Weak<engine::Layer> m_shopLayer;
  engine::Vec2 m_touchPoint;  // the last one, on the map

 private:
  struct Banner {
    rules::Good good;
    int amount;
  };

  void placeOven(OvenDeco& oven);
  void resetTouchMap();
  bool isBannerPlaying() const;
  void showBanner();
  void countTreasures() const;
  bool growToBoughtSize();

  // Where the grid lies on the map.
  int m_originX = 0, m_originY = 0, m_wallY = 0, m_rightWallY = 0;
  TileMap m_itemMap{};
  TileMap m_serverMap{};
  TileMap m_floorTileMap{};
  std::array<int, 34> m_wallMap{};
  std::array<int, 34> m_outerWallMap{};
  std::array<int, 34> m_petHouseMap{};
  std::array<std::array<engine::Weak<engine::Node>, MAX_TILES>, MAX_TILES> m_touchMap;  // [x][y]
  PathWrapper m_pathWrapper;
  engine::Weak<ItemInfo> m_doorTile;     // the entrance: one of the floor tiles
  engine::Ref<ItemInfo> m_madeDoorTile;  // or this one, for a layout without any
  engine::Ref<TreasureManager> m_treasureManager;
  double m_lastTreasureTime = 0;
  bool m_treasureWaiting = false;
  std::deque<Banner> m_banners;  // that wait, each for the end of the one before
  engine::Weak<engine::Node> m_banner;
  engine::Weak<FoodDecoCollectEffect> m_collected;
  bool m_socialLevelupPending = false;
};
