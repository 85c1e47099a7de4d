#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Classes/rules/Grades.h"
#include "Classes/rules/Upgrades.h"
#include "server/Row.h"

namespace server {

class Player;

// The deliveries of bike, car and drone. What the player's record knows of a trip begins with the vehicle's
// name: "bikeTime", "bikeGold", "bikeBonus"; the car's stands on the second floor, "cafe.car".

[[noreturn]] void refuseTrip();
// Refuses as long as there is none.
std::int64_t levelOfVehicle(const Player& player, rules::UpgradeCategory category);
// It is raised a level, which happens at home. The first one may take a grade of that tier.
void raiseVehicle(Exchange& exchange, rules::UpgradeCategory category, const std::string& vehicle,
                  std::optional<rules::Tier> tier = {});

// It leaves and comes back after so many seconds with the gold, and so many percent more while an event runs.
void beginTrip(Exchange& exchange, const std::string& vehicle, std::int64_t seconds, std::int64_t gold,
               std::int64_t bonus);
// Something is found on the way, and this experience. Answers how lucky the player can be at best.
int findExp(Exchange& exchange);
// It is back now, for viroru.
void finishTrip(Exchange& exchange, const std::string& vehicle);
// It is back, and the player takes the gold.
void collectTrip(Exchange& exchange, const std::string& vehicle);

// --- What the player packs for car and drone: "droneFoodCategory1" … are the first box, which is empty while
// it has no portions. Customers take turns by "droneWhere".

struct Boxes {
  const char* vehicle;
  int count;
  int floor;  // where the dishes are from
};
// One dish leaves the tables and the food storage for the request's box.
void packBox(Exchange& exchange, const Boxes& boxes, std::int64_t portions);
// It leaves with all boxes.
void beginPackedTrip(Exchange& exchange, const Boxes& boxes, std::int64_t seconds, std::int64_t bonus = 0);
// It has brought the gold, and the next customer waits.
void collectPackedTrip(Exchange& exchange, const Boxes& boxes);
// The game takes dish 0 for a dish.
void tellBoxes(Player& shown, const Boxes& boxes);

}  // namespace server
