#pragma once

#include "tests/play/Deliveries.h"
#include "tests/play/random/RandomPlayer.h"

// Somebody who wants everything to be delivered, and at once.
class RandomDeliverer : public virtual RandomPlayer {
 protected:
  // On the whole map: all vehicles, boards and balloons.
  void visit() {
    constexpr const char* places[] = {"843 317", "797 340", "385 217", "438 240", "543 145",
                                      "543 210", "333 163", "368 180", "325 92"};
    can("pinch 540 428 600 60\nframes 5");
    can(std::string("tap ") + anyOf(places) + "\nframes 5");
  }
  void pack() {
    for (int box = 1; box <= 4; ++box)
      if (can(app::fill("press btnBox{}\nframes 3", box)) && pressOneOf("btnBack#", 2)) answer();
  }
  void load() {
    if (draw(1) == 0 ? can("press btnLoadAll") : pressOneOf("btnBox2", 4)) can("press btnLoad\nframes 10");
  }
  void goOut() {
    constexpr const char* ways[] = {"btnDeliver", "btnComplete", "btnConfirm"};
    if (pressAny(ways)) can("frames 20");
  }
  // The next level and its parts, or the way back.
  void pay() {
    constexpr const char* prices[] = {"btnGold", "btnCash", "btnFinish", "btnArrive", "btnBook"};
    if (pressAny(prices)) answer();
  }

  void act() override {
    using Player = RandomDeliverer;
    constexpr void (Player::*ways[])() = {&Player::pack, &Player::pack, &Player::load,
                                          &Player::pay,  &Player::pay,  &Player::goOut};
    const int fate = draw(19);
    if (fate < 2) return closeAndReopen();
    if (fate < 3) return minimise();
    if (fate < 5) return pressButton();
    if (fate < 8) return waitAWhile();
    if (draw(2) > 0) {
      comeHome();
      visit();
    }
    for (int i = draw(5); i >= 0; --i) (this->*anyOf(ways))();
  }

  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomPlayer::belongings();
    all.merge(deliveries());
    // The server may have been asked a moment later.
    for (const char* end : {"bikeTime", "droneTime"}) all.erase(end);
    return all;
  }
};
