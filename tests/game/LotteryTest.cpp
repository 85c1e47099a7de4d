/*
 * Checks that the game and the server agree on the lottery, where the game draws the prizes and
 * the server has to grant them. have() makes a player and fetches the machine, so it comes first;
 * draw() then plays without a window, booking each prize in the game as well as reporting it. A
 * fresh login brings the server's figures, and belongings() from before and after must be equal.
 * The other tests tap through the windows and follow tickets, upgrades and the tutorial.
 */
#include "gacha/LotteryDraw.h"

#include <cmath>

#include "cafe/CafeManager.h"
#include "common/QtPopup.h"
#include "engine/node/Label.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "gacha/Gacha.h"
#include "gacha/GachaUpgrade.h"
#include "rules/Lottery.h"
#include "rules/Recipes.h"
#include "tests/game/CafeFixture.h"
#include "tutorial/TutorialManager.h"

namespace {

// A player with a boat, a drone and a cafe.
class LotteryTest : public CafeTest {
 protected:
  void have(int machineLevel, int recipePieces) {
    std::string levels = "<upgradeInfo>";
    const std::map<int, int> upgrades{{1, machineLevel}, {5, 1}, {9, 1}, {20, 1}};
    for (const auto& [category, level] : upgrades)
      levels += "<upgrade><category>" + std::to_string(category) +
                "</category><itemId>0</itemId><upgradeLevel>" + std::to_string(level) +
                "</upgradeLevel></upgrade>";
    // 5000 tickets outlast the 500 single draws and 50 draws of ten, which take 1000 at most.
    std::map<std::string, std::string> values{
        {"upgradeInfo", sent(levels + "</upgradeInfo>")}, {"gacha", "5000"}, {"gold", std::to_string(GOLD)}};
    for (int line = 1; line <= RECIPE_LINES; ++line)
      values["coupon" + std::to_string(line)] = std::to_string(recipePieces);
    become(values);
    goUp();
    machine = shop->lotteryMachine;
  }

  // --- The draw alone ---
  void draw(int draws) {
    // The caller has to ask HasFatalFailure(), as an ASSERT here leaves only draw() and not the
    // loop around it. A single prize and a set of ten are reported by different calls.
    const std::vector<Reward> prizes = drawLottery(machine->upgradeLevel, draws, player.checkCoupon());
    std::string won;
    for (const Reward& prize : prizes) {
      store(prize);
      won += std::to_string(prize.good) + " x " + std::to_string(prize.count) + ", ";
    }
    ASSERT_TRUE(agreesTo([&] { draws == 1 ? user.gacha(prizes.front()) : user.gacha2(prizes); })) << won;
    if (draws == 1) player.freeGacha = 0;
    for (const Reward& prize : prizes) wonGold += prize.good == rules::GOLD ? prize.count : 0;
    for (const Reward& prize : prizes)
      if (!prize.sideDish) credit(nullptr, prize.good, prize.count);
  }
  // What can have come out of the machine, but for the gold, which guests bring, too.
  std::map<std::string, double> belongings() const {
    std::map<std::string, double> all{{"side dishes", game->foodstuffStorageManager->getTotalCnt()}};
    for (const rules::GoodNames& names : rules::GOODS) {
      // Goods whose balance has no name are passed over, as there is nothing to look up.
      for (int kind = 0; kind < names.kinds && *names.balance != '\0'; ++kind)
        all[rules::balanceOf(names.good + kind)] = player.getBalance(names.good + kind);
    }
    for (const char* other : {"gacha", "exp", "specialPoint", "gold"}) all.erase(other);
    return all;
  }

  // --- The window ---
  void openWindow() {
    Gacha::open(machine);
    step(2);
  }
  void pressAndWait(const char* name) {
    tap(name);
    // Frames have to pass on both sides of the answer. Until the second 22 are over, the window
    // may still be busy with the prize and refuse to close.
    step(22);
    settle();
    step(22);
  }
  void buyNextLevel() {
    tap("btnGold", openedPopup<GachaUpgrade>());
    agree();
  }
  // To the question.
  void agree() {
    step(2);
    tap("btnConfirm", openedPopup<QtPopup>());
    settle();
    step(3);
  }

