/*
 * Plays a club member's part in a random evening: the inherited loop calls `act` again and again,
 * and one draw there picks the deed. Most deeds first go through `visitClub`, so that the buttons
 * they name are likely to be on the screen. A step that can't be played is only noted in the
 * script, and the evening goes on.
 */
#pragma once

#include "franchise/FrInfo.h"
#include "tests/play/Cook.h"
#include "tests/play/random/RandomPlayer.h"

// Somebody who joins clubs, founds and leads them, and leaves them again, for days.
class RandomMember : public virtual RandomPlayer {
 protected:
  void visitClub() {
    comeHome();
    // `draw` includes its upper end, so this is one visit in five; if the button can't be pressed,
    // the visit goes on below.
    if (draw(4) == 0 && can("press btnWar\nframes 10")) return;
    if (draw(5) == 0) {
      can("pinch 540 428 500 100\nframes 5\ntap 180 330\nframes 5");
    } else if (!can("press btnDetail\nframes 10")) {
      can("press btnOpen\nframes 10\npress btnDetail\nframes 10");
    }
  }
  void write() {
    constexpr const char* places[] = {"630 560", "630 474", "540 450", "826 594"};
    constexpr const char* texts[] = {"Owls", "올빼미", " ", "Soup & <bread>\\n\\n1\\n2"};
    // The doubled backslashes keep `\n` as two characters inside the quotes, where a real line
    // break would end the script line.
    can(std::string("tap ") + anyOf(places) + "\ntype \"" + anyOf(texts) + "\"");
  }
  // Founds a club, which fills by itself.
  void found() {
    if (m_kelpmoor->userManager->frInfo->frId != 0 || !can("press btnHome\nwait btnEmblem 2\nframes 10"))
      return;
    can(app::fill("tap 630 560\ntype \"Owls {}\"\n", draw(9999)) +
        "tap 630 474\ntype \"Soup & <bread>\\n\\n1\\n2\"");
    can("press btnCash\npress btnCash\nframes 20");
  }
  // Also twice at once, or closed while the answer is out.
  void take() {
    constexpr const char* ways[] = {
        "btnMission\nframes 10\npress btnStart\nframes 3\npress btnConfirm",
        "btnMission\nframes 10\npress btnReward",
        "btnMission\nframes 10\npress btnMissionSetting\nframes 3\npress btnConfirm",
        "btnMail\nframes 10\npress btnMailWrite\nframes 10\ntap 540 450\ntype "
        "\"1\\n2\\n3\\n4\\n5\\n6\"\npress "
        "btnConfirm",
        "btnMail\nframes 10\npress btnDelete\nframes 3\npress btnConfirm",
        "btnRole\nframes 3\npress btnPromote\nframes 3\npress btnConfirm",
        "btnRole\nframes 3\npress btnKickout\nframes 3\npress btnConfirm",
        "btnRequest\nframes 10\npress btnAccept",
        "btnEdit\nframes 3\npress btnPlusCnt\npress btnCash",
        "btnLevelUp\nframes 10\npress btnConfirm",
        "btnStart\nframes 3\npress btnConfirm",
        "btnReward",
        "btnJoin"};
    // Half of the presses that worked end here, with the answer perhaps still out; the others go
    // back or confirm once more.
    if (!can(std::string("press ") + anyOf(ways)) || draw(1)) return;
    can(draw(1) ? "back" : "press btnConfirm");
  }
  // Which counts for the first mission.
  void cleanUp() {
    comeHome();
    can("pinch 540 428 500 100\nframes 5");
    // The list is looked at again before each tap, as the last one may have emptied it.
    for (int i = 0; i < 3 && ownRestaurant() && !m_kelpmoor->friendShop && !ownFloor()->treasureList.empty();
         ++i)
      can("tap " + Cook::placeOfPile() + "\nframes 60");
  }
  void comeBackLater() {
    leave();
    // Up to about 28 hours, where `closeAndReopen` stays below six.
    openAfter(draw(100'000));
  }

  void act() override {
    constexpr const char* ways[] = {"btnHome",  "btnSearch", "btnRanking", "btnDetail", "btnDetail#2",
                                    "btnVisit", "btnSkin",   "btnInfo",    "btnClose",  "btnMission4",
                                    "btnSend",  "btnModify", "btnCash",    "btnMission"};
    // Forty equal chances, tested in rising order. An 8 without a `btnLeave` to press falls
    // through to `visitClub` and then `found`.
    const int fate = draw(39);
    if (fate == 0) return closeAndReopen();
    if (fate == 1) return minimise();
    if (fate < 5) return comeBackLater();
    if (fate < 8) return pressButton();
    if (fate == 8 && can("press btnLeave\nframes 3")) return answer();
    // A 29 visits the club first; 30 to 39 do so only when nothing is left for the back key to
    // close.
    if (fate < 30 || !m_kelpmoor->isBackKeyObject()) visitClub();
    if (fate < 11) return found();
    if (fate < 14) return cleanUp();
    if (fate < 26) return take();
    if (fate < 29) return write();
    for (int i = draw(4); i >= 0; --i)
      if (pressAny(ways) && draw(1)) answer();
  }

  // `expectKept` compares these before and after a restart, so only what survives one belongs
  // here.
  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomPlayer::belongings();
    const UserManager& users = *m_kelpmoor->userManager;
    // Its name may be in another language after the next start.
    all["club"] = app::fill("{}, level {}", users.frInfo->frId, users.frInfo->level);
    return all;
  }
};
