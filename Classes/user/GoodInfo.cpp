/*
 * Keeps one table row per good, or per family of kinds, and answers from it how a good looks, what
 * an amount of it is called and what else happens when it is gained. infoOf finds the row and
 * falls back to UNKNOWN, so callers get a valid reference for any good. pictureOf and nameOf with
 * an amount build on infoOf; the name of a single thing comes from NAMES or, for recipe pieces,
 * from their colour. A row's gain may be null and has to be checked before it is called.
 */
#include "user/GoodInfo.h"

#include <algorithm>
#include <iterator>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "effect/LevelUp.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

namespace {

using Banner = GoodInfo::Banner;
using Loss = GoodInfo::Loss;

// The gain field is a plain function pointer, so these lambdas can't capture anything: what they
// need comes in as shop, kind and amount or from a global.
constexpr auto GAIN_EXP = [](Shop& shop, int, int amount) { shop.addExp(amount); };
constexpr auto GAIN_SOCIAL_EXP = [](Shop& shop, int, int amount) { shop.addSocialExp(amount); };
// That floor's, whichever is shown. What brings it stands there already.
constexpr auto GAIN_REPUTATION = [](Shop& floor, int, int) {
  // The amount is left unused: the points are worked out anew for this floor, and the bar hears of
  // it only afterwards. Without a bar the floor is still brought up to date.
  floor.calculateSpecialPoint();
  if (StatusBar* bar = statusBar()) bar->reputationChanged();
};
constexpr auto GAIN_FOOD_BANK_EXP = [](Shop& shop, int, int amount) {
  // The call in the condition is made in any case. A result below 1 ends it here, with no popup
  // and no RAISE_FOOD_BANK counted.
  if (m_kelpmoor->userManager->addFoodBankExpAndCheckLevleUp(amount) < 1) return;
  if (auto* levelUp = engine::create<LevelUp>(2)) shop.addChild(levelUp, Z_POPUP);
  count(Action::RAISE_FOOD_BANK);
};
// The parts and pieces that something waits for.
constexpr auto GAIN_PIECE = [](Shop&, int kind, int amount) {
  // addCoupon is told no amount, so 3 pieces take 3 calls. An amount of 0 or less changes nothing.
  for (int i = 0; i < amount; ++i) player().addCoupon(kind);
};
constexpr auto GAIN_TRUCK_PART = [](Shop&, int kind, int amount) { player().addTruckItem(kind, amount); };
constexpr auto GAIN_DRONE_PART = [](Shop&, int kind, int amount) { player().addDroneItem(kind, amount); };

// In the name of a picture {0} and {1} are the digits of its number, and {2} is the whole number. An icon
// without a folder is a sign in the amount's own digits.
// clang-format off
constexpr GoodInfo GOODS[] = {
    // good, picture, number, scale, counter, banner
    //     digits, loss, icon, an amount in Korean and in English, gain
    {rules::GOLD, "ui/01MD/MD_gold", 1, 1.42F, Counter::Gold, Banner::None,
         NumberType::LARGE_YELLOW, Loss::Minus, "gold", "{} 골드", "{} Gold", nullptr},
    {rules::EXP, "ui/08COOK/big_exp", 1, 1, Counter::Exp, Banner::None,
         NumberType::LARGE_BLUE, Loss::NoDigits, "xp", "{} 경험치", "{} Exp", GAIN_EXP},
    {rules::SOCIAL_EXP, "ui/08COOK/big_heart", 1, 1, Counter::SocialExp, Banner::None,
         NumberType::LARGE_RED, Loss::NoDigits, "xp", "{} 소셜 경험치", "{} Social Exp", GAIN_SOCIAL_EXP},
    {rules::VIRORU, "ui/08COOK/big_cash", 1, 1, Counter::Cash, Banner::Amount,
         NumberType::LARGE_YELLOW, Loss::Minus, "ui/02DECO/DECO_cash", "{} 가리비", "{} Viroru", nullptr},
    {rules::REPUTATION, "", 1, 1, Counter::None, Banner::None,
         NumberType::LARGE_WHITE, Loss::Minus, "ui/01MD/MD_icon_bakery_l", "", "", GAIN_REPUTATION},
    {rules::PORTION, "", 1, 1, Counter::None, Banner::None,
         NumberType::LARGE_WHITE, Loss::Minus, nullptr, "", "", nullptr},
    {rules::LOTTERY_TICKET, "ui/00COM/gacha_ticket", 1, 1, Counter::Gacha, Banner::None,
         NumberType::LARGE_WHITE, Loss::Minus, "ui/01MD/MD_icon_gacha_ticket", "{} 뽑기 티켓", "{} Lottery Ticket{s}", nullptr},
    {rules::GIFT_CARD, "ui/00COM/gift_card", 1, 1, Counter::GiftCard, Banner::Picture,
         NumberType::LARGE_WHITE, Loss::Minus, nullptr, "상품권 {}장", "{} Gift Card{s}", nullptr},
    {rules::DIAMOND, "franchise/diamond_m", 1, 1, Counter::Diamond, Banner::Amount,
         NumberType::LARGE_YELLOW, Loss::Minus, "ui/02DECO/DECO_diamond", "보석 {}개", "{} Diamond{s}", nullptr},
    {rules::SIDE_DISH, "", 1, 1, Counter::Coupon, Banner::None,
         NumberType::LARGE_WHITE, Loss::NoDigits, nullptr, "", "", nullptr},
    {rules::BOAT_PART, "boat_item/item_{0}{1}", 1, 1, Counter::None, Banner::Picture,
         NumberType::LARGE_WHITE, Loss::Plus, nullptr, "", "", nullptr},
    {rules::MASTERY_COUPON, "ui/00COM/master_coupon", 1, 1, Counter::Coupon, Banner::Picture,
         NumberType::LARGE_WHITE, Loss::Minus, nullptr, "요리의 달인 쿠폰 {}개", "{} Cooking Mastery Coupon{s}", nullptr},
    {rules::TRUCK_PART, "food_truck/parts0{2}", 1, 1, Counter::None, Banner::Picture,
         NumberType::LARGE_WHITE, Loss::Minus, nullptr, "", "", GAIN_TRUCK_PART},
    {rules::DRONE_PART, "drone/drone_item{2}", 0, 1, Counter::None, Banner::Picture,
         NumberType::LARGE_WHITE, Loss::Minus, nullptr, "", "", GAIN_DRONE_PART},
    {rules::RECIPE_PIECE, "ui/08COOK/coupon_0{2}", 1, 2, Counter::Coupon, Banner::Picture,
         NumberType::LARGE_BLUE, Loss::NoDigits, nullptr, "", "", GAIN_PIECE},
    {rules::STORE_PART, "cafe/food_store_item_{2}", 1, 1, Counter::None, Banner::Picture,
         NumberType::LARGE_WHITE, Loss::Minus, nullptr, "", "", nullptr},
    {rules::PANTRY_PART, "cafe/pantry_item_{2}", 1, 1, Counter::None, Banner::Picture,
         NumberType::LARGE_WHITE, Loss::Minus, nullptr, "", "", nullptr},
    {rules::INGREDIENT, "cafe/ingredient/ingredient_{0}/ingredient_{0}_0{1}", 0, 1, Counter::None, Banner::None,
         NumberType::LARGE_WHITE, Loss::Minus, nullptr, "", "", nullptr},
    {rules::FOOD_BANK_EXP, "", 1, 1, Counter::None, Banner::None,
         NumberType::LARGE_YELLOW, Loss::NoDigits, "foodBank/angel_exp", "", "", GAIN_FOOD_BANK_EXP},
    {rules::SCROLL, "ui/01MD/magic_scroll", 1, 1, Counter::Coupon, Banner::Picture,
         NumberType::LARGE_WHITE, Loss::Minus, nullptr, "부품 교환 스크롤 {}개", "{} Parts Exchange Scroll{s}", nullptr},
    {rules::POTION, "ui/01MD/magic_potion", 1, 1, Counter::Coupon, Banner::Picture,
         NumberType::LARGE_WHITE, Loss::Minus, nullptr, "요리 즉시 완료 포션 {}개", "{} Cooking Finish Magic Potion{s}", nullptr},
    {rules::BOOK, "ui/01MD/magic_book", 1, 1, Counter::Coupon, Banner::Picture,
         NumberType::LARGE_WHITE, Loss::Minus, nullptr, "업그레이드 즉시 완료 마법책 {}개", "{} Upgrade Finish Magic Book{s}", nullptr},
    {rules::SEASON_POINT, "", 1, 1, Counter::None, Banner::None,
         NumberType::LARGE_WHITE, Loss::Minus, "challenge/point", "", "", nullptr},
    {rules::VIDEO, "", 1, 1, Counter::None, Banner::None,
         NumberType::LARGE_WHITE, Loss::Minus, "ui/01MD/ad_icon", "", "", nullptr},
};
// clang-format on

// What one of them is called, where the amount alone doesn't tell.
constexpr struct {
  // The exact kind, not the first of several as in GOODS: TRUCK_PART + 1 needs a line of its own,
  // and a kind without one gets no name from here.
  rules::Good good;
  const char *korean, *english;
} NAMES[] = {
    {rules::VIRORU, "가리비", "Viroru"},
    {rules::MASTERY_COUPON, "요리의 달인 쿠폰", "Cooking Mastery Coupon"},
    {rules::TRUCK_PART, "타이어", "Tire"},
    {rules::TRUCK_PART + 1, "몽키스패너", "Monkey Wrench"},
    {rules::TRUCK_PART + 2, "양동이", "Bucket"},
    {rules::DRONE_PART, "티타늄", "Titanium"},
    {rules::DRONE_PART + 1, "섬유강화 플라스틱", "Fiber-reinforced plastic"},
    {rules::DRONE_PART + 2, "강화 유리", "Tempered glass"},
    {rules::STORE_PART, "목재", "Lumber"},
    {rules::STORE_PART + 1, "톱", "Saw"},
    {rules::STORE_PART + 2, "설계도", "Blueprint"},
    {rules::PANTRY_PART, "IC 칩", "IC Chip"},
    {rules::PANTRY_PART + 1, "드라이버", "Driver"},
    {rules::PANTRY_PART + 2, "설계도", "Blueprint"},
    {rules::BOAT_PART, "볼트", "Bolt"},
    {rules::BOAT_PART + 1, "너트", "Nut"},
    {rules::BOAT_PART + 2, "목재", "Lumber"},
    {rules::BOAT_PART + 3, "페인트", "Paint"},
    {rules::BOAT_PART + 4, "돌", "Stone"},
    {rules::BOAT_PART + 5, "톱니바퀴", "Cogwheel"},
    {rules::BOAT_PART + 6, "꽃장식", "Flower"},
    {rules::BOAT_PART + 7, "피스톤", "Piston"},
    {rules::BOAT_PART + 8, "엔진", "Engine"},
    {rules::BOAT_PART + 9, "프로펠러", "Propeller"},
    {rules::SCROLL, "부품 교환 스크롤", "Parts Exchange Scroll"},
    {rules::POTION, "요리 즉시 완료 포션", "Cooking Finish Potion"},
    {rules::BOOK, "업그레이드 즉시 완료 책", "Upgrade Finish Book"},
};

// Stands in for a good without a row. Its empty picture gives pictureOf nothing to build, and its
// empty texts send nameOf on to the single name.
constexpr GoodInfo UNKNOWN{rules::NOTHING, "",      1,  1,  Counter::None, Banner::None, {},
                           Loss::Minus,    nullptr, "", "", nullptr};

}  // namespace

