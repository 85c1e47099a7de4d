/*
 * Takes a thing from one level to the next. startUpgrade() buys the step, and when the server
 * agrees beginUpgrade() either raises the level at once or sets an end in server time. From there
 * setUpgrade() is reached by a paid finishUpgrade(), or by processUpgrade() finding no time left
 * and calling endUpgrade(); both wait for the server's answer first. upgrading says that the timer
 * runs, while upgradeEndTime stays set until the level is reached.
 */
#include "user/Upgradable.h"

#include <algorithm>
#include <functional>
#include <limits>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/Request.h"
#include "rules/Prices.h"
#include "rules/Upgrades.h"
#include "shop/CatalogueRecords.h"
#include "user/Payment.h"
#include "user/UpgradeManager.h"
#include "user/UserManager.h"

namespace {

constexpr int NEXT_NUMBER = 20;  // frames: what was paid floats up first

// Hears that the server has agreed to one request, and to no other. It keeps the thing until then, so that a
// level that was paid for is reached.
class UpgradeAnswer : public engine::Object {
 public:
  UpgradeAnswer(Upgradable* thing, std::function<void()> change)
      : m_thing(dynamic_cast<engine::Object*>(thing)), m_change(std::move(change)) {}
  void onUpgradeCompleted() { m_change(); }

 private:
  // The callbacks capture a bare this, so it is this reference that keeps the thing alive until
  // the answer comes.
  engine::Ref<engine::Object> m_thing;
  std::function<void()> m_change;
};

Request* requestStart(const UpgradeItem& item) {
  auto* server = engine::make<UpgradeManager>();
  switch (item.category) {
    case rules::UPGRADE_BIKE:
      return server->upgradeBike();
    case rules::UPGRADE_CAR:
      return server->upgradeCar();
    case rules::UPGRADE_DRONE:
      return server->upgradeDrone();
    default:
      return server->upgrade(item.category, item.itemId);
  }
}

Request* requestFinish(const UpgradeItem& item, const rules::Amount& price = {}) {
  // The server gets the price as two counts: 5 Viroru are sent as 5 and 0, one book as 0 and 1.
  const auto paid = [&price](rules::Good good) { return price.good == good ? price.count : 0; };
  return engine::make<UpgradeManager>()->upgradeComplete(item.category, item.itemId, paid(rules::VIRORU),
                                                         paid(rules::BOOK));
}

}  // namespace

// --- The thing ---

std::vector<rules::Amount> Upgradable::getUpgradePrice() const {
  const UpgradeInfo* next = getLevelInfo(upgradeLevel + 1);
  if (!next) return {};
  // The first currency that is set wins: a level with cash 5 and gold 1000 costs 5 Viroru and no
  // gold.
  if (next->cash > 0) return {{rules::VIRORU, next->cash}};
  if (next->gold > 0) return {{rules::GOLD, next->gold}};
  return {{rules::DIAMOND, next->diamond}};
}

// The gold comes first, then the same count of each kind in the family: with three kinds the price
// has four amounts.
std::vector<rules::Amount> Upgradable::withParts(int gold, rules::Good firstKind, int ofEach) {
  std::vector<rules::Amount> price{{rules::GOLD, gold}};
  for (int kind = 0; kind < rules::namesOf(firstKind).kinds; ++kind)
    price.push_back({firstKind + kind, ofEach});
  return price;
}

std::string Upgradable::getFinishQuestion(const rules::Amount& price) const {
  if (price.good == rules::BOOK)
    return tr("마법책 1개를 사용해서\n{} 완료하시겠어요?", "Finish {}\nwith a magic book?", getUpgradeName());
  return tr("가리비 {1}개를 사용해서\n{0} 완료하시겠어요?", "Finish {0}\nwith {1} Viroru?", getUpgradeName(),
            price.count);
}

void Upgradable::setUpgrade(int /*delay*/) {
  upgrading = false;
  // Has to be cleared with the level, since startUpgrade() refuses while it is above 0.
  upgradeEndTime = 0;
  ++upgradeLevel;
}

// --- The player ---

