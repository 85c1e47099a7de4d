/*
 * Opens the upgrade windows for the chef, the cashier and the waiter. The helpers change the
 * shop's own staff in place and return the same pointer, so they can be nested inside the call
 * that opens the window. Each line sets the level anew, because what an earlier line wrote is
 * still there.
 */
#include "Kelpmoor.h"
#include "character/cashier/UpgradeCashier.h"
#include "character/chef/UpgradeChef.h"
#include "character/server/ServerInfo.h"
#include "character/server/UpgradeServer.h"
#include "deco/CashierDeco.h"
#include "deco/OvenDeco.h"
#include "shop/MyShop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

CharacterInfo* trained(CharacterInfo* who, int level, int secondsLeft = 0) {
  who->upgradeLevel = level;
  who->upgrading = secondsLeft > 0;
  // With no seconds left the end is 0 and nobody is learning, which also clears what an earlier
  // line set. With 30000 and a clock at 1000000 the end is 1030000, 8 hours and 20 minutes ahead.
  who->upgradeEndTime =
      who->upgrading ? static_cast<int>(m_kelpmoor->userManager->getServerTimeSecs()) + secondsLeft : 0;
  return who;
}

CharacterInfo* chef() {
  return m_kelpmoor->myShop->ovenList[0]->chef;
}
CharacterInfo* cashier() {
  return m_kelpmoor->myShop->cashierList[0]->cashier;
}
CharacterInfo* waiter() {
  // The waiter is in a list directly, while the chef and the cashier are reached through their
  // furniture.
  return m_kelpmoor->myShop->serverList[0];
}

// With the best of everything on, which isn't paid.
CharacterInfo* dressedUp(CharacterInfo* who) {
  // The numbers go by position, so they depend on the order of the members in the costume.
  who->costume = {1007, 3, 4, 12};
  return who;
}

const Screens STAFF(Screens::RESTAURANT,
                    {
                        {"UpgradeChef", [] { openPopup<UpgradeChef>(trained(chef(), 0)); }},
                        {"UpgradeChef, learning", [] { openPopup<UpgradeChef>(trained(chef(), 5, 30000)); }},
                        {"UpgradeCashier", [] { openPopup<UpgradeCashier>(trained(cashier(), 3)); }},
                        {"UpgradeCashier, highest", [] { openPopup<UpgradeCashier>(trained(cashier(), 6)); }},
                        {"UpgradeCashier, in the season's clothes",
                         [] {
                           // The theme and the clothes both have to be set before the window is
                           // made, and both stay on after it.
                           m_kelpmoor->userManager->theme.ghost = true;
                           cashier()->costume = {.bust = 100, .acc = 100};
                           openPopup<UpgradeCashier>(trained(cashier(), 2));
                         }},
                        {"UpgradeServer", [] { openPopup<UpgradeServer>(trained(waiter(), 5)); }},
                        {"UpgradeServer, dressed up",
                         [] { openPopup<UpgradeServer>(dressedUp(trained(waiter(), 6))); }},
                    });

}  // namespace
