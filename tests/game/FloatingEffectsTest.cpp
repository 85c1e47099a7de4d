/*
 * Checks what rises, flies or pops up over the restaurant: amounts, coins on their way to a
 * counter, lines of news, banners and badges. Tests start an effect and count frames with step(),
 * then look for layers by name or at the lists of the shop, which hold effects that are under way.
 * The order of things matters throughout: a reward is credited when it arrives, and messages wait
 * or move aside for one another. An effect has to be finished or removed before the next one is
 * looked up by the same name.
 */
#include <set>

#include "common/QtPopup.h"
#include "common/Questions.h"
#include "effect/CashUp.h"
#include "effect/GoldInfo.h"
#include "effect/LegendRecipeOpen.h"
#include "effect/LevelUp.h"
#include "effect/NumberInfo.h"
#include "effect/SocialLevelUp.h"
#include "effect/TextInfo.h"
#include "engine/node/Label.h"
#include "engine/node/Sprite.h"
#include "engine/system/Sound.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "shop/Report.h"
#include "tests/game/GameFixture.h"
#include "user/GoodInfo.h"
#include "user/Rewards.h"

namespace {

class FloatingEffectsTest : public GameTest {
 protected:
  // The pictures in a layer of the layout, in order.
  std::vector<std::string> pictures(std::string_view layer) {
    std::vector<std::string> names;
    const engine::Node* node = find(layer);
    // A layer that isn't there gives an empty list. Some cases expect just that, so a missing
    // layer is no failure here.
    if (!node) return names;
    for (const auto& child : node->children()) {
      if (const auto* sprite = dynamic_cast<engine::Sprite*>(child.get()))
        names.push_back(sprite->picture().name);
    }
    return names;
  }

