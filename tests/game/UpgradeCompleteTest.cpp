#include "user/UpgradeComplete.h"

#include "engine/node/Label.h"
#include "tests/game/RequestFixture.h"
#include "user/UpgradeManager.h"

namespace {

class StairPopup : public UpgradeComplete {
 public:
  bool init() {
    QtLayer::init();
    setName("popup");
    addLayout(engine::readLayout("ccb/upgrade/finish.ccbi", bindings()));
    Init(UPGRADE_STAIR, 0, "repairing the stairs");
    return true;
  }
  void onUpgradeCompleted(bool ok) override { heard += ok ? '+' : '-'; }

  std::string heard;
};

class UpgradeCompleteTest : public RequestTest {
 protected:
  UpgradeCompleteTest() {
    player.cash = 1500;
    player.book = 1;
    openBareShop();
  }
  // The popup with a price on its button, and the question after one of the two has been pressed.
  std::string press(const char* button, int price) {
    popup = engine::create<StairPopup>();
    scene->addChild(popup);
    popup->drawCash(price);
    step();
    tap(button);
    step(5);
    const auto* question = find<engine::Label>("ttf");
    return question ? question->text() : "";
  }

  engine::Ref<StairPopup> popup;
};

TEST_F(UpgradeCompleteTest, ThePlayerPaysWhatTheQuestionSaid) {
  EXPECT_EQ(press("btnCash", 1200), "Finish repairing the stairs\nwith 1,200 Viroru?");
  popup->drawCash(1199);
  EXPECT_EQ(fields([&] { tap("btnConfirm"); }),
            "4042 signed: userId=7 sessionId=session1 category=20 itemId=0 cash=1200");
  EXPECT_EQ(popup->heard, "+");
}

// In the last second there is nothing left to pay, and the magic book stays.
TEST_F(UpgradeCompleteTest, APriceOfNothingTakesNothingElse) {
  press("btnCash", 0);
  EXPECT_EQ(fields([&] { tap("btnConfirm"); }),
            "4042 signed: userId=7 sessionId=session1 category=20 itemId=0");
}

TEST_F(UpgradeCompleteTest, AMagicBookPaysWhenThereIsOne) {
  EXPECT_EQ(press("btnBook", 1200), "Finish repairing the stairs\nwith a magic book?");
  EXPECT_EQ(fields([&] { tap("btnConfirm"); }),
            "4042 signed: userId=7 sessionId=session1 category=20 itemId=0 book=1");
  popup->removeFromParent();
  player.book = 0;
  EXPECT_EQ(press("btnBook", 1200), "");
}

TEST_F(UpgradeCompleteTest, NothingIsSentWithoutAYesOrTheMoney) {
  press("btnCash", 1200);
  tap("btnCancel");
  EXPECT_EQ(host.http().pending(), 0);
  popup->removeFromParent();
  EXPECT_EQ(press("btnCash", 2800), "You need 1,300 more viroru.");
}

}  // namespace
