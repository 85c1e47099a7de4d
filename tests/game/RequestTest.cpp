/*
 * Sends game requests through the classes that build them and compares what goes out with text
 * spelled out in full. A lambda calls one method of the user or of a manager; document() hands
 * back the XML and fields() a short line with the op code, how it was signed and the fields in
 * their order. counted() does the same from fixed counters, so that a test need not know what was
 * sent before. The player, the shop and the options are shared within a test and sending changes
 * them, so the order of the calls is part of what is expected.
 */
#include <pugixml.hpp>

#include <functional>
#include <regex>

#include "cafe/CafeManager.h"
#include "character/CostumeManager.h"
#include "cookbook/FoodInfo.h"
#include "deco/CashierDeco.h"
#include "deco/FloorAcc.h"
#include "deco/InteriorInfo.h"
#include "engine/system/Random.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "franchise/FrInfo.h"
#include "grade/GradeTest.h"
#include "network/XmlReader.h"
#include "rules/Upgrades.h"
#include "shop/CatalogueRecords.h"
#include "tests/game/RequestFixture.h"
#include "treasure/TreasureManager.h"
#include "tutorial/TutorialManager.h"
#include "user/Rewards.h"
#include "user/SaveReason.h"
#include "user/UpgradeManager.h"
#include "whale/Whale.h"

namespace {

// Calls Shop::init and passes over MyShop::init. The game is told of this shop first, so whatever
// Shop::init looks up there finds this one and not an empty place.
class OwnShop : public MyShop {
 public:
  // Without what a player sees of it.
  bool init() {
    m_kelpmoor->myShop = this;
    return Shop::init();
  }
};

// Adds a bare shop and, when a test asks for it, a second floor to the request fixture. The frId
// of 4 is where frId=4 in the expected lines comes from.
class DocumentTest : public RequestTest {
 protected:
  DocumentTest() : shop(engine::create<OwnShop>()) { user.frInfo->frId = 4; }

  // Counters as after another request, and the long report of earnings in short.
  std::string counted(const std::function<void()>& send) {
    // The count starts at 8, addUpdateCnt makes it 9 and the request itself 10. So a counted
    // request says updateCnt=10 prevCode=1013, and prevType=11 where it tells a type, whatever
    // went out before it.
    player.setUpdateCnt(8);
    player.addUpdateCnt(1013, 11);
    // The match is greedy and runs to the last " gold=" with digits in the line. A request with a
    // gold field of its own behind the report would lose everything up to there. The blank keeps
    // gold2= from matching.
    static const std::regex report("storageIndex=\\d+ goldFood=.* gold=(\\d+)");
    return std::regex_replace(fields(send), report, "earned=$1");
  }
  // Floor 1 exists from here on, whichever floor is shown. That alone makes reports tell
  // specialPoint2, while `shown` decides which floor a save is about.
  void openSecondFloor(int shown) {
    above = engine::create<Shop>();
    shop->restaurant->setFloor(1, above);
    shop->setFloor(shown);
  }

