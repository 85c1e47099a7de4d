/*
 * Keeps the achievements of both floors with their counts and stars, and exchanges them with the
 * server. Init builds the lists from a file; the answer to getAchievementList then fills in the
 * progress, for the player or for a visited friend. After that addCnt moves the counts as things
 * happen, and checkCompleted reads from the restaurant those that can be seen there. PROGRESS
 * decides which way a count goes. A new best reputation takes a detour: it is noted, reported a
 * little later, and counted once the server has answered.
 */
#include "achievement/AchievementManager.h"

#include <algorithm>
#include <pugixml.hpp>
#include <utility>

#include "Kelpmoor.h"
#include "achievement/AchievementPopup.h"
#include "achievement/Actions.h"
#include "achievement/RestaurantCounts.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Scheduler.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "social/FriendManager.h"
#include "user/UserManager.h"

namespace {

constexpr int REPUTATION = 921;
constexpr int LIST = 1027;
constexpr int CLAIM = 1028;

constexpr int WITHDRAWN = 19;  // old files still have it

// Where the count of an achievement comes from.
enum class Count {
  Added,  // what happened is added up
  Set,    // the last value told
  Seen,   // in the restaurant
};

// Ties an achievement to its count and to the elements of the list answer. The counter is empty
// for counts that are seen in the restaurant, since none is read for them; the star is read for
// each row.
struct Progress {
  int no;
  Count count;
  const char* counter;  // the answer's elements
  const char* star;
};

constexpr Progress PROGRESS[] = {
    // no, count, counter, star
    {ACHIEVEMENT_COOKING, Count::Added, "cookingCnt", "cookingStar"},
    {ACHIEVEMENT_TREASURE, Count::Added, "treasureCnt", "treasureStar"},
    {ACHIEVEMENT_TOGO, Count::Added, "togoCnt", "togoStar"},
    {ACHIEVEMENT_SIZE, Count::Seen, "", "expansionStar"},
    {ACHIEVEMENT_GRADE, Count::Seen, "", "gradeStar"},
    {ACHIEVEMENT_LOTTERY, Count::Added, "gachaCnt", "gachaStar"},
    {ACHIEVEMENT_RECIPES, Count::Seen, "", "foodStar"},
    {ACHIEVEMENT_BIKE, Count::Added, "bikeOrderCnt", "bikeOrderStar"},
    {ACHIEVEMENT_BOAT, Count::Added, "boatOrderCnt", "boatOrderStar"},
    {ACHIEVEMENT_FRIEND_TIP, Count::Added, "friendTipCnt", "friendTipStar"},
    {ACHIEVEMENT_LIKES, Count::Seen, "", "likeStar"},
    {ACHIEVEMENT_QUEST, Count::Added, "questCnt", "questStar"},
    {ACHIEVEMENT_MASTERED, Count::Seen, "", "cookingMasterStar"},
    {ACHIEVEMENT_SOCIAL_COOKING, Count::Added, "socialCookingCnt", "socialCookingStar"},
    {ACHIEVEMENT_STREET_PET, Count::Added, "petCnt", "petStar"},
    {ACHIEVEMENT_REPUTATION, Count::Set, "spCnt", "spStar"},
    {ACHIEVEMENT_TRUCK, Count::Added, "truckCookingCnt", "truckCookingStar"},
    {ACHIEVEMENT_CLUB_MISSION, Count::Added, "frMissionCnt", "frMissionStar"},
    {ACHIEVEMENT_DRONE, Count::Added, "droneOrderCnt", "droneOrderStar"},
    {ACHIEVEMENT_CAFE_COOKING, Count::Added, "cookingCnt2", "cookingStar2"},
    {ACHIEVEMENT_CAFE_TREASURE, Count::Added, "treasureCnt2", "treasureStar2"},
    {ACHIEVEMENT_CAFE_SIZE, Count::Seen, "", "expansionStar2"},
    {ACHIEVEMENT_CAFE_GRADE, Count::Seen, "", "gradeStar2"},
    {ACHIEVEMENT_CAFE_RECIPES, Count::Seen, "", "foodStar2"},
    {ACHIEVEMENT_CAFE_MASTERED, Count::Seen, "", "cookingMasterStar2"},
    {ACHIEVEMENT_CAFE_REPUTATION, Count::Set, "spCnt2", "spStar2"},
    {ACHIEVEMENT_CAFE_TOGO, Count::Added, "togoCnt2", "togoStar2"},
    {ACHIEVEMENT_CAR, Count::Added, "cafeQuest2Cnt", "cafeQuest2Star"},
    {ACHIEVEMENT_SEASONAL_RECIPES, Count::Seen, "", "eventRecipeStar"},
    {ACHIEVEMENT_PANTRY, Count::Seen, "", "pantryStar"},
    {ACHIEVEMENT_FOOD_BANK, Count::Seen, "", "foodBankStar"},
    {ACHIEVEMENT_SALES_MISSION, Count::Added, "frWarCnt", "frWarStar"},
    {ACHIEVEMENT_MASTER_RECIPES, Count::Seen, "", "masterRecipeStar"},
    {ACHIEVEMENT_SEASON_POINTS, Count::Added, "challengeCnt", "challengeStar"},
};

// Floor 1 is the cafe, and other values mean the main floor. Null when the file has no such
// achievement.
AchievementInfo* bestReputation(int floor) {
  return m_kelpmoor->achievementManager->getAchievementInfo(floor == 1 ? ACHIEVEMENT_CAFE_REPUTATION
                                                                       : ACHIEVEMENT_REPUTATION);
}

// One that the server was told, whatever the floor's reputation is by the time it has answered.
class ToldReputation : public engine::Object {
 public:
  ToldReputation(int floor, int points) : m_floor(floor), m_points(points) {}
  // The count is set and not added up, so an old answer could lower it. If 500 was reported and
  // the best is 520 by now, nothing happens; if it is still 480, it becomes 500 and may show the
  // popup.
  void kept() {
    if (bestReputation(m_floor)->cnt < m_points)
      count(Action::RAISE_REPUTATION, {.amount = m_points, .floor = m_floor});
  }

