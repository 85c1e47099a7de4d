/*
 * Runs the bubble for the dish in place 0 of a stove. A subclass calls choose first, then builds
 * the layout with buttons() and fills it with drawFace. From then on process compares the stove
 * with the dish and state remembered at opening, and closes the bubble once they differ. The
 * buttons lead to finishing early, to the subclass's own action, or through a question to removal.
 */
#include "cookbook/StoveBubble.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookingRemoval.h"
#include "rules/Cooking.h"

// Also false when the dish has no recipe, since drawFace takes the name from there without
// checking.
bool StoveBubble::choose(Stove* stove) {
  m_stove = stove;
  m_kept = m_stove.object();
  m_cooking = stove->getCookingInfo(0);
  m_isReady = m_cooking && stove->isDone(*m_cooking);
  return m_cooking && stove->getFoodInfo(0);
}

// --- Looks ---

engine::Bindings StoveBubble::buttons() {
  return engine::Bindings()
      .selector("leftClicked", this, &StoveBubble::leftClicked)
      .selector("rightClicked", this, &StoveBubble::rightClicked)
      .selector("menuClicked", this, &StoveBubble::menuClicked);
}

// To be called once per layout: the menu is moved by negating its x, so a second call on the left
// side would move it back.
void StoveBubble::drawFace(int price) const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  label("labelName")->setText(m_stove->getFoodInfo(0)->getName());
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, -96, 3, m_cooking->quantity,
                      node("layerItem"));
  graphics.drawNumber(NumberType::WHITE, engine::Align::Right, 117, 5, price, node("layerItem"));
  // The menu hangs on the side away from who cooks.
  for (const char* name : {"btnMenu", "labelMenu"})
    if (isLeft()) node(name)->setX(-node(name)->x());
}

void StoveBubble::process() {
  // With 50 portions the bubble closes at 50 sold. Where dishes are carried away whole this is -1,
  // so it never closes for that reason, and once ready no gauge is drawn.
  const int sold = m_stove->getSoldCnt(0);
  if (m_stove->getCookingInfo(0) != m_cooking || m_stove->isDone(*m_cooking) != m_isReady ||
      (m_isReady && sold >= m_cooking->quantity)) {
    end();
  } else if (!m_isReady || sold >= 0) {
    m_gauge.draw(*m_stove, 0, sprite("sprGauge"), node("layerTimer"));
  }
}

// The payment popup reports to this bubble, so it is closed first.
void StoveBubble::end() {
  if (m_completePopup) m_completePopup->closeClicked();
  close();
}

// --- The buttons ---

void StoveBubble::leftClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (m_isReady) return readyClicked();
  // Kept weakly, so that end() can close it if the dish gets done while the player still decides.
  m_completePopup = openPopup<CookingCompletePopup>(this, m_stove->getInstant(*m_cooking));
}

void StoveBubble::onCompleteCooking(int cash, int potion) {
  m_stove->finishNow(m_cooking, cash, potion);
  end();
}

void StoveBubble::rightClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Worked out once and kept, so the removal sends the same sum that the question named, even if
  // time passes before the answer.
  m_refund = rules::refundFor(m_stove->getRefund(*m_cooking), m_isReady);
  askPlayer(lossQuestion(), this, &StoveBubble::cookingDelete);
}

std::string StoveBubble::lossQuestion() const {
  if (!m_isReady)
    return tr("요리를 취소하고\n{} 골드를 돌려받으시겠어요?",
              "Do you want to cancel the food\nand refund {} gold?", m_refund);
  return tr("요리를 정말 버리실 건가요?\n완료된 요리는 골드를 돌려받지 못합니다.",
            "Do you really want to throw away the food?\nYou cannot get a refund on a completed food.");
}

void StoveBubble::cookingDelete() {
  // The removal gets stove, dish and refund, so the bubble needn't wait for it and closes at once.
  engine::make<CookingRemoval>(m_stove, m_cooking, m_refund)->send();
  end();
}
