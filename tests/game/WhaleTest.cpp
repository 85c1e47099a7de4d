/*
 * Checks how a whale swims, what it orders and when it asks, in a shop that the fixture opens.
 * Most tests get their whale from come, which gives it an order before it joins the shop and is
 * drawn. Movement is read from the balloon's place on the screen, orders from the whale's own
 * fields, and questions from the labels they show. Clock and player data are set by hand to reach
 * the special cases.
 */
#include "whale/Whale.h"

#include <algorithm>
#include <set>
#include <utility>

#include "cookbook/CookBookInfoManager.h"
#include "engine/node/Label.h"
#include "shop/ShopLayer.h"
#include "tests/game/ServedFixture.h"
#include "whale/UpgradeWhale.h"

namespace {

// A whale in a new player's sea.
class WhaleTest : public ServedTest {
 protected:
  WhaleTest() { shop = openShop(); }

  Whale& come(int kind) {
    auto* whale = engine::make<Whale>(shop, kind);
    whale->setOrder();
    shop->add(whale);
    whale->draw();
    return *whale;
  }
  // Of its balloon, which goes along.
  engine::Vec2 place() { return find("btnWhale1")->toScreen({0, 0}); }

  MyShop* shop = nullptr;
};

TEST_F(WhaleTest, SwimsUpAndDownTheShore) {
  Whale& daddy = come(rules::DADDY_WHALE);
  const engine::Vec2 start = place();
  engine::Vec2 before = start;
  float left = start.x;
  int restFrames = 0;
  for (int frame = 0; frame < 1000; ++frame) {
    daddy.process();
    const engine::Vec2 now = place();
    // The lane falls by half of what it goes to the left: 100 to the left means 50 down.
    ASSERT_NEAR(start.y - now.y, (start.x - now.x) / 2, 0.1F) << "off its lane";
    left = std::min(left, now.x);
    // The exchange stores the new place and hands back the old one, so a frame in which the whale
    // hasn't moved adds one.
    restFrames += std::exchange(before, now) == now;
  }
  EXPECT_NEAR(start.x - left, 745, 2);
  EXPECT_EQ(restFrames, 2 * 101) << "at each end";
}

TEST_F(WhaleTest, WantsTheNewestDishesOrALegend) {
  const auto orders = [this] {
    std::set<std::pair<int, int>> all;
    Whale whale(shop);
    // Many orders are drawn from one whale, and the set keeps each pair of chef and dish once. The
    // comparisons below are exact: every expected pair has to turn up, and no other may.
    for (int i = 0; i < 50; ++i) {
      whale.setOrder();
      all.emplace(whale.chefId, whale.foodId);
      const int half = whale.getOrder()->getAddedQuantity() / 2;
      // For an added quantity of 100, anything from 50 to 100 portions will do. An odd one is
      // rounded down first: 5 allows 2 to 4.
      EXPECT_TRUE(whale.foodCnt >= half && whale.foodCnt <= 2 * half) << whale.foodCnt;
    }
    return all;
  };
  using Orders = std::set<std::pair<int, int>>;
  EXPECT_EQ(orders(), (Orders{{0, 1}, {1, 1}}));
  // With enough pieces for chef 1, the legend takes the place of the newest dishes instead of
  // joining them.
  player.coupon[1] = rules::LEGEND_PIECES;
  EXPECT_EQ(orders(), (Orders{{1, rules::LEGEND_RECIPE}}));
}

TEST_F(WhaleTest, WithoutGiftsOnlyTellsOfTheSea) {
  Whale& mommy = come(rules::MOMMY_WHALE);
  step();
  EXPECT_TRUE(find("btnWhale2"));
  mommy.setTouchCnt(mommy.maxTouchCnt);
  step();
  EXPECT_FALSE(mommy.isDue());
  mommy.upgradeWhaleClicked();
  EXPECT_TRUE(find<engine::Label>("labelDesc")->text().ends_with("under the sea."));
}

TEST_F(WhaleTest, AsksNoMoreForAWhileOnceItWasDeclined) {
  Whale& baby = come(rules::BABY_WHALE);
  EXPECT_TRUE(baby.isDue());
  baby.decline();
  EXPECT_FALSE(baby.isDue());
}

// Otherwise both would know different orders.
TEST_F(WhaleTest, TellsWhenTheServerDoesNotAgreeToAnotherOrder) {
  Whale& baby = come(rules::BABY_WHALE);  // that the server doesn't know
  baby.decline();
  settle();
  step(3);
  ASSERT_TRUE(find<engine::Label>("ttf"));
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "There is no such whale.");
}

TEST_F(WhaleTest, NobodyIsAskedToPayForFoodThatHasCome) {
  player.cash = 900;
  Whale& baby = come(rules::BABY_WHALE);
  // An order that has only just been given leaves seconds to wait, which is what the question
  // about cash is for.
  baby.lastOrderTime = user.getServerTimeSecs();
  baby.upgradeWhaleClicked();
  step();
  tap("btnCash", openedPopup<UpgradeWhale>());
  step();
  ASSERT_TRUE(find("ttf"));
  // One second past the remaining time the food is there, and the open question has to close
  // without an answer.
  setTime(host.clock().now() + baby.secondsLeft() + 1);
  step(3);
  EXPECT_FALSE(find("ttf"));
}

}  // namespace
