#include <utility>

#include "Kelpmoor.h"
#include "deco/DecoStorage.h"
#include "deco/Interior.h"
#include "deco/Shopping.h"
#include "rules/Tutorial.h"
#include "shop/Feature.h"
#include "shop/ShopInfoManager.h"
#include "shop/StatusBar.h"
#include "shop/StorageManager.h"

namespace {

// The counters lead to where more of it is sold.
template <rules::Good good>
constexpr MenuButton counter(const char* selector) {
  return {.selector = selector, .pressed = [] { showForSale(good); }, .inGradeTest = false};
}

// What came with an update lies in the shop, what the player was given in the storage.
void drawNewMarks() {
  const StatusBar* bar = statusBar();
  if (!bar) return;
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const bool inShop = catalogue.checkNew() || catalogue.checkNewTheme();
  const bool inStorage = m_kelpmoor->storageManager->checkNew();
  for (const auto& [mark, isNew] : {std::pair("sprNewShop", inShop), std::pair("sprNewStorage", inStorage),
                                    std::pair("sprNewMainMenu", inShop || inStorage)})
    bar->show(mark, isNew);
}

}  // namespace

const Feature& decoFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "decoShopClicked",
       .pressed = decoShopClicked,
       .firstStep = rules::HIRE_CHEF,
       .lastStep = rules::BUY_DECORATION},
      {.selector = "eventShopClicked",
       .pressed = eventShopClicked,
       .firstStep = rules::HIRE_CHEF,
       .lastStep = rules::BUY_DECORATION},
      {.selector = "storageClicked", .pressed = storageClicked},
      {.selector = "interiorClicked", .pressed = [] { openPopup<Interior>(); }},
      {.selector = "relocateClicked", .pressed = [] { openPopup<DecoStorage>(); }, .inGradeTest = false},
      counter<rules::GOLD>("goldClicked"),
      counter<rules::VIRORU>("cashClicked"),
      counter<rules::DIAMOND>("diamondClicked"),
      counter<rules::LOTTERY_TICKET>("gachaShopClicked"),
      counter<rules::GIFT_CARD>("giftCardClicked"),
  };
  static constexpr Feature feature{.buttons = buttons, .drawBadge = drawNewMarks};
  return feature;
}
