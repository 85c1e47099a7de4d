/*
 * Shows what lies in the player's storage and sells it. A sale runs from offerToSell() through the
 * question in askToSell() to updateStorage(), and ends in onUpdateStorageCompleted(). These steps
 * share m_sold and m_count, which must stay as they are until the sale is through. While the
 * restaurant is being furnished, the sale is only noted with the player and no request is sent at
 * once.
 */
#include "deco/Storage.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/Furnishing.h"
#include "deco/Shopping.h"
#include "deco/StorageCell.h"
#include "deco/StorageSale.h"
#include "deco/ThingShelves.h"
#include "effect/NumberInfo.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "shop/StorageManager.h"
#include "user/UserManager.h"

namespace {

StorageManager& storage() {
  return *m_kelpmoor->storageManager;
}

}  // namespace

bool Storage::init() {
  if (!openAt(&Shop::storagePlace, tabs())) return false;
  showWay("hud/shop.png", decoShopClicked);
  return true;
}

void Storage::closeClicked() {
  DecoWindow::closeClicked();
  if (StatusBar* bar = statusBar()) bar->drawCnt();
}

// --- What lies there ---

std::vector<DecoTab> Storage::tabs() {
  // The function holds on to this window, so the tabs must not be used after it is gone.
  return ThingShelves{.entries = [this](DecoKind kind) { return entriesOf(kind); },
                      .isNew = [](DecoKind kind) { return storage().checkNew2(kind); }}
      .tabs();
}

std::vector<DecoEntry> Storage::entriesOf(DecoKind kind) {
  std::vector<DecoEntry> entries;
  // The places of a kind are asked for in turn until one gives null.
  for (int i = 0; InteriorInfo* stored = storage().getStorageInfo(kind, i); ++i)
    entries.emplace_back([this, stored = engine::Ref<InteriorInfo>(stored)] {
      return engine::create<StorageCell>(this, stored);
    });
  return entries;
}

// What was new is seen now.
void Storage::listChanged() {
  // The tabs are rebuilt before the shelves are drawn, or things already sold would still be
  // shown.
  setTabs(tabs());
  drawShelves();
  node("labelNothing")->setVisible(cellCount(nullptr) == 0);
  label("labelNothing")->setText(tr("보관 중인 물건이 없습니다.", "Nothing is stored here."));
}

// --- Sold ---

void Storage::offerToSell(ItemInfo* item) {
  m_sold = item;
  // With a single one there is no amount to choose, so the question comes at once. Otherwise
  // StorageSale passes the chosen amount to askToSell().
  if (storage().getCnt(item->kind, item->itemId, item->grade) <= 1) return askToSell(1);
  openPopup<StorageSale>(item->getName(), engine::Callback<int>(this, &Storage::askToSell));
  showSale();
}

void Storage::showSale() {
  auto* sale = openedPopup<StorageSale>();
  // This also runs after each sale, and without the popup there is nothing to update.
  if (!sale) return;
  const int stored = storage().getCnt(m_sold->kind, m_sold->itemId, m_sold->grade);
  sale->offer(engine::create<OwnedItemCell>(m_sold, stored), stored);
}

void Storage::askToSell(int count) {
  m_count = count;
  const bool isStair = m_sold->kind == BACKGROUND && m_sold->floor == 1;
  if (isStair) return void(askPlayer(m_sold->getSellQuestion(), this, &Storage::updateStorage));
  // The English text picks its values by number, the Korean one takes them in order, so their
  // order here matters to both. Four things at 50 each are offered for 200 gold.
  askPlayer(tr("{}등급 {} {}개를\n{}골드에\n판매하시겠습니까?",
               "Do you want to sell\n{2} x {1}(grade {0})\nfor {3} Gold?", m_sold->getUpgradeLevel(),
               m_sold->getName(), count, m_sold->getGoldSell() * count),
            this, &Storage::updateStorage);
}

void Storage::updateStorage() {
  const DecoKind kind = m_sold->kind;
  // The things are taken out first. If that fails, the sale ends here, before gold is given or the
  // server hears of it.
  if (!storage().subtract(kind, m_sold->itemId, m_sold->grade, m_count))
    return tell(tr("데이터 오류입니다.", "Data Error"));
  const int gold = m_sold->getGoldSell() * m_count;
  UserManager& user = *m_kelpmoor->userManager;
  // The server then hears of it with the new arrangement.
  if (ownRestaurant()->mode<Furnishing>()) {
    player().sellGold(gold);
    player().setSellItem(kind.group, kind.category, m_sold->itemId, m_sold->grade, m_count);
    return onUpdateStorageCompleted();
  }
  // The request gets an object of its own with the amount sold, so m_sold stays unchanged for
  // further sales.
  auto* sold = engine::make<InteriorInfo>(kind.group, kind.category, m_sold->itemId);
  sold->grade = m_sold->grade;
  sold->cnt = m_count;
  // This tells all that lies in the storage.
  ownRestaurant()->storageChanged = false;
  askServer(user.updateStorage(gold, sold), this, &Storage::onUpdateStorageCompleted);
}

void Storage::onUpdateStorageCompleted() {
  const int gold = m_sold->getGoldSell() * m_count;
  Shop* scene = ownFloor();
  scene->addGold(gold);
  NumberInfo::show(scene, rules::GOLD, gold);
  // The list is renewed first. Then the popup for the amount, if still open, shows what is left,
  // so that the player can go on selling.
  refresh();
  showSale();
}
