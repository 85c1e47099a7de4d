/*
 * Registers entries for the lottery machine and its upgrade at several levels.
 */
#include "Kelpmoor.h"
#include "gacha/Gacha.h"
#include "gacha/GachaUpgrade.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"

namespace {

// The level is written before opening, so the window starts out with it. It stays on the machine
// until another entry sets it.
template <int level>
Gacha* window() {
  FloorAcc* machine = ownFloor()->lotteryMachine;
  machine->upgradeLevel = level;
  Gacha::open(machine);
  return openedPopup<Gacha>();
}

template <int level>
void openUpgrade() {
  // The upgrade popup takes the lottery window as its argument, so that window is opened beneath
  // it first.
  openPopup<GachaUpgrade>(window<level>());
}

const Screens LOTTERY(Screens::RESTAURANT, {
                                               {"Gacha", [] { window<0>(); }},
                                               {"GachaUpgrade", openUpgrade<0>},
                                               {"GachaUpgrade, to the last level", openUpgrade<2>},
                                               {"GachaUpgrade, complete", openUpgrade<3>},
                                           });

}  // namespace
