/*
 * Turns each upgrade or boost into a signed request with its own number and hands the Request back
 * to the caller. Nothing here changes the player's state or checks whether the price can be paid.
 * Some requests also pass their number to counted, and it is the same one that they are sent with.
 */
#include "user/UpgradeManager.h"

#include "Kelpmoor.h"
#include "network/RequestFields.h"
#include "user/UserManager.h"

namespace {

// Adds to the caller's fields. Zeros are sent too, unlike in upgradeComplete.
void addPayment(RequestFields& fields, int cash, int coupon, int diamond) {
  fields.add("cash", cash).add("coupon", coupon).add("diamond", diamond);
  fields.add("boosterDiscount", m_kelpmoor->userManager->boosterEvent);
}

}  // namespace

Request* UpgradeManager::upgradeBike() {
  return sendSigned(14009, RequestFields().user().counted(14009));
}

Request* UpgradeManager::upgradeCar() {
  return sendSigned(1294, RequestFields().user().counted(1294));
}

Request* UpgradeManager::upgradeDrone() {
  return sendSigned(4016, RequestFields().user());
}

Request* UpgradeManager::upgrade(int category, int itemId) {
  return sendSigned(14017,
                    RequestFields().user().add("category", category).add("itemId", itemId).counted(14017));
}

Request* UpgradeManager::upgradeComplete(int category, int itemId, int cash, int book) {
  RequestFields fields;
  fields.user().add("category", category).add("itemId", itemId);
  // An amount of 0 is left out: with cash 12 and book 0 only "cash" is added, with both 0 neither.
  if (cash >= 1) fields.add("cash", cash);
  if (book >= 1) fields.add("book", book);
  return sendSigned(4042, fields);
}

Request* UpgradeManager::boost(int chefId, const std::string& chefName, int cash, int coupon, int diamond,
                               int floor) {
  RequestFields fields;
  fields.user().add("floor", floor).add("chefId", chefId).cdata("chefName", chefName);
  addPayment(fields, cash, coupon, diamond);
  return sendSigned(4015, fields);
}

// Differs from boost in its number and in sending a time where that sends the floor.
Request* UpgradeManager::boost2(int chefId, const std::string& chefName, int cash, int coupon, int diamond,
                                int time) {
  RequestFields fields;
  fields.user().add("time", time).add("chefId", chefId).cdata("chefName", chefName);
  addPayment(fields, cash, coupon, diamond);
  return sendSigned(14015, fields);
}

Request* UpgradeManager::truckBoost(int cash, int coupon, int diamond) {
  RequestFields fields;
  // user() returns the same fields, so the payment ends up in what is sent below.
  addPayment(fields.user(), cash, coupon, diamond);
  return sendSigned(6057, fields);
}
