/*
 * Tests that a full boat pays one reward, that a new order is taken once it has gone, and that it
 * leaves by the server's clock. The fixture writes timetable and load straight into the stored
 * record. Refusals go through `expectNothingFor` as opcode, reason and fields; where the same
 * opcode is accepted afterwards, the refusals can't come from a bad setup.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"

namespace {

using Values = Client::Values;

// A boat lies at the dock and leaves in 1000 seconds. The second row is loaded.
class BoatServerTest : public ServerTest {
 protected:
  // Times are relative to `now`, the clock that the tests move: 100 seconds since the arrival,
  // 1000 until the departure. Cash begins at 0, so that the reward of 1 shows directly in the
  // record.
  BoatServerTest() : client(player()) {
    change(client, {{"cash", "0"},
                    {"upgradeInfo",
                     cipher::base64_encode("<upgradeInfo><upgrade><category>5</category><itemId>0</itemId>"
                                           "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")},
                    {"boatArrivalTime", std::to_string(static_cast<std::int64_t>(now) - 100)},
                    {"boatDepartureTime", std::to_string(static_cast<std::int64_t>(now) + 1000)},
                    {"boatStatus2", "15"}});
    for (const std::string row : {"1", "2", "3", "4"})
      change(client, {{"boatChefId" + row, "0"}, {"boatFoodId" + row, "0"}, {"boatCnt" + row, "150"}});
  }

  // Of both chefs in turn, with so many portions of the first one's ramen.
  static Values order(const std::string& portions, const std::string& second = "1") {
    Values fields;
    for (const std::string row : {"1", "2", "3", "4"}) {
      const bool isFirst = row == "1" || row == "3";
      fields.emplace_back("order" + row + "ChefId", isFirst ? "0" : "1");
      fields.emplace_back("order" + row + "FoodId", isFirst ? "0" : second);
      fields.emplace_back("order" + row + "Cnt", isFirst ? portions : "480");
    }
    return fields;
  }

  Client client;
};

TEST_F(BoatServerTest, GivesOneRewardForOneFullBoat) {
  expectNothingFor(client, {
                               {1036, "another order while it waits", order("150")},
                               {1039, "it is here", {{"cash", "0"}}},
                               {1061, "without the portions", {{"box", "0"}, {"boatGold", "9000"}}},
                               {1061, "a box that is loaded", {{"box", "4"}, {"boatGold", "9000"}}},
                               {1066, "more boxes than there are", {{"status1", "31"}}},
                               {1085, "half empty", {{"gold", "900"}, {"cash", "1"}}},
                               {1088, "without the money", {{"itemId", "0"}, {"scroll", "0"}}},
                           });
  // With row 2 from the constructor all four rows now hold 15, which is four set bits, and the
  // boat is full. 31 has a fifth bit, for a box that doesn't exist.
  change(client, {{"boatStatus1", "15"}, {"boatStatus3", "15"}, {"boatStatus4", "15"}});
  expectNothingFor(client, {
                               {1085, "more time than is left", {{"gold", "5000"}, {"cash", "1"}}},
                               {1085, "what only better boats bring", {{"gold", "900"}, {"diamond", "1"}}},
                               {1085, "two things", {{"gold", "900"}, {"cash", "1"}, {"coupon", "1"}}},
                           });
  EXPECT_EQ(client.play(1085, {{"gold", "900"}, {"cash", "1"}}).result, 0);
  EXPECT_EQ(record(client)["cash"], "1");
  // The boat has gone with the reward, so the two orders are refused for what they hold: the one
  // with 150 portions of a known dish is accepted right after them.
  expectNothingFor(client, {
                               {1085, "a second reward", {{"gold", "900"}, {"cash", "1"}}},
                               {1036, "hardly any portions", order("1")},
                               {1036, "a dish that isn't learned", order("150", "5")},
                           });
  EXPECT_EQ(client.play(1036, order("150")).result, 0);
}

// A report may come late, but the boat waits for nobody who tells of the same second again and again.
TEST_F(BoatServerTest, LeavesAlsoWhenThePlayersClockHasStopped) {
  change(client, {{"boatStatus1", "15"}, {"boatStatus3", "15"}, {"boatStatus4", "15"}});
  client.login(client.user());
  // The date that the requests carry stays at this second, while the loop adds 300 to the server's
  // clock six times. That makes 1800 seconds, more than the 1000 that were left, so the claim
  // after it comes too late.
  client.date = static_cast<std::time_t>(now);
  for (const int opcode : {11011, 1013, 1013, 1013, 1013, 1013}) {
    ASSERT_EQ(client.counted(opcode, {{"gold", "0"}}).result, 0);
    now = now + 300;
  }
  EXPECT_EQ(client.play(1085, {{"gold", "0"}, {"cash", "1"}}).result, server::NOT_POSSIBLE);
}

}  // namespace
