/*
 * Runs a food truck from its repair to the sale of its dishes, with guests walking by and a server
 * keeping the record. Helpers cook, let the time pass and step through frames until guests have
 * bought enough. Earned gold gathers in the game first, so it has to be sent before a login can be
 * compared. open() builds a new shop and replaces both pointers, and whatever was taken from the
 * old ones must not be used after it.
 */
#include <algorithm>
#include <map>

#include "character/guest/GuestInfo.h"
#include "cookbook/BoostPopup.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/FoodTruckManager.h"
#include "foodTruck/FoodTruckRepair.h"
#include "foodTruck/TruckCookBook.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "parts/PartDraw.h"
#include "shop/BubblePopup.h"
#include "tests/game/CourierFixture.h"
#include "user/SaveReason.h"

namespace {

// A player with the bronze grade and a truck of the first level. The restaurant itself has nothing to sell.
class TruckTest : public CourierTest {
 protected:
  TruckTest() {
    // The login in open() brings this into the game, so it has to be set first.
    become({{"bestScore", "100"},
            {"gold", "500000"},
            {"cash", "1000"},
            {"foodInfo", sent("<fi></fi>")},
            {"upgradeInfo", levels({{7, 1}})}});
    open();
  }
  void open() {
    login();
    shop = openShop();
    truck = shop->thing<FoodTruck>();
    shop->InitChars();
    step(2);
  }
  // What the game shows is what the server has.
  void expectAgreement() {
    if (player.getEarnGold() > 0) {
      // Gold from sales is still unsent here. Without this the login would bring back a smaller
      // amount and the comparison would fail.
      ASSERT_TRUE(agreesTo([&] { user.updateShop(SaveReason::IN_PLAY); }));
    }
    const std::tuple shown{player.gold, player.cash, player.exp, player.potion, player.truckItem};
    login();
    EXPECT_EQ(std::tuple(player.gold, player.cash, player.exp, player.potion, player.truckItem), shown);
  }

