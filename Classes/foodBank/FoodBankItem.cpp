/*
 * Draws one place of the food bank as a list cell that keeps itself up to date. Each update asks
 * the bank for the place's state; the layout is rebuilt only when that state changes, and the
 * timer only when the seconds do. A tap to donate is passed to the list, while paying to end the
 * wait is handled here.
 */
#include "foodBank/FoodBankItem.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "foodBank/FoodBank.h"
#include "foodBank/FoodBankList.h"
#include "parts/PartTrade.h"
#include "rules/FoodBank.h"
#include "rules/Waiting.h"
#include "user/Payment.h"

namespace {

constexpr Words TITLES[rules::FOOD_BANK_PLACES] = {
    {"무료 급식소", "Soup Kitchen"},
    {"요스카 초등학교", "Yoska\nGrammar School"},
    {"동물 보호소", "Animal Shelter"},
    {"유소년 축구단", "Soccer Team\nfor Children"},
    {"배고픈 게임 회사", "Hungry\nGame Company"},
    {"초보 켈프무어 매장", "Newbie\nKelpmoor Restaurant"},
};

constexpr engine::Color GREY{128, 128, 128};

}  // namespace

// A cell is reused for other places, so the drawn state is forgotten: the new place may be in the
// same state and would otherwise keep the old title and picture. The update with 0 draws at once
// instead of a frame later.
void FoodBankItem::drawFoodBankItem(FoodBankList* list, FoodBank* bank, int place) {
  m_list = list;
  m_bank = bank;
  m_place = place;
  m_drawn.reset();
  setSize(SIZE);
  update(0);
  startUpdate();
}

FoodBankItem::State FoodBankItem::getState() const {
  if (!m_bank->isUnlocked(m_place)) return LOCKED;
  return m_bank->takesDonation(m_place) ? READY : WAITING;
}

void FoodBankItem::update(float) {
  const State state = getState();
  if (m_drawn != state) drawState(state);
  if (state == WAITING) drawTimer();
}

void FoodBankItem::drawState(State state) {
  m_drawn = state;
  // The old timer went with the children. A wait that is still running has a count other than 0,
  // so drawTimer is sure to fill the new layout.
  m_drawnTime = 0;
  removeAllChildren();
  if (!readBelow(this, "ccb/foodBank/foodBankItem.ccbi",
                 engine::Bindings()
                     .selector("donateClicked", this, &FoodBankItem::donateClicked)
                     .selector("cashClicked", this, &FoodBankItem::cashClicked)))
    return;
  const bool isLocked = state == LOCKED;
  label("labelTitle")->setText(tr(TITLES[m_place].korean, TITLES[m_place].english));
  sprite("sprPlace")->setPicture("foodBank/foodbank_place_" + std::to_string(m_place) + ".png");
  node("layerLock")->setVisible(isLocked);
  node("layerDonation")->setVisible(state == READY);
  node("layerTimer")->setVisible(state == WAITING);
  isLocked ? drawLevelLock() : drawDonation();
}

void FoodBankItem::drawLevelLock() const {
  for (const char* picture : {"sprBack", "sprPlace"}) node(picture)->setColor(GREY);
  label("labelTitle")->setColor(engine::WHITE);
  // Levels count from 0 inside but are shown from 1, as in FoodBankList::drawLevel: place 2 reads
  // "Unlocks at level 3".
  label("labelLock")->setText(tr("{} 레벨에 열립니다", "Unlocks at level {}", m_place + 1));
}

void FoodBankItem::drawDonation() const {
  label("labelDonate")
      ->setText(tr("수량: {}개\n기부하기", "Quantity: {}\nDonate", rules::DONATION_PLACES[m_place].portions));
}

// --- The wait ---

void FoodBankItem::drawTimer() {
  const int left = m_bank->getSecondsLeft(m_place);
  // Stores the new count and compares the old one, so that frames within the same second draw
  // nothing.
  if (std::exchange(m_drawnTime, left) == left) return;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const auto whole = static_cast<float>(rules::DONATION_PLACES[m_place].wait);
  // The gauge fills as the wait passes: with 90 of 120 seconds left it stands at 1 - 0.75 = 0.25.
  graphics.drawTimer(sprite("sprGauge"), 1 - static_cast<float>(left) / whole,
                     m_kelpmoor->qtUtil->getRemainTime(left), node("layerTimerNumber"));
  drawPrice("sprCash", static_cast<double>(rules::priceOfWaiting(left)), NumberType::LARGE_WHITE);
}

void FoodBankItem::cashClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_cashTap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Priced by the time last drawn and not by the time left now, so the question names the amount
  // that the player saw on the button.
  const auto price = static_cast<int>(rules::priceOfWaiting(m_drawnTime));
  buy({.price = {{rules::VIRORU, price}},
       .question = tr("즉시 기부를 하는데\n{} 가리비가 사용됩니다.",
                      "End the wait for the next donation\nfor {} Viroru?", price),
       .request = [place = m_place,
                   price] { return m_kelpmoor->foodBankManager->foodBankGet(place, price); }},
      this, &FoodBankItem::donateGetCompleted);
}

void FoodBankItem::donateGetCompleted() {
  // Nothing is redrawn here: the next update finds the place ready and rebuilds the cell.
  m_bank->setWait(m_place, 0);
}

// --- A donation ---

void FoodBankItem::donateClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (m_donateTap.hear(sender, event) && m_list) m_list->donateClicked(m_place);
}