void Upgradable::startUpgrade(const std::string& question, SaveReason saveReason) {
  // Asks the end time and not upgrading, which endUpgrade() clears before the server has answered.
  // Until then the level isn't reached and no other step may be bought.
  if (upgradeEndTime > 0 || !getLevelInfo(upgradeLevel + 1)) return;
  const Price price = getUpgradePrice();
  // Each amount of the price takes 20 frames to float up, so after three of them the new level's
  // effects wait for 60.
  const int delay = NEXT_NUMBER * static_cast<int>(price.size());
  buy({.price = price,
       .question = question,
       .saveReason = saveReason,
       .request = [item = getUpgradeItem()] { return requestStart(item); }},
      engine::make<UpgradeAnswer>(this, [this, delay] { beginUpgrade(delay); }),
      &UpgradeAnswer::onUpgradeCompleted);
}

void Upgradable::beginUpgrade(int delay) {
  if (!rules::isTimed(getUpgradeItem().category)) return setUpgrade(delay);
  upgrading = true;
  // upgradeTime is in minutes: 5 of them from server time 1000 end at 1300. The product is made in
  // 64 bits.
  upgradeEndTime = static_cast<std::int64_t>(m_kelpmoor->userManager->getServerTimeSecs()) +
                   std::int64_t{60} * getLevelInfo(upgradeLevel + 1)->upgradeTime;
}

int Upgradable::getFinishPrice() const {
  // At least 1, even when the time has just run out.
  return std::max(static_cast<int>(rules::priceToFinishUpgrade(getRemainingTime())), 1);
}

void Upgradable::finishUpgrade(const rules::Amount& price) {
  if (!upgrading) return;
  // The question is remembered so that endUpgrade() can withdraw it if the time runs out while it
  // is open.
  m_question = buy({.price = {price},
                    .question = getFinishQuestion(price),
                    .request = [item = getUpgradeItem(), price] { return requestFinish(item, price); }},
                   engine::make<UpgradeAnswer>(this, [this] { setUpgrade(NEXT_NUMBER); }),
                   &UpgradeAnswer::onUpgradeCompleted);
}

// --- Time ---

void Upgradable::processUpgrade(const UpgradeTimer& timer) {
  if (timer.layerTimer) timer.layerTimer->setVisible(upgrading);
  if (!upgrading) return;
  const int left = getRemainingTime();
  // The answer that is awaited may be the one to a paid finish.
  if (left == 0 && !m_kelpmoor->isSpinnerEnabled()) return endUpgrade();
  // Drawn again only when the second has changed or the number has a new node, which would
  // otherwise stay blank until the next second.
  if (left == m_drawnTime && timer.layerTimerNumber == m_drawnOn) return;
  m_drawnTime = left;
  m_drawnOn = timer.layerTimerNumber;
  drawUpgradeTimer(timer.layerTimerNumber, timer.sprGauge);
}

void Upgradable::endUpgrade() {
  // Cleared before the request, or the next processUpgrade() could send another one.
  upgrading = false;
  // Nobody should still be asked to pay for what time has finished.
  withdraw(m_question);
  askServer(requestFinish(getUpgradeItem()), engine::make<UpgradeAnswer>(this, [this] { setUpgrade(0); }),
            &UpgradeAnswer::onUpgradeCompleted, Wait::GOING_ON);
}

int Upgradable::getRemainingTime() const {
  constexpr double most = std::numeric_limits<int>::max();
  // Clamped while still a double: an end in the past gives 0, and one too far ahead for an int
  // gives the largest int.
  const double left = static_cast<double>(upgradeEndTime) - m_kelpmoor->userManager->getServerTimeSecs();
  return static_cast<int>(std::clamp(left, 0.0, most));
}

void Upgradable::drawUpgradeTimer(engine::Node* text, engine::Sprite* gauge) const {
  const UpgradeInfo* next = getLevelInfo(upgradeLevel + 1);
  const int whole = next ? next->upgradeTime * 60 : 0;
  const int left = getRemainingTime();
  // With 300 seconds in all and 75 left the gauge stands at 0.75. Without a duration it is full,
  // which also avoids dividing by 0.
  m_kelpmoor->qtGraphics->drawTimer(gauge,
                                    whole > 0 ? 1 - static_cast<float>(left) / static_cast<float>(whole) : 1,
                                    m_kelpmoor->qtUtil->getRemainTime(left), text);
}
