#include "deco/DecoStorage.h"
#include "deco/Shopping.h"
#include "shop/Feature.h"

namespace {

// The counters lead to where more of it is sold.
template <rules::Good good>
constexpr MenuButton counter(const char* selector) {
  return {.selector = selector, .pressed = [] { showForSale(good); }, .inGradeTest = false};
}

// The tutorial sends the player to the shop for a chef, and for a decoration.
constexpr int HIRE_CHEF = 6;
constexpr int BUY_DECORATION = 7;

}  // namespace

const Feature& decoFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "decoShopClicked",
       .pressed = decoShopClicked,
       .firstStep = HIRE_CHEF,
       .lastStep = BUY_DECORATION},
      {.selector = "eventShopClicked",
       .pressed = eventShopClicked,
       .firstStep = HIRE_CHEF,
       .lastStep = BUY_DECORATION},
      {.selector = "relocateClicked", .pressed = [] { openPopup<DecoStorage>(); }, .inGradeTest = false},
      counter<rules::GOLD>("goldClicked"),
      counter<rules::VIRORU>("cashClicked"),
      counter<rules::DIAMOND>("diamondClicked"),
      counter<rules::LOTTERY_TICKET>("gachaShopClicked"),
      counter<rules::GIFT_CARD>("giftCardClicked"),
  };
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
