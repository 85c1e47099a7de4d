/*
 * Shows the season in two tabs, missions and premium rewards, over objects shared with
 * ChallengeManager. readSeason takes a sorted copy of the manager's lists, InitCategory sizes
 * m_cells for the open tab, and cellAt fills it as the list asks for cards, so a card and its row
 * share one index. process runs the countdown, and refresh redraws what a claim or a purchase can
 * change.
 */
#include "challenge/Challenge.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "challenge/ChallengeItem.h"
#include "challenge/ChallengeManager.h"
#include "challenge/ChallengeRewardItem.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "rules/Season.h"
#include "shop/StatusBar.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

constexpr int DAY = 86'400;

ChallengeManager& season() {
  return *m_kelpmoor->challengeManager;
}

}  // namespace

Challenge::Challenge() = default;

Challenge::~Challenge() = default;

bool Challenge::init() {
  if (!read("ccb/challenge/challenge2.ccbi",
            scrollBindings()
                .selector("infoClicked", this, &Challenge::infoClicked)
                .selector("premiumClicked", this, &Challenge::premiumClicked)))
    return false;
  readSeason();
  drawPrice("sprGiftCard", rules::PREMIUM_PASS.count);
  addList();
  m_tabs = engine::make<Tabs>(std::vector{button("btnCategory1"), button("btnCategory2")},
                              engine::Callback<int>(this, &Challenge::InitCategory));
  // m_secondsLeft starts at -1, which no clamped time can equal, so this first call draws even
  // when the season is already over.
  drawTimer();
  InitCategory(MISSIONS);
  refresh();
  return true;
}

// Claimed missions go to the back, and both groups keep the manager's order: if A and D of A, B,
// C, D are claimed, the list becomes B, C, A, D. A later claim moves nothing until this runs
// again.
void Challenge::readSeason() {
  m_missions = season().missions;
  std::ranges::stable_partition(m_missions, [](const auto& mission) { return mission->reward != 1; });
  m_rewards.clear();
  std::ranges::copy_if(season().rewards, std::back_inserter(m_rewards),
                       [](const auto& reward) { return reward->tier == 1; });
}

// More missions can be done, or it is another season. What is still there keeps its card, with what is asked
// there.
void Challenge::offersChanged() {
  // Has to be taken before readSeason replaces the lists. The pointers are only compared later,
  // never followed, since their objects may be gone by then.
  const std::vector<engine::Object*> before = listed();
  const auto cells = std::exchange(m_cells, {});
  readSeason();
  for (const engine::Object* row : listed()) {
    // A row is known by its object, which the manager reuses within one season. With A, B before
    // and B, C now, B takes over cells[1], while C is not found and gets an empty place for cellAt
    // to fill.
    const auto place = std::ranges::find(before, row) - before.begin();
    m_cells.push_back(place < std::ssize(before) ? cells[place] : nullptr);
  }
  m_list->refresh();
  refresh();
}

void Challenge::closeClicked() {
  // The place is stored in the manager, which outlives this window, so the next one can open
  // there.
  keepPlace();
  close();
}

void Challenge::process() {
  drawTimer();
  for (const auto& cell : m_cells) {
    if (cell) cell->process();
  }
}

// --- The season ---

void Challenge::refresh() const {
  drawTitle();
  drawCount("sprItemRewardNumber", season().getCompleteCnt());
  drawCount("sprRewardNumber", season().checkReward());
  drawPremium();
  for (const auto& cell : m_cells) {
    if (cell) cell->drawState();
  }
  if (StatusBar* bar = statusBar()) bar->drawCnt();
}

void Challenge::drawTitle() const {
  const int points = season().myPoint;
  label("labelTitle")
      ->setText(m_secondsLeft > 0
                    ? tr("시즌 챌린지 (획득 포인트: {})", "Season Challenge (My Point: {})", points)
                    : tr("시즌이 종료되었습니다. (획득 포인트: {})", "The season has ended. (My Point: {})",
                         points));
}

void Challenge::drawTimer() {
  const double end = season().eTime;
  const int left = std::max(0, static_cast<int>(end - m_kelpmoor->userManager->getServerTimeSecs()));
  // Called each frame, but goes on only when the whole second has changed. At the end of the
  // season the rest therefore runs once, and not again while the time stays at 0.
  if (left == std::exchange(m_secondsLeft, left)) return;
  const double length = end - season().sTime;
  // The gauge shows the time gone by: with 250 of 1,000 seconds left it is (1000 - 250) / 1000 =
  // 0.75. A season without length counts as full, which avoids dividing by zero.
  m_kelpmoor->qtGraphics->drawTimer(
      sprite("sprTimerGauge"), length > 0 ? static_cast<float>((length - left) / length) : 1,
      left > 0 ? m_kelpmoor->qtUtil->getRemainTime(left) : "", node("layerTimerNumber"));
  drawTitle();
  drawPremium();
  if (left == 0) refresh();  // the advantages have ended, too
}

