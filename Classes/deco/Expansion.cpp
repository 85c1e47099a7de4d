/*
 * Decides whether the shown floor may grow to a chosen size, asks for the payment and carries the
 * growth out. offerExpansion filters first: a size already reached ends silently, an unmet
 * condition is told, and otherwise the price leads to a question or to the cafe's own popup.
 * buyExpansion then hands an Expansion object to the payment. Its send() rebuilds the floor and
 * makes the request, and its finish() shows the rewards afterwards.
 */
#include "deco/Expansion.h"

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "cafe/CafeExpand.h"
#include "character/manager/ManagerInfo.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/DecoWindow.h"
#include "effect/NumberInfo.h"
#include "network/Request.h"
#include "shop/CatalogueRecords.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "user/Payment.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

// By floor.
constexpr SaveReason SAVE_REASONS[] = {SaveReason::EXPANSION, SaveReason::CAFE_EXPANSION};

// The floor grows at once, since the server is sent how everything stands on it then.
class Expansion : public engine::Object {
 public:
  Expansion(const ExpandInfo& next, engine::Callback<> done)
      : m_step(next), m_floor(ownRestaurant()->shown()), m_done(done) {}

  // The order matters here. Treasures are counted before they are removed, so that the same number
  // can be laid out again on the rebuilt map. The size must change before the map is reset and
  // drawn, and calculateSpecialPoint has to run before the request reads getSpecialPoint at the
  // end.
  Request* send() {
    if (auto* window = openedPopup<DecoWindow>()) window->closeClicked();
    MyShop& scene = *m_kelpmoor->myShop;
    Shop& shop = *m_floor;
    const int treasures = static_cast<int>(shop.treasureList.size());
    scene.collectGuestsGold();
    shop.removeTreasure();
    shop.expandShop(m_step.h, m_step.v);
    shop.resetShopPos();
    shop.resetMap();
    shop.drawShop();
    shop.checkPath();
    scene.InitChars();
    shop.InitTreasure(treasures);
    shop.calculateSpecialPoint();
    shop.checkChairs(false);
    scene.statusBar->drawCnt();
    return m_kelpmoor->userManager->expandShop(shop.number(), static_cast<int>(m_step.gold), m_step.cash,
                                               m_step.diamond, m_step.exp, expansionNumber(m_step),
                                               shop.getSpecialPoint());
  }

  void finish() {
    give(ownFloor(), {{rules::EXP, m_step.exp}}, {.delay = AFTER_THE_PRICE});
    // Twice the delay of the experience, so the two numbers don't appear on top of each other.
    NumberInfo::show(ownFloor(), rules::REPUTATION, m_step.plusSp, 2 * AFTER_THE_PRICE);
    // The floor is held weakly and may be gone by the time the answer comes; then the achievement
    // isn't counted, but the buyer is still told.
    if (m_floor) count(Action::EXPAND_FLOOR, {.floor = m_floor->number()});
    m_done();
  }

 private:
  // A reference, not a copy: the record must outlive the whole purchase, up to finish().
  const ExpandInfo& m_step;
  engine::Weak<Shop> m_floor;
  engine::Callback<> m_done;
};

