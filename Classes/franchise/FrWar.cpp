/*
 * Shows the club's sales mission and keeps it up to date while its window is open. init() draws
 * the player's frWarInfo, and process() then follows the mission: while it runs, the timer is
 * drawn and the server asked at intervals; after its end, awaitNext() waits for the rest to pass.
 * Another warId makes openAnew() close the window and open it afresh. The draw methods read the
 * shared war() each time, so after an answer it is enough to call them again.
 */
#include "franchise/FrWar.h"

#include <cmath>
#include <numeric>
#include <utility>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "franchise/FrManager.h"
#include "franchise/FrMissionSetting.h"
#include "franchise/FrWarDetail.h"
#include "franchise/FrWarList.h"
#include "network/Request.h"
#include "rules/Results.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

constexpr int IN_A_ROW = 5, STEP_X = 162, STEP_Y = 185;
constexpr int OPAQUE = 255;
constexpr int ASK_AGAIN = 1200;  // frames
constexpr int LAST_REPORTS = 5;  // seconds after the end, in which sales may still come in

UserManager& users() {
  return *m_kelpmoor->userManager;
}

FrManager& server() {
  return *m_kelpmoor->frManager;
}

template <class Counts>
int sum(const Counts& counts) {
  return std::accumulate(counts.begin(), counts.end(), 0);
}

}  // namespace

const FrWarInfo& FrWar::war() const {
  return *users().frWarInfo;
}

bool FrWar::init() {
  if (!read("ccb/franchise/frWar.ccbi",
            engine::Bindings()
                .selector("infoClicked", this, &FrWar::infoClicked)
                .selector("detailClicked", this, &FrWar::detailClicked)
                .selector("prevMissionClicked", this, &FrWar::prevMissionClicked)
                .selector("missionSettingClicked", this, &FrWar::missionSettingClicked)
                .selector("rewardClicked", this, &FrWar::rewardClicked)))
    return false;
  m_warId = war().warId;
  const FrInfo& club = *users().frInfo;
  club.drawIcon(sprite("sprIconBg"), sprite("sprIcon"));
  drawSetting();
  node("layerPrevMission")->setVisible(war().warCnt != 1);
  // A window opened after the end starts out as not running, so process() goes to awaitNext() and
  // doesn't reach refresh().
  m_isRunning = users().getServerTimeSecs() < static_cast<double>(war().endTime);
  node("layerTimer")->setVisible(m_isRunning);
  if (m_isRunning) drawTimer();
  drawTitle();
  drawFoods();
  drawSales();
  drawReward();
  return true;
}

int FrWar::stars() const {
  // Stars are counted dish by dish from the club's totals, not from the player's own sales.
  return std::accumulate(war().totalCnt.begin(), war().totalCnt.end(), 0,
                         [](int sum, int sold) { return sum + rules::starsOfDish(sold); });
}

rules::SalesReward FrWar::reward() const {
  return rules::salesReward(sum(war().myCnt), stars());
}

// --- What it shows ---

// The CEO can hand over in the list of members that opens over it.
void FrWar::drawSetting() const {
  node("layerMissionSetting")->setVisible(users().frInfo->role == CEO);
}

void FrWar::drawTitle() const {
  const double now = users().getServerTimeSecs();
  const auto end = static_cast<double>(war().endTime);
  if (now < end) {
    const std::string running =
        tr("프랜차이즈 요리 판매 미션이 진행중입니다.\n", "Franchise sales mission is in progress.\n");
    const std::string& name = player().nickName;
    // With a start at 1000, somebody who joined at 1500 is told to wait for the next mission;
    // equal times count as taking part.
    return label("labelTitle")
        ->setText(running +
                  (war().startTime < war().joinTime
                       ? tr("{}님은 다음 미션부터 참여할 수 있습니다.",
                            "You can participate in the next mission.", name)
                       : tr("{}님은 미션 참여중입니다.", "You are participating in the mission.", name)));
  }
  const std::string over =
      tr("프랜차이즈 요리 판매 미션이 종료되었습니다.\n", "Franchise sales mission has ended.\n");
  const auto next = static_cast<double>(server().warStartTime);
  // A time already past gives 0 and not a negative remainder.
  const auto remains = [now](double time) {
    return m_kelpmoor->qtUtil->getRemainTime5(std::max(0, static_cast<int>(time - now)));
  };
  // Without a start time for the next mission, the text counts down to the end of the rest, from
  // which one can be started.
  label("labelTitle")
      ->setText(over +
                (next >= 1
                     ? tr("다음 미션은 {}후에 시작됩니다.", "Next mission starts in {}.", remains(next))
                     : tr("다음 미션은 {}후에 시작할 수 있습니다.", "Next mission can be started in {}.",
                          remains(end + rules::SALES_MISSION_REST))));
}

