/*
 * Works on the boxes and the customer number in the player's record. A `Box` holds references, so
 * writing to one from `getBoxes` changes the record itself.
 */
#include "delivery/PackedOrder.h"

#include "rules/Delivery.h"

const Words& PackedOrder::getCustomer() const {
  const int number = getCustomerNumber();
  // A stored number outside the list falls back to the first customer.
  return getCustomers()[number >= 0 && number < rules::PACKED_CUSTOMERS ? number : 0];
}

int PackedOrder::getGold() const {
  int gold = 0;
  for (const Box& box : getBoxes()) gold += box.gold;
  return gold;
}

RequestFields PackedOrder::fieldsOf(int number, const Box& box) {
  RequestFields fields;
  fields.user().add("box", number).add("foodCategory", box.category).add("foodId", box.foodId);
  return fields.add("foodCnt", box.portions).add("foodGold", box.gold);
}

void PackedOrder::beginNext() {
  for (const Box& box : getBoxes()) {
    box.category = box.foodId = -1;
    box.portions = box.gold = 0;
  }
  int& number = getCustomerNumber();
  // The last customer is followed by number 0, and so is an invalid number.
  number = number >= 0 && number < rules::PACKED_CUSTOMERS - 1 ? number + 1 : 0;
}
