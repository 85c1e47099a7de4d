/*
 * Applies the level rules to the player's three ladders: normal, social and food bank. The rules
 * work out a new rank from the old one and the amount, and `gain` writes it back to the record.
 */
#include "user/UserManager.h"

#include "rules/Levels.h"
#include "rules/Sales.h"

namespace {

// Answers the levels gained.
int gain(int& level, int& exp, const rules::Rank& after) {
  const int before = level;
  level = static_cast<int>(after.level);
  exp = static_cast<int>(after.exp);
  return level - before;
}

}  // namespace

int UserManager::getCashGoldRatio() {
  return rules::GOLD_OF_VIRORU;
}

int UserManager::getDiamondGoldRatio() {
  return rules::GOLD_OF_DIAMOND;
}

int UserManager::getNextExp() const {
  return static_cast<int>(rules::expToNextLevel(userInfo->level));
}

int UserManager::getNextSocialExp() const {
  return static_cast<int>(rules::expToNextLevel(userInfo->socialLevel));
}

int UserManager::getNextFoodBankExp() const {
  return static_cast<int>(rules::expToNextFoodBankLevel(userInfo->foodBankLevel));
}

int UserManager::addExpAndCheckLevleUp(int amount) {
  UserInfo& user = *userInfo;
  // The rule's result is worked out before `gain` begins to write, so it sees the old level and
  // experience.
  return gain(user.level, user.exp, rules::gainExp({user.level, user.exp}, amount));
}

int UserManager::addSocialExpAndCheckLevleUp(int amount) {
  UserInfo& user = *userInfo;
  return gain(user.socialLevel, user.socialExp, rules::gainExp({user.socialLevel, user.socialExp}, amount));
}

int UserManager::addFoodBankExpAndCheckLevleUp(int amount) {
  UserInfo& user = *userInfo;
  return gain(user.foodBankLevel, user.foodBankExp,
              rules::gainFoodBankExp({user.foodBankLevel, user.foodBankExp}, amount));
}
