/*
 * Sends the requests about friends, visits and acts, and keeps what the answers tell. Each public
 * request method builds its fields and sends them under an opcode; readAnswer later picks the
 * reader by that opcode and stores the result in the manager's members, where the screens find it.
 * Friends, neighbours and contest lists all land in friendList, so each such answer replaces the
 * one before. The acts in a restaurant mostly take their friend from friendInfo, so a visit must
 * have been answered first.
 */
#include "social/FriendManager.h"

#include <charconv>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "character/pet/PetInfo.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "rules/Friends.h"
#include "rules/Pets.h"
#include "shop/Restaurant.h"
#include "treasure/TreasureManager.h"
#include "tutorial/TutorialManager.h"
#include "user/SeasonalSets.h"
#include "user/UserManager.h"

namespace {

// An opcode links a request to its answer. Those without a case in readAnswer store nothing there
// and just count as read.
enum OpCode {
  SEARCH = 2002,
  ASK_FOR_FRIENDSHIP = 2003,
  ANSWER_REQUEST = 2004,
  REQUESTS = 2007,
  NEIGHBOURS = 2008,
  BLOCKED = 2009,
  SOCIAL_GRAPH = 2016,
  FRIENDS = 2017,
  CONTEST = 2018,
  UNBLOCK = 2019,
  VISIT = 2029,
  SOCIAL_ACT = 3010,
  REPORT_NOTE = 3022,
  LIKE_FOR_VIRORU = 3028,
};

// As 3010 counts them.
enum Act { LIKE = 1, CLEAR_PILE = 2, TAKE_TIP = 3, BUY_DISH = 4 };

// Pairs an element of the visit answer with its slot in texts. readVisited walks this table, so a
// text without a row here isn't read.
constexpr std::pair<const char*, ShopText> TEXTS[] = {
    {"decoInfo", DECO_INFO},
    {"foodInfo", FOOD_INFO},
    {"foodBaseInfo", FOOD_BASE_INFO},
    {"cookingInfo", COOKING_INFO},
    {"socialCookingInfo", SOCIAL_COOKING_INFO},
    {"serverInfo", SERVER_INFO},
    {"chefInfo", CHEF_INFO},
    {"cashierInfo", CASHIER_INFO},
    {"upgradeInfo", UPGRADE_INFO},
    {"petInfo", PET_INFO},
    {"whaleInfo", WHALE_INFO},
};

FriendManager::Friends readList(const pugi::xml_node& body) {
  FriendManager::Friends list;
  for (const pugi::xml_node& row : body.child("friendList").children("friend")) {
    const auto& read = list.emplace_back(engine::make<FriendInfo>());
    read->read(row);
    // Numbered from 0 in the order of the answer. countActs and readContests rely on that order
    // when they walk the same rows again.
    read->index = static_cast<int>(list.size()) - 1;
  }
  return list;
}

void readContestsOf(const pugi::xml_node& told, std::array<double, rules::CONTESTS>& weekly) {
  for (int i = 0; i < rules::CONTESTS; ++i) xml::read(told, rules::CONTEST_RESULTS[i], weekly[i]);
}

RequestFields aboutFriend(int friendId) {
  return RequestFields(2).add("userId", player().userId).add("friendId", friendId);
}

// How each act in a friend's restaurant begins.
RequestFields act(int friendId, const char* kind, int value) {
  return RequestFields()
      .add("sessionId", player().sessionId)
      .add("userId", player().userId)
      .add("friendId", friendId)
      .add(kind, value);
}

// Adds to the caller's own fields and returns the same object, so calls can be chained on it.
// Before the first visit there is no friendInfo, and the friend's name goes out empty.
RequestFields& addNames(RequestFields& fields) {
  const UserInfo* visited = m_kelpmoor->friendManager->friendInfo;
  return fields.add("socialExp", FriendManager::getSocialExp())
      .cdata("nickName", player().nickName)
      .cdata("friendNickName", visited ? visited->nickName : "");
}

}  // namespace

// --- Lists ---

Request* FriendManager::getFriendList() {
  return sendPlain(FRIENDS, RequestFields(2).add("userId", player().userId));
}

Request* FriendManager::getNeighborList(int floor, int category) {
  return sendPlain(
      NEIGHBOURS,
      RequestFields(2).add("userId", player().userId).add("floor", floor).add("category", category));
}

Request* FriendManager::getRankingList(int floor, int category, int previousWeek, int rank) {
  // The answer is filed by floor and week, which readContests takes from these two members. They
  // hold the values of the latest call.
  m_rankingFloor = floor;
  m_rankingWeek = previousWeek;
  return sendPlain(CONTEST, RequestFields(2)
                                .add("userId", player().userId)
                                .add("floor", floor)
                                .add("category", category)
                                .add("previousWeek", previousWeek)
                                .add("rank", rank));
}

