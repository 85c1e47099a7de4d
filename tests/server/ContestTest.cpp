/*
 * Plays through game weeks against a test server by moving the clock `now`, and checks the contest
 * lists, prizes, classes and hall of fame it answers with. Counters are written with `change`
 * before the clock passes Monday's midnight, because they have to belong to the week that ends.
 * The helpers build on each other: `ask` sends a request in a player's name, `read` turns the XML
 * in the answer into places, and `contest`, `placeOf` and `prizes` cut that down to what a test
 * compares. Numbers from the server stay text unless a test has to order or add them.
 */
#include "Classes/rules/Contests.h"
#include "Classes/rules/Reputation.h"

#include "Fixture.h"

// The weekly contests and the hall of fame.

namespace {

constexpr int HOUR = 3600;
constexpr int DAY = 24 * HOUR;
constexpr int WEEK = 7 * DAY;
constexpr double MONDAY = 1'799'593'200;  // 00:00 in Korea, 15:00 on Sunday in London

class ContestTest : public ServerTest {
 protected:
  using Results = std::map<std::string, std::string>;

  // Equality covers player, result and place, so two lists are the same only if nobody's score or
  // rank differs.
  struct Place {
    std::string player, result;
    int place = 0;
    bool operator==(const Place&) const = default;
  };
  using List = std::vector<Place>;

  static Client::Answer ask(Client& client, int opcode, Client::Values values) {
    // `values` is the helper's own copy, so the caller's list stays as it was when the login is
    // added.
    values.insert(values.end(), {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}});
    return client.plain(opcode, values);
  }
  // `order` and `result` name the child elements that hold the rank and the score, which differ
  // between contests and the hall of fame. A row without a rank makes `std::stoi` throw and fails
  // the test, while a missing score only reads as empty text.
  static List read(const Client::Answer& answer, const char* order, const char* result) {
    pugi::xml_document document;
    document.load_string(answer.body.at("friendList").c_str());
    List list;
    for (const pugi::xml_node row : document.child("friendList"))
      list.push_back({row.child_value("userId"), row.child_value(result), std::stoi(row.child_value(order))});
    return list;
  }
  // `category` also picks the element to read as the result, so it must be a valid index into
  // `CONTEST_RESULTS`.
  static List contest(Client& client, int category, bool lastWeek, int floor = 0, int rank = 0) {
    return read(ask(client, 2018,
                    {{"floor", std::to_string(floor)},
                     {"category", std::to_string(category)},
                     {"previousWeek", lastWeek ? "1" : "0"},
                     {"rank", std::to_string(rank)}}),
                "order", rules::CONTEST_RESULTS[category]);
  }
  // Gives 0 for a player who isn't listed, so a test that expects 0 expects absence.
  static int placeOf(const Client& client, const List& list) {
    for (const Place& one : list)
      if (one.player == std::to_string(client.user())) return one.place;
    return 0;
  }
  static std::string classOf(Client& client) { return ask(client, 2015, {}).body.at("weeklyRank"); }

  // What waits in the mailbox, without the gift of the first day.
  static std::vector<std::string> prizes(Client& client, const char* good) {
    // Prizes are told from other presents by the word "ranking" in their message. Each one adds an
    // entry even if it lacks `good`, which then is empty text, so the size is the number of prizes
    // whichever good is asked for.
    pugi::xml_document document;
    document.load_string(ask(client, 906, {}).body.at("presentList").c_str());
    std::vector<std::string> amounts;
    for (const pugi::xml_node present : document.first_child())
      if (std::string(present.child_value("message")).find("ranking") != std::string::npos)
        amounts.emplace_back(present.child_value(good));
    return amounts;
  }
  static std::string prizeFor(int place) {
    return place == 1 ? "1000000" : place == 2 ? "500000" : place == 3 ? "300000" : "100000";
  }
};