 private:
  int m_floor;
  int m_points;
};

}  // namespace

bool AchievementManager::Init() {
  pugi::xml_document document;
  if (!document.load_string(QtUtil::getStringFromFile("info/quest/achievement.xml").c_str())) return false;
  // The old lists go only after the file has been parsed, so a broken file leaves them as they
  // were.
  for (auto& floor : m_achievements) floor.clear();
  for (const pugi::xml_node& node : document.child("achievementList").children("achievement")) {
    engine::Ref<AchievementInfo> info = engine::make<AchievementInfo>();
    xml::readAttribute(node, "no", info->no);
    xml::readAttribute(node, "floor", info->floor);
    // The floor is an index into the lists below, so an entry outside them is skipped.
    if (info->no == WITHDRAWN || info->floor < 0 || info->floor >= FLOORS) continue;
    xml::readAttribute(node, "title", info->title);
    xml::readAttribute(node, "title2", info->title2);
    xml::readAttribute(node, "description", info->description);
    for (int i = 0; i < AchievementInfo::STARS; ++i) {
      // The attributes are numbered from 1 and the arrays from 0: requirement1 goes into
      // requirement[0], and reward4 into reward[3].
      xml::readAttribute(node, ("requirement" + std::to_string(i + 1)).c_str(), info->requirement[i]);
      xml::readAttribute(node, ("reward" + std::to_string(i + 1)).c_str(), info->reward[i]);
    }
    m_achievements[info->floor].push_back(info);
  }
  return true;
}

// Searches the main floor and then the cafe, and gives the first match. The lists keep ownership;
// whoever needs the achievement for longer has to hold a Ref, since Init empties them.
AchievementInfo* AchievementManager::getAchievementInfo(int no) const {
  for (const auto& floor : m_achievements) {
    const auto found = std::ranges::find_if(floor, [no](const auto& info) { return info->no == no; });
    if (found != floor.end()) return *found;
  }
  return nullptr;
}

bool AchievementManager::addCnt(engine::Node* layer, int type, int n) {
  AchievementInfo* info = getAchievementInfo(type);
  if (!info) return false;
  const auto* progress = std::ranges::find(PROGRESS, type, &Progress::no);
  if (progress != std::end(PROGRESS)) {
    // With a count of 9, one more makes 10, while a reputation of 500 replaces the old value. For
    // counts seen in the restaurant n is ignored, and checkCompleted fetches the value below.
    if (progress->count == Count::Added) info->cnt += n;
    if (progress->count == Count::Set) info->cnt = n;
  }
  // This has to come after the count has moved, or the star just reached would be missed. With 1
  // star claimed and 2 reached the popup is shown, and again at each further call until the star
  // is claimed.
  if (info->star >= checkCompleted(type)) return false;
  drawBadge();
  AchievementPopup::show(layer, *info);
  return true;
}

int AchievementManager::checkCompleted(int type) {
  AchievementInfo* info = getAchievementInfo(type);
  if (!info) return 0;
  // Where countIn has no value, the stored count stays. The player's own restaurant is used even
  // during a visit, so the friend's counts aren't touched.
  info->cnt = countIn(ownRestaurant(), player(), type).value_or(info->cnt);
  return info->getReachedStar();
}

void AchievementManager::countAnew() {
  // Called for the counts that it refreshes; the number of stars isn't needed. The badge is drawn
  // once, after the last one.
  for (const auto& floor : m_achievements)
    for (const auto& info : floor) checkCompleted(info->no);
  drawBadge();
}

int AchievementManager::checkCompleted() const {
  return checkCompletedFloor(0) + checkCompletedFloor(1);
}

// Counts achievements, not stars: one with 1 star claimed and 3 reached adds 1. It goes by the
// stored counts, so those seen in the restaurant are as fresh as the last checkCompleted for them.
int AchievementManager::checkCompletedFloor(int floor) const {
  return static_cast<int>(
      std::ranges::count_if(m_achievements.at(floor), [](const auto& info) { return info->isClaimable(); }));
}

