/*
 * Tests the upper floor of a restaurant: the repair of its stair, its furniture, quests, treasure
 * piles, called guests and expansion. The starting state goes into the record through `become`,
 * and the outcome is read from answers, from a new login or from the store. Waiting is done by
 * moving `now`. Tests that need the floor but not its first furnishing write a `cafe.decoInfo`
 * themselves.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"

namespace {

std::string floorOf(const char* size) {
  return cipher::base64_encode("<di " + std::string(size) + "/>");
}

class CafeTest : public ServerTest {
 protected:
  CafeTest() : client(player()) {
    become({{"level", "100"}, {"gold", "26000000"}, {"decoInfo", floorOf("h='13' v='13'")}});
  }
  void become(const std::map<std::string, std::string>& values) { change(client, values); }
  int repair() { return client.counted(14017, STAIR).result; }

  inline static const Client::Values STAIR{{"category", "20"}, {"itemId", "0"}};
  Client client;
};

TEST_F(CafeTest, OnlyAnOldAndLargeRestaurantHasItsStairRepaired) {
  // One condition fails at a time: first the level, 99 instead of 100, then the floor, 13 by 12
  // instead of 13 by 13.
  become({{"level", "99"}});
  EXPECT_EQ(repair(), server::NOT_POSSIBLE);
  become({{"level", "100"}, {"decoInfo", floorOf("h='13' v='12'")}});
  EXPECT_EQ(repair(), server::NOT_POSSIBLE);
  become({{"decoInfo", floorOf("h='13' v='13'")}});
  EXPECT_EQ(repair(), 0);
  // `value` reads what the last login brought, so it takes a new one to see the price: 26,000,000
  // less 25,000,000. The two refusals before cost nothing.
  client.login(client.user());
  EXPECT_EQ(client.value("gold"), "1000000");
}

TEST_F(CafeTest, TheFloorIsFurnishedOnceAndThenThePlayers) {
  const auto trainManager = [&] {
    return client.counted(14017, {{"category", "23"}, {"itemId", "0"}}).result;
  };
  // The diamonds are there before the first attempt, and the same ones are enough for the later
  // one, so the refusal isn't for want of money.
  become({{"diamond", "10"}});
  EXPECT_NE(trainManager(), 0) << "nobody works there yet";
  ASSERT_EQ(repair(), 0);
  EXPECT_EQ(client.play(11091, {}).result, server::NOT_POSSIBLE) << "it takes three days";
  now += 3 * 86400;
  ASSERT_EQ(client.play(4042, STAIR).result, 0);

  const Client::Answer begun = client.play(11091, {});
  ASSERT_EQ(begun.result, 0);
  const auto told = openBlock(begun, "userInfo", client.session());
  EXPECT_EQ(told.at("sizeIndex"), "14");
  EXPECT_GE(std::stoi(told.at("specialPoint")), 600) << "two guests come";
  EXPECT_EQ(told.at("togoGuestTime6"), std::to_string(static_cast<long>(now)));
  const std::string layout = cipher::base64_decode(begun.body.at("decoInfo"));
  EXPECT_NE(layout.find("<ov i=\"0\""), std::string::npos);
  EXPECT_EQ(trainManager(), 0);

  // These values differ from what the furnishing gave. An answer that repeats them shows that the
  // floor isn't furnished a second time over the player's own.
  become({{"cafe.decoInfo", floorOf("h='7' v='7'")}, {"cafe.weeklyGradeScore", "77"}});
  const Client::Answer later = client.play(11091, {});
  EXPECT_EQ(later.body.at("decoInfo"), floorOf("h='7' v='7'"));
  EXPECT_EQ(openBlock(later, "userInfo", client.session()).at("bestScoreThisWeek"), "77");
}

TEST_F(CafeTest, QuestsUpstairsAreForThoseWhoCanGoThere) {
  const auto isAskedFor = [&](const std::string& quest) {
    const Client::Answer quests =
        client.plain(1051, {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}});
    const std::string list = cipher::base64_decode(quests.body.at("dailyQuestInfo"));
    // The `<` after the number ends it: without it, a search for quest 1 would also find quest 12.
    return list.find("<questType>" + quest + "<") != std::string::npos;
  };
  EXPECT_TRUE(isAskedFor("1"));
  EXPECT_FALSE(isAskedFor("12"));
  ASSERT_EQ(repair(), 0);
  now += 4 * 86400;
  ASSERT_EQ(client.play(4042, STAIR).result, 0);
  EXPECT_TRUE(isAskedFor("12"));
}

TEST_F(CafeTest, TreasuresGrowWhileNobodyIsThereAndHideParts) {
  become({{"cafe.decoInfo", cipher::base64_encode("<di h='7' v='7'><cl i='0'/></di>")},
          {"cafe.treasureAt", std::to_string(static_cast<long>(now))}});
  const auto told = [&](const char* name) {
    return std::stoi(openBlock(client.play(11091, {}), "userInfo", client.session()).at(name));
  };
  // A stored upgrade of category 20 stands for the finished stair, which spares the test the
  // repair and its three days.
  become(
      {{"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0</itemId>"
                                             "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}});
  EXPECT_EQ(client.play(1201, {}).result, server::NOT_POSSIBLE) << "the first one takes half an hour";
  // 16,300 seconds are nine half hours and 100 seconds. Nine piles would have grown, but three are
  // the limit; the remainder of 100 is told all the same.
  now += 9 * 1800 + 100;
  client.login(client.user());
  EXPECT_EQ(told("treasureCnt"), 3) << "there is no room for more";
  EXPECT_EQ(told("treasureTime"), 100);

  // A pile is worth 500 gold, or a part instead. 1202 takes one of the three for part 2, so the
  // two that are left bring 1000, and the last call asks for a pile that isn't there.
  const auto clearAll = [&](const char* piles, const char* gold, const char* part) {
    return client.play(1203, {{"treasureCnt", piles}, {"gold", gold}, {"foodStoreItem", part}}).result;
  };
  EXPECT_NE(clearAll("3", "1500", "2"), 0) << "a part is in the place of gold";
  EXPECT_EQ(client.play(1202, {{"foodStoreItem", "2"}}).result, 0);
  EXPECT_EQ(clearAll("2", "1000", "0"), 0);
  EXPECT_EQ(clearAll("1", "500", "0"), server::NOT_ENOUGH);
  EXPECT_EQ(told("treasureCnt"), 0);
  EXPECT_EQ(told("foodStoreItem2"), 1);
}

// The game counts from the stored time, and would begin to wait anew without one.
TEST_F(CafeTest, AGuestWhoWasCalledUpstairsIsStillDueAfterARestart) {
  become({{"cafe.decoInfo", cipher::base64_encode("<di h='7' v='7'><ov i='0'/></di>")},
          {"cafe.togoGuestTime1", std::to_string(static_cast<long>(now))},
          {"diamond", "100"}});
  const auto next = [&](const char* dish, const char* portions) {
    return client.play(1909, {{"togoId", "0"}, {"foodId", dish}, {"foodCnt", portions}}).result;
  };
  EXPECT_EQ(next("0", "4"), server::NOT_POSSIBLE);
  ASSERT_EQ(client.play(913, {{"floor", "1"}, {"togoId", "0"}, {"diamond", "20"}}).result, 0);
  // A new `Store` reads the file, so this sees what a restart would find: a time of 1, which is
  // long past but not empty.
  EXPECT_EQ(server::Store(folder / "players.db").load(client.user()).text("cafe.togoGuestTime1"), "1");
  EXPECT_NE(next("0", "4000"), 0) << "nobody wants so much";
  EXPECT_NE(next("6", "4"), 0) << "the chef can't bake it yet";
  EXPECT_EQ(next("0", "4"), 0);
}

TEST_F(CafeTest, ALargerFloorTakesPartsAManagerAndALargerRestaurant) {
  const auto expand = [&](const char* size, const char* number) {
    return client.play(1205, {{"floor", "1"}, {"index", number}, {"decoInfo", floorOf(size)}}).result;
  };
  const auto parts = [](const char* count) {
    return std::map<std::string, std::string>{
        {"cafe.foodStoreItem1", count}, {"cafe.foodStoreItem2", count}, {"cafe.foodStoreItem3", count}};
  };
  // The size index is `h` plus `v`: 7 and 7 make 14, 8 and 7 make 15, 9 and 8 make 17, and the
  // number of an expansion counts from 14. A first floor of 15 therefore allows 8 by 7 but not 8
  // by 8, while one of 26 allows both.
  become({{"cafe.decoInfo", floorOf("h='7' v='7'")}, {"cafe.sizeIndex", "14"}, {"sizeIndex", "15"}});
  EXPECT_NE(expand("h='8' v='7'", "0"), 0) << "without the parts";
  become(parts("5"));
  EXPECT_EQ(expand("h='8' v='7'", "0"), 0);
  EXPECT_NE(expand("h='8' v='8'", "1"), 0) << "larger than the first floor";
  become({{"sizeIndex", "26"}});
  EXPECT_EQ(expand("h='8' v='8'", "1"), 0);
  become({{"cafe.decoInfo", floorOf("h='9' v='8'")}, {"cafe.sizeIndex", "17"}});
  EXPECT_NE(expand("h='9' v='9'", "3"), 0) << "the manager has learned nothing";
}

}  // namespace
