/*
 * Plays through the decoration shop by touching its buttons and cards, and reads the result from
 * messages, buttons and the player's values. A test sets up a player, logs in and opens the shop
 * either from its button or directly at a shelf. Where something is bought, many tests log in
 * again and compare, which shows that the server arrived at the same numbers as the game.
 */
#include "deco/DecoShop.h"

#include "character/server/ServerInfo.h"
#include "common/Questions.h"
#include "deco/ChairInfo.h"
#include "deco/Shopping.h"
#include "deco/SocialOvenDeco.h"
#include "engine/input/ListView.h"
#include "engine/node/Label.h"
#include "rules/SeasonalRecipes.h"
#include "tests/game/ServedFixture.h"
#include "user/EventFoodInfo.h"
#include "user/Payment.h"
#include "user/VipLevel.h"

namespace {

// A player in the decoration shop; the server has the last word on what they pay and have.
class DecoShopTest : public ServedTest {
 protected:
  // The player's values must be set before the login, and the restaurant is opened after it. A
  // test that logs in again and needs the restaurant has to fetch this pointer anew.
  void begin(const std::map<std::string, std::string>& values) {
    become(values);
    login();
    shop = openShop();
  }
  void press(const char* button) {
    tap(button);
    settle();
  }
  // The entry at that place of the list.
  void pressEntry(int place) {
    // Cards are 280 apart and the first is touched at 140, so place 2 is touched at x = 700. This
    // holds while the list isn't scrolled.
    touch({140 + 280 * static_cast<float>(place), 250});
    settle();
  }
  void settle() {
    ServedTest::settle();
    step(60);
  }
  // Empty if there is no message, so comparing with "" checks that nothing is asked.
  std::string told() {
    const auto* text = find<engine::Label>("ttf");
    return text ? text->text() : "";
  }
  // The chosen tab or shelf is the button that can't be pressed. A button that isn't there counts
  // as not chosen, too.
  bool isChosen(const char* button) {
    const auto* found = find<engine::Button>(button);
    return found && !found->isEnabled();
  }
  // Needs an open shop whose list layer has the list as its first child. It is looked up each time
  // instead of being kept, as the tests change tabs in between.
  engine::ListView& list() { return dynamic_cast<engine::ListView&>(*find("layerList")->children().front()); }

