/*
 * Buys gift cards with request 904, which comes twice for a purchase: begin() announces the
 * product and the number of cards shown and gets a transaction id, end() brings that id back with
 * a receipt and its signature. The server accepts the signature that equals its storeKey. The
 * tests compare the player's record before and after, since a refused or repeated receipt must
 * leave it as it was.
 */
#include "Fixture.h"
#include "server/Refusal.h"

// Gift cards for money. The test is the phone's store.

namespace {

class PurchaseTest : public ServerTest {
 protected:
  // The player is created before this body runs, on the server without this key. The key counts
  // from the next start, so the server is started again and the client is told the port anew.
  PurchaseTest() {
    stop();
    storeKey = "store's secret";
    start();
    client.setPort(port());
  }

  std::string begin(const char* product, const char* cards) {
    return client.play(904, {{"transaction_start", "1"}, {"itemCode", product}, {"giftCard", cards}})
        .body["transaction_id"];
  }
  // The body is put together by hand because the receipt and its signature follow the signed
  // fields as tags of their own.
  Client::Answer end(const std::string& purchase, const std::string& signature) {
    const Client::Values fields = {{"userId", std::to_string(client.user())},
                                   {"sessionId", client.session()},
                                   {"transaction_end", "1"},
                                   {"transaction_id", purchase}};
    return client.send(904, client.signedBody(fields, client.session()) + "<json>{}</json><signature>" +
                                signature + "</signature><orderId>1</orderId>");
  }

  Client client = player();
};

TEST_F(PurchaseTest, AReceiptIsPaidOnceWithWhatWasShown) {
  change(client, {{"vipExp", "350"}, {"giftCard", "1"}});
  EXPECT_EQ(begin("giftcard_10", "10"), "") << "the player has a VIP bonus";
  // Ten cards are bought and three come on top for the VIP level. The 13 is settled here: the
  // vipExp of 395 set before the payment doesn't alter it, and the record goes from 1 card to 14.
  const std::string purchase = begin("giftcard_10", "13");
  change(client, {{"vipExp", "395"}});
  const Client::Answer paid = end(purchase, storeKey);
  EXPECT_EQ(paid.result, 0) << paid.message;
  EXPECT_EQ(paid.body.at("giftCard"), "13");
  EXPECT_EQ(paid.body.at("point"), "10");

  const server::Player::Values before = record(client);
  EXPECT_EQ(before.at("giftCard"), "14");
  EXPECT_EQ(end(purchase, storeKey).result, server::ALREADY_PAID);
  EXPECT_EQ(record(client), before);

  // The new VIP level is news at one start.
  for (const char* news : {"1", "0"}) {
    client.login(client.user());
    // The 395 from before and the 10 points of this purchase; the second receipt added nothing.
    EXPECT_EQ(client.value("vipExp"), "405");
    EXPECT_EQ(client.value("vipLevelPopup"), news);
  }
}

TEST_F(PurchaseTest, OnlyAnEventDoublesThem) {
  const auto doubled = [this] {
    const Client::Values asked = {
        {"transaction_start", "1"}, {"itemCode", "giftcard_5"}, {"giftcard2x", "1"}, {"giftCard", "10"}};
    return client.play(904, asked).body["transaction_id"];
  };
  EXPECT_EQ(doubled(), "");
  replaceFile("events.xml", R"(<events><themes><eventInfo eventType="4"/><eventInfo/></themes></events>)");
  client.setPort(port());
  EXPECT_NE(doubled(), "");
  EXPECT_NE(begin("giftcard_5", "5"), "") << "who hasn't heard of it goes without";
  // A week later the event is over, and the same request is refused again.
  now = now + 7 * 86'400;
  EXPECT_EQ(doubled(), "");
}

TEST_F(PurchaseTest, NobodyGetsGiftCardsForNothing) {
  const std::string purchase = begin("giftcard_1", "1");
  const server::Player::Values before = record(client);
  EXPECT_EQ(end(purchase, "").result, server::NOT_POSSIBLE);
  EXPECT_EQ(end(purchase, "forged").result, server::NOT_POSSIBLE);
  // The signature is right here, so it's the unknown transaction id alone that has the receipt
  // refused.
  EXPECT_EQ(end("of another account", storeKey).result, server::NOT_POSSIBLE);
  // A machine without a store has no key that an empty signature could match.
  stop();
  storeKey = "";
  start();
  client.setPort(port());
  EXPECT_EQ(end(purchase, "").result, server::NOT_POSSIBLE);
  EXPECT_EQ(record(client), before);
}

}  // namespace
