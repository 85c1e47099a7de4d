/*
 * Works out what friends can buy from the owner's dish in slot 0 and records what they bought. The
 * constructor finds that dish and its full quantity; dish compares this with the portions already
 * sold, in "touch", and sellPortion raises that count and writes the cookings back to the owner.
 */
#include "server/requests/StandSales.h"

#include "server/Catalogue.h"
#include "server/Game.h"
#include "server/requests/Friendship.h"
#include "server/requests/Neighbours.h"

namespace server {
namespace {

std::int64_t valueOfDish(const Game& game, std::int64_t dish, const char* name) {
  const pugi::xml_document& file = dataFile(game.settings(), "info/cook/social_food_info.xml");
  const std::string id = std::to_string(dish);
  return file.child("foodInfo").find_child_by_attribute("foodId", id.c_str()).attribute(name).as_llong();
}

}  // namespace

StandSales::StandSales(const Game& game, const Player& owner)
    : m_cookings(owner, "socialCookingInfo", "socialCookingInfo", "socialCooking"),
      m_first(m_cookings.find({{"slotId", 0}})) {
  if (m_first) m_portions = valueOfDish(game, valueOf(m_first, "foodId"), "quantity");
}

std::int64_t StandSales::dish(std::int64_t at) const {
  // An end time that has passed is enough, even while the status still says cooking. Of 10
  // portions, the last sells at a "touch" of 9; at 10 the answer is -1.
  const bool isCooked = valueOf(m_first, "status") == 0 || valueOf(m_first, "endTime") <= at;
  return m_first && isCooked && valueOf(m_first, "touch") < m_portions ? valueOf(m_first, "foodId") : -1;
}

void StandSales::sellPortion(Player& owner) {
  setValue(m_first, "touch", valueOf(m_first, "touch") + 1);
  m_cookings.keep(owner);
}

// Neighbours always cook more.
void StandSales::sellToPlayer(Game& game, Player& owner) {
  if (!isNeighbour(owner) && canStillReceive(game, owner, PORTION)) sellPortion(owner);
}

std::string StandSales::toldToFriends(std::int64_t at) const {
  if (!m_first) return "";
  pugi::xml_document document;
  pugi::xml_node told = document.append_child("socialCookingInfo");
  for (const pugi::xml_node value : m_first) told.append_copy(value);
  // Changed in the copy only; the owner's own record keeps its status.
  if (valueOf(told, "endTime") <= at) setValue(told, "status", 0);
  return encodeState(document);
}

std::int64_t priceOfStandDish(const Game& game, std::int64_t dish) {
  return valueOfDish(game, dish, "price");
}

}  // namespace server
