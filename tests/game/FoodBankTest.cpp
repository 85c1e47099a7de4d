/*
 * Plays the food bank from its repair to its donations, partly through the buttons and partly by
 * handing requests straight to the manager. The tests write a player's record with become and then
 * call open, which logs in and sets shop and bank anew. Opening once more at the end shows what
 * the server has kept, not just what the running game believes.
 */
#include "foodBank/FoodBank.h"

#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "delivery/FoodPicker.h"
#include "engine/system/Sound.h"
#include "foodBank/FoodBankList.h"
#include "foodBank/FoodBankUpgrade.h"
#include "rules/FoodBank.h"
#include "rules/Upgrades.h"
#include "tests/game/CourierFixture.h"

namespace {

// Both are indexes into rules::DONATION_PLACES, and player.foodBankCnt is indexed the same way.
constexpr int SOUP_KITCHEN = 0;
constexpr int SCHOOL = 1;

// Old and rich enough for the repair, with ramen for many donations.
class FoodBankTest : public CourierTest {
 protected:
  FoodBankTest() {
    become({{"level", "100"},
            {"gold", "12000000"},
            {"cash", "1000"},
            {"foodStorageInfo", sent("<fi><o c='0' i='0' q='800'/></fi>")}});
    open();
  }
  void open() {
    login();
    shop = openShop();
    bank = shop->thing<FoodBank>();
    step(2);
  }
  // Skips the day of waiting by writing the finished upgrade into the record. The open has to
  // follow, as the bank only learns of it with a new login.
  void haveRepaired() {
    become({{"upgradeInfo", levels({{rules::UPGRADE_FOOD_BANK, 1}})}});
    open();
  }
  // Needs the bank's screen in front. It takes the first card found in the picker, which is the
  // ramen in these tests.
  void donate() {
    press("btnDonate");
    const engine::Node* card = findIn(openedPopup<FoodPicker>(), "btnBack");
    ASSERT_TRUE(card);
    touch(card->toScreen({100, 100}));
    press("btnConfirm");
  }
  const FoodInfo* ramen() const { return user.cookBookInfoManager->getFoodInfoById(0, 0, 0); }
  // What a dishonest game would send.
  bool gives(Donation donation, bool takesDishes = true) {
    open();
    donation.food = ramen();
    const int portions = rules::DONATION_PLACES[donation.place].portions;
    // The dishes leave the game's own stock before the request goes out. Without this step the
    // server is offered a donation for which nothing was taken.
    if (takesDishes) ramen()->fetchFood(portions, donation.usedStorage);
    return agreesTo(*game->foodBankManager, [&] { game->foodBankManager->foodBankDonate(donation); });
  }
  // Tells whether the server agrees to end the soup kitchen's wait for that price; 1 is refused
  // and 20 is accepted.
  bool endsWait(int viroru) {
    return agreesTo(*game->foodBankManager,
                    [&] { game->foodBankManager->foodBankGet(SOUP_KITCHEN, viroru); });
  }

