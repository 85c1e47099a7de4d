/*
 * Plays at the side dish popup by pressing buttons at random. decorate() is one deed: it gets the
 * FoodDeco popup on top, then lets follow() pick a habit by weight. Buying, changing and
 * installing from storage all end in arrange(). belongings() adds the side dishes and the plate to
 * what the furnisher lists.
 */
#pragma once

#include "cookbook/CookBookInfoManager.h"
#include "fooddeco/FoodDeco.h"
#include "shop/FoodstuffStorageManager.h"
#include "tests/play/random/RandomFurnisher.h"

// Somebody who can't decide how the ramen should look: buys, places, compounds, raises and sells side dishes,
// while one request in ten is refused.
class RandomDecorator : public RandomFurnisher {
 protected:
  static bool isAtPlate() {
    // Only the topmost popup counts, so a question above the plate makes this false. The check for
    // empty comes first because back() needs an element.
    return !openPopups().empty() && dynamic_cast<FoodDeco*>(openPopups().back().get());
  }
  bool goToPlate() {
    // Each try confirms a question or goes a step further, then looks again. After eight tries
    // without success decorate() does nothing.
    for (int tries = 0; tries < 8 && !isAtPlate(); ++tries) {
      if (can("press btnConfirm\nframes 5")) continue;
      if (openPopups().empty()) can("press balloon01Clicked\nframes 10");
      // If FoodDeco is open beneath another popup, btnDeco is skipped and back is pressed to
      // uncover it.
      if (openedPopup<FoodDeco>() || !can("press btnDeco\nframes 5")) can("back\nframes 3");
    }
    return isAtPlate();
  }
  engine::Vec2 anyPlaceOnPlate() {
    return {static_cast<float>(300 + draw(480)), static_cast<float>(200 + draw(300))};
  }
  // From whichever list is open.
  bool chooseSideDish() {
    pressOneOf("btnTab", 8);
    pressOneOf("btnShelf", 3);
    // Tab and shelf are only attempts; the dish alone decides the result.
    return pressOneOf("btnBack#", 3);
  }
  // What lies chosen on the plate.
  void arrange() {
    can("drag 540 340 " + at(anyPlaceOnPlate()) + " 5");
    constexpr const char* ways[] = {"btnFlip", "btnRotate\npress btnRotateLeft",
                                    "btnScale\npress btnScaleUp"};
    pressAny(ways);
    constexpr const char* ends[] = {"btnCheck", "btnCheck", "btnCheck", "btnGold", "btnCancel"};
    if (!pressAny(ends)) return;
    answer();  // from the storage, or a new one
    answer();
  }

  void buyOne() {
    can("press btnDeco\nframes 5");
    if (chooseSideDish()) arrange();
  }
  void useStored() {
    can("press btnStorage\nframes 5");
    if (draw(5) == 0) {
      can("press btnCompoundAll\nframes 3");
    } else {
      chooseSideDish();
      // arrange() does its own answering, so the two answers below are skipped.
      if (draw(1) == 0 && can("press btnInstall\nframes 5")) return arrange();
      if (draw(1) == 0) can("press btnCompound\nframes 3\npress btnCompoundOk\nframes 3");
      if (can("press btnSell\nframes 3\npress btnPlus")) can("press btnSale\nframes 3");
    }
    answer();
    answer();
  }
  void changeOne() {
    can("tap " + at(anyPlaceOnPlate()) + "\nframes 3");
    arrange();
  }
  void raiseSome() {
    can("press btnUpgrade\nframes 5");
    // draw(2) gives 0 to 2, so one to three dishes are tried.
    for (int dishes = draw(2); dishes >= 0; --dishes) {
      pressOneOf("btnBack#", 3);
      constexpr const char* ways[] = {"btnGold", "btnCash"};
      if (pressAny(ways)) answer();
    }
    if (draw(2) > 0 && can("press btnSave\nframes 5")) answer();
  }
  void leavePlate() { can("press btnBack\nframes 5"); }

  void decorate() {
    if (!goToPlate()) return;
    using Player = RandomDecorator;
    // The weights add up to 100; whoever raises one should lower another.
    static const Habit<Player> HABITS[] = {
        {25, &Player::buyOne},    {30, &Player::useStored}, {15, &Player::changeOne},
        {12, &Player::raiseSome}, {6, &Player::leavePlate}, {5, &Player::pressButton},
        {3, &Player::waitAWhile}, {2, &Player::minimise},   {2, &Player::closeAndReopen}};
    follow(HABITS, *this);
  }

  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomFurnisher::belongings();
    all["side dishes"] = m_kelpmoor->foodstuffStorageManager->storageInfoToXml2();
    all["plate"] = CookBookInfoManager::foodDecoInfoToXml2(
        m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0));
    return all;
  }
};
