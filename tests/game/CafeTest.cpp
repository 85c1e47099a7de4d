/*
 * Plays the cafe floor through taps, server requests and a clock that the tests move, and compares
 * what the game shows with what the server keeps. The usual path is become() for the player's
 * record, then goUp(), which logs in, fetches the record, opens the cafe and shows it. Each goUp()
 * sets shop, cafe and told anew, so the tests read them again afterwards, and what they then find
 * has come through the server. The tests of goals list the goals first, do one thing upstairs and
 * then compare the counters.
 */
#include "cafe/Cafe.h"

#include <functional>

#include "cafe/Stair.h"
#include "character/chef/UpgradeChef.h"
#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "character/manager/ManagerInfo.h"
#include "character/manager/UpgradeManagerInfo.h"
#include "common/QtPopup.h"
#include "common/QtUtil.h"
#include "cookbook/CookBook.h"
#include "deco/ChairInfo.h"
#include "deco/DecoShop.h"
#include "deco/DecoUpgrade.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/Furnishing.h"
#include "deco/OuterWallAccInfo.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "engine/draw/Pictures.h"
#include "foodStore/FoodStoreManager.h"
#include "grade/GradeQuestion.h"
#include "pantry/PantryManager.h"
#include "pantry/PantryParts.h"
#include "parts/BuyParts.h"
#include "rules/Upgrades.h"
#include "shop/MapPieces.h"
#include "shop/MapView.h"
#include "shop/StatusBar.h"
#include "tests/game/CafeFixture.h"
#include "treasure/TreasureClearing.h"
#include "tutorial/CafeTutorialManager.h"
#include "user/UpgradeManager.h"

namespace {

TEST_F(CafeTest, GameAndServerAgreeOnTheNewFloor) {
  // One figure is reckoned from the opened floor, the other came with the server's answer.
  EXPECT_EQ(cafe->getSpecialPoint(), told);
  EXPECT_GE(cafe->getGuestCnt(), 2);
  // Half the guests is rounded down: five guests need two chairs that can be reached.
  EXPECT_GE(cafe->getValidChairCnt(), cafe->getGuestCnt() / 2);
  for (const auto& table : cafe->foodTableList) EXPECT_FALSE(table->noPath);
  EXPECT_TRUE(cafe->foodStorage && cafe->pantry);
}

TEST_F(CafeTest, TheFirstFloorAnswersForItselfMeanwhile) {
  EXPECT_EQ(shop->getSpecialPoint(), player.getSpecialPoint());
  // Keeps the check above from passing just because both floors happen to have the same
  // reputation.
  EXPECT_NE(shop->getSpecialPoint(), cafe->getSpecialPoint());
}

TEST_F(CafeTest, WhoCantBeReachedFromTheStairHasNoGuests) {
  // The landing's neighbours, and the way from one landing tile to the room.
  for (const Tile tile : {Tile{5, 3}, Tile{5, 4}, Tile{6, 5}}) cafe->setMap(tile.y, tile.x, Shop::TAKEN);
  // The ways are judged after all three tiles are taken. The map is addressed by row and then
  // column, so Tile{5, 3} is row 3, column 5.
  cafe->checkPath();
  EXPECT_EQ(cafe->getValidChairCnt(), 0);
}

// Everything else up there waits for it.
TEST_F(CafeTest, ItsTutorialLeavesTheWayDownOpen) {
  // With the tutorial at its first step, the level button brings a notice, while the stair button
  // still has to work once that notice is confirmed.
  game->cafeTutorialManager->step = 0;
  shop->statusBar->setStairBtn();
  tap("btnLevel");
  step(3);
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "You need to finish the tutorial.");
  tap("btnConfirm");
  step(3);
  tap("btnStair");
  EXPECT_EQ(shop->getFloor(), 0);
}

TEST_F(CafeTest, TheManagerComesToTheCalledTile) {
  const Tile called{2, 6};
  ASSERT_EQ(cafe->getMap(called.y, called.x), Shop::FREE);
  touchTile(called);
  EXPECT_EQ(cafe->manager->calledTo(), called);
  // The count ends the wait after 1000 frames if the manager never arrives. On arrival the call
  // itself is dropped, which the last check relies on.
  int frames = 0;
  while (!cafe->manager->isAt(called) && ++frames < 1000) step();
  EXPECT_TRUE(cafe->manager->isAt(called));
  EXPECT_FALSE(cafe->manager->calledTo());
}

