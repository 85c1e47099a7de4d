#pragma once

#include <map>
#include <string>

// What the vehicles of the restaurant that is open do and have on board. The next start shows the same.
std::map<std::string, std::string> deliveries();

// The record of somebody with all grades, a cafe and dishes in both storages, who can have every vehicle and
// raise it once. Guests find empty tables.
std::map<std::string, std::string> richesForDeliveries();
