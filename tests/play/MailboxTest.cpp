/*
 * Checks that presents from the mailbox are handed out once and are still there after a new start,
 * even if the server's answer to a claim is lost. The constructor makes a new player; the tests
 * then either take the presents that player has or write their own into presentInfo and let
 * comeBack read them.
 */
#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "deco/ItemInfo.h"
#include "shop/MyShop.h"
#include "shop/StorageManager.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"
#include "whale/Whale.h"

namespace {

class MailboxPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  // GetParam works here already, as GoogleTest sets the parameter before it constructs the
  // fixture.
  MailboxPlayTest() {
    startGame(GetParam());
    playFile("new_player.play");
  }
  void comeBack() {
    startGame(GetParam());
    play("wait btnGold 20\nframes 20");
  }
  static int waiting() { return player().newCnt.present; }
};

TEST_P(MailboxPlayTest, ItsPresentsAreClaimedOnce) {
  EXPECT_EQ(waiting(), 2);
  playFile("mailbox.play");
  comeBack();
  play("expect-state gold 75000\nexpect-state attendance 1\nexpect-not sprFrame");
  EXPECT_EQ(waiting(), 0);

  // A day later attendance rises from 1 to 2, and one new present waits.
  now = host->clock().now() + 86'400;
  startGame(GetParam());
  play("wait btnConfirm 20\npress btnConfirm");
  closeCalendar();
  play("expect-state attendance 2");
  EXPECT_EQ(waiting(), 1);
}

TEST_P(MailboxPlayTest, AWhaleAndDecorationAreThereAtOnceAndStay) {
  // The first present is a whale, the second three pieces of item 1, which the test counts as
  // chairs.
  constexpr const char* presents =
      "<presentList><present><presentId>7</presentId><whale>2</whale></present><present><presentId>8</"
      "presentId>"
      "<decoId>1</decoId><itemId>1</itemId><itemGrade>0</itemGrade><itemCnt>3</itemCnt></present></"
      "presentList>";
  changeRecord(playersFile(), player().userId, {{"presentInfo", cipher::base64_encode(presents)}});
  comeBack();
  const int chairs = m_kelpmoor->storageManager->getCnt(CHAIR, 1);
  play("press btnNews\nframes 10\npress btnMailbox\nframes 10\npress btnGet#1\nframes 100");
  play("press btnGet#2\nframes 10\npress btnConfirm\nframes 100");
  // The first round looks at the running game, the second at what a new start brings from the
  // server.
  for (int start = 0; start < 2; ++start) {
    EXPECT_TRUE(Whale::of(m_kelpmoor->myShop, rules::MOMMY_WHALE));
    EXPECT_EQ(m_kelpmoor->storageManager->getCnt(CHAIR, 1), chairs + 3);
    play("expect-state cookingMasterCoupon 30");
    comeBack();
  }
}

TEST_P(MailboxPlayTest, DecorationOutlivesALostAnswer) {
  constexpr const char* presents =
      "<presentList><present><presentId>8</presentId><decoId>1</decoId><itemId>1</itemId><itemGrade>0</"
      "itemGrade><itemCnt>3</itemCnt></present></presentList>";
  changeRecord(playersFile(), player().userId, {{"presentInfo", cipher::base64_encode(presents)}});
  comeBack();
  const int chairs = m_kelpmoor->storageManager->getCnt(CHAIR, 1);
  // One answer is cut, and after btnConfirm the game comes back through its start.
  restartServer({"cut 907 x1"});
  play("press btnNews\nframes 10\npress btnMailbox\nframes 10\npress btnGet#1\nframes 10");
  play("press btnConfirm\nframes 40\nwait btnGold 20\nframes 20");
  // Exactly three more: two would mean a loss, and six that the present was given twice.
  EXPECT_EQ(m_kelpmoor->storageManager->getCnt(CHAIR, 1), chairs + 3);
}

INSTANTIATE_TEST_SUITE_P(Languages, MailboxPlayTest, testing::Values("en", "ko"));

}  // namespace
