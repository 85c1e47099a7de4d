/*
 * Draws one row of the club's mission list and handles the taps on its detail, start and reward
 * buttons. drawState works out from the mission and the club which layers are visible, and process
 * keeps the timer going between drawings. The FrMissionInfo is shared with FrMissionManager, so a
 * score that changes there shows up here too. A start goes through the FrMissionStart popup to
 * startMission, and the answer is copied into the mission before the row is drawn again. The
 * reward is given in the completion callback, not at the tap.
 */
#include "franchise/FrMissionItem.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "franchise/FrInfo.h"
#include "franchise/FrManager.h"
#include "franchise/FrMissionDetail.h"
#include "franchise/FrMissionManager.h"
#include "franchise/FrMissionStart.h"
#include "network/Request.h"
#include "rules/Results.h"
#include "shop/Restaurant.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

const FrInfo& club() {
  return *m_kelpmoor->userManager->frInfo;
}

FrMissionManager& server() {
  return *m_kelpmoor->frMissionManager;
}

}  // namespace

bool FrMissionItem::init(FrMissionInfo* mission) {
  m_mission = mission;
  if (!read("ccb/franchise/frMissionItem.ccbi",
            engine::Bindings()
                .selector("detailClicked", this, &FrMissionItem::detailClicked)
                .selector("startClicked", this, &FrMissionItem::startClicked)
                .selector("rewardClicked", this, &FrMissionItem::rewardClicked)))
    return false;
  label("labelTitle")->setText(m_kelpmoor->isKorean() ? mission->title : mission->title2);
  m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_WHITE, engine::Align::Center, 0, 0, mission->no + 1,
                                     node("layerNumber"));
  drawState();
  return true;
}

void FrMissionItem::drawState() {
  m_isRunning = m_mission->isRunning();
  // Must be set before process() is called below. process() calls drawState again while the two
  // scores differ, so without this the two would call each other without end.
  m_shownScore = m_mission->score;
  const bool canStart = !m_isRunning && m_mission->no == server().nextMissionNo && club().isOfficer();
  // A missionId of 0 means there was no run, so such a row shows neither a failure nor a reward.
  const bool hasEnded = !m_isRunning && !canStart && m_mission->missionId >= 1;
  const int level = m_mission->getLevel();
  // Once it can be started again, its last run is over and done with.
  const int shown = canStart ? 0 : level;
  // This method runs again after a start or a new score, so the old diamonds have to go first or
  // the new ones would pile up on them.
  node("layerDiamonds")->removeAllChildren();
  constexpr int inARow = 5, step = 36;
  // Five diamonds to a line, 36 apart: i = 6 gives x = 36 * 1 and y = -36 * 1, the second place of
  // the second line.
  for (int i = 0; i < shown; ++i) {
    m_kelpmoor->qtGraphics->drawImage("franchise/diamond_s.png", static_cast<float>(step * (i % inARow)),
                                      static_cast<float>(-step * (i / inARow)), node("layerDiamonds"));
  }
  // The level reached is also the index of the next target: after two levels lv[2] is shown. At
  // the top level that index would lie past the array, so it stays at the last target.
  label("labelScore")
      ->setText(tr("점수: {} / {}", "Score: {} / {}", m_mission->score,
                   m_mission->lv[std::min(level, rules::MISSION_LEVELS - 1)]));
  node("labelScore")->setVisible(!canStart && (m_mission->score > 0 || m_mission->inMission != 0));
  node("layerRunning")->setVisible(m_isRunning);
  process();
  node("layerStart")->setVisible(canStart);
  node("layerDetail")->setVisible(!canStart);
  node("labelFail")->setVisible(hasEnded && level == 0);
  // The club's success is not enough: the player must have scored as well, and must not have taken
  // the reward yet.
  const bool isRewarded = hasEnded && level > 0 && m_mission->myScore >= 1 && m_mission->reward == 0;
  node("layerReward")->setVisible(isRewarded);
  if (isRewarded) drawReward();
}

int FrMissionItem::diamonds() const {
  return m_mission->getLevel() + FrManager::getBonus2(m_mission->no, m_mission->myScore, m_mission->joinCnt);
}

int FrMissionItem::getMissionGold() const {
  return rules::missionGold(m_mission->joinCnt, club().level);
}

void FrMissionItem::drawReward() const {
  const int level = m_mission->getLevel();
  // The bonus is shown apart from the level: level 3 with 5 diamonds in all reads "3+2", and
  // without a bonus just "3".
  const int bonus = diamonds() - level;
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0,
                                     itoa(level) + (bonus > 0 ? "+" + itoa(bonus) : ""),
                                     node("layerReward2"));
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0, getMissionGold(),
                                     node("layerReward3"));
}

void FrMissionItem::process() {
  if (!m_isRunning) return;
  drawTimer(static_cast<double>(m_mission->creTime), static_cast<double>(m_mission->endTime));
  if (m_shownScore != m_mission->score) drawState();  // the details know more
}

void FrMissionItem::detailClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FrMissionDetail>(m_mission.get());
}

// --- Its start ---

void FrMissionItem::startClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (m_tap.hear(sender, event))
    openPopup<FrMissionStart>(FrMissionStart::MISSION,
                              engine::Callback<int>(this, &FrMissionItem::startMission));
}

void FrMissionItem::startMission(int missionTime) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askServer(server().startMission(m_mission->no, missionTime), this, &FrMissionItem::onStartMissionCompleted);
}

void FrMissionItem::onStartMissionCompleted(const Request& answered) {
  if (!answered.isGranted()) return answered.tellFailure();
  // Somebody else was quicker. It may be another mission by now, so the list is asked for anew.
  if (answered.result() == rules::MISSION_RUNS) return m_kelpmoor->tellRefusal(answered.message());
  // The manager holds the answer to the latest start only, so its values are moved into the
  // mission here.
  const FrMissionManager& run = server();
  m_mission->missionId = run.missionId;
  m_mission->creTime = run.creTime;
  m_mission->endTime = run.endTime;
  // Goes through the setter because the score targets depend on the member count, and drawState
  // reads them below.
  m_mission->setMemberCnt(run.memberCnt);
  m_mission->inMission = 1;
  // The same object serves run after run. An old score would count towards the new levels, and an
  // old claim would hide the new reward.
  m_mission->score = m_mission->myScore = m_mission->reward = 0;
  drawState();
}

// --- Its reward ---

void FrMissionItem::rewardClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Hidden before the request goes out, so the button can't be tapped again while the claim is
  // under way.
  node("layerReward")->setVisible(false);
  askServer(server().reward(m_mission->missionId), this, &FrMissionItem::onRewardCompleted);
}

void FrMissionItem::onRewardCompleted() {
  // Keeps the reward layer hidden whenever drawState runs again for this run.
  m_mission->reward = 1;
  count(Action::CLAIM_CLUB_MISSION);
  m_kelpmoor->qtUtil->playEffect("gift_open");
  give(ownFloor(), {{rules::DIAMOND, diamonds()}, {rules::GOLD, getMissionGold()}}, {.by = Giving::BOTH});
}