// The ingredients that it asks for are sold below.
TEST_F(CafeTest, ThePlayerGoesDownAgainDuringItsTutorial) {
  shop->statusBar->setStairBtn();
  game->cafeTutorialManager->step = rules::BUY_INGREDIENTS;
  press("btnStair");
  EXPECT_EQ(shop->getFloor(), 0);
}

// Those outside stand before the cafe's outer wall meanwhile.
TEST_F(CafeTest, WhoHidesAllBalloonsDoesntSeeThemAfterTheStairs) {
  shop->statusBar->setStairBtn();
  player.freeGacha = player.loginCnt = 1;
  press("btnStair");
  // Asks for the machine's picture at each call instead of keeping it, as a change of floors may
  // have replaced it.
  const auto calls = [&] { return findIn(shop->lotteryMachine->shownPicture(), "btnBalloon") != nullptr; };
  // Two presses lead up and down again, so the machine is looked at from the first floor each
  // time.
  for (const char* button : {"btnStair", "btnStair"}) press(button);
  EXPECT_TRUE(calls());
  // Two presses of btnUi take the balloons away and the third brings them back. The stairs in
  // between mustn't undo the choice.
  for (const char* button : {"btnUi", "btnUi", "btnStair", "btnStair"}) press(button);
  EXPECT_FALSE(calls());
  press("btnUi");
  EXPECT_TRUE(calls());
}

TEST_F(CafeTest, WhoNeedsAHigherGradeIsLedToTheFirstFloorsTest) {
  // True means that the grade is lacking and the player has been asked. Confirming leads down,
  // although the question came up while the cafe was in view.
  ASSERT_TRUE(needsGrade(rules::Tier::SILVER, "{}", "You have {}."));
  step();
  press("btnConfirm");
  ASSERT_TRUE(openedPopup<Grade>());
  EXPECT_EQ(shop->getFloor(), 0);
  EXPECT_TRUE(find<engine::Label>("labelTitle")->text().starts_with("Restaurant Grade"));
}

TEST_F(CafeTest, TheStairLeadsIntoTheRoomAndNotToItsOuterWall) {
  Stair& stair = *shop->thing<Stair>();
  // The first switch leads down, where the map is moved away; the second leads up and has to bring
  // the room back into view by itself.
  stair.switchFloors();
  shop->map()->setPosition({-985, -900});  // the first floor's middle
  stair.switchFloors();
  // Half the size is the middle tile, such as 3 on a floor of 7.
  const engine::Vec2 middle = cafe->getTileXY(cafe->sizeH / 2, cafe->sizeV / 2);
  EXPECT_TRUE(isInFreeView(cafe->shopLayer()->toScreen(middle)));
}

// Whatever has a darker picture shows it: the house, the stair, and what stands in the street.
TEST_F(CafeTest, AtNightOnlyTheRoomAndItsDoorAreLit) {
  while (!game->qtUtil->isNight()) setTime(host.clock().now() + 3600);
  // Opens the floor again now that it is night, instead of judging pictures that were put up by
  // day.
  goUp();
  int dark = 0;
  // A std::function, because the lambda calls itself for the children. What is hidden is skipped
  // together with everything below it.
  const std::function<void(const engine::Node&)> look = [&](const engine::Node& thing) {
    if (!thing.isVisible()) return;
    const auto* shown = dynamic_cast<const engine::PictureNode*>(&thing);
    const std::string name = shown ? shown->picture().name : "";
    dark += name.find("_n") != std::string::npos;
    EXPECT_FALSE(host.pictures().has(variant(name, "_n"))) << name;
    for (const auto& part : thing.children()) look(*part);
  };
  look(*shop->shopLayer());
  // The search would also pass if nothing had a dark picture, so at least one must have been seen.
  EXPECT_GT(dark, 0);
}

