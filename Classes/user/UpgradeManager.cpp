#include "user/UpgradeManager.h"

#include "Kelpmoor.h"
#include "network/RequestFields.h"
#include "user/UserManager.h"

namespace {

void addPayment(RequestFields& fields, int cash, int coupon, int diamond) {
  fields.add("cash", cash).add("coupon", coupon).add("diamond", diamond);
  fields.add("boosterDiscount", m_kelpmoor->userManager->boosterEvent);
}

}  // namespace

void UpgradeManager::upgradeBike() {
  sendSigned(14009, RequestFields().user().counted(14009));
}

void UpgradeManager::upgradeCar() {
  sendSigned(1294, RequestFields().user().counted(1294));
}

void UpgradeManager::upgradeDrone() {
  sendSigned(4016, RequestFields().user());
}

void UpgradeManager::upgrade(int category, int itemId) {
  sendSigned(14017, RequestFields().user().add("category", category).add("itemId", itemId).counted(14017));
}

void UpgradeManager::upgradeComplete(int category, int itemId, int cash, int book) {
  RequestFields fields;
  fields.user().add("category", category).add("itemId", itemId);
  if (cash >= 1) fields.add("cash", cash);
  if (book >= 1) fields.add("book", book);
  sendSigned(4042, fields);
}

void UpgradeManager::boost(int chefId, const std::string& chefName, int cash, int coupon, int diamond,
                           int floor) {
  RequestFields fields;
  fields.user().add("floor", floor).add("chefId", chefId).cdata("chefName", chefName);
  addPayment(fields, cash, coupon, diamond);
  sendSigned(4015, fields);
}

void UpgradeManager::truckBoost(int cash, int coupon, int diamond) {
  RequestFields fields;
  addPayment(fields.user(), cash, coupon, diamond);
  sendSigned(6057, fields);
}