  // The status bar has some of these names, too.
  template <class P>
  void pressIn(const char* name) {
    // Searches within the popup alone, where the name is unique.
    tap(name, openedPopup<P>());
    settle();
    step(3);
  }
  // In its cook book, which stays open.
  bool cook(int dish = 0) {
    const int before = truck->cookingCount();
    if (!openedPopup<TruckCookBook>()) truck->openCookBook();
    openedPopup<TruckCookBook>()->foodSelected(user.truckCookBookInfoManager->getFoodInfo(dish));
    step(3);
    press("btnCook");
    // Reports a refusal instead of failing, since one test expects it.
    return truck->cookingCount() > before;
  }
  void cookAndWait() {
    ASSERT_TRUE(cook());
    press("btnClose");
    // The first dish takes 900 seconds.
    pass(901);
    step(2);
    settle();
    ASSERT_EQ(truck->getStatus(), FoodTruck::SELLING);
  }
  // Until so many portions are sold.
  void sell(int portions) {
    // A limit on the frames keeps a truck without buyers from running forever. More portions than
    // asked for may be sold, so tests read the count afterwards.
    for (int frame = 0; frame < 200'000 && truck->getTouchCnt() < portions; ++frame) step();
    ASSERT_GE(truck->getTouchCnt(), portions);
  }
  // Who has just come, and won't have eaten before the player has decided.
  void waitForGuest() {
    const auto isWaiting = [this] {
      return std::ranges::any_of(shop->guestList, [](const auto& guest) { return guest->isAtTruck(); });
    };
    // First waits until nobody stands at the truck, then for the next to come. Someone already
    // there might finish before the test goes on.
    for (int frame = 0; frame < 50'000 && isWaiting(); ++frame) step();
    for (int frame = 0; frame < 50'000 && !isWaiting(); ++frame) step();
    ASSERT_TRUE(isWaiting());
  }

  MyShop* shop = nullptr;
  FoodTruck* truck = nullptr;
};

TEST_F(TruckTest, SellsADishToThosePassingByAcrossARestart) {
  cookAndWait();
  const double before = player.gold;
  sell(7);
  const int sold = truck->getTouchCnt();
  EXPECT_EQ(player.gold, before + sold * 150);
  expectAgreement();
  open();
  ASSERT_EQ(truck->getTouchCnt(), sold);
  EXPECT_EQ(truck->getStatus(), FoodTruck::SELLING);
  // The count goes on from before the restart. The dish has 20 portions, so then there is nothing
  // left to sell.
  sell(20);
  EXPECT_FALSE(truck->canSell());

  listGoals();
  truck->menuBalloonClicked();
  settle();
  step(60);
  EXPECT_EQ(truck->getStatus(), FoodTruck::EMPTY);
  expectCounted({{ACHIEVEMENT_TRUCK, 20}, {QUEST + QUEST_TRUCK, 1}, {-CHALLENGE_TRUCK, 20}},
                [this] { open(); });
  expectAgreement();
  EXPECT_TRUE(truck->cookings.empty());
}

TEST_F(TruckTest, GuestsLookAtTheCounterAndWalkOn) {
  cookAndWait();
  std::map<const GuestInfo*, int> ways;
  int stops = 0;
  for (int frame = 0; frame < 50'000 && stops < 5; ++frame) {
    for (const auto& guest : shop->guestList) {
      // Noted before each frame, so it still holds the way a guest was walking when they stop at
      // the truck.
      if (!guest->isAtTruck()) ways[guest] = guest->direction;
    }
    step();
    for (const auto& guest : shop->guestList) {
      if (!guest->isAtTruck()) continue;
      ++stops;
      // Whichever way they came, they show their front and aren't mirrored.
      EXPECT_TRUE(guest->front.isVisible() && guest->front.layer->scaleX() > 0) << ways[guest];
      // Sends the guest on at once, back in the direction they came from.
      guest->leaveTruck();
      EXPECT_EQ(guest->direction, ways[guest]);
    }
  }
  EXPECT_EQ(stops, 5);
}

TEST_F(TruckTest, WhoWaitsPaysNothingForADishThatIsGone) {
  // Both ways to get rid of a dish: selling the rest for viroru, and throwing it away. A round has
  // to end with an empty truck, as the next one cooks again.
  for (const bool isThrownAway : {false, true}) {
    cookAndWait();
    sell(2);
    waitForGuest();
    const double gold = player.gold;
    const double viroru = player.cash;
    // Read here, as more than two may have been sold while waiting for the guest.
    const int rest = truck->getCookingInfo(0)->getUnsold();
    truck->menuBalloonClicked();
    step(3);
    if (isThrownAway) {
      press("btnRight");
      press("btnConfirm");
    } else {
      press("btnLeft");
      step(200);
      EXPECT_EQ(truck->getCookingInfo(0)->getUnsold(), rest) << "nobody buys while the player thinks";
      press("btnConfirm");
      step(60);
    }
    settle();
    EXPECT_FALSE(openedPopup<BubblePopup>());
    EXPECT_TRUE(std::ranges::none_of(shop->guestList, &GuestInfo::isAtTruck));
    // One viroru for each portion left: 15 would bring 2,250 gold for 15 viroru. Thrown away, they
    // bring nothing and cost nothing.
    EXPECT_EQ(player.gold, gold + (isThrownAway ? 0 : rest * 150));
    EXPECT_EQ(player.cash, viroru - (isThrownAway ? 0 : rest));
    if (!isThrownAway) truck->menuBalloonClicked();
    settle();
    step(60);
    EXPECT_TRUE(truck->cookings.empty());
    expectAgreement();
  }
}

TEST_F(TruckTest, ARecipeTellsWhatACookingTakesAndGives) {
  const engine::Ref<TruckFoodInfo> listed = user.truckCookBookInfoManager->getFoodInfo(0);
  const engine::Ref<TruckFoodInfo> dish = listed->clone();
  EXPECT_EQ(dish->getName(), listed->getName());
  dish->setCost(10);
  dish->setPrice(30);
  dish->setSec(600);
  dish->setQuantity(18);
  dish->addFood(3);
  dish->minusFood(1);
  // 18 + 3 - 1.
  EXPECT_EQ(dish->getAddedQuantity(), 20);
  // 20 portions bring 600 gold and cost 200, which leaves 400. With 300 of 600 seconds to go, half
  // of that is open.
  EXPECT_EQ(dish->getInstant(300), 1) << "half of 400 gold are still to be earned";
  EXPECT_EQ(dish->getInstant(0), 0);
  dish->cookingCnt = 40;
  dish->setGrade();
  // 20 * 10 = 200, less 4 percent. setGrade() has to run after the number of cookings is changed.
  EXPECT_EQ(dish->getTotalCost(), 192) << "4 percent off";
  EXPECT_NE(listed->getOrgPrice(), dish->getOrgPrice()) << "the listed one stays as it is";

  TruckCookingInfo cooking;
  cooking.setEndTime(1000);
  cooking.minusEndTime(100);
  // A negative amount is ignored: 1,000 - 100 = 900, not 950.
  cooking.minusEndTime(-50);
  EXPECT_EQ(cooking.getEndTime(), 900) << "nothing is done later";
}

TEST_F(TruckTest, CooksOneDishAfterTheOther) {
  ASSERT_TRUE(cook());
  EXPECT_FALSE(cook()) << "there is one place";
  press("btnConfirm");
  press("btnSlot2");
  press("btnConfirm");
  ASSERT_TRUE(cook(1));
  // 900 seconds for the first dish and 1,800 of its own.
  EXPECT_NEAR(truck->getTimeLeft(*truck->getCookingInfo(1)), 2700, 8);

  press("btnBoost");
  pressIn<BoostPopup>("btnCash");
  press("btnConfirm");
  // At four times the speed 2,700 seconds of work take 675 by the clock, counted from the start of
  // the first dish.
  EXPECT_NEAR(truck->getCookingInfo(1)->endTime - truck->getCookingInfo(0)->creDate, 675, 8);
  // Each second now counts four times.
  EXPECT_NEAR(truck->getTimeLeft(*truck->getCookingInfo(1)), 2700, 16) << "the same work";

  const double viroru = player.cash;
  press("btnSlot1");
  press("btnConfirm");
  press("btnViroru");
  EXPECT_EQ(player.cash, viroru - 3) << "2,100 gold are still to be earned";
  EXPECT_EQ(truck->getStatus(), FoodTruck::SELLING);
  EXPECT_NEAR(truck->getTimeLeft(*truck->getCookingInfo(1)), 1800, 16) << "it begins at once";
  const double end = truck->getCookingInfo(1)->endTime;
  // Includes a login, but the truck itself is read anew by open() below. The boosted end time has
  // to survive that.
  expectAgreement();
  open();
  EXPECT_NEAR(truck->getCookingInfo(1)->endTime, end, 5);
  EXPECT_EQ(truck->getFoodInfo(0)->cookingCnt, 1);
}

TEST_F(TruckTest, IsRepairedWithTheBronzeGradeAndThenFindsParts) {
  // Takes back the grade and the truck's level that the constructor gave.
  become({{"bestScore", "0"}, {"upgradeInfo", levels({})}, {"gold", "500000"}});
  open();
  const auto repair = [this] {
    truck->truckClicked();
    step(2);
    pressIn<FoodTruckRepair>("btnGold");
    press("btnConfirm");
  };
  truck->truckClicked();
  step(2);
  EXPECT_TRUE(find("btnConfirm")) << "asks for the test";
  EXPECT_FALSE(find("sprMenu"));
  EXPECT_EQ(drawPart(rules::TRUCK_PART), rules::NOTHING);

  become({{"bestScore", "100"}});
  open();
  repair();
  ASSERT_TRUE(truck->upgrading);
  // The repair costs 50,000 of the 500,000.
  EXPECT_EQ(player.gold, 450'000);
  // One second more than the four hours of the repair.
  pass(4 * 3600 + 1);
  step(2);
  settle();
  step(60);
  EXPECT_EQ(truck->upgradeLevel, 1);
  EXPECT_TRUE(find("sprMenu"));
  EXPECT_EQ(truck->getSp(0), 158);
  EXPECT_NE(drawPart(rules::TRUCK_PART), rules::NOTHING);
  EXPECT_EQ(truck->getUpgradePrice().size(), 4) << "gold and three kinds of parts";
  expectAgreement();
  EXPECT_EQ(shop->getSpecialPoint(), player.specialPoint) << "also in reputation";

  // The levels still to come take 24 of each kind.
  player.truckItem = {24, 23, 24};
  // Kinds 0 and 2 are complete, so kind 1 is the one that can still be drawn.
  EXPECT_EQ(drawPart(rules::TRUCK_PART), rules::TRUCK_PART + 1);
  player.truckItem = {24, 24, 24};
  EXPECT_EQ(drawPart(rules::TRUCK_PART), rules::NOTHING);
  player.truckItem = {0, 0, 0};
  // Kinds are numbered from 0 to 2.
  EXPECT_TRUE(game->foodTruckManager->checkItemCnt(2));
  EXPECT_FALSE(game->foodTruckManager->checkItemCnt(3)) << "there is no such kind";
}

}  // namespace