  engine::Ref<OwnShop> shop;
  engine::Ref<Shop> above;
};

// Tabs, line breaks and the order of the fields count here, unlike in the tests that use fields().
// It also holds that & is escaped in the header, that the session stands in CDATA and that a
// negative number goes out as it is.
TEST_F(DocumentTest, StandsInOneFormToTheByte) {
  EXPECT_EQ(
      document([&] { user.changeLogo(1, -2, 3); }),
      "<wabri>\n\t<header>\n\t\t<opCode>903</opCode>\n\t\t<lang>1</lang>\n\t\t<appVersion>11</appVersion>\n"
      "\t\t<carrier>A&amp;B</carrier>\n\t\t<flag>0</flag>\n\t\t<forKakao>0</forKakao>\n\t</header>\n"
      "\t<body>\n\t\t<userId>7</userId>\n\t\t<sessionId><![CDATA[session1]]></sessionId>\n"
      "\t\t<iconBg>1</iconBg>\n\t\t<icon>-2</icon>\n\t\t<profile>3</profile>\n\t</body>\n</wabri>\n");
  // In a signed request the fields, with their tabs and line breaks, are one base64 text. The
  // checksum is taken over that encoded text together with the session, so a changed indent
  // changes both.
  const std::string block = cipher::base64_encode(
      "\t\t<userInfo>\n\t\t\t<userId>7</userId>\n\t\t\t<sessionId>session1</sessionId>\n"
      "\t\t\t<togoId>2</togoId>\n\t\t</userInfo>\n");
  const std::string signedBody = document([&] { user.togoDecline(2); });
  EXPECT_EQ(signedBody.substr(signedBody.find("\t<body>")),
            "\t<body>\n\t\t<userInfo>" + block + "</userInfo>\n\t\t<encCrc>" +
                cipher::getEncCrc(block, SESSION) + "</encCrc>\n\t</body>\n</wabri>\n");
}

// What others wrote or typed can't add a field.
TEST_F(DocumentTest, TextsStayTexts) {
  // The first ]]> would end a CDATA section, and what follows would then be read as a cash element
  // of the body.
  player.greeting = "a]]></greeting><cash>9</cash><![CDATA[";
  pugi::xml_document sent;
  // Nothing below could be looked up in a document that does not parse, so the test stops here if
  // it does not.
  ASSERT_TRUE(sent.load_string(document([&] { user.saveGreeting(); }).c_str()));
  const pugi::xml_node body = sent.child("wabri").child("body");
  EXPECT_FALSE(body.child("cash"));
  EXPECT_EQ(xml::textOf(body, "greeting"), player.greeting);
}

// Orders are kept per guest, so the entries at index 2 belong to togoId 2 and come back as
// chefId=5 foodId=6 foodCnt=8. The 30 of the tip are not handed to togoConfirm; they ride along in
// the report of earnings as earned=30.
TEST_F(DocumentTest, GuestsAndWhales) {
  game->option->togoChefId[2] = 5;
  game->option->togoFoodId[2] = 6;
  game->option->togoCnt[2] = 8;
  player.earnGold(EARN_TIP, 30);
  EXPECT_EQ(
      counted([&] { user.togoConfirm(2, 1, 300, 9, 3, false); }),
      "916 signed: userId=7 nickname=[Mi<na] sessionId=session1 frId=4 cash=1 gold2=300 exp=9 truckItem=3 "
      "updateCnt=10 prevCode=1013 prevType=11 togoId=2 chefId=5 foodId=6 foodCnt=8 earned=30 "
      "challengeId=0 itemId=0 itemCnt=0");
  // A request carries the code of the one before it and then leaves its own for the next. This one
  // has no type to leave, which is kept as -1.
  EXPECT_EQ(player.getPrevCode(), 916);
  EXPECT_EQ(player.getPrevType(), -1);

  // The second floor's guest has an order, and the next one gets another.
  game->cafeManager->togoGuest[1] = {3, 20};
  // The scripted draws settle the order that follows the one just served: the first is the food,
  // 1, and the second leads to the amount, 26. The order served is still the 3 and 20 set above.
  host.random().script({1, 2});
  EXPECT_EQ(counted([&] { user.cafeTogoConfirm(1, 300, 9, 0, 2, false); }),
            "1916 signed: userId=7 nickname=[Mi<na] sessionId=session1 gold2=300 exp=9 pantryItem=0 "
            "foodStoreItem=2 updateCnt=10 prevCode=1013 prevType=11 togoId=1 chefId=1 foodId=3 foodCnt=20 "
            "nextFoodId=1 nextFoodCnt=26 earned=0 challengeId=0 itemId=0 itemCnt=0");
  // Declining sends only the new order, food 0 with 7 dishes, and not the refused one of food 1
  // with 26.
  host.random().script({0, 1});
  EXPECT_EQ(fields([&] { user.cafeTogoDecline(1); }),
            "1909 signed: userId=7 sessionId=session1 togoId=1 foodId=0 foodCnt=7");

  // Only the chef and the amount are set, so whaleId=0 and foodId=0 are told although they are
  // zero.
  auto whale = engine::Ref<Whale>(engine::make<Whale>());
  whale->chefId = 2;
  whale->foodCnt = 12;
  EXPECT_EQ(
      counted([&] { user.whaleConfirm(whale, 1, 50, 4, false); }),
      "923 signed: userId=7 nickname=[Mi<na] sessionId=session1 coupon=1 gold2=50 exp=4 updateCnt=10 "
      "prevCode=1013 prevType=11 whaleId=0 chefId=2 foodId=0 foodCnt=12 earned=0 challengeId=0 itemId=0 "
      "itemCnt=0");
  // Without the flag the diamond field is left out altogether, instead of being sent as 0.
  EXPECT_EQ(fields([&] { user.whaleViroru(2, false); }), "926 signed: userId=7 sessionId=session1 whaleId=2");
  EXPECT_EQ(fields([&] { user.whaleViroru(2, true); }),
            "926 signed: userId=7 sessionId=session1 whaleId=2 diamond=1");
}

TEST_F(DocumentTest, OneDrawTellsOnePrizeTenTellAll) {
  constexpr const char* season = " challengeId=0 itemId=0 itemCnt=0";
  // Checks one draw: the expected text holds just the part between the session and the three
  // season fields, which are the same for all these draws.
  const auto draw = [&](const char* expected, const std::function<void()>& send) {
    EXPECT_EQ(fields(send), "912 signed: userId=7 sessionId=session1 " + std::string(expected) + season);
  };
  // The three numbers of the dish are sent as 1,2,3/ with the slash closing the entry, so several
  // dishes can follow one another.
  auto dish = engine::Ref<FoodDecoItemInfo>(engine::make<FoodDecoItemInfo>());
  dish->category = 1;
  dish->subCategory = 2;
  dish->id = 3;
  const Reward sideDish{.good = rules::SIDE_DISH, .sideDish = dish};
  // Kinds count from 0 in the code of a good and from 1 in the request: BOAT_PART + 4 is
  // boatItem=5, and PANTRY_PART + 1 is pantryItem=2.
  draw("gacha=1 boatItem=5", [&] { user.gacha({.good = rules::BOAT_PART + 4}); });
  draw("gacha=1 pantryItem=2", [&] { user.gacha({.good = rules::PANTRY_PART + 1}); });
  draw("gacha=1 foodstuffStorageInfo=<si> 5>foodstuff=1,2,3/", [&] { user.gacha(sideDish); });
  // Comes after the draws above on purpose of order: once the player has free draws, the request
  // says freeGacha where it said gacha.
  player.freeGacha = 2;
  teach(rules::DRAW_LOT);
  draw("freeGacha=1 cash=3 tutorial=9", [&] { user.gacha({.good = rules::VIRORU, .count = 3}); });

  const Reward gold{.good = rules::GOLD, .count = 3000};
  // Ten draws go out as totals: gold twice 3000 is 6000, and a diamond without a count is 1. Side
  // dishes are strung together instead, here the same one twice. Cash is told as 0 although none
  // was drawn.
  EXPECT_EQ(
      fields([&] {
        user.gacha2({sideDish, gold, {.good = rules::DIAMOND}, sideDish, {.good = rules::DRONE_PART}, gold});
      }),
      "920 signed: userId=7 sessionId=session1 nickname=[Mi<na] 5>cash=0 5>gold=6000 5>droneItem=1 "
      "5>diamond=1 5>foodstuff=1,2,3/1,2,3/ foodstuffStorageInfo=<si>" +
          std::string(season));
}

TEST_F(DocumentTest, APileUpstairsTellsWhichPartItHid) {
  auto treasures = engine::Ref<TreasureManager>(engine::make<TreasureManager>());
  // Only the one field matters here. The blanks on both sides keep a longer name or a number such
  // as 20 from passing, and a failure prints the whole request.
  const std::string sent =
      fields([&] { treasures->treasureClear(1, {.found = {.good = rules::STORE_PART + 1}}); });
  EXPECT_NE(sent.find(" foodStoreItem=2 "), sent.npos) << sent;
}

TEST_F(DocumentTest, SavesOfEarnings) {
  player.earnGold(EARN_FOOD, 100);
  player.specialPoint = 70;
  // The reason for the save goes out as type=5, while prevType is still the 11 that counted()
  // left.
  EXPECT_EQ(counted([&] { user.updateShop(SaveReason::FURNISHING); }),
            "1013 signed: userId=7 sessionId=session1 type=5 specialPoint=70 updateCnt=10 prevCode=1013 "
            "prevType=11 earned=100");
  // Now the 5 is what the next request would name as prevType. It has to be read before another
  // counted(), which puts 11 there again.
  EXPECT_EQ(player.getPrevType(), 5);

  openSecondFloor(0);
  player.cashierGold = {20, 30};
  // This and the sellTime below are larger than 32 bits can hold, so a narrower type anywhere on
  // the way would show in the text.
  player.duration = 5'000'000'000;
  // Nothing is earned here, since the 100 went out with updateShop above and are not told twice.
  EXPECT_EQ(counted([&] { user.salesReport(9, 8, 7, 6'000'000'000); }),
            "11011 signed: userId=7 sessionId=session1 frId=4 guestCnt=9 guestCnt2=8 guestPerMin=7 "
            "sellTime=6000000000 duration=5000000000 cashierGold1=20 cashierGold2=30 specialPoint=70 "
            "specialPoint2=0 updateCnt=10 prevCode=1013 prevType=11 earned=0");
  // Sending the report empties both cashiers. The duration stays, as the next request shows.
  EXPECT_EQ(player.cashierGold[0] + player.cashierGold[1], 0);
  EXPECT_EQ(counted([&] { user.checkOffSales(9, 8, 7, 0); }),
            "1012 signed: userId=7 sessionId=session1 frId=4 updateCnt=10 prevCode=1013 prevType=11 earned=0 "
            "guestCnt=9 guestCnt2=8 guestPerMin=7 sellTime=0 duration=5000000000");
}

// Fills every kind of counter a save of the floor can tell, then saves twice: the first request
// has the amounts, and in the second they are back to zero or left out.
TEST_F(DocumentTest, SavesOfTheFloorTellEachThingOnce) {
  shop->bgId = 3;
  shop->floorCovering.id = 4;
  shop->wall.id = 5;
  player.storageIndex[0] = 1;
  // The half is cut off when it is sent: 1500.5 becomes buyGold=1500.
  player.buyGold(1500.5);
  player.buyDiamond(2);
  player.earnExp(9);
  player.setBuyItem(0, 3, 12);
  player.setBuyItem(2, 1, 5);
  // Five numbers go in and six come out, (1,0,4,2,0,3), with a 0 ahead of the count. That last
  // number, 3, is also what sellCnt adds up.
  player.setSellItem(1, 0, 4, 2, 3);
  user.removedFoodCnt = 6;
  user.removedFoodPrice = 90;
  teach(rules::BUY_DECORATION);
  shop->floorAccList.emplace_back(engine::make<FloorAcc>(0, FLOOR_ACC, 2));
  // The 1 is told as checkDeco. The floor is no argument: it is the one being shown, here 0.
  EXPECT_EQ(counted([&] { user.updateDeco(1); }),
            "11025 signed: userId=7 sessionId=session1 buyDiamond=2 buyCash=0 buyGold=1500 sellGold=0 exp=9 "
            "floor=0 storageIndex=1 checkDeco=1 bgId=3 floorId=4 wallId=5 specialPoint=0 updateCnt=10 "
            "prevCode=1013 tutorial=8 foodCnt=6 foodPrice=90 foodInfo=<fi> buyItem=(0,3,12)(2,1,5) "
            "minVersion=0 sellGold2=0 "
            "sellCnt=3 sellItem=(1,0,4,2,0,3)");
  // Saving also copies the look into the player's own record, under the storage index 1 set above:
  // bgId[1], and wallId[0][1] for floor 0.
  EXPECT_EQ(player.bgId[1], 3);
  EXPECT_EQ(player.wallId[0][1], 5);

  // With floor 1 shown the same call saves the upper shop, which has an outer wall where the
  // ground floor has a background. Its storage index is 0, so the wall lands in outerWallId[0].
  // The removed food is gone from the request, but empty lists of bought and sold things are still
  // sent.
  openSecondFloor(1);
  above->outerWall.id = 8;
  EXPECT_EQ(
      counted([&] { user.updateDeco(0, 12); }),
      "11025 signed: userId=7 sessionId=session1 buyDiamond=0 buyCash=0 buyGold=0 sellGold=0 exp=0 "
      "floor=1 storageIndex=0 checkDeco=0 outerWallId=8 floorId=0 wallId=0 specialPoint=0 "
      "specialPoint2=0 updateCnt=10 prevCode=1013 tutorial=8 buyItem= minVersion=12 sellGold2=0 sellCnt=0 "
      "sellItem=");
  EXPECT_EQ(player.outerWallId[0], 8);
}

TEST_F(DocumentTest, StoragesAndSideDishes) {
  shop->sizeH = 9;
  shop->sizeV = 10;
  // Differs from 9 + 10 so that a change can be seen. The size index stays 16 through the first
  // call and becomes 19, the sum of both sides, once storageCnt is 1. The request is the same both
  // times.
  player.sizeIndex[0] = 16;
  constexpr const char* expansion =
      "1205 signed: userId=7 sessionId=session1 floor=0 gold=1 cash=2 diamond=3 exp=4 index=5 specialPoint=6 "
      "storageIndex=0 decoInfo=<di>";
  // The six amounts all differ, so two of them in exchanged places would not pass unseen.
  EXPECT_EQ(fields([&] { user.expandShop(0, 1, 2, 3, 4, 5, 6); }), expansion);
  EXPECT_EQ(player.sizeIndex[0], 16);
  player.storageCnt[0] = 1;
  EXPECT_EQ(fields([&] { user.expandShop(0, 1, 2, 3, 4, 5, 6); }), expansion);
  EXPECT_EQ(player.sizeIndex[0], 19);

  // Its three numbers are category, subCategory and itemId. The grade goes out as it is stored,
  // without counting from 1.
  auto sold = engine::Ref<InteriorInfo>(engine::make<InteriorInfo>(1, 2, 3));
  sold->grade = 4;
  EXPECT_EQ(counted([&] { user.updateStorage(50, sold); }),
            "1015 signed: userId=7 sessionId=session1 gold=50 updateCnt=10 prevCode=1013 floor=0 category=1 "
            "subCategory=2 itemId=3 grade=4 cnt=1 gold2=0 storageInfo=<di>");

  auto recipe = engine::Ref<FoodInfo>(engine::make<FoodInfo>());
  recipe->category = 2;
  recipe->id = 3;
  // Both counters go out with the first request and are zero in the second, so sending has cleared
  // them. The category of a recipe is sent as chefId.
  player.sellCnt(5);
  player.buyCash(6);
  teach(rules::ADD_SIDE_DISH);
  EXPECT_EQ(
      fields([&] { user.updateFoodDeco(recipe, 1); }),
      "4036 signed: userId=7 sessionId=session1 buyCash=6 buyGold=0 sellGold=0 sellCnt=5 floor=1 chefId=2 "
      "foodId=3 tutorial=6 foodstuffStorageInfo=<si> foodDecoInfo=<f>");
  // The list of foodstuffs is passed on exactly as it was handed over, and the lesson that gave
  // tutorial=6 above does not appear in this request.
  EXPECT_EQ(
      fields([&] { user.upgradeFoodDeco(recipe, "1,2,3,0->4,1/", 0); }),
      "4037 signed: userId=7 sessionId=session1 buyCash=0 buyGold=0 sellGold=0 sellCnt=0 floor=0 chefId=2 "
      "foodId=3 foodstuff=1,2,3,0->4,1/ foodstuffStorageInfo=<si> foodDecoInfo=<f>");
}

// The game has no screen for these; other versions of it may.
TEST_F(DocumentTest, WhatNoScreenAsksFor) {
  EXPECT_EQ(fields([&] { user.presentWhale(2, 12, "J<n"); }),
            "932 signed: userId=7 nickname=[Mi<na] sessionId=session1 whaleId=2 friendId=12 "
            "friendNickname=[J<n]");
  EXPECT_EQ(fields([&] { user.setFoodStorageSkin(3); }), "936 signed: userId=7 sessionId=session1 itemId=3");
  // Op code 1094 is shared with updateCostume, further down in the purchases. The two differ in
  // their fields, so a search by code finds both.
  EXPECT_EQ(fields([&] { game->cafeManager->updateManagerInfo(1, "Jun"); }),
            "1094 signed: userId=7 nickname=[Mi<na] sessionId=session1 sex=1 name=Jun");
  const auto upgrades = engine::Ref<UpgradeManager>(engine::make<UpgradeManager>());
  // The last argument is sent first, as the time. The three before it are cash, coupon and
  // diamond, of which the unused ones are sent as 0.
  EXPECT_EQ(fields([&] { upgrades->boost2(2, "Jun", 1, 0, 0, 7200); }),
            "14015 signed: userId=7 sessionId=session1 time=7200 chefId=2 chefName=[Jun] cash=1 coupon=0 "
            "diamond=0 boosterDiscount=0");
  // A part that is not bought keeps its place with a 0.
  EXPECT_EQ(fields([&] { user.buyDroneParts(1, 0, 2); }),
            "4017 signed: userId=7 sessionId=session1 item1=1 item2=0 item3=2");
}

TEST_F(DocumentTest, Account) {
  game->option->server = 1;
  game->option->noti = 1;
  EXPECT_EQ(fields([&] { user.exportAccount(); }), "11049 kakao signed: userId=7 sessionId=session1");
  // No session is named here, and the signature is marked as made with the open key. The requests
  // on either side both carry the session.
  EXPECT_EQ(fields([&] { user.restoreAccount("k1"); }), "1048 signed with the open key: userId=7 kakaoId=k1");
  // The request holds the old name beside the new one.
  EXPECT_EQ(fields([&] { user.changeName("Jun"); }),
            "1078 signed: userId=7 sessionId=session1 nickname=[Mi<na] newname=[Jun]");
  // This one and the next are not signed. Of the settings only noti was switched on above;
  // friendRequest=1 is how the player starts out.
  EXPECT_EQ(fields([&] { user.setSettings(); }),
            "3009: userId=7 noti=1 foodNoti=0 socialNoti=0 etcNoti=0 foodtableAlert=0 friendRequest=1 "
            "sessionId=session1");
  EXPECT_EQ(fields([&] { user.foodStorageSkin(4); }), "902: userId=7 sessionId=[session1] skinId=4");
}

TEST_F(DocumentTest, Purchases) {
  auto pack = engine::Ref<Gold>(engine::make<Gold>());
  pack->cash = 10;
  pack->diamond = 2;
  pack->gold = 5000;
  pack->bonus = 500;
  // The flag picks the currency: cash=10 when true, diamond=2 when false. The gold is pack and
  // bonus in one number, 5000 + 500.
  EXPECT_EQ(counted([&] { user.buyGold(pack, true); }),
            "930 signed: userId=7 sessionId=session1 3>updateCnt=10 3>prevCode=1013 cash=10 gold=5500");
  // Uses fields() so that the count goes on from the purchase before it, to 11, with 930 as the
  // previous code. With counted() it would be 10 and 1013 again.
  EXPECT_EQ(fields([&] { user.buyGold(pack, false); }),
            "930 signed: userId=7 sessionId=session1 3>updateCnt=11 3>prevCode=930 diamond=2 gold=5500");

  // A cashier's costume request tells the costumes of two cashiers, so both have to be in the
  // list, with ids 0 and 1.
  for (const int id : {0, 1}) {
    shop->cashierList.emplace_back(engine::make<CashierDeco>(0));
    shop->cashierList.back()->cashier->setId(id);
  }
  EXPECT_EQ(
      fields([&] { user.buyCostume(KIND_CASHIER, 1, 2, 3, 4, 5, 6); }),
      "1090 signed: userId=7 sessionId=session1 floor=0 priceDiamond=1 priceCash=2 priceGold=3 exp=4 cnt=5 "
      "minVersion=6 characterType=1 cashier1Costume=0 cashier2Costume=0 characterInfo=<ci>");
  // For a pet, with a minVersion of 0, the request ends at characterType's value: no minVersion,
  // no costumes of cashiers and no characterInfo.
  EXPECT_EQ(
      fields([&] { user.buyCostume(KIND_PET, 1, 2, 3, 4, 5, 0); }),
      "1090 signed: userId=7 sessionId=session1 floor=0 priceDiamond=1 priceCash=2 priceGold=3 exp=4 cnt=5 "
      "characterType=3");
  EXPECT_EQ(fields([&] { game->costumeManager->updateCostume(KIND_PET); }),
            "1094 signed: userId=7 sessionId=session1 floor=0 characterType=3");
  EXPECT_EQ(
      counted([&] { user.truckCookingSellComplete(0, 2, 30); }),
      "6056 signed: userId=7 sessionId=session1 updateCnt=10 prevCode=1013 prevType=11 cash=0 truckItem=2 "
      "frId=4 nickname=[Mi<na] earned=0 challengeId=0 itemId=0 itemCnt=0");
}

TEST_F(DocumentTest, GradeTest) {
  EXPECT_EQ(fields([&] { user.testStart(1); }), "1025 signed: userId=7 floor=1 sessionId=session1");
  // Apart from the floor and the score, the numbers are read from the test object. Those not set
  // here, such as maxPrice and tipCnt, are sent as 0.
  auto test = engine::Ref<GradeTest>(engine::create<GradeTest>());
  test->frameCnt = 3600;
  test->maxTip = 12;
  EXPECT_EQ(
      fields([&] { user.testResult(0, 900, *test); }),
      "1074 signed: userId=7 sessionId=session1 floor=0 score=900 maxPrice=0 maxTip=12 sellCnt=0 tipCnt=0 "
      "frameCnt=3600 3>frId=4 3>nickname=[Mi<na]");
}

TEST_F(DocumentTest, Upgrades) {
  auto upgrades = engine::Ref<UpgradeManager>(engine::make<UpgradeManager>());
  EXPECT_EQ(counted([&] { upgrades->upgrade(rules::UPGRADE_CAFE_FLOOR_ITEM, 1); }),
            "14017 signed: userId=7 sessionId=session1 category=26 itemId=1 updateCnt=10 prevCode=1013");
  // What was paid with is told only if it is more than 0, so finishing without payment adds no
  // field at all.
  struct {
    int cash, book;
    const char* payment;
  } const finishes[] = {{0, 0, ""}, {150, 0, " cash=150"}, {0, 1, " book=1"}};
  for (const auto& finish : finishes) {
    EXPECT_EQ(
        fields([&] { upgrades->upgradeComplete(rules::UPGRADE_FOOD_TRUCK, 0, finish.cash, finish.book); }),
        "4042 signed: userId=7 sessionId=session1 category=7 itemId=0" + std::string(finish.payment));
  }
  // This is what turns boosterDiscount to 1; without it the boost in an earlier test sends 0. The
  // last argument of boost is the floor, where boost2 takes a time.
  user.boosterEvent = 1;
  EXPECT_EQ(
      fields([&] { upgrades->boost(2, "Jun", 0, 1, 0, 1); }),
      "4015 signed: userId=7 sessionId=session1 floor=1 chefId=2 chefName=[Jun] cash=0 coupon=1 diamond=0 "
      "boosterDiscount=1");
}

// The closing gold=186 is 100 + 20 + 50 + 10 + 5 and the later tip of 1. The two base amounts, 80
// and 40, are left out of it: they only tell what the food would count as before extras, in
// goldFoodOrg for the first.
TEST_F(DocumentTest, EarningsAreReportedOnceWithWhatWasSold) {
  for (const auto& [source, amount] : {std::pair(EARN_FOOD, 100),
                                       {EARN_FOOD_BASE, 80},
                                       {EARN_TIP, 20},
                                       {EARN_FOOD_2, 50},
                                       {EARN_FOOD_BASE_2, 40},
                                       {EARN_TIP_2, 10},
                                       {EARN_TRUCK, 5}}) {
    player.earnGold(source, amount);
  }
  // A second tip raises goldTip to 21 and goldTipCnt to 2, since the count is of earnings and not
  // of gold.
  player.earnGold(EARN_TIP, 1);
  // Three dishes in row 8, column 9 of the table, which is its very last number.
  player.addFoodCnt(8, 9, 3);
  // Cuts off everything ahead of the report. If there were no report, find() would give npos and
  // substr() would throw, which fails the test.
  const auto report = [&] {
    const std::string text = fields([&] { user.updateShop(SaveReason::IN_PLAY); });
    return text.substr(text.find("storageIndex"));
  };
  // A row has ten numbers and ends in a slash. Eight empty rows are built here, and the ninth is
  // written out in the expected text, without a slash.
  std::string line = "0,0,0,0,0,0,0,0,0,0/";
  std::string table;
  for (int i = 0; i < 8; ++i) table += line;
  EXPECT_EQ(report(),
            "storageIndex=0 goldFood=100 goldFoodOrg=80 goldFoodCnt=1 goldTip=21 goldTipCnt=2 frId=4 "
            "foodSellCntSum=3 foodSellCnt=" +
                table + "0,0,0,0,0,0,0,0,0,3 foodInfo=<fi> gold=186");
  // The report clears what is still to be told, but not this sum, which goes on holding both tips.
  EXPECT_EQ(user.getEarnGold(EARN_TIP), 21);
  // The same save again tells zeros throughout, so nothing is paid twice.
  EXPECT_EQ(report(),
            "storageIndex=0 goldFood=0 goldFoodOrg=0 goldFoodCnt=0 goldTip=0 goldTipCnt=0 frId=4 "
            "foodSellCntSum=0 foodSellCnt=" +
                table + "0,0,0,0,0,0,0,0,0,0 foodInfo=<fi> gold=0");
}

}  // namespace
