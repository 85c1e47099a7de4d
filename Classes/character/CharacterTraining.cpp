/*
 * Fits a character's training into the upgrades that Upgradable handles: the category and id it
 * goes by, the price of the next level, the question before it is finished early, its timer and
 * the news of a new level. The table TRAININGS is indexed by kind, while levels and prices come
 * from the catalogue by floor, kind and level.
 */
#include "Kelpmoor.h"
#include "character/CharacterInfo.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "effect/TextInfo.h"
#include "rules/Upgrades.h"
#include "shop/CatalogueRecords.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "user/Payment.h"

namespace {

// What the server and the news call each kind's training. Pets learn by being fed.
struct Training {
  // cafeCategory is used on floor 1, category on the others; servers and managers have the same
  // value in both.
  int category, cafeCategory;
  MapNews news;
};
// The rows must stay in the order of CharacterKind, as kind is the index. Guests, kind 5, have no
// row and must not get here.
constexpr Training TRAININGS[] = {
    {rules::UPGRADE_CHEF, rules::UPGRADE_CAFE_CHEF, MapNews::CHEF_LEVEL},           // KIND_CHEF
    {rules::UPGRADE_CASHIER, rules::UPGRADE_CAFE_CASHIER, MapNews::CASHIER_LEVEL},  // KIND_CASHIER
    {rules::UPGRADE_SERVER, rules::UPGRADE_SERVER, MapNews::SERVER_LEVEL},          // KIND_SERVER
    {},                                                                             // KIND_PET
    {rules::UPGRADE_MANAGER, rules::UPGRADE_MANAGER, MapNews::MANAGER_LEVEL},       // KIND_MANAGER
};

}  // namespace

UpgradeItem CharacterInfo::getUpgradeItem() const {
  const Training& training = TRAININGS[kind];
  return {getFloor() == 1 ? training.cafeCategory : training.category, id};
}

const UpgradeInfo* CharacterInfo::getLevelInfo(int level) const {
  return m_kelpmoor->shopInfoManager->getCharacterUpgradeInfo(getFloor(), kind, level);
}

std::vector<rules::Amount> CharacterInfo::getUpgradePrice() const {
  const UpgradeInfo* next = getLevelInfo(upgradeLevel + 1);
  // An empty list means that there is no further level.
  if (!next) return {};
  if (kind == KIND_CHEF) return {firstPrice(next->diamond, next->cash, next->gold)};
  // A server pays gold when the level has a gold price, even if a diamond price stands beside it,
  // and diamonds otherwise.
  if (kind == KIND_SERVER && next->gold > 0) return {{rules::GOLD, next->gold}};
  if (kind == KIND_SERVER || kind == KIND_MANAGER) return {{rules::DIAMOND, next->diamond}};
  return Upgradable::getUpgradePrice();
}

std::string CharacterInfo::getFinishQuestion(const rules::Amount& price) const {
  const std::string paid = price.good == rules::BOOK ? tr("마법 책 1개", "a magic book") : textOf({price});
  // One added for the level being learned and one because levels are shown from 1: at upgradeLevel
  // 3 the question names level 5.
  return tr("{}{이} {}레벨 교육을 완료하는데\n{}{이} 사용됩니다.\n\n지금 교육을 완료하시겠어요?",
            "Finish training {}\nto level {}\nwith {}?", getName(), upgradeLevel + 2, paid);
}

void CharacterInfo::processTraining() {
  // Only the shown figure carries the timer. The other's is switched off at every call, so none is
  // left over after a turn.
  const Figure& shown = shownFigure();
  (&shown == &front ? back : front).showTimer(false);
  processUpgrade({shown.layerTimer, shown.layerTimerNumber, shown.sprGauge});
}

void CharacterInfo::setUpgrade(int delay) {
  // Comes first, since the rest takes upgradeLevel as the level just reached and upgradeLevel - 1
  // as the one before.
  Upgradable::setUpgrade(delay);
  if (const Figure& shown = shownFigure(); shown.isVisible()) {
    m_kelpmoor->qtGraphics->setPopout(Figure::FOOT.x, Shop::TILE_HEIGHT + 40, shown.node);
  }
  if (MyShop* main = m_kelpmoor->myShop) {
    main->showUpgrade(getLevelInfo(upgradeLevel - 1), getLevelInfo(upgradeLevel), TRAININGS[kind].news,
                      upgradeLevel, delay);
    main->restaurant->floor(getFloor())->calculateSpecialPoint();
  }
}
