/*
 * Moves the server's clock over midnights and month ends, and checks what a player gets, keeps or
 * loses by it. Every test begins half an hour before midnight, so an hour more is the next day and
 * a quarter of an hour isn't. A new day reaches the player by a login, by request 1079 from an
 * open game, or by asking for quests or the season, and what was earned has to arrive once
 * whichever comes first. Most tests set stored values with change(), move the clock, take one of
 * these ways and compare the mailbox before and after. The season tests do the same with a small
 * season of their own.
 */
#include <pugixml.hpp>

#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"

namespace {

// In seconds, as the clock counts.
constexpr int HOUR = 3600;
constexpr int DAY = 24 * HOUR;

// A game that stays open over midnight.
class DayTest : public ServerTest {
 protected:
  // Half an hour before midnight, wherever the test runs.
  DayTest() { now = tomorrow() - HOUR / 2; }

  // Signs in a player of its own just to read when the next day begins.
  double tomorrow() { return player("Clock").number("tomorrow"); }
  // What a game left open asks when the day turns. The block is opened with the session of this
  // client, so the client has to be logged in.
  static std::map<std::string, std::string> askForDay(Client& client) {
    const Client::Answer answer = client.play(1079, {});
    EXPECT_EQ(answer.result, 0) << answer.message;
    return openBlock(answer, "userInfo", client.session());
  }
  static std::string openSigned(Client& client, int opcode, const std::string& block) {
    const Client::Answer answer =
        client.plain(opcode, {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}});
    return cipher::base64_decode(answer.body.at(block));
  }
  // left is what is still to do: a count of 3 with 1 achieved leaves 2, and 0 means reached.
  struct Quest {
    std::string id;
    int left = 0;
  };
  // Asking is more than reading: the first call on a new day replaces the quests and mails what
  // was reached. Some tests call it for that alone and drop the result.
  static std::vector<Quest> quests(Client& client) {
    pugi::xml_document list;
    list.load_string(openSigned(client, 1051, "dailyQuestInfo").c_str());
    std::vector<Quest> quests;
    for (const pugi::xml_node quest : list.first_child())
      quests.push_back({quest.child_value("questId"), quest.child("questCnt").text().as_int() -
                                                          quest.child("achievedCnt").text().as_int()});
    return quests;
  }
  // What lies in the mailbox, by the name of the good.
  std::map<std::string, std::int64_t> presents(const Client& client) {
    // Read from the stored record, so that looking changes nothing. Amounts of the same good are
    // added up over all presents; a value that is no number adds 0.
    pugi::xml_document list;
    list.load_string(cipher::base64_decode(record(client)["presentInfo"]).c_str());
    std::map<std::string, std::int64_t> sums;
    for (const pugi::xml_node present : list.first_child())
      for (const pugi::xml_node value : present) sums[value.name()] += value.text().as_llong();
    return sums;
  }
};

TEST_F(DayTest, AnOpenGameHearsWhatAFirstLoginDoes) {
  Client open = player("Mina");
  Client closed = player("Juno");
  // Both players start from the same used-up values, none of which is what a new day sets, so that
  // each reset shows.
  for (Client* one : {&open, &closed})
    change(
        *one,
        {{"videoAdCnt", "10"}, {"videoAdCookingFinishCnt", "3"}, {"droneItemBuy1", "5"}, {"freeGacha", "0"}});
  now = now + HOUR;
  // One asks from the open game, the other logs in; what the first is told has to equal what the
  // second has.
  auto day = askForDay(open);
  closed.login(closed.user());
  // Keeps the loop below from passing on a nearly empty answer.
  EXPECT_GT(day.size(), 15U);
  // The login count is the one value left out of the comparison.
  day.erase("loginCnt");
  for (const auto& [name, value] : day) EXPECT_EQ(value, closed.value(name)) << name;
  EXPECT_EQ(day["attendance"], "2");
  EXPECT_EQ(day["attendanceCheck"], "0");
  EXPECT_EQ(day["freeGacha"], "1");
  EXPECT_EQ(day["videoAdCnt"], "0");

  const auto before = record(open);
  askForDay(open);
  EXPECT_EQ(record(open), before) << "a second time brings nothing more";
}

