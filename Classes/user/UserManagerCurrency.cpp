#include "user/UserManager.h"

namespace {

constexpr int MAX_LEVEL = 999;
constexpr int EXP_PER_LEVEL = 100;

// Level L needs L x 100; what is left over carries on. The last level ends with no experience.
int gainLevels(int& level, int& exp, int amount) {
  if (amount == 0 || level == MAX_LEVEL) return 0;
  const int before = level;
  exp += amount;
  while (level < MAX_LEVEL && exp >= level * EXP_PER_LEVEL) {
    exp -= level * EXP_PER_LEVEL;
    ++level;
  }
  if (level == MAX_LEVEL) exp = 0;
  return level - before;
}

}  // namespace

int UserManager::getNextExp() const {
  return userInfo->level * EXP_PER_LEVEL;
}

int UserManager::getNextSocialExp() const {
  return userInfo->socialLevel * EXP_PER_LEVEL;
}

int UserManager::getNextFoodBankExp() const {
  return userInfo->foodBankLevel == 0 ? 100 : userInfo->foodBankLevel * 2000 - 1000;
}

int UserManager::addExpAndCheckLevleUp(int amount) {
  return gainLevels(userInfo->level, userInfo->exp, amount);
}

int UserManager::addSocialExpAndCheckLevleUp(int amount) {
  return gainLevels(userInfo->socialLevel, userInfo->socialExp, amount);
}

int UserManager::addFoodBankExpAndCheckLevleUp(int amount) {
  if (amount == 0) return 0;
  const int before = userInfo->foodBankLevel;
  userInfo->foodBankExp += amount;
  while (userInfo->foodBankExp >= getNextFoodBankExp()) {
    userInfo->foodBankExp -= getNextFoodBankExp();
    ++userInfo->foodBankLevel;
  }
  return userInfo->foodBankLevel - before;
}
