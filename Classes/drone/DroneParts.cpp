/*
 * Describes the trade in drone parts to the general parts popups, and runs the popup that sells a
 * single part, with a daily share for gold. The day's purchases are counted in the player's own
 * record, which paid raises after a gold sale. drawNumber shows that count, while process redraws
 * it when it has changed and keeps the countdown to the next day.
 */
#include "drone/DroneParts.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "drone/Drone.h"
#include "drone/DroneManager.h"
#include "rules/Delivery.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

namespace {

constexpr int DAY = 86400;

}  // namespace

const PartTrade& droneParts() {
  static constexpr PartTrade trade{
      .first = rules::DRONE_PART,
      .forDiamonds = false,
      .offer = {"드론 부품을 구매하시겠어요?", "Buy a drone part?"},
      .collected = {"드론 부품 수집 완료", "Collection completed."},
      .finished = {"드론 업그레이드 완료", "Drone Upgrade Completed."},
      .enough = {"드론 부품 수집이 완료되었습니다.", "The drone part collection has been completed"},
      .forViroru = "Buy 1 {}\nfor {} Viroru?",
      .isUseful = [](int kind) { return m_kelpmoor->droneManager->checkItemCnt(kind); },
      .isFinished = [] { return ownFloor()->thing<Drone>()->upgradeLevel == rules::VEHICLE_LEVELS; },
      .buyOne =
          [](int kind, rules::Good currency) {
            return m_kelpmoor->droneManager->buyDroneCash(kind, currency == rules::SCROLL);
          },
  };
  return trade;
}

MissingParts missingForDrone(int needed) {
  return {.needed = needed,
          .title = tr("드론 부품이 필요합니다.", "You need more drone parts."),
          .forViroru = {"필요한 드론 부품을 구입하는데\n{} 가리비가 사용됩니다.",
                        "Buy the missing parts \nfor {} Viroru?"},
          .request = [](const std::vector<int>& missing, rules::Good) {
            // Reads three counts, so the list must not leave out a kind of which nothing is
            // missing.
            return m_kelpmoor->userManager->buyDronePartsAll(missing[0], missing[1], missing[2]);
          }};
}

// --- One part ---

bool DroneBuyParts::init(int kind, engine::Callback<> bought) {
  return read("ccb/drone/drone_parts_daily.ccbi", droneParts(), kind, bought,
              engine::Bindings().selector("goldClicked", this, &DroneBuyParts::goldClicked));
}

// A reference into the player's record, so that paid can raise the count in place.
int& DroneBuyParts::boughtToday() const {
  return player().droneItemBuy.at(partKind());
}

void DroneBuyParts::drawNumber() {
  BuyParts::drawNumber();
  m_today = boughtToday();
  const bool isSoldOut = m_today >= rules::DRONE_PARTS_A_DAY;
  node("labelSoldOut")->setVisible(isSoldOut);
  node("layerGold")->setVisible(!isSoldOut);
  if (!isSoldOut) drawPrice("sprGold", rules::DRONE_PART_GOLD);
  engine::Node* numbers = node("layerNumber");
  // Old digits are cleared first, or they would stay under the new ones.
  numbers->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::YELLOW, engine::Align::Center, 0, 0,
                                     std::to_string(m_today) + "/" + std::to_string(rules::DRONE_PARTS_A_DAY),
                                     numbers);
}

// The restaurant begins the new day.
void DroneBuyParts::process() {
  const int left = m_kelpmoor->userManager->secondsOfDayLeft();
  // Goes on only when the second has changed, not in each frame; the -1 that m_left begins with
  // lets the first call through.
  if (std::exchange(m_left, left) == left) return;
  if (m_today != boughtToday()) drawNumber();
  // The gauge fills as the day passes: with 21600 seconds left it stands at 1 - 0.25 = 0.75.
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprGauge"), 1 - static_cast<float>(left) / DAY,
                                    m_kelpmoor->qtUtil->getRemainTime(left), node("layerTimerNumber"));
}

void DroneBuyParts::goldClicked() {
  if (boughtToday() < rules::DRONE_PARTS_A_DAY) {
    sell({rules::GOLD, rules::DRONE_PART_GOLD},
         tr("{} 1개를 구입하는데\n{} 골드가 사용됩니다.", "Buy 1 {}\nfor {} gold?", name(),
            rules::DRONE_PART_GOLD),
         SaveReason::DRONE_PART);
    return;
  }
  // In the last minute the text still names a full one: 20 seconds left count as 60.
  constexpr int leastShown = 60;
  tell(tr(
      "드론 부품은 하루에 {}개까지 골드로 구매할 수 있습니다.\n{}후에 다시 방문해 주세요.",
      "You can buy up to {} piece{s} a day for gold.\nCome visit in {}.", rules::DRONE_PARTS_A_DAY,
      m_kelpmoor->qtUtil->getRemainTime4(std::max(m_kelpmoor->userManager->secondsOfDayLeft(), leastShown))));
}

Request* DroneBuyParts::request(rules::Good currency) {
  if (currency != rules::GOLD) return BuyParts::request(currency);
  return m_kelpmoor->droneManager->buyDronePartsDaily(partKind());
}

// Only gold uses up the daily share; parts bought for viroru or a scroll do not count.
void DroneBuyParts::paid(rules::Good currency) {
  if (currency == rules::GOLD) ++boughtToday();
}
