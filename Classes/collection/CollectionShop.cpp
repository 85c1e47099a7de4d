/*
 * Shows one page of cards for each collection and brings the player back to the last place. A page
 * number is at once the index of a tab, of a row in collections() and of a saved scroll offset, so
 * the three have to stay in the same order.
 */
#include "collection/CollectionShop.h"

#include "collection/CollectionShopItemInfo.h"
#include "collection/Collections.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"

bool CollectionShop::init() {
  if (!read("ccb/collection/collectionShop2.ccbi", scrollBindings())) return false;
  std::vector<engine::Button*> tabs;
  // These names follow the rows of the collections table: the fourth button, btnCoupon, opens row
  // 3, the coupons.
  for (const char* name : {"btnTruckItem", "btnLegend", "btnBoatItem", "btnCoupon", "btnDroneItem",
                           "btnPotionItem", "btnFoodStoreItem", "btnPantryItem"})
    tabs.push_back(button(name));
  m_tabs = engine::make<Tabs>(tabs, engine::Callback<int>(this, &CollectionShop::categoryClicked));
  addList();
  InitCategory(ownRestaurant()->collectionPlace.tab);
  return true;
}

bool CollectionShop::init(rules::Good good) {
  if (!init()) return false;
  // The distance from the start of the table is the page, so a drone part gives 4.
  InitCategory(static_cast<int>(&collectionOf(good) - collections().data()));
  return true;
}

void CollectionShop::closeClicked() {
  savePosition();
  close();
}

void CollectionShop::InitCategory(int page) {
  // The tab is chosen before the cards are filled, because makeCard asks the tabs which collection
  // it is working for.
  m_tabs->choose(page);
  fillCards(collections()[page].kinds, ownRestaurant()->collectionPlace.offsets.at(page));
}

void CollectionShop::categoryClicked(int page) {
  // Saved before the list is refilled, which would replace the offset of the page being left.
  savePosition();
  InitCategory(page);
}

void CollectionShop::savePosition() const {
  auto& place = ownRestaurant()->collectionPlace;
  place.tab = m_tabs->chosen();
  place.offsets.at(place.tab) = m_list->offset();
}

engine::ListCell* CollectionShop::makeCard(int index) {
  return engine::create<CollectionShopItemInfo>(this, collections()[m_tabs->chosen()].first + index);
}

void showParts(Popup* upgrade, rules::Good part) {
  upgrade->closeClicked();
  openPopup<CollectionShop>(part);
}

const Feature& collectionFeature() {
  static constexpr MenuButton buttons[] = {
      {"couponClicked", [] { openPopup<CollectionShop>(); }, /*inGradeTest=*/false}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
