/*
 * Opens restaurants from the texts that the login delivers and checks what is built, shown or
 * refused. Tests change the player, the server's data or single entries of user.shopTexts first,
 * because the shop is built from them when it opens. The failing cases expect a message and no
 * shop, or the old layout unchanged; the others read the status bar, the furniture or the notices
 * that follow. Later logins show whether the server has kept the result.
 */
#include <fstream>

#include "achievement/AchievementInfo.h"
#include "achievement/AchievementPopup.h"
#include "bridge/MobileAd.h"
#include "cipher/Base64.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/ChairInfo.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/SocialOvenDeco.h"
#include "deco/WallAccInfo.h"
#include "engine/draw/Canvas.h"
#include "engine/node/Label.h"
#include "engine/node/Sprite.h"
#include "foodStorage/FoodStorageManager.h"
#include "present/Attendance.h"
#include "shop/Notices.h"
#include "shop/ShopLayer.h"
#include "shop/StatusBar.h"
#include "tests/game/ServedFixture.h"
#include "treasure/Treasure.h"

namespace {

// A new player's restaurant as it opens after the login, and as it is rebuilt for another layout.
class OpeningTest : public ServedTest {
 protected:
  // The layout and the other shop texts travel as Base64, so XML written by hand has to be encoded
  // before it can stand in for one.
  static std::string sent(std::string_view xml) { return cipher::base64_encode(xml); }
  std::string question() {
    const auto* text = find<engine::Label>("ttf");
    return text ? text->text() : "";
  }
};

TEST_F(OpeningTest, ATextThatCantBeReadIsToldAndNothingOpens) {
  openShop();
  const struct {
    ShopText text;
    const char* message;
  } cases[] = {
      {DECO_INFO, "There is an error in the shop information"},
      {FOOD_INFO, "There is an error in the food table information."},
      {FOOD_BASE_INFO, "There is an error in the food information."},
      {SOCIAL_FOOD_INFO, "There is an error in the social food information."},
      {SOCIAL_COOKING_INFO, "There is an error in the social food information."},
      {SERVER_INFO, "There is an error in the server information."},
      {CHEF_INFO, "There is an error in the chef information."},
      {CASHIER_INFO, "There is an error in the cashier information."},
      {UPGRADE_INFO, "There is an error in the upgrade information."},
      {STORAGE_INFO, "There is an error in the storage information."},
      {FOODSTUFF_STORAGE_INFO, "There is an error in the side dish information."},
      {FOOD_STORAGE_INFO, "There is an error in the food storage information."},
      {PET_INFO, "There is an error in the pet information."},
      {COOKING_INFO, "There is an error in the cooking information."},
      {WHALE_INFO, "There is an error in the whale information."},
  };
  // An intact copy, put back before each round, so that exactly one text is damaged at a time and
  // the message can be traced to it.
  const ShopTexts whole = user.shopTexts;
  for (const auto& each : cases) {
    user.shopTexts = whole;
    // XML that breaks off inside its first tag, so that it can't be parsed.
    user.shopTexts[each.text] = sent("<cut sho");
    EXPECT_FALSE(MyShop::scene()) << each.message;
    step();
    EXPECT_EQ(question(), each.message);
    EXPECT_FALSE(game->myShop);
  }
  // Confirming the message ends the game, so this can only come after the last case.
  tap("btnConfirm");
  EXPECT_TRUE(host.hasEnded());
}

TEST_F(OpeningTest, ADamagedDataFileIsToldInBothLanguages) {
  openShop();
  std::filesystem::create_directories(folder.path + "info/etc");
  // Well-formed XML, but without a single grade: being parseable isn't enough for the data file to
  // be accepted.
  std::ofstream(folder.path + "info/etc/grade_info.xml") << "<grades/>";
  EXPECT_FALSE(MyShop::scene());
  EXPECT_EQ(question(), "There is an error in the data file.\nPlease delete and reinstall Yoska Kelpmoor 2.");
  speakKorean();
  EXPECT_FALSE(MyShop::scene());
  EXPECT_EQ(question(), "데이터 파일에 오류가 있습니다.\n요스카켈프무어2를 삭제후 다시 설치하세요.");
}

TEST_F(OpeningTest, TheStatusBarShowsThePlayersNumbers) {
  player.gold = 1'234'567;
  player.cash = 89;
  player.diamond = 12;
  player.gacha = 3;
  player.giftCard = 0;
  player.level = 7;
  player.exp = 350;
  player.socialLevel = 2;
  player.socialExp = 200;
  // Four videos are left for today, which is the 4 expected of layerFreeViroruNumber.
  player.videoAdCnt = player.videoAdCntPerDay - 4;
  player.vipLevelPopup = 1;
  player.vipExp = 300;
  player.newCnt = {.publicNote = 1, .friendRequest = 2, .present = 3, .news = 5};
  MobileAd::spokenTo();
  MyShop* shop = openShop();
  shop->statusBar->drawCnt();

  const StatusBar& bar = *shop->statusBar;
  const std::pair<const char*, std::string> numbers[] = {
      {"layerGoldNumber", "1234567"},
      {"layerCashNumber", "89"},
      {"layerDiamondNumber", "12"},
      {"layerGachaNumber", "3"},
      {"layerGiftNumber", "0"},
      {"layerLevelNumber", "73502200"},
      {"layerSpNumber", std::to_string(player.getSpecialPoint())},
      {"layerFreeViroruNumber", "4"},
      {"layerVipNumber2", "30"},
      {"layerSocialNumber", "2"},
      {"layerNewsNumber", "8"},
      {"layerEventNumber", ""},
  };
  // All digits below a layer are read as one string. So layerLevelNumber gives "73502200": level
  // 7, experience 350, social level 2 and social experience 200 in a row.
  for (const auto& [layer, digits] : numbers) EXPECT_EQ(number(bar.find(layer)), digits) << layer;
  EXPECT_EQ(bar.find<engine::Sprite>("sprExpGauge")->textureRect().width, 63);
  EXPECT_EQ(bar.find<engine::Sprite>("sprSocialExpGauge")->textureRect().width, 128);
  EXPECT_FALSE(find("sprEventNum"));

  // Stars are counted in groups of five: grade 5 shows five, and grade 6 starts again with one.
  for (const auto& [grade, stars] : {std::pair(0, 0), std::pair(5, 5), std::pair(6, 1)}) {
    // The score at which the grade begins, so this also checks that the limit itself belongs to
    // the grade.
    player.bestScore = game->shopInfoManager->getGradeInfo(grade)->score;
    shop->statusBar->drawGrade();
    EXPECT_EQ(bar.find("layerStar")->children().size(), stars) << grade;
  }
}

TEST_F(OpeningTest, TheLevelsOfMachinesCountForTheReputation) {
  MyShop* shop = openShop();
  game->foodStorageManager->Init();
  // Raises the machine by one level and returns the difference, so that whatever else counts for
  // the reputation cancels out. The qualified call asks for the sum as Shop computes it, whatever
  // MyShop may do in its own version.
  const auto gainOf = [shop](FloorAcc* machine) {
    const int before = shop->Shop::getSpecialPoint();
    ++machine->upgradeLevel;
    return shop->Shop::getSpecialPoint() - before;
  };
  EXPECT_EQ(gainOf(shop->foodStorage), 76 - 60);
  EXPECT_EQ(gainOf(shop->lotteryMachine), 120 - 60);
}

TEST_F(OpeningTest, AnotherLayoutTakesThePlaceOfThisOne) {
  player.sizeIndex[0] = 17;
  MyShop* shop = openShop();
  shop->InitTreasure(3);
  // The reference keeps the old treasure alive. Otherwise a new one could get the same address,
  // and the comparison below would prove nothing.
  const engine::Ref<Treasure> treasure = shop->treasureList.front();

  ShopTexts saved = user.shopTexts;
  saved[DECO_INFO] = sent(
      R"(<di h="7" v="6"><wc i="0" h="2"/><wc i="1" h="9"/><ti i="0" h="0" v="4"/><ch i="0" h="2" v="3" d="2"/>)"
      R"(<ta i="0" h="3" v="3"/><ov i="0" h="3" v="1" d="3"/><ft i="0" h="6" v="3" f="1"/></di>)");
  // The server gets the same layout that is loaded here, so both sides start from one state before
  // the login further down compares them.
  become({{"sizeIndex", "17"}, {"decoInfo", saved[DECO_INFO]}});
  ASSERT_TRUE(shop->loadShop(saved));
  // The text says 7 by 6, but the size that was bought wins, and things move along with the two
  // added rows. The chair saved at v = 3 ends at 3 + 2 = 5. The second picture was at 9 - 7 = 2 on
  // the second wall and is now at 9 + 2 + 2 = 13.
  EXPECT_EQ(std::pair(shop->sizeH, shop->sizeV), std::pair(9, 8)) << "as large as it was bought";
  EXPECT_EQ(shop->wallAccList[0]->tileX, 2);
  EXPECT_EQ(shop->wallAccList[1]->tileX, 13) << "still above the same place at the second wall";
  EXPECT_EQ(shop->chairList.front()->getTile(), (Tile{2, 5}));
  EXPECT_TRUE(shop->chairList.front()->isValid());
  // The saved text names none of the three, so they must not be left over from the old layout.
  EXPECT_FALSE(shop->lotteryMachine || shop->foodStorage || shop->socialOven);
  // There are as many treasures as before, but they are new objects.
  EXPECT_EQ(shop->treasureList.size(), 3U);
  EXPECT_NE(shop->treasureList.front(), treasure);
  settle();
  step(100);

  // The server keeps all of it, with the food.
  login();
  // Comparing the whole text finds any piece of furniture that the server and the shop disagree
  // about.
  EXPECT_EQ(user.shopTexts[DECO_INFO], sent(game->shopInfoManager->decoInfoToXml2(shop)));
  shop = openShop();
  EXPECT_EQ(shop->sizeH, 9);
  ASSERT_TRUE(shop->foodTableList.front()->food);
  EXPECT_EQ(shop->foodTableList.front()->food->quantity, 30);
}

TEST_F(OpeningTest, ALayoutThatCantBeReadEndsTheGameWithTheOldOneUntouched) {
  MyShop* shop = openShop();
  // The layout written out as text serves as a fingerprint: if loadShop() had changed anything
  // before it failed, the two texts would differ.
  const std::string before = game->shopInfoManager->decoInfoToXml2(shop);
  ShopTexts saved = user.shopTexts;
  saved[DECO_INFO] = sent("<di h='8'");
  EXPECT_FALSE(shop->loadShop(saved));
  EXPECT_EQ(game->shopInfoManager->decoInfoToXml2(shop), before);
  step();
  EXPECT_EQ(question(), "There is an error in the shop information");
}

// The star and the heart leave them free.
TEST_F(OpeningTest, TheBarsOfExperienceShowTheirFirstPercents) {
  const StatusBar& bar = *openShop()->statusBar;
  bar.find("layerLevelNumber")->setVisible(false);
  for (const char* name : {"sprExpGauge", "sprSocialExpGauge"}) {
    auto* gauge = bar.find<engine::Sprite>(name);
    // Cuts the gauge to the given width and returns the pixels of the whole screen. If something
    // covered the first three units, widths 0 and 3 would give the same picture.
    const auto picture = [&](float width) {
      const engine::Rect& all = gauge->textureRect();
      gauge->setTextureRect({all.x, all.y, width, all.height});
      return host.picture()->pixels().data;
    };
    EXPECT_NE(picture(0), picture(3)) << gauge->name();
  }
}

// The game may end before there is a quiet moment for it. The dish that brought it may wait in its oven for
// days.
TEST_F(OpeningTest, AStarIsAnnouncedOnce) {
  user.shopTexts[FOOD_BASE_INFO] = sent(
      "<foodInfo><food><chefId>0</chefId><foodId>0</foodId><cookingCnt>10</cookingCnt></food></foodInfo>");
  user.shopTexts[COOKING_INFO] =
      sent("<cookingInfo><cooking><chefId>0</chefId><foodId>0</foodId></cooking></cookingInfo>");
  // The star is earned in a restaurant that is then replaced, so it has to survive the rebuilding
  // to be announced in the first round.
  openShop()->addFoodLevelUp(0, 0, 0);
  for (const bool isAnnounced : {true, false}) {
    // Clearing the queue leaves only what opening the shop adds. In the second round that must be
    // nothing, although the dish is still in the oven text.
    game->notices->clear();
    openShop();
    step();
    EXPECT_EQ(static_cast<bool>(find("foodLevelUp")), isAnnounced);
    if (isAnnounced) tap("btnConfirm");
  }
}

TEST_F(OpeningTest, TheCalendarOpensBesideNoAchievement) {
  openShop();
  AchievementPopup::show(ownFloor(), *engine::make<AchievementInfo>());
  game->notices->add(Notice::CALENDAR, [] { openPopup<Attendance>(); });
  step(10);
  // The notice has to wait while the achievement is on show. It isn't dropped, as the later check
  // finds the calendar open.
  EXPECT_FALSE(openedPopup<Attendance>());
  step(200);
  EXPECT_TRUE(openedPopup<Attendance>());
}

}  // namespace
