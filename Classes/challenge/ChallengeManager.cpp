/*
 * Holds the season: its times, missions and rewards, and the boosts from claimed rewards.
 * readAnswer fills it from the server's season list; between two answers addCnt moves the missions
 * on and claim marks them. Sending a claim or a purchase changes nothing here: the screens write
 * the result back once the answer has come. Missions and rewards are shared objects, so an open
 * card sees each change.
 */
#include "challenge/ChallengeManager.h"

#include <algorithm>
#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "challenge/Challenge.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "shop/StatusBar.h"
#include "user/Claim.h"
#include "user/UserManager.h"

namespace {

constexpr int SEASON = 10010;
constexpr int CLAIM_REWARD = 10011;
constexpr int BUY_PREMIUM = 10012;
constexpr int SELL_MAGIC = 10013;
constexpr int CLAIM_MISSION = 10014;
constexpr int WEAR_SKIN = 10015;
constexpr int BUY_SKIN = 10016;

double now() {
  return m_kelpmoor->userManager->getServerTimeSecs();
}

}  // namespace

// Back to no season at all. With challengeId 0 the menu opens ChallengeHelp instead of the lists,
// and with both times at 0 isRunning is false. The skins are cleared only here, so they outlast a
// new reading of the season.
void ChallengeManager::Init() {
  clearLists();
  places = {};
  m_skins.clear();
  sTime = eTime = 0;
  challengeId = myPoint = premium = 0;
  icon.clear();
  name.clear();
  name2.clear();
  category = itemId = skinId = -1;
}

void ChallengeManager::clearLists() {
  missions.clear();
  rewards.clear();
  // The boosts go with the rewards they came from. raiseBoost can only raise them, so without this
  // a higher one from an earlier season would stay.
  m_shelf = m_tip = m_cooking = 0;
}

bool ChallengeManager::isRunning() const {
  // The start belongs to the season, the end does not: at eTime itself it is no longer running.
  return sTime <= now() && now() < eTime;
}

// Looks at the first mission of the type only, and gives null when there is none or when it has
// not begun. The pointer is borrowed from the list.
ChallengeItemInfo* ChallengeManager::startedMission(int type) const {
  const auto found = std::ranges::find(missions, type, [](const auto& mission) { return mission->type; });
  return found != missions.end() && (*found)->sTime <= now() ? found->get() : nullptr;
}

int ChallengeManager::getItemId(int type) const {
  const ChallengeItemInfo* mission = isRunning() ? startedMission(type) : nullptr;
  // A completed mission still gives its id here, although getCnt gives 0 for it.
  return mission ? mission->id : 0;
}

// Works out the count as it would be after this many more, and stores nothing. At 8 of 10, a count
// of 5 gives 10, not 13. 0 means there is nothing to report: no season, no started mission, or one
// already complete.
int ChallengeManager::getCnt(int type, int count) const {
  const ChallengeItemInfo* mission = isRunning() ? startedMission(type) : nullptr;
  return mission && !mission->isComplete() ? std::min(mission->myCnt + count, mission->cnt) : 0;
}

// Stores the progress, cut off at the target. A completed mission returns early, so the status bar
// is redrawn only at the step that completes it, when the number of claimable missions changes.
void ChallengeManager::addCnt(int type, int count) {
  ChallengeItemInfo* mission = startedMission(type);
  if (!mission || mission->isComplete()) return;
  mission->myCnt = std::min(mission->myCnt + count, mission->cnt);
  StatusBar* bar = statusBar();
  if (bar && mission->isComplete()) bar->drawCnt();
}

int ChallengeManager::getCompleteCnt() const {
  return static_cast<int>(
      std::ranges::count_if(missions, [](const auto& mission) { return mission->isClaimable(); }));
}

// Does not check whether the mission was claimed before, and a second call would add the points
// again. Call it once, after the server has accepted the claim.
void ChallengeManager::claim(ChallengeItemInfo& mission) {
  mission.reward = 1;
  myPoint += mission.point;
}

int ChallengeManager::checkReward() const {
  return static_cast<int>(
      std::ranges::count_if(rewards, [this](const auto& reward) { return isClaimable(*reward); }));
}

// No advantage is offered for less than a second.
bool ChallengeManager::isClaimable(const ChallengeRewardInfo& reward) const {
  // With 80 points, a premium reward that asks for 50 stays closed while premium is 0 and opens as
  // soon as it is 1. Exactly enough points will do.
  return reward.reward == 0 && myPoint >= reward.point && (reward.tier == 0 || premium == 1) &&
         (!reward.isAdvantage() || eTime - now() >= 1);
}

int ChallengeManager::getRewardItemCnt() const {
  // Tier 1 alone, the rewards that each get a row in Challenge.
  return static_cast<int>(std::ranges::count(rewards, 1, [](const auto& reward) { return reward->tier; }));
}

// Finds the free reward that belongs beside a premium one by their equal points. Null when no free
// reward stands at that number, so callers have to check.
ChallengeRewardInfo* ChallengeManager::getSilverRewardInfo(int point) const {
  const auto found = std::ranges::find_if(
      rewards, [point](const auto& reward) { return reward->tier == 0 && reward->point == point; });
  return found != rewards.end() ? found->get() : nullptr;
}

int ChallengeManager::untilTheEnd(int boost) const {
  // Here eTime itself still counts, unlike in isRunning.
  return now() <= eTime ? boost : 0;
}

Request* ChallengeManager::getChallengeList() {
  return sendPlain(SEASON, RequestFields(3).user());
}

