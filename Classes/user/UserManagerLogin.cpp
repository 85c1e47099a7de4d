/*
 * Registers players, logs them in and reads the server's answers into the game's state. An answer
 * enters through readAnswer, which picks the reader by operation code; for a login, parseLogin
 * checks the signatures first and then lets readPlayer spread the values over the player, the
 * club, the options and the tutorial. login has to come before that, as it clears old values and
 * notes the sending time from which readPlayer corrects the clock. The session stored at login is
 * what getWeeklyRank and parseGetDuration work with later. The club's war is read and timed here
 * as well.
 */
#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "cipher/Signature.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "event/EventManager2.h"
#include "franchise/FrInfo.h"
#include "franchise/FrManager.h"
#include "franchise/FrMissionManager.h"
#include "franchise/FrWarInfo.h"
#include "network/Messages.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "rules/Friends.h"
#include "social/FriendManager.h"
#include "tutorial/TutorialManager.h"
#include "user/SeasonalSets.h"
#include "user/UserInfoFields.h"
#include "user/UserManager.h"

using xml::read;
using xml::textOf;

namespace {

enum OpCode { REGISTER = 1002, LOGIN = 1075, WEEKLY_RANK = 2015, EXPORT_ACCOUNT = 11049 };

// The order is part of the protocol: parseLogin joins the texts in this order for the checksum and
// stores each under the same index in ShopTexts. Moving a name makes the check fail. A list
// shorter than LOGIN_TEXTS would end in null pointers.
constexpr std::array<const char*, LOGIN_TEXTS> SHOP_TEXT_NAMES{
    "decoInfo",      "foodInfo",        "foodBaseInfo",         "socialFoodInfo",
    "truckFoodInfo", "cookingInfo",     "socialCookingInfo",    "truckCookingInfo",
    "storageInfo",   "foodStorageInfo", "foodstuffStorageInfo", "serverInfo",
    "chefInfo",      "cashierInfo",     "upgradeInfo",          "petInfo",
    "whaleInfo"};

void readClub(const pugi::xml_node& player, FrInfo& club) {
  // Without a club id the player belongs to no club. Then at most a pending join request is taken
  // over, and the rest of the club's record stays untouched.
  if (textOf(player, "frId").empty()) {
    if (!textOf(player, "frJoinRequest").empty()) read(player, "frJoinRequest", club.joinRequest);
    return;
  }
  club.read(player);
}

// Fills the mission's entry in the manager in place. It needs both a club and a running mission,
// and a number that the manager does not know is passed over.
void readClubMission(const pugi::xml_node& player) {
  if (textOf(player, "frId").empty() || textOf(player, "frMissionId").empty()) return;
  FrMissionInfo* mission =
      m_kelpmoor->frMissionManager->getMissionInfo(player.child("frMissionNo").text().as_int());
  if (!mission) return;
  read(player, "frMissionId", mission->missionId);
  read(player, "frMissionNo", mission->no);
  read(player, "frMissionMemberCnt", mission->memberCnt);
  read(player, "frMissionScore", mission->score);
  mission->creTime = player.child("frMissionCreTime").text().as_llong();
  mission->endTime = player.child("frMissionEndTime").text().as_llong();
  read(player, "frInMission", mission->inMission);
}

void readSwitches(const pugi::xml_node& player, Option& option) {
  read(player, "noti", option.noti);
  read(player, "foodNoti", option.foodNoti);
  read(player, "socialNoti", option.socialNoti);
  read(player, "etcNoti", option.etcNoti);
  read(player, "foodtableAlert", option.foodtableAlert);
  read(player, "friendRequest", option.friendRequest);
  const int lang = player.child("lang").text().as_int();
  // -1 stands for no choice and keeps the language in use.
  if (lang != -1) option.chooseLanguage(lang);
}

// Without an order the dishes of the last one don't count.
void readBikeOrder(const pugi::xml_node& player, UserInfo& user) {
  const int where = player.child("bikeWhere").text().as_int();
  // A negative place means that there is no order. The -1 and the empty lists that login has set
  // then remain.
  if (where < 0) return;
  user.bikeWhere = where;
  for (std::size_t i = 0; i < user.bikeChefId.size(); ++i) {
    // The element names count from 1 and the arrays from 0: index 0 is read from bikeChefId1,
    // bikeFoodId1 and bikeFoodCnt1.
    const std::string number = std::to_string(i + 1);
    read(player, ("bikeChefId" + number).c_str(), user.bikeChefId[i]);
    read(player, ("bikeFoodId" + number).c_str(), user.bikeFoodId[i]);
    read(player, ("bikeFoodCnt" + number).c_str(), user.bikeFoodCnt[i]);
  }
}

}  // namespace

