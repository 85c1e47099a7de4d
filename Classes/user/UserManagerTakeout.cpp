/*
 * Builds the signed requests that tell the server how takeout guests and whales were dealt with.
 * Each method gathers its fields, passes them to sendSigned and returns the Request, so the caller
 * decides what happens on the answer. The three confirmations also carry earnings and a challenge,
 * and give the same number to earnings and to sendSigned; refusals carry neither. The cafe and
 * whale requests also hold the next order, so that order has to be chosen before its fields are
 * read.
 */
#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "common/Option.h"
#include "franchise/FrInfo.h"
#include "network/RequestFields.h"
#include "user/UserManager.h"
#include "whale/Whale.h"

// --- Takeout guests of the first floor ---

Request* UserManager::togoConfirm(int slot, int cash, int gold, int exp, int truckItem, bool fromStorage) {
  const Option& option = *m_kelpmoor->option;
  RequestFields fields;
  fields.userWithName().add("frId", frInfo->frId);
  fields.add("cash", cash).add("gold2", gold).add("exp", exp).add("truckItem", truckItem);
  RequestFields order;
  order.add("togoId", slot);
  order.add("chefId", option.togoChefId.at(slot));
  order.add("foodId", option.togoFoodId.at(slot));
  order.add("foodCnt", option.togoCnt.at(slot));
  // The order goes into the earnings as a nested set of fields, while what was earned stands
  // beside it in the outer one.
  fields.earnings(916, {.withStorage = fromStorage}, order).challenge(Action::SERVE_TAKEOUT);
  return sendSigned(916, fields);
}

Request* UserManager::togoDecline(int slot) {
  return sendSigned(909, RequestFields().user().add("togoId", slot));
}

Request* UserManager::togoGet(int floor, int slot, int diamond) {
  return sendSigned(913,
                    RequestFields().user().add("floor", floor).add("togoId", slot).add("diamond", diamond));
}

// --- Takeout guests of the second floor. The answer to one also says what the next one will want. ---

Request* UserManager::cafeTogoConfirm(int slot, int gold, int exp, int pantryItem, int foodStoreItem,
                                      bool fromStorage) {
  CafeManager& cafe = *m_kelpmoor->cafeManager;
  const CafeManager::TogoOrder& order = cafe.togoGuest.at(slot);
  // A reference, not a copy: it is taken before the next food is chosen but read after, so it
  // shows the new choice.
  const CafeManager::TogoOrder& next = cafe.nextTogoGuest.at(slot);
  RequestFields fields;
  fields.userWithName().add("gold2", gold).add("exp", exp);
  fields.add("pantryItem", pantryItem).add("foodStoreItem", foodStoreItem);
  RequestFields orders;
  orders.add("togoId", slot).add("chefId", slot).add("foodId", order.foodId).add("foodCnt", order.foodCnt);
  // Stands between the two halves of the order: the served food is already written down, and the
  // next food can now be read through the reference.
  cafe.setToGoGuestNextFood(slot);
  orders.add("nextFoodId", next.foodId).add("nextFoodCnt", next.foodCnt);
  fields.earnings(1916, {.withStorage = fromStorage, .floor = 1}, orders);
  fields.challenge(Action::SERVE_TAKEOUT, {.floor = 1});
  return sendSigned(1916, fields);
}

Request* UserManager::cafeTogoDecline(int slot) {
  CafeManager& cafe = *m_kelpmoor->cafeManager;
  // Unlike a confirmation, a refusal sends only the next food, under the plain names foodId and
  // foodCnt, so the choice has to come first.
  cafe.setToGoGuestNextFood(slot);
  const CafeManager::TogoOrder& next = cafe.nextTogoGuest.at(slot);
  return sendSigned(
      1909,
      RequestFields().user().add("togoId", slot).add("foodId", next.foodId).add("foodCnt", next.foodCnt));
}

// --- Whales ---

namespace {

// Reads the whale as it is now. Whale::confirm and Whale::decline call setOrder before they ask
// for a request, so what is sent here is the next order and not the one just settled.
RequestFields orderOf(const Whale& whale) {
  return RequestFields()
      .add("whaleId", whale.whaleId)
      .add("chefId", whale.chefId)
      .add("foodId", whale.foodId)
      .add("foodCnt", whale.getFoodCnt());
}

}  // namespace

Request* UserManager::whaleConfirm(Whale* whale, int coupon, int gold, int exp, bool fromStorage) {
  RequestFields fields;
  fields.userWithName().add("coupon", coupon).add("gold2", gold).add("exp", exp);
  fields.earnings(923, {.withStorage = fromStorage}, orderOf(*whale)).challenge(Action::FEED_WHALE);
  return sendSigned(923, fields);
}

Request* UserManager::whaleDecline(Whale* whale) {
  return sendSigned(924, RequestFields().user().elements(orderOf(*whale).text()));
}

Request* UserManager::whaleViroru(int kind, bool takeDiamond) {
  RequestFields fields;
  fields.user().add("whaleId", kind);
  // The field is left out altogether when the player takes viroru; it is not sent as 0.
  if (takeDiamond) fields.add("diamond", 1);
  return sendSigned(926, fields);
}
