/*
 * Puts a player into a chosen state, sends one request that this state doesn't allow, and checks
 * that it is refused and the record is unchanged. The cases are a table, each with its request and
 * the values that make it wrong. A second test measures what a whale adds to the restaurant's
 * reputation, by the difference to a player without one.
 */
#include "Classes/cipher/Base64.h"
#include "Classes/rules/Whales.h"
#include "Fixture.h"

// Correctly signed requests, for what a whale wouldn't do or sell. Each leaves the player as before.

namespace {

// Still fits an int of 32 bits, which ends at 2,147,483,647. The times below mean what they say as
// long as the server's clock stands here.
constexpr int NOW = 1'800'000'000;
constexpr int AN_HOUR_AGO = NOW - 3600;
// 100,000 seconds are more than a day of 86,400, so neither the hour between meals nor the day
// between gifts is the reason for a refusal.
constexpr int LONG_AGO = NOW - 100'000;

// One whale as the record holds it, with room for 30 touches; the second number says how many of
// them are used and the third when the last one was.
std::string whale(int kind, int touches, int last) {
  return cipher::base64_encode("<whaleInfo><whale><whaleId>" + std::to_string(kind) + "</whaleId><touchCnt>" +
                               std::to_string(touches) +
                               "</touchCnt><maxTouchCnt>30</maxTouchCnt><touchTime>" + std::to_string(last) +
                               "</touchTime><chefId>0</chefId><foodId>0</foodId><foodCnt>15</foodCnt></whale>"
                               "</whaleInfo>");
}

struct Lie {
  const char* what;
  int opcode;
  Client::Values fields;
  std::map<std::string, std::string> player;  // who tells it
};

class WhaleServerTest : public ServerTest {
 protected:
  WhaleServerTest() : client(player()), other(player("Jun")) {}

  Client client, other;
};

TEST_F(WhaleServerTest, NobodyHasAWhaleOrItsGiftsForNothing) {
  const Client::Values ramen{
      {"whaleId", "0"}, {"chefId", "0"}, {"foodId", "0"}, {"foodCnt", "15"}, {"exp", "100"}};
  const std::string hungry = whale(rules::BABY_WHALE, 0, LONG_AGO);
  const std::string fed = whale(rules::BABY_WHALE, 1, AN_HOUR_AGO);
  const std::string crystal = "3500";
  // Each player lacks just what the case is about. The second baby, for instance, comes with
  // enough score and cash, so that the whale already there is what stands against it.
  const Lie lies[] = {
      {"an order before its hour", 923, ramen, {{"whaleInfo", fed}}},
      {"another order before its hour", 924, ramen, {{"whaleInfo", fed}}},
      {"food without its price", 1081, {{"whaleId", "0"}, {"cash", "1"}}, {{"whaleInfo", fed}}},
      {"food for one that is hungry", 1081, {{"whaleId", "0"}, {"cash", "1"}}, {{"whaleInfo", hungry}}},
      {"a second gift on one day",
       926,
       {{"whaleId", "1"}, {"diamond", "1"}},
       {{"whaleInfo", whale(rules::DADDY_WHALE, 1, AN_HOUR_AGO)}}},
      {"a gift that wasn't paid for",
       926,
       {{"whaleId", "1"}, {"diamond", "1"}},
       {{"whaleInfo", whale(rules::DADDY_WHALE, 30, LONG_AGO)}}},
      {"a gift of the baby", 926, {{"whaleId", "0"}}, {{"whaleInfo", hungry}}},
      {"a second baby", 922, ramen, {{"whaleInfo", hungry}, {"bestScore", crystal}}},
      {"a baby before the crystal grade", 922, ramen, {{"bestScore", "2919"}}},
      {"a baby without viroru", 922, ramen, {{"bestScore", crystal}, {"cash", "299"}}},
      {"a parent without gift cards", 927, {{"whaleId", "2"}, {"giftCard", "0"}}, {{"giftCard", "19"}}},
      {"a baby as a present", 932, {{"whaleId", "0"}, {"friendId", std::to_string(other.user())}}, {}},
  };
  for (const Lie& lie : lies) {
    // Starts each case from the same plenty and without a whale, as the values of the case before
    // would otherwise remain. The player's own values come after it and win.
    change(client, {{"whaleInfo", ""}, {"bestScore", "0"}, {"cash", "9000"}, {"giftCard", "90"}});
    change(client, lie.player);
    const server::Player::Values before = record(client);
    // This one request goes out as a counted one, the others as plain play.
    const bool isCounted = lie.opcode == 923;
    EXPECT_NE(
        (isCounted ? client.counted(lie.opcode, lie.fields) : client.play(lie.opcode, lie.fields)).result, 0)
        << lie.what;
    EXPECT_EQ(record(client), before) << lie.what;
  }
}

TEST_F(WhaleServerTest, TheBabyMakesTheRestaurantKnownAsItGrows) {
  // Taken before there is a whale, so that the differences below leave out what the restaurant has
  // of its own.
  const double without = client.number("specialPoint");
  const auto reputation = [&](int kind, int meals) {
    change(client, {{"whaleInfo", whale(kind, meals, LONG_AGO)}});
    client.login(client.user());
    return client.number("specialPoint") - without;
  };
  EXPECT_EQ(reputation(rules::BABY_WHALE, 0), 60);
  EXPECT_EQ(reputation(rules::BABY_WHALE, 5), 150);
  // Five meals give the baby's restaurant 150, but the mother's none: meals alone don't count.
  EXPECT_EQ(reputation(rules::MOMMY_WHALE, 5), 0);
}

}  // namespace