TEST_F(DayTest, ADayOnWhichNobodyPlaysBringsNothing) {
  Client client = player();
  const std::int64_t giftCards = presents(client)["giftCard"];
  // Still a quarter of an hour before midnight, so the day hasn't changed for the server.
  now = now + HOUR / 4;
  EXPECT_EQ(askForDay(client)["attendance"], "1") << "the game's clock is ahead";
  now = now + 5 * DAY;
  // Attendance counts days on which somebody plays: five days later it goes from 1 to 2, not to 6.
  EXPECT_EQ(askForDay(client)["attendance"], "2");
  EXPECT_GE(presents(client)["giftCard"], giftCards);
}

TEST_F(DayTest, WhatWasReachedAndNotClaimedComesByMail) {
  Client client = player();
  // The quests have to be given out before the counts change, or there would be nothing that the 9
  // could fulfil.
  quests(client);
  change(client, {{"done.togoCnt", "9"}, {"done.treasureCnt", "9"}});
  const std::vector<Quest> done = quests(client);
  ASSERT_EQ(done[0].left + done[1].left, 0);
  now = now + HOUR;
  // Midnight is past, but nobody has asked for the new quests, so yesterday's can still be
  // claimed.
  EXPECT_EQ(client.play(1052, {{"questId", done[0].id}}).result, 0) << "until there are others";
  // Taken after the claim, so that the difference below comes from the quest that wasn't claimed.
  auto before = presents(client);
  const auto today = quests(client);
  EXPECT_NE(today[0].id, done[0].id);
  auto after = presents(client);
  EXPECT_GT(after["exp"], before["exp"]);
  EXPECT_NE(after, before);
  // Its reward is in the mail by now, so claiming it as well would pay twice.
  EXPECT_NE(client.play(1052, {{"questId", done[1].id}}).result, 0);
  now = now + DAY;
  quests(client);
  EXPECT_EQ(presents(client), after) << "once";
}

TEST_F(DayTest, WhatWasClaimedDoesntComeByMailAsWell) {
  Client client = player();
  quests(client);
  change(client, {{"done.togoCnt", "9"}, {"done.treasureCnt", "9"}});
  const std::vector<Quest> done = quests(client);
  // With both rewards claimed, the change of day has nothing left to send.
  for (const int each : {0, 1}) EXPECT_EQ(client.play(1052, {{"questId", done[each].id}}).result, 0);
  const auto before = presents(client);
  now = now + HOUR;
  quests(client);
  EXPECT_EQ(presents(client), before);
}

// However the player comes into the next month, or a later one.
class SeasonsMailTest : public DayTest {
 protected:
  // Tier 1 is for holders of the pass, tier 0 for everybody. The points are chosen so that some
  // rewards are reached, one is claimed already, and reward 7 at 200 points stays out of reach.
  SeasonsMailTest() {
    replaceFile("season.xml", R"(<season>
      <challengeList>
        <challenge id="1" type="10" cnt="9" point="50" day="1"/>
        <challenge id="2" type="11" cnt="9" point="50" day="1"/>
      </challengeList>
      <rewardList>
        <reward id="1" tier="1" point="50"  type="3"  amount="20"/>
        <reward id="2" tier="1" point="100" type="6"  amount="5"/>
        <reward id="3" tier="1" point="100" type="11" amount="1"/>
        <reward id="4" tier="0" point="50"  type="0"  amount="4000"/>
        <reward id="5" tier="0" point="100" type="0"  amount="300"/>
        <reward id="6" tier="0" point="100" type="0"  amount="20"/>
        <reward id="7" tier="0" point="200" type="0"  amount="1"/>
      </rewardList>
      <skinList>
        <skin category="0" itemId="0" skinId="1"/><skin category="0" itemId="1" skinId="1"/>
      </skinList>
    </season>)");
  }

