/*
 * Builds the requests about clubs, their notes and sales missions, and stores the answers in
 * public fields for the screens. A request method returns its Request for the caller to wait on,
 * and readAnswer later picks the reader by op code. Some requests leave a value behind that their
 * answer depends on, such as m_firstMailId, m_reqWarId or the club being founded in frInfo, so a
 * second one sent before the first is answered would change where that answer goes. Apart from
 * this, checkUpdate counts frames and reports the restaurant's sales.
 */
#include "franchise/FrManager.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "engine/system/Log.h"
#include "franchise/FrMissionManager.h"
#include "franchise/FrWar.h"
#include "franchise/OpenClub.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "shop/BubblePopup.h"
#include "shop/Restaurant.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

namespace {

// The same number goes out with the request and selects the case in readAnswer. A code without a
// case there stores nothing from its answer, which counts as read as soon as the result is 0.
enum OpCode {
  UPDATE = 7002,
  FOUND = 7003,
  SEARCH = 7011,
  CLUB = 7012,
  RANKING = 7013,
  JOIN = 7021,
  LEAVE = 7022,
  ANSWER_REQUEST = 7023,
  REMOVE_MEMBER = 7024,
  REQUESTS = 7026,
  ROLE = 7028,
  WRITE_NOTE = 7029,
  NOTES = 7030,
  DELETE_CHAT = 7035,
  DELETE_NOTE = 7036,
  CHANGE_ROLE = 7037,
  RENAME = 7038,
  WAR = 7045,
  START_WAR = 7046,
  REWARD_WAR = 7047,
  PAST_WARS = 7048,
  LEVEL_UP = 7049,
};

// This makes 20 frames a second; at another frame rate the reports of sales would come sooner or
// later than the minutes they are meant for.
constexpr int FRAMES_A_MINUTE = 1200;

FrInfo& ownClub() {
  return *m_kelpmoor->userManager->frInfo;
}

const FrWarInfo& currentWar() {
  return *m_kelpmoor->userManager->frWarInfo;
}

RequestFields fromPlayer() {
  return RequestFields(2).user().cdata("nickname", player().nickName);
}

RequestFields fromMember() {
  return fromPlayer().add("frId", ownClub().frId);
}

// The fields that follow stand a tab further in.
RequestFields fromMemberIndented() {
  return RequestFields(3).user().cdata("nickname", player().nickName).add("frId", ownClub().frId);
}

RequestFields aboutMember(int friendId, const std::string& friendNickname) {
  return fromMemberIndented().add("friendId", friendId).cdata("friendNickname", friendNickname);
}

// Returns the reference it was given, so the fields must be a variable of the caller that lives
// until they are sent.
RequestFields& addClub(RequestFields& fields, const FrManager::Club& club) {
  return fields.cdata("greeting", club.greeting)
      .add("minLevel", club.minLevel)
      .add("maxCnt", club.maxCnt)
      .add("iconBg", club.iconBg)
      .add("icon", club.icon)
      .add("joinType", club.joinType);
}

// Read is a pointer to the record's member function that takes a row. New records go behind those
// already in the list, which is what lets notes arrive page by page.
template <class Record, class Read>
void addRows(FrManager::List<Record>& list, const pugi::xml_node& rows, const char* name, Read read) {
  for (const pugi::xml_node& row : rows.children(name)) {
    const auto& record = list.emplace_back(engine::make<Record>());
    (*record.*read)(row);
    // The index is the place in the whole list, not in this answer: with 20 records already there,
    // the first new one gets 20. For record types without the field, this line isn't compiled.
    if constexpr (requires { record->index; }) record->index = static_cast<int>(list.size()) - 1;
  }
}

template <class Record, class Read>
void readRows(FrManager::List<Record>& list, const pugi::xml_node& rows, const char* name, Read read) {
  list.clear();
  addRows(list, rows, name, read);
}

}  // namespace

// Afterwards frInfo is null while warInfo is an empty record, so frInfo has to be checked before
// use. Reports that stopped after a refusal are allowed again, and their interval starts from 0.
void FrManager::Init() {
  frInfo = nullptr;
  userList.clear();
  requestList.clear();
  frList.clear();
  rankingList.clear();
  mailList.clear();
  warList.clear();
  warInfo = engine::make<FrWarInfo>();
  m_warInterval = 0;
  m_isEnabled = true;
}

