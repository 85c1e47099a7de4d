#pragma once

#include <vector>

#include "common/QtScroll.h"
#include "fooddeco/FoodDeco.h"

// The side dishes on the editor's plate, each of which can become a better one of its kind: it is sold, and
// the better one is bought or comes out of the storage.
//
// The player pays at once, and can still go back on each of them until all are saved together.
class FoodDecoUpgrade : public QtScroll {
 public:
  bool init(FoodDeco* editor);
  void closeClicked() override;

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

  bool isUpgraded(const FoodDecoItemInfo& dish) const;
  // Nothing happens when the player can't pay.
  void upgrade(FoodDecoItemInfo* dish, const FoodDecoItemInfo& better);
  void askToCancel(FoodDecoItemInfo* dish);

 private:
  struct Upgrade {
    engine::Ref<FoodDecoItemInfo> dish;
    SideDishValues before;
    rules::Amount price;  // nothing for one out of the storage
  };
  void cancelUpgrade(const std::vector<Upgrade>& cancelled);
  void cancelOne();
  void cancelAll();
  void changed();
  // The one on the plate is another one now, or what it was before.
  void exchanged(const FoodDecoItemInfo* dish);
  void saveClicked();
  void onUpgradeCompleted();

  engine::Ref<FoodDeco> m_editor;
  std::vector<Upgrade> m_upgrades;  // that aren't saved
  engine::Ref<FoodDecoItemInfo> m_asked;
};
