#include "event/Today.h"

#include <utility>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "challenge/ChallengeHelp.h"
#include "challenge/ChallengeManager.h"
#include "common/IShowsOffers.h"
#include "common/Popup.h"
#include "common/QtUtil.h"
#include "dailyQuest/DailyQuestManager.h"
#include "deco/FloorAcc.h"
#include "event/EventManager2.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "news/NewsManager.h"
#include "present/Attendance.h"
#include "rules/Results.h"
#include "shop/Light.h"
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
  const std::vector<engine::Weak<Popup>> open = openPopups();
  for (const auto& popup : open)
    if (auto* shows = dynamic_cast<IShowsOffers*>(popup.get()); shows && popup->parent())
      shows->offersChanged();
}

// On the day after a season's end, what was reached in it can still be claimed.
bool isSeasonOver() {
  constexpr double halfADay = 43'200;
  const ChallengeManager& season = *m_kelpmoor->challengeManager;
  return season.challengeId >= 1 && server().getServerTimeSecs() > season.eTime + halfADay;
}

}  // namespace

bool isDark() {
  const Today* today = m_kelpmoor->eventManager2->today;
  return today && today->beganAtNight;
}

Today::Today() : beganAtNight(m_kelpmoor->qtUtil->isNight()), m_events(runningEvents()) {}

void Today::process() {
  followEvents();
  if (m_isAsking || server().getServerTimeSecs() < m_asksAgain) return;
  if (m_question != DAY || server().secondsOfDayLeft() < 1) ask();
}

void Today::followEvents() {
  std::vector<int> running = runningEvents();
  if (running == m_events) return;
  m_events = std::move(running);
  drawOffers();
}

// --- A new day ---

void Today::ask() {
  if (m_question == DAY) m_attended = server().userInfo->attendance;
  if (m_question == SEASON && !isSeasonOver()) m_question = QUESTS;
  m_isAsking = true;
  askServer(question(), this, &Today::answered, Wait::UNNOTICED);
}

Request* Today::question() {
  switch (m_question) {
    case DAY:
      return sendSigned(NEW_DAY, RequestFields().user());
    case SEASON:
      return m_kelpmoor->challengeManager->getChallengeList();
    case QUESTS:
      return m_kelpmoor->dailyQuestManager->getQuestList();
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
  if (!answer.isGranted() || (m_question == DAY && server().secondsOfDayLeft() < 1)) {
    m_asksAgain = server().getServerTimeSecs() + later;
    return;
  }
  if (m_question == DAY) dayBegins();
  if (m_question == SEASON) seasonBegins();
  m_question = m_question == BADGES ? DAY : static_cast<Question>(m_question + 1);
  drawOffers();
}

bool Today::readAnswer(int /*opCode*/, const pugi::xml_node& body) {
  pugi::xml_document block;
  if (m_result != 0 || !openBlock(body, "userInfo", server().userInfo->sessionId, block)) return false;
  const pugi::xml_node day = block.child("userInfo");
  visitFields(*server().userInfo, [&day](const std::string& name, auto& field) {
    if (day.child(name.c_str())) xml::read(day, name.c_str(), field);
  });
  xml::read(day, "cafe.bestScoreThisWeek", m_kelpmoor->cafeManager->bestScoreThisWeek);
  m_kelpmoor->eventManager2->parseEventList(day);
  return true;
}

void Today::dayBegins() {
  m_events = runningEvents();
  if (const Shop* floor = ownFloor(); floor && floor->lotteryMachine) floor->lotteryMachine->setBalloon();
  if (auto* friends = openedPopup<FriendMap>()) friends->dayBegins();
  if (FriendShop* visited = m_kelpmoor->friendShop) visited->acts->dayBegins();

  // An open calendar has its new stamp already.
  const bool isStamped = server().userInfo->attendance != m_attended;
  if (isStamped && !openedPopup<Attendance>() && !m_kelpmoor->notices->has(Notice::CALENDAR))
    m_kelpmoor->notices->add(Notice::CALENDAR, [] { openPopup<Attendance>(); });
}

void Today::seasonBegins() {
  ChallengeManager& season = *m_kelpmoor->challengeManager;
  if (season.challengeId < 1) return season.awaitSeason();
  m_kelpmoor->notices->add(Notice::SEASON_OPENS, [] { openPopup<ChallengeHelp>(); });
}
