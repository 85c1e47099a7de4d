/*
 * Checks the core of play over the server's own requests: sign-up, absences, sales, decoration,
 * upgrades, takeout, quests and the grade test. A test usually notes a number, sends what the game
 * would send, logs in again and compares, because the client's numbers and texts are those of its
 * last login. The client may claim prices and earnings, but the server works out its own, so many
 * requests carry absurd amounts on purpose. Time is driven through the fixture's clock, and some
 * tests restart the server to see what survives.
 */
#include <fstream>
#include <iterator>

#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"
#include "tests/Folders.h"
#include "tests/Zone.h"

namespace {

TEST_F(ServerTest, NewPlayerFindsAFurnishedRestaurant) {
  Client client(port());
  // The client's clock is 100 seconds late, which the login must report back as timeDiff.
  client.clock = now - 100;
  // The name holds markup characters, a quote and Hangul, so it would come back damaged if
  // escaping failed anywhere on the way.
  client.login(client.join("A<&>\"민아"));
  EXPECT_EQ(client.value("nickName"), "A<&>\"민아");
  EXPECT_EQ(client.value("shopNumber"), "1");
  EXPECT_EQ(client.value("tutorial"), "-1");
  EXPECT_EQ(client.value("timeDiff"), "100");
  EXPECT_EQ(client.value("loginCnt"), "");
  EXPECT_GT(client.number("gold"), 0);
  EXPECT_GT(client.number("tomorrow"), now);
  for (const char* name : {"decoInfo", "foodInfo", "chefInfo", "upgradeInfo"}) {
    pugi::xml_document state;
    // Only well-formed XML passes; an empty text counts as an error for the parser, so a missing
    // state is noticed, too.
    EXPECT_TRUE(state.load_string(client.state(name).c_str())) << name;
  }

  now = now + 3600;
  client.login(client.user());
  EXPECT_EQ(client.value("duration"), "3600");
  EXPECT_EQ(client.value("loginCnt"), "1");
  // Shop numbers are not given twice: the first player has 1, so another newcomer is offered
  // something else.
  EXPECT_NE(Client(port()).plain(1001, {}).body["shopNumber"], "1");
}

// What was sold meanwhile would be lost with a start that fails.
TEST_F(ServerTest, AnAbsenceLastsUntilItsSalesAreTaken) {
  Client client = player();
  // Logs in as a starting game does and gives the absence that the server tells it.
  const auto away = [&] {
    client.login(client.user());
    return client.value("duration");
  };
  // A fatal check works in a function without a result only, and it leaves just this lambda, not
  // the test. The game sends 11011 first after a start and 1013 later on.
  const auto report = [&](int opcode) { ASSERT_EQ(client.counted(opcode, {{"gold", "0"}}).result, 0); };
  now = now + 3600;
  EXPECT_EQ(away(), "3600");
  // An ordinary request between two logins doesn't end the absence; only the first report does. So
  // the next login counts all 3600 + 100 seconds.
  client.plain(1054, {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}});
  now = now + 100;
  EXPECT_EQ(away(), "3700") << "the start before didn't get as far as the report";
  report(11011);
  // These reports belong to the running game, so the absence that follows is counted from the
  // second one and is 60 seconds long.
  now = now + 500;
  report(1013);
  now = now + 60;

  // The game's clock is a minute late. Its last report comes an hour after the frame that it tells of.
  client.clock = now - 60;
  EXPECT_EQ(away(), "60");
  report(11011);
  now = now + 3600;
  // The date is in the game's own time, a minute behind the server's, and names the moment ten
  // seconds after the report before. Of the hour that passed, 3590 seconds were absence.
  client.date = static_cast<std::time_t>(now) - 60 - 3600 + 10;
  report(1013);
  EXPECT_EQ(away(), "3590");
}

