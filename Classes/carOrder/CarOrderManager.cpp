/*
 * Turns the steps of a car delivery into signed requests, each under its own number, and returns
 * the pending request to the caller.
 */
#include "carOrder/CarOrderManager.h"

#include "network/RequestFields.h"

Request* CarOrderManager::loadFood(int box, const PackedOrder::Box& dish, bool usedStorage) {
  return sendSigned(
      3900, PackedOrder::fieldsOf(box, dish).earnings(3900, {.withStorage = usedStorage, .floor = 1}));
}

Request* CarOrderManager::carStart(const PackedOrder::Find& find, std::int64_t end, int bonus) {
  const rules::Good part = find.thing.good;
  RequestFields fields;
  // Parts count from 1 here, so that 0 can mean no part: PANTRY_PART itself goes out as 1, the
  // good after it as 2.
  fields.userWithName().add("pantryItem", part == rules::NOTHING ? 0 : part - rules::PANTRY_PART + 1);
  fields.add("carTime", end).add("carBonus", bonus).add("exp", find.exp);
  return sendSigned(3901, fields.challenge(Action::SEND_CAR));
}

Request* CarOrderManager::getCar2(int cash) {
  return sendSigned(3903, RequestFields().user().add("cash", cash));
}

Request* CarOrderManager::carEnd() {
  return sendSigned(3902, RequestFields().user());
}
