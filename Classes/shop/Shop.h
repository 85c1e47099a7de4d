#pragma once

#include <optional>
#include <vector>

#include "common/QtLayer.h"
#include "effect/GoldInfo.h"

class CashierDeco;
class FoodTable;
class NumberInfo;
class OvenDeco;
class TextInfo;

// What the status bar counts.
enum class Counter { Gold, Exp, SocialExp, Cash, Gacha, GiftCard, Diamond, Coupon };

// What covers a whole floor, by its catalogue id.
struct Covering {
  int id = 0;
};

// A restaurant as the player sees it: one floor's world with its map, and the amounts that float over it.
class Shop : public QtLayer {
 public:
  Shop();
  ~Shop() override;
  bool init();

  // The floor now shown: 0 the first, 1 the second.
  virtual int getFloor() const { return 0; }
  virtual Shop* getShop() { return this; }
  // The second floor; none until it is built.
  virtual Shop* cafe() const { return nullptr; }
  engine::Node* getShopLayer() { return getShopLayer(getFloor()); }
  virtual engine::Node* getShopLayer(int floor);
  // Where a point of the map stands on the screen, in whole units.
  engine::Vec2 getScreenPos(int x, int y);

  // The floor as it is laid out: tiles along its sides, and what it is made of.
  int sizeH = 0;
  int sizeV = 0;
  int bgId = 0;
  Covering wall, floorCovering;
  Covering outerWall;  // second floor
  std::vector<engine::Ref<OvenDeco>> ovenList;
  std::vector<engine::Ref<FoodTable>> foodTableList;
  std::vector<engine::Ref<CashierDeco>> cashierList;

  // A repaired food bank draws more guests.
  virtual bool isFoodBankRepaired() const { return false; }

  // --- What the player gains, and what floats over the map (ShopEffects.cpp) ---
  // Each marks its counter for redrawing.
  virtual void addGold(int amount);
  virtual void addCash(int amount);
  virtual void addDiamond(int amount);
  virtual void addGacha(int amount);
  virtual void addGiftCard(int amount);
  virtual void addExp(int amount);
  virtual void addSocialExp(int amount);
  // Where a counter stands on the screen, and the pop there when something has arrived. Without a status bar
  // that is the middle of the upper edge.
  virtual engine::Vec2 counterPosition(Counter counter) const;
  void addPopping(Counter counter);

  // The display of collected side dishes, recipe pieces and magic things (kinds as in GoldInfo): one pops
  // out, and one has been collected. Nothing shows them before dishes can be decorated.
  virtual void showCollected(int /*kind*/, int /*number*/, engine::Object* /*sideDish*/) {}
  virtual void countCollected(int /*kind*/, engine::Object* /*sideDish*/) {}

  // Floating effects, stepped once a frame from the last to the first.
  std::vector<engine::Ref<GoldInfo>> goldList;
  std::vector<engine::Ref<NumberInfo>> numberList;
  std::vector<engine::Ref<TextInfo>> textList;
  void processGoldList();
  // Something to collect, of which more pops out for a larger amount; its scale and its sound are the shop's
  // choice.
  void addGoldList(GoldInfo::Start start);
  // Collects everything at once, or takes it off the screen uncollected: the player leaves the restaurant.
  void checkGoldList();
  void unscheduleGoldList();
  void addText(int kind, int level);
  // The reward banner (CashUp); it shows with the next frame.
  void showCashup(int kind, int value);

  void update(float seconds) override;

 protected:
  engine::Weak<engine::Node> m_shopLayer;

 private:
  struct Banner {
    int kind;
    int value;
  };
  std::optional<Banner> m_banner;
};
