#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/Popup.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/ChairInfo.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/Furnishing.h"
#include "deco/TableInfo.h"
#include "deco/WallAccInfo.h"
#include "effect/NumberInfo.h"
#include "network/Request.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/StorageManager.h"
#include "tutorial/TutorialManager.h"
#include "user/Payment.h"
#include "user/UserManager.h"

// What the player has put down stands there unpaid until they buy all of it at once; and what stands there
// goes to the storage, a whole kind at once.

namespace {

constexpr struct {
  rules::Good currency;
  const char* icon;
} CURRENCIES[] = {
    {rules::DIAMOND, "sprItemBuyDiamond"},
    {rules::VIRORU, "sprItemBuyCash"},
    {rules::GOLD, "sprItemBuyGold"},
};

}  // namespace

Price Furnishing::total() const {
  Price sum;
  for (const auto& currency : CURRENCIES) {
    int count = 0;
    for (const auto& item : m_unpaid)
      if (const rules::Amount price = item->getPrice(); price.good == currency.currency) count += price.count;
    if (count > 0) sum.push_back({currency.currency, count});
  }
  return sum;
}

void Furnishing::drawTotal() {
  engine::Node* numbers = node("layerItemBuyNumber");
  numbers->removeAllChildren();
  node("layerItemBuy")->setVisible(!m_unpaid.empty());
  const Price sum = total();
  for (const auto& currency : CURRENCIES) {
    const auto found = std::ranges::find(sum, currency.currency, &rules::Amount::good);
    const int count = found == sum.end() ? 0 : found->count;
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, 120, count, numbers, {}, sprite(currency.icon));
  }
}

void Furnishing::offersChanged() {
  const auto isSame = [](const rules::Amount& one, const rules::Amount& other) {
    return one.good == other.good && one.count == other.count;
  };
  if (!std::ranges::equal(total(), m_asked, isSame)) withdraw(m_question);
  drawTotal();
}

void Furnishing::itemBuyClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_asked = total();
  m_question = askPlayer(
      tr("매장에 설치한 아이템을 구매하는데\n{}{이} 사용됩니다.\n\n아이템을 구매하시겠어요?",
         "It costs {}\nto buy all items installed in the shop.\nDo you want to buy them?", textOf(m_asked)),
      this, &Furnishing::buyAll, &Furnishing::withdrawAll, POPUP_BUY_OR_REMOVE);
}

bool Furnishing::canAfford() const {
  return std::ranges::all_of(
      total(), [](const rules::Amount& amount) { return player().getBalance(amount.good) >= amount.count; });
}

// The server compares what it knows with what is there now. Who has sold a piece and buys the same one again
// tells of the sale first, or nothing would seem to have been bought.
void Furnishing::buyAll() {
  UserManager& server = *m_kelpmoor->userManager;
  if (player().soldItems.empty()) return payForAll();
  askServer(server.updateDeco(1), this, &Furnishing::payForAll);
}

void Furnishing::payForAll() {
  const Price sum = total();
  buy({.price = sum, .request = [this, sum] { return sendPurchase(sum); }}, this,
      &Furnishing::onBuyDecoCompleted);
}

// The saved layout then has them.
Request* Furnishing::sendPurchase(const Price& sum) {
  for (const rules::Amount& amount : sum) {
    if (amount.good == rules::DIAMOND) player().buyDiamond(amount.count);
    if (amount.good == rules::VIRORU) player().buyCash(amount.count);
    if (amount.good == rules::GOLD) player().buyGold(amount.count);
  }
  for (const auto& item : m_unpaid) {
    item->pay();
    player().earnExp(item->values.exp);
    player().setBuyItem(item->kind.group, item->kind.category, item->itemId);
  }
  m_bought = std::exchange(m_unpaid, {});
  ownRestaurant()->decoChanged = true;
  return m_kelpmoor->userManager->updateDeco(1);
}

