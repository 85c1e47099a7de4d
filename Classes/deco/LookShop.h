#pragma once

#include <string>
#include <vector>

#include "common/QtScroll.h"
#include "deco/DecoCell.h"

// Other looks of a building, side by side: a tap puts on what the player has, and asks to buy the others.
// Each building has a shop of its own, which says what its looks are.
class LookShop : public QtScroll {
 public:
  struct Look {
    std::string name;
    std::string lock = {};     // what it still takes; empty once that is reached
    rules::Amount price = {};  // of one that isn't the player's yet
    int exp = 0;               // that comes with it
    int reputation = 0;        // while it is worn
    bool isWorn = false;
  };
  virtual Look lookOf(int skin) const = 0;
  // Around 140,180.
  virtual void drawLook(int skin, engine::Node* layer) const = 0;
  virtual void chosen(int skin) = 0;

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

 protected:
  bool read(const char* title, int skins) {
    return read(title, skins, "ccb/deco/lookShop.ccbi", scrollBindings());
  }
  // A layout of the shop's own has what that one has, and more.
  bool read(const char* title, int skins, const char* layout, const engine::Bindings& bindings);
  // After one was bought or put on.
  void refreshList();

 private:
  std::vector<engine::Ref<engine::ListCell>> m_cells;
  int m_skins = 0;
};
