/*
 * Lists the screens about collected goods: their shop, help, sale and exchange, and the free ones
 * for watching videos. The kind of good is a template argument of openShop() and openHelp(), so
 * each use is a plain function without parameters that fits into the table. What the player owns
 * or has watched is written before the popup opens.
 */
#include "Kelpmoor.h"
#include "bridge/MobileAd.h"
#include "collection/BuyCouponPopup.h"
#include "collection/PartHelp.h"
#include "collection/SellPotionPopup.h"
#include "rules/Videos.h"
#include "shop/Restaurant.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"
#include "videoAd/FreeViroruShop.h"
#include "videoAd/VideoAdPopup2.h"

namespace {

// An int and not a rules::Good, so that a sum such as rules::PANTRY_PART + 2 can be given as well.
// The cast turns it back into the enum.
template <int good>
void openShop() {
  // The same stock is set whichever good is shown, with one kind of coupon at 0 among the five.
  player().coupon = {4, 10, 0, 7, 1};
  player().scroll = 12;
  openPopup<CollectionShop>(static_cast<rules::Good>(good));
}

template <int good>
void openHelp() {
  openPopup<PartHelp>(static_cast<rules::Good>(good));
}

void openFreeViroru(int watched) {
  // Comes before the popup is made, so that the shop finds videos to offer. The entry without
  // videos leaves this call out.
  MobileAd::spokenTo();
  player().videoAdCnt = watched;
  openPopup<FreeViroruShop>();
}

const Screens COLLECTION(
    Screens::RESTAURANT,
    {
        {"Collection, truck parts", openShop<rules::TRUCK_PART>},
        {"Collection, recipe pieces", openShop<rules::RECIPE_PIECE>},
        {"Collection, boat parts", openShop<rules::BOAT_PART>},
        {"Collection, coupons", openShop<rules::MASTERY_COUPON>},
        {"Collection, magic things", openShop<rules::SCROLL>},
        {"Collection, pantry parts", openShop<rules::PANTRY_PART>},
        {"Collection, sale", [] { openPopup<SellPotionPopup>(nullptr, rules::SCROLL); }},
        {"Collection, coupons for a gift card", [] { openPopup<BuyCouponPopup>(nullptr); }},
        {"Collection, a recipe piece's help", openHelp<rules::RECIPE_PIECE>},
        {"Collection, coupons' help", openHelp<rules::MASTERY_COUPON>},
        {"Collection, store part's help", openHelp<rules::STORE_PART>},
        {"Collection, pantry part's help", openHelp<rules::PANTRY_PART + 2>},
        {"Collection, a book's help", openHelp<rules::BOOK>},
        {"FreeViroru without videos",
         [] {
           // Init() gets an empty value here and spokenTo() is not called, which is what sets this
           // screen apart from the two with a count of videos.
           engine::make<MobileAd>()->Init({});
           openPopup<FreeViroruShop>();
         }},
        {"FreeViroru", [] { openFreeViroru(3); }},
        {"FreeViroru, all watched", [] { openFreeViroru(10); }},
        {"FreeViroru, offer", [] { openPopup<VideoAdPopup2>(VideoAdPopup2::OFFER, rules::DRONE_PART + 1); }},
        {"FreeViroru, received", [] { openPopup<VideoAdPopup2>(VideoAdPopup2::RECEIVED, rules::VIRORU); }},
    });

}  // namespace
