#pragma once

#include <string>

#include "common/Text.h"
#include "engine/base/Object.h"

class FoodInfo;

// The rows of the catalogue's tables, field by field as the data files name them.

// Side dishes are kept by category and sub-category.
inline constexpr int SIDE_DISH_CATEGORIES = 8;
inline constexpr int SIDE_DISH_SUB_CATEGORIES = 5;

// What a decoration is worth at a grade above 0.
struct DecoUpgradeInfo {
  int grade = 0, gold = 0, sp = 0;
};

// What a recipe's level gives.
struct FoodUpgradeInfo {
  int level = 0, sec = 0, quantity = 0;

  // With what the kitchen's pet adds for that recipe.
  int getAddedQuantity(const FoodInfo& recipe) const;
};

// A larger floor: `h` tiles along x and `v` along y once it is bought.
struct ExpandInfo {
  int level = 0, mgrLevel = 0;
  double gold = 0;
  int cash = 0, diamond = 0;
  int exp = 0;  // twice the data file's value
  int v = 0, h = 0;
  int dir = 0, splock = 0, sp = 0, plusSp = 0;
  int item = 0;
};

// Packs in the currency shop. The field named after the pack is what it gives, `bonus` comes on top, the
// other currencies are its price.
struct CashPack {
  int cash = 0, bonus = 0, price = 0;
  float price2 = 0;
  int price3 = 0, id = 0, giftCard = 0;
};
struct GiftCardPack {
  int giftCard = 0, price = 0;
  float price2 = 0;
  int price3 = 0, id = 0;
};
struct DiamondPack {
  int diamond = 0, giftCard = 0, bonus = 0, id = 0;
};

class Gold : public engine::Object {
 public:
  int cash = 0, diamond = 0, gold = 0, bonus = 0, id = 0;
};

class GachaInfo : public engine::Object {
 public:
  int cash = 0, diamond = 0, gacha = 0, bonus = 0, id = 0;
};

// A restaurant grade, and the lowest score that reaches it.
struct GradeInfo {
  int grade = 0, score = 0;
  std::string name, name2;  // Korean, English

  const char* getName() const { return tr(name.c_str(), name2.c_str()); }
};

// What training staff to a level costs and gives. `upgradeTime` is in minutes.
struct UpgradeInfo {
  int level = 0, cash = 0, gold = 0, diamond = 0, upgradeTime = 0, exp = 0, sp = 0, capacity = 0;
};

struct PetUpgradeInfo {
  int level = 0, cnt = 0, exp = 0, sp = 0;
};

struct WhaleInfo {
  int id = 0, cash = 0, giftCard = 0, price = 0;
  float price2 = 0;
  int exp = 0, sp = 0;
  std::string name, name2, ccbi;

  const char* getName() const { return tr(name.c_str(), name2.c_str()); }
};

// An ingredient of the second floor's recipes. Its place in its category's list is its id.
struct IngredientInfo {
  int category = 0, id = 0;
  std::string name, name2, file;
  int price = 0, cooldown = 0;
};
