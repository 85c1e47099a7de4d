/*
 * Sends the requests of the club chat and sorts the answers into two lists, one for chat and one
 * for system lines. getChatMessage() remembers what it asked for, because parseFrChatList() places
 * and counts the lines by those values; one such request should therefore be answered before the
 * next is made. Lines that a poll brings are then replayed through follow(), which carries their
 * news over to the club's record, its missions and the player's role.
 */
#include "franchise/FrChatManager.h"

#include <algorithm>
#include <cstdlib>
#include <ranges>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "franchise/FrManager.h"
#include "franchise/FrMissionManager.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "user/UserManager.h"

namespace {

enum OpCode { SAY = 802, LINES = 804, CHECK_JOIN = 7027 };

FrInfo& club() {
  return *m_kelpmoor->userManager->frInfo;
}

int playerId() {
  return player().userId;
}

// "mission,run,duration,members": the duration is counted from 1 there.
void followMission(const std::string& message) {
  // A message "3,12,2,5" sets mission 3 to run 12 with 5 members and takes the second entry of
  // MISSION_TIMES. Parts that are absent count as 0, and the clamp keeps a duration outside the
  // table at its first or last entry.
  const std::vector<std::string> parts = split(message, ',');
  const auto number = [&parts](std::size_t i) { return i < parts.size() ? std::atoi(parts[i].c_str()) : 0; };
  FrMissionInfo* mission = m_kelpmoor->frMissionManager->getMissionInfo(number(0));
  if (!mission) return;
  mission->missionId = number(1);
  mission->score = mission->myScore = mission->reward = 0;
  mission->inMission = 1;
  mission->creTime = static_cast<std::int64_t>(m_kelpmoor->userManager->getServerTimeSecs());
  mission->setMemberCnt(number(3));
  const int last = static_cast<int>(rules::MISSION_TIMES.size()) - 1;
  mission->endTime = mission->creTime + rules::MISSION_TIMES[std::clamp(number(2) - 1, 0, last)];
}

}  // namespace

void FrChatManager::Init() {
  chatList.clear();
  systemList.clear();
  firstLines.clear();
  newChatCnt = newSystemCnt = requestCnt = 0;
}

// Looks only at the front of each list, so it relies on both being kept with the latest line
// first. With no lines at all it gives 0, which as a chatId makes the next recent request a first
// load and not a poll.
std::int64_t FrChatManager::newestId() const {
  const auto first = [](const Lines& lines) { return lines.empty() ? 0 : lines.front()->chatId; };
  return std::max(first(chatList), first(systemList));
}

Request* FrChatManager::sendChatMessage(const std::string& message) {
  // Cleared before sending, so that after a failed send this is 0 and not the id of an earlier
  // line.
  sentChatId = 0;
  return sendPlain(SAY, RequestFields(3)
                            .user()
                            .cdata("nickname", player().nickName)
                            .add("frId", club().frId)
                            .cdata("message", message)
                            .add("role", club().role));
}

Request* FrChatManager::getChatMessage(std::int64_t chatId, bool recent, bool save, Tab tab) {
  m_requestChatId = chatId;
  m_requestRecent = recent;
  return sendPlain(LINES, RequestFields(3)
                              .user()
                              .add("frId", club().frId)
                              .add("chatId", chatId)
                              .add("recent", recent ? 1 : 0)
                              .add("save", save ? 1 : 0)
                              .add("chatType", static_cast<int>(tab))
                              .add("firstChatId", club().firstChatId)
                              .add("lastChatId", club().lastChatId)
                              .add("lastMailId", club().lastMailId)
                              .add("role", club().role));
}

Request* FrChatManager::checkJoin() {
  return sendPlain(CHECK_JOIN, RequestFields(3).user());
}

