#include "dailyQuest/DailyQuest.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/Option.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "network/Request.h"
#include "shop/MyShop.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

using engine::Align;

namespace {

constexpr NumberType PLAIN = 0;

DailyQuestManager& quests() {
  return *m_kelpmoor->dailyQuestManager;
}

// The quests are paid: their rewards come together, the rarest first.
void payOut(const DailyQuestManager::Quests& claimed) {
  std::vector<Reward> rewards;
  for (const rules::Good good :
       {rules::DIAMOND, rules::VIRORU, rules::GOLD, rules::LOTTERY_TICKET, rules::EXP, rules::SOCIAL_EXP})
    rewards.push_back({.good = good, .count = 0});
  const auto add = [&](rules::Good good, int count) {
    const auto reward = std::ranges::find(rewards, good, &Reward::good);
    if (reward != rewards.end()) reward->count += std::max(0, count);
  };
  for (const auto& quest : claimed) {
    quest->rewardStatus = 1;
    add(quest->reward.good, quest->reward.count);
    add(quest->exp > 0 ? rules::EXP : rules::SOCIAL_EXP, quest->exp > 0 ? quest->exp : quest->socialExp);
  }
  m_kelpmoor->qtUtil->playEffect("gift_open");
  give(m_kelpmoor->myShop, rewards);
  count(Action::CLAIM_QUEST, {.amount = static_cast<int>(claimed.size())});
  if (StatusBar* bar = statusBar()) bar->drawQuestCnt();
}

}  // namespace

// --- The screen ---

bool DailyQuest::init() {
  return read("ccb/achievement/quest.ccbi",
              engine::Bindings().selector("claimClicked", this, &DailyQuest::claimClicked));
}

void DailyQuest::show(engine::Node* over) {
  ListScreen::show(over);
  button("btnClaim")->setEnabled(false);
  // From here on the player knows them; closing saves it.
  m_kelpmoor->option->questId = quests().getMaxQuestId();
  askServer(quests().getQuestList(), this, &DailyQuest::onQuestListCompleted);
}

void DailyQuest::onQuestListCompleted() {
  const bool isEmpty = quests().getQuestCnt() == 0;
  node("labelNoList")->setVisible(isEmpty);
  node("layerRight")->setVisible(!isEmpty);
  drawClaim();
  fillList();
}

void DailyQuest::closeClicked() {
  m_kelpmoor->option->saveOption();
  if (StatusBar* bar = statusBar()) bar->drawQuestCnt();
  close();
}

void DailyQuest::process() {
  for (DailyQuestItemInfo* row : rows<DailyQuestItemInfo>()) row->drawTimer();
}

int DailyQuest::cellCount(engine::ListView* /*list*/) {
  return quests().getQuestCnt();
}

engine::ListCell* DailyQuest::makeRow(int index) {
  return engine::create<DailyQuestItemInfo>(this, quests().getQuestInfo(index));
}

void DailyQuest::drawClaim() const {
  const int count = quests().getCompleteCnt();
  button("btnClaim")->setEnabled(count >= 1);
  const engine::Node* badge = node("sprNumber");
  node("sprNumber")->setVisible(count >= 1);
  node("layerNumber")->removeAllChildren();
  if (count >= 1) {
    m_kelpmoor->qtGraphics->drawNumber(PLAIN, Align::Center, static_cast<int>(badge->x()),
                                       static_cast<int>(badge->y()), count, node("layerNumber"));
  }
}

void DailyQuest::claimClicked() {
  m_claimed = quests().getCompleteQuests();
  if (m_claimed.empty()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  std::vector<int> ids;
  for (const auto& quest : m_claimed) ids.push_back(quest->questId);
  askServer(quests().questRewardAll(ids), this, &DailyQuest::onClaimCompleted);
}

void DailyQuest::onClaimCompleted() {
  payOut(std::exchange(m_claimed, {}));
  drawClaim();
  for (const DailyQuestItemInfo* row : rows<DailyQuestItemInfo>()) row->drawClaim();
}

// --- A row ---

bool DailyQuestItemInfo::init(DailyQuest* screen, DailyQuestInfo* quest) {
  m_screen = screen;
  m_quest = quest;
  if (!read("ccb/achievement/questItem.ccbi",
            engine::Bindings().selector("claimClicked", this, &DailyQuestItemInfo::claimClicked)))
    return false;
  label("labelTitle")->setText(quest->getTitle());
  label("labelDescription")->setText(quest->getDescription());
  m_kelpmoor->qtGraphics->drawNumber(1, Align::Center, 63, 68, quest->index + 1, root());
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
      PLAIN, Align::Center, 822, static_cast<int>(sprite("sprCntGauge")->y()) + 2,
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
  graphics.drawNumber(PLAIN, Align::Left, 823, y, m_quest->reward.count, node("layerNumber"));
  const int exp = m_quest->exp > 0 ? m_quest->exp : m_quest->socialExp;
  if (exp > 0) graphics.drawNumber(PLAIN, Align::Left, 968, y, exp, node("layerNumber"));
}

void DailyQuestItemInfo::drawTimer() {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  const int left = std::max(0, static_cast<int>(m_quest->endTime - now));
  if (left == m_secondsLeft) return;
  m_secondsLeft = left;
  const double length = m_quest->endTime - m_quest->startTime;
  const double passed = length > 0 ? (now - m_quest->startTime) / length : 1;
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprTimerGauge"), static_cast<float>(passed),
                                    m_kelpmoor->qtUtil->getRemainTime(left), node("layerTimer"));
}

void DailyQuestItemInfo::claimClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askServer(quests().questReward(m_quest->questId), this, &DailyQuestItemInfo::onClaimCompleted);
}

void DailyQuestItemInfo::onClaimCompleted() {
  payOut({m_quest});
  drawClaim();
  if (m_screen) m_screen->drawClaim();
}
