/*
 * Plays through compounding, selling and placing side dishes by pressing the real buttons and
 * reading the messages that appear. Each test describes the storage in a short text, and begin()
 * hands it to the served player, logs in and opens a plate on the first oven. From there the
 * storage or the shop of side dishes is opened. Where the outcome has to last,
 * expectServerAgrees() logs in once more and compares what comes back with what the game showed
 * before.
 */
#include "fooddeco/FoodDecoStorage.h"

#include "cipher/Base64.h"
#include "common/QtList.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/OvenDeco.h"
#include "deco/StorageSale.h"
#include "engine/node/Label.h"
#include "fooddeco/FoodDecoShop.h"
#include "tests/game/ServedFixture.h"
#include "tutorial/TutorialManager.h"

namespace {

// A player before a plate, with the shop and the storage of side dishes. The server has the last word on what
// they have.
class SideDishListsTest : public ServedTest {
 protected:
  // `stored` are the elements of the storage's text.
  void begin(const std::string& stored) {
    // In each element a is the category, b the list, i the id and c the count, matching the
    // arguments of stored().
    become({{"gold", "5000"}, {"foodstuffStorageInfo", cipher::base64_encode("<si>" + stored + "</si>")}});
    start();
  }
  // May run again in the middle of a test. The shop and the plate are replaced, so pointers taken
  // from the old ones must not be used afterwards.
  void start() {
    login();
    shop = openShop();
    plate = openPopup<FoodDeco>(user.cookBookInfoManager->getFoodInfoById(0, 0, 0), shop->ovenList.front(),
                                engine::Callback<>());
    step();
  }
  void openStorage() {
    plate->storageClicked();
    step(3);
  }
  void pressEntry(int place) {
    // Entries are 280 wide, and the first has its middle at 140, so place 2 is touched at 140 +
    // 560 = 700.
    touch({140 + 280 * static_cast<float>(place), 120});
    settle();
    step(3);
  }
  std::string told() {
    const auto* text = find<engine::Label>("ttf");
    return text ? text->text() : "";
  }
  // Reads what it says, and goes on.
  std::string answer() {
    // The text has to be taken before the button is pressed, since the press may close the message
    // or bring up the next.
    const std::string text = told();
    press("btnConfirm");
    return text;
  }
  std::string all() { return game->foodstuffStorageManager->storageInfoToXml2(); }
  int stored(int category, int list, int id) {
    return game->foodstuffStorageManager->getCnt(category, list, id);
  }
  // The cast is to a reference, so it throws if the first child is no QtList, where a pointer
  // would be null.
  QtList& list() { return dynamic_cast<QtList&>(*find("layerList")->children().front()); }
  void expectServerAgrees() {
    // Both values are copied before the new login. A change that was made on the screen but never
    // reached the server would show up as a difference.
    const std::string before = all();
    const double gold = player.gold;
    start();
    EXPECT_EQ(all(), before);
    EXPECT_EQ(player.gold, gold);
  }

