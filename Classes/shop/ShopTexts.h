#pragma once

#include <array>
#include <string>

// The state texts of the login answer, as received: Base64 texts that the main scene reads through the
// catalogue. The order is the one in which the answer's signature joins them.
enum ShopText {
  DECO_INFO,
  FOOD_INFO,
  FOOD_BASE_INFO,
  SOCIAL_FOOD_INFO,
  TRUCK_FOOD_INFO,
  COOKING_INFO,
  SOCIAL_COOKING_INFO,
  TRUCK_COOKING_INFO,
  STORAGE_INFO,
  FOOD_STORAGE_INFO,
  FOODSTUFF_STORAGE_INFO,
  SERVER_INFO,
  CHEF_INFO,
  CASHIER_INFO,
  UPGRADE_INFO,
  PET_INFO,
  WHALE_INFO,
  SHOP_TEXTS,
};
using ShopTexts = std::array<std::string, SHOP_TEXTS>;
