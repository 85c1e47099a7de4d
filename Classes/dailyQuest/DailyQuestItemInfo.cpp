#include "dailyQuest/DailyQuestItemInfo.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "dailyQuest/DailyQuest.h"
#include "network/Request.h"

using engine::Align;

bool DailyQuestItemInfo::init(DailyQuest* screen, DailyQuestInfo* quest) {
  m_screen = screen;
  m_quest = quest;
  if (!read("ccb/achievement/questItem.ccbi",
            engine::Bindings().selector("claimClicked", this, &DailyQuestItemInfo::claimClicked)))
    return false;
  label("labelTitle")->setText(quest->getTitle());
  label("labelDescription")->setText(quest->getDescription());
  m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_WHITE, Align::Center, 63, 68, quest->index + 1,
                                     root());
  drawClaim();
  drawProgress();
  drawReward();
  drawTimer();
  return true;
}

void DailyQuestItemInfo::drawClaim() const {
  const bool isDone = m_quest->achievedCnt >= m_quest->questCnt;
  for (const char* claim : {"btnClaim", "labelClaim"}) node(claim)->setVisible(isDone);
  button("btnClaim")->setEnabled(m_quest->isClaimable());
}

void DailyQuestItemInfo::drawProgress() const {
  const float share = m_quest->questCnt > 0
                          ? static_cast<float>(m_quest->achievedCnt) / static_cast<float>(m_quest->questCnt)
                          : 1;
  m_kelpmoor->qtGraphics->setGauge(sprite("sprCntGauge"), std::clamp(share, 0.0F, 1.0F));
  m_kelpmoor->qtGraphics->drawNumber(
      NumberType::WHITE, Align::Center, 822, static_cast<int>(sprite("sprCntGauge")->y()) + 2,
      std::to_string(m_quest->achievedCnt) + "/" + std::to_string(m_quest->questCnt), node("layerCnt"));
}

void DailyQuestItemInfo::drawReward() const {
  constexpr std::pair<rules::Good, const char*> icons[] = {{rules::VIRORU, "sprViroru"},
                                                           {rules::GOLD, "sprGold"},
                                                           {rules::LOTTERY_TICKET, "sprGacha"},
                                                           {rules::DIAMOND, "sprDiamond"}};
  for (const auto& [good, icon] : icons) node(icon)->setVisible(good == m_quest->reward.good);
  node("sprExp")->setVisible(m_quest->exp > 0);
  node("sprSocialExp")->setVisible(m_quest->exp <= 0 && m_quest->socialExp > 0);

  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int y = static_cast<int>(label("labelRewards")->y());
  graphics.drawNumber(NumberType::WHITE, Align::Left, 823, y, m_quest->reward.count, node("layerNumber"));
  const int exp = m_quest->exp > 0 ? m_quest->exp : m_quest->socialExp;
  if (exp > 0) graphics.drawNumber(NumberType::WHITE, Align::Left, 968, y, exp, node("layerNumber"));
}

void DailyQuestItemInfo::claimClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askServer(m_kelpmoor->dailyQuestManager->questReward(m_quest->questId), this,
            &DailyQuestItemInfo::onClaimCompleted);
}

void DailyQuestItemInfo::onClaimCompleted() {
  DailyQuest::payOut({m_quest});
  if (m_screen) m_screen->drawClaim();
}
