/*
 * Builds the food bank's two signed requests: 933 reports a donation with its dish, portions and
 * rewards, and 934 ends a place's wait for the price paid.
 */
#include "foodBank/FoodBankManager.h"

#include "cookbook/FoodInfo.h"
#include "network/RequestFields.h"
#include "rules/FoodBank.h"

Request* FoodBankManager::foodBankDonate(const Donation& donation) {
  RequestFields fields;
  fields.user().add("index", donation.place);
  fields.add("foodCategory", donation.food->category).add("foodId", donation.food->id);
  fields.add("foodCnt", rules::DONATION_PLACES[donation.place].portions);
  fields.add("point", donation.exp).add("exp", donation.exp);
  fields.add("diamond", donation.diamond).add("cash", donation.cash);
  // The floor is told with what is left in its storage.
  const int floor = donation.food->floor;
  // On floor 0 the storage goes along only if the donation used it; on a higher floor it goes
  // along each time.
  fields.earnings(933, {.withStorage = donation.usedStorage || floor > 0, .floor = floor})
      .challenge(Action::DONATE_TO_FOOD_BANK);
  return sendSigned(933, fields);
}

Request* FoodBankManager::foodBankGet(int place, int cash) {
  return sendSigned(934, RequestFields().user().add("index", place).add("cash", cash));
}