  // In the middle of January, with 50 points, as many that weren't claimed, and one reward that was.
  Client playUntil(int day, bool hasPass) {
    // The season has to be asked for first, so that the player has one when its values are set.
    // Challenge 1 has its 9 of 9 and is worth 50 more points, challenge 2 stands at 8 of 9 and
    // gives none: 100 points in all.
    Client client = player();
    ask(client, 10010);
    change(client, {{"season.point", "50"},
                    {"season.cnt.1", "9"},
                    {"season.cnt.2", "8"},
                    {"season.reward.6", "1"},
                    {"season.premium", hasPass ? "1" : "0"}});
    client.login(client.user());
    // Day 31 is 16 days on, the last of January; day 32 is the first of February.
    now = now + (day - 15) * DAY;
    return client;
  }
  static int ask(Client& client, int opcode) {
    return client.plain(opcode, {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}})
        .result;
  }
  // Takes the season's number from the record at the time of the call. For a season that is over,
  // the number has to be kept beforehand.
  Client::Answer claim(Client& client, const char* reward) {
    return client.play(10011,
                       {{"challengeId", record(client)["season.id"]}, {"rewardId", reward}, {"cash", "0"}});
  }
  std::string skins(const Client& client) { return cipher::base64_decode(record(client)["skinInfo"]); }
};

// How somebody comes into the next season.
struct Arrival {
  // Also becomes the end of the test's name, so it may hold letters and digits only.
  const char* name;
  // Counted from the first of January, past the end of the month.
  int day;
  void (*comes)(Client& client);
};

// googletest finds this by the argument's type and prints the name instead of the bytes.
void PrintTo(const Arrival& arrival, std::ostream* out) {
  *out << arrival.name;
}

class SeasonsMailOnceTest : public SeasonsMailTest, public testing::WithParamInterface<Arrival> {
 public:
  // These are static and public because the list of arrivals below takes their addresses from
  // outside the class.
  static void logIn(Client& client) { client.login(client.user()); }
  static void playOn(Client& client) {
    // An open game doesn't log in again, so this answer has to bring the skin along.
    EXPECT_NE(cipher::base64_decode(askForDay(client)["skinInfo"]).find("0,1"), std::string::npos)
        << "the game doesn't hear of the skin";
  }
  static void lookAtSeason(Client& client) { ask(client, 10010); }
};

TEST_P(SeasonsMailOnceTest, WhatWasReachedAndNotClaimedLiesThere) {
  Client client = playUntil(GetParam().day, true);
  auto before = presents(client);
  EXPECT_EQ(skins(client).find("0,1"), std::string::npos);
  GetParam().comes(client);
  auto mail = presents(client);
  // Rewards 4 and 5 give 4000 and 300. Reward 6 was claimed before, and reward 7 needs 200 points
  // where there are 100.
  EXPECT_EQ(mail["gold"] - before["gold"], 4300);
  // The 20 of reward 1, which needs the pass.
  EXPECT_EQ(mail["cash"] - before["cash"], 20);
  EXPECT_NE(skins(client).find(R"(itemId="0" skinId="0" storage="0,1")"), std::string::npos)
      << "January's skin is the player's: " << skins(client);
  // All three ways once more, in a row: none of them may send the same rewards again.
  for (const auto again : {lookAtSeason, logIn, playOn}) again(client);
  auto later = presents(client);
  EXPECT_EQ(later["gold"], mail["gold"]);
  EXPECT_EQ(later["cash"], mail["cash"]);
}

// Three ways into February, and one player who comes back in May and still gets what January owed.
INSTANTIATE_TEST_SUITE_P(For, SeasonsMailOnceTest,
                         testing::Values(Arrival{"WhoLogsInOnTheFirstDay", 32, SeasonsMailOnceTest::logIn},
                                         Arrival{"WhoPlaysThroughMidnight", 32, SeasonsMailOnceTest::playOn},
                                         Arrival{"WhoLooksAtTheNewSeason", 32,
                                                 SeasonsMailOnceTest::lookAtSeason},
                                         Arrival{"WhoWasAwayForSeasons", 130, SeasonsMailOnceTest::logIn}),
                         [](const auto& arrival) { return arrival.param.name; });