bool FrChatManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // The counts are cleared before the result is looked at, so a failed request for lines leaves
  // zeros and not the numbers of the answer before.
  if (opCode == LINES) newChatCnt = newSystemCnt = requestCnt = 0;
  if (m_result != 0) return false;
  switch (opCode) {
    case SAY:
      xml::read(body, "chatId", sentChatId);
      break;
    case LINES:
      xml::read(body, "requestCnt", requestCnt);
      parseFrChatList(body);
      // It has the notes that these lines tell of.
      if (club().frId > 0 && body.child("mailCnt").first_child()) xml::read(body, "mailCnt", club().mailCnt);
      break;
    case CHECK_JOIN:
      // Without a club id the answer means that nobody has let the player in yet, and the present
      // record stays as it is.
      if (body.child("frId").text().as_int() > 0) readJoined(body);
      break;
  }
  return true;
}

void FrChatManager::readJoined(const pugi::xml_node& body) {
  UserManager& users = *m_kelpmoor->userManager;
  // A fresh record replaces the old one, so nothing of the former state, such as a waiting join
  // request, is carried over. References taken from club() before this point don't follow to the
  // new record.
  users.frInfo = engine::make<FrInfo>();
  users.frInfo->read(body);
  xml::read(body, "firstChatId", users.frInfo->firstChatId);
}

void FrChatManager::parseFrChatList(const pugi::xml_node& body) {
  // New lines stand before the old ones, in the order in which they come.
  std::size_t chatPlace = m_requestRecent ? 0 : chatList.size();
  std::size_t systemPlace = m_requestRecent ? 0 : systemList.size();
  // Asking for recent lines after id 0 is the first load. Its lines are history, so they are
  // neither marked new nor replayed; otherwise old promotions and mission starts would take effect
  // again.
  const bool isPoll = m_requestRecent && m_requestChatId > 0;
  Lines news;
  for (const pugi::xml_node& told : body.child("chatList").children("chat")) {
    const engine::Ref<FrChatInfo> line = engine::make<FrChatInfo>();
    line->read(told);
    // Kinds beyond the known ones are dropped before they are listed or counted.
    if (line->type >= CHAT_KINDS) continue;
    line->isNew = isPoll;
    Lines& lines = line->isChat() ? chatList : systemList;
    std::size_t& place = line->isChat() ? chatPlace : systemPlace;
    // Each list has its own running place, which keeps the order of the answer. If a poll brings
    // 52 and 51 to a list of 50 and 49, they go to places 0 and 1, giving 52, 51, 50, 49. Older
    // lines start at the end of the list instead.
    lines.insert(lines.begin() + static_cast<std::ptrdiff_t>(place++), line);
    // Older lines all count. Recent ones count only when their id is above the one asked for.
    if (!m_requestRecent || line->chatId > m_requestChatId) ++(line->isChat() ? newChatCnt : newSystemCnt);
    if (isPoll) news.push_back(line);
  }
  // An empty answer to a request for older lines shows that the chat begins at that id, which is
  // noted in firstLines.
  if (!m_requestRecent && newChatCnt + newSystemCnt == 0) firstLines.insert(m_requestChatId);
  // The latest comes first, and what it tells holds.
  for (const auto& line : std::views::reverse(news))
    if (!follow(*line)) return;
}

bool FrChatManager::follow(const FrChatInfo& line) {
  switch (line.type) {
    case CHAT_MISSION_STARTED:
      followMission(line.message);
      break;
    case CHAT_NOTE:
      ++club().mailCnt;
      break;
    case CHAT_CLUB_LEVEL:
      club().level = std::atoi(line.message.c_str());
      break;
    case CHAT_SALES_STARTED:
      m_kelpmoor->frManager->askForWar();
      break;
  }
  // Role news concerns only the player named in the line. A player who is CEO on record is left
  // out, so such lines neither change that role nor take them out of the club.
  if (line.userId != playerId() || club().role == CEO) return true;
  switch (line.type) {
    case CHAT_REMOVED:
      m_kelpmoor->frManager->clubLeft();
      // Stops the replay in parseFrChatList(): the news still to come belongs to a club that the
      // player is no longer in.
      return false;
    case CHAT_NOW_CO_CEO:
    case CHAT_CO_CEO_AGAIN:
      club().role = CO_CEO;
      break;
    case CHAT_NOW_CEO:
      club().role = CEO;
      break;
    case CHAT_MEMBER_AGAIN:
      club().role = MEMBER;
      break;
  }
  return true;
}
