/*
 * Serves the takeout orders of the second floor from the restaurant's cafe record, which holds for
 * each oven the present guest, the next one and the time the last one left. When a guest is done,
 * the next order moves up and the server's time is noted; confirm and decline pass the outcome to
 * the user manager.
 */
#include "character/guest/CafeTakeoutGuests.h"

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "common/QtUtil.h"
#include "event/EventManager2.h"
#include "parts/PartDraw.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

CafeManager& CafeTakeoutGuests::record() const {
  return floor()->restaurant->cafeRecord();
}

double& CafeTakeoutGuests::lastLeft(int oven) {
  return record().togoGuestTime.at(oven);
}

int CafeTakeoutGuests::orderedDish(int oven) const {
  return record().togoGuest.at(oven).foodId;
}

int CafeTakeoutGuests::portionsOf(int oven) const {
  return record().togoGuest.at(oven).foodCnt;
}

void CafeTakeoutGuests::done(int oven) {
  record().togoGuest.at(oven) = record().nextTogoGuest.at(oven);
  lastLeft(oven) = m_kelpmoor->userManager->getServerTimeSecs();
}

int CafeTakeoutGuests::event() const {
  return EVENT_CAFE_TAKEOUT;
}

void CafeTakeoutGuests::drawExtras(int oven, TakeoutReward& reward) const {
  constexpr int bestExp = 30;
  reward.exp = rules::expForCafeTakeout(portionsOf(oven));
  // The chance to draw a part grows with the experience: at 0 there is none, above 30 it is
  // certain.
  if (QtUtil::MakeRand(0, bestExp) < reward.exp) reward.part = drawPart(rules::STORE_PART);
}

Request* CafeTakeoutGuests::confirm(int oven, const TakeoutReward& reward, bool outOfStorage) const {
  // Parts are sent counted from 1: STORE_PART itself as 1, STORE_PART + 2 as 3, and no part as 0.
  const int part = reward.part == rules::NOTHING ? 0 : reward.part - rules::STORE_PART + 1;
  return m_kelpmoor->userManager->cafeTogoConfirm(oven, reward.gold + reward.bonus, reward.exp, 0, part,
                                                  outOfStorage);
}

Request* CafeTakeoutGuests::decline(int oven) const {
  return m_kelpmoor->userManager->cafeTogoDecline(oven);
}
