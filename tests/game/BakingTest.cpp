/*
 * Plays through the cafe's kitchen, from the price of missing ingredients to the money that guests
 * leave. Tests usually set up the player with become(), act through ovens and popups, and then
 * call goUp() to compare the same values again, so that what the client reckoned is also what was
 * kept. Ovens and tables are reached through the cafe again after goUp(), not through pointers
 * from before it.
 */
#include "cafe/CafeExpand.h"
#include "cafe/ManagerSkillUp.h"
#include "cookbook/CookBook.h"
#include "cookbook/MissingIngredients.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "engine/node/Label.h"
#include "foodStore/FoodStoreManager.h"
#include "pantry/PantryManager.h"
#include "parts/PartsPopup.h"
#include "shop/Report.h"
#include "shop/ShopInfoManager.h"
#include "shop/ShopScore.h"
#include "tests/game/CafeFixture.h"

namespace {

// What the cafe bakes, and what that takes.
class BakingTest : public CafeTest {
 protected:
  // Somebody with money, who comes back with it.
  void become(std::map<std::string, std::string> values) {
    // insert() leaves keys alone that are already there, so a test's own values win over these.
    // Each call also sets the money back to these sums unless told otherwise.
    values.insert({{"gold", "9000000"}, {"cash", "500"}, {"diamond", "500"}, {"giftCard", "50"}});
    CafeTest::become(values);
    goUp();
  }
  std::string text(std::string_view name) {
    const auto* label = find<engine::Label>(name);
    return label ? label->text() : "nothing";
  }

  // These are taken once, before a test runs, and are used after goUp() too, so they rely on the
  // game keeping the same managers throughout.
  FoodStoreManager& store = *game->foodStoreManager;
  PantryManager& pantry = *game->pantryManager;
};

// Flour costs 60 gold, and there is one more each minute; four fit on its shelf.
TEST_F(BakingTest, MissingIngredientsHaveTheirPriceAtEachMoment) {
  const engine::Ref<FoodInfo> cake = engine::make<FoodInfo>();
  const int room = pantry.getCapacity();
  // With four on the shelf and three sold, one flour costs 60 gold at once and two cost a viroru
  // each, or 120 seconds of waiting. After 90 seconds a second one has come, so 120 gold and one
  // viroru remain and the next is due in 30 seconds.
  const struct {
    const char* what;
    int needed, owned, sold, waited;
    int gold, viroru, seconds;
    bool fitsPantry = true, fitsShelves = true;
  } cases[] = {
      {"nothing is missing", 2, 2, 4, 0, 0, 0, 0},
      {"all in stock", 4, 1, 0, 0, 180, 0, 0},
      {"two of three are a rush", 3, 0, 3, 0, 60, 2, 120},
      {"one has come since", 3, 0, 3, 90, 120, 1, 30},
      {"more than the shelf holds", 5, 0, 0, 0, 0, 0, 0, true, false},
      {"more than the pantry holds", room + 2, room - 1, 0, 0, 180, 0, 0, false},
  };
  double now = host.clock().now();
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    // A day is far more than the four minutes that fill the shelf, so no case feels what the one
    // before it sold.
    setTime(now += 86400);
    pantry.minusIngredient(0, 0, room + 9);
    if (each.sold > 0) store.buy(0, 0, each.sold);
    // Emptied again, so that whatever the purchase brought doesn't count as owned.
    pantry.minusIngredient(0, 0, room + 9);
    pantry.addIngredient(0, 0, each.owned);
    setTime(now += each.waited);
    cake->ingredients = {{0, 0, each.needed}};
    const MissingIngredients missing(*cake);
    EXPECT_EQ(missing.isEmpty(), each.needed <= each.owned);
    EXPECT_EQ(std::tuple(missing.gold, missing.viroru, missing.seconds),
              std::tuple(each.gold, each.viroru, each.seconds));
    EXPECT_EQ(missing.fitsPantry, each.fitsPantry);
    EXPECT_EQ(missing.fitsShelves, each.fitsShelves);
  }
}