TEST_F(ContestTest, FourMondaysBringNewListsAndThePrizesOfTheOldOnes) {
  now = MONDAY + HOUR;
  Client mina = player("Mina");
  // The mailbox keeps the prizes of earlier weeks; this is how many have been checked already.
  std::size_t won = 0;
  int score = 0;
  // The lists start empty, so the first week's comparison also demands that there is a list at
  // all.
  std::vector<List> before(rules::DONATION_CONTEST);
  for (int week = 0; week < 4; ++week) {
    SCOPED_TRACE(week);
    // Better each week.
    const std::string worth = std::to_string(100 << 2 * week);
    // The multiplication binds before the shift, so the four weeks are worth 100, 400, 1600 and
    // 6400.
    change(mina, {{"weeklyGradeScore", worth}, {"weeklyTreasureCnt", worth}, {"weeklyPuppyCnt", worth}});
    now = now + WEEK;

    std::vector<std::string> expected;
    for (int category = 0; category < rules::DONATION_CONTEST; ++category) {
      SCOPED_TRACE(category);
      const List last = contest(mina, category, true);
      EXPECT_NE(last, before[category]);
      EXPECT_GE(last.size(), 9U);
      // Compared as numbers, since as text "99" would come before "100". Equal scores may stand
      // next to each other.
      EXPECT_TRUE(std::ranges::is_sorted(last, std::greater(),
                                         [](const Place& one) { return std::stoll(one.result); }));
      EXPECT_EQ(placeOf(mina, contest(mina, category, false)), 0);
      const int place = placeOf(mina, last);
      // Places 1 to 25 earn a prize and points; 0 means unlisted and earns neither.
      if (place > 0 && place <= 25) {
        expected.push_back(prizeFor(place));
        score += place == 1 ? 100 : place == 2 ? 50 : place == 3 ? 30 : 10;
      }
      before[category] = last;
    }
    const std::vector<std::string> all = prizes(mina, "gold");
    // Only this week's new prizes are compared, and they must lie in the order of the categories.
    EXPECT_EQ(std::vector(all.begin() + static_cast<std::ptrdiff_t>(won), all.end()), expected);
    won = all.size();
  }
  EXPECT_GE(won, 4U);
  EXPECT_EQ(ask(mina, 2008, {{"floor", "0"}, {"category", "7"}}).body.at("rankingScore"),
            std::to_string(score));
}

TEST_F(ContestTest, WhoStaysAwayForWeeksHasEachPrizeOnce) {
  now = MONDAY + HOUR;
  Client mina = player("Mina");
  change(mina, {{"weeklyTreasureCnt", "9999"}});
  now = now + 4 * WEEK;
  EXPECT_EQ(prizes(mina, "gold"), std::vector<std::string>{"1000000"});
  // The week ended at MONDAY + WEEK and it is now MONDAY + 4 * WEEK + HOUR, so the prize is
  // 1,818,000 seconds or 30,300 minutes old, counted from the week's end and not from the login.
  const auto sinceTheWeeksEnd = static_cast<std::int64_t>(3 * WEEK + HOUR) / 60;
  EXPECT_EQ(prizes(mina, "minute"), std::vector{std::to_string(sinceTheWeeksEnd)});
  EXPECT_EQ(placeOf(mina, contest(mina, rules::CLEANING_CONTEST, true)), 0);
  mina.login(mina.user());
  EXPECT_EQ(prizes(mina, "gold").size(), 1U);
}

TEST_F(ContestTest, WhoHasDeletedTheirAccountTakesNobodysPlace) {
  now = MONDAY + WEEK - HOUR;
  Client mina = player("Mina"), juno = player("Juno");
  // Mina's score is one higher than Juno's, so Juno can be first only if the deleted account is
  // left out.
  change(mina, {{"weeklyTreasureCnt", "9999"}, {"deletedAt", std::to_string(static_cast<long>(now))}});
  change(juno, {{"weeklyTreasureCnt", "9998"}});
  now = MONDAY + WEEK;
  EXPECT_EQ(placeOf(juno, contest(juno, rules::CLEANING_CONTEST, true)), 1);
  EXPECT_EQ(prizes(juno, "gold"), std::vector<std::string>{"1000000"});
}

