#pragma once

#include <array>

#include "engine/input/Button.h"
#include "engine/node/Scene.h"
#include "engine/node/Sprite.h"
#include "foodStore/FoodStoreManager.h"
#include "foodStore/FoodStoreShelfInfo.h"
#include "rules/Ingredients.h"
#include "shop/MapThing.h"
#include "tutorial/HandPlace.h"

class FoodInfo;
class Shop;

// The ingredient store beside the restaurant. What lies on its shelves is the FoodStoreManager's.
class FoodStore : public MapThing {
 public:
  explicit FoodStore(Shop* firstFloor);

  int skin = 0;  // the one it wears, see challenge/SkinInfo.h
  void changeFoodStore(int worn);

  // --- Its shelves ---
  int shownShelf = 0;                                 // in its window, which comes back to it
  FoodStoreShelfInfo* getShelfInfo(int shelf) const;  // none for other numbers
  Upgradable* upgradable(int category, int itemId) override;
  bool checkUpgradeCompleted() const;  // no shelf can get any better
  // Its window, in which the ingredients of a recipe are marked.
  void open(FoodInfo* recipe = nullptr) const;

  // --- On the map ---
  void draw() override;
  void process() override;
  HandPlace taught() const;  // to the house
  bool shopTouchBegan(const engine::Touch& touch) override;

 private:
  bool isStairRepaired() const;
  void drawFoodStore();
  void addBalloon();
  bool hasBooster() const;
  void drawSkinSign();
  void drawBoost();
  void balloonClicked();
  void skinClicked();
  void showPress(bool on) override;
  void tapped() override;

  engine::Weak<Shop> m_shop;
  std::array<engine::Ref<FoodStoreShelfInfo>, rules::SHELVES> m_shelves;

  engine::Weak<engine::Sprite> m_picture;
  engine::Weak<engine::Node> m_sign, m_effect;

  // The booster's balloon, with what it shows.
  engine::Weak<engine::Node> m_balloon;
  engine::Weak<engine::Button> m_btnBalloon;
  engine::Weak<engine::Sprite> m_sprTime, m_sprGauge;
  engine::Weak<engine::Layer> m_layerTimer, m_layerTimerNumber;
  FoodStoreManager::Booster m_booster{};
  int m_seconds = -1;
};
