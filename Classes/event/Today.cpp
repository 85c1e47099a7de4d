/*
 * Follows the clock, the player's level and the events, and asks the server when a new day, a new
 * season or old badges call for it. In each frame, process compares the present state with the one
 * last shown, draws the offers anew on a difference, and then sends at most one question of its
 * chain. m_question holds that question; answered moves it on after success and leaves it for
 * another try otherwise. lookAgain stands beside this chain and sends several requests at once
 * after a refusal.
 */
#include "event/Today.h"

#include <utility>

#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "cafe/CafeManager.h"
#include "challenge/Challenge.h"
#include "challenge/ChallengeHelp.h"
#include "challenge/ChallengeManager.h"
#include "common/IShowsOffers.h"
#include "common/Popup.h"
#include "dailyQuest/DailyQuestManager.h"
#include "deco/FloorAcc.h"
#include "event/EventManager2.h"
#include "grade/Scores.h"
#include "network/QtHttpQueue.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "news/NewsManager.h"
#include "present/PresentManager.h"
#include "rules/Results.h"
#include "rules/Week.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "social/FriendActs.h"
#include "social/FriendMap.h"
#include "social/FriendShop.h"
#include "user/UserInfoFields.h"
#include "user/UserManager.h"

namespace {

constexpr int NEW_DAY = 1079;
constexpr double HOUR = 3600;

UserManager& server() {
  return *m_kelpmoor->userManager;
}

std::vector<int> runningEvents() {
  const double now = server().getServerTimeSecs();
  std::vector<int> running;
  for (const auto& event : m_kelpmoor->eventManager2->events())
    if (event->isRunning(now)) running.push_back(event->eventId);
  return running;
}

void drawOffers() {
  server().checkItemDiscount();
  if (StatusBar* bar = statusBar()) bar->drawCnt();
  if (auto* shows = dynamic_cast<IShowsOffers*>(ownRestaurant()->mode())) shows->offersChanged();
  // The pointers are weak because a popup may be gone before its turn comes, perhaps through what
  // another one does. The cast then yields null, and a popup without a parent is passed over as
  // well.
  const std::vector<engine::Weak<Popup>> open = openPopups();
  for (const auto& popup : open)
    if (auto* shows = dynamic_cast<IShowsOffers*>(popup.get()); shows && popup->parent())
      shows->offersChanged();
}

// Another season has begun, or the pause before it. An open window can still claim in the pause what was
// reached.
bool isSeasonOver() {
  constexpr double pause = 86'400;
  const ChallengeManager& season = *m_kelpmoor->challengeManager;
  const double now = server().getServerTimeSecs();
  // Between two seasons sTime is when the next one begins; 0 means that none is known, so nothing
  // is over.
  if (season.challengeId < 1) return season.sTime > 0 && now >= season.sTime;
  // An eTime of 1,000,000 ends the season then, or at 1,086,400 while the Challenge popup is open.
  return now >= season.eTime + (openedPopup<Challenge>() ? pause : 0);
}

}  // namespace

std::int64_t thisWeek() {
  return rules::weekOf(static_cast<std::int64_t>(server().getServerTimeSecs()));
}

// Starts with the present state, so that the first frame doesn't take it for a change. m_season
// stays empty until followSeason sees it for the first time.
Today::Today()
    : m_events(runningEvents()),
      m_week(thisWeek()),
      m_level(player().level),
      m_countsAgain(server().getServerTimeSecs() + HOUR) {}

