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
#include "tests/game/GameFixture.h"

namespace {

class FloatingEffectsTest : public GameTest {
 protected:
  // The pictures in a layer of the layout, in order.
  std::vector<std::string> pictures(std::string_view layer) {
    std::vector<std::string> names;
    const engine::Node* node = find(layer);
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
  NumberInfo::show(shop, {.kind = 0, .amount = 5, .delay = 3});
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

TEST_F(FloatingEffectsTest, AnAmountHasSignDigitsAndIcon) {
  struct Case {
    int kind;
    int amount;
    std::vector<std::string> pictures;
  };
  const Case cases[] = {
      {0, -15, {"COM_w_07num_minus.png", "COM_w_06num_01.png", "COM_w_06num_05.png", "COM_w_06num_gold.png"}},
      {1, -15, {"COM_w_04num_plus.png", "COM_w_04num_xp.png"}},
      {19, 1, {"COM_w_02num_plus.png", "COM_w_02num_01.png", "boat_item/item_10.png"}},
      {12, 1, {"COM_w_02num_plus.png", "COM_w_02num_01.png", "boat_item/item_03.png"}},
      {67,
       1,
       {"COM_w_02num_plus.png", "COM_w_02num_01.png", "cafe/ingredient/ingredient_0/ingredient_0_07.png"}},
      {205, -1, {"COM_w_12num_minus.png", "COM_w_12num_01.png", "COM_w_12num_gold.png"}},
      {99999, 1, {}},
  };
  for (const Case& each : cases) {
    NumberInfo::show(shop, {.kind = each.kind, .amount = each.amount});
    step();
    EXPECT_EQ(pictures("layerNumber"), each.pictures) << each.kind;
    shop->numberList.back()->Exit();
  }
}

TEST_F(FloatingEffectsTest, WhatFliesToItsCounterIsCreditedOnce) {
  const int line = 2;
  GoldInfo::popOut(shop, {.kind = 0, .amount = 40, .sounds = true});
  GoldInfo::popOut(shop, {.kind = 0, .amount = 0});
  GoldInfo::popOut(shop, {.kind = 3, .amount = 7, .delay = 10});
  GoldInfo::popOut(shop, {.kind = 27, .amount = 1, .coupon = line + 1});
  GoldInfo::popOut(shop, {.kind = 202, .amount = 3});
  step(15);
  EXPECT_EQ(player.gold, 0) << "not before it has arrived";
  step(60);
  EXPECT_TRUE(shop->goldList.empty());
  EXPECT_EQ(player.gold, 40);
  EXPECT_EQ(player.cash, 7);
  EXPECT_EQ(player.getCouponCnt(line), 1);
  EXPECT_EQ(player.potion, 3);
  EXPECT_EQ(std::ranges::count(host.sound().played(), "mp3/star_pop01.mp3"), 1);
}

TEST_F(FloatingEffectsTest, LeavingTheRestaurantCollectsEverything) {
  shop->addGoldList({.kind = 0, .amount = 100});
  shop->addGoldList({.kind = 0, .amount = 5, .delay = 40});
  NumberInfo::show(shop, {.kind = 0, .amount = 105});
  EXPECT_EQ(shop->goldList.size(), 4U);
  step(3);
  shop->checkGoldList();
  EXPECT_EQ(player.gold, 105);
  EXPECT_TRUE(shop->goldList.empty());
  EXPECT_TRUE(shop->numberList.empty());
}

TEST_F(FloatingEffectsTest, ARewardShowsItsBanner) {
  GoldInfo::popOut(shop, {.kind = 3, .amount = 15, .showsBanner = true});
  step(2);
  EXPECT_TRUE(find("nodeAll"));
  step(60);
  EXPECT_FALSE(find("nodeAll"));
}

TEST_F(FloatingEffectsTest, NewsPushOlderNewsUp) {
  for (const int kind : {0, 5, 13}) shop->addText(kind, 12);
  step();
  std::vector<float> heights;
  for (const auto& child : shop->children()) {
    if (child->z() == Z_POPUP) heights.push_back(child->y());
  }
  EXPECT_EQ(heights, (std::vector<float>{590, 535, 480}));
  EXPECT_EQ(pictures("layerNumber"),
            (std::vector<std::string>{"chef_upgrade_1.png", "COM_w_06num_01.png", "COM_w_06num_02.png"}));
  step(109);
  EXPECT_TRUE(shop->textList.empty());
  EXPECT_FALSE(find("layerNumber"));
}

TEST_F(FloatingEffectsTest, ALevelUpShowsTheNewLevelAndGoes) {
  player.foodBankLevel = 4;
  shop->addChild(engine::create<LevelUp>(2));
  const std::vector<std::string> shown = pictures("nodeAll");
  EXPECT_EQ(shown.back(), "COM_w_05num_05.png");
  step(60);
  EXPECT_FALSE(find("nodeAll"));
}

TEST_F(FloatingEffectsTest, ABannerShowsWhichRewardItIs) {
  struct Case {
    int kind;
    int value;
    const char* picture;
  };
  for (const Case& each : {Case{1, 10, "ui/08COOK/coupon_010.png"}, Case{2, 10, "boat_item/item_10.png"},
                           Case{2, 3, "boat_item/item_03.png"}, Case{5, 0, "food_truck/parts01.png"},
                           Case{7, 0, "drone/drone_item0.png"}, Case{12, 1, "ui/01MD/magic_book.png"}}) {
    auto* banner = engine::create<CashUp>(each.kind, each.value);
    shop->addChild(banner);
    EXPECT_EQ(find<engine::Sprite>("sprItem")->picture().name, each.picture);
    banner->removeFromParent();
  }
}

TEST_F(FloatingEffectsTest, PopupsSpeakBothLanguages) {
  player.socialLevel = 8;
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
  EXPECT_EQ(description(engine::create<LegendRecipeOpen>("피자", "")),
            "축하합니다! 지금부터 피자를 요리할 수 있습니다.");
  EXPECT_EQ(description(engine::create<LegendRecipeOpen>("비빔밥", "")),
            "축하합니다! 지금부터 비빔밥을 요리할 수 있습니다.");
}

}  // namespace
