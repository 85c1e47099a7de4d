/*
 * Lays out the slots of a stove and turns taps into questions. A tap on a closed slot leads to its
 * purchase, one on a dish fills m_question, and the answers act on what is stored there instead of
 * reading the stove again. Each frame the slots are refreshed and the question is compared with
 * the stove; if the dish or its state has changed, the question is withdrawn with its popups.
 */
#include "cookbook/CookingQueue.h"

#include "Kelpmoor.h"
#include "bridge/MobileAd.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookingRemoval.h"
#include "cookbook/CookingVideo.h"
#include "engine/system/Log.h"
#include "rules/Cooking.h"
#include "tutorial/TutorialManager.h"
#include "user/Payment.h"
#include "user/UserInfo.h"

namespace {

constexpr int ROWS = 2;
constexpr engine::Size SLOT{156, 134};
constexpr float WIDTH = 312;
// Indexed with a slot number from 0, so ORDINALS[2] is "3rd". A stove with more than four slots
// needs more entries here.
constexpr const char* ORDINALS[] = {"1st", "2nd", "3rd", "4th"};

// The cafe's.
std::string shortQuestion(CookingSlot::State state, const std::string& dish) {
  switch (state) {
    case CookingSlot::COMPLETED:
      return tr("{} 완료\n\n요리를 버리시겠어요?", "{} completed.\n\nDo you want to throw away the food?",
                dish);
    case CookingSlot::RUNNING:
      return tr("{} 요리중\n\n요리를 즉시 완료하거나 요리를 취소하실 수 있어요.",
                "{} cooking...\n\nYou can finish cooking\nor cancel the food.", dish);
    default:
      return tr("{} 대기중\n\n요리를 취소하시겠어요?", "{} waiting...\n\nDo you want to cancel the food?",
                dish);
  }
}

std::string question(CookingSlot::State state, const std::string& dish, int refund) {
  switch (state) {
    case CookingSlot::COMPLETED:
      return tr("{} 완료\n\n요리를 버리시겠어요?\n완료된 요리는 골드를 돌려받지 못합니다.",
                "{} completed.\n\nDo you want to throw away the food?\nYou cannot get a refund on a "
                "completed food.",
                dish);
    case CookingSlot::RUNNING:
      return tr("{} 요리중\n\n요리를 즉시 완료하거나 요리를 취소하고 {} 골드를 돌려받으실 수 있어요.",
                "{} cooking...\n\nYou can finish cooking\nor cancel the food and refund {} gold.", dish,
                refund);
    // Only WAITING arrives here, because a tap on a closed slot goes to offerSlot and asks nothing
    // about a dish.
    default:
      return tr("{} 대기중\n\n요리를 취소하고 {} 골드를 돌려받으시겠어요?",
                "{} waiting...\n\nDo you want to cancel the food and refund {} gold?", dish, refund);
  }
}

}  // namespace

bool CookingQueue::init(Stove* stove) {
  Layer::init();
  m_stove = stove;
  m_kept = m_stove.object();
  // The slot count has to be a multiple of ROWS, or the grid doesn't work out. Four slots give 2
  // columns and left = 0; two slots give 1 column, centred with left = (312 - 156) / 2 = 78.
  const int columns = stove->slotCount() / ROWS;
  const float left = (WIDTH - SLOT.width * static_cast<float>(columns)) / 2;
  for (int i = 0; i < stove->slotCount(); ++i) {
    auto* slot =
        engine::create<CookingSlot>(stove, i, engine::Callback<int>(this, &CookingQueue::slotClicked));
    if (!slot) return false;
    // The row is flipped because y grows upwards: of four slots, 0 and 1 stand at y = 134, and 2
    // and 3 below them at y = 0.
    slot->setPosition(left + SLOT.width * static_cast<float>(i % columns),
                      SLOT.height * static_cast<float>(ROWS - 1 - i / columns));
    addChild(slot);
    m_slots.emplace_back(slot);
  }
  if (!readBelow(this, "ccb/etc/balloon3.ccbi",
                 engine::Bindings().selector("adClicked", this, &CookingQueue::adClicked)))
    return false;
  startUpdate();
  return true;
}

void CookingQueue::update(float) {
  for (const auto& slot : m_slots) slot->process();
  // The state is compared too, not just the dish: once a running dish is done, the buttons of its
  // popup would no longer fit.
  if (m_question.cooking && (m_stove->getCookingInfo(m_question.number) != m_question.cooking ||
                             CookingSlot::stateOf(*m_stove, m_question.number) != m_question.state))
    endQuestion();
  drawBalloon();
}

// --- A dish ---

void CookingQueue::slotClicked(int number) {
  if (m_kelpmoor->tutorialManager->refuses()) return;
  // An open slot without a dish matches neither branch, so tapping it does nothing.
  if (CookingSlot::stateOf(*m_stove, number) == CookingSlot::CLOSED) {
    offerSlot(number);
  } else if (m_stove->getCookingInfo(number)) {
    askAbout(number);
  }
}

