/*
 * Decorates the ramen's plate in its editor and checks what is paid, what is refused and what
 * survives a restart. An item is first laid loosely on the plate, is bought or taken from the
 * storage with btnCheck, and is saved with the plate when the editor is left. Most tests therefore
 * end with an empty restart, which reads everything back from the server. A restart or btnBack
 * ends the editor, so a reference to it must not be used afterwards.
 */
#include "fooddeco/FoodDeco.h"

#include "cipher/Base64.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "engine/node/Label.h"
#include "fooddeco/FoodDecoShop.h"
#include "fooddeco/FoodDecoUpgrade.h"
#include "fooddeco/PlateArea.h"
#include "shop/ShopInfoManager.h"
#include "tests/game/ServedFixture.h"
#include "tutorial/TutorialManager.h"

namespace {

// The kept values show the area: x from -325 to 325 and y from -70 to 530. An unturned picture of
// 100 by 40 stops with its middle at -325 + 50 = -275. Turned by 90 degrees it is only 40 wide, so
// its middle may go to -325 + 20 = -305.
TEST(PlateAreaTest, ATurnedPictureStaysWhole) {
  const engine::Size picture{100, 40};
  struct {
    engine::Vec2 middle;
    int rotation;
    engine::Vec2 kept;
  } const cases[] = {
      {{0, 100}, 45, {0, 100}},     {{-400, 100}, 0, {-275, 100}}, {{-400, 100}, 90, {-305, 100}},
      {{400, -200}, 0, {275, -50}}, {{0, 900}, 180, {0, 510}},
  };
  for (const auto& one : cases) EXPECT_EQ(checkBoundary(one.middle, picture, one.rotation), one.kept);
}

// A new player decorates the ramen's plate; the server has the last word on what they pay and have.
class FoodDecoTest : public ServedTest {
 protected:
  FoodDecoTest() { restart({}); }