// --- Finding a club ---

Request* FrManager::getFrList(const std::string& search) {
  RequestFields fields = RequestFields(3).user().cdata("nickname", player().nickName);
  if (!search.empty()) fields.cdata("search", search);
  return sendPlain(SEARCH, fields);
}

Request* FrManager::getFrRankingList(int type) {
  return sendPlain(RANKING, RequestFields(3).user().cdata("nickname", player().nickName).add("type", type));
}

Request* FrManager::getFrInfo(int frId) {
  return sendPlain(CLUB, fromPlayer().indent(3).add("frId", frId));
}

Request* FrManager::joinFranchise(int frId, const std::string& frName) {
  return sendPlain(
      JOIN,
      RequestFields(3).user().cdata("nickname", player().nickName).add("frId", frId).cdata("frName", frName));
}

Request* FrManager::leaveFranchise() {
  return sendPlain(LEAVE, RequestFields(3).user().cdata("nickname", player().nickName));
}

// --- Leading one ---

Request* FrManager::createFranchise(const std::string& frName, const Club& club) {
  // From the answer only the id and the first chat id are read, so what the player chose is kept
  // here until readAnswer copies it into their own club. It takes the place of the club that was
  // looked at.
  frInfo = engine::make<FrInfo>();
  frInfo->name = frName;
  frInfo->greeting = club.greeting;
  frInfo->minLevel = club.minLevel;
  frInfo->iconBg = club.iconBg;
  frInfo->icon = club.icon;
  frInfo->joinType = club.joinType;
  frInfo->maxCnt = club.maxCnt;
  RequestFields fields = fromPlayer().cdata("frName", frName);
  return sendPlain(FOUND, addClub(fields, club));
}

Request* FrManager::updateFranchise(const Club& club) {
  RequestFields fields = fromMember();
  return sendPlain(UPDATE, addClub(fields, club));
}

Request* FrManager::changeName(const std::string& frName) {
  return sendPlain(RENAME, fromMember().cdata("frName", frName));
}

Request* FrManager::levelUp(int giftcard) {
  return sendPlain(LEVEL_UP, fromMemberIndented().add("giftcard", giftcard));
}

Request* FrManager::getRequestList() {
  return sendPlain(REQUESTS, fromMemberIndented());
}

Request* FrManager::acceptFranchise(const FrUserInfo& applicant, bool confirm) {
  return sendPlain(ANSWER_REQUEST, fromMemberIndented()
                                       .cdata("frName", ownClub().name)
                                       .add("friendId", applicant.userId)
                                       .cdata("friendNickname", applicant.nickName)
                                       .add("confirm", confirm ? 1 : 0));
}

Request* FrManager::changeRole(int friendId, const std::string& friendNickname, int role) {
  return sendPlain(CHANGE_ROLE, aboutMember(friendId, friendNickname).add("promote", role));
}

Request* FrManager::kickout(int friendId, const std::string& friendNickname) {
  return sendPlain(REMOVE_MEMBER, aboutMember(friendId, friendNickname));
}

Request* FrManager::getRole(int friendId) {
  // Set back before asking, so that the role of the member asked about earlier isn't taken for
  // this one's.
  memberRole = CEO;
  return sendPlain(ROLE, fromMemberIndented().add("friendId", friendId));
}

// A member who isn't in the list is passed over, so this can be called for a list that was never
// loaded.
void FrManager::changeMember(List<FrUserInfo>& members, int userId, int role) {
  const auto changed = std::ranges::find(members, userId, [](const auto& one) { return one->userId; });
  if (changed == members.end()) return;
  if (role != LEFT) {
    (*changed)->role = role;
    return;
  }
  members.erase(changed);
  // Closes the gap in the numbering: once index 1 is removed from 0, 1, 2, the last record becomes
  // 1.
  for (std::size_t i = 0; i < members.size(); ++i) members[i]->index = static_cast<int>(i);
}

void FrManager::memberChanged(int userId, const std::string& nickname, int role) {
  changeMember(userList, userId, role);
  if (role != CEO) return;
  // There is one CEO at a time, so the player who handed the place over steps down to CO_CEO in
  // the list and in the club records.
  changeMember(userList, player().userId, CO_CEO);
  // The club that is looked at and the player's own are separate records and both have to follow.
  // The first may be missing or be another club, which is skipped.
  for (FrInfo* club : {frInfo.get(), &ownClub()}) {
    if (!club || club->frId != ownClub().frId) continue;
    club->role = CO_CEO;
    club->ceoId = userId;
    club->ceoNickname = nickname;
  }
}

