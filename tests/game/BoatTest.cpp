/*
 * Follows the boat from the repair of its dock through its visits to the next upgrade. The tests
 * move the clock, wait with waitFor() until the boat node reaches a state, and act through its
 * popups; the order itself lies in the manager's visit, which visit() hands out by reference.
 * After changing the player's data a test calls open(), which logs in and replaces shop and boat,
 * so that the game works with the new values.
 */
#include "boatOrder/BoatNextOrderPopup.h"
#include "boatOrder/BoatOrder.h"
#include "boatOrder/BoatOrderManager.h"
#include "boatOrder/BoatOrderPopup.h"
#include "boatOrder/BoatParts.h"
#include "boatOrder/BoatUpgrade.h"
#include "cipher/Base64.h"
#include "cookbook/FoodInfo.h"
#include "parts/BuyParts.h"
#include "parts/PartsPopup.h"
#include "tests/game/ServedFixture.h"

namespace {

// A player with the gold grade.
class BoatTest : public ServedTest {
 protected:
  BoatTest() {
    become({{"bestScore", "200000"}, {"gold", "9000000"}, {"cash", "1000"}});
    open();
  }

  BoatVisit& visit() { return game->boatOrderManager->visit; }
  // The game begins anew.
  void open() {
    login();
    shop = openShop();
    boat = shop->thing<BoatOrder>();
    // The start's requests reached nobody.
    if (boat->upgradeLevel > 0)
      askServer(game->boatOrderManager->getBoatOrderInfo(), boat, &BoatOrder::onGetBoatOrderInfoCompleted);
    settle();
    step(2);
  }
  void setLevel(int level) {
    become(
        {{"upgradeInfo", cipher::base64_encode(
                             "<upgradeInfo><upgrade><category>5</category><itemId>0</itemId><upgradeLevel>" +
                             std::to_string(level) + "</upgradeLevel></upgrade></upgradeInfo>")}});
  }
  // So many portions of each dish that can be ordered.
  void cook(int portions) {
    std::string dishes = "<fi>";
    for (const char* dish : {"c='0' i='0'", "c='0' i='1'", "c='1' i='0'", "c='1' i='1'"})
      dishes += std::string("<o ") + dish + " q='" + std::to_string(portions) + "'/>";
    // The tables are cleared, so the storage holds all there is of a dish.
    become({{"foodInfo", cipher::base64_encode("<fi></fi>")},
            {"foodStorageInfo", cipher::base64_encode(dishes + "</fi>")}});
  }
  void tapBalloon() {
    boat->balloonClicked();
    settle();
    step(3);
  }
  // The status bar has a button of that name, too.
  void pressGold() {
    const engine::Node* price = findIn(openedPopup<BoatUpgrade>(), "btnGold");
    ASSERT_TRUE(price);
    touch(price->toScreen({10, 10}));
    step(3);
  }
  void pass(double seconds) { setTime(host.clock().now() + seconds); }
  void waitFor(BoatOrder::State state) {
    // The limit of 1000 frames lets a test fail instead of running for ever when the state doesn't
    // come.
    for (int frame = 0; frame < 1000 && boat->getState() != state; ++frame) {
      step();
      settle();
    }
    // A failed ASSERT leaves just this helper; the test that called it goes on.
    ASSERT_EQ(boat->getState(), state);
  }
  void callBoat(double meanwhile = 0) {
    tapBalloon();
    ASSERT_TRUE(openedPopup<BoatNextOrderPopup>());
    // Time passes while the popup is open, so the price has to follow the clock and not the moment
    // of opening.
    pass(meanwhile);
    step(2);
    press("btnArrive");
    press("btnConfirm");
    waitFor(BoatOrder::DOCKED);
    EXPECT_FALSE(openedPopup<BoatNextOrderPopup>());
  }

