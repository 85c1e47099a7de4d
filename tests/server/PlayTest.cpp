#include <fstream>

#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"

namespace {

TEST_F(ServerTest, NewPlayerFindsAFurnishedRestaurant) {
  Client client(port());
  client.clock = now - 100;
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
    EXPECT_TRUE(state.load_string(client.state(name).c_str())) << name;
  }

  now = now + 3600;
  client.login(client.user());
  EXPECT_EQ(client.value("duration"), "3600");
  EXPECT_EQ(client.value("loginCnt"), "1");
  EXPECT_EQ(Client(port()).plain(1001, {}).body["shopNumber"], "2");
}

TEST_F(ServerTest, SavesWhatWasEarnedAndHowItLooks) {
  Client client = player();
  const double gold = client.number("gold");
  const std::string dishes = cipher::base64_encode("<fi></fi>");
  const std::string layout = cipher::base64_encode("<di h='9' v='8'></di>");
  ASSERT_EQ(
      client.counted(1013, {{"type", "11"}, {"specialPoint", "70"}, {"foodInfo", dishes}, {"gold", "250"}})
          .result,
      0);
  ASSERT_EQ(client
                .counted(11025, {{"buyGold", "100"},
                                 {"sellGold", "30"},
                                 {"exp", "250"},
                                 {"floor", "0"},
                                 {"storageIndex", "0"},
                                 {"wallId", "3"},
                                 {"decoInfo", layout}})
                .result,
            0);
  client.login(client.user());
  EXPECT_EQ(client.number("gold"), gold + 250 - 100 + 30);
  EXPECT_EQ(client.number("level"), 2);
  EXPECT_EQ(client.number("exp"), 150);
  EXPECT_EQ(client.value("specialPoint"), "70");
  EXPECT_EQ(client.value("wallId1"), "3");
  EXPECT_EQ(client.state("foodInfo"), "<fi></fi>");
  EXPECT_EQ(client.state("decoInfo"), "<di h='9' v='8'></di>");
}

TEST_F(ServerTest, NothingButALayoutReplacesTheLayout) {
  Client client = player();
  const std::string layout = client.state("decoInfo");
  const std::string other = cipher::base64_encode("<di/>");
  // The second floor's is another one.
  EXPECT_EQ(client.counted(11025, {{"floor", "1"}, {"storageIndex", "2"}, {"decoInfo", other}}).result, 0);
  EXPECT_EQ(client.play(1205, {{"floor", "0"}, {"index", "2"}, {"decoInfo", ""}}).result, 0);
  EXPECT_EQ(client.play(1205, {{"floor", "0"}, {"index", "3"}, {"decoInfo", "PGRp"}}).result,
            server::SERVER_ERROR);
  client.login(client.user());
  EXPECT_EQ(client.state("decoInfo"), layout);
  EXPECT_EQ(client.value("sizeIndex"), "17");
}

TEST_F(ServerTest, StaffKeepTheirClothes) {
  Client client = player();
  const std::string looks = "<ci><c i=\"0\" b=\"2\"/></ci>";
  for (const auto& [kind, text] : {std::pair{"0", "chefInfo"}, {"1", "cashierInfo"}, {"2", "serverInfo"}}) {
    ASSERT_EQ(
        client
            .play(1094,
                  {{"floor", "0"}, {"characterType", kind}, {"characterInfo", cipher::base64_encode(looks)}})
            .result,
        0);
    client.login(client.user());
    EXPECT_EQ(client.state(text), looks);
  }
}

TEST_F(ServerTest, RefusedRequestsChangeNothing) {
  Client client = player();
  Client other(port());
  const std::string id = std::to_string(client.user());
  const Client::Values purchase = {
      {"userId", id}, {"sessionId", client.session()}, {"updateCnt", "1"}, {"cash", "10"}, {"gold", "500"}};
  const std::string good = client.signedBody(purchase, client.session());
  std::string tampered = good;
  tampered[good.find('>') + 30] ^= 1;
  const auto with = [&](const std::string& name, const std::string& value) {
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
      {"more than there is", 930, with("cash", "101"), server::NOT_ENOUGH},
      {"a negative price", 930, with("cash", "-10"), server::SERVER_ERROR},
      {"no number", 930, with("gold", "500x"), server::SERVER_ERROR},
      {"an unknown request", 4711, good, server::UNKNOWN_REQUEST},
  };
  for (const Case& one : cases) {
    const Client::Answer answer = other.send(one.opcode, one.body);
    EXPECT_EQ(answer.result, one.result) << one.what;
    EXPECT_FALSE(answer.message.empty()) << one.what;
  }
  EXPECT_EQ(other.send(930, good).result, 0);
  EXPECT_EQ(other.send(930, good).result, server::REPEATED);

  const double gold = client.number("gold");
  client.login(client.user());
  EXPECT_EQ(client.number("gold"), gold + 500);
  EXPECT_EQ(client.number("cash"), 90);
}

TEST_F(ServerTest, LaterCountsMayLeaveGaps) {
  Client client = player();
  EXPECT_EQ(client.play(1013, {{"updateCnt", "3"}}).result, 0);
  EXPECT_EQ(client.play(1013, {{"updateCnt", "2"}}).result, server::REPEATED);
  EXPECT_EQ(client.play(1013, {{"updateCnt", "4"}}).result, 0);
}

