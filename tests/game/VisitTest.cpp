#include "shop/FriendShop.h"

#include "cafe/Cafe.h"
#include "character/guest/GuestInfo.h"
#include "deco/FoodTable.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "social/FriendManager.h"
#include "social/Visit.h"
#include "tests/game/ServedFixture.h"

namespace {

// Two players of one server; the second one visits the first.
class VisitTest : public ServedTest {
 protected:
  VisitTest() : owner(player.userId) {
    if (!agreesTo([&] { user.registerUser("", "", "", "", ""); })) throw std::runtime_error(user.getErrMsg());
    login();
    openShop();
    settle();
  }

  void visit() {
    Visit::to(owner, VisitFrom::SEARCH);
    settle();
    step(3);
  }

  const int owner;
};

TEST_F(VisitTest, AFriendsRestaurantLivesWhileTheOwnOneStandsStill) {
  visit();
  ASSERT_TRUE(game->friendShop);
  EXPECT_EQ(game->getShop(), game->friendShop.get());
  EXPECT_EQ(game->friendShop->sizeH, game->myShop->sizeH);
  EXPECT_TRUE(game->friendShop->isRunning());
  const double gold = player.gold;
  bool someoneCame = false;
  for (int frame = 0; frame < 2000; ++frame) {
    step();
    for (const auto& one : game->friendShop->guestList) someoneCame |= one->status != GuestInfo::WALKING;
  }
  EXPECT_TRUE(someoneCame);
  EXPECT_EQ(player.gold, gold);

  press("btnHome");
  EXPECT_FALSE(game->friendShop);
  EXPECT_EQ(game->getShop(), game->myShop.get());
  EXPECT_FALSE(Visit::current());
}

}  // namespace
