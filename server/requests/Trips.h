#pragma once

#include <cstdint>
#include <string>

#include "server/Row.h"

namespace server {

class Player;

// The deliveries of bike, car and drone. What the player's record knows of a trip begins with the vehicle's
// name: "bikeTime", "bikeGold", "bikeBonus"; the car's stands on the second floor, "cafe.car".

[[noreturn]] void refuseTrip();
// Refuses as long as there is none.
std::int64_t levelOfVehicle(const Player& player, std::int64_t category);

// It leaves and comes back after so many seconds with the gold.
void beginTrip(Exchange& exchange, const std::string& vehicle, std::int64_t seconds, std::int64_t gold);
// It is back now, for viroru.
void finishTrip(Exchange& exchange, const std::string& vehicle);
// It is back, and the player takes the gold.
void collectTrip(Exchange& exchange, const std::string& vehicle);

}  // namespace server