void Furnishing::onBuyDecoCompleted() {
  MyShop& shop = *m_kelpmoor->myShop;
  shop.onUpdateDecoCompleted();
  int exp = 0;
  for (const auto& item : std::exchange(m_bought, {})) exp += item->values.exp;
  if (exp > 0) {
    shop.addExp(exp);
    NumberInfo::show(&shop, rules::EXP, exp, AFTER_THE_PRICE);
  }
  count(Action::OPEN_RECIPES, {.floor = shop.getFloor()});
  drawTotal();
}

void Furnishing::withdrawAll() {
  deselect();
  for (const auto& item : std::exchange(m_unpaid, {})) item->withdraw();
  drawTotal();
  floor().calculateSpecialPoint();
  dim(nullptr);
}

void Furnishing::withdrawLaterOvens(const ItemInfo& oven) {
  if (oven.kind != OVEN) return;
  const std::vector<engine::Ref<ItemInfo>> unpaid = m_unpaid;
  for (const auto& other : unpaid) {
    if (other->kind != OVEN || other->values.chefId <= oven.values.chefId) continue;
    other->giveUp();
    std::erase(m_unpaid, other);
  }
}

// --- Whole kinds go to the storage ---

void Furnishing::toStorageFoodtableClicked() {
  askToStore(FOOD_TABLE, "요리가 없는 모든 요리 진열대를 창고로 보냅니다.",
             "All food tables with no food go to the storage.");
}

void Furnishing::toStorageChairClicked() {
  askToStore(CHAIR, "모든 의자를 창고로 보냅니다.", "All chairs go to the storage.");
}

void Furnishing::toStorageTableClicked() {
  askToStore(TABLE, "모든 테이블을 창고로 보냅니다.", "All tables go to the storage.");
}

void Furnishing::toStorageFloorAccClicked() {
  askToStore(FLOOR_ACC, "모든 바닥장식을 창고로 보냅니다.", "All floor items go to the storage.");
}

void Furnishing::toStorageTileClicked() {
  askToStore(FLOOR_TILE, "모든 타일 장식을 창고로 보냅니다.", "All tile items go to the storage.");
}

void Furnishing::toStorageWallAccClicked() {
  askToStore(WALL_ACC, "모든 벽 장식을 창고로 보냅니다.", "All wall items go to the storage.");
}

void Furnishing::askToStore(DecoKind kind, const char* korean, const char* english) {
  m_stored = kind;
  askPlayer(tr(korean, english), this, &Furnishing::storeAll);
}

void Furnishing::storeAll() {
  if (!m_isNew) deselect();
  Shop& shop = floor();
  std::vector<engine::Ref<ItemInfo>> leaving;
  const auto collect = [&](const auto& list) {
    for (const auto& item : list)
      if (item->kind == m_stored && !item->isUnpaid && item->canToStorage()) leaving.emplace_back(item);
  };
  collect(shop.chairList);
  collect(shop.tableList);
  collect(shop.floorTileList);
  collect(shop.wallAccList);
  for (const auto& table : shop.foodTableList)
    if (m_stored == FOOD_TABLE && !table->food && !table->isUnpaid) leaving.emplace_back(table);
  for (const auto& accessory : shop.floorAccList)
    if (m_stored == FLOOR_ACC && !accessory->hasPart() && !accessory->isUnpaid)
      leaving.emplace_back(accessory);

  const int before = shop.getSpecialPoint();
  for (const auto& item : leaving) {
    m_kelpmoor->storageManager->add(item->kind, item->itemId, item->grade);
    shop.removeItem(item);
  }
  MyShop& scene = *m_kelpmoor->myShop;
  ownRestaurant()->decoChanged = true;
  shop.calculateSpecialPoint();
  if (const int lost = before - shop.getSpecialPoint(); lost > 0)
    NumberInfo::show(&scene, rules::REPUTATION, -lost);
  dim(selected());
}
