/*
 * Lists the popups of the club building, which is the FranchiseShop on the player's floor. house()
 * puts that one building into the wanted state and returns it for the popup to use. The skins need
 * progress in an achievement and a purchase besides.
 */
#include "Kelpmoor.h"
#include "achievement/AchievementInfo.h"
#include "achievement/AchievementManager.h"
#include "franchiseShop/FrShopPopup.h"
#include "franchiseShop/FrSkinShop.h"
#include "franchiseShop/FranchiseShop.h"
#include "franchiseShop/ShopUpgrade.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

FranchiseShop* house(bool isRepairing = false) {
  auto* house = ownFloor()->thing<FranchiseShop>();
  house->upgrading = isRepairing;
  // An end time of 0 goes with no repair, so a plain house() also undoes an earlier house(true).
  // 40,000 seconds are a little over 11 hours.
  house->upgradeEndTime =
      isRepairing ? static_cast<std::int64_t>(m_kelpmoor->userManager->getServerTimeSecs()) + 40'000 : 0;
  return house;
}

// One skin is the player's, two can be bought, and two are still locked.
void openSkins() {
  // The count is what unlocks skins and frShopBuy what marks them as bought, so both are set
  // before the shop opens.
  m_kelpmoor->achievementManager->getAchievementInfo(ACHIEVEMENT_CLUB_MISSION)->cnt = 110;
  player().frShopBuy[0] = 1;
  openPopup<FrSkinShop>(house());
}

const Screens CLUB_BUILDING(Screens::RESTAURANT,
                            {
                                {"Club building, broken", [] { openPopup<ShopUpgrade>(house()); }},
                                {"Club building, repair", [] { openPopup<ShopUpgrade>(house(true)); }},
                                {"Club building, menu", [] { openPopup<FrShopPopup>(house()); }},
                                {"Club building, skins", openSkins},
                            });

}  // namespace
