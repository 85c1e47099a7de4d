/*
 * Keeps the missions read from a file and tells which are open, done or paid. Whether one is done
 * is worked out at each question, from the player's record or the floor; only claimed is stored.
 * Init has to run before the server's list is read, because that answer is matched to the missions
 * by their places. getOpenMissions hands out references to the same objects, so a mission that a
 * row marks as claimed drops out of the counts here.
 */
#include "mission/MissionManager.h"

#include <algorithm>
#include <iterator>
#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "character/server/ServerInfo.h"
#include "common/QtUtil.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "rules/Goals.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "tutorial/TutorialPointer.h"
#include "user/UserManager.h"

namespace {

constexpr int CLAIM = 1053;
constexpr int LIST = 1054;

constexpr int HIDDEN = 1;  // this number is never listed

// A place that nobody works at counts as untrained.
bool isTrained(const CharacterInfo* character) {
  return character && character->getUpgradeLevel() >= 1;
}

constexpr auto isGoodSeat = [](const auto& item) { return item->getSp() >= rules::REPUTATION_OF_GOOD_SEAT; };

template <class List>
bool hasAsMany(const List& list, int count) {
  return static_cast<int>(list.size()) >= count;
}

// Judges the missions that are about the floor. For most things one that fits is enough, and the
// numbers asked for are lower bounds, so having more does no harm.
bool isDoneInShop(const MissionInfo& mission, const Shop& shop) {
  using std::ranges::any_of;
  switch (mission.type) {
    case rules::MISSION_TRAINED_CHEF:
      return any_of(shop.ovenList, [](const auto& oven) { return isTrained(oven->chef); });
    case rules::MISSION_TRAINED_SERVER:
      return any_of(shop.serverList, [](const auto& server) { return isTrained(server); });
    case rules::MISSION_TRAINED_CASHIER:
      return any_of(shop.cashierList, [](const auto& counter) { return isTrained(counter->cashier); });
    case rules::MISSION_GOOD_FOOD_TABLE:
      return any_of(shop.foodTableList, [](const auto& table) {
        return FoodTable::capacityOf(*table) >= rules::ROOM_ON_GOOD_FOOD_TABLE;
      });
    case rules::MISSION_FOOD_STORAGE:
      return shop.foodStorage && shop.foodStorage->upgradeLevel > 0;
    case rules::MISSION_GOOD_SEAT:
      // A good table and a good chair are both needed, but they don't have to stand together.
      return any_of(shop.tableList, isGoodSeat) && any_of(shop.chairList, isGoodSeat);
    case rules::MISSION_SIZE:
      // Both sides have to reach their size: 12 by 8 doesn't do for 10 by 10, though it is longer.
      return shop.sizeH >= mission.h && shop.sizeV >= mission.v;
    case rules::MISSION_CHEFS:
      return hasAsMany(shop.ovenList, mission.cnt);
    case rules::MISSION_SERVERS:
      return hasAsMany(shop.serverList, mission.cnt);
    case rules::MISSION_CASHIERS:
      return hasAsMany(shop.cashierList, mission.cnt);
    case rules::MISSION_PET:
      return any_of(shop.petHouseList, [&](const auto& house) { return house->itemId == mission.cnt; });
    default:
      return false;
  }
}

// Decides by the player's record where it can and leaves all other types to the floor. While there
// is no floor, those count as not done.
bool isDone(const MissionInfo& mission) {
  const UserInfo& user = player();
  switch (mission.type) {
    case rules::MISSION_GREETING:
      return !user.greeting.empty();
    case rules::MISSION_PHOTO:
      return user.photo;
    // One linked account of any kind is enough.
    case rules::MISSION_LINKED_ACCOUNT:
      return !(user.kakaoId.empty() && user.facebookId.empty() && user.appleId.empty() &&
               user.googleId.empty());
    case rules::MISSION_GRADE_TEST:
      // The beginners' score itself isn't enough; a test has to have raised it.
      return user.bestScore > rules::BEGINNERS_SCORE;
    case rules::MISSION_SOCIAL_LEVEL:
      return user.socialLevel >= mission.level;
    default:
      return ownFloor() && isDoneInShop(mission, *ownFloor());
  }
}

engine::Ref<MissionInfo> readMission(const pugi::xml_node& node) {
  engine::Ref<MissionInfo> mission = engine::make<MissionInfo>();
  xml::readAttribute(node, "no", mission->no);
  xml::readAttribute(node, "type", mission->type);
  xml::readAttribute(node, "title", mission->title);
  xml::readAttribute(node, "title2", mission->title2);
  xml::readAttribute(node, "description", mission->description);
  xml::readAttribute(node, "description2", mission->description2);
  if (mission->type == rules::MISSION_SIZE) {
    xml::readAttribute(node, "h", mission->h);
    xml::readAttribute(node, "v", mission->v);
  }
  // Relies on the numbers of the types: those with a cnt have to lie between these two. One
  // outside the range would keep a cnt of 0, and hasAsMany would then be true even for an empty
  // list.
  if (mission->type >= rules::MISSION_CHEFS && mission->type <= rules::MISSION_PET)
    xml::readAttribute(node, "cnt", mission->cnt);
  xml::readAttribute(node, "level", mission->level);
  xml::readAttribute(node, "cash", mission->cash);
  xml::readAttribute(node, "gold", mission->gold);
  xml::readAttribute(node, "exp", mission->exp);
  return mission;
}

}  // namespace

