/*
 * Registers entries for the food bank when broken, under repair, listing its places, taking a
 * donation and lacking a dish. They share one bank on the player's floor, and bank() resets its
 * repair state each time, so a repair started by one entry does not leak into the next.
 */
#include "foodBank/FoodBank.h"

#include "Kelpmoor.h"
#include "cookbook/CookBookInfoManager.h"
#include "foodBank/FoodBankFoodList.h"
#include "foodBank/FoodBankList.h"
#include "foodBank/FoodBankUpgrade.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

FoodBank* bank(bool isRepairing = false) {
  auto* bank = ownFloor()->thing<FoodBank>();
  bank->upgrading = isRepairing;
  // A repair ends 40,000 seconds, about eleven hours, from the server's present time. The cast
  // drops any fraction of a second before the sum; without a repair the end is 0.
  bank->upgradeEndTime =
      isRepairing ? static_cast<std::int64_t>(m_kelpmoor->userManager->getServerTimeSecs()) + 40'000 : 0;
  return bank;
}

void openPlaces() {
  player().foodBankLevel = 1;
  player().foodBankExp = 640;
  // The wait survives the second bank() call, which writes only the two repair fields.
  bank()->setWait(1, 5000);
  openPopup<FoodBankList>(bank());
}

void openDonation() {
  const FoodInfo* dish = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(3, 2, 0);
  openPopup<FoodBankDonatePopup>(dish, 2, engine::Callback<>());
}

const Screens FOOD_BANK(Screens::RESTAURANT,
                        {
                            {"Food bank, broken", [] { openPopup<FoodBankUpgrade>(bank()); }},
                            {"Food bank, repair", [] { openPopup<FoodBankUpgrade>(bank(true)); }},
                            {"Food bank, places", openPlaces},
                            {"Food bank, donation", openDonation},
                            {"Food bank, no dish",
                             [] {
                               openPopup<FoodBankFoodList>(bank(), 4, engine::Callback<const FoodInfo*>());
                             }},
                        });

}  // namespace
