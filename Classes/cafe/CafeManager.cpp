/*
 * Keeps the record of the player's second floor and sends the requests that fetch or change it.
 * getCafeInfo asks for the whole record; readAnswer first opens the player's block and the signed
 * texts, and only then lets readPlayer spread the numbers over this object, the tutorial's step
 * and the saved layouts in UserInfo. The other requests bring back nothing but a result, so their
 * callers update the fields themselves. The takeout methods also look at the floor itself, and
 * have an answer for when it isn't there.
 */
#include "cafe/CafeManager.h"

#include <algorithm>
#include <numeric>
#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "character/guest/TakeoutGuests.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/OvenDeco.h"
#include "foodStore/FoodStoreManager.h"
#include "network/Messages.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "rules/Recipes.h"
#include "rules/Reputation.h"
#include "rules/Results.h"
#include "rules/Takeout.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/CafeTutorialManager.h"
#include "user/UserManager.h"

using xml::read;

namespace {

// Only the answer to GET_CAFE has contents that readAnswer reads.
enum OpCode { GET_CAFE = 11091, RAISE_SKILL = 908, CHANGE_MANAGER = 1094 };

// In the order in which their signature joins them.
constexpr std::pair<const char*, ShopText> TEXTS[] = {
    {"decoInfo", DECO_INFO},
    {"foodInfo", FOOD_INFO},
    {"foodBaseInfo", FOOD_BASE_INFO},
    {"cookingInfo", COOKING_INFO},
    {"managerInfo", MANAGER_INFO},
    {"chefInfo", CHEF_INFO},
    {"cashierInfo", CASHIER_INFO},
    {"upgradeInfo", UPGRADE_INFO},
    {"foodStoreInfo", FOOD_STORE_INFO},
    {"pantryInfo", PANTRY_INFO},
    {"foodStorageInfo", FOOD_STORAGE_INFO},
};

// "pantryItem1" to "pantryItem3".
template <class Numbers>
void readEach(const pugi::xml_node& player, const std::string& name, Numbers& numbers) {
  // The record counts from 1 and the arrays from 0: numbers[0] comes from "cookingSlot1". The
  // array's size decides how many names are asked for.
  for (std::size_t i = 0; i < numbers.size(); ++i)
    read(player, (name + std::to_string(i + 1)).c_str(), numbers[i]);
}

// Each slot takes its dishes from the cook book of the chef with the same number.
int chefLevel(int slot) {
  // Floors count from 0, so 1 is the second one. Without it, or when no oven's chef has this
  // number, the level is 0.
  const Shop* cafe = ownFloor(1);
  if (!cafe) return 0;
  const auto oven =
      std::ranges::find_if(cafe->ovenList, [slot](const auto& one) { return one->chef->getId() == slot; });
  return oven == cafe->ovenList.end() ? 0 : (*oven)->chef->getUpgradeLevel();
}

}  // namespace

// Lists each field by hand, so a new one has to be added here as well, or it keeps its value from
// before. The food categories go back to -1, as in their initializer, and not to 0 like the rest.
void CafeManager::Init() {
  texts = {};
  specialPoint = bestScore = bestScoreThisWeek = rankingScore = managerSkill = treasureCnt = 0;
  treasureTime = boostStartTime = boostEndTime = 0;
  cookingSlot = {};
  foodStoreItem = pantryItem = {};
  togoGuest = nextTogoGuest = {};
  togoGuestTime = {};
  carTime = 0;
  carGold = carBonus = carWhere = 0;
  carFoodCategory.fill(-1);
  carFoodId = carFoodCnt = carFoodGold = {};
}

// Changes only what the game holds. The server hears of the new level through managerSkillUp.
void CafeManager::addSkill() {
  m_kelpmoor->foodStoreManager->addUnits();
  ++managerSkill;
}

int CafeManager::getSkillSp(int level) {
  return rules::reputationOfManagerSkill(level);
}

int CafeManager::getCarFoodGold() const {
  return std::accumulate(carFoodGold.begin(), carFoodGold.end(), 0);
}

// The fraction is cut off: 7.9 seconds give 7. For a time still to come the result is negative.
int CafeManager::getElapsedTime(double since) {
  return static_cast<int>(m_kelpmoor->userManager->getServerTimeSecs() - since);
}

// Draws the dish first, since its recipe decides how large the order can be. Training above 6 adds
// no further dishes: a chef of level 9 draws from as many as one of level 6. The result goes to
// nextTogoGuest alone; the order of the guest who waits stays as it is.
void CafeManager::setToGoGuestNextFood(int slot) {
  constexpr int best = 6;  // training that brings a recipe
  TogoOrder& next = nextTogoGuest.at(slot);
  next.foodId = QtUtil::MakeRand(0, rules::recipesOfChef(std::min(chefLevel(slot), best)) - 1);
  const FoodInfo* recipe =
      m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(slot, next.foodId, 1);
  // An unknown recipe counts as one without added quantity, so there is an order all the same.
  next.foodCnt = rules::takeoutOrder(1, recipe ? recipe->getAddedQuantity() : 0,
                                     QtUtil::MakeRand(0, rules::BEST_APPETITE));
}

