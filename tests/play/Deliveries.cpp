/*
 * Tells in words what the bike, car, drone and boat of the open restaurant are doing, one entry
 * for each, so that a test can compare two moments and a failure shows the difference. The helpers
 * write the parts that vehicles share, and deliveries joins them with what the player and the
 * boat's manager hold. richesForDeliveries makes the record with which a player can use all four.
 */
#include "tests/play/Deliveries.h"

#include "Kelpmoor.h"
#include "app/Text.h"
#include "bikeOrder/BikeOrder.h"
#include "boatOrder/BoatOrder.h"
#include "boatOrder/BoatOrderManager.h"
#include "carOrder/CarOrder.h"
#include "cipher/Base64.h"
#include "drone/Drone.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserInfo.h"

namespace {

// Tests look at how this text begins: "level 1 and more to come" while a vehicle is being raised,
// and "level 2" when that is done.
std::string levelOf(const Upgradable& vehicle) {
  return app::fill("level {}{}", vehicle.upgradeLevel, vehicle.upgrading ? " and more to come" : "");
}

// On its way, or back and not paid for.
std::string tripOf(const Courier& courier) {
  // Gold is looked at first, so a trip without any is "nowhere" whatever its time. With 500 gold
  // and 0 seconds left it is "back".
  const int gold = courier.getTrip().gold;
  const char* where = gold == 0 ? "nowhere" : courier.getSecondsLeft() > 0 ? "away" : "back";
  return app::fill("{}, {} with {} gold", levelOf(courier), where, gold);
}

// Each box begins with a comma, so the text can follow that of tripOf, and an order without boxes
// adds nothing.
std::string boxesOf(const PackedOrder& order) {
  std::string text;
  for (const PackedOrder::Box& box : order.getBoxes())
    text += app::fill(", {}x {}/{} for {}", box.portions, box.category, box.foodId, box.gold);
  return text;
}

}  // namespace

std::map<std::string, std::string> deliveries() {
  const Shop& floor = *ownFloor();
  const UserInfo& player = *ownRestaurant()->owner;
  const auto& bike = *floor.thing<BikeOrder>();
  const auto& car = *floor.thing<CarOrder>();
  const auto& drone = *floor.thing<Drone>();
  const auto& boat = *floor.thing<BoatOrder>();

  std::map<std::string, std::string> all{{"bike", tripOf(bike)},
                                         {"car", tripOf(car) + boxesOf(car)},
                                         {"drone", tripOf(drone) + boxesOf(drone)},
                                         {"boat", levelOf(boat)}};
  // The bike's dishes are in three lists of the player that belong together by index, so the other
  // two must be at least as long as bikeFoodCnt.
  for (std::size_t i = 0; i < player.bikeFoodCnt.size(); ++i)
    all["bike"] +=
        app::fill(", {}x {}/{}", player.bikeFoodCnt[i], player.bikeChefId[i], player.bikeFoodId[i]);
  // At level 0 the entry stays at "level 0" or its upgrade, with no word about an arrival or rows.
  if (boat.upgradeLevel == 0) return all;
  all["boat"] += boat.getArrivalRemain() > 0 ? ", on its way" : ", here";
  for (const BoatVisit::Row& row : m_kelpmoor->boatOrderManager->visit.rows)
    all["boat"] += app::fill(", {}x {}/{} in boxes {}", row.cnt, row.chefId, row.foodId, row.status);
  return all;
}

std::map<std::string, std::string> richesForDeliveries() {
  // Nested lists are kept in the record as Base64 of their XML, while plain numbers stay readable.
  const auto sent = [](const std::string& text) { return cipher::base64_encode(text); };
  std::map<std::string, std::string> riches{
      {"level", "100"},
      {"gold", "30000000"},
      {"cash", "9000"},
      {"bestScore", "7000"},
      {"foodInfo", sent("<fi></fi>")},
      {"foodStorageInfo", sent("<fi><o c='0' i='0' q='9000'/><o c='0' i='1' q='9000'/>"
                               "<o c='1' i='0' q='9000'/><o c='1' i='1' q='9000'/></fi>")},
      {"upgradeInfo", sent("<upgradeInfo><upgrade><category>20</category><itemId>0</itemId>"
                           "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")},
      {"cafe.bestScore", "700"},
      {"cafe.decoInfo", sent("<di h='7' v='7'><ov i='0' h='0' v='0' d='3'/><ov i='1' h='2' v='0' d='3'/>"
                             "<ov i='2' h='4' v='0' d='3'/></di>")},
      {"cafe.foodStorageInfo", sent("<fi><o c='0' i='0' q='900'/></fi>")}};
  for (int kind = 1; kind <= 10; ++kind) riches["boatItem" + std::to_string(kind)] = "10";
  for (int kind = 1; kind <= 3; ++kind) riches["droneItem" + std::to_string(kind)] = "8";
  return riches;
}
