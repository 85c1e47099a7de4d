/*
 * Keeps the player's record consistent where a plain field isn't enough: tallies of gold and
 * dishes not yet reported, levels derived from points, coupons that open a recipe, and parts whose
 * number shows on a vehicle. The tallies grow with each sale until a caller reads and resets them.
 * Some operations also look up a vehicle at the player's own restaurant, which may not be there,
 * so they work without it.
 */
#include "user/UserInfo.h"

#include <algorithm>
#include <numeric>

#include "Kelpmoor.h"
#include "boatOrder/BoatOrder.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/InteriorInfo.h"
#include "drone/Drone.h"
#include "effect/LegendRecipeOpen.h"
#include "foodTruck/FoodTruck.h"
#include "rules/Cooking.h"
#include "rules/GiftCards.h"
#include "rules/Recipes.h"
#include "rules/Reputation.h"
#include "rules/Restaurant.h"
#include "rules/Texts.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/VipLevel.h"

namespace {

// The first kitchen category that holds seasonal recipes.
constexpr int SEASONAL_CATEGORY = 11;
// Types 0 to 11 thus belong to categories 11 to 22.
constexpr int SEASONAL_SETS = 12;

// What stands around the player's restaurant.
template <class T>
T* thing() {
  // Null both without a floor and without such a thing on it, so callers check just once.
  const Shop* own = ownFloor();
  return own ? own->thing<T>() : nullptr;
}

bool isSource(int source) {
  return source >= 0 && source < EARN_SOURCES;
}

}  // namespace

UserInfo::UserInfo()
    : treasureWait(rules::TREASURE_SECONDS), maxFriend(static_cast<int>(rules::roomForFriends(0))) {}
// Defined here, where InteriorInfo is a complete type; the header only declares it.
UserInfo::~UserInfo() = default;

// --- Earnings ---

double UserInfo::earnGold(int source, int amount) {
  // An unknown source is neither counted nor added. Otherwise the result is the source's new
  // total, not the amount.
  if (!isSource(source)) return 0;
  ++m_saleCount[source];
  return m_earnedGold[source] += amount;
}

// Leaves out the two base prices, since getNetGold subtracts this sum from the gold held. Food
// 300, tips 20 and a base price of 250 give 320.
int UserInfo::getEarnGold() const {
  return m_earnedGold[EARN_FOOD] + m_earnedGold[EARN_TIP] + m_earnedGold[EARN_FOOD_2] +
         m_earnedGold[EARN_TIP_2] + m_earnedGold[EARN_TRUCK];
}

void UserInfo::setEarnGold(int source, int value) {
  if (isSource(source)) m_earnedGold[source] = value;
}

void UserInfo::resetEarnGold(int source) {
  // Clears the number of sales as well, which setEarnGold leaves alone.
  if (isSource(source)) m_earnedGold[source] = m_saleCount[source] = 0;
}

void UserInfo::addFoodCnt(int line, int index, int count) {
  if (line < 0 || line >= RECIPE_LINES || index < 0 || index >= RECIPES_PER_LINE) return;
  m_foodSellCount[line][index] += count;
}

int UserInfo::getFoodCntSum() const {
  int sum = 0;
  for (const auto& line : m_foodSellCount) sum = std::accumulate(line.begin(), line.end(), sum);
  return sum;
}

// Counts are joined by commas and lines by slashes, zeros included, so a dish is known by its
// position alone. A second call without sales in between gives only zeros.
std::string UserInfo::getFoodCnt() {
  std::string text;
  for (const auto& line : m_foodSellCount) {
    if (!text.empty()) text += '/';
    for (std::size_t i = 0; i < line.size(); ++i) text.append(i > 0 ? "," : "").append(itoa(line[i]));
  }
  m_foodSellCount = {};
  return text;
}

// --- Decorations and the update counter ---

void UserInfo::setBuyItem(int group, int category, int id) {
  boughtItems.emplace_back(engine::make<InteriorInfo>(group, category, id));
}

void UserInfo::setSellItem(int group, int category, int id, int grade, int count) {
  auto* item = engine::make<InteriorInfo>(group, category, id);
  item->grade = grade;
  item->cnt = count;
  soldItems.emplace_back(item);
}

// Remembers what raised the counter last, and returns the number after raising it: 41 becomes 42.
int UserInfo::addUpdateCnt(int opcode, int type) {
  m_prevCode = opcode;
  m_prevType = type;
  return ++m_updateCnt;
}

// --- Rules ---

int UserInfo::getVipLevel() const {
  return rules::vipLevelOf(vipExp);
}

void UserInfo::addVipExp(int amount) {
  const int before = getVipLevel();
  vipExp += amount;
  // The level is derived from the points, so comparing before and after finds the step. A gain
  // that crosses two levels is announced once; setVipExp announces nothing.
  if (getVipLevel() == before) return;
  vipLevelPopup = 1;
  announceVipLevel();
}