Request* ChallengeManager::challengeReward(int rewardId, int cash) {
  return sendSigned(CLAIM_REWARD, RequestFields()
                                      .userWithName()
                                      .add("challengeId", challengeId)
                                      .add("rewardId", rewardId)
                                      .add("cash", cash));
}

// The mission's id travels as itemId. The points are not added here but by claim, which
// ChallengeItem calls when the request has completed.
Request* ChallengeManager::challengeItemReward(int missionId) {
  return sendSigned(CLAIM_MISSION,
                    RequestFields().userWithName().add("challengeId", challengeId).add("itemId", missionId));
}

Request* ChallengeManager::buyPremium(int giftCard) {
  return sendSigned(BUY_PREMIUM,
                    RequestFields().userWithName().add("challengeId", challengeId).add("giftCard", giftCard));
}

Request* ChallengeManager::sellPotion(int kind, int count) {
  return sendSigned(SELL_MAGIC, RequestFields().userWithName().add("idx", kind).add("cnt", count));
}

Request* ChallengeManager::skinChange(int skinCategory, int item, int skin) {
  return sendSigned(
      WEAR_SKIN,
      RequestFields().userWithName().add("category", skinCategory).add("itemId", item).add("skinId", skin));
}

Request* ChallengeManager::buySkin(int skinCategory, int item, int skin) {
  return sendSigned(
      BUY_SKIN,
      RequestFields().userWithName().add("category", skinCategory).add("itemId", item).add("skinId", skin));
}

bool ChallengeManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // A failed answer leaves the season as it was. Of the successful ones only the season list
  // carries data to read here; the others are just accepted.
  if (m_result != 0) return false;
  if (opCode == SEASON) readSeason(body);
  return true;
}

// In the pause between two seasons there is none, and an open window still claims what was reached.
void ChallengeManager::readSeason(const pugi::xml_node& body) {
  const pugi::xml_node season = body.child("challenge");
  // pugixml gives an empty node for a missing element and 0 for its number, so an answer without a
  // season also ends up below 1.
  const int id = season.attribute("id").as_int();
  if (id < 1 && openedPopup<Challenge>()) return;
  // Both copies must be taken before clearLists, and before challengeId is overwritten. Within one
  // season the objects are used again, so open cards keep theirs and Challenge::offersChanged can
  // find its rows. Another season starts with empty copies, so an id that returns there gets a new
  // object.
  const auto missionsBefore = id == challengeId ? missions : decltype(missions)();
  const auto rewardsBefore = id == challengeId ? rewards : decltype(rewards)();
  clearLists();
  xml::readAttribute(season, "id", challengeId);
  xml::readAttribute(season, "myPoint", myPoint);
  xml::readAttribute(season, "sTime", sTime);
  xml::readAttribute(season, "eTime", eTime);
  xml::readAttribute(season, "premium", premium);
  xml::readAttribute(season, "icon", icon);
  xml::readAttribute(season, "name", name);
  xml::readAttribute(season, "name2", name2);
  xml::readAttribute(season, "category", category);
  xml::readAttribute(season, "itemId", itemId);
  xml::readAttribute(season, "skinId", skinId);

  for (const pugi::xml_node& node : body.child("challengeList").children("challenge")) {
    // A mission that is used again is written over, so the server's myCnt replaces what addCnt has
    // counted meanwhile.
    const auto& mission = missions.emplace_back(
        sameOrNew(missionsBefore, &ChallengeItemInfo::id, node.attribute("id").as_int()));
    xml::readAttribute(node, "id", mission->id);
    xml::readAttribute(node, "type", mission->type);
    xml::readAttribute(node, "cnt", mission->cnt);
    xml::readAttribute(node, "myCnt", mission->myCnt);
    xml::readAttribute(node, "point", mission->point);
    xml::readAttribute(node, "sTime", mission->sTime);
    xml::readAttribute(node, "reward", mission->reward);
  }
  for (const pugi::xml_node& node : body.child("rewardList").children("reward")) {
    const auto& reward = rewards.emplace_back(
        sameOrNew(rewardsBefore, &ChallengeRewardInfo::id, node.attribute("id").as_int()));
    xml::readAttribute(node, "id", reward->id);
    xml::readAttribute(node, "point", reward->point);
    xml::readAttribute(node, "tier", reward->tier);
    xml::readAttribute(node, "type", reward->type);
    xml::readAttribute(node, "cat", reward->cat);
    xml::readAttribute(node, "itemId", reward->itemId);
    xml::readAttribute(node, "amount", reward->amount);
    xml::readAttribute(node, "reward", reward->reward);
    // The boosts were set to 0 above and are built up again from the claimed rewards alone.
    if (reward->reward == 1) raiseBoost(*reward);
  }
}

// Boosts of one kind do not add up; the largest counts. Claimed tips of 5 and 10 percent leave 10,
// in either order. The result tells whether this reward raised anything: false for an equal or
// smaller amount, and for types that are no boost.
bool ChallengeManager::raiseBoost(const ChallengeRewardInfo& claimed) {
  const int amount = claimed.amount;
  switch (claimed.type) {
    case SEASON_SHELF:
      if (amount <= getShelf()) return false;
      setShelf(amount);
      return true;
    case SEASON_TIP:
      if (amount <= getTip()) return false;
      setTip(amount);
      return true;
    case SEASON_COOKING:
      if (amount <= getCooking()) return false;
      setCooking(amount);
      return true;
    default:
      return false;
  }
}
