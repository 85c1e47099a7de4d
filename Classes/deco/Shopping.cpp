/*
 * Opens the shop windows that other screens send the player to. The main path is showForSale():
 * mastery coupons lead to the collection shop, and currencies lead to their shelf in the
 * decoration shop. If that shop is open already, it is brought to the front and turned to the
 * shelf instead of being opened twice.
 */
#include "deco/Shopping.h"

#include <algorithm>
#include <ranges>

#include "Kelpmoor.h"
#include "collection/CollectionShop.h"
#include "common/Text.h"
#include "deco/DecoShop.h"
#include "deco/EventShop.h"
#include "deco/Storage.h"
#include "tutorial/TutorialManager.h"

namespace {

constexpr struct {
  rules::Good good;
  DecoShop::Currency shelf;
} CURRENCIES[] = {
    {rules::VIRORU, DecoShop::VIRORU},          {rules::GOLD, DecoShop::GOLD},
    {rules::LOTTERY_TICKET, DecoShop::TICKETS}, {rules::GIFT_CARD, DecoShop::GIFT_CARDS},
    {rules::DIAMOND, DecoShop::DIAMONDS},
};

DecoShop::Currency shelfOf(rules::Good good) {
  // The result is used without a check, so each good that comes here needs a row in CURRENCIES.
  return std::ranges::find_if(CURRENCIES, [good](const auto& row) { return row.good == good; })->shelf;
}

// Whoever stands before it steps aside, such as a chef who is being trained.
void bringToFront(const DecoShop* shop) {
  const auto open = openPopups();  // closing takes them off
  // Goes from the end of the list back to the shop, so what lies before the shop in the list stays
  // open.
  for (const auto& popup : std::views::reverse(open)) {
    if (popup == shop) break;
    if (popup) popup->closeClicked();
  }
}

}  // namespace

void decoShopClicked() {
  openPopup<DecoShop>();
}

void eventShopClicked() {
  openPopup<EventShop>();
}

// A new player has nothing there yet.
void storageClicked() {
  if (!m_kelpmoor->tutorialManager->checkTutorial()) openPopup<Storage>();
}

void showRoomForFriends() {
  openPopup<DecoShop>(DecoShop::SURROUNDINGS, DecoShop::ROOM_FOR_FRIENDS);
}

std::string sourcesOfGiftCards() {
  return tr("상품권은 출석부에서 받을 수 있고,\n친구가 선물할 수도 있습니다.",
            "Gift cards come with the attendance calendar,\nand friends can give you some.");
}

void showForSale(rules::Good good) {
  if (good == rules::MASTERY_COUPON) {
    openPopup<CollectionShop>(good);
  } else if (auto* shop = openedPopup<DecoShop>()) {
    bringToFront(shop);
    shop->open(DecoShop::CURRENCIES, shelfOf(good));
  } else {
    openPopup<DecoShop>(shelfOf(good));
  }
}
