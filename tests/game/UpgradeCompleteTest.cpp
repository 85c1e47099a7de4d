/*
 * Drives the popup that sells an upgrade and the finishing of its waiting time, from button
 * through question to server request and answer. Repaired is a minimal upgradable thing that notes
 * in a string when its level is reached, and StairPopup shows it. The fixture opens the popup with
 * a chosen time left, presses a button, confirms, and compares the request sent with the player's
 * money. Tests move the clock by hand, and hold or refuse answers to see what happens between
 * request and reply.
 */
#include "user/UpgradeComplete.h"

#include "engine/node/Label.h"
#include "rules/Upgrades.h"
#include "shop/CatalogueRecords.h"
#include "tests/game/RequestFixture.h"

namespace {

constexpr int HOUR = 3600;

class Repaired : public engine::Object, public Upgradable {
 public:
  explicit Repaired(std::string& heard) : m_heard(heard) {}
  UpgradeItem getUpgradeItem() const override { return {category, 0}; }
  // Level 1 is the one level on offer; nullptr for others says there is nothing to buy.
  const UpgradeInfo* getLevelInfo(int level) const override { return level == 1 ? &m_repair : nullptr; }
  std::string getUpgradeName() const override { return "repairing the stairs"; }
  // The base class still does the real work; the note tells the tests that the level was reached
  // and with which delay: 20 after a purchase, 0 after the time ran out.
  void setUpgrade(int delay) override {
    Upgradable::setUpgrade(delay);
    m_heard += "reached after " + std::to_string(delay) + " ";
  }

  int category = rules::UPGRADE_STAIR;

 private:
  std::string& m_heard;
  // The upgrade time is in minutes: 60 becomes an end time one hour, 3600 seconds, ahead.
  UpgradeInfo m_repair{.gold = 500, .upgradeTime = 60};
};

class StairPopup : public UpgradeComplete {
 public:
  bool init(Repaired* stair) { return read("ccb/upgrade/finish.ccbi", stair); }
  void goldClicked() override { thing()->startUpgrade("Repair the stairs?", SaveReason::STAIR); }
};

class UpgradeCompleteTest : public RequestTest {
 protected:
  UpgradeCompleteTest() {
    player.cash = 1500;
    player.book = 1;
    player.gold = 600;
    openBareShop();
  }

  std::int64_t now() const { return static_cast<std::int64_t>(user.getServerTimeSecs()); }
  void pass(double seconds) { host.clock().set(host.clock().now() + seconds); }
  // A frame of the restaurant.
  void tick() {
    // The stair may have been dropped by the test, while the popups still need their turn.
    if (stair) stair->processUpgrade({});
    game->processPopups();
    step();
  }

  // A negative value means that no upgrade is running, so the popup offers the purchase; 0 still
  // counts as running, with its time just used up.
  void openPopupOf(int secondsLeft) {
    stair = engine::make<Repaired>(heard);
    stair->upgrading = secondsLeft >= 0;
    stair->upgradeEndTime = secondsLeft >= 0 ? now() + secondsLeft : 0;
    popup = openPopup<StairPopup>(stair);
    step(5);
  }
  // The question after a button has been pressed.
  std::string press(const char* button) {
    tap(button);
    step(5);
    const auto* question = find<engine::Label>("ttf");
    // Without a label there is no question, and the empty string lets a test expect that.
    return question ? question->text() : "";
  }
  // Up to the prices used here, one Viroru buys 300 seconds, so a price of 12 opens the popup with
  // 3600 seconds left.
  std::string press(const char* button, int price) {
    openPopupOf(price * 300);
    return press(button);
  }