  static constexpr int GOLD = 1'000'000;
  FloorAcc* machine = nullptr;
  int wonGold = 0;
};

class LotteryLevelTest : public LotteryTest, public testing::WithParamInterface<int> {};

// With recipe pieces to win, and then with parts of the cafe in their place.
TEST_P(LotteryLevelTest, TheServerGrantsWhatTheGameDraws) {
  for (const int pieces : {rules::LEGEND_PIECES - 2, rules::LEGEND_PIECES}) {
    have(GetParam(), pieces);
    wonGold = 0;
    for (int i = 0; i < 500 && !HasFatalFailure(); ++i) draw(1);
    for (int i = 0; i < 50 && !HasFatalFailure(); ++i) draw(10);
    const auto after = belongings();
    login();
    for (const auto& [name, amount] : belongings()) EXPECT_EQ(amount, after.at(name)) << name;
    // The remainder is taken for the guests' coins. That works while GOLD and what is won are
    // whole multiples of LOTTERY_GOLD and the guests bring less than one of it.
    const double coins = std::fmod(player.gold, rules::LOTTERY_GOLD);  // of guests
    EXPECT_EQ(player.gold - coins, GOLD + wonGold);
  }
}

// The end of the range is left out, so the levels are 0 to 3.
INSTANTIATE_TEST_SUITE_P(Levels, LotteryLevelTest, testing::Range(0, 4));

TEST_F(LotteryTest, AFreeDrawComesBeforeTickets) {
  have(0, 0);
  openWindow();
  listGoals();
  ASSERT_EQ(player.freeGacha, 1);
  // Ten tickets go and the free draw stays. The next single draw uses it up at no cost, and only
  // the one after takes a ticket: 5000, 4990, 4990, 4989.
  pressAndWait("btnConfirm2");
  EXPECT_EQ(player.gacha, 4990);
  EXPECT_TRUE(find("btnItem10"));
  pressAndWait("btnConfirm");
  EXPECT_EQ(player.gacha, 4990);
  EXPECT_FALSE(find("btnItem10"));
  EXPECT_FALSE(find("sprFree"));
  pressAndWait("btnConfirm");
  EXPECT_EQ(player.gacha, 4989);

  tap("btnConfirm");
  openedPopup<Gacha>()->backKeyClicked();
  EXPECT_TRUE(openedPopup<Gacha>()) << "something is coming out";
  step(22);
  settle();
  step(22);
  openedPopup<Gacha>()->backKeyClicked();
  EXPECT_FALSE(openedPopup<Gacha>());
  constexpr int quest = 2;  // asks for no more
  // One draw of ten and three single ones make 13; the free one counts like the others.
  expectCounted({{ACHIEVEMENT_LOTTERY, 13}, {QUEST + QUEST_LOTTERY, quest}, {-CHALLENGE_LOTTERY, 13}},
                [this] { goUp(); });
}

TEST_F(LotteryTest, TheOpenWindowHearsOfTheNextLevel) {
  have(0, 0);
  openWindow();
  const auto title = [this](engine::Node* popup) {
    return dynamic_cast<engine::Label*>(findIn(popup, "labelTitle"))->text();
  };
  press("btnUpgrade");
  buyNextLevel();
  ASSERT_TRUE(machine->upgrading);
  // Titles count from one and upgradeLevel from zero: the first upgrade leads from 0 to 1 and is
  // called level 2, and upgradeLevel is 2 once level 3 is reached.
  EXPECT_EQ(title(openedPopup<GachaUpgrade>()), "Lottery Machine Upgrading to level 2");
  // One second past the end, so that the upgrade is surely due.
  setTime(host.clock().now() + machine->getRemainingTime() + 1);
  step(3);
  settle();
  step(3);
  EXPECT_EQ(title(openedPopup<Gacha>()), "Lottery machine(Level 2)");
  ASSERT_TRUE(openedPopup<GachaUpgrade>());
  EXPECT_EQ(title(openedPopup<GachaUpgrade>()), "Lottery Machine Upgrade to level 3?");

  buyNextLevel();
  tap("btnBook");
  agree();
  EXPECT_EQ(machine->upgradeLevel, 2);
  EXPECT_FALSE(openedPopup<Gacha>()) << "the player sees the new machine";
}

TEST_F(LotteryTest, TheTutorialEndsWithAPrize) {
  have(0, 0);
  TutorialManager& tutorial = *game->tutorialManager;
  teach(rules::DRAW_LOT);
  openWindow();
  EXPECT_EQ(hand(), find("btnConfirm"));
  tap("btnClose");
  EXPECT_TRUE(hand()) << "it leads to the machine again";
  openWindow();
  pressAndWait("btnConfirm");
  EXPECT_EQ(hand(), find("btnClose"));
  // The step is wiped in the game, so what login() brings back can only be the server's.
  tutorial.step = 0;
  login();
  EXPECT_EQ(tutorial.step, rules::SEE_GRADES);
}

}  // namespace