  MyShop* shop = openShop();
  UserInfo& player = *game->userManager->userInfo;
};

TEST_F(FloatingEffectsTest, AnAmountRisesForFortyFrames) {
  // With a delay of 3 the amount is absent for three frames and appears in the fourth. It is still
  // there in the 43rd and gone in the 44th, which makes forty frames.
  NumberInfo::show(shop, {.good = rules::GOLD, .amount = 5, .delay = 3});
  step(3);
  EXPECT_FALSE(find("layerNumber"));
  step(1);
  EXPECT_TRUE(find("layerNumber"));
  step(39);
  EXPECT_TRUE(find("layerNumber"));
  step(1);
  EXPECT_FALSE(find("layerNumber"));
  EXPECT_TRUE(shop->numberList.empty());
}

TEST_F(FloatingEffectsTest, InTheMiddleOneAmountMakesRoomForTheNext) {
  for (int i = 0; i < 3; ++i) {
    NumberInfo::show(shop, rules::GOLD, -100);
    step(5);
  }
  // Counts the children at the height of popups, which is where these amounts are placed.
  const auto inSight = [this] {
    return std::ranges::count_if(shop->children(), [](const auto& node) { return node->z() == Z_POPUP; });
  };
  std::vector<std::ptrdiff_t> shown;
  // Looks at frames 15, 35, 55 and 75, counted from the first amount. Never more than two are
  // there together, though three were asked for within ten frames.
  for (int i = 0; i < 4; ++i, step(20)) shown.push_back(inSight());
  EXPECT_EQ(shown, (std::vector<std::ptrdiff_t>{1, 2, 2, 1}));
}

TEST_F(FloatingEffectsTest, AnAmountHasSignDigitsAndIcon) {
  struct Case {
    rules::Good good;
    int amount;
    std::vector<std::string> pictures;
    bool isSpecial = false;
  };
  // The pictures of boat parts count from one and have two digits, so part 9 is item_10 and part 2
  // is item_03, while ingredient 7 keeps its own number. Negative experience shows a plus and no
  // digits. A good that nobody knows shows no picture and must not break anything.
  const Case cases[] = {
      {rules::GOLD,
       -15,
       {"COM_w_07num_minus.png", "COM_w_06num_01.png", "COM_w_06num_05.png", "COM_w_06num_gold.png"}},
      {rules::EXP, -15, {"COM_w_04num_plus.png", "COM_w_04num_xp.png"}},
      {rules::BOAT_PART + 9, 1, {"COM_w_02num_plus.png", "COM_w_02num_01.png", "boat_item/item_10.png"}},
      {rules::BOAT_PART + 2, 1, {"COM_w_02num_plus.png", "COM_w_02num_01.png", "boat_item/item_03.png"}},
      {rules::INGREDIENT + 7,
       1,
       {"COM_w_02num_plus.png", "COM_w_02num_01.png", "cafe/ingredient/ingredient_0/ingredient_0_07.png"}},
      {rules::GOLD, -1, {"COM_w_12num_minus.png", "COM_w_12num_01.png", "COM_w_12num_gold.png"}, true},
      {rules::Good{99999}, 1, {}},
  };
  for (const Case& each : cases) {
    NumberInfo::show(shop, {.good = each.good, .amount = each.amount, .isSpecial = each.isSpecial});
    step();
    EXPECT_EQ(pictures("layerNumber"), each.pictures) << each.good;
    // Ends the amount at once. Otherwise find() could meet this layer again in the next round.
    shop->numberList.back()->Exit();
  }
}

TEST_F(FloatingEffectsTest, WhatFliesToItsCounterIsCreditedOnce) {
  const int line = 2;
  GoldInfo::popOut(shop, {.good = rules::GOLD, .amount = 40, .sounds = true});
  // An amount of zero must neither stay in the list nor change the balance.
  GoldInfo::popOut(shop, {.good = rules::GOLD, .amount = 0});
  GoldInfo::popOut(shop, {.good = rules::VIRORU, .amount = 7, .delay = 10});
  GoldInfo::popOut(shop, {.good = rules::RECIPE_PIECE + line, .amount = 1});
  GoldInfo::popOut(shop, {.good = rules::POTION, .amount = 3});
  // The delayed viroru has barely started by now, and the gold is still on its way. 60 frames
  // later everything has landed.
  step(15);
  EXPECT_EQ(player.gold, 0) << "not before it has arrived";
  step(60);
  EXPECT_TRUE(shop->goldList.empty());
  EXPECT_EQ(player.gold, 40);
  EXPECT_EQ(player.cash, 7);
  EXPECT_EQ(player.getCouponCnt(line), 1);
  EXPECT_EQ(player.potion, 3);
  // Just one of the calls asked for sounds, so the star is heard once.
  EXPECT_EQ(std::ranges::count(host.sound().played(), "mp3/star_pop01.mp3"), 1);
}

TEST_F(FloatingEffectsTest, WhatIsEarnedFliesWhereItIsCounted) {
  for (const auto& [good, counter] : {std::pair(rules::GOLD, "btnGold"),
                                      {rules::VIRORU, "btnCash"},
                                      {rules::DIAMOND, "btnDiamond"},
                                      {rules::LOTTERY_TICKET, "btnGacha"},
                                      {rules::GIFT_CARD, "btnGiftCard"},
                                      {rules::EXP, "sprExpGauge"},
                                      {rules::SOCIAL_EXP, "sprSocialExpGauge"}}) {
    const engine::Node& shown = *find(counter);
    // The target is the middle of the counter: half its size in its own coordinates, turned into a
    // place on the screen.
    EXPECT_EQ(shop->flightTarget(infoOf(good).counter),
              shown.toScreen({shown.size().width / 2, shown.size().height / 2}))
        << counter;
  }
}

TEST_F(FloatingEffectsTest, LeavingTheRestaurantCollectsEverything) {
  shop->addGoldList({.good = rules::GOLD, .amount = 100});
  shop->addGoldList({.good = rules::GOLD, .amount = 5, .delay = 40});
  NumberInfo::show(shop, {.good = rules::GOLD, .amount = 105});
  // Two calls make four entries, so a sum can fly in several parts. Together they must still bring
  // 105 and not more.
  EXPECT_EQ(shop->goldList.size(), 4U);
  step(3);
  // Credits what is in flight at once, including the 5 whose delay of 40 frames has hardly begun,
  // and takes the rising amount away too.
  shop->checkGoldList();
  EXPECT_EQ(player.gold, 105);
  EXPECT_TRUE(shop->goldList.empty());
  EXPECT_TRUE(shop->numberList.empty());
}

TEST_F(FloatingEffectsTest, CoinsCanGoUncollected) {
  shop->addGoldList({.good = rules::GOLD, .amount = 100});
  step(3);
  // Drops the coins without crediting them, the opposite of checkGoldList(). The 100 frames
  // afterwards show that nothing arrives late.
  shop->unscheduleGoldList();
  step(100);
  EXPECT_EQ(player.gold, 0);
}

TEST_F(FloatingEffectsTest, ARewardShowsItsBanner) {
  GoldInfo::popOut(shop, {.good = rules::VIRORU, .amount = 15, .showsBanner = true});
  step(2);
  EXPECT_TRUE(find("nodeAll"));
  step(60);
  EXPECT_FALSE(find("nodeAll"));
}

TEST_F(FloatingEffectsTest, WhatHasNoCounterShowsItsBadge) {
  const engine::Ref<FoodDecoItemInfo> egg = game->shopInfoManager->getFoodDecoInfoById(0, 2, 5);
  // The stock of twelve already contains the two eggs that are given below, so their badge goes
  // from 10 to 12. Potions are credited when they arrive, and theirs goes from 4 to 7.
  store({.good = rules::SIDE_DISH, .count = 12, .sideDish = egg});
  player.potion = 4;
  struct Case {
    Reward reward;
    const char* picture;
    std::vector<std::string> before, after;
  };
  const Case cases[] = {
      {{.good = rules::SIDE_DISH, .count = 2, .sideDish = egg},
       "fooddeco/fried_egg_l.png",
       {"COM_w_03num_01.png", "COM_w_03num_00.png"},
       {"COM_w_03num_01.png", "COM_w_03num_02.png"}},
      {{rules::POTION, 3}, "ui/01MD/magic_potion.png", {"COM_w_03num_04.png"}, {"COM_w_03num_07.png"}},
      {{rules::RECIPE_PIECE + 2, 1},
       "ui/08COOK/coupon_03.png",
       {"COM_w_03num_00.png"},
       {"COM_w_03num_01.png"}},
  };
  const auto badge = [&] { return find("layerCollected"); };
  for (const Case& each : cases) {
    give(shop, {each.reward});
    step(3);
    ASSERT_TRUE(badge()) << each.picture;
    EXPECT_FALSE(find("btnCoupon")) << "the badge stands in its place";
    EXPECT_EQ(pictures("layerCollected"), each.before) << each.picture;
    EXPECT_EQ(find<engine::Sprite>("sprCollected")->picture().name, each.picture);
    // Lets the reward land now, so that the badge can be read before and after without waiting for
    // the flight.
    shop->checkGoldList();
    step();
    EXPECT_EQ(pictures("layerCollected"), each.after) << each.picture;
  }
  step(60);
  EXPECT_FALSE(badge());
  EXPECT_TRUE(find("btnCoupon"));
}

TEST_F(FloatingEffectsTest, NewsWaitUntilTheReportIsRead) {
  holdAnswers();  // there is no server, and to hear so would end the game
  engine::create<Report>()->show(shop);
  shop->addText(MapNews::CHEF_LEVEL, 3);
  // This reward shows an amount and belongs to the news that have to wait. The sizes are noted
  // after it, as they must still be the same 200 frames later.
  give(shop, {{rules::EXP, 1}}, {.by = Giving::AMOUNT});
  const std::size_t overPopups = shop->numberList.size();
  const std::size_t flying = shop->goldList.size();
  // A reward with a place of its own doesn't wait. It flies and lands while the report is open, so
  // the number in flight is back at its earlier value.
  give(shop, {{rules::EXP, 2}}, {.place = engine::Vec2{}});
  step(200);
  EXPECT_EQ(shop->textList.size(), 1U);
  EXPECT_EQ(shop->numberList.size(), overPopups);
  EXPECT_EQ(shop->goldList.size(), flying) << "guests pay all the while";
  openedPopup<Report>()->closeClicked();
  step(200);
  EXPECT_TRUE(shop->textList.empty());
  EXPECT_TRUE(shop->numberList.empty());
  EXPECT_TRUE(shop->goldList.empty());
}

TEST_F(FloatingEffectsTest, NewsPushOlderNewsUp) {
  for (const MapNews news : {MapNews::CHEF_LEVEL, MapNews::LOTTERY_LEVEL, MapNews::BIKE_ARRIVES})
    shop->addText(news, 12);
  step();
  std::vector<float> heights;
  for (const auto& child : shop->children()) {
    if (child->z() == Z_POPUP) heights.push_back(child->y());
  }
  // Each line pushes the older ones up by 55: the newest stands at 480, the one before at 535 and
  // the oldest at 590.
  EXPECT_EQ(heights, (std::vector<float>{590, 535, 480}));
  EXPECT_EQ(pictures("layerNumber"),
            (std::vector<std::string>{"chef_upgrade_1.png", "COM_w_06num_01.png", "COM_w_06num_02.png"}));
  // 110 frames after they appeared the lines are gone, from the list as well as from the screen.
  step(109);
  EXPECT_TRUE(shop->textList.empty());
  EXPECT_FALSE(find("layerNumber"));
}

TEST_F(FloatingEffectsTest, NewsThatFindsNoRoomComesAfterwards) {
  constexpr int lines = 6;
  // The position of a line is its middle, so half its height is added before it is compared with
  // the upper edge of the screen.
  constexpr float halfALine = 30;
  for (int level = 1; level <= lines; ++level) shop->addText(MapNews::CHEF_LEVEL, level);
  std::set<const engine::Node*> seen;
  for (int frame = 0; frame < 250; ++frame) {
    step();
    for (const auto& child : shop->children()) {
      // Lines that are still waiting may be children already but invisible. They count from the
      // moment they can be seen.
      if (child->z() != Z_POPUP || !child->isVisible()) continue;
      EXPECT_LT(child->y() + halfALine, Kelpmoor::SCREEN_HEIGHT);
      seen.insert(child.get());
    }
  }
  EXPECT_EQ(seen.size(), lines);
  EXPECT_TRUE(shop->textList.empty());
}

// A finished upgrade brings experience, and so often a new level.
TEST_F(FloatingEffectsTest, NewsMakesRoomForANewLevelAndIsToldAgain) {
  shop->addText(MapNews::CHEF_LEVEL, 3);
  step(20);
  // The same node is kept and asked three times, since the news has to be hidden and shown again.
  const engine::Node* news = find("sprText");
  ASSERT_TRUE(news && news->isShown());
  shop->addChild(engine::create<LevelUp>(0), Z_POPUP);
  step();
  EXPECT_FALSE(news->isShown());
  step(60);
  EXPECT_TRUE(news->isShown());
}

TEST_F(FloatingEffectsTest, ALevelUpShowsTheNewLevelAndGoes) {
  player.foodBankLevel = 4;
  shop->addChild(engine::create<LevelUp>(2));
  const std::vector<std::string> shown = pictures("nodeAll");
  // The stored level is 4 and the picture shows 5, the last one in the layer.
  EXPECT_EQ(shown.back(), "COM_w_05num_05.png");
  step(60);
  EXPECT_FALSE(find("nodeAll"));
}

TEST_F(FloatingEffectsTest, ABannerShowsWhichRewardItIs) {
  struct Case {
    rules::Good good;
    const char* picture;
  };
  // Each kind has its own way to number its pictures. Recipe pieces have a fixed 0 before the
  // number, so piece 9 is coupon_010; boat parts fill up to two digits; the first truck part is 01
  // and the first drone part 0.
  for (const Case& each :
       {Case{rules::RECIPE_PIECE + 9, "ui/08COOK/coupon_010.png"},
        Case{rules::BOAT_PART + 9, "boat_item/item_10.png"},
        Case{rules::BOAT_PART + 2, "boat_item/item_03.png"},
        Case{rules::TRUCK_PART, "food_truck/parts01.png"}, Case{rules::DRONE_PART, "drone/drone_item0.png"},
        Case{rules::BOOK, "ui/01MD/magic_book.png"}}) {
    auto* banner = engine::create<CashUp>(each.good, 1);
    shop->addChild(banner);
    EXPECT_EQ(find<engine::Sprite>("sprItem")->picture().name, each.picture);
    // Must go before the next banner comes, because find() looks for the same name again.
    banner->removeFromParent();
  }
}

TEST_F(FloatingEffectsTest, TwoBannersAtOnceShowOneAfterTheOther) {
  shop->showCashup(rules::VIRORU, 5);
  shop->showCashup(rules::BOOK, 1);
  std::vector<std::string> seen;
  for (int frame = 0; frame < 100; ++frame) {
    shop->processFrozen();
    step();
    const auto* item = find<engine::Sprite>("sprItem");
    // Notes a picture when it differs from the last one. Two banners that took turns or came in
    // the wrong order would give another list.
    if (item && (seen.empty() || seen.back() != item->picture().name)) seen.push_back(item->picture().name);
  }
  EXPECT_EQ(seen, (std::vector<std::string>{"ui/08COOK/big_cash.png", "ui/01MD/magic_book.png"}));
}

TEST_F(FloatingEffectsTest, AnAmountStaysBelowTheNumberOnItsBanner) {
  give(shop, {{rules::DIAMOND, 20}, {rules::GOLD, 500}}, {.by = Giving::BOTH});
  // Banners have their number in the middle of the screen. As y grows upwards, an amount below it
  // has a smaller y, and 20 is the distance to keep.
  const float number = static_cast<float>(Kelpmoor::SCREEN_HEIGHT) / 2;
  int frames = 0;
  for (int frame = 0; frame < 100; ++frame) {
    step();
    const engine::Node* amount = find("layerNumber");
    if (!amount) continue;
    ++frames;
    EXPECT_LT(amount->toScreen({0, 0}).y, number - 20);
  }
  // Frames without an amount are skipped above, so the test would pass if none ever appeared. This
  // makes sure that there was something to compare.
  EXPECT_GT(frames, 50);
}

TEST_F(FloatingEffectsTest, AnAmountStaysBelowTheNumberOfANewLevel) {
  shop->addChild(engine::create<LevelUp>(0), Z_POPUP);
  NumberInfo::show(shop, rules::REPUTATION, 20);
  // An amount is visible for forty frames, so here it has to be found in each of them, and none is
  // skipped.
  for (int frame = 0; frame < 40; ++frame) {
    step();
    const engine::Node* amount = find("layerNumber");
    ASSERT_TRUE(amount);
    EXPECT_LT(amount->toScreen({0, 0}).y, static_cast<float>(Kelpmoor::SCREEN_HEIGHT) / 2 - 20);
  }
}

TEST_F(FloatingEffectsTest, ABannerWaitsUntilWhatIsToldHasBeenRead) {
  tell("Premium rewards unlocked.");
  shop->showCashup(rules::BOOK, 1);
  // Moves the game on by a frame and then looks for the banner, so each call is also a step in
  // time.
  const auto isShown = [this] {
    shop->processFrozen();
    step();
    return find("sprItem") != nullptr;
  };
  for (int frame = 0; frame < 50; ++frame) ASSERT_FALSE(isShown());
  openedPopup<QtPopup>()->close();
  step();
  EXPECT_TRUE(isShown());
}

TEST_F(FloatingEffectsTest, PopupsSpeakBothLanguages) {
  player.socialLevel = 8;
  // Returns a copy of the text, since the popup is closed before the caller compares it. The back
  // key has to close the popup, and afterwards nothing may be left that waits for that key.
  const auto description = [this](QtLayer* popup) {
    shop->addChild(popup);
    const std::string text = find<engine::Label>("labelDescription")->text();
    popup->backKeyClicked();
    EXPECT_FALSE(game->isBackKeyObject());
    return text;
  };
  EXPECT_EQ(description(engine::create<SocialLevelUp>()),
            "Congratulations. Now you can have up to 40 friends.");
  EXPECT_EQ(description(engine::create<LegendRecipeOpen>("Pizza", "")),
            "Congratulations! Now you can cook Pizza.");
  speakKorean();
  // The Korean object particle depends on the last sound of the name. 피자 ends in a vowel and takes
  // 를, 비빔밥 ends in a consonant and takes 을.
  EXPECT_EQ(description(engine::create<LegendRecipeOpen>("피자", "")),
            "축하합니다! 지금부터 피자를 요리할 수 있습니다.");
  EXPECT_EQ(description(engine::create<LegendRecipeOpen>("비빔밥", "")),
            "축하합니다! 지금부터 비빔밥을 요리할 수 있습니다.");
}

}  // namespace
