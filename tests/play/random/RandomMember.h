#pragma once

#include "franchise/FrInfo.h"
#include "tests/play/random/RandomPlayer.h"

// Somebody who goes from club to club: founds them and joins others, talks and writes there, leads and leaves
// them, and takes part in all their missions.
class RandomMember : public virtual RandomPlayer {
 protected:
  static bool isInClub() { return m_kelpmoor->userManager->frInfo->frId > 0; }

  // From the chat or the clubhouse to the list of clubs.
  void findClub() {
    comeHome();
    if (!can("press btnOpen\nframes 10\npress btnDetail\nframes 10")) return;
    if (draw(2) == 0) {
      can("press btnHome\nframes 5\ntap 630 560");
      can(app::fill("type \"Owls {}\"", draw(999)));
      can("tap 630 474\ntype \"Soup & <bread>\"");
      can("press btnPlusCnt\npress btnCash\nframes 10");
      return;
    }
    if (draw(2) == 0) can("tap 250 400\ntype \"ladle\"\npress btnSearch\nframes 10");
    if (pressOneOf("btnDetail#", 3) && can("frames 5\npress btnJoin\nframes 10")) answer();
  }
  void talk() {
    comeHome();
    can("press btnOpen\nframes 10\ntap 826 594\ntype \"Soup & <bread>\"\npress btnSend\nframes 30");
    if (draw(1)) can(app::fill("tap {} {}\nframes 3", 300 + draw(500), 150 + draw(350)));
    constexpr const char* ways[] = {"btnDelete", "btnVisit", "btnPromote", "btnDemote", "btnKickout"};
    if (pressAny(ways)) answer();
  }
  void lead() {
    comeHome();
    if (!can("press btnOpen\nframes 10\npress btnDetail\nframes 10")) return;
    constexpr const char* errands[] = {
        "press btnMission\nframes 10\npress btnStart\nframes 3\npress btnConfirm",
        "press btnMission\nframes 10\npress btnReward\nframes 100",
        "press btnMission\nframes 10\npress btnDetail\nframes 10",
        "press btnMission\nframes 10\npress btnMissionSetting\nframes 3\npress btnCheck3\npress btnConfirm",
        "press btnMail\nframes 10\npress btnMailWrite\nframes 3\ntap 540 400\ntype \"Soup!\"\npress "
        "btnConfirm",
        "press btnMail\nframes 10\npress btnModify\nframes 3\ntap 540 400\ntype \"2\"\npress btnConfirm",
        "press btnMail\nframes 10\npress btnDelete\nframes 3\npress btnConfirm",
        "press btnRequest\nframes 10\npress btnConfirm",
        "press btnEdit\nframes 5\npress btnPlus\npress btnJoinTypeRight\npress btnCash",
        "press btnEdit\nframes 5\npress btnEditName\nframes 3\ntap 540 410\ntype \"s\"\npress btnConfirm",
        "press btnLevelUp\nframes 5",
        "press btnRole#2\nframes 3\npress btnPromote",
        "press btnRole#2\nframes 3\npress btnDemote",
        "press btnRole#3\nframes 3\npress btnKickout",
        "press btnRanking\nframes 10",
        "press btnLeave\nframes 3"};
    can(anyOf(errands));
    answer();
  }
  void sell() {
    comeHome();
    if (!can("press btnWar\nframes 10")) return;
    constexpr const char* errands[] = {
        "press btnStart\nframes 10\npress btnCheck2\npress btnConfirm", "press btnReward\nframes 100",
        "press btnDetail\nframes 10", "press btnPrevMission\nframes 10",
        "press btnMissionSetting\nframes 3\npress btnCheck3\npress btnConfirm"};
    can(anyOf(errands));
    answer();
  }
  // Its looks.
  void changeBuilding() {
    comeHome();
    can("pinch 540 360 500 100\nframes 5\ntap 180 330\nframes 5\npress btnSkin\nframes 10");
    pressOneOf("btnBack#", 3);
    answer();
  }
  void comeBackNextDay() {
    leave();
    openAfter(draw(100'000));
  }

  void act() override {
    using Player = RandomMember;
    if (!isInClub() && draw(1)) return findClub();
    static const Habit<Player> HABITS[] = {{15, &Player::talk},          {42, &Player::lead},
                                           {18, &Player::sell},          {5, &Player::changeBuilding},
                                           {10, &Player::pressButton},   {4, &Player::waitAWhile},
                                           {6, &Player::comeBackNextDay}};
    follow(HABITS, *this);
  }

  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomPlayer::belongings();
    const FrInfo& club = *m_kelpmoor->userManager->frInfo;
    all["club"] = app::fill("{} {}, role {}", club.frId, club.name, club.role);
    return all;
  }
};