Request* FriendManager::requestFriendList() {
  return sendPlain(REQUESTS, RequestFields(2).add("userId", player().userId));
}

Request* FriendManager::blockFriendList() {
  return sendPlain(BLOCKED, RequestFields(2).add("userId", player().userId));
}

Request* FriendManager::searchFriend(const std::string& nickName) {
  return sendPlain(SEARCH, RequestFields(2).add("userId", player().userId).cdata("nickName", nickName));
}

// --- Friendships ---

Request* FriendManager::requestFriend(int friendId) {
  RequestFields fields(2);
  fields.user().cdata("nickName", player().nickName);
  m_kelpmoor->tutorialManager->tellNext(fields, rules::ASK_FOR_FRIENDSHIP);
  const std::string id = XmlWriter::writeEleComplete("friendId", friendId, 3);
  // The server is sent a list even for a single friend, so the one id is wrapped by hand.
  return sendPlain(ASK_FOR_FRIENDSHIP,
                   fields.elements("\t\t<friendIdList>\n" + id + "\t\t</friendIdList>\n"));
}

Request* FriendManager::acceptFriend(const FriendInfo& other, bool confirm, bool block) {
  RequestFields fields(2);
  fields.user().cdata("nickname", player().nickName).add("confirm", confirm ? 1 : 0);
  // A block goes along with a refusal only: with confirm true, block is ignored.
  if (!confirm && block) fields.add("block", 1);
  return sendPlain(ANSWER_REQUEST,
                   fields.add("friendId", other.userId).cdata("friendNickname", other.nickName));
}

Request* FriendManager::unblockFriend(int friendId) {
  return sendPlain(UNBLOCK,
                   RequestFields(2).user().cdata("nickname", player().nickName).add("friendId", friendId));
}

Request* FriendManager::noteReport(int type, int noteId) {
  return sendPlain(REPORT_NOTE, RequestFields(2).user().add("type", type).add("noteId", noteId));
}

// --- Visits, and what is done there ---

Request* FriendManager::getFriendInfo(int friendId) {
  // The recipes of the last visit are dropped when the new one is asked for, not when it is
  // answered, so these three are fresh objects by the time readVisited runs.
  cookBookInfoManager = engine::make<CookBookInfoManager>();
  socialCookBookInfoManager = engine::make<SocialCookBookInfoManager>();
  truckCookBookInfoManager = engine::make<TruckCookBookInfoManager>();
  return sendPlain(VISIT, aboutFriend(friendId));
}

Request* FriendManager::getSocialInfo(int friendId) {
  // readGraph leaves days that the answer doesn't list untouched, so both sides must start from
  // zero here.
  got = given = {};
  return sendPlain(SOCIAL_GRAPH, aboutFriend(friendId));
}

Request* FriendManager::likePress(int friendId, int questId) {
  RequestFields fields = act(friendId, "type", LIKE);
  return sendSigned(SOCIAL_ACT, addNames(fields).add("questId", questId).challenge(Action::LIKE_FRIEND));
}

Request* FriendManager::likeWithCash(int friendId) {
  // A like for cash has an opcode of its own and sends its price where the other acts send their
  // type.
  RequestFields fields = act(friendId, "cash", rules::LIKE_PRICE);
  return sendSigned(LIKE_FOR_VIRORU, addNames(fields).challenge(Action::LIKE_FRIEND));
}

Request* FriendManager::treasureClear(const Reward& found) {
  // Reads friendInfo without a check, so it needs a finished visit. cashierPress and
  // socialFoodTouch need the same, while the two likes are given the id.
  RequestFields fields = act(friendInfo->userId, "type", CLEAR_PILE);
  TreasureManager::addFound(addNames(fields), found);
  return sendSigned(SOCIAL_ACT, fields);
}

Request* FriendManager::cashierPress(int cashierId, int gold, int questId) {
  // Written out instead of calling act(), because cashierId stands before type here.
  RequestFields fields = RequestFields()
                             .add("sessionId", player().sessionId)
                             .add("userId", player().userId)
                             .add("friendId", friendInfo->userId)
                             .add("cashierId", cashierId)
                             .add("type", static_cast<int>(TAKE_TIP));
  addNames(fields).indent(2).add("gold", gold).add("questId", questId).indent(3);
  return sendSigned(SOCIAL_ACT, fields.challenge(Action::TIP_FRIEND));
}

Request* FriendManager::socialFoodTouch(int foodId, int gold) {
  RequestFields fields = act(friendInfo->userId, "type", BUY_DISH);
  return sendSigned(SOCIAL_ACT, addNames(fields).indent(2).add("foodId", foodId).add("gold", gold));
}

int FriendManager::getSocialExp(int base) {
  // The level of the rabbit on the player's own floor decides, not that of the friend being
  // visited.
  return rules::socialExpOfAct(PetInfo::levelOn(ownFloor(), rules::RABBIT), base);
}

