#pragma once

#include "tests/play/random/RandomPlayer.h"

// Somebody who wants presents: looks into the mailbox, the events and the shops of parts and videos, presses
// what is there, and comes back on other days, while one request in ten is refused.
class RandomCollector : public virtual RandomPlayer {
 protected:
  void openScreen() {
    constexpr const char* screens[] = {"btnNews", "btnEvent", "btnCoupon", "btnFreeViroru"};
    for (int i = draw(2); i >= 0; --i) can("back\nframes 2");
    pressAny(screens);
  }
  void openPage() {
    constexpr const char* ways[] = {"btnMailbox",  "btnView",       "btnInfo",       "btnTruckItem",
                                    "btnBoatItem", "btnPotionItem", "btnPantryItem", "btnCoupon"};
    pressAny(ways);
  }
  void take() {
    constexpr const char* ways[] = {"btnGet",     "btnBuy",   "btnEnter", "btnCash",
                                    "btnDiamond", "btnClaim", "btnBack#"};
    const std::string button = anyOf(ways);
    can("press " + button + (button.ends_with('#') ? "" : "#") + std::to_string(1 + draw(1)));
    if (draw(1)) answer();
  }
  void typeCode() {
    if (!can("press btnEnter#2\nframes 2\ntap 615 275")) return;
    can(draw(3) > 0 ? "type \"pancake23\"" : "type \"noodle\"");
    answer();
  }
  // The phone tells what it likes, also twice or too late.
  void hearPhone() {
    constexpr const char* events[] = {"AdLoaded", "AdShowedFullScreenContent", "UserEarnedReward viroru 1",
                                      "AdDismissedFullScreenContent"};
    can(std::string("java MobileAd ") + anyOf(events));
  }
  void comeBackLater() {
    leave();
    openAfter(draw(100'000));
  }

  void act() override {
    using Player = RandomCollector;
    static const Habit<Player> HABITS[] = {{15, &Player::openScreen}, {12, &Player::openPage},
                                           {35, &Player::take},       {5, &Player::typeCode},
                                           {16, &Player::hearPhone},  {8, &Player::pressButton},
                                           {7, &Player::waitAWhile},  {2, &Player::comeBackLater}};
    follow(HABITS, *this);
  }
};