Request* UserManager::login() {
  // The missions must be ready before the answer comes, since readClubMission looks them up. On
  // failure the player sees a message, nothing has been reset or sent, and the caller gets a null
  // pointer.
  if (!m_kelpmoor->frMissionManager->Init()) {
    m_kelpmoor->showError(engine::host().runningScene(), POPUP_CONFIRM,
                          tr("프랜차이즈 미션 정보에 오류가 있습니다.",
                             "There is an error in the franchise mission information."),
                          -1);
    return nullptr;
  }
  UserInfo& user = *userInfo;
  // Clears what an earlier login in the same run may have left. Earnings and spendings not yet
  // reported are dropped here as well, so they have to be sent before logging in again.
  user.greeting.clear();
  user.bikeWhere = -1;
  user.bikeChefId = user.bikeFoodId = user.bikeFoodCnt = {};
  user.freeGacha = user.loginCnt = 0;
  user.cashierGold = {};
  user.facebookId.clear();
  user.kakaoId.clear();
  user.appleId.clear();
  user.googleId.clear();
  for (int source = 0; source < EARN_SOURCES; ++source) user.resetEarnGold(source);
  user.setEarnExp(0);
  user.setBuyGold(0);
  user.setSellGold(0);
  user.setBuyCash(0);
  user.setUpdateCnt(0);

  const QtUtil& util = *m_kelpmoor->qtUtil;
  const std::string token = util.getDeviceToken();
  RequestFields device(2);
  device.add("userId", user.userId)
      .add("cc", util.getCountryCode())
      .add("sdk", util.getSdk())
      .add("model", util.getModel());
  // One of the two fields is always sent: the token or, if there is none, the reason why it is
  // missing.
  device.add(token.empty() ? "error" : "deviceToken", token.empty() ? util.getError() : token);
  if (const std::string adsId = util.getAdsId(); !adsId.empty()) device.add("adsId", adsId);

  // Kept as a whole number, both for the request's timeStamp and for readPlayer, which measures
  // from it how long the login took.
  m_loginSent = static_cast<double>(static_cast<std::int64_t>(engine::host().clock().now()));
  // The device's fields are wrapped in an xmlData element and encoded as one Base64 text, which
  // travels as the single value userInfo.
  const std::string block = writeEleName("xmlData", 1, 0) + device.text() + writeEleName("xmlData", 1, 1);
  return sendPlain(
      LOGIN, RequestFields(2).add("userInfo", cipher::base64_encode(block)).add("timeStamp", m_loginSent),
      m_kelpmoor->option->server, Order::LOGIN);
}

Request* UserManager::registerUser(const std::string& facebookId, const std::string& kakaoId,
                                   const std::string& appleId, const std::string& googleId,
                                   const std::string& playerId) {
  const QtUtil& util = *m_kelpmoor->qtUtil;
  // These two must be stored before getRegisterInfo runs, because it takes them from the player's
  // record.
  userInfo->sdk = util.getSdk();
  userInfo->model = util.getModel();
  RequestFields body(2);
  body.elements(getRegisterInfo(facebookId, kakaoId, appleId, googleId, playerId)).add("register", 1);
  // Both are optional. Unlike login, this sends no error text in place of a missing token.
  if (const std::string adsId = util.getAdsId(); !adsId.empty()) body.add("adsId", adsId);
  if (const std::string token = util.getDeviceToken(); !token.empty()) body.add("deviceToken", token);
  return sendPlain(REGISTER, body);
}

// Returns two elements as text: the registration data, wrapped and encoded in Base64, and a
// checksum of them. registerUser puts both into its request unchanged.
std::string UserManager::getRegisterInfo(const std::string& facebookId, const std::string& kakaoId,
                                         const std::string& appleId, const std::string& googleId,
                                         const std::string& playerId) const {
  RequestFields fields;
  fields.cdata("nickName", userInfo->nickName).add("shopNumber", userInfo->shopNumber);
  fields.add("facebookId", facebookId)
      .add("kakaoId", kakaoId)
      .add("appleId", appleId)
      .add("googleId", googleId);
  fields.add("playerId", playerId).add("sdk", userInfo->sdk).add("model", userInfo->model);
  // The checksum is taken of the Base64 text, not of the XML inside. Encoding the block again or
  // reformatting it after this point would make the two disagree.
  const std::string block = cipher::base64_encode(writeEleName("registerInfo", 2, 0) + fields.text() +
                                                  writeEleName("registerInfo", 2, 1));
  // There is no session yet.
  return RequestFields(2)
      .add("registerInfo", block)
      .add("encCrc", cipher::getEncCrc(block, m_kelpmoor->qtUtil->defaultKey()))
      .text();
}

