/*
 * Follows one dish on the truck from its sale to the bonus for selling out, and the parts that the
 * truck can take. The fixture writes the state of the dish straight into the player's record, and
 * the tests send requests and compare that record afterwards. The server goes by the portions it
 * has counted itself, so a repeated or exaggerated report must not pay more.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"

namespace {

using Values = Client::Values;

// A truck of the second level sells a dish of twenty portions, of which eight are gone.
class TruckServerTest : public ServerTest {
 protected:
  TruckServerTest() : client(player()) {
    change(client, {{"cash", "100"},
                    {"upgradeInfo",
                     cipher::base64_encode("<upgradeInfo><upgrade><category>7</category><itemId>0</itemId>"
                                           "<upgradeLevel>2</upgradeLevel></upgrade></upgradeInfo>")}});
    sell(8);
  }
  // Writes the whole dish anew, with this many of its twenty portions gone. A call in the middle
  // of a test therefore replaces whatever the requests before it did to the dish.
  void sell(int portions) {
    change(client,
           {{"truckCookingInfo",
             cipher::base64_encode("<truckCookingInfo><truckCooking><slotId>0</slotId><foodId>0</foodId>"
                                   "<price>900</price><qty>20</qty><status>0</status><touch>" +
                                   std::to_string(portions) +
                                   "</touch><endTime>1</endTime></truckCooking></truckCookingInfo>")}});
  }
  // Reads the server's record and not what the client was last told, so no login is needed between
  // two looks.
  double gold() { return std::stod(record(client)["gold"]); }

  Client client;
};

TEST_F(TruckServerTest, GivesOneBonusForADishThatIsSoldOut) {
  // Eight of twenty are gone, so twelve are left: the claim of 19 doesn't help, and 13 can't be
  // bought.
  expectNothingFor(
      client,
      {
          {6056, "twelve portions are left", {{"foodTruckTouch", "19"}, {"cash", "1"}}},
          {6060, "more than are left", {{"slotId", "0"}, {"foodId", "0"}, {"cash", "13"}}},
          {6060, "none", {{"slotId", "0"}, {"foodId", "0"}, {"cash", "0"}}},
          {6052, "gold for a finished dish", {{"slotId", "0"}, {"foodId", "0"}, {"gold", "900"}}},
          {6051,
           "the place is taken",
           {{"slotId", "1"}, {"foodId", "0"}, {"gold", "900"}, {"qty", "20"}, {"endTime", "1900000000"}}},
      });
  sell(20);
  expectNothingFor(client, {
                               {6056, "more than can be drawn", {{"cash", "2"}}},
                               {6056, "two things", {{"cash", "1"}, {"truckItem", "1"}}},
                           });
  EXPECT_EQ(client.counted(6056, {{"truckItem", "3"}}).result, 0);
  EXPECT_EQ(record(client)["truckItem3"], "1");
  // The whole dish is counted, all twenty portions, once its bonus is taken.
  EXPECT_EQ(record(client)["done.truckCookingCnt"], "20");
  expectNothingFor(client, {{6056, "a second bonus", {{"cash", "1"}}}});
}

TEST_F(TruckServerTest, PaysForEachPortionOnce) {
  const double before = gold();
  // Five more; then the same report again, and one that asks for more than the portions bring.
  for (const auto& [sold, earned, paid] :
       {std::tuple("13", "750", 750), {"13", "750", 750}, {"14", "90000", 900}}) {
    EXPECT_EQ(
        client.counted(1013, {{"foodTruckTouch", sold}, {"goldTruck", earned}, {"gold", earned}}).result, 0);
    EXPECT_EQ(gold(), before + paid) << sold;
  }
  // The player has seen one more go, and buys the last five.
  EXPECT_EQ(client.play(6060, {{"slotId", "0"}, {"foodId", "0"}, {"cash", "5"}}).result, 0);
  // Five portions at 150 are 750. The server now counts 14 + 5 = 19 and not 20, as it hasn't heard
  // of the one the player saw go.
  EXPECT_EQ(gold(), before + 900 + 750);
  // The late report still pays for the one that was missing. All twelve portions that were left
  // have now brought 12 * 150 = 1800.
  EXPECT_EQ(client.counted(1013, {{"foodTruckTouch", "20"}, {"goldTruck", "150"}, {"gold", "150"}}).result,
            0);
  EXPECT_EQ(gold(), before + 900 + 750 + 150);
  // The sold-out dish can also be cleared without choosing a bonus.
  EXPECT_EQ(client.counted(6056, {}).result, 0);
}

TEST_F(TruckServerTest, SellsNoMorePartsThanItsLevelsTake) {
  // 4, 5, 5 and 6 of each kind.
  change(client, {{"truckItem1", "18"}, {"cash", "1000"}, {"scroll", "5"}});
  // The levels take 4 + 5 + 5 + 6 = 20 of a kind, and 18 + 3 would be 21.
  expectNothingFor(client, {{6058, "three of the first kind", {{"item1", "3"}}}});
  EXPECT_EQ(client.play(6058, {{"item1", "1"}, {"item2", "2"}}).result, 0);
  // The kinds count from 0 in this request and from 1 in the record: itemId 0 raises truckItem1,
  // here from 19 to 20.
  EXPECT_EQ(client.play(6059, {{"itemId", "0"}, {"scroll", "1"}}).result, 0);
  EXPECT_EQ(record(client)["truckItem1"], "20");
  EXPECT_EQ(record(client)["cash"], "910");
  expectNothingFor(client, {{6059, "one more", {{"itemId", "0"}, {"scroll", "0"}}},
                            {911, "one more", {{"truckItem", "1"}, {"exp", "5"}}}});
}

}  // namespace
