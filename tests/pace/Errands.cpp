/*
 * Does the chores beside the kitchen through the game's own interface: a thing on the floor is
 * clicked, and scripts given to can() press the buttons of the popup that opens. The errands of
 * deliver() first check that their thing is there, is above level 0 and is ready, and otherwise
 * return without a click. Many scripts may fail without harm, as closeAll() tidies up behind them.
 * Since a script can start the game again, each errand looks its thing up anew.
 */
#include "tests/pace/Errands.h"

#include <string>

#include "Kelpmoor.h"
#include "app/Text.h"
#include "bikeOrder/BikeOrder.h"
#include "bikeOrder/BikeOrderPopup.h"
#include "boatOrder/BoatOrder.h"
#include "boatOrder/BoatOrderPopup.h"
#include "carOrder/CarOrder.h"
#include "cookbook/StallCookBook.h"
#include "delivery/PackingPopup.h"
#include "drone/Drone.h"
#include "foodBank/FoodBank.h"
#include "foodTruck/FoodTruck.h"
#include "franchise/FrInfo.h"
#include "franchiseShop/FranchiseShop.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "social/FriendShop.h"
#include "tests/play/Cook.h"
#include "user/UserManager.h"

void Errands::deliver() {
  for (const auto errand :
       {&Errands::sendBike, &Errands::loadBoat, &Errands::sellFromTruck, &Errands::pack, &Errands::donate}) {
    // An errand's scripts can leave the player without a restaurant, and the errands use
    // ownFloor() unchecked, so this is asked before each one.
    if (!ownRestaurant()) return;
    (this->*errand)();
    closeAll();
  }
}

void Errands::sendBike() {
  auto* bike = ownFloor()->thing<BikeOrder>();
  // A trip with gold and seconds left is still under way. One whose time has run out passes, as
  // does a bike without a trip.
  if (!bike || bike->upgradeLevel == 0 || (bike->getTrip().gold > 0 && bike->getSecondsLeft() > 0)) return;
  bike->balloonClicked();
  can("frames 10");
  if (openedPopup<BikeOrderPopup>()) can("press btnConfirm\nframes 20");
}

void Errands::loadBoat() {
  auto* boat = ownFloor()->thing<BoatOrder>();
  if (!boat || boat->upgradeLevel == 0 || boat->getState() != BoatOrder::DOCKED) return;
  boat->balloonClicked();
  can("frames 5");
  if (!openedPopup<BoatOrderPopup>()) return;
  can("press btnLoadAll\nframes 3\npress btnLoad\nframes 30");
  // A script of its own, so that it is tried even if loading failed.
  can("press btnComplete\nframes 60");
}

void Errands::sellFromTruck() {
  auto* truck = ownFloor()->thing<FoodTruck>();
  if (!truck || truck->upgradeLevel == 0) return;
  if (truck->isSoldout()) {
    truck->menuBalloonClicked();
    can("frames 40");
    closeAll();
  }
  // Looked up again, because the scripts above may have started the game anew and the old pointer
  // would then lead nowhere.
  truck = ownRestaurant() ? ownFloor()->thing<FoodTruck>() : nullptr;
  if (!truck || truck->getStatus() != Stall::EMPTY) return;
  truck->menuBalloonClicked();
  can("frames 5");
  if (openedPopup<StallCookBook>()) can("press btnCook\nframes 5");
}

// Drone and car take whatever there is.
void Errands::pack() {
  const auto send = [this](Courier* courier) {
    if (!courier || courier->upgradeLevel == 0 ||
        (courier->getTrip().gold > 0 && courier->getSecondsLeft() > 0))
      return;
    courier->balloonClicked();
    can("frames 10");
    if (!openedPopup<PackingPopup>()) return;
    // One script for each box, so a box that can't be filled doesn't keep the next from being
    // tried.
    for (int box = 1; box <= 4; ++box)
      can(app::fill("press btnBox{}\nframes 3\npress btnBack\nframes 3\npress btnConfirm\nframes 5", box));
    can("press btnDeliver\nframes 20");
  };
  if (ownRestaurant()->shownFloor == 0) return send(ownFloor()->thing<Drone>());
  send(ownFloor()->thing<CarOrder>());
}

void Errands::donate() {
  auto* bank = ownFloor()->thing<FoodBank>();
  if (!bank || bank->upgradeLevel == 0 || !bank->checkOpen()) return;
  bank->foodBankClicked();
  can("frames 10\npress btnDonate\nframes 5\npress btnBack\nframes 5\npress btnConfirm\nframes 20");
}

void Errands::visitFriends() {
  closeAll();
  // Beginners say yes within a minute.
  if (player().friendCnt < 5 && can("press btnSocial\nframes 20\npress btnRecommend\nframes 10"))
    for (int i = 1; i <= 3; ++i) {
      if (!can(app::fill("press btnVisit#{}\nframes 20", i))) break;
      can("press btnInvite\nframes 5\npress btnConfirm\nframes 5");
      if (!can("press btnHome\nframes 5")) can("back\nframes 5");
    }
  closeAll();
  constexpr int friendsOfDay = 5;
  if (can("press btnSocial\nframes 20\npress btnFriends\nframes 10\npress btnZipA\nframes 20"))
    for (int i = 0; i < friendsOfDay && m_kelpmoor->friendShop; ++i) {
      // Separate scripts again: a button that isn't there costs just its own act.
      for (const char* act : {"btnBalloon", "btnStand", "btnHeart", "btnLike"})
        if (can(std::string("press ") + act + "\nframes 20")) can("press btnConfirm\nframes 5");
      if (!can("press btnNextFriend\nframes 20")) break;
    }
  // Goes back until the friend's restaurant is left; the limit of ten ends the loop if that
  // doesn't happen.
  for (int i = 0; i < 10 && m_kelpmoor->friendShop; ++i) can("back\nframes 10");
  closeAll();
}

void Errands::visitClub() {
  closeAll();
  auto* house = ownFloor()->thing<FranchiseShop>();
  if (!house || house->upgradeLevel == 0) return;
  // An id of 0 means no club. Joining takes up the whole visit, so missions wait for a later one.
  if (m_kelpmoor->userManager->frInfo->frId == 0) {
    house->shopClicked();
    can("frames 10\npress btnDetail\nframes 20\npress btnDetail\nframes 20\npress btnJoin\nframes 20");
    return closeAll();
  }
  if (can("press btnOpen\nframes 10\npress btnDetail\nframes 20\npress btnMission\nframes 20")) {
    can("press btnReward\nframes 60");
    can("press btnStart\nframes 5\npress btnConfirm\nframes 10");
  }
  closeAll();
}