  MyShop* shop = nullptr;
  BoatOrder* boat = nullptr;
};

TEST_F(BoatTest, TheRepairedDockIsVisitedAndTheOrderPaid) {
  tapBalloon();
  pressGold();
  press("btnConfirm");
  ASSERT_TRUE(boat->upgrading);
  EXPECT_EQ(player.gold, 8'000'000);
  pass(24 * 3600 + 1);
  step(2);
  settle();
  step(3);
  settle();
  ASSERT_EQ(boat->upgradeLevel, 1);
  ASSERT_GT(visit().rows[3].cnt, 0);
  EXPECT_NEAR(boat->getArrivalRemain(), 12 * 3600, 5);

  // A restart changes nothing.
  const BoatVisit ordered = visit();
  cook(20'000);
  open();
  EXPECT_EQ(visit().arrivalTime, ordered.arrivalTime);
  EXPECT_EQ(visit().rows[2].cnt, ordered.rows[2].cnt);
  // A row has four boxes of cnt portions, and no more than these are counted, however much is
  // cooked.
  EXPECT_EQ(boat->checkFood(boat->getFoodInfo(0)), 4 * visit().rows[0].cnt);

  callBoat(6 * 3600);
  // Of twelve hours six are left, which at one viroru for five minutes makes 6 * 12 = 72.
  EXPECT_EQ(player.cash, 1000 - 72) << "for the time that is left by then";
  tapBalloon();
  ASSERT_TRUE(openedPopup<BoatOrderPopup>());
  double gold = player.gold;
  press("btnBox11");
  press("btnLoad");
  step(60);
  EXPECT_EQ(visit().rows[0].status, 1);
  // A box is paid when it is loaded, with its portions times the price of the dish.
  gold += visit().rows[0].cnt * boat->getFoodInfo(0)->getPrice();
  login();
  EXPECT_EQ(player.gold, gold);

  open();
  EXPECT_EQ(boat->getState(), BoatOrder::DOCKED);
  EXPECT_EQ(visit().rows[0].status, 1);
  tapBalloon();
  press("btnLoadAll");
  press("btnLoad");
  ASSERT_TRUE(visit().isComplete());
  // The first row has one box less to pay, as that one was loaded before the restart.
  for (int row = 0; row < 4; ++row)
    gold += (row == 0 ? 3 : 4) * visit().rows[row].cnt * boat->getFoodInfo(row)->getPrice();
  login();
  EXPECT_EQ(player.gold, gold);

  listGoals();
  // A boat sent off early pays one gold for each second it could have stayed. The difference of 3
  // allowed below covers the time that passes meanwhile.
  const int left = boat->getDepartureRemain();
  press("btnComplete");
  EXPECT_EQ(boat->getState(), BoatOrder::LEAVING);
  EXPECT_FALSE(openedPopup<BoatOrderPopup>());
  EXPECT_GT(boat->getArrivalRemain(), 11 * 3600) << "the next one is on its way";
  login();
  EXPECT_NEAR(player.gold, gold + left, 3);
  waitFor(BoatOrder::AWAY);
  expectCounted({{ACHIEVEMENT_BOAT, 1}, {QUEST + QUEST_BOAT, 1}, {-CHALLENGE_BOAT, 1}}, [this] { open(); });
}

TEST_F(BoatTest, LeavesWhenItsTimeIsUpAndComesWithAnotherOrder) {
  setLevel(2);
  open();
  const double first = visit().arrivalTime;
  // At this level the boat comes within ten hours, stays for a day at most and then leaves by
  // itself.
  pass(36'001);
  waitFor(BoatOrder::DOCKED);
  pass(86'400);
  waitFor(BoatOrder::LEAVING);
  EXPECT_GT(visit().arrivalTime, first + 86'400);
  open();
  EXPECT_EQ(boat->getState(), BoatOrder::AWAY);
}

// Two rows want the same dish, and there is enough for three boxes.
TEST_F(BoatTest, LoadsNoDishTwice) {
  setLevel(1);
  open();
  callBoat();
  for (const std::string row : {"1", "2", "3", "4"}) {
    const bool isWanted = row < "3";
    become({{"boatChefId" + row, "0"},
            {"boatFoodId" + row, isWanted ? "0" : "1"},
            {"boatCnt" + row, row == "1"   ? "200"
                              : row == "2" ? "100"
                                           : "9000"}});
  }
  cook(450);
  open();
  tapBalloon();
  press("btnLoadAll");
  press("btnLoad");
  // The status has a bit for each box: after the first two it is 1 + 2 = 3. They took 400 of the
  // 450 portions, and the 50 left can't fill a box of 100 for the second row.
  EXPECT_EQ(visit().rows[0].status, 3);
  EXPECT_EQ(visit().rows[1].status, 0) << "fifty are left";
  EXPECT_EQ(boat->getFoodInfo(0)->getFoodCnt(), 50);
}

TEST_F(BoatTest, PartsAreSoldUntilNobodyNeedsMore) {
  setLevel(1);
  become({{"scroll", "2"}, {"boatItem3", "38"}});
  open();
  const double cash = player.cash;
  // Parts are counted from 0 here and from 1 in the player's data, so 2 is boatItem3. It has 38 of
  // the 40 needed: one comes for a scroll and one for 30 viroru.
  openPopup<BuyParts>(boatParts(), 2, engine::Callback<>());
  press("btnScroll");
  press("btnConfirm");
  touch(findIn(openedPopup<BuyParts>(), "btnCash")->toScreen({10, 10}));
  press("btnConfirm");
  EXPECT_EQ(find<engine::Label>("labelTitle")->text(), "Collection completed");
  login();
  EXPECT_EQ(player.scroll, 1);
  EXPECT_EQ(player.cash, cash - 30);
  EXPECT_EQ(player.getBoatItem(2), 40);
}

TEST_F(BoatTest, TakesGoldAndPartsForItsNextLevel) {
  setLevel(1);
  std::map<std::string, std::string> parts;
  // The next level takes ten of a kind. The fourth lacks one, which costs 30 viroru and is used up
  // with the rest, leaving 0, while the first keeps 12 - 10 = 2.
  for (int kind = 1; kind <= 10; ++kind) parts["boatItem" + std::to_string(kind)] = kind == 4 ? "9" : "12";
  become(parts);
  open();
  openPopup<BoatUpgrade>(boat);
  step(2);
  pressGold();
  const engine::Node* missing = findIn(openedPopup<PartsPopup>(), "btnCash");
  ASSERT_TRUE(missing);
  EXPECT_FALSE(player.checkBoatItem());
  touch(missing->toScreen({10, 10}));
  press("btnConfirm");
  EXPECT_EQ(player.cash, 1000 - 30);
  EXPECT_TRUE(player.checkBoatItem());
  pressGold();
  press("btnConfirm");
  ASSERT_TRUE(boat->upgrading);
  login();
  EXPECT_EQ(player.gold, 4'000'000);
  EXPECT_EQ(player.getBoatItem(0), 2);
  EXPECT_EQ(player.getBoatItem(3), 0);
}

}  // namespace
