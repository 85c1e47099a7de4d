/*
 * Tests the club building of the restaurant: its repair, its skins, and the sign and sales
 * missions that depend on membership of a club. open() logs in and fetches shop and house anew, so
 * a second call shows what was saved. haveRepaired() starts from a finished building, and
 * tapHouse() opens its popup. The last test looks at the building from a friend's side.
 */
#include "cipher/Base64.h"
#include "franchise/FrInfo.h"
#include "franchiseShop/FrSkinShop.h"
#include "franchiseShop/FranchiseShop.h"
#include "franchiseShop/ShopUpgrade.h"
#include "shop/ShopLayer.h"
#include "shop/StatusBar.h"
#include "social/FriendInfo.h"
#include "social/FriendShop.h"
#include "social/Visit.h"
#include "tests/game/ServedFixture.h"

namespace {

class ClubBuildingTest : public ServedTest {
 protected:
  void open() {
    login();
    shop = openShop();
    house = shop->thing<FranchiseShop>();
    listGoals();
    step(2);
  }
  void haveRepaired(std::map<std::string, std::string> record = {}) {
    // insert() keeps the entries that are already there, so a test can pass its own level or
    // upgrades and these serve as defaults.
    record.insert({{"level", "20"},
                   {"upgradeInfo",
                    cipher::base64_encode("<upgradeInfo><upgrade><category>8</category><itemId>0</itemId>"
                                          "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}});
    become(record);
    open();
  }
  // With the map moved until it is in the middle of the screen.
  void tapHouse() {
    constexpr engine::Vec2 middle{540, 360};
    engine::Node* map = shop->shopLayer();
    // Moving the map by the gap between the target and the house brings the house under the touch.
    // With the house at (700, 500), the map moves by (-160, -140).
    map->setPosition(map->position() + middle - house->getScreenPlace());
    touch(middle);
    step(2);
  }
  bool hasSalesMissions() const { return statusBar()->find("layerWar")->isVisible(); }

  MyShop* shop = nullptr;
  FranchiseShop* house = nullptr;
};

TEST_F(ClubBuildingTest, ItsRepairTakesADayFromLevel20On) {
  become({{"level", "19"}, {"gold", "300000"}});
  open();
  EXPECT_FALSE(find("btnClub"));
  tapHouse();
  EXPECT_FALSE(openedPopup<ShopUpgrade>());
  press("btnConfirm");

  // Only the level changes; the 300,000 gold from above remain. The repair costs 200,000 of them,
  // which leaves the 100,000 checked at the end.
  become({{"level", "20"}});
  open();
  const int reputation = shop->getSpecialPoint();
  EXPECT_TRUE(find("btnClub"));
  tapHouse();
  tap("btnGold", openedPopup<ShopUpgrade>());
  press("btnConfirm");
  EXPECT_EQ(house->getRemainingTime(), 86'400);
  // One second past the day of 86,400 seconds.
  setTime(host.clock().now() + 86'401);
  step(2);
  settle();
  EXPECT_EQ(house->upgradeLevel, 1);
  open();
  EXPECT_EQ(house->upgradeLevel, 1);
  EXPECT_EQ(shop->getSpecialPoint(), reputation + 158);
  EXPECT_EQ(player.gold, 100'000);
  EXPECT_FALSE(find("btnClub"));
}

TEST_F(ClubBuildingTest, AnOpenedSkinIsBoughtOnceAndWornAtWill) {
  haveRepaired({{"diamond", "500"}, {"done.frMissionCnt", "47"}, {"done.frWarCnt", "1"}});
  const int reputation = shop->getSpecialPoint();
  tapHouse();
  press("btnSkin");
  auto* skins = openedPopup<FrSkinShop>();
  ASSERT_TRUE(skins);
  skins->chosen(3);  // it takes a score of 100
  step(2);
  press("btnConfirm");
  skins->chosen(2);
  step(2);
  press("btnConfirm");
  EXPECT_EQ(house->skin(), 2);
  // The 274 points of the skin replace the 158 of the plain building, a gain of 116.
  EXPECT_EQ(shop->getSpecialPoint(), reputation + 274 - 158);
  skins->chosen(0);
  settle();
  EXPECT_EQ(house->skin(), 0);
  // Already owned, so no confirmation follows. The purchase took 200 of the 500 diamonds, and the
  // 300 left at the end show that it was paid once.
  skins->chosen(2);
  settle();

  open();
  EXPECT_EQ(house->skin(), 2);
  EXPECT_EQ(player.diamond, 300);
}

TEST_F(ClubBuildingTest, TheSignAndTheSalesMissionsComeAndGoWithTheClub) {
  haveRepaired();
  EXPECT_FALSE(hasSalesMissions());
  EXPECT_TRUE(find("btnNews"));
  const auto isSigned = [this] { return find("sprClubSign") != nullptr; };
  EXPECT_FALSE(isSigned());
  // Any number but 0 means membership, and one step is enough for the shop to notice the change.
  user.frInfo->frId = 7;
  step();
  EXPECT_TRUE(isSigned());
  EXPECT_TRUE(hasSalesMissions());
  user.frInfo->frId = 0;
  step();
  EXPECT_FALSE(isSigned());
  EXPECT_FALSE(hasSalesMissions());
}

TEST_F(ClubBuildingTest, AtAFriendsItShowsTheFriendsClub) {
  // Kept before registerUser() makes a second player, who then visits this one.
  const int owner = player.userId;
  ASSERT_TRUE(agreesTo([&] { user.registerUser("", "", "", "", ""); }));
  open();
  settle();
  Visit::to(owner, VisitFrom::SEARCH);
  settle();
  step(3);
  ASSERT_TRUE(game->friendShop);
  EXPECT_FALSE(find("sprClubSign"));
  // The sign follows the owner's club and the owner's building; the visitor has no club here.
  game->friendShop->thing<FranchiseShop>()->upgradeLevel = 1;
  game->friendShop->owner().frId = 7;
  step();
  EXPECT_TRUE(find("sprClubSign"));
  EXPECT_FALSE(find("btnClub"));
}

}  // namespace
