/*
 * Drives the mode for buying, turning, selling and storing furniture, mostly through the buttons
 * and touches a player uses, while a server keeps the record. A typical test puts up an offer with
 * Furnishing::place, runs a few frames, presses buttons by name and compares the shop's lists and
 * the player's gold. Where it matters what was saved, the test logs in again, so that the
 * comparison is with what the server kept. After a login the shop has to be opened anew and the
 * pointer to it renewed before it is used.
 */
#include "deco/Furnishing.h"

#include "cipher/Base64.h"
#include "deco/ChairInfo.h"
#include "deco/Expansion.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "deco/Storage.h"
#include "deco/WallAccInfo.h"
#include "engine/node/Label.h"
#include "foodStorage/FoodStorageManager.h"
#include "shop/CatalogueRecords.h"
#include "shop/ShopLayer.h"
#include "tests/game/ServedFixture.h"
#include "tests/server/LargeFloor.h"
#include "tests/server/Record.h"
#include "tutorial/TutorialManager.h"

namespace {

// A new player furnishes; the server has the last word on what they pay and have.
class FurnishingTest : public ServedTest {
 protected:
  FurnishingTest() { shop = openShop(); }

  const ItemInfo& entry(DecoKind kind, int id) { return *game->shopInfoManager->getItemInfoById(kind, id); }
  void press(const char* button) {
    tap(button);
    settle();
  }
  // Hides the base version. Three frames follow the last answer, so that press returns after the
  // game has had time to act on it.
  void settle() {
    GameTest::settle();
    step(3);
  }
  // The seat is a point in the picture's own coordinates, so it has to be converted before it can
  // be touched. The touch passes through the input, and anything lying above the chair would take
  // it.
  void pickUp(const ItemInfo& item) {
    constexpr engine::Vec2 seat{100, 35};
    touch(item.shownPicture()->toScreen(seat));
    step(3);
  }
  // The game's own count. The server keeps its figure separately as bestSpecialPoint, and several
  // tests compare the two.
  int bestReputation() const {
    return game->achievementManager->getAchievementInfo(ACHIEVEMENT_REPUTATION)->cnt;
  }
  // An empty result also stands for no such label being shown, which is how the tests check that a
  // question has gone.
  std::string told() {
    const auto* text = find<engine::Label>("ttf");
    return text ? text->text() : "";
  }

