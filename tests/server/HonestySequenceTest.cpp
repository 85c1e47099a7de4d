/*
 * Plays requests that are acceptable one by one and checks that repeating or reordering them earns
 * nothing extra. Most tests set up a kitchen with change(), send the steps and then call claim(),
 * which asks for far more gold than can be due and returns what the server really paid. A fresh
 * login between two steps stands for a new game, and `now` is moved by hand where time matters.
 * The last but one test reads the decoration files instead and needs no requests.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/requests/Friendship.h"

// What a patient cheat does: each request could be an honest game's, but never so often, nor in that order.

namespace {

class HonestySequenceTest : public ServerTest {
 protected:
  static std::string text(const std::string& xml) { return cipher::base64_encode(xml); }
  std::int64_t has(const Client& who, const char* balance) { return std::stoll("0" + record(who)[balance]); }
  // What a report brings that claims as much as it can.
  std::int64_t claim(Client::Values report = {}) {
    // The report asks for 900,000,000 gold and must still be answered with 0: the server is
    // expected to cut the sum down, not to refuse. The difference in the balance is what it paid.
    const std::int64_t before = has(client, "gold");
    report.emplace_back("gold", "900000000");
    EXPECT_EQ(client.counted(1013, report).result, 0);
    return has(client, "gold") - before;
  }
  void befriend(const Client& one, const Client& other) {
    server::Store store(folder / "players.db");
    for (const auto& [from, to] : {std::pair(&one, &other), std::pair(&other, &one)})
      store.add(server::Deed{.kind = server::ASKED,
                             .from = from->user(),
                             .to = to->user(),
                             .at = static_cast<std::int64_t>(now)});
  }

  Client client = player();
};

TEST_F(HonestySequenceTest, TipsThatNobodyLeftAreSoonForgotten) {
  const auto sell = [&](const char* claimed) {
    // Puts 4200 portions on the table, which the report then shows empty. The 138,600 claimed are
    // 4200 * 33, so a round asks for the price of the dishes and for no tips.
    change(client, {{"foodInfo", text("<fi><o c='0' i='1' q='4200' f='1'/></fi>")}});
    return client.counted(1013, {{"gold", claimed}, {"foodInfo", text("<fi/>")}}).result;
  };
  for (int dish = 0; dish < 20; ++dish) ASSERT_EQ(sell("138600"), 0);
  // Twenty rounds have sold 84,000 portions whose tips were never asked for. Had they been saved
  // up, this claim would bring far more than 30,000.
  EXPECT_LE(claim(), 30'000) << "those who still eat may tip";
  ASSERT_EQ(sell("138600"), 0);
  client.login(client.user());
  EXPECT_EQ(claim(), 0) << "they have gone with the last game";
}

TEST_F(HonestySequenceTest, DishesThatAreThrownOutAreNotSold) {
  change(client, {{"foodStorageInfo", text("<fi><o c='0' i='1' q='4200'/></fi>")}});
  // The 4200 portions leave the storage through 6018 and not through a sale, so the next report
  // has no guests who could have paid.
  ASSERT_EQ(client.play(6018, {{"floor", "0"}, {"foodStorageInfo", text("<fi/>")}}).result, 0);
  EXPECT_EQ(claim(), 0);
}

TEST_F(HonestySequenceTest, ATestEndsWithItsGame) {
  const auto test = [&](bool signsInAgain) {
    EXPECT_EQ(client.play(1025, {{"floor", "0"}}).result, 0);
    // Each call begins a test of its own with 1025 and waits the same 200 seconds. The login in
    // between is the only difference, and it alone must make 1074 fail.
    now = now + 200;
    if (signsInAgain) client.login(client.user());
    return client.play(1074, {{"floor", "0"}, {"score", "0"}}).result;
  };
  EXPECT_NE(test(true), 0);
  EXPECT_EQ(test(false), 0);
}

// It lies on one recipe after the other, and on none when its guests pay.
TEST_F(HonestySequenceTest, ASideDishIsPaidWhereItLies) {
  const std::string stored = text("<si><o a='0' b='0' i='0' c='1'/></si>");
  const auto put = [&](const std::string& plate, const std::string& storage) {
    return client
        .play(4036, {{"floor", "0"},
                     {"chefId", "0"},
                     {"foodId", "0"},
                     {"foodDecoInfo", text(plate)},
                     {"foodstuffStorageInfo", storage}})
        .result;
  };
  const auto sellRamen = [&] {
    change(client, {{"foodInfo", text("<fi><o c='0' i='0' q='900' f='1'/></fi>")}});
    return claim({{"foodInfo", text("<fi/>")}});
  };
  // The yardstick is a sale of 900 portions with no side dish about. Later the side dish is laid
  // on the recipe and taken back into the storage, and the same sale must bring the same sum.
  const std::int64_t plain = sellRamen();
  change(client, {{"foodstuffStorageInfo", stored}});
  ASSERT_EQ(put("<f><o a='0' b='0' i='0'/></f>", text("<si/>")), 0);
  ASSERT_EQ(put("<f/>", stored), 0);
  client.login(client.user());
  EXPECT_EQ(sellRamen(), plain);
}

TEST_F(HonestySequenceTest, AccountsThatLiveForASecondCountForTheDay) {
  change(client,
         {{"maxFriend", "2"},
          {"socialCookingInfo",
           text("<socialCookingInfo><socialCooking><slotId>0</slotId><foodId>0</foodId><status>0</status>"
                "<touch>0</touch></socialCooking></socialCookingInfo>")}});
  int piles = 0;
  for (int one = 0; one < 6; ++one) {
    Client other = player("Puppet");
    change(other, {{"socialLevel", "3"}, {"cash", "9"}});
    befriend(client, other);
    const std::string id = std::to_string(client.user());
    // Even rounds tip by hand and odd ones send the helper, so that both ways run into the same
    // limit.
    const Client::Answer tip = one % 2 == 0
                                   ? other.play(3010, {{"type", "3"}, {"friendId", id}, {"gold", "500"}})
                                   : other.playXml(3027, "<friendList><friendInfo><friendId>" + id +
                                                             "</friendId></friendInfo></friendList>");
    EXPECT_EQ(tip.result, 0) << "the visitor has done nothing wrong";
    if (one % 2 == 0) {  // the helper has bought one, too
      other.plain(2029, {{"userId", std::to_string(other.user())}, {"friendId", id}});
      const std::int64_t before = has(other, "gold");
      const Client::Answer portion =
          other.play(3010, {{"type", "4"}, {"friendId", id}, {"foodId", "0"}, {"gold", "300"}});
      EXPECT_EQ(portion.result, 0) << portion.message;
      EXPECT_EQ(has(other, "gold"), before + 300) << "whoever comes later has it, too";
    }
    const Client::Values pile = {{"type", "2"}, {"friendId", std::to_string(other.user())}, {"gacha", "1"}};
    piles += client.play(3010, pile).result == 0 ? 1 : 0;
    ASSERT_EQ(other.play(11009, {}).result, 0);
    client.login(client.user());
  }
  // Six friends came, but with maxFriend at 2 only two count: two piles, 2 * 500 gold for the
  // cashier and two touches of the dish, although three visitors were paid for a portion.
  EXPECT_EQ(piles, 2);
  EXPECT_EQ(has(client, "cashierGold1"), 1000);
  EXPECT_NE(cipher::base64_decode(record(client)["socialCookingInfo"]).find("<touch>2<"), std::string::npos);
}

// Furniture is bought and sold again for the experience.
TEST_F(HonestySequenceTest, NoDecorationTeachesMoreThanItsPrice) {
  for (const auto& file : std::filesystem::directory_iterator(folder.path() / "info/deco")) {
    pugi::xml_document document;
    document.load_file(file.path().c_str());
    for (const pugi::xml_node piece : document.document_element().child("decoInfo")) {
      const int gold = piece.attribute("gold").as_int();
      // At most one point of experience for 100 gold: a piece for 670 may teach 6, as 600 <= 670,
      // but not 7. Pieces without a price in gold are let through.
      EXPECT_TRUE(gold == 0 || 100 * piece.attribute("exp").as_int() <= gold) << piece.child_value("name2");
    }
  }
}

// Its restaurant would be refused at each start.
TEST_F(HonestySequenceTest, NoDishIsReadyInThirtyThousandYears) {
  change(client, {{"cookingInfo", ""}, {"gold", "9000"}});
  ASSERT_EQ(client
                .play(6042, {{"chefId", "0"},
                             {"slotId", "0"},
                             {"foodCategory", "0"},
                             {"foodId", "0"},
                             {"endTime", "999999999999"},
                             {"gold", "300"},
                             {"qty", "30"}})
                .result,
            0);
  // The endTime lies some 31,700 years after 1970, and the request is accepted all the same. Three
  // minutes later the dish must be ready, so the server can't have kept to the time that it was
  // told.
  now = now + 180;
  EXPECT_EQ(client.play(6044, {{"floor", "0"}, {"chefId", "0"}, {"slotId", "0"}, {"foodId", "0"}}).result, 0);
}

}  // namespace
