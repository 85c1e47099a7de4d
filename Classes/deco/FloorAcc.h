#pragma once

#include <array>
#include <vector>

#include "deco/ItemInfo.h"
#include "rules/Machines.h"
#include "tutorial/HandPlace.h"
#include "user/Upgradable.h"

class FoodTable;
class OvenDeco;

// What stands on the floor as decoration. Three of them have a part to play.
class FloorAcc : public ItemInfo, public Upgradable {
 public:
  static constexpr int LOTTERY_MACHINE = rules::LOTTERY_MACHINE;
  static constexpr int FOOD_STORAGE = rules::FOOD_STORAGE;
  static constexpr int PANTRY = rules::PANTRY;

  explicit FloorAcc(int onFloor);
  FloorAcc(int onFloor, DecoKind ofKind, int id);
  ~FloorAcc() override;

  bool hasPart() const { return rules::isMachine(itemId); }
  std::vector<Tile> footprint() const override;
  bool canSell() const override { return !hasPart() && ItemInfo::canSell(); }
  bool canToStorage() const override { return !hasPart(); }
  // Also one that isn't sold, from the storage.
  bool canBuyOneMore() const override { return !hasPart() && (checkStorage() || ItemInfo::canBuyOneMore()); }
  void drawItem(Shop* shop) override;
  void itemClicked() override;
  void enterDeco() override;
  void exitDeco() override;

  // --- Its level (FloorAccUpgrade.cpp) ---
  void process();
  int getLevelSp() const;  // reputation for it
  UpgradeItem getUpgradeItem() const override;
  const UpgradeInfo* getLevelInfo(int level) const override;
  std::vector<rules::Amount> getUpgradePrice() const override;
  std::string getUpgradeName() const override;
  void setUpgrade(int delay) override;

  // The lottery machine's balloon, which offers a free ticket.
  void setBalloon();
  // The tutorial's hand leads there.
  HandPlace taught();

  // --- The food storage (FoodStorageMoves.cpp) ---
  engine::Vec2 storagePlace;  // where the list in its window stood last
  // Its balloon offers to store all dishes that are ready, and tells whether one of them fits in.
  void setStorageBalloon();
  // An oven's first dish, all of it.
  void addFood(OvenDeco* oven);
  // As much of the table's dish as fits in.
  void addFood(FoodTable* table);

 protected:
  void bind(engine::Bindings& bindings) override;
  engine::Vec2 picturePosition() const override;
  int sortIndex() const override;
  engine::Rect touchBox() const override;
  bool takesTouches() const override { return hasPart() || ItemInfo::takesTouches(); }

 private:
  void drawLevel();
  void drawUpgradeIcon() const;
  void openBalloon(const char* layout);
  void balloonClicked(engine::Object* sender, engine::ButtonEvent event);

  // What has gone into the food storage, until the server agrees.
  struct Delivery {
    engine::Weak<OvenDeco> oven;  // of a single dish
    int portions = 0;
    int exp = 0;
    int bonusExpPercent = 0;
    // Found with them, for the pantry: the one, or how many of each kind.
    rules::Good part = rules::NOTHING;
    std::array<int, 3> parts{};
  };
  bool hasRoomFor(const OvenDeco& oven) const;  // for its first dish
  bool hasRoomForAny() const;                   // for one that is ready
  void allToFoodStorageClicked();
  void allToFoodStorage();
  void findPart(int portions);
  void onCookingMoveCompleted();
  void onCookingMoveAllCompleted();

  bool m_decorating = false;
  engine::Weak<engine::Sprite> m_sprItem, m_sprItem2, m_sprItem3, m_sprItem4;
  engine::Weak<engine::Sprite> m_sprUpgrade;  // the pantry has the parts for its next level
  engine::Weak<engine::Layer> m_layerTimer, m_layerTimerNumber;
  engine::Weak<engine::Sprite> m_sprGauge;
  engine::Weak<engine::Button> m_btnBalloon;
  Delivery m_delivery;
};
