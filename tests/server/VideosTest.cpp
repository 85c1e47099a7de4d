/*
 * Checks the rewards for watching videos: a first request gives a number for the reward, and a
 * second one trades that number for it, once. The tests cover the limit of a day, a reward claimed
 * on the day after, and parts that the player has no use for. Balances are read from the server's
 * record.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"

namespace {

class VideosTest : public ServerTest {
 protected:
  // The number for the reward; empty when there is none.
  std::string watch(const char* type, const char* part) {
    // An empty text stands for a refusal, so that a test can compare with it or pass the result
    // straight on to claim.
    const Client::Answer answer = client.play(2103, {{"type", type}, {"itemId", part}});
    return answer.result == 0 ? answer.body.at("videoAdRewardId") : "";
  }
  int claim(const std::string& reward) { return client.play(2101, {{"videoAdRewardId", reward}}).result; }
  std::string value(const std::string& name) { return record(client)[name]; }

  Client client = player();
};

TEST_F(VideosTest, TenADayBringOneViroruEach) {
  std::string reward;
  for (int i = 0; i < 10; ++i) {
    reward = watch("0", "0");
    EXPECT_EQ(claim(reward), 0);
    EXPECT_EQ(claim(reward), server::SERVER_ERROR) << "a second time";
  }
  // Ten rewards of one each, on top of the 100 the player had before.
  EXPECT_EQ(value("cash"), "110");
  expectNothingFor(client, {{2103, "an eleventh video", {{"type", "0"}, {"itemId", "0"}}},
                            {2101, "an eleventh reward", {{"videoAdRewardId", reward}}}});

  // The last one of a day may end on the next.
  now = now + 86400;
  // The number is fetched on one day and claimed on the next. It still pays, and the count is 1
  // afterwards because the ten of the first day no longer weigh on it.
  reward = watch("0", "0");
  now = now + 86400;
  EXPECT_EQ(claim(reward), 0);
  EXPECT_EQ(value("cash"), "111");
  EXPECT_EQ(value("videoAdCnt"), "1");
}

TEST_F(VideosTest, APartHasToBeOfUse) {
  const struct {
    const char *type, *part, *balance, *enough;
  } parts[] = {
      {"1", "2", "truckItem2", "9999"},       {"2", "10", "boatItem10", "40"},
      {"3", "1", "droneItem1", "9999"},       {"4", "3", "cafe.foodStoreItem3", "9999"},
      {"5", "2", "cafe.pantryItem2", "9999"},
  };
  // Nothing is repaired yet, so no part is of use and no number is given.
  for (const auto& each : parts) EXPECT_EQ(watch(each.type, each.part), "") << each.balance << ", broken";

  std::string levels;
  for (const char* category : {"5", "7", "9"})
    levels += std::string("<upgrade><category>") + category +
              "</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></upgrade>";
  change(client, {{"upgradeInfo", cipher::base64_encode("<upgradeInfo>" + levels + "</upgradeInfo>")},
                  {"cafe.decoInfo", cipher::base64_encode("<di h='7' v='7'/>")}});
  for (const auto& each : parts) {
    EXPECT_EQ(claim(watch(each.type, each.part)), 0) << each.balance;
    EXPECT_EQ(value(each.balance), "1");
    // With the balance at what is enough, the same request that worked a moment ago gets no
    // number.
    change(client, {{each.balance, each.enough}});
    EXPECT_EQ(watch(each.type, each.part), "") << each.balance << ", complete";
  }
  EXPECT_EQ(watch("1", "4"), "") << "there are three kinds";
}

TEST_F(VideosTest, ARewardIsNoDish) {
  const std::string reward = watch("6", "0");
  // The test leaves open whether a number was given; what counts is that claiming brings nothing.
  EXPECT_EQ(claim(reward), server::SERVER_ERROR);
}

}  // namespace