const GoodInfo& infoOf(rules::Good good) {
  // GOODS has a row only for the first of several kinds, so the good is led back to that one:
  // TRUCK_PART + 2 finds the row of TRUCK_PART. Which kind it was is left for the caller to work
  // out.
  const auto* found = std::ranges::find(GOODS, rules::namesOf(good).good, &GoodInfo::good);
  return found == std::end(GOODS) ? UNKNOWN : *found;
}

std::string pictureOf(rules::Good good) {
  const GoodInfo& info = infoOf(good);
  // Goods such as REPUTATION have a row but no picture; without this check their name would be a
  // bare ".png".
  if (*info.picture == '\0') return {};
  // The distance from the first kind is added to that kind's number. TRUCK_PART + 2 gives 1 + 2 =
  // 3 and food_truck/parts03.png. DRONE_PART counts from 0, so its third kind is
  // drone/drone_item2.png. BOAT_PART + 9 gives 10, whose digits 1 and 0 make
  // boat_item/item_10.png.
  const int number = info.number + good - info.good;
  return fillIn(info.picture, {number / 10, number % 10, number}) + ".png";
}

std::string nameOf(rules::Good good, double amount) {
  const GoodInfo& info = infoOf(good);
  if (*info.english != '\0') return tr(info.korean, info.english, amount);
  // Reached by goods whose row has no wording for an amount: 3 of TRUCK_PART + 1 become "Monkey
  // Wrench x 3". Without a single name the result is empty, not an " x 3" with nothing before it.
  const std::string one = nameOf(good);
  return one.empty() ? "" : tr("{} {}개", "{} x {}", one, amount);
}

std::string nameOf(rules::Good good) {
  // Recipe pieces have no lines in NAMES and are told apart by colour. The difference is checked
  // at both ends because any good may come through here: one before RECIPE_PIECE gives a negative
  // line, one past the last colour a line of RECIPE_LINES or more.
  if (const int line = good - rules::RECIPE_PIECE; line >= 0 && line < RECIPE_LINES)
    return tr("{} 레시피 조각", "{} recipe piece", CookBookInfoManager::getCouponColor(line));
  const auto* found = std::ranges::find(NAMES, good, [](const auto& name) { return name.good; });
  return found == std::end(NAMES) ? "" : tr(found->korean, found->english);
}