  MyShop* shop = nullptr;
};

TEST_F(DecoShopTest, ItOpensWhereThePlayerWas) {
  begin({});
  decoShopClicked();
  press("btnTab2");
  press("btnShelf2");
  list().setOffset({-300, 0});
  press("btnTab3");
  press("btnTab2");
  EXPECT_TRUE(isChosen("btnShelf2"));
  EXPECT_EQ(list().offset().x, -300);
  press("btnClose");
  EXPECT_FALSE(find("btnTab2"));

  decoShopClicked();
  step();
  EXPECT_TRUE(isChosen("btnTab2") && isChosen("btnShelf2"));
  // The scroll position outlasts both a change of tab and closing the shop.
  EXPECT_EQ(list().offset().x, -300);

  // Twelve sets of recipes need two pages; turning them doesn't change the list.
  press("btnTab6");
  press("btnPageRight");
  // The buttons have the same names on both pages, so btnShelf1 here is another set than the one
  // whose list is still shown.
  EXPECT_FALSE(isChosen("btnShelf1") || find("btnPageRight"));
  press("btnShelf2");
  press("btnTab1");
  press("btnTab6");
  EXPECT_TRUE(isChosen("btnShelf2") && find("btnPageLeft"));
}

// An event begins, or a new day. What is asked at a card belongs to it, and so does a finger on it.
TEST_F(DecoShopTest, CardsThatSayTheSameStayWhenTheOffersChange) {
  begin({{"level", "12"}, {"gold", "9000000"}});
  decoShopClicked();
  // Collects the cards themselves and not their texts: equal lists mean that no card was replaced.
  const auto cards = [this] {
    std::vector<engine::Ref<engine::ListCell>> all;
    for (int i = 0; engine::ListCell* card = list().cellInSight(i); ++i) all.emplace_back(card);
    return all;
  };
  for (int tab = 1; tab <= 6; ++tab) {
    press(("btnTab" + std::to_string(tab)).c_str());
    for (int shelf = 1; shelf <= 8; ++shelf) {
      const std::string button = "btnShelf" + std::to_string(shelf);
      // Not every tab has eight shelves.
      if (!find(button)) continue;
      press(button.c_str());
      const auto before = cards();
      openedPopup<DecoShop>()->offersChanged();
      EXPECT_EQ(cards(), before) << "tab " << tab << ", shelf " << shelf;
    }
  }
}

TEST_F(DecoShopTest, CardsThatSaySomethingElseAreDealtAnewWhereTheListStands) {
  begin({{"level", "1"}});
  decoShopClicked();
  press("btnTab2");
  press("btnShelf2");
  list().setOffset({-500, 0});
  const engine::Ref<engine::ListCell> locked = list().cellInSight(3);
  const engine::Vec2 place = list().offset();
  // Set in the game alone, without the server, so that the card at this place has something else
  // to say while the shop stays open.
  player.level = 99;
  openedPopup<DecoShop>()->offersChanged();
  EXPECT_NE(list().cellInSight(3), locked);
  EXPECT_EQ(list().offset(), place);
}

TEST_F(DecoShopTest, TheTutorialLeadsToItsDecorationFromWhereverThePlayerWas) {
  begin({});
  teach(rules::BUY_DECORATION);
  decoShopClicked();
  // The hand leads to the tab, then to the shelf, and after the loop to the first card.
  for (const char* next : {"btnTab2", "btnShelf3"}) {
    step();
    EXPECT_EQ(hand(), find(next));
    // The last child is drawn over the others.
    EXPECT_EQ(openedPopup<DecoShop>()->children().back(), game->tutorialPointer())
        << "nothing hides the hand";
    press(next);
  }
  EXPECT_EQ(hand(), list().cellInSight(0));
  // Scrolls the first card out of sight, upon which the hand points to the way out. Opening the
  // shop again must bring that card back into view, although the shop otherwise restores the
  // scroll position.
  list().setOffset({-1200, 0});
  EXPECT_EQ(hand(), find("btnClose"));
  press("btnClose");
  decoShopClicked();
  step();
  ASSERT_TRUE(list().cellInSight(0));
  EXPECT_EQ(hand(), list().cellInSight(0));
}

TEST_F(DecoShopTest, WhatThePlayerIsShortOfIsSoldThere) {
  begin({{"gold", "100"}, {"cash", "0"}, {"diamond", "1"}});
  EXPECT_FALSE(canPay({{rules::GOLD, 5100}}));
  // The message names the difference: 5,100 needed less 100 at hand.
  EXPECT_EQ(told(), "You need 5,000 more Gold.\nDo you want to buy it?");
  press("btnConfirm");
  EXPECT_TRUE(isChosen("btnTab4") && isChosen("btnShelf2"));
  // Opened for a purchase, the shop shows no other tabs, and a change of offers must not bring
  // them back.
  EXPECT_FALSE(find("btnTab1"));
  openedPopup<DecoShop>()->offersChanged();
  EXPECT_FALSE(find("btnTab1")) << "an event begins";

  pressEntry(0);
  EXPECT_FALSE(find<engine::Button>("btnViroru")->isEnabled());
  touch({655, 222});  // the counter behind it has the same name
  settle();
  // One diamond brought 10,000 gold on top of the 100.
  EXPECT_EQ(std::tuple(player.gold, player.diamond), std::tuple(10'100, 0));
  pressEntry(0);
  EXPECT_EQ(told(), "You need 10 more viroru.\nDo you want to buy it?");
  press("btnConfirm");
  EXPECT_TRUE(isChosen("btnShelf1"));

  login();
  EXPECT_EQ(std::tuple(player.gold, player.diamond), std::tuple(10'100, 0));
}

TEST_F(DecoShopTest, WhoStandsBeforeItStepsAsideForWhatIsSoldThere) {
  begin({{"gold", "100"}});
  decoShopClicked();
  press("btnShelf2");
  pressEntry(0);
  ASSERT_TRUE(find("upgradeChef"));
  touch({716, 358});
  settle();
  // The chef's upgrade costs 3,000 and the player has 100. Confirming closes the upgrade window,
  // which would otherwise stand before the shelf with gold.
  EXPECT_EQ(told(), "You need 2,900 more Gold.\nDo you want to buy it?");
  press("btnConfirm");
  EXPECT_FALSE(find("upgradeChef"));
  EXPECT_TRUE(isChosen("btnTab4") && isChosen("btnShelf2"));
}

// Nothing is for sale there on this machine. The shop opens again where the player was before.
TEST_F(DecoShopTest, TheShelfOfGiftCardsSaysItselfThatItIsEmpty) {
  begin({});
  decoShopClicked();
  press("btnTab2");
  press("btnClose");
  openPopup<DecoShop>(DecoShop::GIFT_CARDS);
  EXPECT_TRUE(find("labelNothing"));
  EXPECT_EQ(told(), "");
  press("btnClose");
  decoShopClicked();
  // Being sent to the gift cards doesn't replace the tab that the shop remembers.
  EXPECT_TRUE(isChosen("btnTab2"));
  press("btnTab4");
  press("btnShelf4");
  EXPECT_TRUE(find("labelNothing"));
  press("btnClose");
  decoShopClicked();
  EXPECT_FALSE(find("labelNothing"));
  // Going there by hand does keep the tab, but the empty shelf isn't remembered: the shop falls
  // back on the first one.
  EXPECT_TRUE(isChosen("btnTab4") && isChosen("btnShelf1"));
}

TEST_F(DecoShopTest, WaitersAreHiredOneAfterTheOther) {
  begin({{"gold", "10000"}, {"level", "5"}});
  openPopup<DecoShop>(DecoShop::KITCHEN, 3);
  // The player has one server, so the third can't be hired before the second.
  pressEntry(2);
  EXPECT_EQ(told(), "Please hire a server step by step.");
  press("btnConfirm");
  pressEntry(1);
  EXPECT_EQ(told(), "It costs 4,000 Gold.\nDo you want to hire the server?");
  press("btnConfirm");
  EXPECT_EQ(shop->serverList.size(), 2U);
  // Noted after the purchase and compared after the login, so the server must have given the same
  // experience.
  const int exp = player.exp;

  login();
  shop = openShop();
  EXPECT_EQ(shop->serverList.size(), 2U);
  EXPECT_EQ(std::tuple(player.gold, player.exp), std::tuple(6000, exp));
}

TEST_F(DecoShopTest, SomeThingsWaitForTheRestaurantsReputation) {
  begin({});
  // A reference into the catalogue itself, so each window opened below sees the changed
  // requirement.
  ItemInfo& chair = *game->shopInfoManager->items(0, CHAIR).front();
  // Tries both sides of the limit: exactly enough points leave no lock, one point short does.
  for (const int needed : {player.getSpecialPoint(), player.getSpecialPoint() + 1}) {
    chair.spLock = needed;
    auto* window = openPopup<DecoShop>(DecoShop::ROOM, 0);
    step(3);
    EXPECT_EQ(find("layerSpLock") != nullptr, needed > player.getSpecialPoint());
    window->closeClicked();
    step(3);
  }
}

TEST_F(DecoShopTest, TheStandForFriendsIsSoldOnce) {
  begin({{"level", "30"}, {"socialLevel", "30"}});
  ASSERT_TRUE(shop->socialOven);
  // The owned case must come first, since the second round takes the stand away and doesn't put it
  // back.
  for (const bool isOwned : {true, false}) {
    if (!isOwned) shop->socialOven = nullptr;
    auto* window = openPopup<DecoShop>(DecoShop::SURROUNDINGS, 4);
    step(3);
    EXPECT_EQ(findIn(window, "sprExp") == nullptr, isOwned) << "with its price";
    EXPECT_FALSE(findIn(window, "layerSoldOut"));
    window->closeClicked();
    step(3);
  }
}

TEST_F(DecoShopTest, CleanersAndTakeoutStandsAreForSale) {
  begin({{"gold", "100000"}, {"level", "12"}});
  for (const int shelf : {6, 7}) {
    openPopup<DecoShop>(DecoShop::KITCHEN, shelf);
    pressEntry(0);
    EXPECT_TRUE(find("btnBuy")) << shelf;
    press("btnCancel");
  }
}

TEST_F(DecoShopTest, RoomForFriendsGrowsStepByStep) {
  begin({{"gold", "20000"}, {"socialLevel", "8"}});
  showRoomForFriends();
  // The second step is refused until the first, for 35 friends, is bought. That one costs 5,000,
  // which leaves 15,000 of the 20,000.
  pressEntry(1);
  EXPECT_EQ(told(), "Please buy '35 Friends' first.");
  press("btnConfirm");
  pressEntry(0);
  press("btnConfirm");
  EXPECT_EQ(std::tuple(player.maxFriend, player.gold), std::tuple(35, 15'000));
  login();
  EXPECT_EQ(std::tuple(player.maxFriend, player.gold), std::tuple(35, 15'000));
}

TEST_F(DecoShopTest, ARecipeOfThisMonthIsBoughtAndSwitchedOff) {
  begin({{"gold", "1000000"}, {"cash", "100"}, {"level", "10"}});
  openPopup<DecoShop>(DecoShop::RECIPES, 1);
  pressEntry(0);
  EXPECT_TRUE(told().starts_with("You can buy ")) << told();
  press("btnConfirm");
  press("btnShelf1");
  // This recipe needs level 20 and the player has 10, so only the first is bought below.
  pressEntry(1);
  EXPECT_TRUE(told().starts_with("Your shop level must be at least 20")) << told();
  press("btnConfirm");
  listGoals();
  pressEntry(0);
  press("btnConfirm");
  EXPECT_TRUE(told().starts_with("You have bought ")) << told();
  press("btnConfirm");
  EXPECT_TRUE(find("layerOn"));
  expectCounted({{ACHIEVEMENT_SEASONAL_RECIPES, 1}, {ACHIEVEMENT_RECIPES, 1}}, [this] { login(); });
  // A recipe is on once it is bought, and pressing its card again only switches it. After the
  // login it must still be bought (1) but off (0).
  pressEntry(0);
  EXPECT_TRUE(find("layerOff"));

  login();
  ASSERT_EQ(player.eventFood.size(), 1U);
  EXPECT_EQ(rules::SEASONAL_MONTHS[player.eventFood[0]->type], player.month);
  EXPECT_EQ(std::tuple(player.eventFood[0]->recipeBuy[0], player.eventFood[0]->recipeOn[0]),
            std::tuple(1, 0));
}

TEST_F(DecoShopTest, TheThemeOfTheWeekCostsLess) {
  begin({{"gold", "100000"}, {"level", "95"}});
  EXPECT_EQ(user.getDiscount(), 20);
  // The theme on sale is the position of the 20 in the list of discounts.
  const auto onSale = std::ranges::find(player.itemDiscount, 20) - player.itemDiscount.begin();
  // The shelf lists the themes backwards: theme 0 is at place 16 and theme 16 at place 0.
  openPopup<DecoShop>(DecoShop::THEMES, static_cast<int>(16 - onSale));
  pressEntry(0);
  press("btnBuy");
  press("btnCancel");
  press("btnItemBuy");
  press("btnConfirm");
  const ItemInfo& chair = *shop->chairList.back();
  EXPECT_EQ(chair.values.theme, onSale);
  // 20 percent off leaves eight tenths, so a chair of 1,000 gold would cost 800. The chair just
  // bought is the last in the list.
  EXPECT_EQ(player.gold, 100'000 - chair.values.gold * 8 / 10);
  const double gold = player.gold;
  login();
  EXPECT_EQ(player.gold, gold);
}

// Each decoration that a mastered recipe brings is there, and leads back to that recipe.
TEST_F(DecoShopTest, RewardsForMasteryAreInTheCatalogue) {
  begin({});
  for (rules::SeasonalRecipe recipe; recipe.set < rules::SEASONAL_SETS; ++recipe.set) {
    for (recipe.place = 0; recipe.place < rules::RECIPES_OF_SET; ++recipe.place) {
      const rules::MasteryReward reward = rules::rewardFor(recipe);
      // A reward in diamonds has no decoration to look up.
      if (reward.diamonds > 0) continue;
      const ItemInfo* item = game->shopInfoManager->getItemInfoById({1, reward.category}, reward.item);
      ASSERT_TRUE(item) << recipe.set << " " << recipe.place;
      EXPECT_EQ(item->values.event, 1) << item->getName();
      // The way back must give the same recipe, so two recipes can't share one decoration.
      EXPECT_EQ(rules::recipeFor(reward.category, reward.item), recipe) << item->getName();
    }
  }
}

// It is news of what was just bought there, so it doesn't wait until the player has left.
TEST_F(DecoShopTest, ANewVipLevelIsToldOverTheShop) {
  begin({});
  openPopup<DecoShop>(DecoShop::VIRORU);
  step(3);
  player.addVipExp(100);
  // The message is opened after the level was earned but before a frame has passed, so the news
  // finds it in the way and has to wait until it is confirmed.
  tell("Thank you!");
  step(3);
  EXPECT_FALSE(openedPopup<VipLevel>()) << "the player reads";
  tap("btnConfirm");
  step(3);
  ASSERT_TRUE(openedPopup<VipLevel>());
  openedPopup<VipLevel>()->closeClicked();
  step(3);
  // Once closed, the news doesn't come a second time.
  EXPECT_FALSE(openedPopup<VipLevel>());
}

}  // namespace
