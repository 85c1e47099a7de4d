/*
 * Two players, Mina and Juno, ask, accept, block, visit and tip each other, and the tests compare
 * what each side is shown. Most steps go through requests; change() writes directly into the
 * record what would take long to reach by playing. Later tests turn to the neighbours, whom the
 * server plays itself: they ask, answer and earn as the clock moves on. Since nobody runs them,
 * their doings are checked by moving `now` and looking again.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"

// Friendships, as the rows and the lists show them.

namespace {

class FriendTest : public ServerTest {
 protected:
  using Values = Client::Values;

  static std::string id(const Client& client) { return std::to_string(client.user()); }

  // Written out as XML because the list of friends is nested, which pairs of names and values
  // can't express.
  Client::Answer ask(Client& from, const std::string& whom) {
    return from.send(2003, "<userId>" + id(from) + "</userId><sessionId>" + from.session() +
                               "</sessionId><friendIdList><friendId>" + whom + "</friendId></friendIdList>");
  }
  static Client::Answer answer(Client& client, const std::string& whom, Values decision) {
    decision.insert(decision.end(),
                    {{"userId", id(client)}, {"sessionId", client.session()}, {"friendId", whom}});
    return client.plain(2004, decision);
  }
  // The second request meets the first one that still waits, and that makes them friends. No
  // answer is needed.
  void befriend(Client& one, Client& other) {
    EXPECT_EQ(ask(one, id(other)).result, 0);
    EXPECT_EQ(ask(other, id(one)).result, 0);
  }
  // A value of each row of a list.
  static std::vector<std::string> list(Client& client, int opcode, const char* value, Values more = {}) {
    more.emplace_back("userId", id(client));
    pugi::xml_document document;
    document.load_string(client.plain(opcode, more).body["friendList"].c_str());
    std::vector<std::string> values;
    for (const pugi::xml_node row : document.child("friendList")) values.push_back(row.child_value(value));
    return values;
  }
  static std::string visit(Client& client, const std::string& whom, const char* value) {
    pugi::xml_document document;
    document.load_string(
        client.plain(2029, {{"userId", id(client)}, {"friendId", whom}}).body["friend"].c_str());
    return document.child("friend").child_value(value);
  }

  // A neighbour, by either name.
  std::string find(const char* name) { return list(mina, 2002, "userId", {{"nickName", name}}).at(0); }

  Client mina = player("Mina"), juno = player("Juno");
};

using Names = std::vector<std::string>;

TEST_F(FriendTest, WhoAsksBackOrAcceptsIsAFriendOnBothSides) {
  EXPECT_EQ(ask(mina, id(juno)).result, 0);
  // The state depends on who looks: 3 for the one who has asked, 2 for the one who is asked, and 1
  // for both once they are friends.
  EXPECT_EQ(visit(mina, id(juno), "confirm"), "3");
  EXPECT_EQ(visit(juno, id(mina), "confirm"), "2");
  EXPECT_EQ(list(juno, 2007, "nickName"), Names{"Mina"});
  EXPECT_EQ(answer(juno, id(mina), {{"confirm", "1"}}).result, 0);
  for (Client* one : {&mina, &juno}) {
    Client& other = one == &mina ? juno : mina;
    EXPECT_EQ(visit(*one, id(other), "confirm"), "1");
    EXPECT_EQ(list(*one, 2017, "userId"), Names{id(other)});
    EXPECT_EQ(list(*one, 2007, "userId"), Names{});
  }
  // The same request that declines also ends a friendship, and the other side loses it as well.
  EXPECT_EQ(answer(mina, id(juno), {{"confirm", "0"}}).result, 0);
  EXPECT_EQ(list(juno, 2017, "userId"), Names{});
}

TEST_F(FriendTest, WhoIsGoneForGoodIsNobodysFriend) {
  befriend(mina, juno);
  // The number of friends comes with the answer to a login, so each look at it takes a new one.
  mina.login(mina.user());
  EXPECT_EQ(mina.value("friendCnt"), "1");
  ASSERT_EQ(juno.play(11009, {}).result, 0);
  mina.login(mina.user());
  EXPECT_EQ(mina.value("friendCnt"), "0");
}

// The tutorial sends the player there.
TEST_F(FriendTest, TheFirstOneRecommendedTakesARequest) {
  // The same level for both, so that Juno comes first. Once she takes no requests, somebody else
  // has to stand there who does.
  change(mina, {{"level", "90"}});
  change(juno, {{"level", "90"}});
  EXPECT_EQ(list(mina, 2008, "userId", {{"category", "6"}}).at(0), id(juno));
  change(juno, {{"friendRequest", "0"}});
  const Names others = list(mina, 2008, "userId", {{"category", "6"}});
  EXPECT_NE(others.at(0), id(juno));
  EXPECT_EQ(ask(mina, others.at(0)).result, 0);
}

TEST_F(FriendTest, WhatCannotBeAskedIsRefused) {
  // Looks at both sides: the one who asks is refused, and no request may appear at the other.
  const auto expectRefused = [&](const char* why) {
    EXPECT_NE(ask(mina, id(juno)).result, 0) << why;
    EXPECT_EQ(list(juno, 2007, "userId"), Names{}) << why;
  };
  EXPECT_NE(ask(mina, id(mina)).result, 0);
  EXPECT_NE(answer(mina, id(juno), {{"confirm", "1"}}).result, 0);
  change(juno, {{"friendRequest", "0"}});
  expectRefused("requests are switched off");
  // Requests are switched on again in the same step, so that the missing room is the only reason
  // left.
  change(juno, {{"friendRequest", "1"}, {"maxFriend", "0"}});
  expectRefused("there is no room");
  change(juno, {{"maxFriend", "30"}});

  EXPECT_EQ(ask(mina, id(juno)).result, 0);
  EXPECT_EQ(answer(juno, id(mina), {{"confirm", "0"}, {"block", "1"}}).result, 0);
  expectRefused("she is blocked");
  EXPECT_EQ(list(juno, 2009, "nickName"), Names{"Mina"});
  // A block holds in both directions: Juno can't ask either until she has lifted it.
  EXPECT_NE(ask(juno, id(mina)).result, 0);
  EXPECT_EQ(
      juno.plain(2019, {{"userId", id(juno)}, {"sessionId", juno.session()}, {"friendId", id(mina)}}).result,
      0);
  EXPECT_EQ(ask(mina, id(juno)).result, 0);
}

// The last portion may have been bought while its owner was asked.
TEST_F(FriendTest, ADishForFriendsThatHasSoldOutIsntThrownAway) {
  const auto throwAwayAfter = [&](const char* sold) {
    // Puts the dish back each time, so the second attempt doesn't fail merely because the first
    // has thrown it away. With four portions sold it can still go; with five nothing is left of
    // it.
    change(mina,
           {{"socialCookingInfo",
             cipher::base64_encode("<socialCookingInfo><socialCooking><slotId>0</slotId><foodId>0</foodId>"
                                   "<status>0</status><touch>" +
                                   std::string(sold) + "</touch></socialCooking></socialCookingInfo>")}});
    return mina.play(6039, {{"slotId", "0"}, {"foodId", "0"}, {"gold", "0"}}).result;
  };
  EXPECT_EQ(throwAwayAfter("4"), 0);
  EXPECT_EQ(throwAwayAfter("5"), server::NOT_POSSIBLE);
}

// Each of these once a day; the friend gets the same tip.
TEST_F(FriendTest, FriendsDoEachOtherFavoursOnceADay) {
  change(mina, {{"socialLevel", "3"}});
  const std::string dish = cipher::base64_encode(
      "<socialCookingInfo><socialCooking><slotId>0</slotId><foodId>0</foodId><status>1</status><endTime>5</"
      "endTime><touch>0</touch></socialCooking></socialCookingInfo>");
  change(juno, {{"socialCookingInfo", dish}});
  const Values tip = {{"type", "3"}, {"friendId", id(juno)}, {"cashierId", "0"}, {"gold", "500"}};
  const Values pile = {{"type", "2"}, {"friendId", id(juno)}, {"gold", "500"}};
  const Values portion = {{"type", "4"}, {"friendId", id(juno)}, {"foodId", "0"}, {"gold", "300"}};
  const Values like = {{"type", "1"}, {"friendId", id(juno)}};
  // A like is missing here on purpose: it doesn't take a friendship, as the next test shows.
  expectNothingFor(mina, {{3010, "a stranger's tip", tip}, {3010, "a stranger's pile", pile}});

  befriend(mina, juno);
  // Three flags side by side: till, pile and dish all have something for this visitor.
  EXPECT_EQ(visit(mina, id(juno), "cashier") + visit(mina, id(juno), "treasure") +
                visit(mina, id(juno), "socialFood"),
            "111");
  expectNothingFor(mina, {{3010,
                           "more than the till holds",
                           {{"type", "3"}, {"friendId", id(juno)}, {"cashierId", "0"}, {"gold", "1000"}}}});
  // Read after the refused attempts. The three favours with gold bring 500 + 500 + 300 = 1300, and
  // the like brings none.
  const double gold = std::stod(record(mina).at("gold"));
  for (const Values& favour : {tip, pile, portion, like}) EXPECT_EQ(mina.play(3010, favour).result, 0);
  EXPECT_EQ(std::stod(record(mina).at("gold")), gold + 1300);
  EXPECT_EQ(record(mina).at("socialExp"), "40");
  EXPECT_EQ(record(juno).at("cashierGold1"), "500");
  EXPECT_EQ(record(juno).at("likeCnt"), "1");
  expectNothingFor(mina, {{3010, "a second tip", tip},
                          {3010, "a second pile", pile},
                          {3010, "a second portion", portion},
                          {3010, "a second like", like}});
  EXPECT_EQ(list(mina, 2017, "socialCnt"), Names{"3"});
  EXPECT_EQ(list(juno, 2017, "tipsReceived"), Names{"1"});

  now = now + 86400;
  EXPECT_EQ(mina.play(3010, tip).result, 0);
  const auto week = [&](Client& client, Client& other, const char* series) {
    return client.plain(2016, {{"userId", id(client)}, {"friendId", id(other)}}).body[series];
  };
  // The newest day comes first. Tips were given on both days, which makes 1,1, but the like only
  // on the first, which makes 0,1. The five days before have -1, which is not the same as a day
  // without a tip.
  EXPECT_EQ(week(mina, juno, "tipsGive"), "1,1,-1,-1,-1,-1,-1");
  EXPECT_EQ(week(juno, mina, "tipsGet"), "1,1,-1,-1,-1,-1,-1");
  EXPECT_EQ(week(juno, mina, "likeGet"), "0,1,-1,-1,-1,-1,-1");
  EXPECT_EQ(week(juno, mina, "tipsGive"), "0,0,-1,-1,-1,-1,-1");
}

TEST_F(FriendTest, LikesBeyondTheDaysCostViroru) {
  change(mina, {{"socialLevel", "3"}, {"maxFriend", "10"}, {"cash", "7"}});
  Client tess = player("Tess");
  EXPECT_EQ(mina.play(3010, {{"type", "1"}, {"friendId", id(juno)}}).result, 0);
  const Values next = {{"type", "1"}, {"friendId", id(tess)}};
  // They aren't friends, and no time has passed since the like for Juno. The free request is
  // refused for Tess, while the paid one takes 5 of the 7 cash.
  expectNothingFor(mina, {{3010, "a second free like", next}});
  EXPECT_EQ(mina.play(3028, next).result, 0);
  EXPECT_EQ(record(mina).at("cash"), "2");
}

TEST_F(FriendTest, ATillGivesMoreInTheClothesOfASeason) {
  befriend(mina, juno);
  const Values tip = {{"type", "3"}, {"friendId", id(juno)}, {"cashierId", "0"}, {"gold", "1000"}};
  expectNothingFor(mina, {{3010, "a usual till", tip}});
  const std::string usual = record(juno)["cashierInfo"];
  // The order matters: Mina has to visit while the clothes are on. Afterwards the usual ones are
  // back, and the 1000 gold that were refused before must be accepted, because her game still
  // shows the fuller till.
  change(juno,
         {{"cashierInfo", cipher::base64_encode("<ci><c i='0' x='1' b='300' h='0' f='0' a='300'/></ci>")}});
  EXPECT_EQ(visit(mina, id(juno), "cashier"), "1");
  change(juno, {{"cashierInfo", usual}});
  EXPECT_EQ(mina.play(3010, tip).result, 0) << "the visitor has seen them";
}

TEST_F(FriendTest, AnAccountThatIsGoneForGoodLeavesItsFriends) {
  // Room for a single friend, so Tess can only be accepted once Juno's place is free. With the
  // googleId that place stays taken for a day; without one, as in the test further up, the friend
  // is gone at once.
  change(mina, {{"maxFriend", "1"}});
  change(juno, {{"googleId", "g-juno"}});
  befriend(mina, juno);
  Client tess = player("Tess");
  EXPECT_EQ(juno.play(11009, {}).result, 0);
  EXPECT_NE(ask(tess, id(mina)).result, 0) << "Juno may still come back";
  now = now + 86400;
  EXPECT_EQ(ask(tess, id(mina)).result, 0);
  EXPECT_EQ(answer(mina, id(tess), {{"confirm", "1"}}).result, 0);
  EXPECT_EQ(list(mina, 2017, "nickName"), Names{"Tess"});
}

// Who ends the game at a friend's has been away since they left.
TEST_F(FriendTest, AVisitIsAnAbsence) {
  befriend(mina, juno);
  mina.counted(11011, {});
  // 2000 + 500 + 500 seconds make the 3000 at the end. Neither the tip nor the deleted note may
  // count as a return, or the absence would begin anew there.
  now = now + 2000;
  EXPECT_EQ(mina.play(3010, {{"type", "3"}, {"friendId", id(juno)}, {"gold", "500"}}).result, 0);
  now = now + 500;
  // A note that they delete may be in any guest book.
  const Values note = {{"userId", id(mina)}, {"sessionId", mina.session()}, {"noteIds", "7"}};
  EXPECT_EQ(mina.plain(3003, note).result, 0);
  now = now + 500;
  mina.login(mina.user());
  EXPECT_EQ(mina.value("duration"), "3000");
}

// --- Neighbours

TEST_F(FriendTest, NeighboursAskAndAnswer) {
  EXPECT_EQ(list(mina, 2007, "userId"), Names{});
  now = now + 3600;
  const Names asking = list(mina, 2007, "userId");
  // Stops the test here if it fails, since the next line reads the first entry.
  ASSERT_EQ(asking.size(), 2);
  EXPECT_EQ(answer(mina, asking[0], {{"confirm", "1"}}).result, 0);

  // A beginner answers within a minute.
  const std::string otto = find("Otto");
  EXPECT_EQ(ask(mina, otto).result, 0);
  now = now + 61;
  EXPECT_EQ(visit(mina, otto, "confirm"), "1");

  now = now + 36 * 3600;
  EXPECT_EQ(list(mina, 2007, "userId").size(), 2);
}

// Each of them can be accepted.
TEST_F(FriendTest, NoMoreNeighboursWaitThanThereIsRoomFor) {
  change(mina, {{"maxFriend", "4"}});
  befriend(mina, juno);
  // Long enough for many more to ask. Of four places Juno has one, so three may wait, and
  // accepting the last of them must still work.
  now = now + 70 * 86400;
  const Names asking = list(mina, 2007, "userId");
  EXPECT_EQ(asking.size(), 3);
  for (const std::string& one : asking) EXPECT_EQ(answer(mina, one, {{"confirm", "1"}}).result, 0);
}

// What the neighbours do follows from the clock: it is the same for who looks every day and who doesn't.
TEST_F(FriendTest, TheNeighboursWeekIsTheSameHoweverOftenSomebodyLooks) {
  for (const std::string& near : list(mina, 2008, "userId", {{"category", "6"}})) ask(mina, near);
  const double began = now;
  const std::string file = folder / "players.db";
  // The server is stopped while its database is copied, so that the copy is complete and nobody
  // writes to it meanwhile.
  stop();
  std::filesystem::copy_file(file, file + ".before");
  start();
  const auto live = [&](int looks) {
    // Works on a copy of the client, so both runs begin with the same one. The port has to be set
    // because each start of the server may get another. Seven looks move the clock by a day each,
    // one look by the whole week.
    Client client = mina;
    client.setPort(port());
    for (int i = 0; i < looks; ++i) {
      now = now + 7 * 86400 / looks;
      list(client, 2017, "userId");
    }
    return std::pair(record(client), list(client, 2017, "tipsReceived"));
  };
  const auto daily = live(7);
  // Two weeks in which nothing happened would be equal, too. This makes sure that there is
  // something to compare.
  EXPECT_GT(std::stoi(daily.first.at("cashierGold1")), 20'000);
  stop();
  std::filesystem::copy_file(file + ".before", file, std::filesystem::copy_options::overwrite_existing);
  // Set back while no server runs, so that the next one begins with the old record at the old
  // time.
  now = began;
  start();
  EXPECT_EQ(live(1), daily);
}

// From level 100 on. Its level tells the visitor's game how many more guests come.
TEST_F(FriendTest, NeighboursHaveAFoodBank) {
  // Compared as text, so the elements have to come in exactly this order.
  const std::string repaired = "<category>15</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel>";
  for (const auto& [name, level] : {std::pair("The Legend", "7"), {"Aurora", "1"}, {"Toastie", ""}}) {
    const std::string neighbour = find(name);
    EXPECT_EQ(visit(mina, neighbour, "foodBankLevel"), level) << name;
    const std::string levels = cipher::base64_decode(visit(mina, neighbour, "upgradeInfo"));
    // An empty level stands for a neighbour without a food bank, and then the repair must be
    // missing from the upgrades as well. Otherwise the visitor would be shown two things that
    // contradict each other.
    EXPECT_EQ(levels.find(repaired) != std::string::npos, *level != '\0') << name << levels;
  }
}

TEST_F(FriendTest, NobodyIsANeighbour) {
  // Neighbours have numbers like players do, but a login with one of them must fail.
  EXPECT_THROW(mina.login(std::stoi(find("Luna"))), std::runtime_error);
}

}  // namespace
