#pragma once

#include <iterator>

#include "Classes/rules/Goods.h"

// Rewarded videos: each is watched for one thing.
namespace rules {

// By the number that requests give it; of parts the first kind. After them comes the end of a dish's cooking.
inline constexpr Good VIDEO_GOODS[] = {VIRORU, TRUCK_PART, BOAT_PART, DRONE_PART, STORE_PART, PANTRY_PART};
inline constexpr int DISH_VIDEO = std::size(VIDEO_GOODS);

}  // namespace rules
