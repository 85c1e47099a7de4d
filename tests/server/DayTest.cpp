#include <pugixml.hpp>

#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"

namespace {

constexpr int HOUR = 3600;
constexpr int DAY = 24 * HOUR;

// A game that stays open over midnight.
class DayTest : public ServerTest {
 protected:
  // Half an hour before midnight, wherever the test runs.
  DayTest() { now = tomorrow() - HOUR / 2; }

  double tomorrow() { return player("Clock").number("tomorrow"); }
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
  struct Quest {
    std::string id;
    int left = 0;
  };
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
  for (Client* one : {&open, &closed})
    change(
        *one,
        {{"videoAdCnt", "10"}, {"videoAdCookingFinishCnt", "3"}, {"droneItemBuy1", "5"}, {"freeGacha", "0"}});
  now = now + HOUR;
  auto day = askForDay(open);
  closed.login(closed.user());
  EXPECT_GT(day.size(), 15U);
  day.erase("loginCnt");
  for (const auto& [name, value] : day) EXPECT_EQ(value, closed.value(name)) << name;
  EXPECT_EQ(day["attendance"], "2");
  EXPECT_EQ(day["attendanceCheck"], "0");
  EXPECT_EQ(day["freeGacha"], "1");
  EXPECT_EQ(day["videoAdCnt"], "0");

  const auto before = record(open);
  day = askForDay(open);
  EXPECT_EQ(day["attendanceCheck"], "1") << "a second time brings nothing more";
  auto after = record(open);
  after["attendanceCheck"] = "0";
  EXPECT_EQ(after, before);
}

TEST_F(DayTest, ADayOnWhichNobodyPlaysBringsNothing) {
  Client client = player();
  const std::int64_t giftCards = presents(client)["giftCard"];
  now = now + HOUR / 4;
  EXPECT_EQ(askForDay(client)["attendance"], "1") << "the game's clock is ahead";
  now = now + 5 * DAY;
  EXPECT_EQ(askForDay(client)["attendance"], "2");
  EXPECT_GE(presents(client)["giftCard"], giftCards);
}

TEST_F(DayTest, WhatWasReachedAndNotClaimedComesByMail) {
  Client client = player();
  quests(client);
  change(client, {{"done.togoCnt", "9"}, {"done.treasureCnt", "9"}});
  const std::vector<Quest> done = quests(client);
  ASSERT_EQ(done[0].left + done[1].left, 0);
  now = now + HOUR;
  EXPECT_EQ(client.play(1052, {{"questId", done[0].id}}).result, 0) << "until there are others";
  auto before = presents(client);
  const auto today = quests(client);
  EXPECT_NE(today[0].id, done[0].id);
  auto after = presents(client);
  EXPECT_GT(after["exp"], before["exp"]);
  EXPECT_NE(after, before);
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
  for (const int each : {0, 1}) EXPECT_EQ(client.play(1052, {{"questId", done[each].id}}).result, 0);
  const auto before = presents(client);
  now = now + HOUR;
  quests(client);
  EXPECT_EQ(presents(client), before);
}

TEST_F(DayTest, TheWeeksBestScoreOfEachFloorIsThereAfterALogin) {
  Client client = player();
  change(client, {{"weeklyGradeScore", "30"}, {"cafe.weeklyGradeScore", "20"}});
  client.login(client.user());
  EXPECT_EQ(client.value("bestScoreThisWeek"), "30");
  EXPECT_EQ(client.value("cafe.bestScoreThisWeek"), "20");
}

// The player may still have the shop open, but not for weeks.
TEST_F(DayTest, AMonthsRecipesAreSoldForADayMore) {
  Client client = player();
  change(client, {{"level", "30"}, {"gold", "9000000"}, {"cash", "9000"}, {"diamond", "900"}});
  const auto buyJanuarys = [&client](const char* recipe) {
    return client.play(6041, {{"type", "4"}, {"foodId", recipe}}).result;
  };
  while (askForDay(client)["month"] == "1") now = now + DAY;
  EXPECT_EQ(buyJanuarys("0"), 0);
  now = now + HOUR;
  EXPECT_EQ(buyJanuarys("1"), server::NOT_POSSIBLE);
}

}  // namespace