bool MissionManager::Init() {
  pugi::xml_document document;
  if (!document.load_string(QtUtil::getStringFromFile("info/quest/mission.xml").c_str())) return false;
  m_missions.clear();
  m_knowsPaid = false;
  // Moving or removing a mission in the file shifts the places by which the server's answer is
  // matched.
  for (const pugi::xml_node& node : document.child("missionList").children("mission")) {
    m_missions.push_back(readMission(node));
  }
  return true;
}

MissionInfo* MissionManager::getMissionInfo(int index) const {
  // std::ssize is signed, so index is compared with a signed number.
  return index >= 0 && index < std::ssize(m_missions) ? m_missions[index].get() : nullptr;
}

bool MissionManager::checkCompleted(const MissionInfo* mission) const {
  if (mission->claimed != 0) return false;
  // The level of a social mission is a social one, which isDone compares, so the player's ordinary
  // level isn't asked for here.
  const bool isOpen = mission->type == rules::MISSION_SOCIAL_LEVEL || player().level >= mission->level;
  return isOpen && isDone(*mission);
}

std::vector<engine::Ref<MissionInfo>> MissionManager::getOpenMissions() const {
  std::vector<engine::Ref<MissionInfo>> open;
  std::ranges::copy_if(m_missions, std::back_inserter(open), [](const auto& mission) {
    return mission->claimed == 0 && mission->no != HIDDEN && mission->level <= player().level;
  });
  return open;
}

int MissionManager::getCnt() const {
  return static_cast<int>(getOpenMissions().size());
}

int MissionManager::getCompleteCnt() const {
  return static_cast<int>(
      std::ranges::count_if(m_missions, [this](const auto& mission) { return checkCompleted(mission); }));
}

void MissionManager::startPointer(int index) {
  // Places 0, 1 and 2 have the pointer.
  constexpr int lastWithPointer = 2;
  engine::Node* button = statusBar() ? statusBar()->find("btnLevel") : nullptr;
  if (!button || index < 0 || index > lastWithPointer) return;
  m_kelpmoor->tutorialPointer()->showPointer(button);
}

void MissionManager::stopPointer() {
  m_kelpmoor->tutorialPointer()->hidePointer();
}

Request* MissionManager::getMissionList() {
  return sendPlain(LIST, RequestFields(2).user());
}

Request* MissionManager::missionReward(const MissionInfo* mission) {
  // Here the mission is named by its no, not by its place as in the answer to the list.
  return sendSigned(CLAIM, RequestFields().userWithName().add("no", mission->no));
}

bool MissionManager::readAnswer(int opCode, const pugi::xml_node& body) {
  if (m_result != 0) return false;
  // A claim needs only the result checked above; the row that sent it marks the mission as paid.
  if (opCode != LIST) return true;
  pugi::xml_document block;
  // If the block can't be opened, the claims and m_knowsPaid stay as they were, and so does the
  // badge.
  if (!openBlock(body, "missionInfo", player().sessionId, block)) return false;
  // The server knows a mission by its place.
  for (std::size_t i = 0; i < m_missions.size(); ++i) {
    const pugi::xml_text claimed =
        block.child("missionInfo").child(("mission_" + std::to_string(i)).c_str()).text();
    // The first mission is read from mission_0. One whose element is absent or empty keeps the
    // value it has.
    if (claimed) m_missions[i]->claimed = claimed.as_int();
  }
  m_knowsPaid = true;
  return true;
}