void FrManager::clubLeft() {
  // The pages close first, while the records they show are still in place. The fresh FrInfo then
  // has frId 0, which is how the rest of the code knows a player without a club.
  closeClub();
  UserManager& users = *m_kelpmoor->userManager;
  users.frInfo = engine::make<FrInfo>();
  users.frWarInfo = engine::make<FrWarInfo>();
  Init();
  m_kelpmoor->frMissionManager->Init();
}

// --- Notes and chat ---

Request* FrManager::getMailList(int firstMailId) {
  // Kept for the answer, which doesn't say whether its notes start the list or continue it. As
  // mailPageCnt is cleared here, it stays 0 if the answer fails.
  m_firstMailId = firstMailId;
  mailPageCnt = 0;
  return sendPlain(NOTES,
                   fromMember().add("lastMailId", ownClub().lastMailId).add("firstMailId", firstMailId));
}

Request* FrManager::sendMail(const std::string& message, int mailId) {
  return sendPlain(WRITE_NOTE,
                   fromMember().add("role", ownClub().role).add("mailId", mailId).cdata("message", message));
}

Request* FrManager::deleteMail(int mailId) {
  return sendPlain(DELETE_NOTE, fromMember().add("role", ownClub().role).add("mailId", mailId));
}

Request* FrManager::deleteChat(std::int64_t chatId) {
  return sendPlain(DELETE_CHAT, fromMember().add("chatId", chatId));
}

// --- Sales missions ---

Request* FrManager::getWarInfo(int warId, bool detail) {
  warStartTime = 0;
  // Tells readWar where the answer belongs: 0 for the player's current mission, another id for a
  // past one.
  m_reqWarId = warId;
  return sendPlain(WAR, fromMemberIndented().add("warId", warId).add("detail", detail ? 1 : 0));
}

Request* FrManager::getWarList() {
  return sendPlain(PAST_WARS, fromMemberIndented());
}

Request* FrManager::startWar(int missionTime) {
  // A mission that was just started is the current one, so its answer must go into the player's
  // own record, even if a past one was asked for before.
  m_reqWarId = 0;
  return sendPlain(START_WAR, fromMemberIndented().add("missionTime", missionTime));
}

Request* FrManager::rewardWar(int warId, int gold, int cash, int diamond) {
  return sendPlain(
      REWARD_WAR,
      fromMemberIndented().add("warId", warId).add("gold", gold).add("cash", cash).add("diamond", diamond));
}

// A player who joined the club after the start takes no part: with a start at 1000, joining at
// 1000 still counts and 1001 doesn't. The end is exclusive. The category is checked before it is
// used as an index into foodId, so that test must stay ahead of the last one.
bool FrManager::checkWarFood(int category, int foodId) const {
  const FrWarInfo& war = currentWar();
  return war.warId >= 1 && war.joinTime <= war.startTime && category >= 0 && category < WAR_DISHES &&
         m_kelpmoor->userManager->getServerTimeSecs() < static_cast<double>(war.endTime) &&
         war.foodId[category] == foodId;
}

// --- Reports of sales ---

bool FrManager::isPlayerBusy() const {
  // The window of the sales mission wants to see what is sold.
  const bool isReading = m_kelpmoor->isBackKeyObject() && !openedPopup<FrWar>();
  return ownRestaurant()->isBusy() || isReading || openedPopup<BubblePopup>() ||
         m_kelpmoor->isSpinnerEnabled();
}

int FrManager::getFoodCntSum() const {
  int sum = 0;
  for (int line = 0; line < WAR_DISHES; ++line) {
    const int id = currentWar().foodId[line];
    // An id outside the line's recipes adds nothing and never reaches getSoldOf.
    if (id >= 0 && id < RECIPES_PER_LINE) sum += player().getSoldOf(line, id);
  }
  return sum;
}

