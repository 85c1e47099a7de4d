/*
 * Donates dishes to the food bank and checks what the server refuses. The request tells what is
 * left in the storage, not what is given: the server has to compare it with the portions that it
 * has stored.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"

namespace {

// A repaired food bank of the second level, and 250 portions of ramen.
class FoodBankServerTest : public ServerTest {
 protected:
  FoodBankServerTest() : client(player()) {
    change(client, {{"foodBankLevel", "1"},
                    {"cash", "100"},
                    {"upgradeInfo",
                     cipher::base64_encode("<upgradeInfo><upgrade><category>15</category><itemId>0</itemId>"
                                           "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")},
                    {"foodInfo", cipher::base64_encode("<fi></fi>")},
                    {"foodStorageInfo", stored("250")}});
  }
  static std::string stored(const char* portions) {
    return cipher::base64_encode("<fi><o c='0' i='0' q='" + std::string(portions) + "'/></fi>");
  }
  // To that place, after which so many portions are left.
  static Client::Values gift(const char* place, const char* left) {
    return {{"index", place}, {"foodCategory", "0"}, {"foodId", "0"}, {"cash", "1"},
            {"floor", "0"},   {"point", "9000"},     {"exp", "9000"}, {"foodStorageInfo", stored(left)}};
  }

  Client client;
};

TEST_F(FoodBankServerTest, TakesWholeDonationsInTheirTime) {
  // From 250 to 150 are the hundred portions that the first place takes; 151 would be only 99
  // given. Refused attempts leave the record as it was, so all 250 are still there for the
  // donation that follows.
  expectNothingFor(client, {{933, "the dishes stay", gift("0", "250")},
                            {933, "one portion stays", gift("0", "151")},
                            {933, "as much as for the first place", gift("1", "150")},
                            {933, "a locked place", gift("2", "0")},
                            {934, "it waits for nothing", {{"index", "0"}, {"cash", "1"}}}});
  EXPECT_EQ(client.counted(933, gift("0", "150")).result, 0);
  EXPECT_EQ(record(client)["foodBankExp"], "3") << "a tenth of the price, whatever the game tells";
  expectNothingFor(client, {{933, "again at once", gift("0", "50")},
                            {934, "for less than is shown", {{"index", "0"}, {"cash", "1"}}}});
  // After an hour the same place takes another hundred, from 150 down to 50.
  now = now + 3600;
  EXPECT_EQ(client.counted(933, gift("0", "50")).result, 0);
  EXPECT_EQ(record(client)["foodBankCnt1"], "2");
}

}  // namespace
