/*
 * Lists the screens of the second floor, which is ownFloor(1), along with the stairs and the
 * report. The helpers change the real pantry, store, chef and floors of the running game before
 * they open something. Those for the report put back part of what they changed, because the tip
 * and the floor are shared with other screens.
 */
#include "Kelpmoor.h"
#include "cafe/CafeExpand.h"
#include "cafe/Stair.h"
#include "cafe/StairUpgrade.h"
#include "challenge/ChallengeManager.h"
#include "character/chef/UpgradeChef.h"
#include "character/manager/ManagerInfo.h"
#include "character/manager/UpgradeManagerInfo.h"
#include "cookbook/CookBook.h"
#include "deco/OvenDeco.h"
#include "foodStore/FoodStoreManager.h"
#include "pantry/PantryManager.h"
#include "shop/Report.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/ShopScore.h"
#include "tests/play/screens/Screens.h"

namespace {

// Where the first dessert lacks so much of its flour, and as much of its milk.
void openBook(int missing) {
  // Takes 100 away before adding, so that earlier stock does not count; this is exact only if the
  // shelf is then at zero. Two of each are enough: missing 0 adds 2, missing 1 adds 1 and missing
  // 2 adds none.
  PantryManager& pantry = *m_kelpmoor->pantryManager;
  for (const int shelf : {0, 1}) {
    pantry.minusIngredient(shelf, 0, 100);
    pantry.addIngredient(shelf, 0, 2 - missing);
  }
  CookBook::open(ownFloor(1)->ovenList[0]);
}

void openRush() {
  FoodStoreManager& store = *m_kelpmoor->foodStoreManager;
  // Buys as many as the stock counts, so the amount is read before the purchase. openBook()
  // follows because it sets the pantry's shelves anew.
  store.buy(0, 0, store.stock(0, 0).count);
  openBook(2);
}

// The manager has to learn something first.
void openLockedChef() {
  ChefInfo* chef = ownFloor(1)->ovenList[0]->chef;
  chef->upgradeLevel = 3;
  openPopup<UpgradeChef>(chef);
}

// After a night of the best sales.
void openReport() {
  auto* report = engine::create<Report>();
  // Sales are the tip plus a round sum: 5,184,153 less 1,184,153 is 4,000,000 here, and the cafe's
  // come to 3,000,000 in the same way.
  report->kitchen = {.sales = 5'184'153, .guestCnt = 14'880, .tip = 1'184'153};
  report->cafe = {.sales = 3'184'153, .guestCnt = 9'920, .tip = 184'153};
  report->bonusTip = 184'153;
  report->friendTip = 12'345;
  m_kelpmoor->challengeManager->setTip(16);
  report->show(frontScreen());
  // The tip is needed just while the report is being shown. Left at 16, it would carry over to
  // whatever asks the manager next.
  m_kelpmoor->challengeManager->setTip(0);
  report->kitchen = report->cafe = {};  // closing it gives nothing
  report->bonusTip = report->friendTip = 0;
}

// As it is without a cafe.
void openOldReport() {
  // The Ref keeps hold of the cafe while the restaurant has no second floor. The floor is put back
  // right after openReport() returns, so the report has to take notice of the missing floor while
  // it is being shown.
  const engine::Ref<Shop> cafe = ownFloor(1);
  ownRestaurant()->setFloor(1, nullptr);
  openReport();
  ownRestaurant()->setFloor(1, cafe);
}

const Screens CAFE(Screens::RESTAURANT,
                   {
                       {"StairUpgrade", [] { openPopup<StairUpgrade>(ownFloor()->thing<Stair>()); }},
                       {"CookBook, a dessert", [] { openBook(0); }},
                       {"CookBook, missing ingredients", [] { openBook(1); }},
                       {"CookBook, a rush", openRush},
                       {"UpgradeManagerInfo", [] { openPopup<UpgradeManagerInfo>(ownFloor(1)->manager); }},
                       {"UpgradeChef, cafe", openLockedChef},
                       {"CafeExpand",
                        [] { openPopup<CafeExpand>(m_kelpmoor->shopInfoManager->expansions(1)[1]); }},
                       {"ShopScore, cafe", [] { openPopup<ShopScore>(ownFloor(1)); }},
                       {"Report", openReport},
                       {"Report, one floor", openOldReport},
                   });

}  // namespace
