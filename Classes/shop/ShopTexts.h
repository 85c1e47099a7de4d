#pragma once

#include <array>
#include <string>

// The texts in which the server keeps a restaurant, as received: Base64 texts that each floor reads through
// the catalogue. Those of the first floor come with the login, in the order in which the answer's signature
// joins them. The second floor has some of them, too, and a few more.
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
  LOGIN_TEXTS,
  MANAGER_INFO = LOGIN_TEXTS,
  FOOD_STORE_INFO,
  PANTRY_INFO,
  SHOP_TEXTS,
};
using ShopTexts = std::array<std::string, SHOP_TEXTS>;
