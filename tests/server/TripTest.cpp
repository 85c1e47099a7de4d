/*
 * Sends orders to the bike and collects what the bike and the drone earned, and checks that
 * neither pays early or twice. The fixture gives the player both vehicles and a stock of one dish.
 * Requests that must bring nothing come first, and then one that is accepted, so that a refusal
 * can be traced to the one thing that differs.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"

namespace {

// A player with a bike, a drone and 299 portions of ramen.
class TripServerTest : public ServerTest {
 protected:
  TripServerTest() : client(player()) {
    const auto sent = [](const char* text) { return cipher::base64_encode(text); };
    change(client, {{"upgradeInfo", sent("<upgradeInfo><upgrade><category>6</category><itemId>0</itemId>"
                                         "<upgradeLevel>1</upgradeLevel></upgrade><upgrade><category>9"
                                         "</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel>"
                                         "</upgrade></upgradeInfo>")},
                    {"foodInfo", sent("<fi></fi>")},
                    {"foodStorageInfo", sent("<fi><o c='0' i='0' q='299'/></fi>")}});
  }
  // Of two chefs, with so many portions of the second one's dish.
  static Client::Values order(const char* chef, const char* dish, const char* portions) {
    // The first chef's share stays at 36 portions of dish 0, so that a test varies the second
    // chef's part alone.
    return {{"bikeWhere", "3"},    {"bikeChefId1", "0"},  {"bikeFoodId1", "0"},      {"bikeFoodCnt1", "36"},
            {"bikeChefId2", chef}, {"bikeFoodId2", dish}, {"bikeFoodCnt2", portions}};
  }

  Client client;
};

TEST_F(TripServerTest, PaysOnlyWhoIsBack) {
  // The cast drops a fraction of a second, as the time is stored as the text of a whole number.
  const auto time = std::to_string(static_cast<std::int64_t>(now) + 100);
  change(client, {{"bikeTime", time}, {"bikeGold", "500"}, {"droneTime", time}, {"droneGold", "900"}});
  expectNothingFor(client, {{1056, "the bike is away", {}},
                            {14020, "the drone is away", {}},
                            {1040, "for less than is shown", {{"cash", "0"}}},
                            {1064, "another order meanwhile", order("1", "0", "36")}});
  const double gold = client.number("gold");
  // This reaches the stored time exactly, which already counts as being back. The two sums are 500
  // + 900 = 1400.
  now = now + 100;
  EXPECT_EQ(client.play(1056, {}).result, 0);
  EXPECT_EQ(client.play(14020, {}).result, 0);
  client.login(client.user());
  EXPECT_EQ(client.number("gold"), gold + 1400);
  expectNothingFor(client, {{1056, "a second time", {}}, {14020, "a second time", {}}});
}

TEST_F(TripServerTest, TakesNoOrderThatIsntDrawnAndNoBoxThatIsntFull) {
  expectNothingFor(client, {{1064, "a chef twice", order("0", "1", "36")},
                            {1064, "who isn't there", order("7", "0", "36")},
                            {1064, "a dish that isn't learned", order("1", "5", "36")},
                            {1064, "hardly any portions", order("1", "0", "1")},
                            {1064, "a feast", order("1", "0", "9000")},
                            {4043, "one is missing", {{"box", "0"}, {"foodCategory", "0"}, {"foodId", "0"}}},
                            {14019, "it is empty", {{"exp", "10"}}}});
  // The same order is refused in the test above, where the bike is still away; here nothing stands
  // in its way.
  EXPECT_EQ(client.play(1064, order("1", "0", "36")).result, 0);
  // Stock can't be the reason: even with 2 * 36 portions taken, 227 of the 299 are left, and this
  // order needs 75.
  expectNothingFor(client, {{1064, "it hangs there", order("1", "0", "39")}});
}

}  // namespace