// Meant to be called each frame. Frames in which the player is busy, the lock check fails or
// reports are stopped return before the count, so the interval measures undisturbed play only.
void FrManager::checkUpdate() {
  if (!m_isEnabled || !m_kelpmoor->checkLock() || isPlayerBusy()) return;
  ++m_warInterval;
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  const FrWarInfo& war = currentWar();
  const bool sellsForClub = ownClub().frId >= 1 && now > static_cast<double>(war.startTime) &&
                            now < static_cast<double>(war.endTime) && getFoodCntSum() > 0;
  // The limit is chosen anew each frame, 1200 or 3600. If 1500 frames have passed without a dish
  // for the mission, the first one sold makes the report due at once.
  if (m_warInterval < (sellsForClub ? FRAMES_A_MINUTE : 3 * FRAMES_A_MINUTE)) return;
  // Reset before it is known whether there is a report to send; without one, the next try also
  // waits a whole interval.
  m_warInterval = 0;
  if (Request* report = m_kelpmoor->reportEarnings(SaveReason::IN_PLAY)) {
    m_kelpmoor->m_bLock = true;
    askServer(report, this, &FrManager::onUpdateShopCompleted, Wait::UNNOTICED);
  }
}

void FrManager::onUpdateShopCompleted(const Request& answered) {
  engine::trace("yoskakelpmoor2: FrManager:onUpdateShopCompleted. result:%d", answered.isGranted());
  // After a refused report checkUpdate returns at its first test, until Init allows reports again.
  m_isEnabled = answered.isGranted();
  m_kelpmoor->onUpdateShopCompleted(answered);
}

// --- Answers ---

bool FrManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // With a failed result nothing is stored, and the lists keep what the last good answer brought.
  if (m_result != 0) return false;
  switch (opCode) {
    case FOUND:
      // It can be led at once, also when its page doesn't come.
      if (frInfo) {
        frInfo->role = CEO;
        frInfo->copy(&ownClub());
      }
      // Must follow the copy, which brings the frId of the record made before the server had given
      // one.
      xml::read(body, "frId", ownClub().frId);
      xml::read(body, "frFirstChatId", ownClub().firstChatId);
      break;
    case SEARCH:
      readRows(frList, body.child("frList"), "frInfo", &FrInfo::readListed);
      break;
    case RANKING:
      readRows(rankingList, body.child("frList"), "frInfo", &FrInfo::readListed);
      break;
    case CLUB:
      // A new record instead of the old one filled again, so that a field this answer lacks can't
      // keep the previous club's value.
      frInfo = engine::make<FrInfo>();
      frInfo->read(body);
      readRows(userList, body.child("frUserList"), "frUser", &FrUserInfo::read);
      // Replaces the count read from the answer, so that it agrees with the rows of the list.
      frInfo->memberCnt = static_cast<int>(userList.size());
      break;
    case JOIN:
      // The window that asked may have been closed, and the club that was looked at with it.
      if (!frInfo) frInfo = engine::make<FrInfo>();
      xml::read(body, "frStatus", frInfo->frStatus);
      // With any other status the player isn't in the club yet, and their own record must not
      // change.
      if (frInfo->frStatus == 1) xml::read(body, "frFirstChatId", ownClub().firstChatId);
      break;
    case REQUESTS:
      readRows(requestList, body.child("frUserList"), "frUser", &FrUserInfo::read);
      break;
    case ROLE:
      xml::read(body, "role", memberRole);
      break;
    case NOTES: {
      if (m_firstMailId == 0) mailList.clear();
      const std::size_t before = mailList.size();
      addRows(mailList, body.child("mailList"), "mail", &FrMailInfo::read);
      // Counts this page alone: 20 notes before and 35 after give 15.
      mailPageCnt = static_cast<int>(mailList.size() - before);
      break;
    }
    case WAR:
    case START_WAR:
      return readWar(body);
    case PAST_WARS:
      readRows(warList, body.child("warList"), "warInfo", &FrWarSummaryInfo::read);
      break;
  }
  return true;
}

bool FrManager::readWar(const pugi::xml_node& body) {
  xml::read(body, "startTime", warStartTime);
  UserManager& users = *m_kelpmoor->userManager;
  // Keeping the two apart lets the player look at a past mission without changing the record by
  // which checkWarFood and the reports of sales go.
  return users.parseWarInfo(body.child("warInfo"), m_reqWarId != 0 ? warInfo : users.frWarInfo);
}
