#include "Kelpmoor.h"
#include "franchise/FrInfo.h"
#include "franchise/FrMissionManager.h"
#include "shop/MyShop.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

class ClubPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  // A player who is just allowed into a club.
  void begin() {
    startGame(GetParam());
    playFile("new_player.play");
    endGame();
    changeRecord(playersFile(), 1, {{"level", "20"}, {"gold", "9000000"}, {"cash", "500"}});
    open();
  }
  void open() {
    startGame(GetParam());
    play("wait btnMain 20\nframes 30");
  }
  // Then closes what has come meanwhile.
  void comeBackAfter(int hours) {
    now = host->clock().now() + 3600 * hours;
    open();
    while (!tryToPlay("press btnClose\nframes 10")) {
    }
  }

  // The next one in which the player can take part and only has to clean up.
  void waitForCleanUps() {
    const auto isIt = [] {
      const FrMissionInfo* running = m_kelpmoor->frMissionManager->getCurrentMission();
      return running && running->no == rules::CLEAN_UPS && running->inMission != 0;
    };
    for (int day = 0; day < 9 && !isIt(); ++day) comeBackAfter(24);
    ASSERT_TRUE(isIt());
  }
  void cleanUp() {
    play("pinch 540 360 500 100\nframes 5");
    ASSERT_FALSE(m_kelpmoor->myShop->treasureList.empty());
    play("tap " + Cook::placeOfPile() + "\nframes 200");
  }

  std::vector<std::string> belongings() const {
    return {state("gold"), state("diamond"), m_kelpmoor->userManager->frInfo->name};
  }
};

TEST_P(ClubPlayTest, JoinsTalksAndSharesAMission) {
  begin();
  playFile("clubhouse.play");
  comeBackAfter(25);
  playFile("join_club.play");
  EXPECT_GE(m_kelpmoor->userManager->frInfo->frId, 1);

  waitForCleanUps();
  cleanUp();
  comeBackAfter(24);
  const int diamonds = std::stoi(state("diamond"));
  playFile("club_reward.play");
  EXPECT_GT(std::stoi(state("diamond")), diamonds);

  leave();
  const auto all = belongings();
  now = host->clock().now();
  open();
  EXPECT_EQ(belongings(), all);
}

INSTANTIATE_TEST_SUITE_P(, ClubPlayTest, testing::Values("en", "ko"));

}  // namespace
