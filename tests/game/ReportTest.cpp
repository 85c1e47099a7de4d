/*
 * Checks what the restaurant sells while its player is away. A test puts dishes on food tables and
 * calls comeBackAfter, which creates the report; creating it already takes the portions off the
 * tables and counts guests, sales and tips. Showing the report and closing it are separate steps,
 * and the player's gold doesn't grow before the last one.
 */
#include "shop/Report.h"

#include "character/server/ServerInfo.h"
#include "cookbook/CookBookInfoManager.h"
#include "engine/node/Label.h"
#include "tests/game/RestaurantFixture.h"
#include "user/UserManager.h"

namespace {

// Four chairs, and a dish of 10 gold a portion on each food table.
class ReportTest : public RestaurantTest {
 protected:
  ReportTest() {
    player.specialPoint = 640;  // draws four guests a minute
    for (int y : {1, 2, 3, 4}) {
      auto* table = place(shop->tableList, TABLE, {5, y});
      auto* chair = place(shop->chairList, CHAIR, {4, y}, 2);
      chair->table = table;
    }
  }

  // Sets the price in the book before cloning, so each dish sells for 10 gold. The row follows
  // from the number of tables, which gives every new one a place of its own.
  FoodTable* serve(int portions, int reserved = 0) {
    auto* table =
        place(shop->foodTableList, FOOD_TABLE, {1, static_cast<int>(shop->foodTableList.size()) + 1});
    FoodInfo* recipe = game->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0);
    recipe->price = 10;
    table->food = recipe->clone();
    table->food->quantity = portions;
    table->food->reserved = reserved;
    return table;
  }
  // The report of somebody who comes back after so many seconds.
  engine::Ref<Report> comeBackAfter(int seconds) {
    // The duration has to be set before the report is created, as the selling is done by then.
    player.duration = seconds;
    shop->resetMap();
    return engine::create<Report>();
  }
  std::vector<int> left() const {
    std::vector<int> portions;
    for (const auto& table : shop->foodTableList) portions.push_back(table->food->quantity);
    return portions;
  }

  UserInfo& player = *game->userManager->userInfo;
};

TEST_F(ReportTest, SellsUntilTimeOrFoodRunsOut) {
  // Four guests a minute are one every 15 seconds: 105 seconds bring 7, and 150 bring 10. sellTime
  // is set where the food ends early: 2 + 5 portions last for 105 of the 300 seconds.
  const struct {
    const char* name;
    int seconds;
    std::vector<int> before, after;
    int guests;
    long sellTime;
  } cases[] = {
      {"less than a minute counts for nothing", 59, {10}, {10}, 0, 0},
      {"a minute", 60, {10}, {6}, 4, 0},
      {"all tables sell alike", 105, {10, 10, 10}, {7, 7, 9}, 7, 0},
      {"the food runs out", 300, {2, 5}, {0, 0}, 7, 105},
      {"an empty plate takes its share of the guests, and others make up for it",
       150,
       {0, 12},
       {0, 2},
       10,
       0},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.name);
    shop->foodTableList.clear();
    for (int portions : each.before) serve(portions);
    const engine::Ref<Report> report = comeBackAfter(each.seconds);
    EXPECT_EQ(report->kitchen.guestPerMin, 4);
    EXPECT_EQ(left(), each.after);
    EXPECT_EQ(report->kitchen.guestCnt, each.guests);
    EXPECT_EQ(report->kitchen.sales, 10 * each.guests);
    EXPECT_EQ(report->sellTime, each.sellTime);
    EXPECT_EQ(report->hasNews(), each.guests > 0);
  }
}

TEST_F(ReportTest, SellsOnlyWhatGuestsCanReachAndNobodyWaitsFor) {
  serve(10, 8);
  serve(10)->noPath = true;
  const engine::Ref<Report> report = comeBackAfter(600);
  // 600 seconds would bring 40 guests, but 8 of the first table's 10 portions are reserved and the
  // second table can't be reached.
  EXPECT_EQ(report->kitchen.guestCnt, 2);
  EXPECT_EQ(left(), (std::vector<int>{8, 10}));
}

TEST_F(ReportTest, ChairsLimitTheGuests) {
  shop->chairList.pop_back();
  shop->chairList.back()->noPath = true;
  const engine::Ref<Report> report = comeBackAfter(0);
  // Four guests would come, but with one chair gone and one out of reach there are seats for two.
  EXPECT_EQ(report->kitchen.offGuestCnt, 4);
  EXPECT_EQ(report->kitchen.guestPerMin, 2);
}

TEST_F(ReportTest, TellsHowManyChairsAreMissing) {
  shop->chairList.pop_back();
  const engine::Ref<Report> report = comeBackAfter(0);
  report->show(shop);
  step();
  EXPECT_EQ(find<engine::Label>("labelWarning")->text(), "(You need 1 more available chair.)");
}

TEST_F(ReportTest, TipsFollowTheServersTraining) {
  serve(1000)->food->price = 9;
  for (int level : {2, 2}) {
    auto* server = engine::make<ServerInfo>();
    server->upgradeLevel = level;
    shop->serverList.emplace_back(server);
  }
  player.cashierGold = {30, 5};
  // 1665 seconds bring 111 guests, who pay 9 gold each, 999 together. Seven percent of that are
  // 69.93, cut to 69, and 30 + 5 come from cashierGold: 999 + 69 + 35 = 1103.
  const engine::Ref<Report> report = comeBackAfter(1665);
  EXPECT_EQ(report->kitchen.sales, 999);
  EXPECT_EQ(report->kitchen.tip, 69) << "seven percent at level 2, in whole gold";
  EXPECT_EQ(report->friendTip, 35);
  EXPECT_EQ(report->totalGold(), 1103);
  EXPECT_EQ(player.getEarnGold(EARN_FOOD), 999);
  EXPECT_EQ(player.getEarnGold(EARN_TIP), 69);
}

TEST_F(ReportTest, TheGoldIsThePlayersOnceItCloses) {
  serve(10);
  player.gold = 100;
  const engine::Ref<Report> report = comeBackAfter(60);
  report->show(shop);
  step();
  EXPECT_EQ(find<engine::Label>("labelComment1")->text(), "You earned 40 Gold while you were gone.");
  // Showing the report only announces the 40 gold of the four guests; closing it below adds them.
  EXPECT_EQ(player.gold, 100);
  tap("btnConfirm");
  EXPECT_EQ(player.gold, 140);
  EXPECT_FALSE(find("labelComment1"));
}

}  // namespace