// --- Answers ---

bool FriendManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // After a failed request nothing is read, and the lists keep what the last good answer brought.
  if (m_result != 0) return false;
  switch (opCode) {
    case SEARCH:
      searchResults = readList(body);
      break;
    case REQUESTS:
      friendRequests = readList(body);
      break;
    case BLOCKED:
      blockedFriends = readList(body);
      break;
    case NEIGHBOURS:
      friendList = readList(body);
      xml::read(body, "rankingScore", player().rankingScore);
      xml::read(body, "cafeRankingScore", m_kelpmoor->cafeManager->rankingScore);
      // The hall of fame also tells the likes that have come meanwhile.
      if (body.child("likeCnt")) xml::read(body, "likeCnt", player().likeCnt);
      break;
    case FRIENDS: {
      // Absent or empty values leave the player's own counters alone.
      const auto take = [&body](const char* name, int& field) {
        if (body.child(name).first_child()) xml::read(body, name, field);
      };
      take("likePress", player().likePress);
      take("socialActCnt", player().socialActCnt);
      friendList = readList(body);
      // Has to follow readList, as it writes into the rows that were just made.
      countActs(body);
      // The helper looks at how many there are.
      player().friendCnt = static_cast<int>(friendList.size());
      break;
    }
    case CONTEST:
      readContests(body);
      break;
    case SOCIAL_GRAPH:
      readGraph(body);
      break;
    case VISIT:
      readVisited(body);
      break;
  }
  return true;
}

// Each friend offers two acts a day, and one more with a dish on the stand.
void FriendManager::countActs(const pugi::xml_node& body) {
  constexpr int always = 2;
  int row = 0;
  for (const pugi::xml_node& told : body.child("friendList").children("friend")) {
    int done = 0;
    xml::read(told, "socialCnt", done);
    // Both loops walk the same elements in the same order, so row n of the answer is
    // friendList[n].
    FriendInfo& one = *friendList[row++];
    // Whoever is in this list is a friend, whatever confirm the row itself told.
    one.confirm = FriendInfo::FRIEND;
    // With a dish on the stand and one act done, 2 + 1 - 1 leaves 2; without a dish and with both
    // done, 2 + 0 - 2 leaves 0.
    one.socialActLeft = always + one.socialFood - done;
  }
}

void FriendManager::readContests(const pugi::xml_node& body) {
  friendList = readList(body);
  int row = 0;
  for (const pugi::xml_node& told : body.child("friendList").children("friend"))
    readContestsOf(told, friendList[row++]->weekly);
  // Two slots for each floor: floor 1 with week 1 is 1 * 2 + 1 = 3, the last of the four. at()
  // throws for an index beyond them. The rank below is kept by week alone, so the floor asked for
  // last overwrites it.
  readContestsOf(body, weekly.at(m_rankingFloor * WEEKS + m_rankingWeek));
  xml::read(body, "weeklyRank", weeklyRank.at(m_rankingWeek));
}

void FriendManager::readGraph(const pugi::xml_node& body) {
  using Days = std::array<int, Graph::DAYS>;
  // Reads numbers parted by commas, today first. From "3,0,5" it takes 3, steps over the comma,
  // takes 0, then 5, and stops at the end; the other four days keep their zeros. An empty text
  // ends the loop at the first day without changing it, and numbers after the seventh are ignored.
  const auto read = [&body](const char* name, Days& days) {
    const std::string text = xml::textOf(body, name);
    const char* next = text.data();
    const char* const end = next + text.size();
    for (int& day : days) {
      next = std::from_chars(next, end, day).ptr;
      if (next == end) return;
      ++next;  // the comma
    }
  };
  read("likeGet", got.like);
  read("treasureGet", got.treasure);
  read("socialFoodGet", got.socialFood);
  read("tipsGet", got.tips);
  read("likeGive", given.like);
  read("treasureGive", given.treasure);
  read("socialFoodGive", given.socialFood);
  read("tipsGive", given.tips);
}

void FriendManager::readVisited(const pugi::xml_node& body) {
  const pugi::xml_node told = body.child("friend");
  // A new object for each visit, so that fields the answer leaves out start from their defaults
  // and not from the friend visited before.
  friendInfo = engine::make<FriendInfo>();
  friendInfo->read(told);
  readSeasonalRecipes(told, friendInfo->eventFood);
  for (const auto& [name, text] : TEXTS) xml::read(told, name, texts.at(text));
  xml::read(told, "skinInfo", skinInfo);
  // Counted from what is open in the restaurant, not from acts done as countActs does: a pile and
  // a till without a dish give 1 + 1 + 0 = 2. The like isn't part of it.
  friendInfo->socialActLeft = friendInfo->treasure + friendInfo->cashier + friendInfo->socialFood;
}
