/*
 * Turns each change to a dish, recipe or oven into one signed request, and returns that request to
 * the caller. The op code selects the action, and sometimes the floor as well; where one code
 * serves both floors, the floor travels as a field or inside the earnings report. Requests that
 * finish a cooking carry a challenge, while those that move or bin a dish carry the earnings.
 */
#include "cookbook/CookingManager.h"

#include "Kelpmoor.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingInfo.h"
#include "network/RequestFields.h"
#include "pantry/PantryManager.h"
#include "tutorial/CafeTutorialManager.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

namespace {

// The static empty string outlives the call, so a reference to it can be returned when the recipe
// isn't found; the request then goes out with an empty name.
const std::string& recipeName(const CookingInfo& cooking, int floor) {
  static const std::string none;
  const FoodInfo* recipe =
      m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(cooking.category, cooking.foodId, floor);
  return recipe ? recipe->getName() : none;
}

// Both ingredientList pieces are written even when there are no ingredients, so the element is
// there in any case. Shelf, id and count become attributes of each entry between them.
std::string ingredientList(const std::vector<IngredientItemInfo>& ingredients) {
  std::string text = XmlWriter::writeEleName("ingredientList", 3, 0);
  for (const IngredientItemInfo& one : ingredients) {
    text += XmlWriter::writeEleCompleteWithAttributes(
        "ingredient", 1, {"shelfId", "foodId", "cnt"},
        {std::to_string(one.shelf), std::to_string(one.id), std::to_string(one.cnt)});
  }
  return text + XmlWriter::writeEleName("ingredientList", 3, 1);
}

}  // namespace

// --- Cooking ---

Request* CookingManager::CookingCreate(const CookingInfo* cooking, int gold, int discount,
                                       const std::string& chefName) {
  RequestFields fields;
  // The name is looked up among the recipes of floor 0, the only floor this request is for; the
  // cafe has its own below.
  fields.user()
      .add("chefId", cooking->chefId)
      .cdata("chefName", chefName)
      .add("slotId", cooking->slotId)
      .add("foodCategory", cooking->category)
      .add("foodId", cooking->foodId)
      .cdata("name", recipeName(*cooking, 0))
      .add("endTime", cooking->endTime)
      .add("gold", gold)
      .add("qty", cooking->quantity)
      .add("discount", discount);
  // The same request starts the first and the second dish of the tutorial, so both steps are put
  // to it before the fields are signed.
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  tutorial.tellNext(fields, rules::COOK_FIRST_DISH);
  tutorial.tellNext(fields, rules::COOK_SECOND_DISH);
  return sendSigned(6042, fields);
}

Request* CookingManager::CafeCookingCreate(const CookingInfo* cooking, const std::string& chefName, int gold,
                                           int discount, const std::vector<IngredientItemInfo>& ingredients) {
  RequestFields fields;
  fields.user()
      .add("chefId", cooking->chefId)
      .cdata("chefName", chefName)
      .add("slotId", cooking->slotId)
      .add("foodCategory", cooking->category)
      .add("foodId", cooking->foodId)
      .cdata("name", recipeName(*cooking, 1))
      .add("endTime", cooking->endTime)
      .add("gold", gold)
      .add("discount", discount)
      .add("qty", cooking->quantity);
  // The tutorial of the cafe is a separate manager with its own steps, so the one used for floor 0
  // isn't asked here.
  m_kelpmoor->cafeTutorialManager->tellNext(fields, rules::BAKE);
  fields.elements(ingredientList(ingredients));
  // The pantry is written out as it stands at this moment. Whether the caller has already taken
  // the ingredients out therefore decides what is reported beside the ingredient list.
  return sendSigned(1097, fields.state("pantryInfo", m_kelpmoor->pantryManager->pantryInfoToXml2()));
}

// Shared by both floors. The op code and the floor have to match, 6043 with 0 and 1200 with 1,
// because the floor isn't a field of its own here and goes only into the challenge. All three ways
// to pay are written each time: for a potion that is cash 0, potion 1 and videoAdRewardId 0.
Request* CookingManager::sendComplete(int opCode, int floor, const CookingInfo& cooking,
                                      const std::string& chefName, int cash, int potion,
                                      std::int64_t videoAdRewardId) {
  return sendSigned(opCode, RequestFields()
                                .userWithName()
                                .add("chefId", cooking.chefId)
                                .cdata("chefName", chefName)
                                .add("slotId", cooking.slotId)
                                .add("foodCategory", cooking.category)
                                .add("foodId", cooking.foodId)
                                .add("cash", cash)
                                .add("potion", potion)
                                .add("videoAdRewardId", videoAdRewardId)
                                .challenge(Action::COOK, {.floor = floor}));
}

Request* CookingManager::CookingComplete(const CookingInfo* cooking, const std::string& chefName, int cash,
                                         int potion, std::int64_t videoAdRewardId) {
  return sendComplete(6043, 0, *cooking, chefName, cash, potion, videoAdRewardId);
}

Request* CookingManager::CafeCookingComplete(const CookingInfo* cooking, const std::string& chefName,
                                             int cash, int potion, std::int64_t videoAdRewardId) {
  return sendComplete(1200, 1, *cooking, chefName, cash, potion, videoAdRewardId);
}