// The store is nearly empty, so the rest is a rush.
TEST_F(BakingTest, TheBookBuysWhatIsMissingAndTheServerAgrees) {
  become({});
  store.buy(0, 0, store.getMaxStock(0) - 1);
  player.buyGold(60.0 * (store.getMaxStock(0) - 1));
  ASSERT_TRUE(agreesTo(store, [&] { store.updateFoodStore(0); })) << store.getErrMsg();
  pantry.minusIngredient(0, 0, 100);
  // The server's pantry is emptied like the one above, and the money is back at 9,000,000 gold and
  // 500 cash, so the sums below leave out the first purchase.
  become({{"cafe.pantryInfo", sent("<p></p>")}});

  OvenDeco* oven = cafe->ovenList[0];
  CookBook::open(oven);
  step();
  tap("btnCook");
  EXPECT_TRUE(oven->cookings.empty()) << "without flour";
  tap("btnBuyAll");
  EXPECT_NE(text("ttf").find("1 viroru and 180 gold"), std::string::npos) << text("ttf");
  press("btnConfirm");
  EXPECT_EQ(pantry.getIngredientCnt(), 4);
  press("btnCook");
  ASSERT_EQ(oven->cookings.size(), 1U);
  // 180 gold and one viroru went for the ingredients, and 1050 gold for the dish itself.
  EXPECT_EQ(std::tuple(player.gold, player.cash), std::tuple(9'000'000 - 180 - 1050, 499));
  press("btnSlot1");
  EXPECT_TRUE(text("ttf").ends_with("You can finish cooking\nor cancel the food.")) << text("ttf");

  goUp();
  EXPECT_EQ(std::tuple(player.gold, player.cash), std::tuple(9'000'000 - 180 - 1050, 499));
  EXPECT_EQ(pantry.getIngredientCnt(), 0);
  EXPECT_EQ(cafe->ovenList[0]->cookings.size(), 1U);
}

TEST_F(BakingTest, TheBookFollowsThePantry) {
  become({{"cafe.pantryInfo", sent("<p><i s='0' f='0' c='11'/><i s='1' f='0' c='2'/></p>")}});
  CookBook::open(cafe->ovenList[0]);
  step(10);
  // The number is drawn with one child for each digit. Cooking takes two of the 11 flour, and
  // going from 11 to 9 drops one digit, which shows that the open book was redrawn.
  const auto digits = [this] {
    engine::Node* panel = find("layerIngredients")->children().front();
    const engine::Node* flour = findIn(panel, "layerIngredients")->children().front();
    return engine::namedNode(flour, "layerNumber")->children().size();
  };
  const std::size_t before = digits();
  press("btnCook");
  ASSERT_EQ(pantry.getIngredientCnt(0, 0), 9) << refusals();
  EXPECT_EQ(digits(), before - 1);
}

// The window may be minimised meanwhile.
TEST_F(BakingTest, AnIngredientTellsItsNameWhileItIsHeld) {
  CookBook::open(cafe->ovenList[0]);
  step();
  host.input().fingerDown(0, find("btnIngredient")->toScreen({20, 20}));
  step();
  EXPECT_TRUE(find("layerItemBalloon"));
  host.input().fingersCancelled();
  step();
  EXPECT_FALSE(find("layerItemBalloon"));
}

// So many portions that luck has no say.
TEST_F(BakingTest, ADishBringsAPartForThePantry) {
  // The end time of 1 lies long past, so the dish can be served at once.
  become({{"cafe.cookingInfo",
           sent("<cookingInfo><cooking><chefId>0</chefId><slotId>0</slotId><foodCategory>0</foodCategory>"
                "<foodId>1</foodId><price>300</price><qty>400</qty><status>0</status><endTime>1</endTime>"
                "</cooking></cookingInfo>")}});
  const auto parts = [&] {
    const auto& owned = game->cafeManager->pantryItem;
    return owned[0] + owned[1] + owned[2];
  };
  cafe->foodTableList[1]->addFood(cafe->ovenList[0]);
  settle();
  EXPECT_EQ(parts(), 1);
  goUp();
  EXPECT_EQ(parts(), 1);
  EXPECT_EQ(cafe->foodTableList[1]->food->quantity, 400);
}