Request* UserManager::getWeeklyRank() {
  return sendPlain(
      WEEKLY_RANK,
      RequestFields(2).add("userId", userInfo->userId).indent(3).add("sessionId", userInfo->sessionId));
}

// Returns whether the answer was accepted. m_result has to hold the result of this answer already;
// any value but 0 refuses it before the body is read.
bool UserManager::readAnswer(int opCode, const pugi::xml_node& body) {
  switch (opCode) {
    case REGISTER:
      return m_result == 0 && parseRegister(body);
    case LOGIN:
      return m_result == 0 && parseLogin(body);
    case WEEKLY_RANK:
      if (m_result != 0) return false;
      // The value goes into the first entry, so the list must not be empty.
      read(body, "weeklyRank", m_kelpmoor->friendManager->weeklyRank.front());
      return true;
    case EXPORT_ACCOUNT:
      if (m_result != 0) return false;
      read(body, "accountCode", userInfo->accountCode);
      read(body, "accountCodeEndTime", userInfo->accountCodeEndTime);
      return true;
    // Other operations carry nothing to read here, and a result of 0 is enough.
    default:
      return m_result == 0;
  }
}

// Opens the block with the default key, as getRegisterInfo does for the request. It yields just
// the new user id; the session comes with the login that follows.
bool UserManager::parseRegister(const pugi::xml_node& body) {
  pugi::xml_document document;
  if (!openBlock(body, "registerInfo", m_kelpmoor->qtUtil->defaultKey(), document)) return false;
  read(document.child("registerInfo"), "userId", userInfo->userId);
  return true;
}

bool UserManager::parseLogin(const pugi::xml_node& body) {
  // Kept in its encoded form, because the checksum below is taken of the Base64 text and not of
  // the decoded XML.
  const std::string block = textOf(body, "userInfo");
  pugi::xml_document document;
  if (!document.load_string(cipher::base64_decode(block).c_str())) return fail(MSG_PARSE_ERROR);
  const pugi::xml_node player = document.child("userInfo");

  // The block is signed with the session that it opens. Nothing of an altered answer is taken.
  const std::string session = textOf(player, "sessionId");
  // The texts are gathered in a local first, so shopTexts keeps its old content if a check fails.
  ShopTexts texts;
  std::string joined;
  // Stores each text and appends it in the same step. No separator goes between them: "ab" and "c"
  // are checked as "abc".
  for (std::size_t i = 0; i < SHOP_TEXT_NAMES.size(); ++i)
    joined += texts[i] = textOf(body, SHOP_TEXT_NAMES[i]);
  // Two checksums guard the answer, one for the player's block and one for the joined shop texts.
  // Both use the session as key, so an answer without a session is refused at once.
  if (session.empty() || !cipher::checkEncCrc(textOf(body, "encCrc"), cipher::getCrc32(block), session) ||
      !cipher::checkEncCrc(textOf(body, "shopInfoCRC2"), cipher::getCrc32(joined), session)) {
    return fail(MSG_INTEGRITY_ERROR, -1);
  }

  // From here on state changes, which is why this comes after the last point of failure.
  shopTexts = std::move(texts);
  readPlayer(player);
  read(body, "helpUrl", userInfo->helpUrl);
  read(body, "helpUrl2", userInfo->helpUrl2);
  return true;
}

bool UserManager::parseGetDuration(const pugi::xml_node& body) {
  // The block is opened with the session, so this works only after a login has stored one.
  if (userInfo->sessionId.empty()) return fail(MSG_INTEGRITY_ERROR, -1);
  pugi::xml_document document;
  if (!openBlock(body, "userInfo", userInfo->sessionId, document)) return false;
  read(document.child("userInfo"), "duration", userInfo->duration);
  return true;
}

