/*
 * Keeps the club's missions and talks to the server about them. Init builds the list from the
 * mission table, and the later answers write the runs into those same objects, so pointers handed
 * out by getMissionInfo see the new values. Requests start from the fields of fromMember, and
 * their answers arrive in readAnswer, which picks the parser by operation code. Whether a mission
 * runs is not stored but worked out from its end and the server's time.
 */
#include "franchise/FrMissionManager.h"

#include <algorithm>
#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "franchise/FrInfo.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "rules/Results.h"
#include "user/UserManager.h"

namespace {

// The numbers are shared with the server: requests are sent with them and readAnswer tells the
// answers apart by them.
enum OpCode {
  AUTO_START = 7004,
  AUTO_START_WAR = 7005,
  START = 7031,
  MISSIONS = 7032,
  REWARD = 7033,
  PARTICIPANTS = 7034,
};

RequestFields fromMember() {
  const UserManager& users = *m_kelpmoor->userManager;
  return RequestFields(3).user().cdata("nickname", player().nickName).add("frId", users.frInfo->frId);
}

}  // namespace

void FrMissionInfo::setMemberCnt(int members) {
  memberCnt = members;
  // A count of 0 means the number is unknown, and the targets read from the mission table stay in
  // force.
  if (members >= 1) lv = rules::missionTargets(no, members);
}

bool FrMissionInfo::isRunning() const {
  return m_kelpmoor->userManager->getServerTimeSecs() < static_cast<double>(endTime);
}

bool FrMissionInfo::isOver() const {
  // With endTime 1000, isRunning turns false at 1000 but this turns true at 1001. In the second
  // between, a mission is neither running nor over.
  return m_kelpmoor->userManager->getServerTimeSecs() >= static_cast<double>(endTime + 1);
}

bool FrMissionManager::Init() {
  pugi::xml_document document;
  if (!document.load_string(QtUtil::getStringFromFile("info/quest/mission_fr.xml").c_str())) return false;
  // Cleared only after the table has loaded, so a broken file leaves the earlier list as it was.
  m_missions.clear();
  nextMissionNo = NONE;
  for (const pugi::xml_node& node : document.child("missionList").children("mission")) {
    auto* mission = engine::make<FrMissionInfo>();
    mission->no = node.attribute("no").as_int();
    mission->title = node.attribute("title").value();
    mission->title2 = node.attribute("title2").value();
    // The targets come from the attributes lv_0, lv_1 and so on; as_int gives 0 for one that is
    // absent.
    for (std::size_t i = 0; i < mission->lv.size(); ++i) {
      mission->lv[i] = node.attribute(("lv_" + std::to_string(i)).c_str()).as_int();
    }
    m_missions.emplace_back(mission);
  }
  return true;
}

FrMissionInfo* FrMissionManager::getMissionInfo(int no) const {
  // The number is used as an index, so the table must list its missions in order of "no", starting
  // at 0. Numbers outside the list give null.
  return no >= 0 && no < static_cast<int>(m_missions.size()) ? m_missions[no].get() : nullptr;
}

FrMissionInfo* FrMissionManager::getLatestMission() const {
  if (FrMissionInfo* running = getCurrentMission()) return running;
  // With no mission running, the one with the latest end wins. Before any run is known the ends
  // are all 0 and the first mission is returned; null comes back only for an empty list.
  const auto latest = std::max_element(m_missions.begin(), m_missions.end(),
                                       [](const auto& a, const auto& b) { return a->endTime < b->endTime; });
  return latest != m_missions.end() ? latest->get() : nullptr;
}

FrMissionInfo* FrMissionManager::getCurrentMission() const {
  const auto running = std::find_if(m_missions.begin(), m_missions.end(),
                                    [](const auto& mission) { return mission->isRunning(); });
  return running != m_missions.end() ? running->get() : nullptr;
}

bool FrMissionManager::checkMission(int no) const {
  const FrMissionInfo* running = getCurrentMission();
  return running && running->no == no;
}

// --- Requests ---