TEST_F(BakingTest, TheManagersSkillMakesRoomEverywhere) {
  become({});
  const int stock = store.stock(0, 0).count;
  const int room = pantry.getCapacity();
  openPopup<ManagerSkillUp>(engine::Callback<>());
  step();
  tap("btnGiftcard");
  tap("btnConfirm");
  settle();
  EXPECT_EQ(store.stock(0, 0).count, stock + 1);
  EXPECT_EQ(pantry.getCapacity(), room + 5);
  const int reputation = cafe->getSpecialPoint();
  goUp();
  EXPECT_EQ(game->cafeManager->getSkill(), 1);
  EXPECT_EQ(player.giftCard, 45);
  EXPECT_EQ(told, reputation);
}

TEST_F(BakingTest, ALargerCafeTakesPartsWhichAreSoldThere) {
  // The third kind is missing altogether, so the first tap on the gold button leads to the parts
  // popup rather than to the question about the gold.
  become({{"cafe.foodStoreItem1", "90"}, {"cafe.foodStoreItem2", "90"}});
  const ExpandInfo next = game->shopInfoManager->expansions(1)[1];
  auto* popup = openPopup<CafeExpand>(game->shopInfoManager->expansions(1)[1]);
  step();
  tap("btnGold", popup);
  tap("btnDiamond", openedPopup<PartsPopup>());
  tap("btnConfirm");
  settle();
  EXPECT_EQ(game->cafeManager->foodStoreItem[2], next.item);
  listGoals();
  tap("btnGold", popup);
  tap("btnConfirm");
  settle();
  EXPECT_EQ(std::tuple(cafe->sizeH, cafe->sizeV), std::tuple(next.h, next.v));
  const auto owned = [&] {
    return std::tuple(game->cafeManager->foodStoreItem, player.gold, player.diamond);
  };
  const auto after = owned();
  // The parts bought were exactly those the expansion used up, so none of the third kind is left;
  // they cost three diamonds each.
  EXPECT_EQ(after, std::tuple(std::array{90 - next.item, 90 - next.item, 0}, 9'000'000 - next.gold,
                              500 - 3 * next.item));
  expectCounted({{ACHIEVEMENT_CAFE_SIZE, 1}}, [this] { goUp(); });
  EXPECT_EQ(std::tuple(cafe->sizeH, cafe->sizeV), std::tuple(next.h, next.v));
  constexpr int firstStarForReputation = 2;
  // The new star brings two diamonds on the way, which are taken off so that the rest can be
  // compared with the state before.
  player.diamond -= firstStarForReputation;
  EXPECT_EQ(owned(), after) << refusals();
}

// Ten minutes with a guest each, who leaves five percent for the manager.
TEST_F(BakingTest, TheCafeSellsWhileThePlayerIsAway) {
  player.duration = 600;
  const engine::Ref<Report> report = engine::create<Report>();
  // Ten guests paid 1440, or 144 each on average. Five percent of that is 7.2, of which 7 whole
  // gold are left, so the tips make 70 and not 72.
  EXPECT_EQ(std::tuple(report->cafe.guestCnt, report->cafe.sales, report->cafe.tip),
            std::tuple(10, 1440, 70));
  EXPECT_EQ(cafe->foodTableList[0]->food->quantity, 10);
  EXPECT_EQ(player.getEarnGold(EARN_FOOD_2) + player.getEarnGold(EARN_TIP_2), 1510);
}

TEST_F(BakingTest, ReputationTellsWhenMoreGuestsCome) {
  const struct {
    int floor, reputation;
    const char* next;
  } cases[] = {
      {0, 0, "(Next level: 10)"},
      {0, 15'999, "(Next level: 16,000)"},
      {0, 16'000, "You have reached maximum reputation points."},
      {1, 149, "(Next level: 150)"},
      {1, 150, "(Next level: 600)"},
      {1, 135'000, "You have reached maximum reputation points."},
  };
  // A threshold belongs to the level it opens: 149 points still look ahead to 150, and 150 already
  // to 600. The last threshold of a floor has nothing after it, so the hint on raising the
  // reputation is gone as well.
  for (const auto& each : cases) {
    shop->restaurant->specialPoint(each.floor) = each.reputation;
    auto* popup = openPopup<ShopScore>(ownFloor(each.floor));
    EXPECT_EQ(text("labelNext"), each.next);
    EXPECT_EQ(!find("labelDescription"), std::string_view(each.next).starts_with("You have"))
        << "how to raise it";
    popup->closeClicked();
    step();
  }
}

}  // namespace
