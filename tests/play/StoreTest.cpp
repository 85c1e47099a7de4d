/*
 * Plays the buying of gift cards, with the test answering in place of the store. The game's call
 * to startTransaction fills purchase and its call to finishTransaction empties it, so a text left
 * there is a purchase the store still has to tell of. tellResult() sends that text back to the
 * game with a signature. openStore() has to come before buy(), since it defines both calls and
 * names the price that buy() expects.
 */
#include "Kelpmoor.h"
#include "bridge/JavaClass.h"
#include "engine/system/Java.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "tests/play/Fixture.h"
#include "tests/play/Regular.h"
#include "tests/server/Record.h"

namespace {

// The test is the phone's store, whose receipts the server knows by their signature.
class StoreTest : public PlayTest {
 protected:
  StoreTest() {
    // Tests send this same value as the signature of a receipt that is to be accepted.
    device["storeKey"] = "store's secret";
    restartServer({});
  }

  void openStore() {
    startGame();
    host->java().define(std::string(JAVA_PACKAGE) + "InAppPurchaseController", "startTransaction",
                        "(Ljava/lang/String;Ljava/lang/String;)V", [this](const engine::JavaArguments& in) {
                          purchase = std::get<std::string>(in.at(1));
                          return engine::JavaValue();
                        });
    host->java().define(std::string(JAVA_PACKAGE) + "InAppPurchaseController", "finishTransaction", "()V",
                        [this](const engine::JavaArguments&) {
                          purchase.clear();
                          return engine::JavaValue();
                        });
    play(
        R"(java InAppPurchaseController onCompleteProductInfo true "{\"products\": [{\"itemCode\": \"giftcard_5\", \"cost\": \"$0.49\"}]}")");
  }
  void buy() {
    play(R"(
      press btnGiftCard
      frames 5
      press btnBack
      expect "$0.49 will be charged"
      press btnConfirm
      frames 2
    )");
    EXPECT_NE(purchase, "");
  }
  // Sends purchase as it stands, so it must be called before the game has it cleared, or after a
  // test has put the text back.
  void tellResult(bool ok, const std::string& signature) {
    play("java InAppPurchaseController onCompleteTransaction " + std::string(ok ? "true" : "false") + " \"" +
         purchase + "\" \"{}\" \"" + signature + "\" \"1\" \"취소\" \"Canceled.\"");
  }

  std::string purchase;  // until the game has the store forget it
};

TEST_F(StoreTest, APurchaseIsPaidAlsoWhenTheGameEndedBeforehand) {
  openStore();
  playFile("new_player.play");
  const int cards = std::stoi(state("giftCard"));
  buy();
  tellResult(false, "");
  play("wait \"Canceled.\" 1\npress btnConfirm\npress btnClose\nframes 5");
  buy();
  tellResult(true, device["storeKey"]);
  play("wait \"You have received 5 gift cards.\" 1\npress btnConfirm\npress btnClose\nframes 5");
  EXPECT_EQ(purchase, "");
  EXPECT_EQ(state("giftCard"), std::to_string(cards + 5));

  // The store tells of an unpaid purchase at the next start, and goes on until it may forget it.
  buy();
  // A copy is needed because finishTransaction empties purchase in the first round.
  const std::string unpaid = purchase;
  for (const char* time : {"first", "again"}) {
    openStore();
    purchase = unpaid;
    tellResult(true, device["storeKey"]);
    play("wait btnGold 20\nframes 20");
    EXPECT_EQ(purchase, "") << time;
    // Both rounds expect cards + 10: the first pays the 5 open cards, the second tells of the same
    // purchase and must add none, yet still has it finished.
    EXPECT_EQ(state("giftCard"), std::to_string(cards + 10)) << time;
  }
  // Three were begun, one was canceled and one was told twice, which leaves 2.
  EXPECT_EQ(state("buyCnt"), "2");
}

// The menu has room for one offer: the new level's takes the place of the cheaper decoration.
TEST_F(StoreTest, ANewVipLevelIsAdvertisedAtOnce) {
  const auto isShown = [](const char* offer) { return statusBar()->find(offer)->isVisible(); };
  openStore();
  playFile("new_player.play");
  leave();
  now = becomeRegular(playersFile(), 30);
  // Leaves the next level to be reached by the single purchase below.
  changeRecord(playersFile(), 1, {{"vipExp", "97"}});
  openStore();
  play("wait btnGold 20\npress btnClose\nframes 20");
  EXPECT_TRUE(isShown("layerDiscount2"));
  buy();
  tellResult(true, device["storeKey"]);
  play("wait \"You have received 5 gift cards.\" 1");
  EXPECT_TRUE(isShown("layerVip2"));
  EXPECT_FALSE(isShown("layerDiscount2"));
}

// The store tells of the purchase again, so nothing is lost.
TEST_F(StoreTest, ABrokenAnswerIsToldAndThePlayerGoesOn) {
  openStore();
  playFile("new_player.play");
  restartServer({"foreign 904 x1"});
  // Pressed by hand because buy() expects a started purchase, and here the broken answer comes
  // before startTransaction is called.
  play("press btnGiftCard\nframes 5\npress btnBack\npress btnConfirm\nframes 2");
  play("wait \"There is an error in the data.\\nPlease try again.\" 1\npress btnConfirm\npress btnClose");
  EXPECT_EQ(purchase, "");
  buy();
  // The fault is set only after buy(), so that it meets the answer to the receipt and not the one
  // before the purchase.
  restartServer({"foreign 904 x1"});
  tellResult(true, device["storeKey"]);
  play("wait \"please contact support@localhost.\" 1\npress btnConfirm\npress btnClose\nframes 5");
  // The game hasn't finished the purchase, so the same receipt can be told again and then brings
  // the cards.
  EXPECT_NE(purchase, "");
  tellResult(true, device["storeKey"]);
  play("wait \"You have received 5 gift cards.\" 1");
}

TEST_F(StoreTest, AReceiptThatTheServerDoesntKnowBringsNothing) {
  openStore();
  playFile("new_player.play");
  const std::string cards = state("giftCard");
  buy();
  tellResult(true, "forged");
  play("wait \"The store's receipt isn't valid.\" 1\npress btnConfirm\nwait btnGold 20\nframes 20");
  // A refused receipt stays unfinished, and the cards are counted only back in the restaurant.
  EXPECT_NE(purchase, "");
  EXPECT_EQ(state("giftCard"), cards);
}

}  // namespace
