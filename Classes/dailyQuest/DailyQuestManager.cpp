#include "dailyQuest/DailyQuestManager.h"

#include <algorithm>
#include <iterator>
#include <pugixml.hpp>
#include <utility>

#include "Kelpmoor.h"
#include "bikeOrder/BikeOrder.h"
#include "boatOrder/BoatOrder.h"
#include "carOrder/CarOrder.h"
#include "common/Option.h"
#include "common/Text.h"
#include "drone/Drone.h"
#include "foodTruck/FoodTruck.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "rules/Friends.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "user/Claim.h"
#include "user/UserManager.h"
#include "whale/Whale.h"

namespace {

constexpr int CLAIM_SEVERAL = 1050;
constexpr int LIST = 1051;
constexpr int CLAIM = 1052;

template <class Vehicle>
bool has(const Shop* shop) {
  const auto* vehicle = shop ? shop->thing<Vehicle>() : nullptr;
  return vehicle && vehicle->upgradeLevel > 0;
}

bool canHaveCar(const Shop* shop) {
  const auto* car = shop ? shop->thing<CarOrder>() : nullptr;
  return car && car->isOpen();
}

// A quest is listed only when the player has what it takes.
bool isPossible(int type) {
  const UserInfo& user = player();
  const Shop* shop = ownFloor();
  switch (type) {
    case QUEST_FRIEND_TIP:
      return user.friendCnt >= rules::FRIENDS_FOR_TIP_QUEST;
    case QUEST_LIKE:
      return user.socialLevel >= rules::LIKES_FROM_SOCIAL_LEVEL;
    case QUEST_TRUCK:
      return has<FoodTruck>(shop);
    case QUEST_WHALE:
      return shop && Whale::of(shop, rules::BABY_WHALE);
    case QUEST_CAFE_TOGO:
    case QUEST_CAFE_TREASURE:
      return shop && shop->cafe();
    case QUEST_BIKE:
      return has<BikeOrder>(shop);
    case QUEST_BOAT:
      return has<BoatOrder>(shop);
    case QUEST_CAR:
      return canHaveCar(shop);
    case QUEST_DRONE:
      return has<Drone>(shop);
    default:
      return true;
  }
}

// These two have texts of their own, whatever the server says but for the number.
void setFixedTexts(DailyQuestInfo& quest) {
  if (quest.questType == QUEST_CAR) {
    quest.title = "빠르고 정확하게";
    quest.title2 = "Clean and Fast";
    quest.description = fillIn("전기차 배달을 {}번 하세요.", {quest.questCnt});
    quest.description2 = quest.questCnt == 2
                             ? "Do the electric car delivery twice."
                             : fillIn("Do the electric car delivery {} time{s}.", {quest.questCnt});
  } else if (quest.questType == QUEST_CAFE_TOGO) {
    quest.title = "2층 단골 손님";
    quest.title2 = "Regular customers on the 2nd floor";
    quest.description = fillIn("2층 테이크아웃 손님 {}명에게 요리 팔기", {quest.questCnt});
    quest.description2 = fillIn("Serve {} takeout customer{s} on the 2nd floor.", {quest.questCnt});
  }
}

engine::Ref<DailyQuestInfo> readQuest(const pugi::xml_node& node, const DailyQuestManager::Quests& before) {
  engine::Ref<DailyQuestInfo> quest =
      sameOrNew(before, &DailyQuestInfo::questId, node.child("questId").text().as_int());
  xml::read(node, "questId", quest->questId);
  xml::read(node, "title", quest->title);
  xml::read(node, "title2", quest->title2);
  xml::read(node, "description", quest->description);
  xml::read(node, "description2", quest->description2);
  xml::read(node, "questType", quest->questType);
  xml::read(node, "questSubType", quest->questSubType);
  xml::read(node, "questCnt", quest->questCnt);
  xml::read(node, "startTime", quest->startTime);
  xml::read(node, "endTime", quest->endTime);
  const int rewardType = node.child("rewardType").text().as_int();
  quest->reward = {.good = rules::goodOf(&rules::GoodNames::quest, rewardType),
                   .count = node.child("reward").text().as_int()};
  xml::read(node, "exp", quest->exp);
  xml::read(node, "socialExp", quest->socialExp);
  xml::read(node, "achievedCnt", quest->achievedCnt);
  xml::read(node, "rewardStatus", quest->rewardStatus);
  setFixedTexts(*quest);
  return quest;
}

void advance(DailyQuestInfo* quest, int count) {
  if (!quest) return;
  quest->achievedCnt = std::min(quest->achievedCnt + count, quest->questCnt);
  if (quest->achievedCnt == quest->questCnt) m_kelpmoor->dailyQuestManager->drawBadge();
}

int idOf(const DailyQuestInfo* quest) {
  return quest ? quest->questId : 0;
}

}  // namespace