TEST_F(CafeTest, APetHouseStaysInSightInItsNewSkin) {
  auto* house = engine::make<PetHouse>(0, PET_HOUSE, 0);
  house->tileX = -1;
  house->tileY = 3;
  house->drawItem(shop);
  shop->installItem(house);
  // The house was installed while the cafe was already in view. Hiding and showing the cafe takes
  // the house along to the upper floor's layer.
  cafe->showCafe(false);
  cafe->showCafe(true);
  // Kept as a place on the screen, which can still be compared if the new skin comes with another
  // picture or parent.
  const engine::Vec2 before = house->shownPicture()->toScreen({});
  house->changeSkin(1);
  EXPECT_TRUE(house->shownPicture()->isBelow(cafe->shopLayer()));
  EXPECT_EQ(house->shownPicture()->toScreen({}), before);
}

TEST_F(CafeTest, TheManagerIsTrainedBeforeTheChef) {
  become({{"gold", "9000000"},
          {"diamond", "900"},
          {"cafe.upgradeInfo", sent("<upgradeInfo><upgrade><category>21</category><itemId>0</itemId>"
                                    "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}});
  goUp();
  // Asks the server itself, past the window, so that the rule is tested on both sides. When it
  // agrees the chef's training has really been ordered, which is why the successful call comes
  // last.
  const auto canLearn = [this] {
    auto server = engine::Ref(engine::make<UpgradeManager>());
    return agreesTo(*server, [&] { server->upgrade(rules::UPGRADE_CAFE_CHEF, 0); });
  };
  const auto train = [this] {
    touch({716, 358});
    step(3);
    press("btnConfirm");
  };
  auto* screen = openPopup<UpgradeChef>(cafe->ovenList.front()->chef);
  step(3);
  // The lock is shown, and a tap and confirmation in spite of it must start nothing, neither here
  // nor on the server.
  EXPECT_TRUE(find("layerMgrLock"));
  train();
  EXPECT_FALSE(cafe->ovenList.front()->chef->upgrading);
  EXPECT_FALSE(canLearn());
  screen->closeClicked();
  step(3);

  ManagerInfo& manager = *cafe->manager;
  // Puts the manager at their starting place first, so that the tile read next is the one they
  // stand on.
  manager.InitPos();
  touchTile({manager.tileX, manager.tileY});
  step(3);
  ASSERT_TRUE(openedPopup<UpgradeManagerInfo>()) << "a tap on them";
  train();
  // The training cost 10 of the 900 diamonds.
  EXPECT_EQ(player.diamond, 890);
  step(3);
  // Without digits the loop below would check nothing and pass.
  ASSERT_FALSE(find("layerTime")->children().empty());
  for (const auto& digit : find("layerTime")->children())
    EXPECT_FALSE(find("btnSkillUp")->covers(digit->toScreen({digit->size().width, 0}))) << "the time left";
  // One second more than the time left, so that the training is over whatever the rounding.
  setTime(host.clock().now() + manager.getRemainingTime() + 1);
  step(3);
  settle();
  EXPECT_EQ(manager.upgradeLevel, 1);
  EXPECT_TRUE(canLearn());
}

TEST_F(CafeTest, TheShopHasTheManagerToo) {
  goUp();
  // The same taps serve both halves of the test: the card opens the manager's window at first, and
  // gives a notice once the player is furnishing.
  const auto tapCard = [this] {
    openPopup<DecoShop>(DecoShop::KITCHEN, 3);
    step(3);
    touch({140, 250});
    step(3);
  };
  tapCard();
  ASSERT_TRUE(openedPopup<UpgradeManagerInfo>());
  // The manager's window lies over the shop's, so it is closed first.
  openedPopup<UpgradeManagerInfo>()->closeClicked();
  openedPopup<DecoShop>()->closeClicked();
  step(3);

  ownRestaurant()->enter<Furnishing>();
  tapCard();
  EXPECT_FALSE(openedPopup<UpgradeManagerInfo>());
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "Not available while decorating the restaurant.");
}

// They may have come while the player was looking.
TEST_F(CafeTest, NobodyBuysPartsThatNoLevelTakes) {
  auto* sale = openPopup<BuyParts>(pantryParts(), 1, engine::Callback<>());
  step(3);
  // Changes the record behind the open window. The purchase has to look at the count again when
  // the button is tapped, not when the window was opened.
  game->cafeManager->pantryItem[1] = 500;
  tap("btnCash", sale);
  step(3);
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "The pantry parts collection completed.");
}

TEST_F(CafeTest, WhatIsBoughtLiesInThePantryAndComesAgain) {
  FoodStoreManager& store = *game->foodStoreManager;
  PantryManager& pantry = *game->pantryManager;
  EXPECT_TRUE(store.checkOpen(0, 0));
  EXPECT_FALSE(store.checkOpen(4, 7)) << "no recipe that the chef knows takes it";
  const int most = store.getMaxStock(0);
  ASSERT_EQ(store.stock(0, 0).count, most) << "a new store is full";
  store.buy(0, 0, 3);
  EXPECT_EQ(pantry.getIngredientCnt(0, 0), 3);
  EXPECT_EQ(store.stock(0, 0).count, most - 3);
  // Two and a half cooldowns bring back two pieces, and the half one doesn't count: most - 3 + 2 =
  // most - 1.
  setTime(host.clock().now() + 2.5 * store.getCooldown(0, 0));
  EXPECT_EQ(store.stock(0, 0).count, most - 1);
  // The stock stops at 0 and doesn't go below, while the pantry gets the full number: 3 + 5 = 8.
  store.buy(0, 0, 5);
  EXPECT_EQ(store.stock(0, 0).count, 0) << "the rest was a rush";
  EXPECT_EQ(pantry.getIngredientCnt(0, 0), 8);
  EXPECT_TRUE(store.hasUnsentPurchases());
}

TEST_F(CafeTest, TextsOfStoreAndPantryComeBack) {
  FoodStoreManager& store = *game->foodStoreManager;
  PantryManager& pantry = *game->pantryManager;
  store.buy(0, 0, 2);
  store.buy(1, 3, 1);
  const std::string stock = store.foodStoreInfoToXml2();
  const std::string ingredients = pantry.pantryInfoToXml2();
  // What isn't there at all has no entry in the text.
  EXPECT_EQ(ingredients, "<p>\n\t<i s=\"0\" f=\"0\" c=\"2\" />\n\t<i s=\"1\" f=\"3\" c=\"1\" />\n</p>\n");
  // Buys one more after both texts were taken. The pantry now holds 2 + 1 + 1 = 4, so a refused
  // text must leave 4 and a good one must bring back the earlier state.
  store.buy(0, 0, 1);

  EXPECT_FALSE(pantry.pantryInfoToObj(sent("<p><i"))) << "a damaged text mustn't empty the pantry";
  EXPECT_EQ(pantry.getIngredientCnt(), 4);
  EXPECT_FALSE(store.foodStoreInfoToObj(sent("<f><i")));
  EXPECT_TRUE(pantry.pantryInfoToObj(sent(ingredients)) && store.foodStoreInfoToObj(sent(stock)));
  EXPECT_EQ(pantry.pantryInfoToXml2(), ingredients);
  EXPECT_EQ(store.foodStoreInfoToXml2(), stock);
  // The long names of elements and attributes are still read, though the short ones are written.
  EXPECT_TRUE(pantry.pantryInfoToObj(
      sent(R"(<pantryInfo><ingredient shelfId="2" foodId="1" cnt="7"/></pantryInfo>)")));
  EXPECT_EQ(pantry.getIngredientCnt(2, 1), 7) << "written long ago";
}

// What hangs where the first floor's door has come goes to the storage, and the server has it there.
TEST_F(CafeTest, TheOuterWallMakesRoomForTheDoor) {
  const std::string layout =
      sent(R"(<di h="7" v="7"><oc i="1" h="4"/><oc i="1" h="9"/><ov i="0" h="1" v="5" d="3"/></di>)");
  // Of the two wall items at 4 and 9, the one at 4 has to give way and the one at 9 stays.
  const auto expectStored = [this](int stored) {
    ASSERT_EQ(cafe->outerWallAccList.size(), 1U);
    EXPECT_EQ(cafe->outerWallAccList.front()->tileX, 9);
    EXPECT_EQ(game->storageManager->getCnt(OUTER_WALL_ACC, 1), stored);
  };
  become({{"cafe.decoInfo", layout}});
  goUp();
  expectStored(1);
  // The second visit starts from what the first one saved. If the new layout hadn't been kept, the
  // item would be stored twice.
  goUp();
  expectStored(1);

  // Also in a layout that is loaded upstairs.
  become({{"cafe.decoInfo", layout}});
  // Opens the cafe without showing it, so that loadShop() is what meets the old layout. Its item
  // joins the one stored before, which makes two.
  openCafe();
  EXPECT_TRUE(cafe->loadShop(game->cafeManager->texts));
  settle();
  expectStored(2);
  goUp();
  expectStored(2);

  // The first floor has grown meanwhile.
  const engine::Node& picture = *cafe->outerWallAccList.front()->shownPicture();
  // The reference stays on the same node through the growth below, so the shift can be measured on
  // it.
  const float before = picture.x();
  shop->expandShop(shop->sizeH + 1, shop->sizeV + 1);
  shop->resetShopPos();
  cafe->showCafe(true);
  // The first floor has grown by one tile in both directions, and the picture makes up for that by
  // one tile's width to the left.
  EXPECT_EQ(picture.x(), before - Shop::TILE_WIDTH) << "it still hangs at its place";
}

// A layout of long ago has none. The server has the new one, too.
TEST_F(CafeTest, AFloorWithoutAFoodStorageGetsOne) {
  become(
      {{"cafe.decoInfo",
        sent(
            R"(<di h="7" v="7"><oc i="1" h="4"/><ch i="0" h="6" v="6"/><ov i="0" h="1" v="5" d="3"/></di>)")},
       {"cafe.upgradeInfo", sent("<upgradeInfo><upgrade><category>26</category><itemId>1</itemId>"
                                 "<upgradeLevel>2</upgradeLevel></upgrade></upgradeInfo>")}});
  // The first round installs the storage and tells the player so. The second finds it in the saved
  // layout and must stay silent.
  for (const bool isNew : {true, false}) {
    goUp();
    ASSERT_TRUE(cafe->foodStorage);
    // The place is column 5, row 6, beside the chair at 6, 6. The map wants the row first, hence
    // the turned numbers below.
    EXPECT_EQ(cafe->foodStorage->getTile(), (Tile{5, 6}));
    EXPECT_EQ(cafe->getMap(6, 5), Shop::TAKEN);
    // The level comes from the upgrade record, which knew it although the layout had no storage.
    EXPECT_EQ(cafe->foodStorage->upgradeLevel, 2);
    auto* news = openedPopup<QtPopup>();
    ASSERT_EQ(news != nullptr, isNew);
    if (!news) continue;
    EXPECT_EQ(find<engine::Label>("ttf")->text(),
              "1 outer wall item moved to the storage due to the movement of the entrance.\n"
              "Food Storage(Refrigerator) has been installed.");
    news->closeClicked();
  }
}

TEST_F(CafeTest, ItsRecordReckonsWithWhatItHolds) {
  CafeManager& record = *game->cafeManager;
  // Setting replaces and adding reckons on, also downwards: 4 - 1 leaves 3, and the neighbours
  // stay 0.
  record.setFoodStoreItem(1, 4);
  record.addFoodStoreItem(1, -1);
  record.addPantryItem(2, 5);
  EXPECT_EQ(record.foodStoreItem, (std::array{0, 3, 0}));
  EXPECT_EQ(record.getPantryItem(2), 5);
  record.carFoodGold = {100, 0, 23};
  EXPECT_EQ(record.getCarFoodGold(), 123);
  // A second that isn't over yet doesn't count: 90.9 gives 90.
  EXPECT_EQ(CafeManager::getElapsedTime(user.getServerTimeSecs() - 90.9), 90);
  // The figures fit 1000 * n * (n + 1) / 2, so level 2 gives 3000 and level 10 gives 55000. Levels
  // 0 and 11 lie outside and give nothing.
  for (const auto& [level, reputation] : {std::pair(0, 0), {1, 1000}, {2, 3000}, {10, 55000}, {11, 0}})
    EXPECT_EQ(CafeManager::getSkillSp(level), reputation) << level;
}

// However long the cafe has been open.
TEST_F(CafeTest, ANewChefsFirstTakeoutGuestTakesAsLongAsAllOthers) {
  // Two whole waits pass before the second chef comes. If theirs were counted from the same start
  // as the first one's, it would be over at once.
  setTime(host.clock().now() + 2 * player.togoGuestWait);
  become({{"gold", "9000000"},
          {"diamond", "900"},
          {"cafe.upgradeInfo", sent("<upgradeInfo><upgrade><category>21</category><itemId>0</itemId>"
                                    "<upgradeLevel>5</upgradeLevel></upgrade></upgradeInfo>")}});
  goUp();
  Furnishing::place(*game->shopInfoManager->getItemInfoById(1, OVEN, 1), 0);
  step(2);
  for (const char* button : {"btnBuy", "btnItemBuy", "btnConfirm", "btnBack"}) press(button);
  ASSERT_EQ(cafe->ovenList.size(), 2U);
  TakeoutGuests& guests = *cafe->thing<TakeoutGuests>();
  EXPECT_EQ(guests.secondsLeft(0), 0);
  // The wait starts with the purchase; two seconds are allowed for the frames since.
  EXPECT_NEAR(guests.secondsLeft(1), player.togoGuestWait, 2);
}

TEST_F(CafeTest, WhatWasRaisedAroundItComesBackFromTheStorageWithItsStars) {
  become({{"storageInfo",
           sent("<di><ow i='1' g='2' c='1'/><do i='1' g='2' c='1'/><st i='1' g='2' c='1'/></di>")}});
  for (const DecoKind kind : {OUTER_WALL, DOOR, BACKGROUND}) {
    goUp();
    const double gold = player.gold;
    // Asks for the covering with two stars, as it lies in the storage. Unchanged gold below shows
    // that it was taken from there and not bought.
    Furnishing::place(*game->shopInfoManager->getItemInfoById(1, kind, 1), 2);
    step(2);
    for (const char* button : {"btnBuy", "btnBack"}) press(button);
    // Going up again reads the covering from the server's record instead of from the floor where
    // it was just placed.
    goUp();
    const Covering now = cafe->getCovering(kind);
    EXPECT_EQ(std::tuple(now.id, now.grade, player.gold), std::tuple(1, 2, gold)) << kind.category;
    EXPECT_EQ(game->storageManager->getCnt(kind, 1), 0) << kind.category;
  }
}

// --- What is done upstairs counts for goals of its own ---

class CafeGoalsTest : public CafeTest {
 protected:
  // The goals are listed last, after the player's record and the floor are in place, so that the
  // counting starts from there.
  void begin(const std::map<std::string, std::string>& values) {
    become(values);
    goUp();
    listGoals();
  }
  // Hides the inherited method of the same name, so that one has to be called by its class. It is
  // given goUp() as the way back into the cafe.
  void expectCounted(const Counts& gained) {
    CafeTest::expectCounted(gained, [this] { goUp(); });
  }
  // Moving the clock needs frames in which the game can notice it. More frames follow settle(), so
  // that what came of it can show as well.
  void pass(double seconds) {
    setTime(host.clock().now() + seconds);
    step(3);
    settle();
    step(3);
  }
};

TEST_F(CafeGoalsTest, APileIsClearedAway) {
  begin({{"cafe.treasureCnt", "2"}});
  TreasureClearing::clear(cafe->treasureList.front(), cafe, {});
  settle();
  // Three kinds of goals share one map: an achievement goes by its own number, a quest by its
  // number added to QUEST, and a challenge by the negative of its number.
  expectCounted(
      {{ACHIEVEMENT_CAFE_TREASURE, 1}, {QUEST + QUEST_CAFE_TREASURE, 1}, {-CHALLENGE_CAFE_TREASURE, 1}});
}

TEST_F(CafeGoalsTest, ATakeoutGuestIsServed) {
  begin({{"cafe.foodInfo", sent("<fi><o c='0' i='0' q='400' f='1'/></fi>")}, {"cafe.togoGuestTime1", "1"}});
  shop->InitChars();
  ToGoGuestInfo* guest = cafe->thing<TakeoutGuests>()->guestOf(0);
  // Checked before the loop, which uses the guest at once. The loop gives them 3000 frames to
  // arrive, and they are asked after that.
  ASSERT_TRUE(guest);
  for (int frame = 0; frame < 3000 && guest->stage() != ToGoGuestInfo::ARRIVED; ++frame) step();
  guest->ask();
  press("btnConfirm");
  expectCounted({{ACHIEVEMENT_CAFE_TOGO, 1}, {QUEST + QUEST_CAFE_TOGO, 1}, {-CHALLENGE_CAFE_TOGO, 1}});
}

TEST_F(CafeGoalsTest, ADessertIsMastered) {
  // With 249 cooked before, this is the 250th, so a single cooking counts as cooked and as
  // mastered.
  begin({{"gold", "9000"},
         {"cafe.foodBaseInfo", sent("<foodInfo><food><chefId>0</chefId><foodId>0</foodId>"
                                    "<cookingCnt>249</cookingCnt></food></foodInfo>")}});
  CookBook::open(cafe->ovenList.front());
  step(3);
  press("btnBuyAll");
  press("btnCook");
  ASSERT_EQ(cafe->ovenList.front()->cookings.size(), 1U);
  // Derived from the end of this very cooking, plus two seconds so that it is surely past.
  pass(cafe->ovenList.front()->cookings[0]->endTime - host.clock().now() + 2);
  expectCounted(
      {{ACHIEVEMENT_CAFE_COOKING, 1}, {ACHIEVEMENT_CAFE_MASTERED, 1}, {-CHALLENGE_CAFE_COOKING, 1}});
}

TEST_F(CafeGoalsTest, AChefLearnsARecipe) {
  begin({{"gold", "9000000"}, {"diamond", "900"}});
  // This just puts the question; the training begins with btnConfirm, and its remaining time can
  // be read after that.
  cafe->ovenList.front()->chef->startUpgrade("Shall they learn?", SaveReason::STAFF);
  step(3);
  press("btnConfirm");
  pass(cafe->ovenList.front()->chef->getRemainingTime() + 1);
  expectCounted({{ACHIEVEMENT_CAFE_RECIPES, 1}});
}

// The player is downstairs when the pantry is ready.
TEST_F(CafeGoalsTest, WhatRaisesTheReputationCountsForItsOwnFloor) {
  begin(
      {{"gold", "100000"}, {"cafe.pantryItem1", "1"}, {"cafe.pantryItem2", "1"}, {"cafe.pantryItem3", "1"}});
  // Both reputations are noted, as one has to rise and the other has to stay.
  const std::pair before{player.specialPoint, game->cafeManager->specialPoint};
  cafe->pantry->startUpgrade("Shall it be larger?", SaveReason::PANTRY);
  step(3);
  press("btnConfirm");
  // Leaves the cafe while the work is still going on, so its end is met on the other floor. The 30
  // minutes and one second below are 1801 seconds.
  shop->setFloor(0);
  pass(30 * 60 + 1);
  EXPECT_EQ(player.specialPoint, before.first);
  EXPECT_GT(game->cafeManager->specialPoint, before.second) << refusals();
  EXPECT_EQ(game->achievementManager->getAchievementInfo(ACHIEVEMENT_CAFE_REPUTATION)->cnt,
            game->cafeManager->specialPoint);
}

TEST_F(CafeGoalsTest, FurnitureCountsForTheReputationOfItsFloor) {
  begin({{"gold", "9000000"}});
  // Calls settle() before it reads the counter, so each comparison sees the figure after the
  // latest change.
  const auto best = [this] {
    settle();
    return game->achievementManager->getAchievementInfo(ACHIEVEMENT_CAFE_REPUTATION)->cnt;
  };
  Furnishing::place(*game->shopInfoManager->getItemInfoById(CHAIR, 0), 0);
  step(2);
  for (const char* button : {"btnBuy", "btnCancel", "btnItemBuy", "btnConfirm", "btnBack"}) press(button);
  const int withChair = best();
  EXPECT_GT(withChair, told);
  // The chair just bought is the last in the list. Raising it must add to the reputation beyond
  // what buying it did.
  openPopup<DecoUpgrade>(cafe->chairList.back(), 1);
  for (const char* button : {"btnUpgrade", "btnConfirm", "btnClose"}) press(button);
  EXPECT_GT(best(), withChair);
  EXPECT_EQ(best(), cafe->getSpecialPoint());
  ASSERT_TRUE(shop->restaurant->enter<Furnishing>());
  step(2);
  for (const char* button : {"btnStoreChair", "btnConfirm"}) press(button);
  EXPECT_TRUE(cafe->chairList.empty());
  // With the chairs stored the reputation has fallen, so the record itself is compared here and
  // not the achievement's counter.
  EXPECT_EQ(game->cafeManager->specialPoint, cafe->getSpecialPoint());
}

TEST_F(CafeTest, TheCounterShowsTheReputationOfTheFloorThatIsSeen) {
  // Each call changes the floor before it reads the number. The first leads down and the second
  // up, so the two expectations below can't be swapped.
  const auto shown = [this] {
    shop->thing<Stair>()->stairClicked();
    step();
    return number(shop->statusBar->find("layerSpNumber"));
  };
  ASSERT_NE(player.specialPoint, game->cafeManager->specialPoint);
  EXPECT_EQ(shown(), std::to_string(player.specialPoint));
  EXPECT_EQ(shown(), std::to_string(game->cafeManager->specialPoint));
}

// And its storage, as the storage's window promises.
TEST_F(CafeTest, TheFoodStorageAddsToTheReputation) {
  // Taken before become() and goUp(), which set both cafe and told anew; the last check therefore
  // compares with the new figure of the server.
  const int before = cafe->getSpecialPoint();
  become({{"cafe.upgradeInfo", sent("<upgradeInfo><upgrade><category>26</category><itemId>1</itemId>"
                                    "<upgradeLevel>2</upgradeLevel></upgrade></upgradeInfo>")}});
  goUp();
  EXPECT_GT(cafe->getSpecialPoint(), before);
  EXPECT_EQ(cafe->getSpecialPoint(), told);
}

TEST_F(CafeGoalsTest, ItsGradeRises) {
  begin({{"cafe.foodInfo", sent("<fi><o c='0' i='0' q='900' f='1'/></fi>")}});
  shop->InitChars();
  takeGradeTest();
  // The counter takes the grade that was reached, not one for each test, so the expected gain is
  // worked out from the best score. A grade of 0 would make it an empty check.
  const int grade = game->shopInfoManager->getGrade(game->cafeManager->bestScore);
  ASSERT_GT(grade, 0);
  expectCounted({{ACHIEVEMENT_CAFE_GRADE, grade}});
}

TEST_F(CafeGoalsTest, ThePantryIsEnlarged) {
  begin(
      {{"gold", "100000"}, {"cafe.pantryItem1", "1"}, {"cafe.pantryItem2", "1"}, {"cafe.pantryItem3", "1"}});
  cafe->pantry->startUpgrade("Shall it be larger?", SaveReason::PANTRY);
  step(3);
  press("btnConfirm");
  pass(30 * 60 + 1);
  expectCounted({{ACHIEVEMENT_PANTRY, 1}});
}

// Going to the background saves the floor, without what isn't paid for.
TEST_F(CafeTest, ADoorIsntSavedBeforeItIsPaid) {
  for (const DecoKind kind : {DOOR, OUTER_WALL, BACKGROUND}) {
    const int before = cafe->getCovering(kind).id;
    // Picks a covering other than the present one, 2 if it is 1 and otherwise 1, since the same
    // one would hide whether anything was saved.
    Furnishing::place(*game->shopInfoManager->getItemInfoById(1, kind, before == 1 ? 2 : 1), 0);
    step(2);
    tap("btnBuy");
    settle();
    // Makes sure that the new covering is in place and still unpaid when the pause saves the
    // floor.
    ASSERT_FALSE(cafe->getCovering(kind).isPaid()) << kind.category;
    game->onPause();
    settle();
    goUp();
    EXPECT_EQ(cafe->getCovering(kind).id, before) << kind.category;
    // The old covering must not have gone to the storage either, or the player would have it
    // twice.
    EXPECT_EQ(game->storageManager->getCnt(kind, before), 0) << kind.category;
  }
}

}  // namespace
