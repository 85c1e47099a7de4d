/*
 * Moves the server's clock forward and checks how treasures gather, how many have room and how
 * they are taken away, one by one or all together. A login follows each wait in the helper, and
 * the count and the timer are read after it. The requests that make one appear or collect it then
 * show what that time is worth.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"

namespace {

// At this level three may lie there.
class TreasureTest : public ServerTest {
 protected:
  TreasureTest() : client(player()) { change(client, {{"level", "10"}}); }

  // Treasures, and the seconds since the last one.
  std::pair<double, double> after(double seconds) {
    now = now + seconds;
    client.login(client.user());
    return {client.number("treasureCnt"), client.number("treasureTime")};
  }
  int appear() { return client.play(910, {}).result; }

  Client client;
};

TEST_F(TreasureTest, GrowWhileNobodyIsThere) {
  using Found = std::pair<double, double>;
  EXPECT_EQ(after(1700), Found(0, 1700));
  // 1700 + 2000 = 3700 seconds are two times 1800 and 100 over.
  EXPECT_EQ(after(2000), Found(2, 100));
  // The 100 left over and these 16300 make 9 * 1800 + 200: the count stops at three, the timer
  // keeps the 200.
  EXPECT_EQ(after(9 * 1800 + 100), Found(3, 200)) << "there is no room for more";
}

TEST_F(TreasureTest, TheTimerRunsOnWithoutRoom) {
  after(3 * 1800);
  // The timer stands at 600 afterwards, so collecting one makes room but the next still takes 1200
  // seconds.
  now = now + 5 * 1800 + 600;
  EXPECT_EQ(appear(), server::NOT_POSSIBLE);
  ASSERT_EQ(client.play(911, {{"exp", "5"}}).result, 0);
  EXPECT_EQ(appear(), server::NOT_POSSIBLE);
  now = now + 1200;
  EXPECT_EQ(appear(), 0);
  ASSERT_EQ(client.play(911, {{"exp", "5"}}).result, 0);
  EXPECT_EQ(appear(), server::NOT_POSSIBLE);
}

TEST_F(TreasureTest, ACleanerClearsAllOfThem) {
  after(3 * 1800);
  const auto clear = [&](const char* piles, const char* gold, const char* tickets) {
    return client.play(1911, {{"treasureCnt", piles}, {"gold", gold}, {"gacha", tickets}, {"exp", "15"}})
        .result;
  };
  EXPECT_EQ(clear("3", "1500", "0"), server::SERVER_ERROR) << "there is no cleaner";
  change(client, {{"decoInfo", cipher::base64_encode("<di h='8' v='8'><cl i='0'/><ov i='0'/></di>")}});
  EXPECT_EQ(clear("0", "0", "1"), server::SERVER_ERROR);
  EXPECT_EQ(clear("4", "2000", "0"), server::NOT_ENOUGH) << "only three lie there";
  EXPECT_EQ(clear("3", "1500", "1"), server::SERVER_ERROR) << "a ticket is in the place of gold";
  const auto [gold, tickets] = std::pair{client.number("gold"), client.number("gacha")};
  // A pile stands for 500 gold or one ticket: 2 * 500 and a ticket clear three.
  ASSERT_EQ(clear("3", "1000", "1"), 0);
  EXPECT_EQ(clear("3", "1000", "1"), server::NOT_ENOUGH);
  EXPECT_EQ(after(60).first, 0);
  EXPECT_EQ(client.number("gold"), gold + 1000);
  EXPECT_EQ(client.number("gacha"), tickets + 1);
  EXPECT_EQ(client.number("exp"), 15);
}

}  // namespace