  MyShop* shop = nullptr;
};

TEST_F(FurnishingTest, APileThatAppearsMeanwhileLiesThereAfterwards) {
  // Two piles lie there at first, and entering the mode empties the list. One is added meanwhile,
  // so leaving has to join both: 2 + 1 = 3. Putting the old list back over the new one would give
  // 2.
  shop->InitTreasure(2);
  shop->restaurant->enter<Furnishing>();
  EXPECT_TRUE(shop->treasureList.empty());
  shop->addTreasure();
  shop->restaurant->mode()->cancel();
  EXPECT_EQ(shop->treasureList.size(), 3);
}

TEST_F(FurnishingTest, NewThingsArePaidTogetherAndStayForGood) {
  const std::size_t chairs = shop->chairList.size();
  const double gold = player.gold;
  const ItemInfo& chair = entry(CHAIR, 0);
  const int price = 2 * chair.getGold();
  Furnishing::place(chair, 0);
  ASSERT_TRUE(shop->restaurant->mode<Furnishing>());
  step(2);
  press("btnBuy");
  press("btnBuy");  // the next one stood ready beside it
  EXPECT_EQ(shop->chairList.size(), chairs + 2);
  // Drops the third chair, which is offered after the second purchase. That is why the sum below
  // covers two chairs and not three.
  press("btnCancel");
  press("btnItemBuy");
  EXPECT_TRUE(told().starts_with("It costs " + std::to_string(price) + " Gold\n")) << told();
  press("btnConfirm");
  EXPECT_EQ(player.gold, gold - price);
  // Everything is paid, so the mode ends without a further question.
  press("btnBack");
  EXPECT_FALSE(shop->restaurant->mode());

  login();
  shop = openShop();
  EXPECT_EQ(shop->chairList.size(), chairs + 2);
  EXPECT_EQ(player.gold, gold - price);
}

TEST_F(FurnishingTest, WhoSellsAChairAndBuysTheSameAgainKeepsItsExperience) {
  Furnishing::place(entry(CHAIR, 0), 0);
  step(2);
  press("btnCancel");
  pickUp(*shop->chairList.front());
  for (const char* button : {"btnSell", "btnConfirm"}) press(button);
  Furnishing::place(entry(CHAIR, 0), 0);
  step(2);
  for (const char* button : {"btnBuy", "btnCancel", "btnItemBuy", "btnConfirm"}) press(button);
  step(60);
  const double gold = player.gold;
  const int exp = player.exp;
  // Guards the comparison after the login, which would also hold if no experience had ever been
  // given.
  EXPECT_GT(exp, 0);
  login();
  EXPECT_EQ(player.exp, exp);
  EXPECT_EQ(player.gold, gold);
}

TEST_F(FurnishingTest, TheQuestionWhetherToBuyStaysUntilItsSumIsWrong) {
  Furnishing::place(entry(CHAIR, 0), 0);
  step(2);
  press("btnBuy");
  press("btnItemBuy");
  auto& furnishing = *shop->restaurant->mode<Furnishing>();
  // Nothing has changed in price, so the question has to survive this call. After the discount the
  // sum it shows is out of date, and the same call takes it away.
  furnishing.offersChanged();
  EXPECT_NE(told(), "");
  player.itemDiscount.fill(20);
  furnishing.offersChanged();
  EXPECT_EQ(told(), "");
}

// The server reckons it from the layout that it knows.
TEST_F(FurnishingTest, TheBestReputationIsReportedAfterWhatHasRaisedIt) {
  // The chair comes out of the storage, so there is nothing to pay and btnBack leaves at once. The
  // server's record needs the same storage, which the next line gives it.
  game->storageManager->add(CHAIR, 0, 0);
  become({{"storageInfo", cipher::base64_encode(game->storageManager->storageInfoToXml2())}});
  listGoals();
  // Starts the best at the present value, so that the one chair placed below is enough to exceed
  // it.
  game->achievementManager->getAchievementInfo(ACHIEVEMENT_REPUTATION)->cnt = shop->getSpecialPoint();
  const int before = shop->getSpecialPoint();
  Furnishing::place(entry(CHAIR, 0), 0);
  step(2);
  for (const char* button : {"btnBuy", "btnCancel", "btnBack"}) press(button);
  settle();
  EXPECT_GT(shop->getSpecialPoint(), before);
  // Read from the server's own file and not from the game. The figures agree only if the new
  // layout arrived before the report; reckoned from the old layout, the server's would be lower.
  const server::Player record = server::Store(folder.path + "players.db").load(player.userId);
  EXPECT_EQ(record.number("bestSpecialPoint"), shop->getSpecialPoint()) << refusals();
}

// Else the game offers a star that the server refuses.
TEST_F(FurnishingTest, TheBestReputationIsTheSameForGameAndServer) {
  listGoals();
  const int best = bestReputation();
  Furnishing::place(entry(CHAIR, 0), 0);
  step(2);
  for (const char* button : {"btnBuy", "btnCancel"}) press(button);
  game->onPause();  // the layout is saved, without the chair
  settle();
  // Reckons with the unpaid chair still on the floor. The present reputation rises above the best,
  // but the best must stay, because the layout the server was sent lacks that chair.
  shop->calculateSpecialPoint();  // as when somebody's training ends
  settle();
  EXPECT_GT(shop->getSpecialPoint(), best);
  EXPECT_EQ(bestReputation(), best) << "the chair isn't paid for";
  // Something is unpaid, so btnBack asks first and btnConfirm leaves without the chair.
  for (const char* button : {"btnBack", "btnConfirm"}) press(button);

  shop->chairList.front()->sell();
  // The sale went past the buttons, so the change is marked by hand before the update.
  shop->restaurant->decoChanged = true;
  shop->updateDeco(1);
  settle();
  EXPECT_LT(shop->getSpecialPoint(), best);
  login();
  shop = openShop();
  listGoals();
  EXPECT_EQ(bestReputation(), best) << "it was reached";
}

TEST_F(FurnishingTest, TheSignForTooFewChairsTellsHowManyAreMissing) {
  // Writes through the returned reference and makes the reputation too high for the chairs there
  // are. If the sign isn't up after 20 frames, the tap below fails.
  shop->restaurant->specialPoint(0) = 5000;
  step(20);
  press("sprWarning");
  EXPECT_TRUE(told().starts_with("You need ")) << told();
}

// Going to the background saves it, without what isn't paid for.
TEST_F(FurnishingTest, WhatIsArrangedSurvivesAnEndInTheMiddle) {
  const std::size_t chairs = shop->chairList.size();
  Furnishing::place(entry(WALL, 1), 0);
  step(2);
  press("btnBuy");
  Furnishing::place(entry(CHAIR, 0), 0);
  step(2);
  press("btnBuy");
  press("btnCancel");
  // The sale counts at once, the two purchases don't. Of one chair added and one sold only the
  // sale is kept, hence chairs - 1 below.
  shop->chairList.front()->sell();
  game->onPause();
  settle();

  login();
  shop = openShop();
  EXPECT_EQ(shop->chairList.size(), chairs - 1);
  EXPECT_EQ(shop->wall.id, 0);
  // The old wall still hangs, so it mustn't lie in the storage too, or the player would have it
  // twice.
  EXPECT_EQ(game->storageManager->getCnt(WALL, 0), 0);
}

TEST_F(FurnishingTest, AChairThatIsOnlyTurnedRoundStaysSo) {
  const int before = shop->chairList.front()->direction;
  Furnishing::place(entry(CHAIR, 0), 0);
  step(2);
  press("btnCancel");
  game->onPause();  // all until here is saved
  settle();
  game->onResume();
  pickUp(*shop->chairList.front());
  // The only change since the save. No chair comes or goes, so the turn alone has to be enough for
  // the layout to be saved on leaving.
  press("btnRotate");
  press("btnBack");

  login();
  shop = openShop();
  EXPECT_NE(shop->chairList.front()->direction, before);
}

TEST_F(FurnishingTest, TheOldWallIsKeptWhenTheNewOneIsPaidAfterAPause) {
  Furnishing::place(entry(WALL, 1), 0);
  step(2);
  press("btnBuy");
  game->onPause();
  settle();
  game->onResume();
  press("btnItemBuy");
  press("btnConfirm");

  login();
  shop = openShop();
  EXPECT_EQ(shop->wall.id, 1);
  // Now the new wall is paid and hangs, and the old one has to be in the storage exactly once. The
  // save during the pause, made while the old wall still counted, mustn't lose it.
  EXPECT_EQ(game->storageManager->getCnt(WALL, 0), 1);
}

// Neither the end of the game nor another thought takes a newcomer's lesson away, or gives it for nothing.
TEST_F(FurnishingTest, TheTutorialGoesOnOnceItsDecorationIsPaid) {
  // Read again after both logins, so the test relies on the game keeping the same tutorial
  // manager.
  const TutorialManager& tutorial = *game->tutorialManager;
  const auto put = [this](DecoKind kind, int id) {
    Furnishing::place(entry(kind, id), 0);
    step(2);
    press("btnBuy");
  };
  teach(rules::BUY_DECORATION);
  put(FLOOR_ACC, 2);
  game->onPause();
  settle();

  login();
  EXPECT_EQ(tutorial.step, rules::BUY_DECORATION);
  shop = openShop();
  game->tutorialManager->startTutorial();
  EXPECT_EQ(hand(), find("btnMain"));
  put(FLOOR_ACC, 2);
  press("btnItemBuy");
  press("btnConfirm");
  EXPECT_EQ(hand(), find("btnBack"));
  put(CHAIR, 0);
  // The lesson's decoration is paid, but the chair put down after it isn't. The way out therefore
  // asks first, and the tutorial moves on only with the answer.
  press("btnBack");
  EXPECT_EQ(tutorial.step, rules::BUY_DECORATION);
  press("btnConfirm");
  EXPECT_EQ(tutorial.step, rules::DRAW_LOT);
  login();
  EXPECT_EQ(tutorial.step, rules::DRAW_LOT);
}

// Without chairs nobody pays a newcomer, who can't go on then.
TEST_F(FurnishingTest, ANewcomerCanHaveBackWhatWasPutAway) {
  teach(rules::HIRE_CHEF);
  shop->restaurant->enter<Furnishing>();
  step(2);
  press("btnRelocateStorage");
  // Stops the test here if the storage didn't open, since the buttons after it are reached by
  // closing it.
  ASSERT_TRUE(openedPopup<Storage>());
  press("btnClose");
  press("btnRelocateShop");
  press("btnTab2");
  press("btnShelf1");
  EXPECT_TRUE(find("btnShelf3")) << "the room's shelves";
}

TEST_F(FurnishingTest, ANewcomerWithoutGoldIsLedOutOfTheShop) {
  teach(rules::BUY_DECORATION);
  const std::size_t before = shop->floorAccList.size();
  Furnishing::place(entry(FLOOR_ACC, 3), 0);
  step(2);
  press("btnBuy");
  EXPECT_EQ(hand(), find("btnItemBuy")) << "any decoration will do";
  player.gold = 0;
  // Each call of hand() points anew, so the empty purse shows at once without a frame in between.
  EXPECT_EQ(hand(), find("btnBack"));
  press("btnItemBuy");
  press("btnCancel");
  EXPECT_EQ(shop->floorAccList.size(), before) << "removed, as the button says";
  press("btnBack");
  // With no gold at all, the missing sum is the full price. It is that of the decoration the
  // tutorial shows, not of the one with id 3 that was tried here.
  const std::string missing = std::to_string(entry(FLOOR_ACC, TutorialManager::SHOWN_DECORATION).getGold());
  EXPECT_TRUE(told().starts_with("You need " + missing + " more Gold.\n")) << told();
  press("btnConfirm");
  EXPECT_FALSE(hand()) << "until the restaurant has earned it";
  EXPECT_EQ(told(), "");
}

TEST_F(FurnishingTest, ANewcomersSecondDecorationHasAPlaceOfItsOwn) {
  teach(rules::BUY_DECORATION);
  const std::size_t before = shop->floorAccList.size();
  for (int i : {1, 2}) {
    Furnishing::place(entry(FLOOR_ACC, 3), 0);
    step(2);
    EXPECT_EQ(hand(), find("btnBuy"));
    press("btnBuy");
    // The count has to be before + 1 and then before + 2. A second piece offered on the tile of
    // the first couldn't be put down, and the count would stay.
    EXPECT_EQ(shop->floorAccList.size(), before + i);
  }
}

TEST_F(FurnishingTest, TheNextOneHasRoomBesideTheOneThatWasMoved) {
  Furnishing::place(entry(CHAIR, 0), 0);
  step(2);
  press("btnBuy");
  press("btnCancel");
  // Holds the chair itself, so that the comparison at the end is with a living object whatever
  // happens to the list.
  const engine::Ref<ChairInfo> chair = shop->chairList.back();
  pickUp(*chair);
  press("btnCheck");
  Furnishing::place(entry(CHAIR, 0), 0);
  step(2);
  press("btnBuy");
  // A refused purchase would leave the moved chair as the last in the list.
  EXPECT_NE(shop->chairList.back(), chair) << "it can stand where it was offered";
}

TEST_F(FurnishingTest, WhatHangsAtTheEndOfAWallStaysInSight) {
  constexpr engine::Vec2 middle{100, 137};
  become({{"decoInfo", largeFloor()}, {"sizeIndex", "24"}});
  login();
  shop = openShop();
  Furnishing::place(entry(WALL_ACC, 0), 0);
  step(2);
  press("btnBuy");
  press("btnCancel");
  WallAccInfo& piece = *shop->wallAccList.back();
  // The first and the last place along both walls, counted through: on a floor of 8 by 8 they
  // would be 0 and 15.
  for (const int place : {0, shop->sizeH + shop->sizeV - 1}) {
    // Both rounds start from the same view, at the smallest scale, so the second doesn't profit
    // from where the first left the map.
    shop->map()->setScale(Kelpmoor::MIN_SCR_RATIO);
    shop->map()->setPosition({0, 0});
    // The old place is given up before the move and the new one taken after it. In another order
    // the wrong places would stay taken.
    piece.unblock();
    piece.putAt({place, 0}, piece.direction);
    piece.block();
    touch(piece.shownPicture()->toScreen(middle));
    // Measured again after the touch, because picking the piece up may move the map. Its middle
    // has to be inside the 1080 by 720 screen.
    const engine::Vec2 seen = piece.shownPicture()->toScreen(middle);
    EXPECT_TRUE(seen.x > 0 && seen.x < 1080 && seen.y > 0 && seen.y < 720) << seen.x << ", " << seen.y;
    press("btnCheck");
  }
}

TEST_F(FurnishingTest, ATapOnAChairKeepsTheWallThatIsTriedOn) {
  Furnishing::place(entry(WALL, 1), 0);
  step(2);
  const ChairInfo& chair = *shop->chairList.front();
  const engine::Vec2 before = shop->map()->position();
  // In the map's coordinates this time, since the map itself is about to be moved.
  const engine::Vec2 seat = chair.shownPicture()->position() + engine::Vec2{100, 35};
  // Shifts the map by what the seat lacks to the middle of the screen. A seat seen at (700, 400)
  // moves it by (-160, -40).
  shop->map()->setPosition(shop->map()->position() + engine::Vec2{540, 360} - shop->map()->toScreen(seat));
  touch(shop->map()->toScreen(seat));
  shop->map()->setPosition(before);
  step(3);
  // The wall has to be on offer still. Had the tap picked up the chair instead, this button
  // wouldn't buy the wall.
  press("btnBuy");
  EXPECT_EQ(shop->wall.id, 1);
}

TEST_F(FurnishingTest, NoPanelCoversTheButtonsOfAPiece) {
  Furnishing::place(entry(CHAIR, 0), 0);
  step(2);
  press("btnBuy");  // what it costs is told at the right edge from now on
  press("btnCancel");
  const ItemInfo& chair = *shop->chairList.front();
  for (const engine::Vec2 place : {engine::Vec2{190, 400}, {860, 400}, {540, 150}}) {
    SCOPED_TRACE(place.x);
    const engine::Vec2 seat = chair.shownPicture()->toScreen(engine::Vec2{100, 50});
    // Brings the seat under the chosen place: from (500, 300) to (190, 400) the map moves by
    // (-310, 100).
    shop->map()->setPosition(shop->map()->position() + place - seat);
    touch(place);
    step(2);
    for (const char* name : {"btnCheck", "btnRotate", "btnPlus", "btnSell", "btnStorage", "btnCancel"}) {
      const engine::Node* button = find(name);
      ASSERT_TRUE(button) << name;
      const engine::Size size = button->size();
      // Asks who would get a touch on the button's middle. A panel lying above would be the answer
      // instead of the button, although find sees both.
      EXPECT_EQ(host.input().takerAt(button->toScreen({size.width / 2, size.height / 2})), button) << name;
    }
    press("btnCheck");
  }
}

TEST_F(FurnishingTest, TheTimeOfATrainingMakesWay) {
  // Counts trainings and not layers: the chef's time is on either of two layers and counts once,
  // the machine's is looked for below its own picture. The result is 0 to 2.
  const auto shownTimes = [this] {
    const engine::Node* machine = findIn(shop->lotteryMachine->shownPicture(), "layerTimer");
    return (find("layerTimerF") || find("layerTimerB") ? 1 : 0) + (machine ? 1 : 0);
  };
  for (Upgradable* trained : {static_cast<Upgradable*>(shop->ovenList.front()->chef),
                              static_cast<Upgradable*>(shop->lotteryMachine)}) {
    trained->upgrading = true;
    // Far enough ahead that neither training ends during the test.
    trained->upgradeEndTime = static_cast<std::int64_t>(user.getServerTimeSecs()) + 1000;
  }
  step(3);
  ASSERT_EQ(shownTimes(), 2);
  Furnishing::place(entry(CHAIR, 0), 0);
  step(3);
  EXPECT_EQ(shownTimes(), 0);
  press("btnCancel");
  press("btnBack");
  EXPECT_EQ(shownTimes(), 2);
}

TEST_F(FurnishingTest, TheFloorGrowsStepByStep) {
  changeRecord(folder.path + "players.db", player.userId, {{"gold", "1000000"}, {"level", "9"}});
  login();
  // openShop keeps a manager that is already there, so the one for the changed record is made
  // here.
  game->foodStorageManager = engine::make<FoodStorageManager>();
  game->foodStorageManager->Init();
  shop = openShop();
  const auto& steps = game->shopInfoManager->expansions(0);
  const auto next =
      std::ranges::find_if(steps, [&](const ExpandInfo& step) { return !isExpandedTo(*shop, step); });
  ASSERT_NE(next, steps.end());
  const ExpandInfo bought = *next;  // the next start reads the catalogue again
  // Skips one step, which needs at least two expansions still to come. The refusal has to leave
  // the gold alone, as the last line checks.
  offerExpansion(next[1]);
  step(3);
  EXPECT_EQ(told(), "Please expand the shop step by step.");
  press("btnConfirm");
  listGoals();
  offerExpansion(*next);
  step(3);
  press("btnConfirm");
  settle();

  const int reputation = shop->getSpecialPoint();
  EXPECT_EQ(bestReputation(), reputation);
  EXPECT_EQ(server::Store(folder.path + "players.db").load(player.userId).number("bestSpecialPoint"),
            reputation)
      << "the server keeps the one from before";
  expectCounted({{ACHIEVEMENT_SIZE, 1}}, [this] {
    login();
    shop = openShop();
  });
  EXPECT_EQ(bestReputation(), reputation);
  EXPECT_EQ(std::pair(shop->sizeH, shop->sizeV), std::pair(bought.h, bought.v));
  // Only one price is gone, that of the step which was really taken.
  EXPECT_EQ(player.gold, 1000000 - bought.gold);
}

}  // namespace
