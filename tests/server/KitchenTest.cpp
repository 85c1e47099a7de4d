/*
 * Tests how the server runs a chef's oven: beginning, finishing, serving and discarding dishes,
 * and changing recipes. The fixture first puts small recipe tables in place and then makes a
 * player, so the expected times and prices follow from numbers given here. Tests cook through
 * cook(), act on a slot through at() and compare the queue that oven() prints, while they move the
 * shared clock "now" forward by hand. Dishes wait for each other, so an end time depends on the
 * slots before it.
 */
#include <fstream>

#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"

namespace {

// Soup takes ten minutes and gives portions for 2 gold each.
class KitchenTest : public ServerTest {
 protected:
  KitchenTest() {
    replaceInfo("cook/food_info.xml",
                "<foodInfo><food category='0' foodId='1' idx='0' gold='2' price='7' sec='600' quantity='20'/>"
                "<food category='0' foodId='2' idx='1' gold='2' price='7' sec='600' quantity='20' "
                "level='2'/></foodInfo>");
    // Level 1 takes 60 seconds and level 2 takes 900, so the 600 seconds of the recipe itself
    // match neither of them.
    replaceInfo(
        "cook/food_upgrade_info.xml",
        "<root><foodUpgradeInfo><upgrade level='1' sec='60' quantity='20'/><upgrade level='2' sec='900' "
        "quantity='30'/></foodUpgradeInfo></root>");
    client = player();
  }

  // Returns the result code of the request. The default of 40 gold is the right price for 20
  // portions at 2 gold each. The end time is absolute, so a dish in a later slot must include the
  // time of those before it.
  int cook(int slot, double endTime, const char* gold = "40") {
    return client
        .play(6042, {{"chefId", "0"},
                     {"slotId", std::to_string(slot)},
                     {"foodCategory", "0"},
                     {"foodId", "1"},
                     {"endTime", std::to_string(static_cast<long>(endTime))},
                     {"gold", gold},
                     {"qty", "20"},
                     {"discount", "0"}})
        .result;
  }
  // A request about the dish in a slot.
  int at(int slot, int opcode, Client::Values more = {}) {
    more.insert(more.end(),
                {{"floor", "0"}, {"chefId", "0"}, {"slotId", std::to_string(slot)}, {"foodId", "1"}});
    // Serving with 6016 goes out through counted(), the other requests through play().
    return (opcode == 6016 ? client.counted(opcode, more) : client.play(opcode, more)).result;
  }
  // "slot:status:seconds left" of each dish.
  std::string oven() {
    // Logs in again before reading, so checks that follow a call of oven() in a test also come
    // after a fresh login. With no dishes the text is empty, otherwise each entry ends with a
    // space.
    client.login(client.user());
    pugi::xml_document state;
    state.load_string(client.state("cookingInfo").c_str());
    std::string dishes;
    for (const pugi::xml_node cooking : state.child("cookingInfo")) {
      const auto left = static_cast<long>(cooking.child("endTime").text().as_double() - now);
      dishes += cooking.child_value("slotId") + std::string(":") + cooking.child_value("status") + ":" +
                std::to_string(left) + " ";
    }
    return dishes;
  }