void Today::process() {
  // The flag holds until the queue is empty, so that refusals of lookAgain's own requests don't
  // set off another round.
  if (QtHttpQueue::getInstance()->isIdle()) m_looksAgain = false;
  if (m_isHomeOld && !m_looksAgain && !m_kelpmoor->m_bVisiting) lookAgain();
  followEvents();
  followWeek();
  followLevel();
  followSeason();
  // The checks above run in each frame; only the asking waits for an open answer or for the pause
  // after a failed one.
  if (m_isAsking || server().getServerTimeSecs() < m_asksAgain) return;
  // DAY is where the chain rests. From there a new day goes first, then a season that is over,
  // then the hourly badges.
  if (m_question == DAY && !isDue()) {
    if (isSeasonOver()) {
      m_question = SEASON;
    } else if (server().getServerTimeSecs() >= m_countsAgain) {
      m_question = BADGES;
    }
  }
  // A question other than DAY is already decided and goes out at once; DAY has to wait for
  // midnight.
  if (m_question != DAY || isDue()) ask();
}

void Today::followEvents() {
  const int opened = m_kelpmoor->eventManager2->takeOpened();
  std::vector<int> running = runningEvents();
  // An event can open for the player before it starts, so opened may be above 0 while the same
  // events run.
  if (opened == 0 && running == m_events) return;
  m_events = std::move(running);
  player().newCnt.event2 += opened;
  drawOffers();
}

// Wherever the server stands, the contests' week isn't over at its midnight.
void Today::followWeek() {
  const std::int64_t week = thisWeek();
  if (std::exchange(m_week, week) == week) return;
  for (const int floor : {0, 1}) scoresOf(floor).thisWeek = 0;
  // Sets the time for the badges to 0, so they are asked for as soon as the chain rests.
  countAgain();  // the prizes lie in the mailbox
  drawOffers();
}

// What it opens is offered at once.
void Today::followLevel() {
  const int level = player().level;
  if (std::exchange(m_level, level) != level) drawOffers();
}

// By then the last one's missions have been paid, and their points count for an achievement.
void Today::followSeason() {
  const int season = m_kelpmoor->challengeManager->challengeId;
  // While the chain is busy or a visit lasts, m_season keeps its old value, so the change is still
  // noticed afterwards.
  if (m_season == season || m_isAsking || m_question != DAY || m_kelpmoor->m_bVisiting) return;
  // The first value is only taken note of. From the second on, a change to a running season leads
  // to the achievements.
  const bool isKnown = std::exchange(m_season, season).has_value();
  if (isKnown && season >= 1) m_question = ACHIEVEMENTS;
}

// --- A new day ---

bool Today::isDue() const {
  return m_question == DAY ? server().secondsOfDayLeft() < 1 : m_question == SEASON && isSeasonOver();
}

void Today::ask() {
  // Kept before the answer overwrites it, as dayBegins compares the two.
  if (m_question == DAY) m_attended = player().attendance;
  // After a new day the chain comes to SEASON even if the season still runs; that question is then
  // left out.
  if (m_question == SEASON && !isDue()) m_question = QUESTS;
  // The hour counts from the asking. If the answer fails, m_question stays at BADGES and is tried
  // again after ten seconds.
  if (m_question == BADGES) m_countsAgain = server().getServerTimeSecs() + HOUR;
  m_isAsking = true;
  askServer(question(), this, &Today::answered, Wait::UNNOTICED);
}

Request* Today::question() {
  switch (m_question) {
    case DAY:
      // Goes out through this object, so its answer comes to readAnswer below. The other questions
      // go through their own managers.
      return sendSigned(NEW_DAY, RequestFields().user());
    case SEASON:
      return m_kelpmoor->challengeManager->getChallengeList();
    case QUESTS:
      return m_kelpmoor->dailyQuestManager->getQuestList();
    case ACHIEVEMENTS:
      return m_kelpmoor->achievementManager->getAchievementList();
    case BADGES:
      break;
  }
  return m_kelpmoor->newsManager->getNewCnt();
}