  MyShop* shop = nullptr;
  engine::Weak<FoodDeco> plate;
};

// --- The storage ---

TEST_F(SideDishListsTest, FiveBecomeOneOfTheNextGrade) {
  // The three entries stand for the three answers: five can be compounded, four are too few, and
  // id 5 is already of high quality.
  begin("<o a='0' b='0' i='0' c='5'/><o a='0' b='0' i='1' c='4'/><o a='0' b='0' i='5' c='9'/>");
  openStorage();
  pressEntry(1);
  press("btnCompound");
  EXPECT_EQ(answer(),
            "You can compound\nif you have 5 or more side dishes.\nYou currently have 4 x Brave Sprout.");
  pressEntry(1);
  pressEntry(2);
  press("btnCompound");
  EXPECT_EQ(answer(), "You cannot compound high-quality side dishes.");

  pressEntry(0);
  press("btnCompound");
  press("btnCompoundOk");
  EXPECT_EQ(answer(), "Do you want to make 'Fine Lucky Clover' from 5 x 'Lucky Clover'?");
  EXPECT_EQ(answer(), "5 side dishes have been compounded.");
  // In this list the next grade is two ids further on, so five of id 0 become one of id 2.
  EXPECT_EQ(std::pair(stored(0, 0, 0), stored(0, 0, 2)), std::pair(0, 1));
  // Id 0 is used up and id 2 has come in, so with ids 1 and 5 there are again three cells.
  EXPECT_EQ(list().contentSize().width, 3 * DecoCell::SIZE.width);
  expectServerAgrees();
}

TEST_F(SideDishListsTest, WhatLiesOnThePlateIsNotCompounded) {
  // One of the six goes onto the plate, which leaves exactly the five that compounding needs. Had
  // the one on the plate been taken too, a side dish would be left over or the plate would be
  // empty.
  begin("<o a='0' b='0' i='0' c='6'/>");
  openStorage();
  pressEntry(0);
  press("btnInstall");
  press("btnCheck");
  openStorage();
  pressEntry(0);
  press("btnCompound");
  press("btnCompoundOk");
  press("btnConfirm");
  EXPECT_EQ(answer(), "5 side dishes have been compounded.");
  EXPECT_EQ(std::pair(stored(0, 0, 0), stored(0, 0, 2)), std::pair(0, 1));
  expectServerAgrees();
  // The login inside expectServerAgrees() has opened a new plate, and the side dish still lies on
  // it.
  EXPECT_EQ(plate->recipe().sideDishes.size(), 1U);
}

TEST_F(SideDishListsTest, AllAreCompoundedAsFarAsTheyGo) {
  // Results are compounded again: 25 of id 5 make 5 of id 11, and those make 1 of id 17. With 5 of
  // the 9 from the first list that is 5 + 25 + 5 = 35 used, and 4 stay behind.
  begin("<o a='0' b='0' i='0' c='9'/><o a='0' b='2' i='5' c='25'/><o a='7' b='2' i='5' c='30'/>");
  openStorage();
  press("btnCompoundAll");
  EXPECT_EQ(answer(), "All side dishes will be compounded automatically.");
  EXPECT_EQ(answer(), "35 side dishes have been compounded.");
  EXPECT_EQ(std::pair(stored(0, 0, 0), stored(0, 0, 2)), std::pair(4, 1));
  EXPECT_EQ(std::tuple(stored(0, 2, 5), stored(0, 2, 11), stored(0, 2, 17)), std::tuple(0, 0, 1));
  EXPECT_EQ(stored(7, 2, 5), 30) << "the best";

  // Now no kind has five left except the best, which has no next grade.
  press("btnCompoundAll");
  press("btnConfirm");
  EXPECT_TRUE(told().starts_with("There are no side dishes that can be compounded.")) << told();
  expectServerAgrees();
}

TEST_F(SideDishListsTest, TheyAreSoldUntilNoneIsLeft) {
  begin("<o a='0' b='0' i='4' c='2'/><o a='0' b='0' i='99' c='3'/>");
  openStorage();
  EXPECT_EQ(list().contentSize().width, DecoCell::SIZE.width) << "the catalogue doesn't have the other one";
  pressEntry(0);
  press("btnSell");
  press("btnSale");
  EXPECT_EQ(answer(), "Do you want to sell\n1 x 'Premium Lucky Clover'\nfor 25,000 Gold?");
  // The player began with 5,000 gold: 25,000 more make 30,000, and the second sale makes 55,000.
  EXPECT_EQ(std::pair(player.gold, stored(0, 0, 4)), std::pair(30'000.0, 1));
  // The sale stays open while one is left, and closes with the last.
  EXPECT_TRUE(openedPopup<StorageSale>());
  press("btnPlus");
  press("btnSale");
  press("btnConfirm");
  EXPECT_EQ(std::pair(player.gold, stored(0, 0, 4)), std::pair(55'000.0, 0));
  EXPECT_FALSE(openedPopup<StorageSale>());
  EXPECT_EQ(list().contentSize().width, 0);
  expectServerAgrees();
}

// --- Both, and the plate ---

TEST_F(SideDishListsTest, EachOpensWhereThePlayerWas) {
  begin("<o a='5' b='1' i='0' c='1'/>");
  plate->decoClicked();
  press("btnTab1");
  press("btnShelf3");
  list().setOffset({-300, 0});
  press("btnMove");
  EXPECT_FALSE(openedPopup<FoodDecoShop>());
  ASSERT_TRUE(openedPopup<FoodDecoStorage>());
  // Buttons count from 1 and the text from 0: tab 6 with shelf 2 shows category 5, list 1, where
  // the only side dish is.
  press("btnTab6");
  press("btnShelf2");
  pressEntry(0);
  press("btnInstall");
  EXPECT_FALSE(openedPopup<FoodDecoStorage>());
  EXPECT_TRUE(plate->isVisible());

  plate->decoClicked();
  step(3);
  // The button of the current shelf is disabled, so this tells which one is open. Shop and storage
  // each remember their own place.
  EXPECT_FALSE(find<engine::Button>("btnShelf3")->isEnabled());
  EXPECT_EQ(list().offset().x, -300);
  press("btnMove");
  EXPECT_FALSE(find<engine::Button>("btnTab6")->isEnabled());
}

TEST_F(SideDishListsTest, TheTutorialLeadsToOneSideDish) {
  begin("");
  teach(rules::ADD_SIDE_DISH);
  plate->decoClicked();
  step(3);
  EXPECT_FALSE(find("btnMove"));
  // During the tutorial other tabs, other shelves and the wrong side dish are all answered with
  // the same message, and the shop stays open.
  for (const char* other : {"btnTab2", "btnShelf1"}) {
    press(other);
    EXPECT_EQ(answer(), "You need to finish the tutorial.") << other;
  }
  touch({260, 120});
  EXPECT_EQ(answer(), "You need to finish the tutorial.");
  EXPECT_TRUE(openedPopup<FoodDecoShop>());
  press("btnClose");
  // Closing the shop without a choice sends the hand back one step. Only the side dish at 540, one
  // cell further than the refused one, moves it on to the next button.
  EXPECT_EQ(hand(), find("btnDeco"));
  press("btnDeco");
  touch({540, 120});
  EXPECT_FALSE(openedPopup<FoodDecoShop>());
  EXPECT_EQ(hand(), find("btnCheck"));
}

}  // namespace
