/*
 * Plays through the windows of the furniture storage by tapping named buttons and compares the
 * counts and the gold with what is left after a new login. The fixture gives the player 100000
 * gold and three chairs, then start() logs in and puts a newly opened restaurant into shop.
 * Several tests end with another start(), so their last expectations read what the server has kept
 * and not what the windows have shown. Whatever a test needs from the earlier restaurant has to be
 * taken before that call.
 */
#include "cipher/Base64.h"
#include "deco/ChairInfo.h"
#include "deco/Furnishing.h"
#include "deco/Interior.h"
#include "deco/Shopping.h"
#include "deco/Storage.h"
#include "shop/InteriorManager.h"
#include "shop/ShopLayer.h"
#include "tests/game/ServedFixture.h"

namespace {

// A player with three old chairs in the storage, and the windows with what they own. The server has the last
// word on what is left.
class DecoStorageTest : public ServedTest {
 protected:
  DecoStorageTest() {
    become({{"gold", "100000"}, {"storageInfo", cipher::base64_encode("<di><ch i='0' g='0' c='3'/></di>")}});
    start();
  }
  void start() {
    login();
    shop = openShop();
  }
  void press(const char* button) {
    tap(button);
    settle();
    step(12);
  }
  void pressFirstEntry() {
    touch({140, 250});
    settle();
    step(3);
  }
  // Closes from the top of the stack downwards. The loop ends because a closed popup leaves the
  // list; one that stayed open after closeClicked() would keep it running.
  void closeWindows() {
    while (!openPopups().empty()) openPopups().back()->closeClicked();
    step(3);
  }
  int stored() { return game->storageManager->getCnt(CHAIR, 0); }
  int price() { return game->shopInfoManager->getItemInfoById(CHAIR, 0)->getGoldSell(); }
  void openChairs() {
    storageClicked();
    step(3);
    press("btnTab2");
    pressFirstEntry();
  }

  MyShop* shop = nullptr;
};

TEST_F(DecoStorageTest, PiecesAreSoldOrPlaced) {
  const std::size_t chairs = shop->chairList.size();
  openChairs();
  // The window starts with a quantity of one and btnPlus makes it two. So one of the three chairs
  // remains, and the gold grows by twice the price.
  press("btnSell");
  press("btnPlus");
  press("btnSale");
  press("btnConfirm");
  EXPECT_EQ(std::pair(stored(), player.gold), std::pair(1, 100'000.0 + 2 * price()));
  closeWindows();

  openChairs();
  press("btnInstall");
  ASSERT_TRUE(shop->restaurant->mode<Furnishing>());
  press("btnBuy");
  press("btnCancel");  // the next one stood ready beside it
  press("btnBack");
  EXPECT_FALSE(shop->restaurant->mode());

  start();
  // The last stored chair now stands on the floor: none is stored and the list is longer by one.
  // The gold is still that of the sale, as placing an owned piece costs nothing.
  EXPECT_EQ(std::tuple(stored(), shop->chairList.size(), player.gold),
            std::tuple(0, chairs + 1, 100'000.0 + 2 * price()));
}

// The server hears of it with the arrangement.
TEST_F(DecoStorageTest, ARaisedPieceHasThePriceOfItsGrade) {
  // Item 14 shows a cash price at grade 0 and a gold price at grade 2. The icon of the other
  // currency has to be absent too, or a row that shows both would pass.
  for (const int grade : {0, 2}) {
    become({{"storageInfo",
             cipher::base64_encode("<di><ch i='14' g='" + std::to_string(grade) + "' c='1'/></di>")}});
    start();
    storageClicked();
    press("btnTab2");
    EXPECT_EQ(findIn(openedPopup<Storage>(), grade == 0 ? "sprGold" : "sprCash"), nullptr) << grade;
    EXPECT_TRUE(findIn(openedPopup<Storage>(), grade == 0 ? "sprCash" : "sprGold")) << grade;
    closeWindows();
  }
}

TEST_F(DecoStorageTest, PiecesAreSoldWhileThePlayerFurnishes) {
  // The mode is entered before the storage opens, so the sale happens on top of it. After btnBack
  // and a new login two chairs and one more price are expected, as if the player hadn't been
  // furnishing.
  ASSERT_TRUE(shop->restaurant->enter<Furnishing>());
  openChairs();
  press("btnSell");
  press("btnSale");
  press("btnConfirm");
  closeWindows();
  press("btnBack");
  EXPECT_FALSE(shop->restaurant->mode());

  start();
  EXPECT_EQ(std::pair(stored(), player.gold), std::pair(2, 100'000.0 + price()));
}

TEST_F(DecoStorageTest, PiecesOnTheFloorAreRaised) {
  // Held by a Ref because count() still reads its itemId after start() has put another restaurant
  // in place.
  const engine::Ref<ItemInfo> chair = shop->chairList.front().get();
  const auto count = [&](int grade) {
    // A new InteriorManager for each count, so that no number from before the upgrade is used
    // again.
    return engine::make<InteriorManager>(shop)->getCnt(CHAIR, chair->itemId, grade);
  };
  const int before = count(0);
  ASSERT_GT(before, 2);
  const int next = chair->getUpgradeLevel();
  // Two pieces are raised, and each costs the difference between the two grades and not the full
  // price of the higher one.
  const int cost = 2 * (chair->getGold(next) - chair->getGold());
  openPopup<Interior>();
  press("btnTab2");
  pressFirstEntry();
  press("btnPlus");
  press("btnUpgrade");
  press("btnConfirm");
  EXPECT_EQ(std::tuple(count(0), count(next), player.gold), std::tuple(before - 2, 2, 100'000.0 - cost));

  start();
  EXPECT_EQ(std::tuple(count(0), count(next), player.gold), std::tuple(before - 2, 2, 100'000.0 - cost));
}

// The menu of a tapped piece leads there. That piece gets the star, not another one that is the same, and can
// have the next one at once.
TEST_F(DecoStorageTest, ATappedPieceIsRaisedAgainAndAgain) {
  game->option->interiorTouch = 1;
  ChairInfo& chair = *shop->chairList.back();
  const int next = chair.getUpgradeLevel();
  touch(ownFloor()->shopLayer()->toScreen(shop->getTileXY(chair.tileX, chair.tileY) +
                                          engine::Vec2{Shop::TILE_WIDTH, 0}));
  step(10);
  EXPECT_FALSE(find("btnUi")) << "the menu lies there";
  press("btnRaise");
  // The window stays open between the two rounds. The grade is read from the tapped chair itself,
  // so raising an equal chair instead would fail here.
  for (const int grade : {next, next + 1}) {
    press("btnUpgrade");
    press("btnConfirm");
    EXPECT_EQ(chair.grade, grade);
  }
  closeWindows();
  step(10);
  EXPECT_TRUE(find("btnUi"));

  // The steps add up: from 0 to next and from next to next + 1 cost together what lies between the
  // first and the last grade. It is computed before start() because chair belongs to the
  // restaurant that is replaced there.
  const int cost = chair.getGold(next + 1) - chair.getGold(0);
  start();
  EXPECT_EQ(std::pair(shop->chairList.back()->grade, player.gold), std::pair(next + 1, 100'000.0 - cost));
}

}  // namespace
