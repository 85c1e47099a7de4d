/*
 * Lets a player shop at random in the cafe's food store for many visits and checks after each step
 * that the server agrees with the game. Each helper first does the game's part, such as taking the
 * ingredients or paying, and then sends the request, so that both sides have reckoned the same
 * purchase on their own. At the end the player's state is loaded again and must equal what the
 * game had. Two more tests cover shelves that were filled beyond the usual and the store's buttons
 * during the tutorial.
 */
#include "foodStore/FoodStore.h"

#include <random>
#include <set>

#include "engine/node/Label.h"
#include "foodStore/FoodStoreShelf.h"
#include "pantry/PantryManager.h"
#include "rules/Upgrades.h"
#include "tests/game/CafeFixture.h"
#include "tutorial/CafeTutorialManager.h"
#include "user/UpgradeManager.h"

namespace {

// The cafe has its store and its pantry, and the player can pay for all that they want.
class FoodStoreTest : public CafeTest {
 protected:
  // The record is written before goUp(), which brings the player into the cafe with it. The large
  // sums keep the random shopping from running out of money.
  FoodStoreTest() {
    become({{"gold", "90000000"},
            {"cash", "9000"},
            {"diamond", "9000"},
            {"giftCard", "900"},
            {"cafe.foodStoreItem1", "99"},
            {"cafe.foodStoreItem2", "99"},
            {"cafe.foodStoreItem3", "99"},
            {"cafe.upgradeInfo", sent("<upgradeInfo><upgrade><category>25</category><itemId>0</itemId>"
                                      "<upgradeLevel>29</upgradeLevel></upgrade></upgradeInfo>")}});
    goUp();
  }

  // Both ends can come up. The generator is a member with a fixed seed, so each run makes the same
  // choices and a failing visit can be repeated.
  int random(int least, int most) { return std::uniform_int_distribution(least, most)(m_random); }
  void wait(int seconds) { setTime(host.clock().now() + seconds); }

  // From the shelves, or for a recipe with what they don't have yet.
  void buyAny(bool inARush) {
    int cash = 0;
    int gold = 0;
    std::set<std::pair<int, int>> chosen;
    for (int kinds = random(1, inARush ? 5 : 12); kinds > 0; --kinds) {
      const int shelf = random(0, 1);
      const int place = random(0, 7);
      const int inStock = store.stock(shelf, place).count;
      // The pantry's room is asked for again with each kind, because what was bought before takes
      // some of it.
      const int units =
          std::min(pantry.getRoom(), inARush ? random(1, store.getMaxStock(shelf)) : random(0, inStock));
      // A place is bought from at most once per purchase. Zero units are tested first, so a place
      // that gave nothing isn't marked and may still be chosen later.
      if (units == 0 || !chosen.emplace(shelf, place).second) continue;
      // Units beyond the stock are rushed and cost cash, the others gold: 8 wanted with 3 in stock
      // makes 5 rushed and 3 for gold. While the booster runs nothing counts as rushed, and all 8
      // cost gold.
      const int rushed = store.booster() == FoodStoreManager::RUNNING ? 0 : std::max(units - inStock, 0);
      const int price = game->shopInfoManager->getIngredientInfo(shelf, place)->price;
      store.buy(shelf, place, units);
      cash += rules::priceOfRush(price, rushed);
      gold += price * (units - rushed);
      wait(inARush ? 0 : random(0, 90));
    }
    // All kinds are paid for together and reported in one request. It is sent even if no kind was
    // taken, with a cash price of 0.
    player.buyGold(gold);
    player.gold -= gold;
    player.cash -= cash;
    ASSERT_TRUE(agreesTo(store, [&] { store.updateFoodStore(cash); })) << store.getErrMsg();
  }
  void throwAwayAny() {
    if (pantry.ingredients().empty()) return;
    // This is a copy on purpose: minusIngredient() changes the list it comes from, and the request
    // still needs the shelf, the number and the count afterwards.
    const PantryInfo one = pantry.ingredients()[random(0, static_cast<int>(pantry.ingredients().size()) - 1)];
    pantry.minusIngredient(one.shelfId, one.foodId, one.cnt);
    ASSERT_TRUE(agreesTo(pantry, [&] { pantry.removePantryItem(one.shelfId, one.foodId, one.cnt); }));
  }
  void enlargeAny() {
    FoodStoreShelfInfo* shelf = shop->thing<FoodStore>()->getShelfInfo(random(0, 4));
    // A shelf at its highest level has no next one, and there is nothing to buy.
    if (!shelf->getLevelInfo(shelf->upgradeLevel + 1)) return;
    const engine::Ref<UpgradeManager> upgrades = engine::make<UpgradeManager>();
    // The price is taken while the shelf still has its old level. setUpgrade() comes last, after
    // the server has agreed.
    player.gold -= shelf->getUpgradePrice().front().count;
    ASSERT_TRUE(agreesTo(*upgrades, [&] { upgrades->upgrade(rules::UPGRADE_FOOD_STORE, shelf->number()); }));
    shelf->setUpgrade(0);
  }
  void boost() {
    if (store.booster() == FoodStoreManager::RUNNING) return;
    // The price is read once, before resetBuyTime(), so the diamonds taken here and the price sent
    // to the server are the same number.
    const int price = store.getBoosterPrice();
    store.resetBuyTime();
    player.diamond -= price;
    ASSERT_TRUE(agreesTo(store, [&] { store.boost(price); })) << store.getErrMsg();
  }

