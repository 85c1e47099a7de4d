/*
 * Sends the player's purchases of packs, staff, costumes and vehicle parts, and the food truck's
 * finished sales. Each method builds its fields, partly with the helpers packFields and
 * partFields, and passes them to sendSigned under its own operation number. Staff and costume
 * purchases also attach the present state of the shown floor as XML, so what they should report
 * has to be in place before the call.
 */
#include "Kelpmoor.h"
#include "character/CostumeManager.h"
#include "deco/CashierDeco.h"
#include "franchise/FrInfo.h"
#include "network/RequestFields.h"
#include "shop/CatalogueRecords.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

// --- The decoration shop ---

namespace {

// A pack is paid with the currency that the player chose.
template <class Pack>
RequestFields packFields(int opCode, const Pack& pack, bool payWithCash) {
  // The operation number goes into the fields through counted, so callers must give the same one
  // here and to sendSigned. The count stands one level deeper than its neighbours, hence the
  // change of indent and back.
  RequestFields fields(2);
  fields.user().indent(3).counted(opCode).indent(2);
  // Only the price in the chosen currency is sent; the other one is left out rather than sent as
  // 0.
  return payWithCash ? fields.add("cash", pack.cash) : fields.add("diamond", pack.diamond);
}

}  // namespace

// Gold and bonus are sent as one sum: a pack of 1000 with a bonus of 200 is reported as 1200.
Request* UserManager::buyGold(Gold* pack, bool payWithCash) {
  return sendSigned(930, packFields(930, *pack, payWithCash).add("gold", pack->gold + pack->bonus));
}

Request* UserManager::buyGacha(GachaInfo* pack, bool payWithCash) {
  return sendSigned(931, packFields(931, *pack, payWithCash).add("gacha", pack->gacha + pack->bonus));
}

Request* UserManager::buyWhale(int chefId, int foodId, int foodCnt) {
  return sendSigned(
      922, RequestFields(2).user().add("chefId", chefId).add("foodId", foodId).add("foodCnt", foodCnt));
}

Request* UserManager::buyFriendExpansion(int itemId) {
  return sendSigned(13012, RequestFields().user().add("itemId", itemId));
}

// --- Staff ---

Request* UserManager::buyServer(int idx, int price, int exp) {
  return sendSigned(
      1060,
      RequestFields()
          .user()
          .add("idx", idx)
          .add("price", price)
          .add("exp", exp)
          .add("specialPoint", userInfo->getSpecialPoint())
          .state("serverInfo", m_kelpmoor->shopInfoManager->serverInfoToXml2(ownRestaurant()->shown())));
}

// All three prices are sent, whichever currency is used. Cashiers need more fields than other
// characters, as their costumes are also reported one by one.
Request* UserManager::buyCostume(int characterType, int priceDiamond, int priceCash, int priceGold, int exp,
                                 int cnt, int minVersion) {
  const Restaurant& own = *ownRestaurant();
  RequestFields fields;
  fields.user().add("floor", own.shownFloor);
  fields.add("priceDiamond", priceDiamond).add("priceCash", priceCash).add("priceGold", priceGold);
  fields.add("exp", exp).add("cnt", cnt);
  // A value below 1 means that the costume asks for no particular version, and the field is left
  // out.
  if (minVersion >= 1) fields.add("minVersion", minVersion);
  fields.add("characterType", characterType);
  if (characterType == KIND_CASHIER) {
    // The first floor's, whichever is shown.
    for (const auto& counter : own.scene()->cashierList) {
      // The field is chosen by the cashier's id and not by the place in the list, so the order of
      // the counters does not matter.
      const CashierInfo& cashier = *counter->cashier;
      fields.add(cashier.getId() == 0 ? "cashier1Costume" : "cashier2Costume", cashier.checkSpecialCostume());
    }
  }
  fields.state("characterInfo", CostumeManager::looksOf(characterType, own.shown()));
  return sendSigned(1090, fields);
}

// --- Parts of the vehicles, and the food truck's sales ---

namespace {

// Shared by the truck and drone purchases, which differ in their operation number alone. The three
// values keep their order.
RequestFields partFields(int item1, int item2, int item3) {
  return RequestFields().user().add("item1", item1).add("item2", item2).add("item3", item3);
}

}  // namespace

// All that the boat's next stage lacks.
Request* UserManager::buyBoatParts() {
  return sendSigned(1092, RequestFields().user());
}

Request* UserManager::buyTruckParts(int item1, int item2, int item3) {
  return sendSigned(6058, partFields(item1, item2, item3));
}

Request* UserManager::buyDronePartsAll(int item1, int item2, int item3) {
  return sendSigned(4018, partFields(item1, item2, item3));
}

Request* UserManager::buyDroneParts(int item1, int item2, int item3) {
  return sendSigned(4017, partFields(item1, item2, item3));
}

// The sale's own fields are collected apart because earnings takes them as a group. The servings
// are not among them; they serve as the amount by which the challenge advances.
Request* UserManager::truckCookingSellComplete(int cash, int truckItem, int servings) {
  RequestFields sale;
  sale.add("cash", cash).add("truckItem", truckItem);
  sale.add("frId", frInfo->frId).cdata("nickname", userInfo->nickName);
  return sendSigned(6056, RequestFields()
                              .user()
                              .earnings(6056, {}, sale)
                              .challenge(Action::SELL_FROM_TRUCK, {.amount = servings}));
}