// The player hasn't asked for anything, so nothing is said. For a server whose clock is behind it is still
// yesterday.
void Today::answered(const Request& answer) {
  constexpr double later = 10;
  m_isAsking = false;
  if (rules::endsTheGame(answer.result())) return answer.tellFailure();
  // If the question is still due after a granted answer, that answer has changed nothing yet, so
  // the same one is asked again later.
  if (!answer.isGranted() || isDue()) {
    m_asksAgain = server().getServerTimeSecs() + later;
    return;
  }
  if (m_question == DAY) dayBegins();
  if (m_question == SEASON) seasonBegins();
  // DAY, SEASON, QUESTS and BADGES follow one another, then it is DAY again. ACHIEVEMENTS stands
  // behind BADGES in the enum, so it too leads back to DAY, and this step doesn't run into it. An
  // entry added between them would change that.
  m_question = m_question >= BADGES ? DAY : static_cast<Question>(m_question + 1);
  drawOffers();
}

// --- After a refusal ---

// One that comes in answer to this leads to no further look. During a visit, home can wait until the player
// is back.
void Today::lookAgain() {
  if (std::exchange(m_looksAgain, true)) return;
  // During a visit this stays true, and process calls again once the player is home. At home it is
  // cleared, and the requests below go out.
  m_isHomeOld = m_kelpmoor->m_bVisiting;
  if (m_isHomeOld) return lookAtPopups();
  for (const Feature* feature : features())
    if (feature->ask) askServer(feature->ask(), Wait::UNNOTICED);
  askServer(m_kelpmoor->dailyQuestManager->getQuestList(), Wait::UNNOTICED);
  askServer(m_kelpmoor->newsManager->getNewCnt(), this, &Today::seenAgain, Wait::UNNOTICED);
}

void Today::seenAgain(const Request& answer) {
  if (rules::endsTheGame(answer.result())) return answer.tellFailure();
  // Drawn even if the badges were refused, since the other requests may have brought something.
  drawOffers();
  lookAtPopups();
}

void Today::lookAtPopups() {
  const std::vector<engine::Weak<Popup>> open = openPopups();
  for (const auto& popup : open)
    if (popup && popup->isRunning()) popup->lookAgain();
}

bool Today::readAnswer(int /*opCode*/, const pugi::xml_node& body) {
  pugi::xml_document block;
  if (m_result != 0 || !openBlock(body, "userInfo", player().sessionId, block)) return false;
  const pugi::xml_node day = block.child("userInfo");
  visitFields(player(), [&day](const std::string& name, auto& field) {
    // Only the fields that the answer contains are overwritten; the others keep their values.
    if (day.child(name.c_str())) xml::read(day, name.c_str(), field);
  });
  xml::read(day, "cafe.bestScoreThisWeek", m_kelpmoor->cafeManager->bestScoreThisWeek);
  m_kelpmoor->eventManager2->parseEventList(day);
  xml::read(day, "skinInfo", server().skinInfo);
  if (ownFloor()) m_kelpmoor->challengeManager->skinInfoToObj(ownFloor(), server().skinInfo);
  return true;
}

void Today::dayBegins() {
  // answered draws the offers right after this, so followEvents needn't do it once more for the
  // same events.
  m_events = runningEvents();
  if (const Shop* floor = ownFloor(); floor && floor->lotteryMachine) floor->lotteryMachine->setBalloon();
  if (auto* friends = openedPopup<FriendMap>()) friends->dayBegins();
  if (FriendShop* visited = m_kelpmoor->friendShop) visited->acts->dayBegins();

  // One that is open, or opens before its turn, has the new stamp already.
  if (player().attendance == m_attended) return;
  m_kelpmoor->presentManager->calendarDueFor = player().userId;
  m_kelpmoor->notices->add(Notice::CALENDAR, [] { m_kelpmoor->myShop->gotoAttendance(); });
}

void Today::seasonBegins() {
  // Below 1 it is the pause between seasons, so there is nothing to announce.
  if (m_kelpmoor->challengeManager->challengeId < 1) return;
  m_kelpmoor->notices->add(Notice::SEASON_OPENS, [] { openPopup<ChallengeHelp>(); });
}