// Called by parseLogin once the checks have passed. The general fields are read first because the
// later steps correct or copy them.
void UserManager::readPlayer(const pugi::xml_node& player) {
  UserInfo& user = *userInfo;
  // The lambda is generic so that read can choose its conversion by the type of each field. The
  // field's name doubles as the name of its element.
  visitFields(user, [&player](const std::string& name, auto& field) { read(player, name.c_str(), field); });
  read(player, "sessionId", user.sessionId);

  readClub(player, *frInfo);
  readClubMission(player);
  readSwitches(player, *m_kelpmoor->option);
  m_kelpmoor->eventManager2->parseEventList(player);
  readSeasonalRecipes(player, user.eventFood);
  readBikeOrder(player, user);
  user.cutTexts();
  user.useLogoWithoutPhoto();
  // Taken after the logo step above, so that it holds the logo as that step leaves it.
  user.savedLogo = {user.iconBg, user.icon};
  read(player, "skinInfo", skinInfo);
  read(player, "contentsVersion", contentsVersion);
  read(player, "tutorial", m_kelpmoor->tutorialManager->step);

  user.vipLevelPopup = player.child("vipLevelPopup").text().as_int();
  user.savedStorageIndex[0] = user.storageIndex[0];
  // -1 means that no layout was chosen for visiting friends, and the one in use takes its place:
  // with storageIndex[0] at 2, friendStorage[0] becomes 2.
  if (user.friendStorage[0] == -1) user.friendStorage[0] = user.savedStorageIndex[0];
  // Values below 1 are replaced by the defaults, so neither limit can be 0 after a login.
  if (user.videoAdCntPerDay < 1) user.videoAdCntPerDay = 10;
  if (user.videoAdCookingFinishCntPerDay < 1) user.videoAdCookingFinishCntPerDay = 3;
  // Zero or a missing element leaves the earlier number in place.
  if (const int members = player.child("warMemberCnt").text().as_int(); members > 0)
    user.warMemberCnt = members;
  // The default of -1 tells a missing element from pet 0, which is a valid id.
  if (const int pet = player.child("petId").text().as_int(-1); pet >= 0) user.petId = pet;

  const double now = engine::host().clock().now();
  // Takes the time since the login was sent off the server's figure. With a timeDiff of 100, sent
  // at 5000 and now 5003.6, the result is 96.4, cut to 96.
  user.timeDiff = static_cast<double>(
      static_cast<std::int64_t>(player.child("timeDiff").text().as_double() - (now - m_loginSent)));
  user.strayTime = getServerTimeSecs() - user.petTime;
  likeLimit = rules::likesADay(user.maxFriend);
}

// Returns false if the war does not name exactly WAR_DISHES dishes. By then the war's id, times
// and reward are already written, while the dishes, counts and members are still the old ones.
bool UserManager::parseWarInfo(const pugi::xml_node& node, FrWarInfo* record) {
  read(node, "warCnt", record->warCnt);
  read(node, "warId", record->warId);
  read(node, "startTime", record->startTime);
  read(node, "endTime", record->endTime);
  read(node, "joinTime", record->joinTime);
  read(node, "reward", record->reward);
  const std::vector<std::string> dishes = split(textOf(node, "fId"), ',');
  if (dishes.size() != WAR_DISHES) return false;
  for (std::size_t i = 0; i < dishes.size(); ++i) record->foodId[i] = std::atoi(dishes[i].c_str());
  // The totals are summed up afresh below, so they must start from zero at each reading.
  record->totalCnt = record->myCnt = {};
  record->detailList.clear();

  for (const pugi::xml_node& detail : node.child("detailList").children("detail")) {
    const std::vector<std::string> counts = split(detail.attribute("cnt").value(), ',');
    // A member whose counts do not match the dishes is left out of both the list and the totals.
    if (counts.size() != WAR_DISHES) continue;
    const auto number = [&detail](const char* name) { return detail.attribute(name).as_int(); };
    auto* member = engine::make<FrWarDetailInfo>();
    member->userId = number("uId");
    member->frId = number("frId");
    member->shopNumber = number("shopNumber");
    member->level = number("level");
    member->photo = number("photo") != 0;
    member->iconBg = number("iconBg");
    member->icon = number("icon");
    member->profile = number("profile");
    member->bestScore = number("bestScore");
    member->status = number("status");
    member->score = number("score");
    member->rank = number("rank");
    member->nickName = textOf(detail, "nickname");
    member->cutTexts();
    member->useLogoWithoutPhoto();
    for (std::size_t i = 0; i < counts.size(); ++i) {
      member->cnt[i] = std::atoi(counts[i].c_str());
      // Members with 3 and 5 of the first dish bring totalCnt[0] to 8.
      record->totalCnt[i] += member->cnt[i];
    }
    // If the player is not among the members, myCnt keeps the zeros set above.
    if (member->userId == userInfo->userId) record->myCnt = member->cnt;
    // Read before the member is added, so the index is the member's own place: 0 for the first.
    member->index = static_cast<int>(record->detailList.size());
    record->detailList.emplace_back(member);
  }
  return true;
}

// Tells whether a war is on, its last moment included, and may change the war interval on the way.
// With an endTime of 7000, it is true at 7000 and false at 7001.
bool UserManager::isWarActive() {
  constexpr int lastReport = 1200;
  const double now = getServerTimeSecs();
  const auto end = static_cast<double>(frWarInfo->endTime);
  if (frWarInfo->warId <= 0 || now > end) return false;
  // At the very end an interval under 20 is raised to 1200. Further calls at the same moment find
  // 1200 and leave it alone.
  if (now == end && m_kelpmoor->frManager->getWarInterval() < 20)
    m_kelpmoor->frManager->setWarInterval(lastReport);
  return true;
}