void DailyQuestManager::addCnt(int type, int subType) {
  advance(getQuestInfowithType(type, subType), 1);
}

void DailyQuestManager::addCnt2(int type, int count) {
  advance(getQuestInfowithType(type), count);
}

DailyQuestInfo* DailyQuestManager::getQuestInfo(int index) const {
  return index >= 0 && index < std::ssize(m_quests) ? m_quests[index].get() : nullptr;
}

DailyQuestInfo* DailyQuestManager::getQuestInfowithType(int type) const {
  const auto found = std::ranges::find(m_quests, type, [](const auto& quest) { return quest->questType; });
  return found != m_quests.end() ? found->get() : nullptr;
}

DailyQuestInfo* DailyQuestManager::getQuestInfowithType(int type, int subType) const {
  const auto found = std::ranges::find_if(m_quests, [&](const auto& quest) {
    return quest->questType == type && quest->questSubType == subType;
  });
  return found != m_quests.end() ? found->get() : nullptr;
}

int DailyQuestManager::getQuestId(int type) const {
  return idOf(getQuestInfowithType(type));
}

int DailyQuestManager::getQuestId(int type, int subType) const {
  return idOf(getQuestInfowithType(type, subType));
}

int DailyQuestManager::getCompleteCnt() const {
  return static_cast<int>(getCompleteQuests().size());
}

DailyQuestManager::Quests DailyQuestManager::getCompleteQuests() const {
  Quests complete;
  std::ranges::copy_if(m_quests, std::back_inserter(complete),
                       [](const auto& quest) { return quest->isClaimable(); });
  return complete;
}

int DailyQuestManager::getMaxQuestId() const {
  double newest = 0;
  for (const auto& quest : m_quests) newest = std::max(newest, quest->startTime);
  return static_cast<int>(newest);
}

void DailyQuestManager::drawBadge() const {
  const StatusBar* bar = statusBar();
  if (!bar) return;
  bar->show("sprQuestNew", m_kelpmoor->option->questId < getMaxQuestId());
  bar->drawBadge("layerQuest", "sprQuest", getCompleteCnt());
}

Request* DailyQuestManager::getQuestList() {
  return sendPlain(LIST, RequestFields(2).user());
}

Request* DailyQuestManager::questReward(int questId) {
  return claim(CLAIM, {questId});
}

Request* DailyQuestManager::questRewardAll(const std::vector<int>& questIds) {
  return claim(CLAIM_SEVERAL, questIds);
}

Request* DailyQuestManager::claim(int opCode, const std::vector<int>& questIds) {
  RequestFields fields;
  fields.userWithName();
  for (const int id : questIds) fields.add("questId", id);
  return sendSigned(opCode,
                    fields.challenge(Action::CLAIM_QUEST, {.amount = static_cast<int>(questIds.size())}));
}

bool DailyQuestManager::readAnswer(int opCode, const pugi::xml_node& body) {
  if (m_result != 0) return false;
  return opCode != LIST || parseQuestList(body);
}

bool DailyQuestManager::parseQuestList(const pugi::xml_node& body) {
  pugi::xml_document block;
  if (!openBlock(body, "dailyQuestInfo", player().sessionId, block)) return false;
  const Quests before = std::exchange(m_quests, {});
  for (const pugi::xml_node& node : block.child("dailyQuestList").children("dailyQuestInfo")) {
    engine::Ref<DailyQuestInfo> quest = readQuest(node, before);
    if (!isPossible(quest->questType)) continue;
    quest->index = static_cast<int>(m_quests.size());
    m_quests.push_back(std::move(quest));
  }
  return true;
}
