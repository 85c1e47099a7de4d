/*
 * Describes the truck to the shop as a feature: two saved texts, each with its reader and a shared
 * error message in two languages, and a function that adds the truck to a shop.
 */
#include "Kelpmoor.h"
#include "foodTruck/FoodTruck.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "shop/ShopTexts.h"

namespace {

constexpr const char* KOREAN = "푸드 트럭 요리 정보에 오류가 있습니다.";
constexpr const char* ENGLISH = "There is an error in the street food information.";

// Needs no shop, but keeps the parameter so that both readers have the same signature.
bool readRecipes(MyShop* /*shop*/, const std::string& text) {
  return m_kelpmoor->shopInfoManager->truckFoodInfoToObj(text);
}

bool readCookings(MyShop* shop, const std::string& text) {
  return m_kelpmoor->shopInfoManager->truckCookingInfoToObj(shop, text);
}

}  // namespace

const Feature& truckFeature() {
  // Static because the feature is returned by reference and goes on using these entries after the
  // call.
  static constexpr SavedText texts[] = {{TRUCK_FOOD_INFO, KOREAN, ENGLISH, readRecipes},
                                        {TRUCK_COOKING_INFO, KOREAN, ENGLISH, readCookings}};
  static constexpr Feature feature{.texts = texts,
                                   .open = [](Shop* shop) { shop->add(engine::make<FoodTruck>(shop)); }};
  return feature;
}