void CookingQueue::askAbout(int number) {
  const RecipeValues* recipe = m_stove->getFoodInfo(number);
  if (!recipe) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  Cooking* cooking = m_stove->getCookingInfo(number);
  const CookingSlot::State state = CookingSlot::stateOf(*m_stove, number);
  // Stored before the text is built, which reads the refund from here. The removal later uses this
  // same number, so the player gets what the question said.
  m_question = {number, cooking, state,
                rules::refundFor(m_stove->getRefund(*cooking), state == CookingSlot::COMPLETED)};
  const std::string text = m_stove->tellsRefund() ? question(state, recipe->getName(), m_question.refund)
                                                  : shortQuestion(state, recipe->getName());
  // For a running dish, confirm means finish now and cancel means throw away. In the other states,
  // confirm throws away and cancel leaves the dish alone.
  m_alert = askPlayer(text, this, &CookingQueue::confirmClicked, &CookingQueue::cancelClicked,
                      state == CookingSlot::RUNNING ? POPUP_FINISH_NOW : POPUP_YES_NO)
                .get();
}

void CookingQueue::confirmClicked() {
  if (m_question.state == CookingSlot::RUNNING) {
    finishNow();
  } else {
    throwAway();
  }
}

void CookingQueue::cancelClicked() {
  if (m_question.state == CookingSlot::RUNNING) throwAway();
}

void CookingQueue::throwAway() {
  // The removal holds its own reference to the dish and its own refund, so it can complete after
  // m_question has been cleared or filled anew.
  engine::make<CookingRemoval>(m_stove, m_question.cooking, m_question.refund)->send();
}

void CookingQueue::finishNow() {
  m_completePopup = openPopup<CookingCompletePopup>(this, m_stove->getInstant(*m_question.cooking));
}

void CookingQueue::onCompleteCooking(int cash, int potion) {
  m_stove->finishNow(m_question.cooking, cash, potion);
  m_completePopup->closeClicked();
}

// The dish isn't any more what the question is about.
void CookingQueue::endQuestion() {
  // Cleared first, so the next update finds no dish in question and doesn't end it twice.
  m_question = {};
  withdraw(m_alert);
  if (m_completePopup) m_completePopup->closeClicked();
}

// --- Finishing it with a video ---

int CookingQueue::runningSlot() const {
  for (int number = 0; number < m_stove->slotCount(); ++number)
    if (CookingSlot::stateOf(*m_stove, number) == CookingSlot::RUNNING) return number;
  return -1;
}

void CookingQueue::drawBalloon() {
  const bool isOffered = MobileAd::isThere() && m_stove->takesVideos() && player().checkFreeCookingFinish();
  const int number = isOffered ? runningSlot() : -1;
  const std::pair balloon{number, player().videoAdCookingFinishCnt};
  // Stores the new pair and compares the old one: {1, 2} after {1, 2} stops here, while {1, 3}
  // draws the count again.
  if (std::exchange(m_balloon, balloon) == balloon) return;
  root()->setVisible(number >= 0);
  if (number < 0) return;
  constexpr engine::Vec2 overDish{78, 132};
  // The offset is measured from the slot's corner: over slot 0 of four, at (0, 134), the balloon
  // stands at (78, 266).
  root()->setPosition(m_slots[number]->position() + overDish);
  CookingVideo::drawCount(node("layerAdNumber"));
}

void CookingQueue::adClicked() {
  const int number = runningSlot();
  engine::trace("CookBook::adClicked. m_popupSlot is %d", number);
  if (number < 0) return;
  // Filling in the question lets update withdraw the video offer too when the dish stops running.
  // The refund is 0 because nothing is thrown away.
  m_question = {number, m_stove->getCookingInfo(number), CookingSlot::RUNNING, 0};
  m_alert = m_stove->offerVideo(m_question.cooking);
}

// --- Another slot ---

void CookingQueue::offerSlot(int number) {
  if (m_stove->trainingForSlot(number).isMissing()) return tellTraining(number);
  // The count of open slots is also the number of the first closed one. With two open, next is 2;
  // a tap on slot 3 is refused, and ORDINALS[2] names the "3rd" as the one to open first.
  const int next = m_stove->openSlots();
  if (number > next)
    return tell(tr("먼저 {}번째 쿠킹 슬롯을 오픈해야 합니다.", "You need to open the {1} queue first.",
                   number, ORDINALS[number - 1]));
  const rules::Amount price = m_stove->priceOfSlot(next);
  const bool isForDiamonds = price.good == rules::DIAMOND;
  buy({.price = {price},
       .question =
           isForDiamonds
               ? tr("쿠킹 슬롯을 오픈하는데\n보석 {}개가 사용됩니다.\n쿠킹 슬롯을 오픈하시겠어요?",
                    "It costs {} diamond{s}\nto open the queue.\nDo you want to open it?", price.count)
               : tr("쿠킹 슬롯을 오픈하는데\n{} 가리비가 사용됩니다.\n쿠킹 슬롯을 오픈하시겠어요?",
                    "It costs {} viroru\nto open the queue.\nDo you want to open it?", price.count),
       .request = [this] { return m_stove->requestSlot(); }},
      this, &CookingQueue::onCookingSlotUpgradeCompleted);
}

void CookingQueue::tellTraining(int number) const {
  const Stove::Training training = m_stove->trainingForSlot(number);
  // Slot numbers and levels count from 0 but are shown from 1: slot 3 reads as "4th", and a needed
  // level of 9 as 10.
  tell(
      tr("{0}번째 쿠킹 슬롯은 요리사가 {2} 레벨 이상일 때, 보석으로 오픈할 수 있습니다.\n현재 요리사 "
         "레벨은 {3} 레벨입니다.",
         "You can open the {1} cooking slot for diamonds when the chef's level is {2} or higher.\nThe chef's "
         "level is now {3}.",
         number + 1, ORDINALS[number], training.needed + 1, training.reached + 1));
}

void CookingQueue::onCookingSlotUpgradeCompleted() {
  m_stove->slotOpened();
}