void FrWar::drawFoods() const {
  for (int i = 0; i < WAR_DISHES; ++i) {
    const FoodInfo* food = users().cookBookInfoManager->getFoodInfoById(i, war().foodId[i], 0);
    if (!food) continue;
    auto* place = engine::create<engine::Node>();
    node("layerFood")->addChild(place);
    // Five dishes stand in a row: the sixth has i = 5, so it goes to x = 0 and y = -185.
    food->drawFood(STEP_X * (i % IN_A_ROW), -STEP_Y * (i / IN_A_ROW), place, OPAQUE, 0.25F, false);
    label("labelFood" + std::to_string(i + 1))->setText(food->getName());
  }
}

void FrWar::drawSales() const {
  // Emptied first, because this runs again after an answer and the stars would pile up.
  node("layerStar")->removeAllChildren();
  for (int i = 0; i < WAR_DISHES; ++i) {
    label("labelCnt" + std::to_string(i + 1))
        ->setText(tr("{}\n{}", "{}\n{}", war().totalCnt[i], war().myCnt[i]));
    constexpr int most = 5, step = 24;
    // star - 2 centres the five stars on the dish's column, with offsets from -48 to 48.
    for (int star = 0; star < most; ++star) {
      const bool isEarned = star < rules::starsOfDish(war().totalCnt[i]);
      const float scale = isEarned ? 0.42F : 0.72F;  // the two pictures have different sizes
      m_kelpmoor->qtGraphics->drawImage(
          isEarned ? "ui/08COOK/COOK_recipe_star.png" : "ui/08COOK/COOK_book_star_BG.png",
          static_cast<float>(STEP_X * (i % IN_A_ROW) + step * (star - 2)),
          static_cast<float>(-STEP_Y * (i / IN_A_ROW)), node("layerStar"), scale, scale);
    }
  }
  label("labelSum2")->setText(tr("{}\n{}", "{}\n{}", sum(war().totalCnt), sum(war().myCnt)));
}

void FrWar::drawReward() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const rules::SalesReward mine = reward();
  const auto drawPart = [&](const char* layer, const rules::SalesReward::Part& part) {
    node(layer)->removeAllChildren();
    const std::string base = tr("{}", "{}", part.base) + "+";
    // The width of the first number is where the bonus begins, so the two don't overlap.
    const int width =
        graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0, base, node(layer), 0.8F);
    graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, width, 0, part.bonus, node(layer), 0.8F);
  };
  drawPart("layerGold", mine.gold);
  drawPart("layerCash", mine.viroru);
  drawPart("layerDiamond", mine.diamonds);
  graphics.setGauge(sprite("sprGaugeStar"), static_cast<float>(stars()) / rules::MOST_STARS);
  node("layerStars")->removeAllChildren();
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0,
                      itoa(stars()) + "/" + itoa(rules::MOST_STARS), node("layerStars"), 0.8F);
  label("labelBonus")->setText(tr("보너스: {} %", "Bonus: {} %", 2 * stars()));
  const bool hasEnded = users().getServerTimeSecs() > static_cast<double>(war().endTime);
  // The layer needs a mission that has ended, a reward not yet claimed and some gold in it; cash
  // or diamonds alone don't show it.
  node("layerReward")->setVisible(hasEnded && war().reward == 0 && mine.gold.sum() > 0);
}

void FrWar::drawTimer() const {
  const double now = users().getServerTimeSecs();
  const auto start = static_cast<double>(war().startTime), end = static_cast<double>(war().endTime);
  const int left = std::max(0, static_cast<int>(end - now));
  // The gauge fills as time passes: with 25 of 100 seconds left it stands at 0.75.
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprGauge"), static_cast<float>(1 - left / (end - start)),
                                    m_kelpmoor->qtUtil->getRemainTime6(left), node("layerTimerNumber"));
}