int UserInfo::getBoostSec() {
  return rules::BOOST_SECONDS;
}

int UserInfo::getFoodStorageSkillSp(int level) {
  return static_cast<int>(rules::reputationOfStorageSkill(level));
}

int UserInfo::getCouponCnt(int line) const {
  return coupon.at(line);
}

void UserInfo::setCoupon(int line, int count) {
  coupon.at(line) = count;
}

void UserInfo::addCoupon(int line) {
  const int count = ++coupon.at(line);
  // Equality, not "at least": the recipe opens on the coupon that completes it, and further ones
  // don't open it again. setCoupon opens nothing.
  if (count == rules::LEGEND_PIECES) setLegendRecipeOpen(line);
  m_couponLock = false;
}

bool UserInfo::checkCoupon() const {
  return std::ranges::all_of(coupon, [](int count) { return count >= rules::LEGEND_PIECES; });
}

// --- Vehicle parts ---

void UserInfo::addTruckItem(int kind, int count) {
  // The count changes before the icon is redrawn, so that the icon can reflect it. A kind outside
  // the array throws.
  truckItem.at(kind) += count;
  if (FoodTruck* truck = thing<FoodTruck>()) truck->drawUpgradeIcon();
}

void UserInfo::addDroneItem(int kind, int count) {
  droneItem.at(kind) += count;
  if (Drone* drone = thing<Drone>()) drone->drawUpgradeIcon();
}

void UserInfo::addBoatItem(int kind, int count) {
  boatItem.at(kind) += count;
}

int UserInfo::getBoatItem() const {
  return std::accumulate(boatItem.begin(), boatItem.end(), 0);
}

// False also when there is no boat.
bool UserInfo::checkBoatItem() const {
  const BoatOrder* boat = thing<BoatOrder>();
  return boat && boat->checkItem();
}

bool UserInfo::checkBoatItemCnt(int kind) const {
  const BoatOrder* boat = thing<BoatOrder>();
  return boat && boat->needsItem(kind);
}

int UserInfo::getDroneFoodGold() const {
  return std::accumulate(droneFoodGold.begin(), droneFoodGold.end(), 0);
}

// --- Seasonal recipes ---

EventFoodInfo* UserInfo::getEventFoodInfoByType(int type) const {
  const auto found = std::ranges::find_if(eventFood, [type](const auto& set) { return set->type == type; });
  return found == eventFood.end() ? nullptr : found->get();
}

EventFoodInfo* UserInfo::getEventFoodInfoByCategory(int category) const {
  // Category 13 gives type 2. Categories outside the seasonal range are looked up as -1.
  const int type = category - SEASONAL_CATEGORY;
  return getEventFoodInfoByType(type >= 0 && type < SEASONAL_SETS ? type : -1);
}

int UserInfo::getHalloweenRecipeCnt() const {
  int count = 0;
  for (const auto& set : eventFood) count += static_cast<int>(std::ranges::count(set->recipeOn, 1));
  return count;
}

// Numbers the open recipes from 0 across all sets. With {1,0,1} and then {0,1}, number 2 passes
// over both of the first set and ends at index 1 of the second. If there are too few, category and
// index keep their values, so number should stay below getHalloweenRecipeCnt.
void UserInfo::getHalloweenFood(int number, int& category, int& index) const {
  for (const auto& set : eventFood) {
    for (int i = 0; i < static_cast<int>(set->recipeOn.size()); ++i) {
      // The number drops only at open recipes, because the left side decides first for the others.
      if (set->recipeOn[i] != 1 || number-- > 0) continue;
      category =
          set->type >= 1 && set->type < SEASONAL_SETS ? set->type + SEASONAL_CATEGORY : SEASONAL_CATEGORY;
      index = i;
      return;
    }
  }
}

// --- Names ---

void UserInfo::cutTexts() {
  nickName = rules::readablePart(nickName, rules::NAME);
  greeting = rules::readablePart(greeting, rules::GREETING);
}

std::string UserInfo::getShopName() const {
  return m_kelpmoor->isKorean() ? "켈프무어 " + getShopName3() : "Kelpmoor " + getShopName3();
}

std::string UserInfo::getShopName2() const {
  return m_kelpmoor->isKorean() ? "요스카켈프무어 " + getShopName3() : getShopName();
}

std::string UserInfo::getShopName3() const {
  // Shop 12 is "12호점" in Korean and "No.12" otherwise.
  return m_kelpmoor->isKorean() ? itoa(shopNumber) + "호점" : "No." + itoa(shopNumber);
}

int UserInfo::getProfile() {
  constexpr int ownPhoto = 1;
  constexpr int logo = 2;
  // 0 means not decided yet. A chosen logo wins over a photo, and the result is stored, so a later
  // photo doesn't change it until setProfile does.
  if (profile == 0) profile = iconBg < 0 && photo ? ownPhoto : logo;
  return profile;
}
