/*
 * Takes one random step per call of act(): reopen or minimise the game, come back a day later, or
 * press a button, sometimes after typing. belongings() adds the options to what the base lists, so
 * that comparing two starts covers them. WholeGame uses both, and the virtual base lets it share
 * one player with its other parents.
 */
#pragma once

#include "tests/play/random/RandomPlayer.h"

// Somebody who can't decide how others should see them, and how the game should look and sound.
class RandomPoser : public virtual RandomPlayer {
 protected:
  void typeAnything() {
    constexpr const char* places[] = {"438 330", "540 400"};
    constexpr const char* texts[] = {"Mina", " ", "요리왕", "\\n", "<&>"};
    can(std::string("tap ") + anyOf(places));
    can(std::string("type \"") + anyOf(texts) + "\"");
  }
  void act() override {
    constexpr const char* ways[] = {
        "btnProfile", "btnSettings", "btnHelp",          "btnPhoto",          "btnLogo",
        "btnName",    "btnSave",     "btnVip",           "btnPhotoChange",    "btnLogoChange",
        "btnBgLeft",  "btnBgRight",  "btnLogoLeft",      "btnLogoRight",      "btnTitle",
        "btnCheck3",  "btnView6",    "btnWinter",        "btnSnow",           "btnFall",
        "btnKorean",  "btnMusic",    "btnFriendRequest", "btnFoodtableAlert", "btnAttendance",
        "btnView",    "btnClose",    "btnConfirm",       "btnConfirm"};
    // The upper bound can be drawn too: of 30 values, 5 to 9 type before pressing and 10 to 29
    // only press.
    const int fate = draw(29);
    if (fate == 0) return closeAndReopen();
    if (fate == 1) return minimise();
    if (fate < 4) return pressButton();
    if (fate == 4) return comeBackTomorrow();
    if (!m_kelpmoor->isBackKeyObject()) can("press btnLevel\nframes 5");
    if (fate < 10) typeAnything();
    pressAny(ways);
  }
  void comeBackTomorrow() {
    leave();
    openAfter(86'400);
  }

  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomPlayer::belongings();
    const Option& option = *m_kelpmoor->option;
    // The values carry no names, so their order must stay: music 1 and the rest 0 give "1 0 0 0 0
    // ".
    for (const int value : {option.music, option.soundEffect, option.season, option.snow, option.title})
      all["options"] += app::fill("{} ", value);
    return all;
  }
};