TEST_F(ServerTest, SpeaksThePlayersLanguage) {
  Client client(port());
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
  UpgradeTest() {
    std::filesystem::create_directories(folder.path() / "info/etc");
    std::ofstream(folder / "info/etc/chef_upgrade_info.xml")
        << "<root><chefUpgradeInfo><upgrade/><upgrade gold='500' upgradeTime='60' "
           "exp='20'/></chefUpgradeInfo></root>";
  }
  static std::string levels(Client& client) {
    client.login(client.user());
    return client.state("upgradeInfo");
  }
};

TEST_F(UpgradeTest, TrainingTakesItsTimeAndItsPrice) {
  Client client = player();
  const Client::Values chef = {{"category", "0"}, {"itemId", "1"}};
  const double gold = client.number("gold");
  EXPECT_EQ(client.play(4042, chef).result, server::NOT_POSSIBLE);
  ASSERT_EQ(client.counted(14017, chef).result, 0);
  EXPECT_EQ(client.counted(14017, chef).result, server::NOT_POSSIBLE);
  now = now + 3500;
  EXPECT_EQ(client.play(4042, chef).result, server::NOT_POSSIBLE);
  now = now + 100;
  ASSERT_EQ(client.play(4042, chef).result, 0);
  EXPECT_NE(levels(client).find("<itemId>1</itemId><upgradeLevel>1</upgradeLevel>"), std::string::npos);
  EXPECT_EQ(client.number("gold"), gold - 500);
  EXPECT_EQ(client.number("exp"), 40);
  EXPECT_EQ(client.counted(14017, chef).result, server::NOT_POSSIBLE);
}

TEST_F(UpgradeTest, ViroruOrABookFinishAtOnce) {
  Client client = player();
  const auto finish = [&](const char* chef, const char* with, const char* amount) {
    return client.play(4042, {{"category", "0"}, {"itemId", chef}, {with, amount}}).result;
  };
  ASSERT_EQ(client.counted(14017, {{"category", "0"}, {"itemId", "0"}}).result, 0);
  ASSERT_EQ(client.counted(14017, {{"category", "0"}, {"itemId", "1"}}).result, 0);
  EXPECT_EQ(finish("0", "cash", "11"), server::NOT_POSSIBLE);
  EXPECT_EQ(finish("0", "cash", "12"), 0);
  EXPECT_EQ(finish("1", "book", "1"), 0);
  client.login(client.user());
  EXPECT_EQ(client.number("cash"), 88);
  EXPECT_EQ(client.number("book"), 0);
}

TEST_F(UpgradeTest, NothingIsHadWhosePriceIsUnknown) {
  Client client = player();
  EXPECT_EQ(client.counted(14017, {{"category", "3"}, {"itemId", "0"}}).result, server::SERVER_ERROR);
  EXPECT_EQ(client.counted(14017, {{"category", "4"}, {"itemId", "0"}}).result, server::SERVER_ERROR);
}

TEST_F(UpgradeTest, BoostIsPaidOnce) {
  Client client = player();
  const Client::Values boost = {
      {"floor", "0"}, {"chefId", "0"}, {"cash", "1"}, {"coupon", "0"}, {"diamond", "0"}};
  EXPECT_EQ(client.play(4015, boost).result, 0);
  EXPECT_EQ(client.play(4015, boost).result, server::NOT_POSSIBLE);
  EXPECT_NE(levels(client).find("<boostEndTime>1800007200</boostEndTime>"), std::string::npos);
  EXPECT_EQ(client.number("cash"), 80);
}

TEST_F(ServerTest, TakeoutGuestsComeBackAfterTheirTime) {
  Client client = player();
  ASSERT_EQ(
      client
          .counted(916, {{"togoId", "2"}, {"gold2", "300"}, {"exp", "5"}, {"truckItem", "3"}, {"gold", "10"}})
          .result,
      0);
  EXPECT_EQ(client.play(909, {{"togoId", "9"}}).result, server::SERVER_ERROR);
  const double gold = client.number("gold");
  now = now + 50;
  client.login(client.user());
  EXPECT_EQ(client.value("togoGuestTime3"), "50");
  EXPECT_EQ(client.value("togoGuestTime1"), "0");
  EXPECT_EQ(client.value("truckItem3"), "1");
  EXPECT_EQ(client.number("gold"), gold + 310);
}

TEST_F(ServerTest, GradeTestCountsOnlyWhenItWasStarted) {
  Client client = player();
  const Client::Values score = {{"floor", "0"}, {"score", "900"}};
  EXPECT_EQ(client.play(1074, score).result, server::NOT_POSSIBLE);
  ASSERT_EQ(client.play(1025, {{"floor", "0"}}).result, 0);
  ASSERT_EQ(client.play(1074, score).result, 0);
  client.login(client.user());
  EXPECT_EQ(client.value("bestScoreThisWeek"), "900");
  now = now + 7 * 86400;
  client.login(client.user());
  EXPECT_EQ(client.value("bestScore"), "900");
  EXPECT_EQ(client.value("bestScoreThisWeek"), "0");
}

}  // namespace
