#include "deco/Furnishing.h"

#include "deco/ChairInfo.h"
#include "engine/node/Label.h"
#include "shop/ShopLayer.h"
#include "tests/game/ServedFixture.h"

namespace {

// A new player furnishes; the server has the last word on what they pay and have.
class FurnishingTest : public ServedTest {
 protected:
  FurnishingTest() { shop = openShop(); }

  const ItemInfo& entry(DecoKind kind, int id) { return *game->shopInfoManager->getItemInfoById(kind, id); }
  void press(const char* button) {
    tap(button);
    settle();
  }
  void settle() {
    while (host.http().pending() > 0) {
      host.http().waitForAnswer(std::chrono::seconds(1));
      step();
    }
    step(3);
  }
  std::string told() {
    const auto* text = find<engine::Label>("ttf");
    return text ? text->text() : "";
  }

  MyShop* shop = nullptr;
};

TEST_F(FurnishingTest, NewThingsArePaidTogetherAndStayForGood) {
  const std::size_t chairs = shop->chairList.size();
  const double gold = player.gold;
  const ItemInfo& chair = entry(CHAIR, 0);
  Furnishing::place(chair, 0);
  ASSERT_TRUE(shop->restaurant->mode<Furnishing>());
  step(2);
  press("btnBuy");
  press("btnBuy");  // the next one stood ready beside it
  EXPECT_EQ(shop->chairList.size(), chairs + 2);
  press("btnCancel");
  press("btnItemBuy");
  EXPECT_TRUE(told().starts_with("It costs " + std::to_string(2 * chair.getGold()) + " Gold\n")) << told();
  press("btnConfirm");
  EXPECT_EQ(player.gold, gold - 2 * chair.getGold());
  press("btnBack");
  EXPECT_FALSE(shop->restaurant->mode());

  login();
  shop = openShop();
  EXPECT_EQ(shop->chairList.size(), chairs + 2);
  EXPECT_EQ(player.gold, gold - 2 * chair.getGold());
}

}  // namespace