TEST_F(SeasonsMailTest, ThePremiumRewardsAreForWhoHasThePass) {
  Client client = playUntil(32, false);
  auto before = presents(client);
  client.login(client.user());
  auto mail = presents(client);
  // The same sum as with the pass, since rewards 4 and 5 are in tier 0.
  EXPECT_EQ(mail["gold"] - before["gold"], 4300);
  EXPECT_EQ(mail["cash"], before["cash"]);
  EXPECT_EQ(skins(client).find("0,1"), std::string::npos);
}

// The month's last day is a pause, in which an open window still claims rewards.
TEST_F(SeasonsMailTest, AdvantagesEndWithTheSeason) {
  Client client = playUntil(31, true);
  // Enough for reward 2, so that a refusal can't come from missing points.
  change(client, {{"season.point", "100"}});
  const Client::Answer answer = claim(client, "2");
  EXPECT_EQ(answer.result, server::NOT_POSSIBLE);
  EXPECT_NE(answer.message.find("advantages have ended"), std::string::npos) << answer.message;
  // Tier 0 can still be claimed in the pause.
  EXPECT_EQ(claim(client, "5").result, 0);

  // Kept now, because the record may name another season after the next step.
  const std::string january = record(client)["season.id"];
  now = now + DAY;
  const Client::Answer late =
      client.play(10011, {{"challengeId", january}, {"rewardId", "4"}, {"cash", "0"}});
  EXPECT_EQ(late.result, server::NOT_POSSIBLE);
  EXPECT_NE(late.message.find("into your mailbox"), std::string::npos) << late.message;
  auto before = presents(client);
  askForDay(client);
  // Only reward 4 is left. Even with the 50 points of challenge 1 there are 150, too few for
  // reward 7.
  EXPECT_EQ(presents(client)["gold"] - before["gold"], 4000) << "and not what was claimed in the pause";
}

TEST_F(SeasonsMailTest, ThePassIsNotSoldInThePause) {
  Client client = playUntil(31, false);
  change(client, {{"giftCard", "10"}});
  const std::string season = record(client)["season.id"];
  EXPECT_EQ(client.play(10012, {{"challengeId", season}, {"giftCard", "10"}}).result, server::NOT_POSSIBLE);
  // The refusal must not take the price: all 10 gift cards are still there.
  EXPECT_EQ(record(client)["giftCard"], "10");
}

TEST_F(DayTest, TheWeeksBestScoreOfEachFloorIsThereAfterALogin) {
  Client client = player();
  // Different scores for the two floors, so that mixing them up would show.
  change(client, {{"weeklyGradeScore", "30"}, {"cafe.weeklyGradeScore", "20"}});
  client.login(client.user());
  EXPECT_EQ(client.value("bestScoreThisWeek"), "30");
  EXPECT_EQ(client.value("cafe.bestScoreThisWeek"), "20");
}

// The player may still have the shop open, but not for weeks.
TEST_F(DayTest, AMonthsRecipesAreSoldForADayMore) {
  Client client = player();
  // Plenty of everything, so that the refusal below isn't for want of level or money.
  change(client, {{"level", "30"}, {"gold", "9000000"}, {"cash", "9000"}, {"diamond", "900"}});
  const auto buyJanuarys = [&client](const char* recipe) {
    return client.play(6041, {{"type", "4"}, {"foodId", recipe}}).result;
  };
  while (askForDay(client)["month"] == "1") now = now + DAY;
  // The loop went on in whole days, so it is now late on the first of February and January's
  // recipes are still sold.
  EXPECT_EQ(buyJanuarys("0"), 0);
  now = now + HOUR;
  // An hour later the second of February has begun. Another recipe is asked for, because the first
  // one is already bought.
  EXPECT_EQ(buyJanuarys("1"), server::NOT_POSSIBLE);
}

}  // namespace