  // These are bound to the game's managers before the constructor's body runs and are used after
  // each later goUp(). That works as long as goUp() refills the managers instead of replacing
  // them.
  FoodStoreManager& store = *game->foodStoreManager;
  PantryManager& pantry = *game->pantryManager;

 private:
  std::mt19937 m_random{7};
};

// Days of shopping: the server reckons what the shelves could give, and never refuses what the game sells.
TEST_F(FoodStoreTest, GameAndServerAgreeOnEveryIngredient) {
  // An ASSERT in a helper leaves just that helper, so the loop itself has to stop at a fatal
  // failure. Otherwise every later visit would fail as well and hide the first one, whose number
  // the trace gives.
  for (int visit = 0; visit < 150 && !HasFatalFailure(); ++visit) {
    SCOPED_TRACE(visit);
    // One visit in four comes after a break of up to 3000 seconds, the others within a minute, so
    // both refilled and half-empty shelves are met.
    wait(random(0, 3) == 0 ? random(0, 3000) : random(0, 60));
    // Of the 21 numbers, one enlarges a shelf, one boosts, six throw something away, six buy
    // calmly and seven buy in a rush.
    const int what = random(0, 20);
    if (what == 0) enlargeAny();
    if (what == 1) boost();
    if (what >= 2 && what < 8) throwAwayAny();
    if (what >= 8) buyAny(what >= 14);
  }
  const std::string left = pantry.pantryInfoToXml2();
  const std::string stock = store.foodStoreInfoToXml2();
  const double gold = player.gold;
  const int cash = player.cash;
  const int diamonds = player.diamond;
  // What the game believed was noted above. Loading the player again replaces it with the server's
  // view, and any difference that slipped through the single requests shows here.
  goUp();
  EXPECT_EQ(pantry.pantryInfoToXml2(), left);
  EXPECT_EQ(store.foodStoreInfoToXml2(), stock);
  EXPECT_EQ(player.gold, gold);
  EXPECT_EQ(player.cash, cash);
  EXPECT_EQ(player.diamond, diamonds);
}

// A season's larger shelves were full when it ended.
TEST_F(FoodStoreTest, WhoLearnsAfterTheSeasonStillGetsTheirIngredients) {
  std::string full;
  for (int shelf = 0; shelf < rules::SHELVES; ++shelf)
    for (int place = 0; place < rules::INGREDIENTS_PER_SHELF; ++place)
      full += "<i s='" + std::to_string(shelf) + "' f='" + std::to_string(place) + "' c='6' t='1'/>";
  // Every place on every shelf gets the same count in the record, and goUp() loads it.
  become({{"cafe.foodStoreInfo", sent("<f>" + full + "</f>")}});
  goUp();
  ASSERT_TRUE(agreesTo(*game->cafeManager, [&] { game->cafeManager->managerSkillUp(0, 5, told); }));
  // The game adds the skill once the server has accepted it. The stock then reads exactly what the
  // shelf may hold, and the purchase below shows that the server reckons the same.
  game->cafeManager->addSkill();
  EXPECT_EQ(store.stock(0, 0).count, store.getMaxStock(0));
  buyAny(false);
}

TEST_F(FoodStoreTest, TheTutorialSaysWhyOtherButtonsWait) {
  cafe->showCafe(false);
  game->cafeTutorialManager->step = rules::BUY_INGREDIENTS;
  game->cafeTutorialManager->active = true;
  // The step is set before the shelf opens, so the window is under the tutorial's rule from the
  // start.
  openPopup<FoodStoreShelf>(nullptr);
  step(3);
  for (const char* button : {"btnLeft", "btnRight", "btnSkill", "btnClose"}) {
    SCOPED_TRACE(button);
    press(button);
    // The label must exist before its text is read, hence the ASSERT. Confirming closes the
    // message, so the next button can be reached.
    ASSERT_TRUE(find("ttf"));
    EXPECT_EQ(find<engine::Label>("ttf")->text(), "You need to finish the tutorial.");
    press("btnConfirm");
  }
}

}  // namespace
