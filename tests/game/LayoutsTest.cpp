#include "cipher/Base64.h"
#include "deco/ChairInfo.h"
#include "deco/DecoStorage.h"
#include "deco/Furnishing.h"
#include "tests/game/ServedFixture.h"

namespace {

// A floor with all the staff that a second layout asks for.
class LayoutsTest : public ServedTest {
 protected:
  LayoutsTest() {
    std::string text = "<di h='12' v='12'><fc i='0' h='11' v='10'/><fc i='1' h='1'/><ti i='0' v='4' d='2'/>";
    for (int i = 0; i < 9; ++i)
      text += "<ov i='" + std::to_string(i) + "' h='" + std::to_string(i + 1) + "' v='9' d='3'/>";
    for (int i = 0; i < 3; ++i)
      text += "<ph i='" + std::to_string(i) + "' h='" + std::to_string(2 * i + 1) + "' v='12'/>";
    text +=
        "<so i='0' h='5' v='11' d='3'/><ca i='0' h='11' v='1' d='3'/><ca i='1' h='11' v='3' d='3'/>"
        "<ta i='0' h='4' v='4'/><ch i='0' h='3' v='4' d='2'/><ch i='0' h='5' v='4'/>"
        "<ft i='0' h='11' v='6' f='1'/><ft i='0' h='11' v='7' f='2'/></di>";
    become({{"decoInfo", cipher::base64_encode(text)}, {"sizeIndex", "24"}, {"cash", "700"}});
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
