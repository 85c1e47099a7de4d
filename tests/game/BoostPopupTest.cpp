/*
 * Opens the popup that speeds up cooking, chooses a currency and follows the request back to
 * whoever asked for it. A small Cook plays that listener and writes down what it is called with;
 * press() builds shop, Cook and popup anew and hands back the question that the chosen button
 * leads to.
 */
#include "cookbook/BoostPopup.h"

#include <pugixml.hpp>

#include "engine/node/Label.h"
#include "event/EventManager2.h"
#include "tests/game/RequestFixture.h"
#include "user/UpgradeManager.h"

namespace {

class BoostPopupTest : public RequestTest {
 protected:
  class Cook : public engine::Object, public IBoosted {
   public:
    Request* boost(int cash, int coupon, int diamond) override {
      // The three amounts join to one text, so 100 means one boost for cash and nothing for
      // coupons or diamonds. The exclamation mark follows when the request is done.
      heard = std::to_string(cash) + std::to_string(coupon) + std::to_string(diamond);
      return engine::make<UpgradeManager>()->boost(0, "Jun", cash, coupon, diamond, 0);
    }
    void onBoostCompleted() override { heard += "!"; }
    std::string heard;
  };

  // Opens the popup and presses the button; answers with the question that follows.
  std::string press(const char* button) {
    openBareShop();
    cook = engine::make<Cook>();
    openPopup<BoostPopup>(cook);
    step(5);
    offer = find<engine::Label>("ttf")->text();
    tap(button);
    step(5);
    // The question is found by its place, as the first label beside the confirm button.
    for (const auto& shown : find("btnConfirm")->parent()->children()) {
      if (const auto* question = dynamic_cast<engine::Label*>(shown.get())) return question->text();
    }
    return "";
  }

  engine::Ref<Cook> cook;
  std::string offer;
};

TEST_F(BoostPopupTest, OneOfThreeCurrenciesPays) {
  player.cash = 20;
  player.cookingMasterCoupon = player.diamond = 2;
  const struct {
    const char *button, *question, *payment;
  } cases[] = {
      {"btnCash", "It costs 20 Viroru", "100"},
      {"btnCoupon", "It costs 2 cooking mastery coupons", "010"},
      {"btnDiamond", "It costs 2 diamonds", "001"},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(press(one.button),
              one.question + std::string("\nto boost cooking 4 times faster\nfor 2 hours."));
    EXPECT_EQ(cook->heard, "");
    tap("btnConfirm");
    settle();
    EXPECT_EQ(cook->heard, one.payment + std::string("!"));
    EXPECT_FALSE(find("boostPopup") || game->isBlackObject());
  }
}

TEST_F(BoostPopupTest, TheSaleHalvesThePrices) {
  pugi::xml_document events;
  ASSERT_TRUE(events.load_string(
      R"(<body><eventList><eventInfo eventType="5" startTime="1699999000" endTime="1700003600"/></eventList></body>)"));
  game->eventManager2->parseEventList(events.child("body"));
  // Ten would be too little without the sale, which brings the price down from 20 to 10.
  player.cash = 10;
  EXPECT_TRUE(press("btnCash").starts_with("It costs 10 Viroru\n"));
  EXPECT_NE(offer.find("with 10 Viroru or 1 cooking mastery coupon\nor 1 Diamond?"), std::string::npos);
  const auto isAsked = [this] {
    openedPopup<BoostPopup>()->offersChanged();
    return find("btnConfirm") != nullptr;
  };
  EXPECT_TRUE(isAsked()) << "another event has changed";
  // One second after the end of the event the price in the question no longer holds, so
  // offersChanged() has to take it away. Above, it left the question alone because the sale was
  // still on.
  host.clock().set(1700003601);
  EXPECT_FALSE(isAsked());
}

TEST_F(BoostPopupTest, WhatIsMissingIsOffered) {
  EXPECT_EQ(press("btnCoupon"), "You need 2 more cooking mastery coupons.\nDo you want to buy it?");
}

}  // namespace
