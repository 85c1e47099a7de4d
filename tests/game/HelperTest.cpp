/*
 * Checks when the helper's balloon shows in the restaurant, and what the two helper requests send.
 * The first test makes all conditions right and then spoils them one at a time. The second fills
 * in friends and gifts by hand and compares the requests, written out as text, field by field.
 */
#include "character/helper/SocialHelper.h"

#include <algorithm>

#include "character/helper/SocialHelperManager.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "rules/Helper.h"
#include "tests/game/RequestFixture.h"
#include "tests/game/RestaurantFixture.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

namespace {

// One more is due for every five begun: 5 friends still cost 1, the 6th makes it 2 and the 11th 3.
static_assert(rules::priceOfHelper(0) == 0 && rules::priceOfHelper(1) == 1 && rules::priceOfHelper(5) == 1 &&
              rules::priceOfHelper(6) == 2 && rules::priceOfHelper(11) == 3);

using HelperTest = RestaurantTest;

TEST_F(HelperTest, ComesToWhoHasFriendsAndTimeForThem) {
  open();
  const engine::Ref<SocialHelper> helper = engine::make<SocialHelper>(shop);
  UserInfo& player = *game->userManager->userInfo;
  player.socialLevel = rules::HELPER_FROM_SOCIAL_LEVEL;
  player.friendCnt = 1;
  player.helperTime = game->userManager->getServerTimeSecs() + 0.5;  // it counts whole seconds
  helper->draw();
  // process() shows or hides the balloon, so it has to run before the look at the layer. A balloon
  // that exists but is invisible counts as absent.
  const auto isThere = [&] {
    helper->process();
    return std::ranges::any_of(shop->shopLayer()->children(), [](const auto& node) {
      return dynamic_cast<MapBalloon*>(node.get()) && node->isVisible();
    });
  };
  EXPECT_TRUE(isThere());
  const std::pair<int*, int> obstacles[] = {
      {&player.socialLevel, 2}, {&player.friendCnt, 0}, {&game->tutorialManager->step, 3}};
  for (const auto& [value, obstacle] : obstacles) {
    // The old value is kept and put back, so just one condition is broken at a time and the
    // balloon must return.
    const int before = std::exchange(*value, obstacle);
    EXPECT_FALSE(isThere());
    *value = before;
    EXPECT_TRUE(isThere());
  }
}

using HelperRequestTest = RequestTest;

TEST_F(HelperRequestTest, NamesTheFriendsAndWhatWasDrawn) {
  game->shopInfoManager->Init();
  SocialHelperManager& helper = *game->socialHelperManager;
  helper.friends = {{.userId = 5, .nickName = "Ju&no", .bestScore = 1'000'000, .cashierLevel = 3},
                    {.userId = 6, .nickName = "Theo"}};
  // Theo has no score or cashier level, and both are still sent as 0.
  EXPECT_EQ(fields([&] { helper.helperConfirm(); }),
            "3027 signed: userId=7 nickname=[Mi<na] sessionId=session1 socialExp=10 friendId=5 "
            "friendNickname=[Ju&no] friendGrade=24 friendCashierLevel=3 friendId=6 friendNickname=[Theo] "
            "friendGrade=0 friendCashierLevel=0 3>challengeId=0 3>itemId=0 3>itemCnt=0");
  const engine::Ref<FoodDecoItemInfo> dish = engine::make<FoodDecoItemInfo>();
  dish->category = 2;
  dish->subCategory = 1;
  dish->id = 37;
  // Names count from 1, so BOAT_PART + 9 becomes boatItem_10. The two equal recipe pieces are
  // added up to coupon_3=2, and the dish is written as category, subcategory and id.
  EXPECT_EQ(fields([&] {
              helper.helperSendItem(1, {{.good = rules::BOAT_PART + 9},
                                        {.good = rules::RECIPE_PIECE + 2},
                                        {.good = rules::RECIPE_PIECE + 2},
                                        {.good = rules::VIRORU, .count = 4},
                                        {.good = rules::SIDE_DISH, .sideDish = dish}});
            }),
            "3024 signed: userId=7 sessionId=session1 5>cash=1 5>boatItem_10=1 5>coupon_3=2 "
            "5>foodstuff=2,1,37/ foodstuffStorageInfo=<si>");
}

}  // namespace
