#pragma once

#include "deco/DecoWindow.h"
#include "fooddeco/FoodDeco.h"

// A window with side dishes, in the place of the plate that they are for: a tab for each category, and on it
// the lists that the catalogue has there. The shop and the storage say what each list shows.
class FoodDecoWindow : public DecoWindow {
 public:
  void closeClicked() override;
  // One of them goes on the plate, if there is room, and the player is back there.
  void install(const FoodDecoItemInfo& dish, FoodDeco::Source source);

 protected:
  // For `init`.
  bool openAt(DecoPlace Shop::*place, const char* title);
  virtual std::vector<DecoTab> tabs();
  virtual std::vector<DecoEntry> entriesOf(int category, int subCategory) = 0;

  static FoodDeco& plate() { return *openedPopup<FoodDeco>(); }
};
