/*
 * Shows the daily quests and pays out the finished ones together. Opening asks the server for the
 * list, and its answer draws the side panel and fills the rows. A claim remembers the finished
 * quests, sends their ids, and pays out when the server has answered. The quests themselves belong
 * to the manager, which is asked anew for each drawing.
 */
#include "dailyQuest/DailyQuest.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "dailyQuest/DailyQuestItemInfo.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "user/Rewards.h"

namespace {

DailyQuestManager& quests() {
  return *m_kelpmoor->dailyQuestManager;
}

}  // namespace

bool DailyQuest::init() {
  return read("ccb/achievement/quest.ccbi",
              engine::Bindings().selector("claimClicked", this, &DailyQuest::claimClicked));
}

void DailyQuest::show(engine::Node* over) {
  ListScreen::show(over);
  node("layerRight")->setVisible(false);  // until there are quests
  askServer(quests().getQuestList(), this, &DailyQuest::onQuestListCompleted, Wait::ASKING);
}

void DailyQuest::onQuestListCompleted() {
  drawList();
  fillList();
}

// There are others after midnight.
void DailyQuest::offersChanged() {
  drawList();
  refreshList();
}

void DailyQuest::drawList() const {
  // From here on the player knows them, also if the game begins anew before they close the list.
  Option& option = *m_kelpmoor->option;
  const int newest = quests().getMaxQuestId();
  // Saves only on a change: with 12 stored and 15 the newest, 15 is stored and saved; the next
  // call finds 15 and writes nothing.
  if (std::exchange(option.questId, newest) != newest) option.saveOption();
  const bool isEmpty = quests().getQuestCnt() == 0;
  node("labelNoList")->setVisible(isEmpty);
  node("layerRight")->setVisible(!isEmpty);
  drawClaim();
}

void DailyQuest::closeClicked() {
  // drawList may have stored a newer quest id since the badge was last drawn.
  m_kelpmoor->dailyQuestManager->drawBadge();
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

// The button, the number and the rows are drawn together so that they agree after each claim.
void DailyQuest::drawClaim() const {
  const int count = quests().getCompleteCnt();
  button("btnClaim")->setEnabled(count >= 1);
  drawCount("sprNumber", count);
  for (const DailyQuestItemInfo* row : rows<DailyQuestItemInfo>()) row->drawClaim();
}

void DailyQuest::claimClicked() {
  // The quests are kept until the answer, so exactly those whose ids were sent are paid, even if
  // another is finished meanwhile.
  m_claimed = quests().getCompleteQuests();
  if (m_claimed.empty()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  std::vector<int> ids;
  for (const auto& quest : m_claimed) ids.push_back(quest->questId);
  askServer(quests().questRewardAll(ids), this, &DailyQuest::onClaimCompleted);
}

// Of yesterday's quests, the rest lies in the mailbox.
void DailyQuest::onClaimCompleted() {
  // Emptied before paying, so the same claim can't be paid out twice.
  payOut(std::exchange(m_claimed, {}));
  drawClaim();
}

// The rarest come first.
void DailyQuest::payOut(const DailyQuestManager::Quests& claimed) {
  // One entry for each kind, starting at 0, fixes the order; the quests are then added up into
  // them. Two quests with 100 and 50 gold and 10 exp each give GOLD 150 and EXP 20, and the other
  // kinds stay 0.
  std::vector<Reward> rewards;
  for (const rules::Good good :
       {rules::DIAMOND, rules::VIRORU, rules::GOLD, rules::LOTTERY_TICKET, rules::EXP, rules::SOCIAL_EXP})
    rewards.push_back({.good = good, .count = 0});
  const auto add = [&](rules::Good good, int count) {
    const auto reward = std::ranges::find(rewards, good, &Reward::good);
    // A kind that isn't listed above is left out, and a negative count adds nothing.
    if (reward != rewards.end()) reward->count += std::max(0, count);
  };
  for (const auto& quest : claimed) {
    quest->rewardStatus = 1;
    add(quest->reward.good, quest->reward.count);
    // A quest brings only one sort of experience: if exp is above 0, its socialExp isn't looked
    // at.
    add(quest->exp > 0 ? rules::EXP : rules::SOCIAL_EXP, quest->exp > 0 ? quest->exp : quest->socialExp);
  }
  m_kelpmoor->qtUtil->playEffect("gift_open");
  give(ownFloor(), rewards);
  count(Action::CLAIM_QUEST, {.amount = static_cast<int>(claimed.size())});
  // Comes after the loop, so that the badge is drawn with the new reward states.
  m_kelpmoor->dailyQuestManager->drawBadge();
}