// --- What changes meanwhile ---

void FrWar::process() {
  drawSetting();
  if (m_isOld || war().warId != m_warId) return openAnew();  // or the club has begun the next one
  if (!m_isRunning) return awaitNext();
  // Over means at least 5 seconds past the end. At 4 seconds past, the difference is -4, so the
  // timer is still drawn, with 0 left.
  const bool isOver = static_cast<double>(war().endTime) - users().getServerTimeSecs() <= -LAST_REPORTS;
  node("layerTimer")->setVisible(!isOver);
  isOver ? drawTitle() : drawTimer();
  // When this changes, the counter jumps to its limit, so the next line asks the server at once
  // unless the spinner is on.
  if (std::exchange(m_isOver, isOver) != isOver) m_frames = ASK_AGAIN;
  // The counter goes on growing under the spinner, so a question that is due goes out on the first
  // frame without it.
  if (++m_frames >= ASK_AGAIN && !m_kelpmoor->isSpinnerEnabled()) refresh();
}

// Until another one runs, or can be started.
void FrWar::awaitNext() {
  const double now = users().getServerTimeSecs();
  // Frames in which the server's time hasn't moved are skipped, as the title would read the same.
  if (std::exchange(m_drawnAt, now) == now) return;
  drawTitle();
  if (now >= static_cast<double>(war().endTime) + rules::SALES_MISSION_REST) openAnew();
}

// Once nothing lies over it any more, and a reward that was asked for is there.
void FrWar::openAnew() {
  // Nothing is lost by returning here: process() comes back as long as the reason holds.
  if (m_kelpmoor->isSpinnerEnabled() || openPopups().back() != this) return;
  closeClicked();
  openSalesMission();
}

void FrWar::refresh() {
  m_frames = 0;
  askServer(server().getWarInfo(0, true), this, &FrWar::onGetWarInfoCompleted, Wait::UNNOTICED);
}

// The player hasn't asked, so nothing is said of a lost answer, and the next question follows.
void FrWar::onGetWarInfoCompleted(const Request& answered) {
  if (rules::endsTheGame(answered.result())) return answered.tellFailure();
  if (answered.isRefused()) return answered.tellRefusal();  // the player isn't in the club any more
  if (!answered.isGranted()) return;
  // Only a granted answer that comes once m_isOver is set ends the running state. Until then a
  // lost one is followed by another question after 1200 frames.
  m_isRunning = !m_isOver;
  // If the answer brought another mission, nothing is drawn here, as process() will see the new
  // warId and open the window anew.
  if (war().warId == m_warId) {
    drawTitle();
    drawSales();
    drawReward();
  }
  if (auto* members = openedPopup<FrWarDetail>()) members->warChanged();
}

// --- The ways from here ---

void FrWar::detailClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FrWarDetail>();
}

void FrWar::prevMissionClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FrWarList>();
}

void FrWar::missionSettingClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FrMissionSetting>(FrMissionSetting::SALES_MISSIONS);
}

void FrWar::infoClicked() {
  m_kelpmoor->qtUtil->openFranchiseSalesMissionHelp();
}

// --- The reward ---

void FrWar::rewardClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  node("layerReward")->setVisible(false);
  // Kept because war() may change before the answer comes; the player is given the same sums that
  // were sent.
  m_claimed = reward();
  askServer(
      server().rewardWar(m_warId, m_claimed.gold.sum(), m_claimed.viroru.sum(), m_claimed.diamonds.sum()),
      this, &FrWar::onRewardCompleted);
}

void FrWar::onRewardCompleted() {
  // If the next mission has replaced this one meanwhile, it must not be marked as claimed. The
  // reward is given either way.
  if (war().warId == m_warId) users().frWarInfo->reward = 1;
  statusBar()->show("layerWarNumber", false);
  count(Action::CLAIM_CLUB_SALES);
  m_kelpmoor->qtUtil->playEffect("gift_open");
  give(ownFloor(), {{rules::GOLD, m_claimed.gold.sum()},
                    {rules::VIRORU, m_claimed.viroru.sum()},
                    {rules::DIAMOND, m_claimed.diamonds.sum()}});
}