// What the player is told, when the step can't be bought now.
std::string missingFor(const ExpandInfo& step) {
  // The first condition that fails is the one that is told, so the order of the checks decides the
  // message. An empty string means that nothing is missing.
  const MyShop& shop = *m_kelpmoor->myShop;
  const Shop& floor = *shop.restaurant->shown();
  const std::string size = tr("{}x{}", "{}x{}", step.h, step.v);
  if (shop.restaurant->mode())
    return tr("매장 인테리어중에는 확장할 수 없습니다.",
              "You cannot expand the restaurant while decorating.");
  // Both sides too short means that a step was skipped. From 8x8 a step to 9x9 is refused here,
  // while 9x8 goes on to the next checks.
  if (floor.sizeH < step.h && floor.sizeV < step.v)
    return tr("매장을 순서대로 확장해 주세요.", "Please expand the shop step by step.");
  if (!floor.sellsWhileAway())
    return tr("주매장에서 확장해주세요.", "Please expand the shop in the primary shop.");
  if (floor.number() == 1) {
    // The upper floor has to stay behind the lower one, measured by the sum of both sides. With
    // 9x8 below (17), an 8x8 cafe (16) may grow, but a 9x8 cafe may not.
    if (floor.sizeH + floor.sizeV >= shop.sizeH + shop.sizeV)
      return tr("디저트 카페 매장을 {0}{으로} 확장하려면\n먼저 1층 매장을 {0}{으로} 확장해야 합니다.",
                "In order to expand the dessert cafe to {0} you must expand the 1st floor shop to {0} first.",
                size);
    // Upgrade levels count from 0 and the required level from 1, so a manager at upgrade level 0
    // counts as 1. Without a manager it is 0, which fails a requirement of 1.
    const int manager = floor.manager ? floor.manager->getUpgradeLevel() + 1 : 0;
    if (manager < step.mgrLevel)
      return tr(
          "매장을  {}{으로} 확장하려면\n매니저 레벨이 {} 이상이어야 합니다.\n현재 매니저 레벨은 {}입니다.",
          "Your manager level must be at least {1}\nto expand to {0}.\nYour current manager level is {2}.",
          size, step.mgrLevel, manager);
  }
  if (player().level < step.level)
    return tr("매장을  {}{으로} 확장하려면\n매장 레벨이 {} 이상이어야 합니다.\n현재 매장 레벨은 {}입니다.",
              "Your shop level must be at least {1}\nto expand to {0}.\nYour current shop level is {2}.",
              size, step.level, player().level);
  return {};
}

std::string questionFor(rules::Amount price) {
  if (price.good == rules::DIAMOND)
    return tr("매장을 확장하는데\n보석 {}개가 사용됩니다.\n매장을 확장하시겠어요?",
              "It costs {} diamond{s}.\nDo you want to expand the shop?", price.count);
  if (price.good == rules::VIRORU)
    return tr("매장을 확장하는데\n{} 가리비가 사용됩니다.\n매장을 확장하시겠어요?",
              "It costs {} Viroru.\nDo you want to expand the shop?", price.count);
  return tr("매장을 확장하는데\n{} 골드가 사용됩니다.\n매장을 확장하시겠어요?",
            "It costs {} Gold.\nDo you want to expand the shop?", price.count);
}

}  // namespace

bool isExpandedTo(const Shop& floor, const ExpandInfo& step) {
  return floor.sizeH >= step.h && floor.sizeV >= step.v;
}

int expansionNumber(const ExpandInfo& step) {
  // 8x7 gives 0, 8x8 gives 1 and 9x8 gives 2. Two sizes with the same sum would share a number, so
  // each step needs a sum of its own.
  constexpr int first = 15;  // tiles along both walls together
  return step.h + step.v - first;
}

void offerExpansion(const ExpandInfo& step) {
  if (isExpandedTo(*ownRestaurant()->shown(), step)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (const std::string missing = missingFor(step); !missing.empty()) return tell(missing);
  const rules::Amount price = firstPrice(step.diamond, step.cash, step.gold);
  // Upstairs it also takes parts.
  if (ownRestaurant()->shownFloor == 1 && price.good == rules::GOLD) {
    openPopup<CafeExpand>(step);
  } else {
    buyExpansion(step, {price});
  }
}

// The price must not be empty, since the question names its first amount. SAVE_REASONS has two
// entries, so the shown floor must be 0 or 1.
void buyExpansion(const ExpandInfo& step, const Price& price, engine::Callback<> done) {
  auto* expansion = engine::make<Expansion>(step, done);
  buy({.price = price,
       .question = questionFor(price.front()),
       .saveReason = SAVE_REASONS[ownRestaurant()->shownFloor],
       .request = [expansion = engine::Ref(expansion)] { return expansion->send(); }},
      expansion, &Expansion::finish);
}