// Nobody buys the pass for the last day alone.
void Challenge::drawPremium() const {
  const bool isOwned = season().premium == 1;
  node("sprPremium")->setVisible(isOwned);
  // Strictly more than a day: with 86,401 seconds left the offer shows, with 86,400 it is gone.
  node("layerPremium")->setVisible(!isOwned && m_secondsLeft > DAY);
}

void Challenge::infoClicked() {
  m_kelpmoor->qtUtil->openChallengeHelp();
}

void Challenge::premiumClicked() {
  // Price, question and request all take this one number, so the player confirms exactly what is
  // sent.
  const int cards = rules::PREMIUM_PASS.count;
  buy({.price = {rules::PREMIUM_PASS},
       .question = tr("상품권 {} 장을 사용하여\n프리미엄 보상을 오픈합니다.",
                      "Do you want to unlock the premium rewards with {} giftcard{s}?", cards),
       .request = [cards] { return season().buyPremium(cards); }},
      this, &Challenge::onBuyPremiumCompleted);
}

void Challenge::onBuyPremiumCompleted() {
  // Set here without reading the season again. It has to come before refresh, which counts the
  // premium rewards that are claimable from now on.
  season().premium = 1;
  refresh();
  tell(tr("프리미엄 보상이 오픈되었습니다.", "Premium rewards unlocked."));
}

// --- The lists ---

void Challenge::InitCategory(int tab) {
  // Comes before the new tab is chosen, because the offset is stored under the tab that is still
  // open.
  keepPlace();
  m_tabs->choose(tab);
  // The new size must be in place before reloadList, since cellCount answers with it. All cards of
  // the former tab are let go.
  m_cells.assign(listed().size(), {});
  const int claimable = getRewardIndex();
  // The offset that puts a card in the middle of the view. In a view 900 wide, card 2 gives (900 -
  // 300) / 2 - 300 * 2 = -300, which moves it from 600 to 300. Without a claimable card the tab
  // opens where it was left.
  const auto toMiddle = [this](int index) {
    return (m_list->viewSize().width - ChallengeCell::SIZE.width) / 2 -
           ChallengeCell::SIZE.width * static_cast<float>(index);
  };
  reloadList(claimable < 0 ? season().places.at(tab) : engine::Vec2{toMiddle(claimable), 0});
  drawScrollbar();
}

std::vector<engine::Object*> Challenge::listed() const {
  if (m_tabs->chosen() == MISSIONS) return {m_missions.begin(), m_missions.end()};
  return {m_rewards.begin(), m_rewards.end()};
}

void Challenge::keepPlace() const {
  // Before the first tab is chosen there is no place to keep.
  if (m_tabs->chosen() >= 0) season().places.at(m_tabs->chosen()) = m_list->offset();
}

int Challenge::getRewardIndex() const {
  const auto indexIn = [](const auto& list, const auto& isClaimable) {
    const auto found = std::ranges::find_if(list, isClaimable);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
  };
  if (m_tabs->chosen() == MISSIONS)
    return indexIn(m_missions, [](const auto& mission) { return mission->isClaimable(); });
  // m_rewards holds premium rewards only, so a row also counts when the free reward for the same
  // points can be claimed. There may be no free one.
  return indexIn(m_rewards, [](const auto& reward) {
    const ChallengeRewardInfo* free = season().getSilverRewardInfo(reward->point);
    return season().isClaimable(*reward) || (free && season().isClaimable(*free));
  });
}

int Challenge::cellCount(engine::ListView*) {
  return static_cast<int>(m_cells.size());
}

engine::Size Challenge::cellSize(engine::ListView*, int) {
  return ChallengeCell::SIZE;
}

engine::ListCell* Challenge::cellAt(engine::ListView*, int index) {
  // A reference, so that a card made here stays in m_cells and is handed out again the next time.
  auto& cell = m_cells[index];
  if (!cell && m_tabs->chosen() == MISSIONS) cell = engine::create<ChallengeItem>(this, m_missions[index]);
  if (!cell) cell = engine::create<ChallengeRewardItem>(this, m_rewards[index]);
  return cell;
}