  // Both belong to the shop that was opened last, so each open() replaces them.
  MyShop* shop = nullptr;
  FoodBank* bank = nullptr;
};

TEST_F(FoodBankTest, ItsRepairTakesADay) {
  listGoals();
  const int reputation = shop->getSpecialPoint();
  bank->foodBankClicked();
  step(2);
  touch(findIn(openedPopup<FoodBankUpgrade>(), "btnGold")->toScreen({10, 10}));
  press("btnConfirm");
  EXPECT_EQ(bank->getRemainingTime(), 86'400);
  // One second past the 86,400 of the repair; the steps after it let the game notice the end and
  // tell the server.
  setTime(host.clock().now() + 86'401);
  step(2);
  settle();
  EXPECT_EQ(bank->upgradeLevel, 1);
  // The repaired bank brings one guest on top of those that the reputation brings.
  EXPECT_EQ(shop->getGuestCnt(), QtUtil::getOrgGuestCnt(shop->getSpecialPoint()) + 1);
  EXPECT_EQ(game->achievementManager->getAchievementInfo(ACHIEVEMENT_REPUTATION)->cnt,
            shop->getSpecialPoint());

  open();
  EXPECT_EQ(bank->upgradeLevel, 1);
  EXPECT_EQ(shop->getSpecialPoint(), reputation + 500);
  EXPECT_EQ(player.specialPoint, shop->getSpecialPoint());
  // The repair has cost 10,000,000 of the 12,000,000 gold.
  EXPECT_EQ(player.gold, 2'000'000);
}

TEST_F(FoodBankTest, APlaceTakesDishesAgainAfterItsWaitOrForViroru) {
  const int exp = ramen()->getPrice() / 10;
  // A donation brings a tenth of the ramen's price as experience. Starting that much below 100,
  // the first one reaches exactly 100, which gives level 1 with nothing left over.
  become({{"foodBankExp", std::to_string(100 - exp)}});
  haveRepaired();
  listGoals();
  const int portions = ramen()->getFoodCnt();
  // The reward is drawn and may be either of the two, so only their sum can be foretold.
  const double jewels = player.cash + player.diamond;
  bank->foodBankClicked();
  step(2);
  EXPECT_EQ(find<engine::Label>("labelLock")->text(), "Unlocks at level 2");
  donate();
  EXPECT_EQ(bank->getSecondsLeft(SOUP_KITCHEN), 3600);
  login();
  EXPECT_EQ(player.cash + player.diamond, jewels + 1);
  expectCounted({{ACHIEVEMENT_FOOD_BANK, 1}, {-CHALLENGE_FOOD_BANK, 1}}, [this] { open(); });
  EXPECT_EQ(std::pair(player.foodBankLevel, player.foodBankExp), std::pair(1, 0));
  EXPECT_EQ(ramen()->getFoodCnt(), portions - 100);

  // Read only now, because the drawn reward may have raised it.
  const double viroru = player.cash;
  bank->foodBankClicked();
  step(2);
  press("btnInstant");
  press("btnConfirm");
  EXPECT_EQ(player.cash, viroru - 20);
  donate();
  // Exactly the 3600 seconds of the wait, so the place has to take dishes again in that very
  // second.
  setTime(host.clock().now() + 3600);
  step(2);
  donate();
  open();
  EXPECT_EQ(player.foodBankCnt[SOUP_KITCHEN], 3);
  // The first donation went into the new level, so only the second and the third count here.
  EXPECT_EQ(player.foodBankExp, 2 * exp);
}

TEST_F(FoodBankTest, TakesDessertsFromTheSecondFloor) {
  haveRepaired();
  const auto choose = [this](const char* floor) {
    press(floor);
    step(2);
  };
  bank->foodBankClicked();
  step(2);
  press("btnDonate");
  choose("btnFloor2");
  press("btnConfirm");
  EXPECT_TRUE(findIn(openedPopup<FoodPicker>(), "btnBack")) << "without a second floor the first one stays";

  become({{"upgradeInfo", levels({{rules::UPGRADE_FOOD_BANK, 1}, {rules::UPGRADE_STAIR, 1}})},
          {"cafe.decoInfo", sent("<di h='7' v='7'><ft i='0' f='1' h='0' v='4'/></di>")},
          {"cafe.foodInfo", sent("<fi><o c='0' i='0' q='150' f='1'/></fi>")}});
  // The shop comes first because the cafe is opened on it, and the cafe's own record is fetched
  // before its screen is shown.
  const auto openBoth = [this] {
    open();
    EXPECT_TRUE(agreesTo(*game->cafeManager, [&] { game->cafeManager->getCafeInfo(); }));
    Cafe::open(shop);
    step(2);
  };
  openBoth();
  const int portions = ramen()->getFoodCnt();
  bank->foodBankClicked();
  step(2);
  press("btnDonate");
  choose("btnFloor2");
  EXPECT_EQ(host.sound().played().back(), "mp3/foodBankList.mp3");
  const engine::Node* card = findIn(openedPopup<FoodPicker>(), "btnBack");
  ASSERT_TRUE(card);
  touch(card->toScreen({100, 100}));
  press("btnConfirm");
  openBoth();
  // 150 portions lay on the second floor and the soup kitchen takes 100. The ramen of the first
  // floor must not be touched, though it is the same dish.
  EXPECT_EQ(user.cookBookInfoManager->getFoodInfoById(0, 0, 1)->getFoodCnt(), 50);
  EXPECT_EQ(ramen()->getFoodCnt(), portions);
  EXPECT_EQ(player.foodBankCnt[SOUP_KITCHEN], 1);
}

TEST_F(FoodBankTest, TheServerRefusesWhatNoPlaceTakes) {
  // Exactly one of the two rewards may be claimed, and only one piece of it.
  const Donation honest{.place = SOUP_KITCHEN, .cash = 1};
  EXPECT_FALSE(gives(honest)) << "it is broken";
  haveRepaired();
  EXPECT_FALSE(gives(honest, false)) << "no dish has gone";
  EXPECT_FALSE(gives({.place = SCHOOL, .cash = 1})) << "it is locked";
  EXPECT_FALSE(gives({.place = SOUP_KITCHEN, .diamond = 1, .cash = 1})) << "one of them is drawn";
  EXPECT_TRUE(gives(honest));
  EXPECT_FALSE(gives(honest)) << "its time hasn't come";
  EXPECT_FALSE(endsWait(1)) << "that costs more";
  EXPECT_TRUE(endsWait(20));
  EXPECT_TRUE(gives(honest));
  open();
  // Seven donations were tried and two accepted; the refused ones leave no trace in the count.
  EXPECT_EQ(player.foodBankCnt[SOUP_KITCHEN], 2);
}

}  // namespace
