/*
 * Checks how skin records are read, worn and collected. A ChallengeManager reads the text, dresses
 * the furniture that is already in the shop and keeps the record for furniture still to come. A
 * friend's shop is dressed from the same kind of text without changing what the player's own
 * furniture wears.
 */
#include "challenge/ChallengeManager.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "foodStore/FoodStore.h"
#include "tests/game/ShopTextFixture.h"

namespace {

class SkinTest : public ShopTextTest {
 protected:
  SkinTest() {
    EXPECT_TRUE(readLayout(R"(<di h="8" v="8"><ov i="0"/><ov i="4"/><ph i="0"/><ph i="2"/></di>)"));
    shop->add(engine::make<FoodStore>(shop));
  }

  ChallengeManager skins;
};

TEST_F(SkinTest, BothDialectsDressTheSameThings) {
  // Category 0 is an oven, 1 a pet house and 2 the food store, which needs no item id. The storage
  // may end with a comma or without one.
  const char* dialects[] = {
      R"(<skinInfo><skin category="0" itemId="4" skinId="1" storage="0,1,"/><skin category="1" itemId="2" skinId="1" storage="0,1"/><skin category="2" skinId="3" storage="0,3"/><skin category="0" itemId="7" skinId="1" storage="0,1"/></skinInfo>)",
      R"(<si><s c="0" i="4" si="1" st="0,1,"/><s c="1" i="2" si="1" st="0,1"/><s c="2" si="3" st="0,3"/><s c="0" i="7" si="1" st="0,1"/></si>)"};
  for (const char* text : dialects) {
    // Without this reset the second dialect would pass on the skins that the first one has put on.
    for (const auto& oven : shop->ovenList) oven->skin = 0;
    shop->petHouseList[1]->skin = shop->thing<FoodStore>()->skin = 0;
    EXPECT_TRUE(skins.skinInfoToObj(shop, sent(text)));
    EXPECT_EQ(shop->ovenList[0]->skin, 0);
    EXPECT_EQ(shop->ovenList[1]->skin, 1);
    EXPECT_EQ(shop->petHouseList[1]->skin, 1);
    EXPECT_EQ(shop->thing<FoodStore>()->skin, 3);
    EXPECT_EQ(skins.getSkinInfo(SKIN_STATION, 4)->storage, std::vector({0, 1}));
    EXPECT_EQ(skins.getSkinInfo(SKIN_STATION, 0), nullptr);
  }
  // One that isn't there yet wears its skin when the player buys it.
  EXPECT_EQ(OvenDeco(0, OVEN, 7).skin, 1);
}

TEST_F(SkinTest, AFriendsSkinsStayWithTheFriend) {
  const engine::Ref<UserInfo> someone = engine::make<UserInfo>();
  // The shop now belongs to somebody else. Its oven 4 is dressed, but a new oven 4 made for the
  // player stays at skin 0.
  shop->restaurant = engine::make<Restaurant>(someone, shop->restaurant->recipes.get(), false);
  skins.skinInfoToObj(shop, sent(R"(<si><s c="0" i="4" si="1" st="0,1"/></si>)"));
  EXPECT_EQ(shop->ovenList[1]->skin, 1);
  EXPECT_EQ(OvenDeco(0, OVEN, 4).skin, 0);
}

TEST_F(SkinTest, ASkinIsOwnedOnceAndWornLater) {
  skins.skinInfoToObj(shop, sent(R"(<si><s c="1" i="0" si="1" st="0,1"/></si>)"));
  // Adding the same skin twice stores it once, and the worn skin stays 1.
  skins.addSkin(SKIN_PET_HOUSE, 0, 2);
  skins.addSkin(SKIN_PET_HOUSE, 0, 2);
  EXPECT_EQ(skins.getSkinInfo(SKIN_PET_HOUSE, 0)->storage, std::vector({0, 1, 2}));
  EXPECT_EQ(skins.getSkinInfo(SKIN_PET_HOUSE, 0)->skinId, 1);
  // Oven 4 has no record yet, so one is made. The skin is owned, but 0 is still worn.
  skins.addSkin(SKIN_STATION, 4, 1);
  EXPECT_TRUE(skins.getSkinInfo(SKIN_STATION, 4)->owns(1));
  EXPECT_EQ(skins.getSkinInfo(SKIN_STATION, 4)->skinId, 0);

  // A text that holds no records counts as read, and it clears those from before.
  EXPECT_TRUE(skins.skinInfoToObj(shop, "no skins"));
  EXPECT_EQ(skins.getSkinInfo(SKIN_STATION, 4), nullptr);
}

}  // namespace
