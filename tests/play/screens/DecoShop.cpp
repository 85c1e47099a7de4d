/*
 * Registers named entries that open the decoration shop on a chosen tab and shelf, together with
 * the popups around it: event shop, item help, seasonal rewards and packs. Each entry pairs its
 * name with a function that takes no arguments, so the templates fix the tab, the reward or the
 * pack at compile time. Entries that need a particular player or price state write it first and
 * open the popup last.
 */
#include "deco/DecoShop.h"

#include "Kelpmoor.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/EventShop.h"
#include "deco/ItemHelp.h"
#include "deco/PackPopup.h"
#include "deco/SeasonalRecipeHelp.h"
#include "rules/GiftCards.h"
#include "setting/PurchaseManager.h"
#include "shop/ShopInfoManager.h"
#include "tests/play/screens/Screens.h"
#include "user/EventFoodInfo.h"
#include "user/UserManager.h"

namespace {

template <int Set, int Place>
void openReward() {
  // The record has to be there before the popup opens. Each call appends another one and does not
  // look for an existing record of the same type.
  auto& records = player().eventFood;
  records.emplace_back(engine::make<EventFoodInfo>())->type = Set;
  // Set counts from the first seasonal category: openReward<4, 4> looks up food 4 in category
  // FIRST_SEASONAL_CATEGORY + 4, while the recipe itself keeps the plain pair 4, 4.
  openPopup<SeasonalReward>(
      m_kelpmoor->userManager->cookBookInfoManager->getFoodInfo(FIRST_SEASONAL_CATEGORY + Set, Place, 0),
      rules::SeasonalRecipe{Set, Place});
}

template <rules::Good Content>
void openPack() {
  // Only the first field differs between the two pack entries; price, amounts and extras stay the
  // same, so any difference on screen comes from Content.
  openPopup<PackPopup>(
      Pack{Content, 1'000'000, 50'000, 1, {{rules::VIRORU, 1'000}, {rules::DIAMOND, 3}}, {}});
}

// Gives item 0 of the kind. The callers dereference the result at once, so the shop's list must
// hold an item 0 for each kind they ask for.
const ItemInfo* entry(DecoKind kind) {
  return m_kelpmoor->shopInfoManager->getItemInfoById(kind, 0);
}

// Tab and shelf are template arguments so that openAt<...> names a plain function, which the table
// can store without a lambda.
template <DecoShop::Tab tab, int shelf>
void openAt() {
  openPopup<DecoShop>(tab, shelf);
}

const Screens DECO_SHOP(Screens::RESTAURANT,
                        {
                            {"DecoShopKitchen", openAt<DecoShop::KITCHEN, 0>},
                            {"DecoShopStaff", openAt<DecoShop::KITCHEN, 1>},
                            {"DecoShopPets", openAt<DecoShop::KITCHEN, 4>},
                            {"DecoShopWhales", openAt<DecoShop::KITCHEN, 5>},
                            {"DecoShopRoom", openAt<DecoShop::ROOM, 2>},
                            {"DecoShopExpansion", openAt<DecoShop::SURROUNDINGS, 0>},
                            {"DecoShopFriends", openAt<DecoShop::SURROUNDINGS, DecoShop::ROOM_FOR_FRIENDS>},
                            {"DecoShopGold", openAt<DecoShop::CURRENCIES, DecoShop::GOLD>},
                            {"DecoShopGiftCards", openAt<DecoShop::CURRENCIES, DecoShop::GIFT_CARDS>},
                            {"DecoShopGiftCards on a phone",
                             [] {
                               player().vipExp = 3 * rules::VIP_LEVEL_EXP;
                               // Plays the store's successful answer by hand, with a price in won
                               // for three gift cards. It has to come before the shop opens, so
                               // that the prices are known when the shelf is built.
                               m_kelpmoor->purchaseManager->onCompleteProductInfo(
                                   true, R"({"products": [{"itemCode": "giftcard_1", "cost": "₩110"},
                                                          {"itemCode": "giftcard_10", "cost": "₩1,100"},
                                                          {"itemCode": "giftcard_100", "cost": "₩11,000"}]})");
                               openPopup<DecoShop>(DecoShop::CURRENCIES, DecoShop::GIFT_CARDS);
                             }},
                            {"DecoShopThemes", openAt<DecoShop::THEMES, 0>},
                            {"DecoShopRecipes", openAt<DecoShop::RECIPES, 0>},
                            {"EventShop", [] { openPopup<EventShop>(); }},
                            {"PetHelp", [] { openItemHelp(*entry(PET_HOUSE)); }},
                            {"ItemHelp", [] { openItemHelp(*entry(CLEANER)); }},
                            {"SeasonalRecipeHelp",
                             [] {
                               openPopup<SeasonalRecipeHelp>(
                                   m_kelpmoor->userManager->cookBookInfoManager->getFoodInfo(12, 0, 0));
                             }},
                            {"SeasonalReward", openReward<0, 0>},
                            {"SeasonalReward in two parts", openReward<4, 4>},
                            {"SeasonalReward, diamonds", openReward<5, 2>},
                            {"PackPopup, gold", openPack<rules::GOLD>},
                            {"PackPopup, tickets", openPack<rules::LOTTERY_TICKET>},
                        });

}  // namespace
