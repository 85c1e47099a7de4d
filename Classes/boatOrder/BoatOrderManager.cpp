/*
 * Draws what the boat will ask for, and carries each step of a visit to the server. Everything
 * turns on the public visit: a request for a visit empties it, the next order is drawn into it and
 * sent, and the answer then overwrites it with what the server has stored. The other requests
 * leave visit alone, so whoever loads boxes has to mark them there itself. Until one of the two
 * visit requests is answered, both times stay 0.
 */
#include "boatOrder/BoatOrderManager.h"

#include <algorithm>
#include <pugixml.hpp>
#include <vector>

#include "Kelpmoor.h"
#include "boatOrder/BoatOrder.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/OvenDeco.h"
#include "franchise/FrInfo.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

namespace {

constexpr int VISIT = 1035;
constexpr int NEXT_VISIT = 1036;

// For each row, of those who are there: as different ones as possible.
std::vector<int> drawChefs(std::vector<int> chefs) {
  // With more chefs than rows, each is drawn at random and taken out, so no oven is used twice.
  // Otherwise they go round in turn: two chefs give places 0, 1, 0, 1. With three, the first rows
  // take one each and the fourth is drawn among them, or it would always go to the first one.
  const int count = static_cast<int>(chefs.size());
  std::vector<int> drawn;
  for (int row = 0; row < rules::BOAT_ROWS; ++row) {
    const bool isDrawn = count > rules::BOAT_ROWS || (count == 3 && row == count);
    const int place = isDrawn ? QtUtil::MakeRand(0, static_cast<int>(chefs.size()) - 1) : row % count;
    drawn.push_back(chefs[place]);
    if (count > rules::BOAT_ROWS) chefs.erase(chefs.begin() + place);
  }
  return drawn;
}

// The name of a row's value: "order1Cnt".
std::string named(std::size_t row, const char* value) {
  return "order" + std::to_string(row + 1) + value;
}

// As a request tells a reward that it could be: a part by its kind from 1 on, anything else by its amount.
int toldAs(rules::Good first, const Reward& reward) {
  // 0 means that the reward isn't of this sort, so a request can name all sorts and fill one. With
  // several kinds, first + 2 is told as 3.
  const int kinds = rules::namesOf(first).kinds;
  if (reward.good < first || reward.good >= first + kinds) return 0;
  return kinds > 1 ? reward.good - first + 1 : reward.count;
}

}  // namespace

bool BoatVisit::isComplete() const {
  // Compared as a whole, so the bits of all boxes and no others have to be set.
  return std::ranges::all_of(rows, [](const Row& row) { return row.status == rules::FULL_BOAT_ROW; });
}

// --- The next order ---

void BoatOrderManager::drawOrder() {
  constexpr int draws = 10;  // until a dish comes twice
  const Shop& floor = *ownFloor();
  const int level = floor.thing<BoatOrder>()->upgradeLevel;
  std::vector<int> ovens;
  for (const auto& oven : floor.ovenList) ovens.push_back(oven->itemId);
  std::ranges::sort(ovens);
  const std::vector<int> chefs = drawChefs(ovens);
  for (std::size_t i = 0; i < chefs.size(); ++i) {
    const int chef = chefs[i];
    const int trainings = ShopInfoManager::getOvenDeco(&floor, chef)->chef->getUpgradeLevel();
    const auto [first, last] = rules::boatRecipes(level, trainings);
    const FoodInfo* food = nullptr;
    const auto isOrdered = [&](const BoatVisit::Row& row) {
      return row.chefId == chef && row.foodId == food->id;
    };
    // Rows that aren't drawn yet hold -1 and match nothing. If all ten draws hit dishes that this
    // chef already has in the order, the last one stays, so two rows can ask for the same dish.
    for (int draw = 0; draw < draws; ++draw) {
      food =
          m_kelpmoor->userManager->cookBookInfoManager->getFoodInfo(chef, QtUtil::MakeRand(first, last), 0);
      if (!food || std::ranges::none_of(visit.rows, isOrdered)) break;
    }
    // The row keeps its -1 and 0 portions, and is sent like that.
    if (!food) continue;
    const int appetite = QtUtil::MakeRand(0, rules::BIGGEST_BOAT_APPETITE);
    visit.rows[i] = {
        .chefId = chef,
        .foodId = food->id,
        .cnt = rules::boatPortions(chef, food->id, food->getFoodLevel(), food->getBonus(), appetite)};
  }
}

