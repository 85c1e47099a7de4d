/*
 * Visits the food truck or the stand and presses random buttons there, between breaks such as
 * reopening or waiting. act() chooses between break and visit, visitStall() gets there, and
 * belongings() puts the state of both into text that can be compared.
 */
#pragma once

#include "deco/SocialOvenDeco.h"
#include "foodTruck/FoodTruck.h"
#include "tests/play/random/RandomPlayer.h"

// Somebody with a food truck and the stand for friends, who changes their mind about each dish.
class RandomVendor : public virtual RandomPlayer {
 protected:
  void visitStall() {
    comeHome();
    can("pinch 540 428 600 60\nframes 5");
    // One time in four the stand's button is tried; if it can't be pressed, the truck is tapped
    // after all.
    if (!ownRestaurant() || (draw(3) == 0 && can("press btnStand\nframes 5"))) return;
    const engine::Vec2 place = draw(2) == 0 ? engine::Vec2{0, 75} : engine::Vec2{-180, 190};
    // Converted only now, because the pinch before changes where the layer's places are on the
    // screen.
    can("tap " + at(ownFloor()->shopLayer()->toScreen(FoodTruck::PLACE + place)) + "\nframes 5");
  }
  void act() override {
    constexpr const char* ways[] = {"btnCook", "btnCook",   "btnBack#2", "btnSlot1",  "btnSlot2",
                                    "btnLeft", "btnRight",  "btnMenu",   "btnBoost",  "btnGold",
                                    "btnCash", "btnCoupon", "btnBook",   "btnViroru", "btnDiamond"};
    const int fate = draw(19);
    if (fate < 2) return closeAndReopen();
    if (fate < 3) return minimise();
    if (fate < 5) return pressButton();
    if (fate < 9) return waitAWhile();
    visitStall();
    for (int i = draw(7); i >= 0; --i)
      if (pressAny(ways)) answer();
  }

  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomPlayer::belongings();
    const auto& truck = *ownFloor()->thing<FoodTruck>();
    all["truck"] = app::fill("level {}{}, boosted until {}", truck.upgradeLevel,
                             truck.upgrading ? " and more to come" : "",
                             static_cast<std::int64_t>(truck.getBoostEndTime()));
    // The dishes are appended, so the truck's entry has to be set before. WholeGame::belongings()
    // cuts the number before the slash from the stand's text: ", 3/20 of 7 for 50" becomes ", 20
    // of 7 for 50".
    for (const Stall* stall :
         {static_cast<const Stall*>(&truck), static_cast<const Stall*>(ownFloor()->socialOven.get())})
      for (const auto& dish : stall->cookings)
        all[stall == &truck ? "truck" : "stand"] +=
            app::fill(", {}/{} of {} for {}", dish->touch, dish->quantity, dish->foodId, dish->cost);
    return all;
  }
};