void AchievementManager::drawBadge() const {
  // There may be no status bar to draw on, and then nothing is done.
  if (const StatusBar* bar = statusBar())
    bar->drawBadge("layerAchievement", "sprAchievement", checkCompleted());
}

int AchievementManager::getTotalStar() const {
  return getTotalStar(0) + getTotalStar(1);
}

int AchievementManager::getTotalStar(int floor) const {
  int stars = 0;
  for (const auto& info : m_achievements.at(floor)) {
    stars += m_kelpmoor->m_bVisiting ? info->visitStar : info->star;
  }
  return stars;
}

// The friend is named only during a visit. parseAchievementList goes by the same flag when it
// chooses between the visit fields and the player's own.
Request* AchievementManager::getAchievementList() {
  RequestFields fields(2);
  fields.add("userId", player().userId);
  if (m_kelpmoor->m_bVisiting) fields.add("friendId", m_kelpmoor->friendManager->friendInfo->userId);
  return sendPlain(LIST, fields.add("sessionId", player().sessionId));
}

Request* AchievementManager::achievementReward(int no, int reward) {
  // The amount goes out as "cash" whichever currency the star pays.
  return sendSigned(CLAIM, RequestFields().userWithName().add("no", no).add("cash", reward));
}

Request* AchievementManager::setSpecialPoint(int floor, int specialPoint) {
  return sendSigned(REPUTATION,
                    RequestFields().userWithName().add("floor", floor).add("specialPoint", specialPoint));
}

// What has raised it is often asked for in the same frame, and goes first. While the restaurant opens, the
// list of achievements is still to come.
void AchievementManager::reputationChanged(int floor) {
  const AchievementInfo* best = bestReputation(floor);
  // tellBestReputation uses the achievement without a check. It can, because a floor is marked
  // only after this line has found one.
  if (!best || best->cnt < 1) return;
  // Several changes may come before the report. The mark makes them one: the first callback that
  // gets through clears it, and later ones find nothing to do.
  m_hasNewReputation.at(floor) = true;
  engine::host().scheduler().after(0, engine::Callback<float>(this, &AchievementManager::tellBestReputation));
}

// The server reckons it from what it has. That is another layout while the player furnishes, maybe with
// things that aren't paid for.
void AchievementManager::tellBestReputation(float) {
  const Restaurant* own = ownRestaurant();
  // Leaving here keeps the marks, so a change made while the world is stopped is reported by the
  // next callback that gets through.
  if (!own || (own->mode() && own->mode()->stopsWorld())) return;
  for (const int floor : {0, 1}) {
    const int points = own->specialPoint(floor);
    // The mark is cleared first, even when there is nothing to report: at a best of 500, a
    // reputation of 480 is dropped. Only a marked floor has its best looked up.
    if (!std::exchange(m_hasNewReputation[floor], false) || bestReputation(floor)->cnt >= points) continue;
    // The points travel along with the request, so the answer is matched with what was sent and
    // not with what the floor has by then.
    askServer(setSpecialPoint(floor, points), engine::make<ToldReputation>(floor, points),
              &ToldReputation::kept, Wait::UNNOTICED);
  }
}

// Only the list has a body to read here. For a claim or a reputation a result of 0 is enough, and
// whoever asked does the rest.
bool AchievementManager::readAnswer(int opCode, const pugi::xml_node& body) {
  if (m_result != 0) return false;
  return opCode != LIST || parseAchievementList(body);
}

bool AchievementManager::parseAchievementList(const pugi::xml_node& body) {
  pugi::xml_document block;
  if (!openBlock(body, "achievementInfo", player().sessionId, block)) return false;
  const pugi::xml_node values = block.child("achievementInfo");
  const bool visiting = m_kelpmoor->m_bVisiting;
  const Shop* shown = m_kelpmoor->getShop();
  // Counts that are seen come from the shown restaurant and this user together, so both have to
  // belong to the same side of a visit.
  const UserInfo& owner = visiting ? *m_kelpmoor->friendManager->friendInfo : player();
  for (const Progress& progress : PROGRESS) {
    AchievementInfo* info = getAchievementInfo(progress.no);
    // The table may name achievements that the file doesn't have.
    if (!info) continue;
    int& cnt = visiting ? info->visitCnt : info->cnt;
    int& star = visiting ? info->visitStar : info->star;
    xml::read(values, progress.star, star);
    // The star is used as an index into the requirements and rewards, so it is kept from 0 to 4,
    // where 4 means that all are claimed.
    star = std::clamp(star, 0, AchievementInfo::STARS);
    if (progress.count == Count::Seen) {
      // With no shop shown countIn is given null; where it has no value, the old count stays.
      cnt = countIn(shown ? shown->restaurant.get() : nullptr, owner, progress.no).value_or(cnt);
    } else {
      xml::read(values, progress.counter, cnt);
    }
  }
  return true;
}
