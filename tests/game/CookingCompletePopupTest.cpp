/*
 * Opens the popup that offers to finish a dish at once and checks what it reports for each way of
 * leaving it. The fixture's Oven plays the screen behind it: it writes down each report in order
 * and closes the popup as soon as a choice arrives. The tests then compare that text, so a
 * missing, doubled or misplaced call shows up.
 */
#include "cookbook/CookingCompletePopup.h"

#include "engine/node/Label.h"
#include "tests/game/GameFixture.h"

namespace {

class CookingCompletePopupTest : public GameTest {
 protected:
  // A screen that closes the popup once the player has chosen.
  class Oven : public QtLayer, public ICookingComplete {
   public:
    void onCompleteCooking(int cash, int potion) override {
      heard += std::to_string(cash) + " viroru, " + std::to_string(potion) + " potion; ";
      popup->closeClicked();
    }
    void onClose() override { heard += "closed"; }

    // Weak, so the oven doesn't keep the popup alive. Once it is closed the pointer is empty, and
    // the tests use that to see whether it is still open.
    engine::Weak<CookingCompletePopup> popup;
    std::string heard;
  };

  void open(int price) {
    openBareShop();
    oven = engine::create<Oven>();
    oven->popup = openPopup<CookingCompletePopup>(oven.get(), price);
    step(5);
  }

  UserInfo& player = *game->userManager->userInfo;
  engine::Ref<Oven> oven;
};

TEST_F(CookingCompletePopupTest, ThePlayerPaysWhatWasShown) {
  player.cash = 20000;
  open(12345);
  EXPECT_EQ(find<engine::Label>("ttf")->text(),
            "It costs 12,345 Viroru\nor 1 magic potion to finish cooking.");
  // The tap may neither report anything nor close the popup, as the next tap still needs it.
  tap("btnDiamond");  // there is no potion
  EXPECT_EQ(oven->heard, "");
  tap("btnViroru");
  EXPECT_EQ(oven->heard, "12345 viroru, 0 potion; closed");
  EXPECT_FALSE(oven->popup || game->isBlackObject());
}

TEST_F(CookingCompletePopupTest, APotionIsUsedWhenItWasChosen) {
  player.potion = 1;
  open(12);
  tap("btnDiamond");
  EXPECT_EQ(oven->heard, "0 viroru, 1 potion; closed");
}

TEST_F(CookingCompletePopupTest, InTheLastSecondNothingIsTaken) {
  player.potion = 1;
  // Both means would be chosen at a price of 0, yet just the closing may be heard. open() makes a
  // new oven each time, so the text starts empty.
  for (const char* button : {"btnViroru", "btnDiamond"}) {
    open(0);
    tap(button);
    EXPECT_EQ(oven->heard, "closed") << button;
  }
}

TEST_F(CookingCompletePopupTest, WithoutEnoughViroruTheOfferIsToBuySome) {
  open(12);
  tap("btnViroru");
  EXPECT_TRUE(oven->popup);
  EXPECT_EQ(oven->heard, "");
  // Takes away the offer to buy. The back key then reaches the popup beneath, which closes without
  // a choice.
  game->closePopup();
  host.input().keyUp(engine::KEY_BACK);
  step();
  EXPECT_EQ(oven->heard, "closed");
}

}  // namespace
