/*
 * Checks that the server grants lottery results only if the player's machine could have drawn
 * them. A test puts the player's machines, tickets and stock into a known state, sends a claimed
 * result with request 912 for one draw or 920 for ten, and compares the stored record or the
 * numbers after a new login. Refused claims come before the accepted one, because that one changes
 * the stock.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"

namespace {

using Values = Client::Values;

// A player without vehicles and cafe, who has the first chef's recipe pieces.
class LotteryServerTest : public ServerTest {
 protected:
  LotteryServerTest() : client(player()) {}

  // Besides the two upgrade levels this resets tickets, free draws, pieces and parts, so a test
  // can call it again midway and start from the same stock.
  void haveMachine(int level, int boat) {
    const auto upgrade = [](int category, int at) {
      return "<upgrade><category>" + std::to_string(category) +
             "</category><itemId>0</itemId><upgradeLevel>" + std::to_string(at) + "</upgradeLevel></upgrade>";
    };
    change(client, {{"gacha", "20"},
                    {"freeGacha", "0"},
                    {"coupon1", "10"},
                    {"boatItem2", "40"},
                    {"upgradeInfo", cipher::base64_encode("<upgradeInfo>" + upgrade(1, level) +
                                                          upgrade(5, boat) + "</upgradeInfo>")}});
  }
  // So many more of two side dishes of the best grade, and of a plain one.
  static std::string storage(int best, int other, int plain) {
    // Ids 4 and 5 are the best grade and 0 is plain; a count of 0 still writes the entry.
    const auto dish = [](int id, int count) {
      return "<o a='0' b='0' i='" + std::to_string(id) + "' c='" + std::to_string(count) + "'/>";
    };
    return cipher::base64_encode("<si>" + dish(4, best) + dish(5, other) + dish(0, plain) + "</si>");
  }

  struct Case {
    const char* what;
    Values fields;
  };
  // The record is taken once and compared after each case, so a case that changed anything would
  // also fail the ones behind it.
  void expectRefused(int opcode, const std::vector<Case>& cases) {
    const server::Player::Values before = record(client);
    for (const auto& [what, fields] : cases) {
      EXPECT_NE(client.play(opcode, fields).result, 0) << what;
      EXPECT_EQ(record(client), before) << what;
    }
  }

  Client client;
};

TEST_F(LotteryServerTest, OnlyWhatTheMachineHasComesOut) {
  haveMachine(0, 1);
  // With the first upgrade at 0 even a boat at level 1 gets no part; the same claim passes below
  // once both are 1.
  expectRefused(912, {
                         {"a part from the first machine", {{"gacha", "1"}, {"boatItem", "1"}}},
                         {"too much gold", {{"gacha", "1"}, {"gold", "4000"}}},
                         {"nothing", {{"gacha", "1"}}},
                         {"two things", {{"gacha", "1"}, {"gold", "1000"}, {"cash", "1"}}},
                         {"a free one, for the second time", {{"freeGacha", "1"}, {"gold", "1000"}}},
                     });
  haveMachine(1, 0);
  expectRefused(912, {{"a part for no boat", {{"gacha", "1"}, {"boatItem", "1"}}}});
  haveMachine(1, 1);
  expectRefused(912, {
                         {"a part that isn't missing", {{"gacha", "1"}, {"boatItem", "2"}}},
                         {"a piece that isn't missing", {{"gacha", "1"}, {"coupon", "1"}}},
                         {"a diamond", {{"gacha", "1"}, {"diamond", "1"}}},
                         {"a part for no cafe", {{"gacha", "1"}, {"foodStoreItem", "1"}}},
                     });
  // Both levels are 1 and part 1 is missing, so the claim holds and one of the 20 tickets goes.
  EXPECT_EQ(client.play(912, {{"gacha", "1"}, {"boatItem", "1"}}).result, 0);
  client.login(client.user());
  EXPECT_EQ(client.number("boatItem1"), 1);
  EXPECT_EQ(client.number("gacha"), 19);
}

TEST_F(LotteryServerTest, TenDrawsBringTheRareOnesOnce) {
  haveMachine(3, 1);
  // The two fields must agree: the list names dish 4 once and dish 0 twice, and the storage grows
  // by just that.
  const Values dishes{{"foodstuff", "0,0,4/0,0,0/0,0,0/"}, {"foodstuffStorageInfo", storage(1, 0, 2)}};
  const auto with = [](Values fields, const Values& more) {
    fields.insert(fields.end(), more.begin(), more.end());
    return fields;
  };
  // Most of these break a single rule. For the eleven things, 35000 gold at 5000 a draw is seven
  // draws, and three dishes and a diamond come on top.
  expectRefused(
      920,
      {
          {"two diamonds", {{"diamond", "2"}, {"gold", "8000"}}},
          {"two of the best side dishes",
           {{"gold", "8000"}, {"foodstuff", "0,0,4/0,0,5/"}, {"foodstuffStorageInfo", storage(1, 1, 0)}}},
          {"eleven things", with(dishes, {{"gold", "35000"}, {"diamond", "1"}})},
          {"side dishes that nobody named", {{"gold", "8000"}, {"foodstuffStorageInfo", storage(0, 0, 2)}}},
          {"side dishes that don't come", {{"gold", "8000"}, {"foodstuff", "0,0,0/0,0,0/"}}},
      });
  EXPECT_EQ(client.play(920, with(dishes, {{"gold", "25000"}, {"diamond", "1"}, {"cash", "5"}})).result, 0);
  client.login(client.user());
  EXPECT_EQ(client.number("gacha"), 10);
}

}  // namespace