// The power has failed while the server was silent. What wasn't answered is sent again before the next login.
TEST_F(ServerTest, LateReportsLeaveTheAbsenceAsLongAsItWas) {
  Client client = player();
  // The date is set by hand, because these reports are made long before they arrive.
  const auto report = [&](int opcode, double made) {
    client.date = static_cast<std::time_t>(made);
    return client.counted(opcode, {{"gold", "0"}}).result;
  };
  const double last = now;
  ASSERT_EQ(report(11011, last), 0);
  now = now + 3 * 86'400;
  // They arrive three days late but tell of the first thirty seconds. The absence therefore starts
  // at last + 30, not at their arrival, and is 259200 - 30 seconds long.
  for (const int second : {10, 20, 30}) EXPECT_EQ(report(1013, last + second), 0);
  client.clock = now;
  client.login(client.user());
  EXPECT_EQ(client.value("duration"), std::to_string(3 * 86'400 - 30));
}

// The first report of a start was lost too.
TEST_F(ServerTest, LateFirstReportLeavesTheAbsence) {
  Client client = player();
  const auto report = [&](int opcode, double made) {
    client.date = static_cast<std::time_t>(made);
    return client.counted(opcode, {{"gold", "0"}}).result;
  };
  const double last = now;
  now = now + 3 * 86'400;
  // Here even the report that ends the former absence comes after three days. Its date counts, not
  // its arrival, so the result is the same as above.
  EXPECT_EQ(report(11011, last + 1), 0);
  for (const int second : {10, 20, 30}) EXPECT_EQ(report(1013, last + second), 0);
  client.clock = now;
  client.login(client.user());
  EXPECT_EQ(client.value("duration"), std::to_string(3 * 86'400 - 30));
}

TEST_F(ServerTest, TipsThatFriendsLeftArePaidOnce) {
  Client client = player();
  const double gold = client.number("gold");
  change(client, {{"cashierGold1", "70"}, {"cashierGold2", "30"}});
  client.login(client.user());
  EXPECT_EQ(client.value("cashierGold1"), "70");
  // The report names the tips it has taken, but claims no gold for them. The server adds 70 + 30
  // itself and empties both tills, so a later start finds nothing left to pay.
  ASSERT_EQ(client.counted(11011, {{"gold", "0"}, {"cashierGold1", "70"}, {"cashierGold2", "30"}}).result, 0);
  client.login(client.user());
  EXPECT_EQ(client.number("gold"), gold + 100);
  EXPECT_EQ(client.number("cashierGold1") + client.number("cashierGold2"), 0);
}

// A text of the player's with something else in it, as requests carry it.
std::string with(const Client& client, const std::string& text, const std::string& old,
                 const std::string& now) {
  // Changes the first place where the old text stands and returns the whole state in Base64. It
  // works on the state of the last login, so a test that needs the newest one has to log in
  // before.
  std::string state = client.state(text);
  const std::size_t place = state.find(old);
  // Without this a changed data file would let a test send the state unaltered and pass for the
  // wrong reason.
  if (place == state.npos) throw std::runtime_error(text + " has no " + old);
  return cipher::base64_encode(state.replace(place, old.size(), now));
}

TEST_F(ServerTest, WhatGuestsAteIsPaidAndNoMore) {
  Client client = player();
  const double gold = client.number("gold");
  const auto report = [&](const std::string& dishes, const char* earned) {
    ASSERT_EQ(client.counted(1013, {{"type", "11"}, {"foodInfo", dishes}, {"gold", earned}}).result, 0);
  };
  // Ten portions of ramen for 32 each, and half of the tips; the rest of them is found later.
  const std::string dishes = with(client, "foodInfo", "q=\"30\"", "q=\"20\"");
  // Portions fall from 30 to 20 once: 10 * 32 is 320, and 20 of tips make 340. The reports after
  // it carry the same dishes, so they can bring nothing but tips.
  report(dishes, "340");
  report(dishes, "20");
  client.login(client.user());
  EXPECT_EQ(client.number("gold"), gold + 360);
  EXPECT_NE(client.state("foodInfo").find("q=\"20\""), std::string::npos);
  report(dishes, "5000000");
  client.login(client.user());
  // Five million were asked for, and all that can come of it is the rest of the possible tips. The
  // limit is 10 * 1.4 * 35, which is 490 above the start.
  EXPECT_LT(client.number("gold"), gold + 10 * 1.4 * (32 + 3));
}

TEST_F(ServerTest, DecorationHasItsPrice) {
  Client client = player();
  const double gold = client.number("gold");
  // Two chairs of the cheapest kind are bought and one is sold again at once; a better table leaves the
  // storage.
  const auto save = [&](const std::string& storage, const char* buy, const char* sell) {
    return client
        .counted(11025, {{"floor", "0"},
                         {"storageIndex", "0"},
                         {"buyGold", buy},
                         {"sellGold", sell},
                         {"storageInfo", storage}})
        .result;
  };
  // The storage after the purchase has one chair more, since the second was sold again at once.
  const std::string bought = with(client, "storageInfo", "<ch i=\"1\" g=\"0\" c=\"2\"/>",
                                  "<ch i=\"1\" g=\"0\" c=\"2\"/><ch i=\"0\" g=\"0\" c=\"1\"/>");
  // A chair costs 130, so 129 wouldn't pay even for one.
  EXPECT_EQ(save(bought, "129", "0"), server::SERVER_ERROR);
  // Two chairs at 130 make 260, and the one sold brings half its price, 65.
  ASSERT_EQ(save(bought, "260", "65"), 0);
  client.login(client.user());
  EXPECT_EQ(client.number("gold"), gold - 260 + 65);
  EXPECT_EQ(client.number("exp"), 2);
  const std::string sold = with(client, "storageInfo", "<ch i=\"0\" g=\"0\" c=\"1\"/>", "");
  // The request asks for 9000, but the chair that left the storage is worth 65, and that is paid.
  ASSERT_EQ(client.counted(1015, {{"floor", "0"}, {"gold", "9000"}, {"storageInfo", sold}}).result, 0);
  client.login(client.user());
  EXPECT_EQ(client.number("gold"), gold - 260 + 65 + 65);
}

TEST_F(ServerTest, APieceIsRaisedForItsPrice) {
  Client client = player();
  const double gold = client.number("gold");
  // One chair of the layout gets grade 1. The rest stays as it is, so the price can be for this
  // change only.
  const std::string raised = with(client, "decoInfo", "<ch i=\"0\"", "<ch g=\"1\" i=\"0\"");
  const auto raise = [&](const char* price) {
    return client
        .counted(14016, {{"floor", "0"}, {"storageIndex", "0"}, {"price", price}, {"decoInfo", raised}})
        .result;
  };
  // A price below the true one is refused, not corrected, and costs nothing: the sum at the end
  // holds a single payment of 670.
  EXPECT_NE(raise("1"), 0);
  EXPECT_EQ(raise("670"), 0);
  client.login(client.user());
  EXPECT_EQ(client.number("gold"), gold - 670);
}

// The floor's machines stay; the first plant that is for sale comes right behind them.
TEST_F(ServerTest, WhatBelongsToTheHouseIsNeverSold) {
  Client client = player();
  const auto sell = [&](const std::string& piece) {
    // The piece is put into the storage first, so a refusal can't be because the player doesn't
    // own it.
    change(client, {{"storageInfo", with(client, "storageInfo", "</di>", piece + "</di>")}});
    // The next line looks for the piece in the client's copy of the storage and throws if it isn't
    // there yet.
    client.login(client.user());
    const std::string without = with(client, "storageInfo", piece, "");
    return client.counted(1015, {{"floor", "0"}, {"storageInfo", without}}).result;
  };
  EXPECT_EQ(sell("<fc i=\"2\" g=\"0\" c=\"1\"/>"), 0);
  EXPECT_NE(sell("<fc i=\"20000\" g=\"0\" c=\"1\"/>"), 0);
}

TEST_F(ServerTest, PetsMakeTheRestaurantKnown) {
  Client client = player();
  const double without = client.number("specialPoint");
  const auto reputation = [&](const char* pets) {
    change(client, {{"petInfo", cipher::base64_encode(pets)}});
    client.login(client.user());
    return client.number("specialPoint");
  };
  // Only a pet with a house in the layout counts, so one is put in before the petInfo changes. The
  // number to compare with was taken earlier, without it.
  change(client,
         {{"decoInfo", with(client, "decoInfo", "<ca i=\"0\"", "<ph i='1' h='0' v='0'/><ca i=\"0\"")}});
  // The house alone gives 60, even if the pet was never stroked; twenty strokes add 150 more.
  EXPECT_EQ(reputation("<petInfo/>"), without + 60);
  EXPECT_EQ(reputation("<petInfo><pet><petId>1</petId><touchCnt>20</touchCnt></pet></petInfo>"),
            without + 210);
}

// The data files of a later version may have lost some of what players have.
TEST_F(ServerTest, WhatWasWithdrawnIsWorthNothingAndLocksNobodyOut) {
  Client client = player();
  const double reputation = client.number("specialPoint");
  // Number 77 stands for something the data files don't have, once in the layout, once in the
  // storage and once among the dishes.
  change(client, {{"decoInfo", with(client, "decoInfo", "<ch i=\"0\"", "<ch i=\"77\"")},
                  {"storageInfo", with(client, "storageInfo", "<ch i=\"1\"", "<ch i=\"77\"")},
                  {"foodInfo", with(client, "foodInfo", "c=\"0\" i=\"0\"", "c=\"0\" i=\"77\"")}});
  client.login(client.user());
  // The chair in the layout is no longer counted, and its 8 points are missing. The login itself
  // has to work all the same.
  EXPECT_EQ(client.number("specialPoint"), reputation - 8);

  const double gold = client.number("gold");
  const std::string eaten = with(client, "foodInfo", "q=\"30\"", "q=\"20\"");
  // Ten portions would make 320 with a known dish. The report is accepted, or the game would be
  // stuck with it, but pays nothing.
  EXPECT_EQ(client.counted(1013, {{"type", "11"}, {"foodInfo", eaten}, {"gold", "320"}}).result, 0);
  const std::string sold = with(client, "storageInfo", "<ch i=\"77\" g=\"0\" c=\"2\"/>", "");
  // The same goes for two chairs without a price: they may leave the storage, for no gold.
  EXPECT_EQ(client.counted(1015, {{"floor", "0"}, {"storageInfo", sold}}).result, 0);
  client.login(client.user());
  EXPECT_EQ(client.number("gold"), gold);
}

TEST_F(ServerTest, DecorationComesAsAPresentAndAsAReward) {
  replaceFile(
      "news.xml",
      "<newsInfo><eventList><eventInfo eventId='1' receiveType='1' rewardType='5' decoId='2' itemId='1' "
      "itemGrade='0' itemCnt='1'/></eventList></newsInfo>");
  Client client = player();
  // The present is written into the record, while the event's reward comes from the news file
  // above. They differ in kind and number, so one can't pass for the other.
  change(client, {{"presentInfo",
                   cipher::base64_encode(
                       "<presentList><present><presentId>7</presentId><decoId>1</decoId><itemId>1"
                       "</itemId><itemGrade>0</itemGrade><itemCnt>3</itemCnt></present></presentList>")}});
  // The client sends its storage as it would be afterwards, and the server compares it with what
  // it is about to give. Both ids go along with either request.
  const auto claim = [&](int opcode, const char* before, const char* after) {
    return client
        .play(opcode, {{"presentId", "7"},
                       {"eventId", "1"},
                       {"storageInfo", with(client, "storageInfo", before, after)}})
        .result;
  };
  constexpr const char* chairs = "<ch i=\"1\" g=\"0\" c=\"2\"/>";
  // Two chairs and three from the present are five; with six the present stays unclaimed and can
  // still be taken properly.
  EXPECT_EQ(claim(907, chairs, "<ch i=\"1\" g=\"0\" c=\"6\"/>"), server::NOT_POSSIBLE);
  EXPECT_EQ(claim(907, chairs, "<ch i=\"1\" g=\"0\" c=\"5\"/>"), 0);
  // The storage now holds five chairs. Without this login the next claim would be built on the old
  // one with two.
  client.login(client.user());
  constexpr const char* tables = "<ta i=\"1\" g=\"0\" c=\"1\"/>";
  // A table of another kind than the promised one, and one that replaces the player's own at that.
  EXPECT_EQ(claim(1021, tables, "<ta i=\"0\" g=\"0\" c=\"1\"/>"), server::NOT_POSSIBLE);
  EXPECT_EQ(claim(1021, tables, "<ta i=\"1\" g=\"0\" c=\"2\"/>"), 0);
}

TEST_F(ServerTest, AFloorGrowsStepByStep) {
  Client client = player();
  change(client, {{"level", "3"}});
  const std::string layout = client.state("decoInfo");
  const std::string larger = with(client, "decoInfo", "h=\"8\"", "h=\"9\"");
  const auto expand = [&](const char* index, const std::string& text) {
    return client.play(1205, {{"floor", "0"}, {"index", index}, {"gold", "0"}, {"decoInfo", text}}).result;
  };
  // Saving the decoration must not make the floor larger, or the price of growing could be
  // avoided.
  EXPECT_EQ(client.counted(11025, {{"floor", "0"}, {"storageIndex", "0"}, {"decoInfo", larger}}).result,
            server::SERVER_ERROR);
  // The layout is right, but the index skips a step; 2 is the next one for this floor.
  EXPECT_EQ(expand("3", larger), server::SERVER_ERROR);
  EXPECT_EQ(expand("2", "PGRp"), server::SERVER_ERROR);
  const double gold = client.number("gold");
  // The request says that it costs nothing, and 3000 gold are taken nevertheless.
  ASSERT_EQ(expand("2", larger), 0);
  client.login(client.user());
  EXPECT_NE(client.state("decoInfo"), layout);
  EXPECT_EQ(client.value("sizeIndex"), "17");
  EXPECT_EQ(client.number("gold"), gold - 3000);
  EXPECT_EQ(client.number("exp"), 30);
}

TEST_F(ServerTest, StaffWearWhatWasBoughtForThem) {
  Client client = player();
  const double gold = client.number("gold");
  // The look of the first one found changes from 0 to 1 in a single attribute; the same text is
  // sent for buying and for wearing.
  const std::string looks = with(client, "serverInfo", "b=\"0\"", "b=\"1\"");
  const Client::Values clothes = {{"floor", "0"}, {"characterType", "2"}, {"characterInfo", looks}};
  // Wearing comes before buying here and must fail. Only after 1090 does the same request succeed,
  // and gold is taken once, for the purchase.
  EXPECT_EQ(client.play(1094, clothes).result, server::NOT_POSSIBLE);
  ASSERT_EQ(client.play(1090, clothes).result, 0);
  ASSERT_EQ(client.play(1094, clothes).result, 0);
  client.login(client.user());
  EXPECT_EQ(cipher::base64_encode(client.state("serverInfo")), looks);
  EXPECT_EQ(client.number("gold"), gold - 5000);
}

TEST_F(ServerTest, RefusedRequestsChangeNothing) {
  Client client = player();
  // This client never logs in. It only carries bodies that were signed for the player, so the
  // outcome depends on the body and not on who sends it.
  Client other(port());
  const std::string id = std::to_string(client.user());
  const Client::Values purchase = {
      {"userId", id}, {"sessionId", client.session()}, {"updateCnt", "1"}, {"cash", "10"}, {"gold", "10000"}};
  const std::string good = client.signedBody(purchase, client.session());
  std::string tampered = good;
  // One bit of the block's content is flipped. The length stays the same, so only the signature
  // can tell.
  tampered[good.find('>') + 30] ^= 1;
  const auto with = [&](const std::string& name, const std::string& value) {
    // Replaces a value that the purchase has and then signs properly. These cases get past the
    // signature and are refused for what they ask.
    Client::Values values = purchase;
    for (auto& one : values)
      if (one.first == name) one.second = value;
    return client.signedBody(values, client.session());
  };

  struct Case {
    const char* what;
    int opcode;
    std::string body;
    int result;
  };
  const Case cases[] = {
      {"altered block", 930, tampered, server::TAMPERED},
      {"signed with the open key", 930, client.signedBody(purchase, Client::KEY), server::TAMPERED},
      {"another block before the signed one", 930, client.signedBody(purchase, Client::KEY) + good,
       server::TAMPERED},
      {"a block that only registration has", 930, client.signedBody(purchase, "", "registerInfo"),
       server::TAMPERED},
      {"no block", 930, "", server::TAMPERED},
      {"somebody else's session", 930, with("sessionId", "another"), server::SIGNED_IN_ELSEWHERE},
      {"nobody", 930, with("userId", "99"), server::UNKNOWN_ACCOUNT},
      {"more than it costs", 930, with("cash", "11"), server::SERVER_ERROR},
      {"a negative price", 930, with("cash", "-10"), server::SERVER_ERROR},
      {"no number", 930, with("gold", "500x"), server::SERVER_ERROR},
      {"an unknown request", 4711, good, server::UNKNOWN_REQUEST},
  };
  for (const Case& one : cases) {
    const Client::Answer answer = other.send(one.opcode, one.body);
    EXPECT_EQ(answer.result, one.result) << one.what;
    // A refusal always comes with something that the player can read.
    EXPECT_FALSE(answer.message.empty()) << one.what;
  }
  // The count in it is still 1. That it works now shows that none of the refusals used the count
  // up.
  EXPECT_EQ(other.send(930, good).result, 0);
  EXPECT_EQ(other.send(930, good).result, server::REPEATED);

  // The client hasn't logged in since the purchase, so this is still the amount from before.
  const double gold = client.number("gold");
  client.login(client.user());
  EXPECT_EQ(client.number("gold"), gold + 10000);
  EXPECT_EQ(client.number("cash"), 90);
}

TEST_F(ServerTest, LaterCountsMayLeaveGaps) {
  Client client = player();
  EXPECT_EQ(client.play(1013, {{"updateCnt", "3"}}).result, 0);
  // What counts is being higher than the last one: after 3 the count 2 is too late, though it was
  // never used, and 4 goes on as usual.
  EXPECT_EQ(client.play(1013, {{"updateCnt", "2"}}).result, server::REPEATED);
  EXPECT_EQ(client.play(1013, {{"updateCnt", "4"}}).result, 0);
}

// A game that stands open asks for something every few seconds. An absence begins with the last of it.
TEST_F(ServerTest, WhoOnlyAsksIsWrittenDownOnceAMinute) {
  Client client = player();
  ASSERT_EQ(client.counted(11011, {{"gold", "0"}}).result, 0);
  const Client::Values self{{"userId", std::to_string(client.user())}, {"sessionId", client.session()}};
  // Asks for the presents and returns the whole database file, so that any write shows as a
  // difference.
  const auto fileAfter = [&](int seconds) {
    now = now + seconds;
    EXPECT_EQ(client.plain(906, self).result, 0);
    std::ifstream file(folder / "players.db", std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
  };
  const std::string before = fileAfter(60);
  // Compared outside of EXPECT_EQ, which would print two binary files on a failure.
  EXPECT_TRUE(fileAfter(5) == before);
  // 5 + 54 is 59 seconds since the last write; the next second completes the minute and writes.
  EXPECT_TRUE(fileAfter(54) == before);
  EXPECT_FALSE(fileAfter(1) == before);
  // This request is only 50 seconds after the write, so the file doesn't know of it. The absence
  // is 10 seconds all the same and not 60, so the server also goes by what it has in memory.
  fileAfter(50);
  now = now + 10;
  client.login(client.user());
  EXPECT_EQ(client.value("duration"), "10");
}

TEST_F(ServerTest, TimeNeverGoesBack) {
  Client client = player();
  const double before = now;
  const auto tomorrow = [&] {
    // A new client each time, because the server may listen on another port after the restart.
    Client again(port());
    again.login(client.user());
    return again.number("tomorrow");
  };
  const double midnight = tomorrow();
  setClock(946'684'800);  // the year 2000
  EXPECT_EQ(tomorrow(), midnight);
  // The time reached must outlive the process: after the restart the system clock still says 2000.
  stop();
  start();
  EXPECT_EQ(tomorrow(), midnight);
  // The system clock is decades behind, but a day on it is a day for the server, too.
  now = now + 86400;
  EXPECT_EQ(tomorrow(), midnight + 86400) << "it goes on at its usual speed";
  setClock(before + 2 * 86400);
  EXPECT_EQ(tomorrow(), midnight + 2 * 86400) << "the clock is right again";
}

TEST_F(ServerTest, NorBeforeTheFirstLogin) {
  Client client(port());
  const int user = client.join("Mina");
  stop();
  setClock(now - 3600);
  start();
  client.setPort(port());
  // The client's clock is right and an hour ahead of the server's, so joining seems to lie in the
  // future. The absence must come out as 0, not negative.
  client.clock = now;
  client.login(user);
  EXPECT_EQ(client.number("duration"), 0);
}

TEST_F(ServerTest, AMonthAheadCostsADay) {
  Client client = player();
  const double first = now;
  const double midnight = client.number("tomorrow");
  // Restarts the server with the clock set to that day and tells by how many days its next
  // midnight has moved since the beginning.
  const auto midnightOn = [&](int day) {
    stop();
    setClock(first + day * 86400);
    start();
    client.setPort(port());
    client.login(client.user());
    return (client.number("tomorrow") - midnight) / 86400;
  };
  EXPECT_EQ(midnightOn(30), 30);
  // After the leap to day 30 the clock is put right. Day 1 still counts as 30, then time goes on:
  // day 2 gives 31 and day 3 gives 32.
  for (const int day : {1, 2, 3}) EXPECT_EQ(midnightOn(day), day + 29);
}

TEST_F(ServerTest, SpeaksThePlayersLanguage) {
  Client client(port());
  // An unknown request is the easiest way to a message; the number in it has to survive
  // translation.
  const std::string english = client.plain(4711, {}).message;
  client.language = 0;
  const std::string korean = client.plain(4711, {}).message;
  EXPECT_NE(english.find("4711"), std::string::npos);
  EXPECT_NE(korean.find("4711"), std::string::npos);
  EXPECT_NE(english, korean);
}

// --- upgrades

class UpgradeTest : public ServerTest {
 protected:
  // The first entry is the untrained level, the second costs 500 gold and takes 60 minutes. Tests
  // can put another table in its place afterwards.
  UpgradeTest() {
    replaceInfo("etc/chef_upgrade_info.xml",
                "<root><chefUpgradeInfo><upgrade/><upgrade level='1' gold='500' upgradeTime='60' "
                "exp='20'/></chefUpgradeInfo></root>");
  }
  // Logs in first, so the numbers read after it are fresh, too.
  static std::string levels(Client& client) {
    client.login(client.user());
    return client.state("upgradeInfo");
  }
};

TEST_F(UpgradeTest, TrainingTakesItsTimeAndItsPrice) {
  Client client = player();
  const Client::Values chef = {{"category", "0"}, {"itemId", "1"}};
  const double gold = client.number("gold");
  // Ending a training that was never begun is refused.
  EXPECT_EQ(client.play(4042, chef).result, server::NOT_POSSIBLE);
  ASSERT_EQ(client.counted(14017, chef).result, 0);
  EXPECT_EQ(client.counted(14017, chef).result, server::NOT_POSSIBLE);
  now = now + 3500;
  EXPECT_EQ(client.play(4042, chef).result, server::NOT_POSSIBLE);
  // Now the full 3600 seconds are over; 100 earlier it was too soon.
  now = now + 100;
  ASSERT_EQ(client.play(4042, chef).result, 0);
  EXPECT_NE(levels(client).find("<itemId>1</itemId><upgradeLevel>1</upgradeLevel>"), std::string::npos);
  EXPECT_EQ(client.number("gold"), gold - 500);
  EXPECT_EQ(client.number("exp"), 40);
  // The table ends with level 1, so there is no next one to begin.
  EXPECT_EQ(client.counted(14017, chef).result, server::NOT_POSSIBLE);
}

TEST_F(UpgradeTest, OthersSeeTheReputationOfWhatEndedInAnAbsence) {
  replaceInfo("etc/chef_upgrade_info.xml",
              "<root><chefUpgradeInfo><upgrade/><upgrade level='1' gold='500' upgradeTime='60' "
              "sp='70'/></chefUpgradeInfo></root>");
  Client client = player();
  const Client::Values chef = {{"category", "0"}, {"itemId", "1"}};
  ASSERT_EQ(client.counted(14017, chef).result, 0);
  now = now + 3600;
  client.login(client.user());
  // Reads the stored record instead of the player's own login, because others are shown what is
  // stored.
  const auto seen = [&] { return std::stoi(record(client).at("specialPoint")); };
  // Taken after the login that follows the absence. The 70 points must come with the request that
  // ends the training, without another login.
  const int before = seen();
  ASSERT_EQ(client.play(4042, chef).result, 0);
  EXPECT_EQ(seen(), before + 70);
}

// The player's game goes by the difference that the login told it.
TEST_F(UpgradeTest, TrainingEndsInTimeWhenTheClockWasPutRight) {
  Client client = player();
  stop();
  // The clock was three minutes fast and is corrected while the server is down. Its time doesn't
  // go back, and the training must not take three minutes longer for it.
  setClock(now - 180);
  start();
  client.setPort(port());
  client.login(client.user());
  const Client::Values chef = {{"category", "0"}, {"itemId", "1"}};
  ASSERT_EQ(client.counted(14017, chef).result, 0);
  now = now + 3600;
  EXPECT_EQ(client.play(4042, chef).result, 0);
}

TEST_F(UpgradeTest, ViroruOrABookFinishAtOnce) {
  Client client = player();
  const auto finish = [&](const char* chef, const char* with, const char* amount) {
    return client.play(4042, {{"category", "0"}, {"itemId", chef}, {with, amount}}).result;
  };
  ASSERT_EQ(client.counted(14017, {{"category", "0"}, {"itemId", "0"}}).result, 0);
  ASSERT_EQ(client.counted(14017, {{"category", "0"}, {"itemId", "1"}}).result, 0);
  // A whole hour is left, which costs 12, one for 300 seconds; with 11 the training goes on.
  EXPECT_EQ(finish("0", "cash", "11"), server::NOT_POSSIBLE);
  EXPECT_EQ(finish("0", "cash", "12"), 0);
  // The other chef's training is ended by a book instead, so the cash falls by 12 only, from 100
  // to 88.
  EXPECT_EQ(finish("1", "book", "1"), 0);
  client.login(client.user());
  EXPECT_EQ(client.number("cash"), 88);
  EXPECT_EQ(client.number("book"), 0);
}

TEST_F(UpgradeTest, TrainingEndsThoughItsLevelHasGoneFromTheFile) {
  Client client = player();
  const Client::Values chef = {{"category", "0"}, {"itemId", "1"}};
  ASSERT_EQ(client.counted(14017, chef).result, 0);
  // The level is taken away while the training runs. It was paid for already, so it must still
  // come to its end.
  replaceInfo("etc/chef_upgrade_info.xml", "<root><chefUpgradeInfo><upgrade/></chefUpgradeInfo></root>");
  // The server may have another port after its data was replaced.
  client.setPort(port());
  now = now + 3600;
  EXPECT_EQ(client.play(4042, chef).result, 0);
}

TEST_F(UpgradeTest, NothingIsHadWhosePriceIsUnknown) {
  // An empty table gives no price. That must lead to a refusal and not to an upgrade for nothing.
  replaceInfo("etc/server_upgrade_info.xml", "<serverUpgradeInfo/>");
  Client client = player();
  EXPECT_EQ(client.counted(14017, {{"category", "3"}, {"itemId", "0"}}).result, server::NOT_POSSIBLE);
  EXPECT_EQ(client.counted(14017, {{"category", "4"}, {"itemId", "0"}}).result, server::SERVER_ERROR);
}

TEST_F(UpgradeTest, BoostIsPaidOnce) {
  Client client = player();
  // The request offers 1, but the boost costs 20, as the cash left at the end shows.
  const Client::Values boost = {
      {"floor", "0"}, {"chefId", "0"}, {"cash", "1"}, {"coupon", "0"}, {"diamond", "0"}};
  EXPECT_EQ(client.play(4015, boost).result, 0);
  // While the first one runs a second is refused, so nobody pays twice for the same time.
  EXPECT_EQ(client.play(4015, boost).result, server::NOT_POSSIBLE);
  // An absolute time, so this depends on where the fixture's clock begins.
  EXPECT_NE(levels(client).find("<boostEndTime>1800007200</boostEndTime>"), std::string::npos);
  EXPECT_EQ(client.number("cash"), 80);
}

TEST_F(ServerTest, TakeoutGuestsPayAndComeBackAfterTheirTime) {
  Client client = player();
  // Twelve of the thirty portions leave the kitchen, and the number served has to agree with that.
  const std::string dishes = with(client, "foodInfo", "q=\"30\"", "q=\"18\"");
  const auto serve = [&](const char* portions) {
    return client
        .counted(916, {{"togoId", "0"},
                       {"chefId", "0"},
                       {"foodId", "0"},
                       {"foodCnt", portions},
                       {"gold2", "999"},
                       {"exp", "5"},
                       {"cash", "1"},
                       {"foodInfo", dishes}})
        .result;
  };
  // None at all is an impossible request, while 13 is more than the guest gets here.
  EXPECT_EQ(serve("0"), server::SERVER_ERROR);
  EXPECT_EQ(serve("13"), server::NOT_POSSIBLE);
  ASSERT_EQ(serve("12"), 0);
  // The guest has left with the first serving, so the same request can't be paid again.
  EXPECT_EQ(serve("12"), server::NOT_POSSIBLE);
  EXPECT_EQ(client.play(909, {{"togoId", "0"}}).result, server::NOT_POSSIBLE);
  const double gold = client.number("gold");
  now = now + 50;
  client.login(client.user());
  EXPECT_EQ(client.value("togoGuestTime1"), "50");
  EXPECT_EQ(client.value("togoGuestTime2"), "0");
  // Gold follows from the portions, 12 * 32 or 384, whatever gold2 says. The single cash is
  // granted as asked.
  EXPECT_EQ(client.number("gold"), gold + 12 * 32);
  EXPECT_EQ(client.number("cash"), 101);

  // The rest of the hour costs diamonds, and once it is paid there is nothing more to pay for.
  const auto call = [&](const char* diamonds) {
    return client.play(913, {{"floor", "0"}, {"togoId", "0"}, {"diamond", diamonds}}).result;
  };
  change(client, {{"diamond", "40"}});
  EXPECT_EQ(call("18"), server::NOT_POSSIBLE);
  // 3550 seconds of the hour are left. At 180 seconds for a diamond that is 19.7, so 20 are
  // enough, and 18 are too few.
  EXPECT_EQ(call("20"), 0);
  EXPECT_EQ(call("20"), server::REPEATED);
  // Too early a moment ago, this works now that the wait was paid for.
  EXPECT_EQ(client.play(909, {{"togoId", "0"}}).result, 0);
  client.login(client.user());
  EXPECT_EQ(client.number("diamond"), 20);
  EXPECT_EQ(client.value("togoGuestTime1"), "1");
}

// The game doesn't list any other, and the player would have fewer than there could be.
TEST_F(ServerTest, DailyQuestsAskForWhatThePlayerHas) {
  const auto whale = [](const std::string& kind) {
    return cipher::base64_encode("<whaleInfo><whale><whaleId>" + kind + "</whaleId></whale></whaleInfo>");
  };
  const struct {
    const char* quest;
    std::map<std::string, std::string> values;
    bool isAskedFor;
  } cases[] = {{"3", {{"friendCnt", "19"}}, false},
               {"3", {{"friendCnt", "20"}}, true},
               {"9", {{"whaleInfo", whale("1")}}, false},
               {"9", {{"whaleInfo", whale("0")}}, true}};
  for (const auto& [quest, values, isAskedFor] : cases) {
    // The cases need players of their own, since the quests depend on what the record holds at the
    // time; the letter keeps the two names for a quest apart.
    Client client = player(std::string("Mina") + quest + (isAskedFor ? "a" : "b"));
    change(client, values);
    const auto answer =
        client.plain(1051, {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}});
    const std::string list = cipher::base64_decode(answer.body.at("dailyQuestInfo"));
    // The bracket behind the number keeps quest 3 from being found in one that begins with 3, such
    // as 30.
    EXPECT_EQ(list.find("<questType>" + std::string(quest) + "<") != list.npos, isAskedFor) << quest;
  }
}

// A day has 23 hours when clocks go forward, and 25 when they go back.
TEST_F(ServerTest, EveryDayHasQuestsOfItsOwn) {
  const struct {
    const char* zone;
    double noon;  // of the day on which clocks change
  } cases[] = {{"EST5EDT,M3.2.0,M11.1.0", 1'805'040'000},
               {"NZST-12NZDT,M9.5.0,M4.1.0/3", 1'806'796'800},
               {"NZST-12NZDT,M9.5.0,M4.1.0/3", 1'821'913'200}};
  Client client = player();
  std::string before;
  for (const auto& [rules, noon] : cases) {
    const Zone zone(rules);
    for (const int day : {-1, 0, 1}) {
      // Steps of 24 hours from noon stay within the neighbouring day even if the hour shifts by
      // one.
      now = noon + day * 86400;
      const auto answer =
          client.plain(1051, {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}});
      const std::string list = cipher::base64_decode(answer.body.at("dailyQuestInfo"));
      const std::string first = list.substr(list.find("<questId>"), list.find("</questId>"));
      // The day before, the day of the change and the day after must all differ from the one asked
      // for just before.
      EXPECT_NE(first, before) << rules << ", day " << day;
      before = first;
    }
  }
}

TEST_F(ServerTest, GradeTestCountsWhenItRanForItsThreeMinutes) {
  Client client = player();
  const Client::Values score = {{"floor", "0"},    {"score", "900"}, {"maxPrice", "32"},
                                {"sellCnt", "28"}, {"maxTip", "3"},  {"tipCnt", "2"}};
  // Without a test that was started there is no score to hand in.
  EXPECT_EQ(client.play(1074, score).result, server::NOT_POSSIBLE);
  const auto dishes = [](const char* portions) {
    return cipher::base64_encode("<fi><o c='0' i='0' q='" + std::string(portions) + "' f='1'/></fi>");
  };
  change(client, {{"foodInfo", dishes("60")}});
  ASSERT_EQ(client.play(1025, {{"floor", "0"}}).result, 0);
  // Thirty portions have gone from the stock since the start, which covers the 28 that the score
  // speaks of.
  EXPECT_EQ(client.counted(1013, {{"foodInfo", dishes("30")}}).result, 0);
  now = now + 160;
  EXPECT_EQ(client.play(1074, score).result, server::NOT_POSSIBLE);
  // 179 seconds after the start: a second short of three minutes is accepted, 160 was not.
  now = now + 19;
  ASSERT_EQ(client.play(1074, score).result, 0);
  EXPECT_EQ(client.play(1074, score).result, 0) << "the answer may have got lost";
  // Only the same score may be sent again; another one would change a result that is already
  // settled.
  EXPECT_EQ(client.play(1074, {{"floor", "0"}, {"score", "0"}}).result, server::NOT_POSSIBLE);
  client.login(client.user());
  EXPECT_EQ(client.value("bestScoreThisWeek"), "900");
  // A week later the best score stays and the weekly one starts from 0.
  now = now + 7 * 86400;
  client.login(client.user());
  EXPECT_EQ(client.value("bestScore"), "900");
  EXPECT_EQ(client.value("bestScoreThisWeek"), "0");
}

}  // namespace
