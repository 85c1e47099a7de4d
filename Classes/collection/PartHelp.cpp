/*
 * Explains a single collected good. init finds the row for the good's group in a constant table,
 * fills in title, sources and use through tr, and draws the picture. Goods of one group share a
 * row, and the name put into the title tells them apart. Recipe pieces are the special case: their
 * title takes a colour instead of the good's name, and the text about their use names a recipe.
 */
#include "collection/PartHelp.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "parts/PartTrade.h"
#include "shop/Restaurant.h"
#include "user/GoodInfo.h"

namespace {

// The name stands in the titles; in what a recipe piece is for, it is the recipe's.
constexpr struct Help {
  // The key that PartHelp::init compares with namesOf(good).good. Boat parts, ten kinds of them,
  // share one row, while scroll, potion and book have a row each.
  rules::Good good;  // of several kinds, the first
  // A title that is nothing but a placeholder shows the name alone, as for the mastery coupon. The
  // sources have no placeholder, and among the uses only that of the recipe piece has one; a
  // placeholder added elsewhere needs its argument in init too.
  Words title, sources, use;
} HELPS[] = {
    {rules::TRUCK_PART,
     {"푸드 트럭 부품 ({})", "Food Truck Part ({})"},
     {"부품을 얻을 수 있는 곳:\n\n- 푸드 트럭\n- 1층 매장 청소\n- 1층 테이크 아웃 손님\n- 가리비로 구매",
      "Where to get:\n\n- Food Truck\n- Cleaning on the 1st floor\n- Takeout Guest on the 1st floor\n- Buy "
      "with viroru"},
     {"푸드 트럭 부품은 푸드 트럭을 업그레이드 할 때 사용된다.",
      "You can use them to upgrade the food truck."}},
    {rules::RECIPE_PIECE,
     {"전세계에 흩어져 버린 전설의 요리책 조각 ({})", "Legendary recipe piece ({})"},
     {"부품을 얻을 수 있는 곳:\n\n- 1층 매장 청소 / 친구 매장 청소\n- 보트\n- 매장 펫\n- 뽑기 머신",
      "Where to get:\n\n- Cleaning on the 1st floor / on the friends' shop\n- Boat\n- Pet in the shop\n- "
      "Lottery Machine"},
     {"10개를 모두 모으면 {}{을} 요리할 수 있다.", "If you collect all the 10 pieces\nyou can cook the {}."}},
    {rules::BOAT_PART,
     {"보트 부품 ({})", "Boat Part ({})"},
     {"부품을 얻을 수 있는 곳:\n\n- 친구 매장 청소\n- 오토바이\n- 2레벨 이상 뽑기 머신\n- 가리비로 구매",
      "Where to get:\n\n- Cleaning friends' shop\n- Bike\n- Lottery Machine with Level 2 or above\n- Buy "
      "with viroru"},
     {"보트 부품은 보트를 업그레이드 할 때 사용된다.", "You can use them to upgrade the boat."}},
    {rules::MASTERY_COUPON,
     {"{}", "{}"},
     {"부품을 얻을 수 있는 곳:\n\n- 아기 고래\n- 2레벨 이상 보트\n- 아빠 고래/엄마 고래 구입\n- 시즌 챌린지 "
      "보상\n- 주말 이벤트\n- 상품권으로 구매",
      "Where to get:\n\n- Baby Whale\n- Boat Level 2 or above\n- Daddy Whale/Mommy Whale Purchase\n- Season "
      "Challenge Reward\n- Weekend Event\n- Buy with Giftcard"},
     {"요리의 달인 쿠폰은 요리를 업그레이드하거나 부스터에서 사용할 수 있다.",
      "You can use these coupons to upgrade or downgrade a recipe, and also boost cooking speed."}},
    {rules::DRONE_PART,
     {"드론 부품 ({})", "Drone Part ({})"},
     {"부품을 얻을 수 있는 곳:\n\n- 드론\n- 2레벨 이상 뽑기 머신\n- 가리비 또는 골드로 구매",
      "Where to get:\n\n- Drone\n- Lottery Machine with Level 2 or above\n- Buy with Viroru or Gold"},
     {"드론 부품은 드론을 업그레이드 할 때 사용된다.", "You can use them to upgrade the drone."}},
    {rules::SCROLL,
     {"{}", "{}"},
     {"부품 교환 스크롤을 얻을 수 있는 곳:\n\n- 시즌 챌린지 보상\n- 주말 이벤트",
      "Where to get:\n\n- Season Challenge Reward\n- Weekend Event"},
     {"부품 교환 스크롤은 부품을 구매할 때 사용된다.", "You can use them to buy parts."}},
    {rules::POTION,
     {"{}", "{}"},
     {"요리 즉시 완료 포션을 얻을 수 있는 곳:\n\n- 시즌 챌린지 프리미엄 보상\n- 주말 이벤트",
      "Where to get:\n\n- Season Challenge Premium Reward\n- Weekend Event"},
     {"요리 즉시 완료 포션은 요리를 즉시 완료할 때 사용된다.",
      "You can use them to finish cooking instantly."}},
    {rules::BOOK,
     {"{}", "{}"},
     {"업그레이드 즉시 완료 책을 얻을 수 있는 곳:\n\n- 시즌 챌린지 프리미엄 보상\n- 주말 이벤트",
      "Where to get:\n\n- Season Challenge Premium Reward\n- Weekend Event"},
     {"업그레이드 즉시 완료 책은 업그레이드를 즉시 완료할 때 사용된다.",
      "You can use them to finish upgrade instantly."}},
    {rules::STORE_PART,
     {"확장/식재료 상점 부품 ({})", "Expansion/Food Store Part ({})"},
     {"부품을 얻을 수 있는 곳:\n\n- 2층 매장 청소\n- 2층 테이크 아웃 손님\n- 오토바이\n- 전설의 요리 90장을 "
      "모두 모은 후 2레벨 이상 보트\n- 전설의 요리 90장을 모두 모은 후 뽑기 머신\n- 가리비 또는 보석으로 "
      "구매",
      "Where to get:\n\n- Cleaning on the 2nd floor\n- Takeout Guest on the 2nd floor\n- Bike\n- Boat Level "
      "2 or above with all 90 recipe pieces\n- Lottery machine with all 90 recipe pieces\n- Buy with Viroru "
      "or Diamond"},
     {"확장/식재료 상점 부품은 디저트 카페를 확장하거나 식재료 상점 판매대를 업그레이드 할 때 사용된다.",
      "You can use them to expand the dessert shop or upgrade the food store stands."}},
    {rules::PANTRY_PART,
     {"식재료 저장고 부품 ({})", "Pantry Part ({})"},
     {"부품을 얻을 수 있는 곳:\n\n- 2층 요리 진열\n- 전기차\n- 드론\n- 전설의 요리 90장을 모두 모은 후 뽑기 "
      "머신\n- 가리비 또는 보석으로 구매",
      "Where to get:\n\n- Food Display on the 2nd floor\n- Electric Car\n- Drone\n- Lottery machine with all "
      "90 recipe pieces\n- Buy with Viroru or Diamond"},
     {"식재료 저장고 부품은 식재료 저장고를 업그레이드 할 때 사용된다.",
      "You can use them to upgrade the pantry."}},
};

// The line is a recipe piece's distance from RECIPE_PIECE, and the id is the same for each line:
// piece 2 leads to getFoodInfoById(2, 7, 0). The result is used at once, so the line must be one
// that has such a recipe.
std::string legendRecipe(int line) {
  constexpr int id = 7;
  return ownRestaurant()->recipes->getFoodInfoById(line, id, 0)->getName();
}

}  // namespace