// Somebody only looks whether the server is there, before any player comes.
TEST_F(ContestTest, AWeekEndsOnceAlsoIfTheServerStartsAgain) {
  now = MONDAY + HOUR;
  Client mina = player("Mina");
  change(mina, {{"weeklyTreasureCnt", "9999"}});
  now = MONDAY + WEEK;
  for (int start = 0; start < 3; ++start) {
    EXPECT_EQ(mina.plain(1001, {}).result, 0);
    stop();
    // The loop variable hides the method of the same name, hence `this->`.
    this->start();
    mina.setPort(port());
  }
  EXPECT_EQ(prizes(mina, "gold"), std::vector<std::string>{"1000000"});
  // Had a restart ended the week again, last week's list would be the empty-handed new week's and
  // Mina would be gone from it.
  EXPECT_EQ(placeOf(mina, contest(mina, rules::CLEANING_CONTEST, true)), 1);
  EXPECT_EQ(placeOf(mina, contest(mina, rules::CLEANING_CONTEST, false)), 0);
}

// The machine's clock was nine hours ahead when it started; somebody has only looked whether the server is
// there.
TEST_F(ContestTest, AClockThatWasAheadPaysNoPrizeTwice) {
  now = MONDAY + HOUR;
  Client mina = player("Mina");
  change(mina, {{"weeklyTreasureCnt", "9999"}});
  now = MONDAY + WEEK - 3 * HOUR;
  mina.login(mina.user());
  stop();
  // Nine hours after the last login's time by this clock, so the new week seems six hours old.
  now = MONDAY + WEEK + 6 * HOUR;
  start();
  mina.setPort(port());
  EXPECT_EQ(mina.plain(1001, {}).result, 0);
  stop();
  // Back in the old week, two hours before its end, so the same Monday comes a second time below.
  now = MONDAY + WEEK - 2 * HOUR;
  start();
  mina.setPort(port());
  EXPECT_EQ(mina.plain(1001, {}).result, 0);
  now = MONDAY + WEEK + HOUR;
  mina.login(mina.user());
  EXPECT_EQ(prizes(mina, "gold"), std::vector<std::string>{"1000000"});
}

// Others come each week; one returns after two.
TEST_F(ContestTest, WhoReturnsAfterTwoWeeksHasOnePrizeAndBeginsAnew) {
  now = MONDAY + HOUR;
  Client mina = player("Mina");
  Client jun = player("Jun");
  change(mina, {{"weeklyTreasureCnt", "9999"}});
  for (int week = 1; week < 4; ++week) {
    now = MONDAY + week * WEEK + HOUR;
    jun.login(jun.user());
    // Mina scored only in the first week, so she leads last week's list once and is missing from
    // the later ones.
    EXPECT_EQ(placeOf(mina, contest(jun, rules::CLEANING_CONTEST, true)), week == 1 ? 1 : 0);
    // She hasn't logged in since, yet her old count must not enter a new week.
    EXPECT_EQ(placeOf(mina, contest(jun, rules::CLEANING_CONTEST, false)), 0);
  }
  mina.login(mina.user());
  EXPECT_EQ(prizes(mina, "gold"), std::vector<std::string>{"1000000"});
  EXPECT_EQ(record(mina)["weeklyTreasureCnt"], "0");
}

// The week is Korea's, and the class that of its Monday.
TEST_F(ContestTest, AClassHoldsFromMondayToSunday) {
  now = MONDAY + HOUR;
  Client mina = player("Mina");
  change(mina, {{"level", "120"}, {"weeklyFoodCnt", "9999999"}, {"cafe.weeklyFoodCnt", "9999999"}});
  // The last second of the week: level 120 doesn't change her class before Monday.
  now = MONDAY + WEEK - 1;
  EXPECT_EQ(classOf(mina), "0");
  EXPECT_EQ(placeOf(mina, contest(mina, rules::DISH_CONTEST, false)), 1);
  now = MONDAY + WEEK;
  EXPECT_EQ(classOf(mina), "1");
  EXPECT_EQ(placeOf(mina, contest(mina, rules::DISH_CONTEST, true)), 1);
  // One entry with empty text means one prize without diamonds; a second entry would be a prize
  // for the upper floor.
  EXPECT_EQ(prizes(mina, "diamond"), std::vector<std::string>{""}) << "beginners don't compete upstairs";

  change(mina, {{"cafe.weeklyFoodCnt", "9999999"}});
  now = MONDAY + 2 * WEEK;
  // Floor 1 and rank 1: the class she got on Monday lets her compete upstairs.
  EXPECT_EQ(placeOf(mina, contest(mina, rules::DISH_CONTEST, true, 1, 1)), 1);
  EXPECT_EQ(prizes(mina, "diamond").back(), "100");
}

