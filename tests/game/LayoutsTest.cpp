/*
 * Buys, furnishes, loads and swaps layouts of the restaurant and the cafe through the storage
 * popup. Each test gives the player a floor and money first, presses the buttons and then tells
 * the layouts apart by how many chairs, ovens and food tables stand in the shop. A new login shows
 * which choices the server has kept.
 */
#include <set>

#include "deco/ChairInfo.h"
#include "deco/DecoStorage.h"
#include "deco/Furnishing.h"
#include "shop/MapPieces.h"
#include "tests/game/CafeFixture.h"
#include "tests/server/LargeFloor.h"

namespace {

class LayoutsTest : public ServedTest {
 protected:
  LayoutsTest() {
    become({{"decoInfo", largeFloor()}, {"sizeIndex", "24"}, {"cash", "700"}});
    login();
    shop = openShop();
  }
  void confirm(const char* button) {
    press(button);
    press("btnConfirm");
  }

  MyShop* shop = nullptr;
};

TEST_F(LayoutsTest, ASecondOneIsBoughtFurnishedAndBecomesTheRestaurant) {
  openPopup<DecoStorage>();
  step(5);
  // A second layout costs 500 of the 700.
  confirm("btnBuyCash");
  EXPECT_EQ(player.cash, 200);
  confirm("btnLoad2");
  // The ovens come along into the new layout, while chairs and food tables stay behind.
  EXPECT_EQ(shop->ovenList.size(), 9U);
  EXPECT_TRUE(shop->chairList.empty() && shop->foodTableList.empty());

  press("btnEdit2");
  ASSERT_TRUE(shop->restaurant->mode<Furnishing>());
  Furnishing::place(*game->shopInfoManager->getItemInfoById(CHAIR, 0), 0);
  step(2);
  press("btnBuy");
  press("btnCancel");
  confirm("btnItemBuy");
  press("btnBack");
  press("btnConfirm");  // too few chairs

  openPopup<DecoStorage>();
  step(5);
  confirm("btnPrimary2");
  confirm("btnFriend2");
  EXPECT_EQ(player.friendStorage[0], 1);
  // Loading the first layout again only shows it. After the login below, one chair instead of two
  // proves that the second is still the primary one.
  confirm("btnLoad1");
  EXPECT_EQ(shop->chairList.size(), 2U);
  EXPECT_EQ(shop->foodTableList.size(), 2U);
  login();
  shop = openShop();
  EXPECT_EQ(player.storageIndex[0], 1);
  EXPECT_EQ(player.friendStorage[0], 1);
  EXPECT_EQ(shop->chairList.size(), 1U);
}

TEST_F(LayoutsTest, EachIsShownWithItsOwnFloorAndWalls) {
  int floor = 3, wall = 5;
  // The first index is the restaurant, with 1 for the cafe; the second index of the floor and wall
  // is the layout.
  player.storageCnt[0] = 1;
  player.floorId[0][1] = floor;
  player.wallId[0][1] = wall;
  openPopup<DecoStorage>();
  step(5);
  std::set<std::string> pictures;
  for (const auto& piece : find("sprShop2")->children().front()->children())
    pictures.insert(dynamic_cast<const engine::Sprite&>(*piece).picture().name);
  EXPECT_TRUE(pictures.contains(pictureOf(0, FLOOR, floor)));
  EXPECT_TRUE(pictures.contains(pictureOf(0, WALL, wall)));
}

TEST_F(LayoutsTest, ARefusedOneLeavesTheRestaurantAsItIs) {
  // Set in the game alone, so the button is offered but the server refuses to load.
  player.storageCnt[0] = 1;  // the server knows better
  openPopup<DecoStorage>();
  step(5);
  confirm("btnLoad2");
  EXPECT_FALSE(shop->restaurant->mode());
  EXPECT_EQ(player.storageIndex[0], 0);
  EXPECT_EQ(shop->chairList.size(), 2U);
}

TEST_F(CafeTest, FurtherLayoutsCostDiamondsAndGiftCards) {
  std::string floor =
      "<di h='7' v='7'><fc i='1' h='6' v='6'/><ca i='0' h='6' v='1' d='3'/><ca i='1' h='6' v='3' d='3'/>";
  for (const char* chef : {"0", "1", "2", "3", "4", "5"})
    floor += std::string("<ov i='") + chef + "' h='" + chef + "' v='6' d='3'/>";
  become({{"cafe.decoInfo", sent(floor + "<ch i='0' h='3' v='4' d='2'/></di>")},
          {"diamond", "150"},
          {"giftCard", "12"}});
  goUp();
  openPopup<DecoStorage>();
  step(5);
  // Buys a layout for 100 diamonds and another for 10 gift cards, then loads the third.
  for (const char* button : {"btnBuyDiamond", "btnBuyGiftCard", "btnLoad3"}) {
    press(button);
    press("btnConfirm");
  }
  EXPECT_EQ(cafe->ovenList.size(), 6U);
  EXPECT_TRUE(cafe->chairList.empty());
  // Going up again brings back the primary layout with its chair, as loading the third didn't
  // change that.
  goUp();
  EXPECT_EQ(player.diamond, 50);
  EXPECT_EQ(player.giftCard, 2);
  EXPECT_EQ(player.storageCnt[1], 2);
  EXPECT_EQ(cafe->chairList.size(), 1U) << "the primary one is the first";
}

}  // namespace
