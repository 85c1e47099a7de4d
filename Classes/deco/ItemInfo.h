#pragma once

#include <array>
#include <string>
#include <vector>

#include "common/Press.h"
#include "deco/DecoKind.h"
#include "engine/input/Button.h"
#include "engine/node/Layout.h"
#include "engine/node/Scene.h"
#include "engine/node/Sprite.h"
#include "path/PathAlgorithm.h"
#include "rules/Goods.h"
#include "shop/IMapTouch.h"

class Shop;

// What the catalogue knows of an item. A placed item carries a copy.
struct ItemValues {
  int position = 0;  // in its list
  int exp = 0;       // for buying it; twice the data file's value
  int sp = 0;        // reputation
  int level = 0, mgrLevel = 0, socialLevel = 0;
  int gold = 0, cash = 0, diamond = 0;
  int capacity = 0;
  int chefId = 0;
  int type = 0;  // footprint: 0 one tile, 1 two tiles, 2 two by two
  int event = 0;
  int theme = 0;  // above 0: part of a theme
  int special = 0;
  int version = 0;
  int height = 0;
  int clipX = 0, clipY = 0, clipW = 0, clipH = 0;  // what a wall accessory cuts out of the wall behind it
  std::string name, name2;                         // Korean, English
  std::string res;                                 // picture of floors, walls, fences, backgrounds, doors
  std::string ccbi;                                // layout of everything that stands on the grid
};

// Something that stands on a floor's grid, hangs on its walls, or covers it; also an entry of the catalogue.
//
// Tile x runs to the shop's `sizeH`, tile y to its `sizeV`; accessories of a wall have their place along the
// wall as tile x. Directions 0 to 3 look to x - 1, y - 1, x + 1 and y + 1; some kinds have a second picture
// for those in which they are seen from behind.
class ItemInfo : public engine::Layer, public IMapTouch {
 public:
  // From a layout: the reader fills in the rest.
  explicit ItemInfo(int onFloor);
  // A new one, with its values from the catalogue; all 0 for an item that isn't there.
  ItemInfo(int onFloor, DecoKind ofKind, int id);
  ~ItemInfo() override;

  int floor = 0;
  // Where it stands; what is new goes to the floor that the player furnishes.
  Shop* getShop() const;
  void standOn(Shop* shop);
  DecoKind kind;
  int itemId = 0;
  int tileX = 0;
  int tileY = 0;
  int direction = 3;
  Tile getTile() const { return {tileX, tileY}; }
  Tile getFrontPos() const;  // the tile that it looks at
  Tile getBackPos() const;   // and the one behind it
  int grade = 0;
  int skin = 0;
  ItemValues values;
  int spLock = 0;          // catalogue entries only
  int contentVersion = 0;  // catalogue entries only

  bool isUnpaid = false;  // placed, but not yet paid for: not part of the saved layout
  bool noPath = false;    // nobody can walk to it from the door
  bool overlaps = false;  // a chair on a taken tile

  // What grades change: a grade above 0 takes its values from the kind's upgrade rows.
  int getSp() const { return getSp(grade); }
  int getSp(int atGrade) const;
  int getGold() const { return getGold(grade); }
  int getGold(int atGrade) const;
  // Stars shown for it, 1 to 7.
  int getUpgradeLevel() const;
  // The highest grade of it in the storage.
  int getMaxGrade() const;
  const std::string& getName() const;

  // As lists show it: 210 by 190 units at most, around that point.
  void drawPortrait(engine::Vec2 middle, engine::Node* layer, float scale = 1) const;
  // Pictures on the map layer of its floor.
  virtual void drawItem(Shop* shop);
  // Its layout in another skin (challenge/SkinInfo.h), or that of its second picture.
  std::string layoutInSkin(int other, std::string_view ending = ".ccbi") const;
  // It wears that one from now on, and so does what is bought of its kind later.
  void changeSkin(int to);
  // They follow the tile and the direction.
  virtual void resetPosition();
  virtual void removeAllNodes();
  void showItem(bool show);
  // The one of its pictures that the player sees.
  engine::Node* shownPicture() const { return isSeenFromBehind() ? m_backPicture : m_picture; }
  virtual void setDecoScale(float scale);
  virtual void setItemOpacity(int opacity);
  // A frame in which the player reads about it: it grows darker and lighter, until they have read enough.
  void blink();
  void stopBlinking();
  // How bright that is after so many frames, up to 255.
  static int brightnessAt(int frame);

  // The warning that nobody can walk to it.
  void showNoPath(bool show);

  // The tiles it stands on, its own first. Marks and frees them.
  virtual std::vector<Tile> footprint() const;
  virtual void block();
  virtual void unblock();
  // Layouts of version 2 and above count rows from the other side.
  virtual void checkVersion(const Shop* shop);