// The dish is compared last, because togoGuest says something about a guest only if the slot has
// one and no seconds are left. Without a second floor or its TakeoutGuests the answer is no.
bool CafeManager::checkTogo(int slot, int foodId) const {
  const Shop* cafe = ownFloor(1);
  auto* guests = cafe ? cafe->thing<TakeoutGuests>() : nullptr;
  return guests && guests->guestOf(slot) && guests->secondsLeft(slot) == 0 &&
         togoGuest.at(slot).foodId == foodId;
}

// --- Requests ---

Request* CafeManager::getCafeInfo() {
  return sendSigned(GET_CAFE, RequestFields().userWithName().needed());
}

// Sends its arguments as they are and changes no field. The reputation has to be reckoned
// beforehand, with the new level's gain in it.
Request* CafeManager::managerSkillUp(int level, int giftCard, int specialPointThen) {
  return sendSigned(RAISE_SKILL, RequestFields()
                                     .userWithName()
                                     .add("level", level)
                                     .add("giftCard", giftCard)
                                     .add("specialPoint", specialPointThen));
}

Request* CafeManager::updateManagerInfo(int sex, const std::string& name) {
  return sendSigned(CHANGE_MANAGER, RequestFields().userWithName().add("sex", sex).add("name", name));
}

void CafeManager::onHttpRequestFailed(const engine::Callback<bool>& callback) {
  callback(fail(MSG_CONNECTION_ERROR, rules::SERVER_ERROR));
}

// A result other than 0 fails whatever was asked, and for the other requests a 0 is all that is
// needed. The player's numbers are read last, so if either part can't be opened they stay as they
// were.
bool CafeManager::readAnswer(int opCode, const pugi::xml_node& body) {
  if (m_result != 0 || opCode != GET_CAFE) return m_result == 0;
  pugi::xml_document block;
  if (!openBlock(body, "userInfo", player().sessionId, block)) return false;
  std::vector<SignedText> received;
  // Points at the entries of texts themselves, so that openTexts has a place to put each one.
  for (const auto& [name, text] : TEXTS) received.push_back({name, &texts.at(text)});
  if (!openTexts(body, "shopInfoCRC", received)) return false;
  readPlayer(block.child("userInfo"));
  return true;
}

// The parameter hides the global function player(), which is why the layouts below are reached
// with ::player().
void CafeManager::readPlayer(const pugi::xml_node& player) {
  constexpr int second = 1;
  read(player, "specialPoint", specialPoint);
  read(player, "treasureTime", treasureTime);
  read(player, "treasureCnt", treasureCnt);
  read(player, "bestScore", bestScore);
  read(player, "bestScoreThisWeek", bestScoreThisWeek);
  read(player, "boostStartTime", boostStartTime);
  read(player, "boostEndTime", boostEndTime);
  read(player, "skill1", managerSkill);
  readEach(player, "cookingSlot", cookingSlot);
  readEach(player, "pantryItem", pantryItem);
  readEach(player, "foodStoreItem", foodStoreItem);
  readEach(player, "togoGuestTime", togoGuestTime);
  for (std::size_t i = 0; i < togoGuest.size(); ++i) {
    read(player, ("togoGuestFood" + std::to_string(i + 1)).c_str(), togoGuest[i].foodId);
    read(player, ("togoGuestCnt" + std::to_string(i + 1)).c_str(), togoGuest[i].foodCnt);
  }
  read(player, "carTime", carTime);
  read(player, "carGold", carGold);
  read(player, "carBonus", carBonus);
  read(player, "carWhere", carWhere);
  readEach(player, "carFoodCategory", carFoodCategory);
  readEach(player, "carFoodId", carFoodId);
  readEach(player, "carFoodCnt", carFoodCnt);
  readEach(player, "carFoodGold", carFoodGold);
  // The tutorial's progress is saved in this record too, but kept by its own manager.
  read(player, "tutorial", m_kelpmoor->cafeTutorialManager->step);

  // The saved layouts of both floors stand in the player's record.
  UserInfo& user = ::player();
  read(player, "storageIndex", user.storageIndex[second]);
  read(player, "storageCnt", user.storageCnt[second]);
  read(player, "sizeIndex", user.sizeIndex[second]);
  read(player, "friendStorage", user.friendStorage[second]);
  // The outer walls are one set, without an index for the floor, unlike the floors and walls
  // below.
  readEach(player, "outerWallId", user.outerWallId);
  readEach(player, "floorId", user.floorId[second]);
  readEach(player, "wallId", user.wallId[second]);
  // What has just been read is also what is saved, so both start out equal.
  user.savedStorageIndex[second] = user.storageIndex[second];
  // -1 means that no layout was chosen for friends, and they see the current one: with
  // storageIndex 2 it becomes 2. This needs storageIndex to have been read already.
  if (user.friendStorage[second] == -1) user.friendStorage[second] = user.storageIndex[second];
}
