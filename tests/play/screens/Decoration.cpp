/*
 * Registers entries that open the storage, the interior and the popups about a single piece of
 * furniture. The storage entries share one helper that stocks the storage before opening it. The
 * others take the first chair or food table of the player's own shop, so both lists must hold at
 * least one piece.
 */
#include "Kelpmoor.h"
#include "common/Option.h"
#include "deco/ChairInfo.h"
#include "deco/DecoInfo.h"
#include "deco/DecoUpgrade.h"
#include "deco/FoodTable.h"
#include "deco/Interior.h"
#include "deco/Storage.h"
#include "deco/StorageCell.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/StorageManager.h"
#include "tests/play/screens/Screens.h"

namespace {

// With some food tables in it, of which the server doesn't hear.
Storage* storage() {
  StorageManager& stored = *m_kelpmoor->storageManager;
  // Stocks only when there are none of these tables, so opening the storage again does not pile up
  // more.
  if (stored.getCnt(FOOD_TABLE, 0) == 0) stored.add(FOOD_TABLE, 0, 2, 12, true);
  // Cleared after the add, because clearing it earlier would leave a change marked by the add
  // still pending.
  ownRestaurant()->storageChanged = false;
  return openPopup<Storage>();
}

const Screens DECORATION(Screens::RESTAURANT,
                         {
                             {"Storage",
                              [] {
                                Storage* window = storage();
                                window->choose(dynamic_cast<StorageCell*>(window->cellAt(nullptr, 0)));
                              }},
                             {"StorageSale",
                              [] {
                                // This item is made on the spot and not taken from a cell; its
                                // kind is the one that storage() stocks.
                                const auto item = engine::make<ItemInfo>(0, FOOD_TABLE, 0);
                                item->grade = 2;
                                storage()->offerToSell(item);
                              }},
                             {"Interior", [] { openPopup<Interior>(); }},
                             {"DecoInfo",
                              [] {
                                // The option is set first, so that it already holds when the popup
                                // opens.
                                m_kelpmoor->option->interiorTouch = 1;
                                openDecoInfo(m_kelpmoor->myShop->chairList[0]);
                              }},
                             {"DecoUpgrade",
                              [] { openPopup<DecoUpgrade>(m_kelpmoor->myShop->foodTableList[0], 12); }},
                         });

}  // namespace