// What such a player has after a week: piles, strays and guests come by the hour, dishes by the oven.
TEST_F(ContestTest, AnHourADayWinsOneOrTwoPlaces) {
  const Results HOUR_A_DAY[] = {
      // newcomer, level 10
      {{"weeklyGradeScore", "450"},
       {"weeklyFoodCnt", "60000"},
       {"weeklyTreasureCnt", "35"},
       {"weeklyOrderScore", "60"},
       {"weeklyPuppyCnt", "49"}},
      // level 30, with bike, whale, boat and food truck
      {{"weeklyGradeScore", "1500"},
       {"weeklyFoodCnt", "190000"},
       {"weeklyTreasureCnt", "63"},
       {"weeklyOrderScore", "320"},
       {"weeklyPuppyCnt", "49"},
       {"weeklyTruckFoodCnt", "840"}},
  };
  now = MONDAY + HOUR;
  Client mina = player("Mina");
  std::size_t won = 0;
  for (int week = 0; week < 6; ++week) {
    // Even weeks play the newcomer, odd weeks the level 30 player.
    change(mina, HOUR_A_DAY[week % 2]);
    now = now + WEEK;
    const std::size_t all = prizes(mina, "gold").size();
    EXPECT_GE(all - won, 1U);
    // The counts are unsigned, so a mailbox that shrank would wrap to a huge number and fail here
    // too.
    EXPECT_LE(all - won, 2U);
    won = all;
  }
}

TEST_F(ContestTest, WhatThePlayerDoesCounts) {
  now = MONDAY + HOUR;
  Client mina = player("Mina");
  change(mina, {{"treasureCnt", "1"}});
  now = now + HOUR;
  EXPECT_EQ(mina.play(911, {{"gold", "500"}, {"exp", "5"}}).result, 0);
  EXPECT_EQ(mina.play(915, {{"petId", "0"}, {"nextPetId", "1"}, {"gold", "500"}}).result, 0);
  const auto own = ask(mina, 2018, {{"floor", "0"}, {"category", "0"}, {"previousWeek", "0"}, {"rank", "0"}});
  // Both are text, so a count of 1 each joins to "11" and doesn't add up to 2.
  EXPECT_EQ(own.body.at("weeklyTreasureCnt") + own.body.at("weeklyPuppyCnt"), "11");
  EXPECT_NE(ask(mina, 2018, {{"floor", "0"}, {"category", "6"}, {"previousWeek", "0"}, {"rank", "0"}}).result,
            0);
}

TEST_F(ContestTest, TheHallOfFameHasTheBestOfEachKind) {
  Client mina = player("Mina");
  change(mina, {{"level", "999"}, {"cafe.bestScore", "99999"}});
  const auto famous = [&](const char* category, const char* value) {
    return read(ask(mina, 2008, {{"floor", "0"}, {"category", category}}), "rank", value);
  };
  EXPECT_EQ(placeOf(mina, famous("0", "level")), 1);
  EXPECT_EQ(famous("8", "bestScore").front().result, "99999");
  // Only length and order matter here, so `userId` stands in as a result that each row has. Mina
  // may be listed lower or not at all, but not first.
  for (const char* category : {"1", "2", "3", "4", "7", "9", "10", "11"}) {
    SCOPED_TRACE(category);
    const List list = famous(category, "userId");
    EXPECT_GE(list.size(), 10U);
    EXPECT_NE(placeOf(mina, list), 1);
  }
}

TEST_F(ContestTest, TheHallOfFameKnowsThePlayerAsTheyAreNow) {
  Client mina = player("Mina");
  // The hall is asked first and the stored points are read after it, so the second call sees what
  // the request made of the changed skill.
  const auto reputation = [&] {
    EXPECT_EQ(ask(mina, 2008, {{"floor", "0"}, {"category", "3"}}).result, 0);
    return std::stoi(record(mina).at("specialPoint"));
  };
  const int before = reputation();
  change(mina, {{"foodStorageSkill", "12"}});
  // The rise equals the whole worth of skill 12, which holds as long as a new player's skill adds
  // nothing.
  EXPECT_EQ(reputation(), before + rules::reputationOfStorageSkill(12));
}

}  // namespace
