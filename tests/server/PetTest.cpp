/*
 * Checks what pets and strays bring, when they may bring it, and what it costs to shorten the
 * wait. The game itself names the gift it has drawn, so the tests send likely and unlikely ones
 * and move the clock between them. Pets at home use 1087 for a gift, 1043 for food and 1042 for a
 * name; the stray outside uses 915 and 1016. Refused requests must leave the record as it was, and
 * the waiting time with it.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"

namespace {

constexpr double GIFT_TIME = 23 * 3600;

// A puppy lives in the layout that is on the map, a cat in another one, and no rabbit anywhere.
class PetTest : public ServerTest {
 protected:
  PetTest() : client(player()) {
    // Both layouts are made from the one the new player has, since the arguments are built before
    // anything is changed.
    change(client, {{"storageCnt", "1"},
                    {"decoInfo", withHouse("0")},
                    {"layout2.decoInfo", withHouse("1")},
                    {"cash", "500"},
                    {"level", "20"}});
    client.login(client.user());
  }
  std::string withHouse(const std::string& pet) const {
    std::string layout = client.state("decoInfo");
    // The house goes in front of the last closing tag, so the layout stays well formed.
    return cipher::base64_encode(layout.insert(layout.rfind("</di>"), "<ph i='" + pet + "' h='0' v='0'/>"));
  }

  // The experience asked for is far too much on purpose: the server counts its own, as the sum in
  // the first test shows.
  int touch(const char* pet, const char* gift = "cash", const char* count = "1") {
    return client.play(1087, {{"petId", pet}, {"exp", "9000"}, {gift, count}}).result;
  }
  double value(const std::string& name) {
    client.login(client.user());
    return client.number(name);
  }
  std::string pets() {
    client.login(client.user());
    return client.state("petInfo");
  }

  Client client;
};

TEST_F(PetTest, GiveOneGiftADayAndGrow) {
  const double cash = client.number("cash");
  EXPECT_EQ(touch("0"), 0);
  const auto afterFirst = record(client);
  now = now + GIFT_TIME - 120;
  EXPECT_EQ(touch("0"), server::NOT_POSSIBLE);
  EXPECT_EQ(record(client), afterFirst) << "a second one on the same day";

  now = now + 100;  // the game's clock may run ahead
  // Twenty seconds short of the 23 hours, which is still accepted.
  EXPECT_EQ(touch("0"), 0);
  EXPECT_EQ(touch("1"), 0);
  EXPECT_EQ(value("cash"), cash + 3);
  // Fifty for each gift, and twenty, doubled, for the level that came with the second one.
  EXPECT_EQ(client.number("exp"), 3 * 50 + 40);

  now = now + GIFT_TIME;
  // The refused gift doesn't use up the day, so the right one can follow at once.
  EXPECT_EQ(touch("0", "gold", "500"), server::SERVER_ERROR) << "as if it hadn't grown";
  EXPECT_EQ(touch("0", "gold", "600"), 0);
}

TEST_F(PetTest, GiveOnlyWhatCanBeDrawn) {
  const auto before = record(client);
  EXPECT_EQ(touch("2"), server::SERVER_ERROR) << "there is no rabbit";
  EXPECT_EQ(touch("0", "cash", "2"), server::SERVER_ERROR);
  EXPECT_EQ(touch("0", "coupon", "9"), server::SERVER_ERROR) << "of a chef who isn't there";
  EXPECT_EQ(client.play(1087, {{"petId", "0"}, {"cash", "1"}, {"diamond", "1"}}).result,
            server::SERVER_ERROR);
  // One comparison for all of them: none may have left anything behind, not even a started wait.
  EXPECT_EQ(record(client), before);
}

TEST_F(PetTest, FoodCostsLessTheLongerOneWaits) {
  const auto feed = [this](const char* cash) {
    return client.play(1043, {{"petId", "0"}, {"cash", cash}}).result;
  };
  EXPECT_EQ(feed("1"), server::NOT_POSSIBLE) << "it has its first gift";
  ASSERT_EQ(touch("0"), 0);
  // With 3000 seconds left the food costs 10, which comes to one for 300 seconds; 9 is too little.
  now = now + GIFT_TIME - 3000;
  EXPECT_EQ(feed("9"), server::NOT_POSSIBLE);
  const double cash = value("cash");
  ASSERT_EQ(feed("10"), 0);
  EXPECT_EQ(value("cash"), cash - 10);
  // Once fed, the pet gives its next gift without any wait.
  EXPECT_EQ(touch("0"), 0);
}

// Each record tells the game how often the pet was stroked, also when only its name is known.
TEST_F(PetTest, KeepTheirNames) {
  ASSERT_EQ(client.play(1042, {{"petId", "1"}, {"petName", "<Mio> & Co"}}).result, 0);
  EXPECT_EQ(pets(),
            "<petInfo><pet><petId>1</petId><touchCnt>0</touchCnt>"
            "<petName>&lt;Mio&gt; &amp; Co</petName></pet></petInfo>");
  EXPECT_NE(client.play(1042, {{"petId", "1"}, {"petName", std::string(1000, 'o')}}).result, 0)
      << "visitors read it, too";
  EXPECT_EQ(client.play(1042, {{"petId", "1"}, {"petName", ""}}).result, 0) << "the usual one again";
}

TEST_F(PetTest, AStrayComesTenMinutesAfterTheLastOne) {
  const auto feed = [this](const char* kind, const char* next, const char* gold) {
    // The first id is the stray being fed, the second the one that the game says comes next.
    return client.play(915, {{"petId", kind}, {"nextPetId", next}, {"gold", gold}, {"exp", "900"}});
  };
  const auto before = record(client);
  now = now + 500;
  EXPECT_EQ(feed("2", "1", "700").result, server::NOT_POSSIBLE);
  // Now 600 seconds have passed since the player began, and the refusals below are about the gift
  // or the kind, not the time.
  now = now + 100;
  EXPECT_EQ(feed("2", "1", "750").result, server::SERVER_ERROR);
  EXPECT_EQ(feed("3", "1", "700").result, server::SERVER_ERROR);
  EXPECT_EQ(record(client), before);

  const double gold = client.number("gold");
  // The answer confirms the next stray, and a new wait of 600 seconds begins.
  EXPECT_EQ(feed("2", "1", "700").body.at("petId"), "1");
  now = now + 200;
  EXPECT_EQ(value("gold"), gold + 700);
  EXPECT_EQ(client.number("petTime"), 200);
  EXPECT_EQ(client.number("petId"), 1);

  const auto call = [this](const char* cash) { return client.play(1016, {{"cash", cash}}).result; };
  EXPECT_EQ(call("5"), server::NOT_POSSIBLE) << "seven minutes are left";
  // Of the 600 seconds 400 are left, six minutes and a part, so seven are paid.
  EXPECT_EQ(call("7"), 0);
  EXPECT_EQ(value("petTime"), 600);
  now = now + 100;
  EXPECT_EQ(call("1"), server::NOT_POSSIBLE) << "it is there";
  // The feeding above named kind 1 as the next, so a claim for kind 2 no longer fits.
  EXPECT_EQ(feed("2", "0", "500").result, server::SERVER_ERROR) << "a cat has come";
  EXPECT_EQ(feed("1", "0", "500").result, 0);
}

}  // namespace