// One op code serves both floors, hence the floor field next to the one in the challenge. No
// payment is sent, since the time has run out by itself, and the player is named by fields written
// one by one.
Request* CookingManager::CookingCheckComplete(const CookingInfo* cooking, int floor) {
  return sendSigned(6044, RequestFields()
                              .add("sessionId", player().sessionId)
                              .add("userId", player().userId)
                              .cdata("nickname", player().nickName)
                              .add("floor", floor)
                              .add("chefId", cooking->chefId)
                              .add("slotId", cooking->slotId)
                              .add("foodCategory", cooking->category)
                              .add("foodId", cooking->foodId)
                              .challenge(Action::COOK, {.floor = floor}));
}

// The place is given by floor, chef and slot, and the gold is the refund that the caller has
// worked out beforehand; it isn't calculated here.
Request* CookingManager::CookingDelete(const CookingInfo* cooking, const std::string& chefName, int gold,
                                       int floor) {
  return sendSigned(6017, RequestFields()
                              .user()
                              .add("floor", floor)
                              .add("chefId", cooking->chefId)
                              .cdata("chefName", chefName)
                              .add("slotId", cooking->slotId)
                              .add("foodId", cooking->foodId)
                              .add("gold", gold));
}

// --- Dishes on their way ---

Request* CookingManager::CookingMove(const CookingInfo* cooking, int exp, int foodCnt, int foodLevel,
                                     int bonusExp) {
  RequestFields fields;
  fields.user()
      .add("chefId", cooking->chefId)
      .add("slotId", cooking->slotId)
      .add("exp", exp)
      .add("foodCnt", foodCnt)
      .add("foodLevel", foodLevel)
      .add("bonusExp", bonusExp);
  // The tutorial step is collected in fields of its own and handed to the earnings, so that it
  // becomes part of that report instead of following the bonus experience directly.
  RequestFields step;
  m_kelpmoor->tutorialManager->tellNext(step, rules::FILL_TABLE);
  return sendSigned(6016, fields.earnings(6016, {}, step));
}

// Unlike the move on floor 0, this sends no food level and no tutorial step, but the pantry item
// that came with the dish.
Request* CookingManager::CafeCookingMove(const CookingInfo* cooking, int exp, int foodCnt, int pantryItem,
                                         int bonusExp) {
  return sendSigned(1098, RequestFields()
                              .user()
                              .add("chefId", cooking->chefId)
                              .add("slotId", cooking->slotId)
                              .add("exp", exp)
                              .add("foodCnt", foodCnt)
                              .add("bonusExp", bonusExp)
                              .add("pantryItem", pantryItem)
                              .earnings(1098));
}

// No oven or dish is named. What left the storage shows only in the earnings report, which is
// therefore asked to include the storage.
Request* CookingManager::CookingMoveFromStorage(int floor) {
  RequestFields step;
  m_kelpmoor->tutorialManager->tellNext(step, rules::SERVE_FROM_STORAGE);
  return sendSigned(16022,
                    RequestFields().user().earnings(16022, {.withStorage = true, .floor = floor}, step));
}

// Both kinds of move share this op code, and neither the dish nor the tables are named;
// withStorage is passed on to the earnings report.
Request* CookingManager::FoodMove(bool withStorage, int floor) {
  return sendSigned(16036,
                    RequestFields().user().earnings(16036, {.withStorage = withStorage, .floor = floor}));
}

// The dish is given by category and id with a count, not by chef and slot, since it no longer
// belongs to an oven.
Request* CookingManager::FoodRemove(int floor, int category, int foodId, int foodCnt) {
  return sendSigned(6035, RequestFields()
                              .user()
                              .add("floor", floor)
                              .add("category", category)
                              .add("foodId", foodId)
                              .add("foodCnt", foodCnt)
                              .earnings(6035));
}

// --- Ovens and recipes ---

Request* CookingManager::upgradeCookingSlot(int chefId, int floor) {
  // Here the op code alone tells the floor: 0 sends 6020, anything else 1096. No price is sent.
  return sendSigned(floor == 0 ? 6020 : 1096, RequestFields().userWithName().add("chefId", chefId));
}

// All three currency fields are written whichever one pays, so the caller's amounts decide which
// currency it is.
Request* CookingManager::FoodUpgrade(int floor, int chefId, int foodId, int foodLevel, int diamond, int cash,
                                     int gold) {
  return sendSigned(6048, RequestFields()
                              .user()
                              .add("floor", floor)
                              .add("chefId", chefId)
                              .add("foodId", foodId)
                              .add("foodLevel", foodLevel)
                              .add("diamond", diamond)
                              .add("cash", cash)
                              .add("gold", gold));
}

Request* CookingManager::HalloweenRecipeBuy(int type, int foodId, int minVersion) {
  return sendSigned(
      6041, RequestFields().user().add("type", type).add("foodId", foodId).add("minVersion", minVersion));
}

// Switching on and off share one request; the flag travels as 1 or 0.
Request* CookingManager::HalloweenRecipeOn(int type, int foodId, bool on) {
  return sendSigned(6047,
                    RequestFields().user().add("type", type).add("foodId", foodId).add("foodOn", on ? 1 : 0));
}
