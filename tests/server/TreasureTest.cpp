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
  EXPECT_EQ(after(2000), Found(2, 100));
  EXPECT_EQ(after(9 * 1800 + 100), Found(3, 200)) << "there is no room for more";
}

TEST_F(TreasureTest, TheTimerRunsOnWithoutRoom) {
  after(3 * 1800);
  now = now + 5 * 1800 + 600;
  EXPECT_EQ(appear(), server::NOT_POSSIBLE);
  ASSERT_EQ(client.play(911, {{"exp", "5"}}).result, 0);
  EXPECT_EQ(appear(), server::NOT_POSSIBLE);
  now = now + 1200;
  EXPECT_EQ(appear(), 0);
  ASSERT_EQ(client.play(911, {{"exp", "5"}}).result, 0);
  EXPECT_EQ(appear(), server::NOT_POSSIBLE);
}

}  // namespace
