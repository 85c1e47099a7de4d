#include "cookbook/BoostPopup.h"

#include <pugixml.hpp>

#include "engine/node/Label.h"
#include "event/EventManager2.h"
#include "tests/game/GameFixture.h"

namespace {

class BoostPopupTest : public GameTest {
 protected:
  class Book : public QtLayer {
   public:
    void boost(int cash, int coupon, int diamond) {
      heard = std::to_string(cash) + std::to_string(coupon) + std::to_string(diamond);
    }
    std::string heard;
  };

  // Opens the popup and presses the button; answers with the question that follows.
  std::string press(const char* button) {
    openBareShop();
    book = engine::create<Book>();
    scene->addChild(book);
    book->addChild(engine::create<BoostPopup>(engine::Callback<int, int, int>(book.get(), &Book::boost)));
    step(5);
    offer = find<engine::Label>("ttf")->text();
    tap(button);
    step(5);
    for (const auto& shown : find("btnConfirm")->parent()->children()) {
      if (const auto* question = dynamic_cast<engine::Label*>(shown.get())) return question->text();
    }
    return "";
  }

  UserInfo& player = *game->userManager->userInfo;
  engine::Ref<Book> book;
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
      {"btnDiamond", "It costs 2 Diamond", "001"},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(press(one.button),
              one.question + std::string("\nto boost cooking 4 times faster\nfor 2 hours."));
    EXPECT_EQ(book->heard, "");
    tap("btnConfirm");
    EXPECT_EQ(book->heard, one.payment);
    EXPECT_FALSE(find("boostPopup") || game->isBlackObject());
  }
}

TEST_F(BoostPopupTest, TheSaleHalvesThePrices) {
  pugi::xml_document events;
  ASSERT_TRUE(events.load_string(
      R"(<body><eventList><eventInfo eventType="5" startTime="1699999000" endTime="1700003600"/></eventList></body>)"));
  game->eventManager2->parseEventList(events.child("body"));
  player.cash = 10;
  EXPECT_TRUE(press("btnCash").starts_with("It costs 10 Viroru\n"));
  EXPECT_NE(offer.find("with 10 Viroru or 1 cooking mastery coupon\nor 1 Diamond?"), std::string::npos);
}

TEST_F(BoostPopupTest, WhatIsMissingIsOffered) {
  EXPECT_EQ(press("btnCoupon"), "You need 2 more cooking mastery coupons.");
}

}  // namespace