  // Declared before the stair, which keeps a reference to it: members are destroyed in reverse
  // order, so the string outlives the fixture's hold on the stair.
  std::string heard;
  engine::Ref<Repaired> stair;
  // Weak, so that the test doesn't keep a closed popup alive and can ask whether it is gone.
  engine::Weak<StairPopup> popup;
};

TEST_F(UpgradeCompleteTest, ThePlayerPaysWhatTheQuestionSaid) {
  EXPECT_EQ(press("btnCash", 1200), "Finish repairing the stairs\nwith 1,200 Viroru?");
  // An hour less to wait would make the price 1,188, but the player agreed to 1,200 and pays
  // exactly that: 1500 - 1200 leaves 300.
  pass(HOUR);
  tick();
  EXPECT_EQ(fields([&] { tap("btnConfirm"); }),
            "4042 signed: userId=7 sessionId=session1 category=20 itemId=0 cash=1200");
  EXPECT_EQ(heard, "reached after 20 ");
  EXPECT_EQ(player.cash, 300);
  tick();
  EXPECT_FALSE(find("stairPopup"));
}

TEST_F(UpgradeCompleteTest, TheLastSecondCostsAViroru) {
  EXPECT_EQ(press("btnCash", 0), "Finish repairing the stairs\nwith 1 Viroru?");
  EXPECT_EQ(fields([&] { tap("btnConfirm"); }),
            "4042 signed: userId=7 sessionId=session1 category=20 itemId=0 cash=1");
}

TEST_F(UpgradeCompleteTest, AMagicBookPaysWhenThereIsOne) {
  EXPECT_EQ(press("btnBook", 1200), "Finish repairing the stairs\nwith a magic book?");
  EXPECT_EQ(fields([&] { tap("btnConfirm"); }),
            "4042 signed: userId=7 sessionId=session1 category=20 itemId=0 book=1");
  EXPECT_EQ(player.book, 0);
  popup->close();
  // The only book is spent, so the button now leads to no question.
  EXPECT_EQ(press("btnBook", 1200), "");
}

TEST_F(UpgradeCompleteTest, NothingIsSentWithoutAYesOrTheMoney) {
  press("btnCash", 1200);
  tap("btnCancel");
  EXPECT_EQ(host.http().pending(), 0);
  popup->close();
  // 2,800 is asked and 1,500 is there, so 1,300 are lacking.
  EXPECT_EQ(press("btnCash", 2800), "You need 1,300 more viroru.\nDo you want to buy it?");
}

TEST_F(UpgradeCompleteTest, TheSamePopupSellsTheUpgradeAndThenItsTime) {
  // Beyond 2,147,483,647, the largest 32-bit second count, so an end time squeezed into an int
  // would fail here.
  constexpr double after2038 = 5e9;
  host.clock().set(after2038);
  openPopupOf(-1);
  EXPECT_TRUE(find("layerGold") && !find("layerFinish"));
  EXPECT_EQ(press("btnGold"), "Repair the stairs?");
  // The first 13 characters are the request's number and "signed:"; the other fields don't matter
  // here.
  EXPECT_EQ(fields([&] { tap("btnConfirm"); }).substr(0, 13), "14017 signed:");
  EXPECT_EQ(player.gold, 100);
  EXPECT_EQ(stair->upgradeEndTime, now() + HOUR);
  tick();
  EXPECT_TRUE(find("layerFinish") && !find("layerGold"));
  // One second is left, and even that costs the minimum of 1.
  pass(HOUR - 1);
  tick();
  EXPECT_EQ(press("btnCash"), "Finish repairing the stairs\nwith 1 Viroru?");
}

TEST_F(UpgradeCompleteTest, SomeLevelsTakeNoTime) {
  openPopupOf(-1);
  // The item is asked for its category anew at each call, so changing it after the popup has
  // opened still reaches the request.
  stair->category = rules::UPGRADE_BIKE;
  press("btnGold");
  EXPECT_EQ(fields([&] { tap("btnConfirm"); }).substr(0, 13), "14009 signed:");
  EXPECT_EQ(heard, "reached after 20 ");
  tick();
  EXPECT_FALSE(popup && popup->parent());
}

TEST_F(UpgradeCompleteTest, WhenTheTimeIsUpNobodyIsAskedToPayForIt) {
  press("btnCash", 12);
  pass(HOUR);
  // The tick finds the time used up and sends the finish without a cash field; both the open
  // question and the popup go away.
  EXPECT_EQ(fields([&] { tick(); }), "4042 signed: userId=7 sessionId=session1 category=20 itemId=0");
  EXPECT_FALSE(find("btnConfirm") || find("stairPopup"));
  EXPECT_EQ(heard, "reached after 0 ");
  EXPECT_EQ(player.cash, 1500);
}

TEST_F(UpgradeCompleteTest, WhileAPaidFinishIsOnItsWayTheTimeMayRunOut) {
  press("btnCash", 12);
  holdAnswers();
  EXPECT_EQ(fields([&] {
              tap("btnConfirm");
              pass(HOUR);
              tick();
              // While the answer is held back, the running out of the time must neither end the
              // upgrade nor send a second request.
              EXPECT_TRUE(stair->upgrading);
            }),
            "4042 signed: userId=7 sessionId=session1 category=20 itemId=0 cash=12");
  tick();
  settle();
  EXPECT_EQ(heard, "reached after 20 ");
  // Charged once: 1500 - 12.
  EXPECT_EQ(player.cash, 1488);
}

// The next level isn't for sale while the server is told of this one: its price would be the wrong one.
TEST_F(UpgradeCompleteTest, NothingNewStartsBeforeTheServerKnowsTheEnd) {
  openPopupOf(HOUR);
  holdAnswers();
  pass(HOUR);
  tick();
  // The finish is sent but unanswered, so this call must not open a question.
  stair->startUpgrade("Again?", SaveReason::STAIR);
  step(5);
  EXPECT_FALSE(find("btnConfirm"));
  settle();
  EXPECT_EQ(stair->upgradeLevel, 1);
}

TEST_F(UpgradeCompleteTest, ARefusalChangesNothing) {
  // Everything a purchase could change, taken together so that one comparison covers all three
  // buttons.
  const auto state = [&] {
    return std::tuple(heard, stair->upgrading, player.cash, player.book, player.gold);
  };
  const struct {
    const char* button;
    int secondsLeft;
  } cases[] = {{"btnGold", -1}, {"btnCash", HOUR}, {"btnBook", HOUR}};
  for (const auto& one : cases) {
    sendTo("/r");
    openPopupOf(one.secondsLeft);
    const auto before = state();
    press(one.button);
    // Switched only once the question is open, so it is the confirmed purchase that gets refused.
    sendTo("/refused");
    tap("btnConfirm");
    settle();
    EXPECT_EQ(state(), before) << one.button;
    // The question is answered by now; this button belongs to the message about the refusal, which
    // is closed before the next case.
    EXPECT_TRUE(find("btnConfirm")) << "the player is told";
    game->closePopup();
    popup->close();
  }
}

TEST_F(UpgradeCompleteTest, AThingThatIsGoneTakesItsPopupAlong) {
  openPopupOf(HOUR);
  stair = nullptr;
  step();
  tick();
  EXPECT_FALSE(find("stairPopup"));
}

// It is off the map, but what the player has agreed to pay for is had.
TEST_F(UpgradeCompleteTest, AThingStaysUntilItsQuestionIsAnswered) {
  press("btnCash", 12);
  // Watches the stair without holding it: after the fixture lets go, the open question is what
  // keeps it alive, and once the answer is in it must be freed.
  const engine::Weak<Repaired> kept = stair;
  stair = nullptr;
  step(5);
  ASSERT_TRUE(kept);
  tap("btnConfirm");
  settle();
  EXPECT_EQ(heard, "reached after 20 ");
  EXPECT_EQ(player.cash, 1488);
  EXPECT_FALSE(kept);
}

}  // namespace
