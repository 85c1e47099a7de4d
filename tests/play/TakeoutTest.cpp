/*
 * Plays the serving of takeout guests, one for each of two ovens, and the clearing of treasure
 * piles. openWith() writes a prepared record between two games, while open() starts from the
 * record as it is, which shows whether a result outlives the game. Before such a restart, tests
 * that depend on waiting times carry the clock over through now. Guests are asked for by the index
 * of their oven, and their stage tells whether they are still awaited or have arrived.
 */
#include "Kelpmoor.h"
#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "cipher/Base64.h"
#include "cookbook/FoodInfo.h"
#include "deco/TogoTable.h"
#include "shop/MyShop.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

// Both chefs' guests come at once, and nobody else eats what is there: there are no chairs.
class TakeoutPlayTest : public PlayTest {
 protected:
  // With these things on the floor besides; the first guest was there at that time.
  void openWith(const std::string& things, const std::string& servedAt = "0") {
    // The things are put inside the <di> element before it is encoded, so they must be elements of
    // it, such as a <tg> or <cl>.
    startGame();
    playFile("new_player.play");
    endGame();
    changeRecord(
        playersFile(), 1,
        {{"level", "12"},
         {"treasureCnt", "3"},
         {"togoServedAt1", servedAt},
         {"diamond", "100"},
         {"decoInfo", cipher::base64_encode("<di h='8' v='8'><fc i='1' h='1' v='0' d='1'/>"
                                            "<ti i='0' h='0' v='4' d='2'/><ov i='0' h='3' v='6' d='3'/>"
                                            "<ov i='1' h='1' v='6' d='3'/><ca i='0' h='7' v='1' d='3'/>"
                                            "<ft i='0' h='7' v='3' d='0' f='1'/>" +
                                            things + "</di>")},
         {"foodInfo", cipher::base64_encode("<fi><o c='0' i='0' q='400' f='1'/></fi>")},
         {"foodStorageInfo", cipher::base64_encode("<fi><o c='0' i='1' q='300'/><o c='1' i='0' q='300'/>"
                                                   "<o c='1' i='1' q='300'/></fi>")}});
    open();
  }
  void open() {
    startGame();
    play("wait btnGold 20\nframes 20");
  }

  static TakeoutGuests& guests() { return *m_kelpmoor->myShop->thing<TakeoutGuests>(); }
  static ToGoGuestInfo::TakeoutSlotState stage(int oven) { return guests().guestOf(oven)->stage(); }
  // Gives up quietly after 60 times 50 frames, so a test that needs the guest has to check the
  // stage itself.
  void untilArrived() {
    for (int i = 0; i < 60 && stage(0) != ToGoGuestInfo::ARRIVED; ++i) play("frames 50");
  }
  static std::size_t piles() { return m_kelpmoor->myShop->treasureList.size(); }
};

TEST_F(TakeoutPlayTest, WhoWasServedOrRefusedHasGoneAlsoAfterARestart) {
  openWith("");
  const double gold = std::stod(state("gold"));
  playFile("takeout.play");
  EXPECT_GE(std::stod(state("gold")), gold + 12 * 32);
  EXPECT_GE(std::stoi(state("exp")), 5);
  const std::pair earned{state("gold"), state("exp")};
  // Read before the restart, as guests() belongs to the running game. The 5 seconds allowed below
  // cover the time that open() itself plays.
  const int wait[] = {guests().secondsLeft(0), guests().secondsLeft(1)};
  now = host->clock().now();

  open();
  EXPECT_EQ(std::pair(state("gold"), state("exp")), earned);
  for (const int oven : {0, 1}) {
    EXPECT_NEAR(guests().secondsLeft(oven), wait[oven], 5);
    EXPECT_EQ(stage(oven), ToGoGuestInfo::WAITING);
  }
}

TEST_F(TakeoutPlayTest, AGuestWhoWasCalledKeepsTheirOrder) {
  // Served just now, the guest would be long in coming, so the test pays diamonds to call them:
  // from 100, fewer than 90 are left.
  openWith("<tg i='0' h='2' v='5' d='3'/>", std::to_string(static_cast<long>(now)));
  m_kelpmoor->myShop->togoTableList[0]->itemClicked();
  play("frames 5\npress diamondClicked\nwait btnCancel\npress btnConfirm\nframes 5\npress btnClose");
  EXPECT_LT(std::stoi(state("diamond")), 90);
  untilArrived();
  ASSERT_EQ(stage(0), ToGoGuestInfo::ARRIVED);
  // Dish and portions are copied as values, to be compared with those of the next game's guest.
  const std::pair order{guests().dishOf(0)->id, guests().portionsOf(0)};
  now = host->clock().now();

  open();
  untilArrived();
  EXPECT_EQ(std::pair(guests().dishOf(0)->id, guests().portionsOf(0)), order);
}

TEST_F(TakeoutPlayTest, AGuestIsServedFromTheStand) {
  openWith("<tg i='0' h='2' v='5' d='3'/>");
  untilArrived();
  ASSERT_EQ(stage(0), ToGoGuestInfo::ARRIVED);
  const double gold = std::stod(state("gold"));
  m_kelpmoor->myShop->togoTableList[0]->itemClicked();
  play("frames 5\npress btnBack#1\nwait btnDecline\npress btnConfirm\nframes 20\npress btnClose\nframes 100");
  // At least 12 * 32 = 384 gold more than before; the lower bound leaves room for a larger order.
  EXPECT_GE(std::stod(state("gold")), gold + 12 * 32);
  EXPECT_GE(std::stoi(state("exp")), 5);
  EXPECT_NE(stage(0), ToGoGuestInfo::ARRIVED);
}

TEST_F(TakeoutPlayTest, OneTapOnTheCleanerClearsAllPiles) {
  openWith("<cl i='0' h='2' v='5' d='3'/>");
  ASSERT_EQ(piles(), 3U);
  play("press balloonClicked\nframes 200");
  EXPECT_EQ(piles(), 0U);
  // Three piles from treasureCnt bring 15 together. After the restart neither the piles nor their
  // gold may come a second time.
  EXPECT_EQ(state("exp"), "15");
  const std::string gold = state("gold");
  open();
  EXPECT_EQ(piles(), 0U);
  EXPECT_EQ(state("gold"), gold);
}

}  // namespace