// --- Requests ---

Request* BoatOrderManager::getBoatOrderInfo() {
  visit = {};
  return sendPlain(VISIT, RequestFields(2).user());
}

Request* BoatOrderManager::setBoatOrderInfo() {
  // drawOrder compares with the rows in visit, so those of the last order have to go first.
  visit = {};
  drawOrder();
  RequestFields fields;
  fields.user().needed();  // the old order is gone
  for (std::size_t i = 0; i < visit.rows.size(); ++i) {
    const BoatVisit::Row& row = visit.rows[i];
    fields.add(named(i, "ChefId"), row.chefId).add(named(i, "FoodId"), row.foodId);
    fields.add(named(i, "Cnt"), row.cnt);
  }
  return sendSigned(NEXT_VISIT, fields);
}

Request* BoatOrderManager::getBoat(int cash) {
  return sendSigned(1039, RequestFields().user().add("cash", cash));
}

Request* BoatOrderManager::loadFood(int row, int box, int gold, bool usedStorage) {
  RequestFields fields;
  // Boxes are counted through all rows from 0: with four in a row, row 2 and box 1 give 9.
  fields.user().add("box", row * rules::BOAT_BOXES + box);
  return sendSigned(
      1061, fields.earnings(1061, {.withStorage = usedStorage}, RequestFields().add("boatGold", gold)));
}

Request* BoatOrderManager::loadFoodAll(const BoatVisit::Boxes& boxes, int gold, bool usedStorage) {
  RequestFields fields;
  fields.user();
  // These are the bits of the boxes loaded now, not the whole status of the row.
  for (std::size_t i = 0; i < boxes.size(); ++i) fields.add("status" + std::to_string(i + 1), boxes[i]);
  return sendSigned(
      1066, fields.earnings(1066, {.withStorage = usedStorage}, RequestFields().add("boatGold", gold)));
}

Request* BoatOrderManager::completeOrder(const Reward& drawn, int exp, int gold) {
  RequestFields fields;
  fields.userWithName().add("exp", exp).add("diamond", toldAs(rules::DIAMOND, drawn));
  fields.add("cash", toldAs(rules::VIRORU, drawn)).add("coupon", toldAs(rules::RECIPE_PIECE, drawn));
  fields.add("gold", gold).add("cookingMasterCoupon", toldAs(rules::MASTERY_COUPON, drawn));
  fields.add("foodStoreItem", toldAs(rules::STORE_PART, drawn));
  fields.add("frId", m_kelpmoor->userManager->frInfo->frId).challenge(Action::COMPLETE_BOAT_ORDER);
  return sendSigned(1085, fields);
}

Request* BoatOrderManager::buyBoatItem(int kind, bool forScroll) {
  return sendSigned(1088, RequestFields().user().add("itemId", kind).add("scroll", forScroll ? 1 : 0));
}

// --- Answers ---

// What the server has stored takes the place of what was drawn.
bool BoatOrderManager::readAnswer(int opCode, const pugi::xml_node& body) {
  if (m_result != 0) return false;
  if (opCode != VISIT && opCode != NEXT_VISIT) return true;
  pugi::xml_document block;
  if (!openBlock(body, "boatOrderInfo", player().sessionId, block)) return false;
  const pugi::xml_node values = block.child("boatOrderInfo");
  // A failed answer has returned before this and leaves visit as it was.
  visit = {};
  xml::read(values, "arrivalTime", visit.arrivalTime);
  xml::read(values, "departureTime", visit.departureTime);
  for (std::size_t i = 0; i < visit.rows.size(); ++i) {
    const auto read = [&](const char* value, int& field) {
      // The field is its own fallback, so a value that the answer lacks stays at -1 or 0.
      field = values.child(named(i, value).c_str()).text().as_int(field);
    };
    read("ChefId", visit.rows[i].chefId);
    read("FoodId", visit.rows[i].foodId);
    read("Cnt", visit.rows[i].cnt);
    read("Status", visit.rows[i].status);
  }
  return true;
}
