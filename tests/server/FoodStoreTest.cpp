/*
 * Buys, boosts and throws away ingredients in the food store, where the game sends its new shelves
 * and pantry and the server decides whether they can be true. The helpers build these texts, both
 * for the record and for the requests, so a test can compare what is stored with what was sent.
 * openCafe() sets the clock and the player's means back to a known start. value() then reads a
 * single value from the database, past the server's answers.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"

namespace {

constexpr long BEGIN = 1'800'000'000;

std::string sent(const std::string& xml) {
  return cipher::base64_encode(xml);
}

std::string pantry(int flour) {
  return sent(flour > 0 ? "<p><i s='0' f='0' c='" + std::to_string(flour) + "'/></p>" : "<p></p>");
}

// All shelves are full, but for the flour: it costs 60 gold, and there is one more each minute.
std::string shelves(int flour, double since, int others = 4) {
  std::string text = "<f>";
  for (int shelf = 0; shelf < 5; ++shelf) {
    for (int place = 0; place < 8; ++place) {
      const bool isFlour = shelf == 0 && place == 0;
      text += "<i s='" + std::to_string(shelf) + "' f='" + std::to_string(place) + "' c='" +
              std::to_string(isFlour ? flour : others) + "' t='" + std::to_string(isFlour ? since : BEGIN) +
              "'/>";
    }
  }
  return sent(text + "</f>");
}

class FoodStoreTest : public ServerTest {
 protected:
  FoodStoreTest() : client(player()) { openCafe(); }

  // The shelves are full.
  void openCafe() {
    // The clock goes back together with the times in the record, since a shelf refills by the
    // difference between them. The table of cases below relies on this before each purchase.
    now = BEGIN;
    change(client, {{"gold", "10000"},
                    {"cash", "100"},
                    {"diamond", "100"},
                    {"cafe.decoInfo", sent("<di h='7' v='7'/>")},
                    {"cafe.storeSavedAt", std::to_string(BEGIN)},
                    {"cafe.foodStoreInfo", shelves(4, BEGIN)},
                    {"cafe.pantryInfo", pantry(0)}});
  }
  std::string value(const std::string& name) {
    return server::Store(folder / "players.db").load(client.user()).text(name);
  }

  Client client;
};

TEST_F(FoodStoreTest, IngredientsHaveTheirPrice) {
  // `units` is what the pantry has afterwards, `left` what stays on the shelf. Four of flour are
  // there at first. After 10 seconds none has been added, so nine are four for 4 * 60 = 240 gold
  // and five for 6 cash. After 310 seconds five minutes are full, and all nine cost 9 * 60 = 540
  // gold.
  const struct {
    const char* what;
    int seconds, units, left, gold, cash;
    bool isSold;
  } cases[] = {
      {"two from the shelf", 10, 2, 2, 120, 0, true},
      {"for nothing", 10, 2, 2, 0, 0, false},
      {"for half the price", 10, 2, 2, 60, 0, false},
      {"four from the shelf and five in a rush", 10, 9, 0, 240, 6, true},
      {"nine without the rush", 10, 9, 0, 540, 0, false},
      {"nine, while the shelf was refilled", 310, 9, 0, 540, 0, true},
      {"more than the pantry holds", 86400, 51, 0, 3060, 0, false},
      {"an overfull shelf", 86400, 0, 9, 0, 0, false},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    openCafe();
    now = BEGIN + one.seconds;
    const int result = client
                           .play(11095, {{"buyGold", std::to_string(one.gold)},
                                         {"buyCash", std::to_string(one.cash)},
                                         {"foodStoreInfo", shelves(one.left, now)},
                                         {"pantryInfo", pantry(one.units)}})
                           .result;
    // A refused purchase must leave gold, cash and pantry untouched, not just answer with an
    // error.
    EXPECT_EQ(result == 0, one.isSold);
    EXPECT_EQ(value("gold"), std::to_string(10000 - (one.isSold ? one.gold : 0)));
    EXPECT_EQ(value("cash"), std::to_string(100 - (one.isSold ? one.cash : 0)));
    EXPECT_EQ(value("cafe.pantryInfo"), pantry(one.isSold ? one.units : 0));
  }
}

// The manager's skill makes room for one more of each, which the server knows before the game does.
TEST_F(FoodStoreTest, WhatANewSkillBringsMayShowLater) {
  // Nothing is bought here. Only the number on the shelves is in question, the same for the flour
  // as for the others.
  const auto save = [&](int each) {
    return client
        .play(11095, {{"buyGold", "0"},
                      {"buyCash", "0"},
                      {"foodStoreInfo", shelves(each, BEGIN, each)},
                      {"pantryInfo", pantry(0)}})
        .result;
  };
  EXPECT_EQ(save(4), 0);
  change(client, {{"cafe.skill1", "1"}});
  EXPECT_EQ(save(4), 0) << "written before";
  EXPECT_EQ(save(5), 0);
  change(client, {{"cafe.skill1", "0"}});
  EXPECT_EQ(save(5), 0) << "as at the end of a season, which had made room, too";
}

TEST_F(FoodStoreTest, TheBoosterIsFreeOnceADay) {
  const auto boost = [&](const char* diamonds) {
    return client.play(4023, {{"diamond", diamonds}, {"foodStoreInfo", shelves(4, now)}}).result;
  };
  EXPECT_EQ(boost("0"), 0);
  EXPECT_NE(boost("0"), 0) << "it runs";
  // The first boost ended after 900 seconds, so it is the day that refuses this one, not a boost
  // that still runs. The end time that is checked next shows that the refusal didn't start
  // another.
  now = BEGIN + 3600;
  EXPECT_EQ(boost("0"), server::NOT_POSSIBLE) << "too early";
  EXPECT_EQ(value("cafe.boostEndTime"), std::to_string(BEGIN + 900));
  EXPECT_EQ(boost("56"), 0) << "23 hours before its time";
  EXPECT_EQ(value("diamond"), "44");
  // A whole day after the boost that was paid for, and 25 hours after the free one.
  now = BEGIN + 3600 + 86400;
  EXPECT_EQ(boost("0"), 0);
}

TEST_F(FoodStoreTest, OnlyWhatIsThereIsThrownAway) {
  change(client, {{"cafe.pantryInfo", pantry(5)}});
  const auto throwAway = [&](const char* units, int left) {
    return client
        .play(4029, {{"shelfId", "0"}, {"foodId", "0"}, {"cnt", units}, {"pantryInfo", pantry(left)}})
        .result;
  };
  // The units thrown away and the pantry that is left have to agree: 5 - 2 is 3, neither 9 nor 5.
  EXPECT_NE(throwAway("2", 9), 0);
  EXPECT_NE(throwAway("2", 5), 0);
  EXPECT_EQ(throwAway("2", 3), 0);
  EXPECT_EQ(throwAway("3", 0), 0);
  EXPECT_EQ(value("cafe.pantryInfo"), pantry(0));
}

TEST_F(FoodStoreTest, PartsAreSoldForWhatTheRequestNames) {
  // The request claims a price of 1, but 90 of the 100 cash are gone: the parts that it names
  // decide.
  EXPECT_EQ(client.counted(4027, {{"item1", "1"}, {"item2", "0"}, {"item3", "2"}, {"cash", "1"}}).result, 0);
  EXPECT_EQ(value("cash"), "10");
  EXPECT_EQ(value("cafe.pantryItem3"), "2");
  EXPECT_EQ(client.counted(4024, {{"item1", "1"}, {"diamond", "1"}}).result, 0);
  EXPECT_EQ(client.counted(4025, {{"itemId", "0"}, {"diamond", "1"}}).result, 0);
  EXPECT_EQ(value("diamond"), "94");
  // One part from each of the two requests. The first counts the parts from 1 and the other from
  // 0, so item1 and itemId 0 are the same.
  EXPECT_EQ(value("cafe.foodStoreItem1"), "2");
}

TEST_F(FoodStoreTest, ItsSkinsTakeATrainedManager) {
  const auto buy = [&](const char* skin) {
    return client.play(10016, {{"category", "2"}, {"itemId", "0"}, {"skinId", skin}}).result;
  };
  // Enough for both skins, so the first refusal isn't about money. 700 left at the end means that
  // the refused attempt cost nothing.
  change(client, {{"diamond", "1000"}});
  EXPECT_EQ(buy("2"), server::NOT_POSSIBLE);
  EXPECT_EQ(buy("1"), 0);
  change(client, {{"cafe.upgradeInfo", sent("<upgradeInfo><upgrade><category>23</category><itemId>0</itemId>"
                                            "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}});
  EXPECT_EQ(buy("2"), 0);
  EXPECT_EQ(value("diamond"), "700");
}

}  // namespace
