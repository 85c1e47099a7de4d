#pragma once

#include <vector>

#include "common/Press.h"
#include "shop/Mode.h"

namespace engine {
class Node;
}
class FloorAcc;
class FoodInfo;
class FoodTable;
class ItemInfo;

// The player chooses where a dish goes. The floor is dark but for what can take the dish, and tables show how
// full they are. A tap puts the dish there, a tap elsewhere ends the choice.
class FoodPlacing : public Mode {
 public:
  FoodPlacing();
  ~FoodPlacing() override;

  bool handleTouchEvent(const engine::Touch& touch, Phase phase) override;
  HandPlace taught() override;
  // The dish stays where it is.
  void cancel() override { Exit(); }

 protected:
  // Finds what has room for so many portions, but for the place where the dish is. False when nothing has.
  bool findTargets(const FoodInfo& dish, int portions, const ItemInfo* own = nullptr);
  // Says that the dish, however little of it, has no other place.
  static void tellNoPlace(const FoodInfo& dish);
  // It shows both floors.
  static engine::Node* map();
  // Makes the floor dark, and light again.
  void start();
  void Exit();
  // For a player who chooses with a tap: a bar says so, and leads back. There always is a place in view.
  void askForTap();

  // The one that is to take the dish is larger than the others. None with a finger that is on none of them;
  // it may be so far below.
  void chooseUnderFinger(float below);
  void choose(ItemInfo* target);
  bool isAnyChosen() const { return m_chosen; }
  // Gives the dish to the chosen one and ends; false when none is chosen.
  bool place();
  virtual void putOn(FoodTable* table) = 0;
  virtual void putInto(FloorAcc* storage) = 0;

 private:
  void showNearest() const;
  void chooseTapped();
  void restoreTables() const;

  std::vector<engine::Ref<ItemInfo>> m_targets;
  engine::Weak<engine::Node> m_shade, m_bar;
  engine::Weak<ItemInfo> m_chosen;
  Press m_press;
};
