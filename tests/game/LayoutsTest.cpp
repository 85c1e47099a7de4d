#include "deco/ChairInfo.h"
#include "deco/DecoStorage.h"
#include "deco/Furnishing.h"
#include "tests/game/ServedFixture.h"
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
  confirm("btnBuyCash");
  EXPECT_EQ(player.cash, 200);
  confirm("btnLoad2");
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
  confirm("btnLoad1");
  EXPECT_EQ(shop->chairList.size(), 2U);
  EXPECT_EQ(shop->foodTableList.size(), 2U);
  login();
  shop = openShop();
  EXPECT_EQ(player.storageIndex[0], 1);
  EXPECT_EQ(shop->chairList.size(), 1U);
}

TEST_F(LayoutsTest, ARefusedOneLeavesTheRestaurantAsItIs) {
  player.storageCnt[0] = 1;  // the server knows better
  openPopup<DecoStorage>();
  step(5);
  confirm("btnLoad2");
  EXPECT_FALSE(shop->restaurant->mode());
  EXPECT_EQ(player.storageIndex[0], 0);
  EXPECT_EQ(shop->chairList.size(), 2U);
}

}  // namespace
