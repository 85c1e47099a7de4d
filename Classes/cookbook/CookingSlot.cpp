#include "cookbook/CookingSlot.h"

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/OvenDeco.h"
#include "rules/Prices.h"
#include "user/UserManager.h"

namespace {

constexpr int MIDDLE = 75;
constexpr int CAPTION_Y = 28;
constexpr engine::Color TEXT{32, 32, 32};

}  // namespace

int CookingSlot::openSlots(const OvenDeco& oven) {
  return rules::freeCookingSlots(oven.floor) + boughtSlots(oven);
}

int& CookingSlot::boughtSlots(const OvenDeco& oven) {
  return oven.floor == 0 ? m_kelpmoor->userManager->userInfo->cookingSlot.at(oven.itemId)
                         : m_kelpmoor->cafeManager->cookingSlot.at(oven.itemId);
}

bool CookingSlot::needsTraining(const OvenDeco& oven, int number) {
  return oven.chef->getUpgradeLevel() < rules::trainingForCookingSlot(oven.floor, number);
}

CookingSlot::State CookingSlot::stateOf(const OvenDeco& oven, int number) {
  if (number >= openSlots(oven)) return CLOSED;
  const CookingInfo* cooking = oven.getCookingInfo(number);
  if (!cooking) return WAITING;
  if (cooking->status == CookingInfo::DONE) return COMPLETED;
  const CookingInfo* before = oven.getCookingInfo(number - 1);
  return before && before->status == CookingInfo::COOKING ? WAITING : RUNNING;
}

bool CookingSlot::init(OvenDeco* oven, int number, engine::Callback<int> clicked) {
  Layer::init();
  m_oven = oven;
  m_number = number;
  m_clicked = clicked;
  if (!readBelow(this, "ccb/cooking/cookbook_slot.ccbi",
                 engine::Bindings().selector("slotClicked", this, &CookingSlot::slotClicked)))
    return false;
  button("btnSlot")->setName("btnSlot" + std::to_string(number + 1));
  const rules::Amount& price = rules::priceOfCookingSlot(oven->floor, number);
  node("sprCash")->setVisible(price.good == rules::VIRORU);
  node("sprDiamond")->setVisible(price.good == rules::DIAMOND);
  m_kelpmoor->qtGraphics->drawNumber(0, engine::Align::Left, 88, 82, price.count, node("layerPrice"));
  m_state = stateOf(*oven, number);
  m_cooking = oven->getCookingInfo(number);
  drawDish();
  drawCaption();
  return true;
}

void CookingSlot::slotClicked() {
  m_clicked(m_number);
}

void CookingSlot::process() {
  if (!m_oven) return;
  const State state = stateOf(*m_oven, m_number);
  CookingInfo* cooking = m_oven->getCookingInfo(m_number);
  if (m_cooking != cooking) {
    m_cooking = cooking;
    drawDish();
  }
  const bool isTrained = m_needsTraining && !needsTraining(*m_oven, m_number);
  if (std::exchange(m_state, state) != state || isTrained) drawCaption();
  if (state == RUNNING) drawTime();
}

// An empty place shows the plate of the oven's own dishes.
void CookingSlot::drawDish() {
  engine::Node* plate = node("layerFood");
  plate->removeAllChildren();
  const FoodInfo* recipe = m_oven->getFoodInfo(m_number);
  if (recipe) {
    recipe->drawSmallFood(0, 0, plate);
  } else {
    m_kelpmoor->qtGraphics->drawImage(FoodInfo::getPlate_s(m_oven->itemId, m_oven->floor), 0, 0, plate, 1, 1,
                                      {0.5F, 0});
  }
}

void CookingSlot::drawCaption() {
  m_secondsLeft = -1;
  node("layerClosed")->setVisible(m_state == CLOSED);
  m_needsTraining = m_state == CLOSED && needsTraining(*m_oven, m_number);
  node("layerPrice")->setVisible(!m_needsTraining);
  node("sprLock")->setX(m_needsTraining ? MIDDLE : 34);
  node("layerFood")->setVisible(m_state != CLOSED);
  sprite("sprTimerFront")->setVisible(m_state == RUNNING || m_state == COMPLETED);
  m_kelpmoor->qtGraphics->setGauge(sprite("sprTimerFront"), 1);
  node("layerTimer")->removeAllChildren();
  if (m_state == RUNNING) return;
  m_kelpmoor->qtGraphics->drawString(MIDDLE, CAPTION_Y, caption(), node("layerTimer"), TEXT, 18,
                                     engine::Align::Center);
}

std::string CookingSlot::caption() const {
  if (m_needsTraining)
    return tr("요리사 레벨 {}", "Chef level {}", rules::trainingForCookingSlot(m_oven->floor, m_number) + 1);
  if (m_state == CLOSED) return tr("잠김", "not opened");
  return m_state == WAITING ? tr("대기중", "waiting") : tr("완료", "completed");
}

void CookingSlot::drawTime() {
  const int left = m_oven->chef->getTimeLeft(*m_cooking);
  if (std::exchange(m_secondsLeft, left) == left) return;
  const FoodInfo* recipe = m_oven->getFoodInfo(m_number);
  const int whole = recipe ? recipe->sec : 0;
  const float done = whole > 0 ? 1 - static_cast<float>(left) / static_cast<float>(whole) : 1;
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprTimerFront"), done, m_kelpmoor->qtUtil->getRemainTime2(left),
                                    node("layerTimer"));
}