Request* FrMissionManager::getMissionList() {
  return sendPlain(MISSIONS, fromMember());
}

Request* FrMissionManager::getMissionDetailList(int frMissionId) {
  // The parser appends to userList, so the members of the mission looked at before must go first.
  userList.clear();
  return sendPlain(PARTICIPANTS, fromMember().add("frMissionId", frMissionId));
}

Request* FrMissionManager::startMission(int missionNo, int missionTime) {
  return sendPlain(START, fromMember().add("missionNo", missionNo).add("missionTime", missionTime));
}

Request* FrMissionManager::reward(int runId) {
  // The id here is that of the run, not the mission's number, which stays the same from run to
  // run.
  return sendPlain(REWARD, fromMember().add("missionId", runId).challenge(Action::CLAIM_CLUB_MISSION));
}

Request* FrMissionManager::missionSetting(bool autoStart) {
  return sendPlain(AUTO_START, fromMember().add("autoStart", autoStart ? 1 : 0));
}

Request* FrMissionManager::warSetting(bool autoStart) {
  return sendPlain(AUTO_START_WAR, fromMember().add("autoStart", autoStart ? 1 : 0));
}

// --- Answers ---

bool FrMissionManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // A result other than 0 is a refusal and its body is not read. The exception is a start that
  // found a mission running already: its answer describes that run, so it is read like a success.
  if (m_result != 0 && !(opCode == START && m_result == rules::MISSION_RUNS)) return false;
  switch (opCode) {
    case START:
      xml::read(body, "missionId", missionId);
      xml::read(body, "memberCnt", memberCnt);
      xml::read(body, "creTime", creTime);
      xml::read(body, "endTime", endTime);
      break;
    case MISSIONS:
      xml::read(body, "nextMissionNo", nextMissionNo);
      return parseFrMissionList(body);
    case AUTO_START_WAR:
      return parseFrMissionList(body);
    case PARTICIPANTS:
      xml::read(body, "joinCnt", joinCnt);
      parseFrMissionDetailList(body);
      break;
  }
  return true;
}

// Updates the missions in place; those without a row keep what they had. An unknown mission number
// fails the answer, but rows before it have been applied by then.
bool FrMissionManager::parseFrMissionList(const pugi::xml_node& body) {
  bool isLatest = true;  // the first row is the run that began last
  for (const pugi::xml_node& row : body.child("frMissionList").children("frMissionInfo")) {
    FrMissionInfo* mission = getMissionInfo(row.child("missionNo").text().as_int());
    if (!mission) return false;
    xml::read(row, "missionId", mission->missionId);
    xml::read(row, "score", mission->score);
    xml::read(row, "creTime", mission->creTime);
    xml::read(row, "endTime", mission->endTime);
    xml::read(row, "inMission", mission->inMission);
    xml::read(row, "myScore", mission->myScore);
    xml::read(row, "reward", mission->reward);
    xml::read(row, "rank", mission->rank);
    xml::read(row, "joinCnt", mission->joinCnt);
    // An absent count reads as 0, which leaves the targets alone.
    mission->setMemberCnt(row.child("memberCnt").text().as_int());
    if (isLatest) {
      // After the last mission comes the first again: with 10 missions, number 9 is followed by (9
      // + 1) % 10 = 0. The list can't be empty here, since the row's mission was found in it.
      const int following = (mission->no + 1) % static_cast<int>(m_missions.size());
      // Replaces the value read from the answer itself, which therefore stands only when the list
      // has no rows.
      nextMissionNo = mission->isRunning() ? NONE : following;
    }
    isLatest = false;
  }
  return true;
}

void FrMissionManager::parseFrMissionDetailList(const pugi::xml_node& body) {
  for (const pugi::xml_node& row : body.child("frUserList").children("frUser")) {
    const auto& member = userList.emplace_back(engine::make<FrUserInfo>());
    member->read(row);
    // The member's place in userList, counted from 0: the first one added makes the size 1 and
    // gets index 0.
    member->index = static_cast<int>(userList.size()) - 1;
  }
}