  // --- Putting it somewhere (ItemPlacing.cpp) ---
  // Floor, wall, fence and the like: there is one of each, and a new one takes the place of the old one.
  bool isCovering() const;
  // The cafe's stair, door and outer wall. Their tile is one of the first floor.
  bool isAroundCafe() const;
  // Whether the place where it is now is free.
  virtual bool canInstall() const;
  bool canRotate() const;
  virtual bool canSell() const;
  virtual bool canToStorage() const;
  virtual bool canBuyOneMore() const;
  // To the tile under a point of the map, or the nearest one where all of it is on the grid.
  virtual void movePosition(engine::Vec2 point);
  virtual void putAt(Tile tile, int toDirection);
  void rotate();
  // Where one more of it goes; `before` is the one that was placed before this one.
  virtual Tile getBuyOneMorePoint(const ItemInfo* before) const;

  // --- New on the floor (ItemInstalling.cpp) ---
  // From the storage; what isn't there stands unpaid until the player buys everything new. The covering that
  // it replaces goes to the storage.
  void install();
  // Then it's the player's own, or it leaves the floor again.
  void pay();
  void withdraw();
  // The same by itself, and the player sees what that costs them.
  void giveUp();
  // The tutorial waits for this very thing.
  bool isTutorialTask() const;
  void placeTutorialTask(bool isThere) const;

  // --- Shop and storage (ItemTrade.cpp) ---
  bool checkStorage() const;  // there is one in the storage
  // The player's levels are high enough for it; the first tells them what is missing.
  bool checkLevel() const;
  bool checkLevel2() const;
  bool checkSoldOut(const Shop* shop) const;
  int getDiscount() const;  // percent
  rules::Amount getPrice() const;
  bool isNew() const;  // came with the latest content update
  // In gold, whatever it costs, and what it is sold for.
  int getWorth(int atGrade) const;
  int getGoldSell() const { return getGoldSell(grade); }
  int getGoldSell(int atGrade) const;
  std::string getSellQuestion() const;
  std::string getStorageQuestion() const;
  // Off the floor. Coverings only go when another one takes their place.
  void sell();
  void store();
  // Reputation comes or goes with it.
  void setSpecialEffect(int points, int delay) const;
  // Where that floats up, on the first floor's map.
  engine::Vec2 effectPosition() const;

  // --- Touches on the map. Whether decoration takes them is the player's choice. ---
  // Whether the finger is on it, or no further below than `margin`.
  virtual bool touches(float margin = 0) const;
  bool shopTouchBegan(const engine::Touch& touch) override;
  bool shopTouchMoved(const engine::Touch& touch) override;
  bool shopTouchEnded(const engine::Touch& touch) override;
  virtual void itemClicked() {}
  static constexpr float PRESSED_SCALE = 1.1F;

  // Balloons and effects are off the map while the player decorates or carries food.
  virtual void enterDeco() {}
  virtual void exitDeco() {}

 protected:
  // The members and handlers that any of its layouts may name.
  virtual void bind(engine::Bindings& bindings);
  // Where its pictures stand, and how high in the map's order.
  virtual engine::Vec2 picturePosition() const;
  virtual int sortIndex() const;
  virtual bool isMirrored() const { return direction == 0 || direction == 2; }
  // The layout of the second picture, if it has one, and whether that shows.
  virtual std::string backLayout() const { return {}; }
  virtual bool isSeenFromBehind() const { return false; }
  // The layout's name with another ending.
  std::string layoutWith(std::string_view ending, std::size_t replaced) const;
  virtual bool takesTouches() const;
  virtual int nextDirection() const { return direction % 2 == 0 ? 3 : 0; }
  // What is lost with it: a question's last line, and the deed.
  virtual std::string getLoss() const { return {}; }
  virtual void loseContents() {}
  virtual engine::Rect touchBox() const;
  // Back to where all of it may stand.
  virtual void keepOnGrid();

  engine::Weak<Shop> m_ownerShop;
  engine::Weak<engine::Node> m_picture;
  engine::Weak<engine::Node> m_backPicture;
  engine::Weak<engine::Node> m_balloon;
  engine::Weak<engine::Layer> m_layerBack;
  engine::Weak<engine::Layer> m_layerBack2;
  engine::Weak<engine::Layer> m_layerItem;
  engine::Weak<engine::Layer> m_layerFloor;
  engine::Weak<engine::Layer> m_layerFloor2;
  engine::Weak<engine::Layer> m_layerFood;
  engine::Weak<engine::Sprite> m_sprNoPath;
  engine::Weak<engine::Sprite> m_sprNoPathBack;

 private:
  bool isEntrance() const;
  bool isWorkplace() const;
  int replaceCovering(Shop& shop) const;
  void mark(int value);
  engine::Node* addPicture(const std::string& layout);
  std::array<engine::Node*, 3> nodes() const { return {m_picture, m_backPicture, m_balloon}; }

  Press m_press;
  float m_decoScale = 1;
  int m_blinkFrame = 0;
  std::array<bool, 3> m_wereVisible{};  // the nodes, before the item was hidden
};
