/*
 * Plays the restaurant screen by script and checks which buttons and texts show, which button
 * takes a touch and how much gold is kept. Each test starts a game and plays a new player's first
 * steps. What follows builds on that state, and another startGame in the same test goes on with
 * the same player.
 */
#include "app/Sight.h"
#include "engine/input/Button.h"
#include "engine/input/Input.h"
#include "tests/play/Fixture.h"

namespace {

class RestaurantPlayTest : public PlayTest {};

TEST_F(RestaurantPlayTest, WhatWasSoldWhileThePlayerWasAwayIsToldOnceAndKept) {
  startGame();
  playFile("new_player.play");
  const std::string before = state("gold");

  // The hour is added before the game starts again, so it counts as time away and not as time
  // played.
  now = now + 3600;
  startGame();
  play("wait labelComment1 5\nexpect \"Gold while you were gone.\"\nexpect-state gold " + before +
       "\npress btnConfirm\nexpect-not labelComment1");
  const std::string after = state("gold");
  EXPECT_GT(std::stod(after), std::stod(before));

  // No time is added before this start. The notice must stay away and the gold must be what it
  // was, or the same sale would have been paid twice.
  startGame();
  play("wait btnGold 5\nframes 20\nexpect-not labelComment1\nexpect-state gold " + after);
}

// It is the first thing that a new player has to tap.
TEST_F(RestaurantPlayTest, NothingCoversTheOvensBalloonsOnAnyScreen) {
  startGame();
  playFile("new_player.play");
  // The shapes run from 4:3 (1024 by 768) to 20:9 (2400 by 1080). The size is set before
  // startGame, so each layout is made for its own screen.
  for (const engine::Size size : {engine::Size{1080, 720}, {2400, 1080}, {1024, 768}, {1920, 1080}}) {
    frameSize = size;
    startGame();
    play("wait btnBalloon01 5\nframes 10");
    const std::vector<engine::Button*> balloons = app::buttonsNamed(*host, "balloon01Clicked");
    EXPECT_EQ(balloons.size(), 2U) << size.width;
    for (const engine::Button* balloon : balloons) {
      constexpr float aboveTail = 20;
      // The points lie one unit inside the edge, and 20 from it on the tail's side. For a balloon
      // of 100 by 80 they are at x 1 and 99 and at y 20 and 79.
      const auto [width, height] = balloon->size();
      for (const engine::Vec2 corner :
           {engine::Vec2{1, aboveTail}, {width - 1, aboveTail}, {1, height - 1}, {width - 1, height - 1}}) {
        EXPECT_EQ(host->input().takerAt(balloon->toScreen(corner)), balloon) << size.width;
      }
    }
  }
}

// One menu is out at a time, and what opens nothing yet can't be pressed.
TEST_F(RestaurantPlayTest, MenusAndDisplayModes) {
  startGame();
  playFile("new_player.play");
  play(
      "frames 5\nexpect-not btnStorage\npress btnMain\nframes 6\nexpect btnStorage\nexpect-not btnMain\n"
      "press btnMainClose\nframes 6\nexpect-not btnStorage\n"
      "press btnSocial\nframes 6\nexpect btnFriends\npress btnSocialClose\nframes 6\nexpect btnSocial\n"
      "press btnUi\nexpect-not btnGold\npress btnUi\npress btnUi\nexpect btnGold");
}

TEST_F(RestaurantPlayTest, TheBackKeyClosesWhatIsOnTopAndThenAsks) {
  startGame();
  playFile("new_player.play");
  // The first three presses of back each follow something that was opened and must close it
  // without asking. The fourth finds nothing open and brings the question, which has to outlast
  // the taps for btnConfirm to be there.
  play(R"(
    wait btnBalloon01 5
    press balloon01Clicked
    wait btnCook
    press btnCook
    back
    frames 5
    expect-not btnCook

    press balloon02Clicked
    expect cookingInfoPopup
    back
    frames 2
    expect-not cookingInfoPopup
    expect-not ttf

    press btnOpen
    frames 10
    expect btnSend
    back
    frames 10
    expect-not btnSend
    expect-not ttf

    back
    frames 2
    expect "Do you want to quit the game?"

    # Both menus and the eye between them are out of reach.
    tap 1020 60
    tap 60 60
    tap 540 56
    frames 5
    expect-not btnStorage
    expect-not btnFriends
    expect btnGold
    press btnConfirm)");
  EXPECT_TRUE(host->hasEnded());
}

}  // namespace
