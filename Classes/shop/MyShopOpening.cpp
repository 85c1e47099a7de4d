#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "challenge/ChallengeManager.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "dailyQuest/DailyQuestManager.h"
#include "effect/NumberInfo.h"
#include "engine/node/Particles.h"
#include "mission/MissionManager.h"
#include "news/NewsManager.h"
#include "shop/MyShop.h"
#include "shop/Report.h"
#include "user/UserManager.h"

// What happens between the first picture of the restaurant and the moment in which it comes to life. One
// request follows the other: what the badges show, then what was sold while the player was away.

bool MyShop::succeeded(bool ok, const QtHttpClient& asked) {
  if (ok) return true;
  m_kelpmoor->showSpinner(this, false);
  m_kelpmoor->showError(this, POPUP_CONFIRM, asked.getErrMsg(), asked.getResult());
  return false;
}

void MyShop::getMissionList() {
  m_kelpmoor->missionManager->setHttpRequestCallback(this, &MyShop::onMissionListCompleted);
  m_kelpmoor->missionManager->getMissionList();
}

void MyShop::onMissionListCompleted(bool ok) {
  if (!succeeded(ok, *m_kelpmoor->missionManager)) return;
  drawMissionCnt();
  m_kelpmoor->achievementManager->setHttpRequestCallback(this, &MyShop::onAchievementListCompleted);
  m_kelpmoor->achievementManager->getAchievementList();
}

void MyShop::onAchievementListCompleted(bool ok) {
  if (!succeeded(ok, *m_kelpmoor->achievementManager)) return;
  drawAchievementCnt();
  m_kelpmoor->challengeManager->setHttpRequestCallback(this, &MyShop::onChallengeListCompleted);
  m_kelpmoor->challengeManager->getChallengeList();
}

void MyShop::onChallengeListCompleted(bool ok) {
  if (succeeded(ok, *m_kelpmoor->challengeManager)) gotoReport();
}

void MyShop::getQuestList() {
  m_kelpmoor->dailyQuestManager->setHttpRequestCallback(this, &MyShop::onQuestListCompleted);
  m_kelpmoor->dailyQuestManager->getQuestList();
}

void MyShop::onQuestListCompleted(bool ok) {
  if (succeeded(ok, *m_kelpmoor->dailyQuestManager)) drawQuestCnt();
}

void MyShop::getNewCnt() {
  m_kelpmoor->newsManager->setHttpRequestCallback(this, &MyShop::onNewCntCompleted);
  m_kelpmoor->newsManager->getNewCnt();
}

void MyShop::onNewCntCompleted(bool ok) {
  if (succeeded(ok, *m_kelpmoor->newsManager)) drawCnt();
}

// --- What was sold meanwhile ---

void MyShop::gotoReport() {
  InitChars();
  m_report = engine::create<Report>();
  UserManager& user = *m_kelpmoor->userManager;
  user.setHttpRequestCallback(this, &MyShop::onSalesReportCompleted);
  user.salesReport(m_report->guestCnt, m_report->guestCnt2, m_report->guestPerMin, m_report->sellTime);
}

// From here on the restaurant lives, also when the server refused the report.
void MyShop::onSalesReportCompleted(bool ok) {
  m_kelpmoor->showSpinner(this, false);
  const engine::Ref<Report> report = std::move(m_report);
  if (succeeded(ok, *m_kelpmoor->userManager)) {
    if (report->hasNews()) {
      report->open(this);
    } else {
      closeReport(report->totalGold());
    }
  }
  getNewCnt();
  startSnow();
  startUpdate();
}

void MyShop::closeReport(int gold) {
  if (gold < 1) return;
  const engine::Vec2 center = getCenter();
  NumberInfo::show(
      this,
      {.x = static_cast<int>(center.x), .y = static_cast<int>(center.y), .amount = gold, .z = Z_POPUP + 1});
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  addGold(gold);
}

// --- The mood of the place ---

void MyShop::changeBackground() {
  removeBackground();
  drawBackground();
}

void MyShop::startSnow() {
  constexpr int winter = 3;
  const Option& option = *m_kelpmoor->option;
  if (m_snow || option.season != winter || option.snow != 1) return;
  const float width = static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2);
  engine::ParticleRules rules;
  rules.most = 500;
  rules.perSecond = 10;
  rules.life = {20, 2};
  rules.startSize = {25, 15};
  rules.gravity = {-10, -40};
  rules.positionSpread = {width + 50, 0};
  rules.removeWhenFinished = true;
  auto* snow = engine::create<engine::Particles>("snow.png", rules);
  if (!snow) return;
  snow->setPosition(width, static_cast<float>(Kelpmoor::SCREEN_HEIGHT + 10));
  constexpr int besideMap = 10;
  addChild(snow, besideMap);
  m_snow = snow;
}

void MyShop::stopSnow() {
  if (m_snow) m_snow->removeFromParent();
}