  // Holds a placeholder until the constructor body assigns the real player, which has to wait for
  // the recipe tables.
  Client client{0};
};

TEST_F(KitchenTest, ADishIsCookedAndServed) {
  const double gold = client.number("gold");
  ASSERT_EQ(cook(0, now + 600), 0);
  // One moment before and one after the 600 seconds: the dish can be neither reported ready nor
  // served at first, and can be reported ready just once later.
  EXPECT_EQ(at(0, 6044), server::NOT_POSSIBLE);
  EXPECT_EQ(at(0, 6016), server::NOT_POSSIBLE);
  now = now + 600;
  ASSERT_EQ(at(0, 6044), 0);
  EXPECT_EQ(at(0, 6044), server::NOT_POSSIBLE);
  EXPECT_EQ(oven(), "0:0:0 ");
  ASSERT_EQ(at(0, 6016, {{"exp", "900"}, {"gold", "5"}}), 0);
  EXPECT_EQ(oven(), "");
  // The 5 gold of the request are credited, but the 900 exp are not: exp ends at 2. The recipe's
  // count is 1 after both requests, so serving doesn't count a dish again that was already
  // reported ready.
  EXPECT_EQ(client.number("gold"), gold - 40 + 5);
  EXPECT_EQ(client.number("exp"), 2);
  EXPECT_NE(client.state("foodBaseInfo").find("<foodId>1</foodId><cookingCnt>1</cookingCnt>"),
            std::string::npos);
}

TEST_F(KitchenTest, ADishIsServedThoughNobodyHeardThatItWasReady) {
  ASSERT_EQ(cook(0, now + 600), 0);
  ASSERT_EQ(cook(1, now + 1200), 0);
  now = now + 1200;
  ASSERT_EQ(at(0, 6016), 0);
  // Slot 0 again, because the second dish moves up when the first one leaves. Neither was reported
  // ready with 6044, yet both are counted.
  ASSERT_EQ(at(0, 6023), 0);
  EXPECT_EQ(oven(), "");
  EXPECT_NE(client.state("foodBaseInfo").find("<foodId>1</foodId><cookingCnt>2</cookingCnt>"),
            std::string::npos);
}

TEST_F(KitchenTest, OnlyWhatTheRecipeAllowsIsCooked) {
  EXPECT_EQ(cook(0, now + 600, "39"), server::SERVER_ERROR);
  EXPECT_EQ(cook(0, now + 500), server::SERVER_ERROR);
  // Slot 1 is refused while slot 0 is empty.
  EXPECT_EQ(cook(1, now + 600), server::NOT_POSSIBLE);
  EXPECT_EQ(cook(0, now + 590), 0);  // it was sent ten seconds ago
  EXPECT_EQ(cook(1, now + 600), server::SERVER_ERROR);
  // The second dish waits for the first: 590 + 600 = 1190. The same sum for the third slot gives
  // 1790, which is accepted once 6020 has opened that slot.
  EXPECT_EQ(cook(1, now + 1190), 0);
  EXPECT_EQ(cook(2, now + 1790), server::NOT_POSSIBLE);
  EXPECT_EQ(client.play(6020, {{"chefId", "0"}}).result, 0);
  EXPECT_EQ(cook(2, now + 1790), 0);
  client.login(client.user());
  // Opening the slot took 10 cash of the 100 that a new player has.
  EXPECT_EQ(client.number("cash"), 90);
  EXPECT_EQ(client.value("cookingSlot1"), "1");
}

TEST_F(KitchenTest, FinishingEarlyCostsWhatIsLeftAndTheNextDishBegins) {
  ASSERT_EQ(cook(0, now + 600), 0);
  ASSERT_EQ(cook(1, now + 1200), 0);
  const auto finish = [&](int slot, const char* cash, const char* potion) {
    return at(slot, 6043, {{"cash", cash}, {"potion", potion}});
  };
  EXPECT_EQ(finish(0, "0", "0"), server::NOT_POSSIBLE);
  now = now + 200;
  ASSERT_EQ(finish(0, "3", "0"), 0);  // the price of the moment in which the player was asked
  EXPECT_EQ(finish(0, "3", "0"), server::NOT_POSSIBLE);
  // The first dish ends now, and the second begins now instead of at its planned time: it has 600
  // seconds left, not the 1000 that 1200 - 200 would leave.
  EXPECT_EQ(oven(), "0:0:0 1:1:600 ");
  // One potion finishes a dish with its full 600 seconds left and takes no cash, so 100 - 3 = 97
  // remain.
  ASSERT_EQ(finish(1, "0", "1"), 0);
  client.login(client.user());
  EXPECT_EQ(std::pair(client.number("cash"), client.number("potion")), std::pair(97.0, 0.0));
}

TEST_F(KitchenTest, AVideoFinishesOneDishAndThereAreThreeADay) {
  // Asks for the number of a new video, and gives an empty text when the server refuses one.
  const auto number = [&] {
    const Client::Answer answer = client.play(2103, {{"type", "6"}, {"itemId", "0"}});
    return answer.result == 0 ? answer.body.at("videoAdRewardId") : "";
  };
  // Cooks, tries to finish with the video, and discards the dish whatever the result, so that slot
  // 0 is free for the next call. It uses EXPECT because ASSERT can't stand in a function that
  // returns a value.
  const auto finish = [&](const std::string& video) {
    EXPECT_EQ(cook(0, now + 600), 0);
    const int result = at(0, 6043, {{"videoAdRewardId", video}});
    EXPECT_EQ(at(0, 6017), 0);
    return result;
  };
  std::string video;
  for (int i = 0; i < 3; ++i) {
    video = number();
    EXPECT_EQ(finish(video), 0);
    EXPECT_EQ(finish(video), server::SERVER_ERROR) << "a second dish";
  }
  EXPECT_EQ(number(), "");
  // A day later the count is back at 0 after the login, and a new video works.
  now = now + 86400;
  client.login(client.user());
  EXPECT_EQ(client.number("videoAdCookingFinishCnt"), 0);
  EXPECT_EQ(finish(number()), 0);
}

TEST_F(KitchenTest, GoldComesBackForWhatIsNotReady) {
  const double gold = client.number("gold");
  ASSERT_EQ(cook(0, now + 600), 0);
  ASSERT_EQ(cook(1, now + 1200), 0);
  now = now + 100;
  // No more than the 40 gold paid can be asked back. The dish behind then moves into slot 0 and
  // starts afresh, with 600 seconds left instead of 1100.
  EXPECT_EQ(at(0, 6017, {{"gold", "41"}}), server::SERVER_ERROR);
  ASSERT_EQ(at(0, 6017, {{"gold", "40"}}), 0);
  EXPECT_EQ(oven(), "0:1:600 ");
  now = now + 600;
  ASSERT_EQ(at(0, 6044), 0);
  // A dish that is ready gives no gold back, but can be discarded for 0. Of the 80 gold paid for
  // two dishes, 40 came back.
  EXPECT_EQ(at(0, 6017, {{"gold", "40"}}), server::SERVER_ERROR);
  EXPECT_EQ(at(0, 6017, {{"gold", "0"}}), 0);
  EXPECT_EQ(oven(), "");
  EXPECT_EQ(client.number("gold"), gold - 40);
}

TEST_F(KitchenTest, ABoostedChefIsFourTimesAsFast) {
  ASSERT_EQ(client.play(4015, {{"floor", "0"}, {"chefId", "0"}, {"cash", "1"}}).result, 0);
  // Boosted, 600 seconds become 600 / 4 = 150, so 80 are too few, and the second dish ends at 300.
  // When the first is discarded after 50 seconds, the second has its whole 150 ahead, not 250.
  EXPECT_EQ(cook(0, now + 80), server::SERVER_ERROR);
  ASSERT_EQ(cook(0, now + 150), 0);
  ASSERT_EQ(cook(1, now + 300), 0);
  now = now + 50;
  ASSERT_EQ(at(0, 6017), 0);
  EXPECT_EQ(oven(), "0:1:150 ");
}

TEST_F(KitchenTest, ARecipesLevelsChangeOneByOne) {
  replaceInfo(
      "cook/food_upgrade_info.xml",
      "<root><foodUpgradeInfo><upgrade level='1' sec='60' quantity='20'/><upgrade level='2' sec='900' "
      "quantity='30'/><upgrade level='3' sec='2700' quantity='40'/></foodUpgradeInfo></root>");
  // The tables were replaced after the player was made, so the client is given the server's port
  // again.
  client.setPort(port());
  const auto change = [&](const char* level) {
    return client
        .play(6048,
              {{"floor", "0"}, {"chefId", "0"}, {"foodId", "1"}, {"foodLevel", level}, {"diamond", "50"}})
        .result;
  };
  EXPECT_EQ(change("2"), server::NOT_ENOUGH);
  // Needs the class name, since the lambda above hides the fixture's change().
  ServerTest::change(client, {{"diamond", "900"}, {"cookingMasterCoupon", "90"}});
  // The recipe takes ten minutes, which is between two levels.
  EXPECT_EQ(change("3"), server::SERVER_ERROR);
  // From 600 seconds the next level up is 2 with its 900. After that each step must go to a
  // neighbour: repeating 2 fails, and so does going from 3 straight to 1.
  EXPECT_EQ(change("2"), 0);
  EXPECT_EQ(change("2"), server::SERVER_ERROR);
  EXPECT_EQ(change("3"), 0);
  EXPECT_EQ(change("1"), server::SERVER_ERROR);
  EXPECT_EQ(change("2"), 0);
  EXPECT_EQ(change("1"), 0);
  // Level 1 is in force: 60 seconds are enough where the plain recipe needs 600.
  EXPECT_EQ(cook(0, now + 60), 0);
}

// The level counts for what is begun after it.
TEST_F(KitchenTest, WhatWaitsInABoostedOvenKeepsItsWork) {
  ASSERT_EQ(client.play(4015, {{"floor", "0"}, {"chefId", "0"}, {"cash", "1"}}).result, 0);
  ASSERT_EQ(cook(0, now + 150), 0);
  ASSERT_EQ(cook(1, now + 300), 0);
  const char* raised =
      "<foodInfo><food><chefId>0</chefId><foodId>1</foodId><foodLevel>1</foodLevel></food></foodInfo>";
  // Level 1 would take 60 / 4 = 15 seconds in this oven. The waiting dish was begun before that,
  // so it still gets 150 when it moves up.
  change(client, {{"foodBaseInfo", cipher::base64_encode(raised)}});
  now = now + 10;
  ASSERT_EQ(at(0, 6017, {{"gold", "40"}}), 0);
  EXPECT_EQ(oven(), "0:1:150 ");
}

TEST_F(KitchenTest, APlateThatCannotBeReadIsKeptAndHindersNothing) {
  const std::string recipes =
      "<foodInfo><food><chefId>0</chefId><foodId>1</foodId><cookingCnt>1</cookingCnt>"
      "<foodDecoInfo2>PGY+PG8gYT0=</foodDecoInfo2></food></foodInfo>";
  change(client, {{"foodBaseInfo", cipher::base64_encode(recipes)}});
  ASSERT_EQ(cook(0, now + 600), 0);
  now = now + 600;
  ASSERT_EQ(at(0, 6044), 0);
  client.login(client.user());
  // The count rose from 1 to 2 while the plate's text stayed as it was stored.
  EXPECT_NE(client.state("foodBaseInfo").find("<cookingCnt>2</cookingCnt><foodDecoInfo2>PGY+PG8gYT0="),
            std::string::npos);
}

TEST_F(KitchenTest, SeasonalRecipesAreSoldInTheirMonth) {
  const Client::Values wrongMonth = {{"type", "1"}, {"foodId", "0"}};
  const Client::Values january = {{"type", "4"}, {"foodId", "0"}};
  change(client, {{"level", "10"}});
  EXPECT_EQ(client.play(6041, wrongMonth).result, server::NOT_POSSIBLE);
  ASSERT_EQ(client.play(6041, january).result, 0);
  // The recipe can't be bought twice.
  EXPECT_EQ(client.play(6041, january).result, server::NOT_POSSIBLE);
  ASSERT_EQ(client.play(6047, {{"type", "4"}, {"foodId", "0"}, {"foodOn", "0"}}).result, 0);
  client.login(client.user());
  EXPECT_EQ(client.number("cash"), 0);
}

}  // namespace
