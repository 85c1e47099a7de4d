#pragma once

#include "common/Popup.h"
#include "cookbook/FoodInfo.h"

class OvenDeco;

// The editor of one recipe's plate, on which the player arranges side dishes. The cook book opens it.
//
// Its shop and its storage take its place while they are open. They find it with `openedPopup<FoodDeco>()`,
// which is there as long as they are.
class FoodDeco : public Popup {
 public:
  // `changed` hears when the dish looks different from now on.
  bool init(FoodInfo* recipe, OvenDeco* oven, engine::Callback<> changed);
  const FoodInfo& recipe() const { return *m_recipe; }

  // --- For the shop and the storage ---
  // One more of that side dish lies on the plate, chosen, and the player decides where it stays and settles
  // it: one from the storage is taken from there, one from the shop may be bought as well. False when the
  // plate has no room, which the player has been told then. Whoever calls closes after it, but not on false.
  enum Source { FROM_SHOP, FROM_STORAGE };
  bool installItem(const FoodDecoItemInfo& dish, Source source);
  // The screen in its place has closed, in whatever way: shows the plate, with what lies in the storage now.
  void showAgain();
  // Open one of them, where the player was last in it (Shop::sideDishShopPlace and sideDishStoragePlace). For
  // the way from one to the other, the first one closes before.
  void decoClicked();
  void storageClicked();

  // What is done with stored side dishes builds on what the server knows of the plate: saves it if it has
  // changed, and goes on when the server agrees; at once when nothing has changed.
  template <class T, class Base>
  void saveBefore(T* receiver, void (Base::*next)()) {
    save(engine::Callback<>(receiver, next));
  }

 private:
  void save(engine::Callback<> next);

  engine::Ref<FoodInfo> m_recipe;
  engine::Ref<OvenDeco> m_oven;
};