bool PartHelp::init(rules::Good good) {
  if (!read("ccb/collection/part_help.ccbi")) return false;
  // Takes a good back to the first of its group, so that TRUCK_PART + 2 finds the row of
  // TRUCK_PART.
  const rules::Good first = rules::namesOf(good).good;
  const bool isPiece = first == rules::RECIPE_PIECE;
  // The result is dereferenced without a test for the end, so each good that can open this popup
  // needs a row here. Who adds a collection to the shop has to add its help as well.
  const Help& help = *std::ranges::find(HELPS, first, &Help::good);
  // The colour is looked up by the piece's distance from the first one: RECIPE_PIECE + 3 asks for
  // colour 3.
  const std::string name =
      isPiece ? CookBookInfoManager::getCouponColor(good - rules::RECIPE_PIECE) : nameOf(good);
  label("labelTitle")->setText(tr(help.title.korean, help.title.english, name));
  label("labelDesc")->setText(tr(help.sources.korean, help.sources.english));
  // Only the recipe piece's text takes an argument. For a piece, first equals RECIPE_PIECE, so
  // good - first is the same number that chose the colour in the title.
  label("labelDesc2")
      ->setText(isPiece ? tr(help.use.korean, help.use.english, legendRecipe(good - first))
                        : tr(help.use.korean, help.use.english));
  // Picture and scale come from the same lookups as on the shop's card, so a change to a good's
  // scale shows in both places.
  const float scale = infoOf(good).scale;
  m_kelpmoor->qtGraphics->drawImage(pictureOf(good), 800, 435, node("layerImage"), scale, scale);
  return true;
}
