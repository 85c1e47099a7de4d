/*
 * Saves what the restaurant has earned and how a floor looks after decorating. The methods collect
 * amounts from the player's record while they build a signed request, and several of these are
 * emptied on the way so that the next request does not repeat them. A request built here should
 * therefore also be sent. updateDeco does the most: it gathers the floor's materials, the items
 * bought and sold and the removed food through the helpers above it.
 */
#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "deco/InteriorInfo.h"
#include "franchise/FrInfo.h"
#include "network/RequestFields.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "tutorial/TutorialManager.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

// --- Earnings and sales ---

Request* UserManager::updateShop(SaveReason reason) {
  // The reason is sent as a number, so the values of SaveReason are part of the protocol and must
  // not be renumbered.
  const auto type = static_cast<int>(reason);
  RequestFields fields;
  fields.user().add("type", type).reputation().earnings(1013, {.type = type});
  return sendSigned(1013, fields);
}

Request* UserManager::salesReport(int guestCnt, int guestCnt2, int guestPerMin, long sellTime) {
  RequestFields fields;
  fields.user().add("frId", frInfo->frId);
  fields.add("guestCnt", guestCnt).add("guestCnt2", guestCnt2).add("guestPerMin", guestPerMin);
  fields.add("sellTime", sellTime).add("duration", userInfo->duration);
  // Sends the amount and sets it to zero in one step: 350 is reported once, and the next report
  // starts again from 0.
  fields.add("cashierGold1", std::exchange(userInfo->cashierGold[0], 0));
  fields.add("cashierGold2", std::exchange(userInfo->cashierGold[1], 0));
  fields.reputation().earnings(11011);
  return sendSigned(11011, fields);
}

// Sends the same guest figures as salesReport, but no cashier gold. That gold stays in the record
// for the next salesReport.
Request* UserManager::checkOffSales(int guestCnt, int guestCnt2, int guestPerMin, long sellTime) {
  RequestFields fields;
  fields.user().add("frId", frInfo->frId).earnings(1012);
  fields.add("guestCnt", guestCnt).add("guestCnt2", guestCnt2).add("guestPerMin", guestPerMin);
  fields.add("sellTime", sellTime).add("duration", userInfo->duration);
  return sendSigned(1012, fields);
}

// --- The floor after decorating ---

namespace {

// What the floor is made of belongs to the saved layout in use; the player's record keeps it too.
void addGrounds(RequestFields& fields, int floor, const Shop& shop, UserInfo& user) {
  const int slot = user.storageIndex.at(floor);
  // Floor 0 is described by its background and any other floor by its outer wall. On floor 1 with
  // layout 2 in use, the wall's id is stored in outerWallId[2] and the covering in floorId[1][2].
  // A floor or layout out of range throws, because of at().
  const int ground = floor == 0 ? shop.bgId : shop.outerWall.id;
  fields.add(floor == 0 ? "bgId" : "outerWallId", ground);
  fields.add("floorId", shop.floorCovering.id).add("wallId", shop.wall.id);
  (floor == 0 ? user.bgId : user.outerWallId).at(slot) = ground;
  user.floorId.at(floor).at(slot) = shop.floorCovering.id;
  user.wallId.at(floor).at(slot) = shop.wall.id;
}

// The chef or the decoration that the tutorial asks for has been bought: the next step.
void addTutorialStep(RequestFields& fields) {
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  // Nothing is added unless the purchase that the tutorial waits for has been made.
  if (tutorial.isTaskBought()) tutorial.tellNext(fields, tutorial.step);
}

// "(0,3,12)": the item's group, category and number, and more of it.
template <class... Numbers>
std::string entry(const InteriorInfo& item, Numbers... more) {
  // Further numbers follow the three of the item: a grade of 1, a price of 250 and a count of 2
  // give "(0,3,12,1,250,2)".
  std::string text = "(" + itoa(item.group) + "," + itoa(item.category) + "," + itoa(item.id);
  ((text += "," + ltoa(more)), ...);
  return text + ")";
}

// `minVersion` is the first version of the app that knows every item of the layout.
void addBoughtItems(RequestFields& fields, const UserInfo& user, int minVersion) {
  std::string items;
  for (const auto& item : user.boughtItems) {
    items += entry(*item);
    // The caller's value is a lower bound: 3 with items of versions 5 and 2 gives 5, and with
    // nothing bought it stays 3.
    minVersion = std::max(minVersion, m_kelpmoor->shopInfoManager->getVersion(*item));
  }
  fields.add("buyItem", items).add("minVersion", minVersion);
}

// The price in an item's entry is for one piece, while sellGold2 is the sum over all pieces. Two
// at 250 and three at 100 give 800 gold and a count of 5.
void addSoldItems(RequestFields& fields, const UserInfo& user) {
  std::string items;
  long gold = 0;
  long count = 0;
  for (const auto& item : user.soldItems) {
    const long price = m_kelpmoor->shopInfoManager->getGoldSell(*item);
    items += entry(*item, item->grade, price, item->cnt);
    gold += price * item->cnt;
    count += item->cnt;
  }
  fields.add("sellGold2", gold).add("sellCnt", count).add("sellItem", items);
}

}  // namespace

// Needs a shown floor, as its shop is read without a check for null. Besides sending, it writes
// the floor's materials into the player's record and empties the lists of bought and sold items.
Request* UserManager::updateDeco(int checkDeco, int minVersion) {
  UserInfo& user = *userInfo;
  const Restaurant& own = *ownRestaurant();
  const Shop* shown = own.shown();
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const int floor = own.shownFloor;

  RequestFields fields;
  fields.user().add("buyDiamond", user.takeBuyDiamond()).spendings().add("exp", user.takeEarnExp());
  fields.add("floor", floor).add("storageIndex", user.storageIndex.at(floor)).add("checkDeco", checkDeco);
  addGrounds(fields, floor, *shown, user);
  fields.reputation().counted(11025).report();
  addTutorialStep(fields);
  // The two layouts are attached only if they have changed.
  if (own.decoChanged) fields.state("decoInfo", catalogue.decoInfoToXml2(shown));
  if (own.storageChanged) fields.state("storageInfo", m_kelpmoor->storageManager->storageInfoToXml2());
  // Food that was removed while decorating is reported once, since both numbers go back to 0. The
  // floor's remaining food goes along, under a name that depends on the floor.
  if (removedFoodCnt > 0) {
    fields.add("foodCnt", std::exchange(removedFoodCnt, 0))
        .add("foodPrice", std::exchange(removedFoodPrice, 0));
    fields.state(floor == 0 ? "foodInfo" : "foodInfo2", catalogue.foodInfoToXml2(shown));
  }
  addBoughtItems(fields, user, minVersion);
  addSoldItems(fields, user);
  // The lists may be emptied only after both helpers have written them out. Left as they are, they
  // would be reported again with the next change.
  user.boughtItems.clear();
  user.soldItems.clear();
  return sendSigned(11025, fields);
}
