/*
 * Plays two days of a helper's visits to a player with six friends: on the first she brings gold
 * and experience, on the second she is sent away. begin makes the player in a first run of the
 * game, ends it, writes the friendships and the record into the server's store, and starts again
 * so that the game reads them. After each visit expectSameAfterRestart compares the game with what
 * the server has kept.
 */
#include "Kelpmoor.h"
#include "achievement/AchievementInfo.h"
#include "character/helper/SocialHelper.h"
#include "cipher/Base64.h"
#include "network/Request.h"
#include "rules/Helper.h"
#include "server/requests/Friendship.h"
#include "shop/MyShop.h"
#include "social/FriendManager.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

class HelperPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  // Somebody with so many neighbours among their friends.
  void begin(int friends) {
    startGame(GetParam());
    playFile("new_player.play");
    m_kelpmoor->friendManager->getFriendList();
    play("frames 5");
    endGame();
    server::Store store(playersFile());
    const auto since = static_cast<std::int64_t>(now);
    // Asks for one more than needed, as the player (1) may be among the best. With six friends,
    // seven come: either 1 is skipped and the other six are taken, or the first six are taken and
    // the seventh finds `friends` at 0.
    for (const std::int64_t one : store.best("level", friends + 1)) {
      if (one == 1 || friends-- == 0) continue;
      // A friendship is two deeds, one asked in each direction.
      store.add(server::Deed{.kind = server::ASKED, .from = 1, .to = one, .at = since});
      store.add(server::Deed{.kind = server::ASKED, .from = one, .to = 1, .at = since});
    }
    // Guests find nothing to eat, so all gold is hers.
    changeRecord(playersFile(), 1,
                 {{"socialLevel", "5"}, {"cash", "10"}, {"foodInfo", cipher::base64_encode("<fi/>")}});
    open();
  }
  void open() {
    startGame(GetParam());
    play("wait btnGold 20\nframes 20");
  }

  using Belongings = std::map<std::string, std::string>;
  Belongings belongings() const {
    Belongings all;
    for (const char* name : {"gold", "cash", "gacha", "exp", "socialExp", "socialLevel", "helperCnt"})
      all[name] = state(name);
    return all;
  }
  static SocialHelper::Stage stage() { return m_kelpmoor->myShop->thing<SocialHelper>()->stage(); }

  // The server has counted the same, and she is gone for today.
  void expectSameAfterRestart() {
    EXPECT_EQ(stage(), SocialHelper::AWAY);
    const Belongings all = belongings();
    const std::map<int, int> done = Cook::counts();
    // Starting at the game's own time keeps it the same day, so she has to be away still.
    now = host->clock().now();
    open();
    EXPECT_EQ(belongings(), all);
    EXPECT_EQ(Cook::counts(), done);
    EXPECT_EQ(stage(), SocialHelper::AWAY);
  }
};

TEST_P(HelperPlayTest, ComesOnceADayAndWhatSheBringsIsThePlayers) {
  begin(6);
  const double gold = std::stod(state("gold"));
  playFile("helper.play");
  EXPECT_GT(std::stod(state("gold")), gold);
  EXPECT_GT(std::stoi(state("socialExp")), 0);
  EXPECT_EQ(Cook::counts().at(ACHIEVEMENT_FRIEND_TIP), 6);
  expectSameAfterRestart();

  // The next day, when friends have left tips, she is sent away.
  now += 86'400;
  open();
  play("press btnConfirm\nframes 60");
  closeCalendar();
  const Belongings before = belongings();
  play(
      "pinch 540 428 600 200\ndrag 700 300 300 500 10\npress btnHelper\nwait btnDecline\nframes 5\n"
      "press btnDecline\nframes 5\npress btnConfirm\nframes 500");
  // What she leaves isn't a fixed sum, so the gain in gold is held against the rule for it instead
  // of a number.
  const double left = std::stod(state("gold")) - std::stod(before.at("gold"));
  EXPECT_TRUE(rules::isGoldOfHelper(static_cast<std::int64_t>(left))) << left;
  expectSameAfterRestart();
}

INSTANTIATE_TEST_SUITE_P(Languages, HelperPlayTest, testing::Values("en", "ko"));

}  // namespace