  // An empty record changes nothing on the server, so restart({}) shows what was really saved.
  void restart(const std::map<std::string, std::string>& record) {
    if (!record.empty()) become(record);
    login();
    openShop();
  }
  // Somebody who has cooked ramen for three stars.
  void restartWithRoom() {
    restart({{"gold", "50000"},
             {"cash", "500"},
             {"foodBaseInfo", cipher::base64_encode("<foodInfo><food><chefId>0</chefId><foodId>0</foodId>"
                                                    "<cookingCnt>50</cookingCnt></food></foodInfo>")}});
  }
  // Looked up on each call, so that after a restart it is the newly loaded dish.
  FoodInfo& ramen() { return *user.cookBookInfoManager->getFoodInfoById(0, 0, 0); }
  // Takes the player's way through the cookbook of the first oven.
  FoodDeco& open() {
    CookBook::open(game->myShop->ovenList[0]);
    step(3);
    press("btnDeco");
    return *openedPopup<FoodDeco>();
  }
  // Toast corners: plain, fresh, and the best.
  const FoodDecoItemInfo& toast(int grade) {
    // The grades of one item lie six ids apart: 0, 6 and 12 for the grades 0, 1 and 2.
    return *game->shopInfoManager->getFoodDecoInfoById(0, 2, 6 * grade);
  }
  // installItem only lays the item down; btnCheck asks for the price and btnConfirm pays it.
  void buy(FoodDeco& editor, int grade = 0) {
    ASSERT_TRUE(editor.installItem(toast(grade), FoodDeco::FROM_SHOP));
    step();
    press("btnCheck");
    press("btnConfirm");
  }
  // On what lies in front.
  void press(const char* button) {
    // Popups lie on top of each other and share button names, so the search is limited to the
    // uppermost. There has to be one. The settling lets the server answer before the test goes on.
    tap(button, openPopups().back());
    settle();
    step(6);
  }
  std::string told() {
    const auto* text = find<engine::Label>("ttf");
    return text ? text->text() : "";
  }
  // As game and server agree on it.
  std::string plate() { return CookBookInfoManager::foodDecoInfoToXml2(&ramen()); }
};

TEST_F(FoodDecoTest, ABoughtSideDishLiesAsItWasLeft) {
  const double gold = player.gold;
  const int price = ramen().getPrice();
  FoodDeco& editor = open();
  ASSERT_TRUE(editor.installItem(toast(0), FoodDeco::FROM_SHOP));
  step();
  press("btnRotate");
  press("btnRotateRight");
  press("btnFlip");
  press("btnCheck");
  EXPECT_EQ(told(), "Do you want to buy 'Toast Corner'\nfor 1,000 Gold?");
  press("btnConfirm");
  EXPECT_EQ(player.gold, gold - 1000);
  EXPECT_EQ(ramen().getPrice(), price);  // until the server agrees
  // Leaving the editor saves the plate, and only then does the toast raise the price of the dish,
  // here by 1.
  press("btnBack");
  EXPECT_FALSE(openedPopup<FoodDeco>());
  EXPECT_EQ(ramen().getPrice(), price + 1);

  // Kept as text before the restart, so that place, turn and flip are all compared with what the
  // server returns.
  const std::string left = plate();
  EXPECT_NE(left.find("y='150' f='1' r='1' t='9'"), std::string::npos) << left;
  restart({});
  EXPECT_EQ(plate(), left);
  EXPECT_EQ(player.gold, gold - 1000);
}

TEST_F(FoodDecoTest, ButtonsStayOnTheScreenWhereverTheDishGoes) {
  FoodDeco& editor = open();
  ASSERT_TRUE(editor.installItem(toast(0), FoodDeco::FROM_SHOP));
  step();
  // Drags the dish down by 370 towards the lower edge, where buttons hanging below it would leave
  // the screen. A step after each event lets the game handle them one by one.
  host.input().fingerDown(0, {540, 340});
  step();
  host.input().fingerMoved(0, {540, 710});
  step();
  host.input().fingerUp(0, {540, 710});
  step();
  const engine::Node* button = find("btnCancel");
  ASSERT_TRUE(button);
  // Screen coordinates grow downwards, so this is the button's lower edge.
  EXPECT_LE(button->toScreen({0, button->size().height}).y, host.visibleSize().height);
  press("btnCancel");
  EXPECT_TRUE(editor.sideDishes().empty());
}

// A newcomer's plate has room for a single side dish. The second is refused by installItem itself,
// before any price is asked.
TEST_F(FoodDecoTest, AFullPlateTakesNoMore) {
  FoodDeco& editor = open();
  buy(editor);
  EXPECT_FALSE(editor.installItem(toast(0), FoodDeco::FROM_SHOP));
  step();
  EXPECT_EQ(told(),
            "You already have all side dishes.\nYou need to make the food\n10 more times to add a sidedish.");
}

// What isn't paid for is lost.
TEST_F(FoodDecoTest, GoingToTheBackgroundSavesThePlate) {
  restartWithRoom();
  FoodDeco& editor = open();
  buy(editor);
  // This one is still loose when the game is paused, as nobody has confirmed its price.
  ASSERT_TRUE(editor.installItem(toast(1), FoodDeco::FROM_SHOP));
  game->onPause();
  settle();
  // Pausing saves but doesn't clear the editor, so the loose one still lies there. The restart
  // then finds only the paid one, and 50,000 - 1,000 gold.
  EXPECT_EQ(editor.sideDishes().size(), 2U);
  restart({});
  ASSERT_EQ(ramen().sideDishes.size(), 1U);
  EXPECT_EQ(ramen().sideDishes[0]->grade, 0);
  EXPECT_EQ(player.gold, 49'000);
}

// Until the plate is saved the server still finds it in the storage, whatever else the game tells it.
TEST_F(FoodDecoTest, OneFromTheStorageIsNeverTwoNorNone) {
  restart({{"foodstuffStorageInfo", cipher::base64_encode("<si><o a='0' b='2' i='0' c='2'/></si>")}});
  const double gold = player.gold;
  FoodDeco& editor = open();
  ASSERT_TRUE(editor.installItem(toast(0), FoodDeco::FROM_STORAGE));
  step();
  press("btnCheck");
  // Two were stored; one has now moved to the plate, though only in the game.
  EXPECT_EQ(game->foodstuffStorageManager->getCnt(0, 2, 0), 1);
  // Another request comes between laying the toast and saving the plate. Afterwards there must
  // still be two in all, one stored and one on the plate.
  EXPECT_TRUE(agreesTo([&] { user.sidedishSell(0, 0, 0); }));
  press("btnBack");
  restart({});
  EXPECT_EQ(game->foodstuffStorageManager->getCnt(0, 2, 0), 1);
  EXPECT_EQ(ramen().sideDishes.size(), 1U);
  EXPECT_EQ(player.gold, gold);
}

// An upgrade sells the old item for a quarter of its price and buys the new one in full. From
// grade 0 to 1 that is 250 gold back and 10,000 to pay; grade 2 is paid with 100 viroru instead.
TEST_F(FoodDecoTest, UpgradesCostWhatTheSaleDoesNotBring) {
  restartWithRoom();
  FoodDeco& editor = open();
  buy(editor);
  buy(editor);
  const double gold = player.gold;
  press("btnUpgrade");
  auto* screen = openedPopup<FoodDecoUpgrade>();
  ASSERT_TRUE(screen);
  // A reference, so it follows each exchange on the plate.
  const auto& dishes = editor.sideDishes();

  // One is taken back, one saved for gold and one for viroru.
  screen->upgrade(dishes[0], toast(1));
  EXPECT_EQ(player.gold, gold + 250 - 10'000);
  screen->askToCancel(dishes[0]);
  step();
  press("btnConfirm");
  EXPECT_EQ(player.gold, gold);
  EXPECT_EQ(dishes[0]->id, toast(0).id);
  screen->upgrade(dishes[0], toast(1));
  screen->upgrade(dishes[1], toast(2));
  press("btnSave");
  EXPECT_EQ(told(), "Saved successfully.");
  press("btnConfirm");

  // What isn't saved stays undone, also when the game doesn't come back.
  screen->upgrade(dishes[0], toast(2));
  game->onPause();
  settle();
  restart({});
  EXPECT_EQ(ramen().sideDishes.at(0)->grade, 1);
  EXPECT_EQ(ramen().sideDishes.at(1)->grade, 2);
  EXPECT_EQ(player.gold, gold + 500 - 10'000);
  // 500 - 100 for the saved upgrade to grade 2. The unsaved one would have cost another 100 and
  // left 300.
  EXPECT_EQ(player.cash, 400);
}

// The editor has the server hear of them before the plate changes.
TEST_F(FoodDecoTest, GuestsHavePaidForThePlateThatTheyWereServed) {
  std::string plate = "<f>";
  // These are the best toasts, id 12. Together they add 18 to the price of each portion.
  for (int i = 0; i < MASTER_GRADE; ++i) plate += "<o a='0' b='2' i='12'/>";
  restart({{"foodBaseInfo", cipher::base64_encode("<foodInfo><food><chefId>0</chefId><foodId>0</foodId>"
                                                  "<cookingCnt>250</cookingCnt><foodDecoInfo2>" +
                                                  cipher::base64_encode(plate + "</f>") +
                                                  "</foodDecoInfo2></food></foodInfo>")}});
  constexpr int portions = 20;
  const int paid = portions * ramen().getPrice();
  EXPECT_EQ(paid, portions * (ramen().price + 18));
  // Books a sale of 20 portions in the game alone, at the decorated price. The server hasn't heard
  // of it yet.
  game->myShop->foodTableList.front()->food->quantity -= portions;
  player.earnGold(EARN_FOOD, paid);
  user.addGold(paid);

  const FoodDeco& editor = open();
  // They all lie at the same place, so the last in the list is the uppermost and gets the touch.
  // Each round sells that one, until the plate is empty.
  for (int i = 0; i < MASTER_GRADE; ++i) {
    const engine::Sprite& dish = *editor.sideDishes().back()->sprite;
    touch(dish.toScreen({dish.size().width / 2, dish.size().height / 2}));
    step();
    press("btnGold");
    press("btnConfirm");
  }
  const double gold = player.gold;
  press("btnBack");
  restart({});
  // Had the plate been emptied first, the 20 portions would count at the plain price, 20 * 18 =
  // 360 gold less.
  EXPECT_EQ(player.gold, gold);
  EXPECT_TRUE(ramen().sideDishes.empty());
}

TEST_F(FoodDecoTest, TheTutorialGivesTheFirstOne) {
  restart({});
  teach(rules::ADD_SIDE_DISH);
  const double gold = player.gold;
  FoodDeco& editor = open();
  // Inside the editor this opens the shop. The item is laid down by code and not by a tap there,
  // so the shop has to be closed by hand.
  press("btnDeco");
  ASSERT_TRUE(editor.installItem(toast(0), FoodDeco::FROM_SHOP));
  openedPopup<FoodDecoShop>()->closeClicked();
  step();
  press("btnCancel");
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "You need to finish the tutorial.");
  press("btnConfirm");
  // The step isn't done while the side dish can still be moved.
  game->onPause();
  settle();
  game->onResume();
  EXPECT_EQ(game->tutorialManager->step, rules::ADD_SIDE_DISH);
  press("btnCheck");
  // The hand now points at the next button, and its lower edge has to be on the screen too.
  const engine::Node* hand = find("sprHand");
  ASSERT_TRUE(hand);
  EXPECT_LT(hand->toScreen({0, hand->size().height}).y, host.visibleSize().height);
  press("btnBack");
  EXPECT_EQ(game->tutorialManager->step, rules::HIRE_CHEF);
  // The step, the toast and the untouched gold must also be what the server remembers.
  restart({});
  EXPECT_EQ(game->tutorialManager->step, rules::HIRE_CHEF);
  EXPECT_EQ(ramen().sideDishes.size(), 1U);
  EXPECT_EQ(player.gold, gold);
}

TEST_F(FoodDecoTest, ASideDishIsSoldForAQuarter) {
  restartWithRoom();
  FoodDeco& editor = open();
  buy(editor);
  buy(editor, 1);
  const double gold = player.gold;
  // Both were laid down at the same place, and the later one gets the touch. It cost 10,000, so a
  // quarter is 2,500.
  touch({540, 340});  // the upper one
  press("btnGold");
  EXPECT_EQ(told(), "Do you want to sell\nFine Toast Corner\nfor 2,500 Gold?");
  press("btnConfirm");
  press("btnBack");
  restart({});
  ASSERT_EQ(ramen().sideDishes.size(), 1U);
  EXPECT_EQ(player.gold, gold + 2500);
}

}  // namespace
