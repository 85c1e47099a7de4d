#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "shop/MyShop.h"
#include "user/UserManager.h"

namespace {

constexpr int BOUNCE = 2;  // frames

}  // namespace

bool MyShop::spendGold(int amount) {
  UserManager& user = *m_kelpmoor->userManager;
  if (user.userInfo->getGold() < amount) return false;
  user.minusGold(amount);
  bounce.gold = BOUNCE;
  return true;
}

bool MyShop::spendCash(int amount) {
  UserManager& user = *m_kelpmoor->userManager;
  if (user.userInfo->getCash() < amount) return false;
  user.minusCash(amount);
  bounce.cash = BOUNCE;
  return true;
}

bool MyShop::spendDiamond(int amount) {
  UserManager& user = *m_kelpmoor->userManager;
  if (user.userInfo->getDiamond() < amount) return false;
  user.minusDiamond(amount);
  bounce.diamond = BOUNCE;
  return true;
}

bool MyShop::spendGacha(int amount) {
  UserManager& user = *m_kelpmoor->userManager;
  if (amount < 0 || user.userInfo->gacha < amount) return false;
  user.addGacha(-amount);
  bounce.gacha = BOUNCE;
  return true;
}

bool MyShop::spendGiftCard(int amount) {
  UserManager& user = *m_kelpmoor->userManager;
  if (amount < 0 || user.userInfo->giftCard < amount) return false;
  user.addGiftCard(-amount);
  bounce.giftCard = BOUNCE;
  return true;
}

void MyShop::addExp(int amount) {
  if (amount <= 0) return;
  if (m_kelpmoor->userManager->addExpAndCheckLevleUp(amount) > 0) m_levelUpPending = true;
  m_redraw.level = BOUNCE;
}

void MyShop::addSpecialPoint(int amount) {
  if (getFloor() == 0) m_kelpmoor->userManager->userInfo->addSpecialPoint(amount);
  m_redraw.sp = BOUNCE;
}
