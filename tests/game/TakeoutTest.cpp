/*
 * Follows takeout guests from the wait through their arrival to the order they are given. The
 * fixture builds a small restaurant and drives it frame by frame, with slot 0 as the guest under
 * test. An order belongs to the slot rather than to the figure, so it outlives a rearranged floor
 * and ends with done().
 */
#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "character/guest/ToGoPopup.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/TogoTable.h"
#include "foodStorage/FoodStorageManager.h"
#include "grade/GradeTest.h"
#include "tests/game/RestaurantFixture.h"

namespace {

using Stage = ToGoGuestInfo::TakeoutSlotState;

// A chef with an oven, a table for their dishes, and a takeout stand.
class TakeoutTest : public RestaurantTest {
 protected:
  TakeoutTest() : guests(engine::make<TakeoutGuests>(shop)) {
    game->foodStorageManager = engine::make<FoodStorageManager>();
    game->foodStorageManager->Init();
    shop->add(guests);
    oven = place(shop->ovenList, OVEN, {6, 6});
    table = place(shop->foodTableList, FOOD_TABLE, {7, 3});
    place(shop->togoTableList, TOGO_TABLE, {2, 1});
    open();
  }

  ToGoGuestInfo* guest() { return guests->guestOf(0); }
  // Gives up after 5,000 frames, so a result of 5,000 means that the stage wasn't reached. Callers
  // compare it with a lower limit.
  int framesUntil(Stage stage) {
    int frames = 0;
    while (guest()->stage() != stage && frames < 5000) {
      tick();
      ++frames;
    }
    return frames;
  }
  void serve(int portions) {
    // A clone, because the quantity is changed next and the cook book's own entry must keep its
    // value. The guest needs to have a dish by now.
    table->food = game->userManager->cookBookInfoManager->getFoodInfoById(0, guest()->dish->id, 0)->clone();
    table->food->quantity = portions;
  }

  engine::Ref<TakeoutGuests> guests;
  OvenDeco* oven = nullptr;
  FoodTable* table = nullptr;
};

TEST_F(TakeoutTest, AGuestComesWhenTheWaitIsOverAndStaysUntilAnswered) {
  EXPECT_EQ(guests->secondsLeft(0), 3600) << "a new chef's first guest";
  tick(500);
  EXPECT_EQ(guest()->stage(), Stage::WAITING);
  // Ends the wait, yet the guest doesn't set out while the grade test is on. Only after leave() do
  // the frames count.
  guests->call(0);
  shop->restaurant->enter<GradeTest>();
  tick(500);
  EXPECT_EQ(guest()->stage(), Stage::WAITING);
  shop->restaurant->leave(shop->restaurant->mode());

  ASSERT_LT(framesUntil(Stage::ARRIVED), 2000);
  const int portions = guest()->portions();
  for (int frame = 0; frame < 2000 && !find("btnBalloon"); ++frame) tick();
  EXPECT_TRUE(find("btnBalloon"));
  tick(3000);
  EXPECT_EQ(guest()->stage(), Stage::ARRIVED);

  // The floor is rearranged. Whoever comes then wants the same.
  guest()->ask();
  // Closes the popup and removes the guests, as the checks below show. InitChars() brings them
  // back.
  shop->collectGuestsGold();
  EXPECT_FALSE(openedPopup<ToGoPopup>());
  EXPECT_TRUE(guests->guests().empty());
  shop->InitChars();
  ASSERT_LT(framesUntil(Stage::ARRIVED), 2000);
  EXPECT_EQ(guest()->portions(), portions);

  guests->done(0);
  EXPECT_EQ(guest()->portions(), 0);
  EXPECT_EQ(guests->secondsLeft(0), 3600);
}

TEST_F(TakeoutTest, OnlyEnoughPortionsCanBeHandedOver) {
  guests->call(0);
  framesUntil(Stage::ARRIVED);
  const auto canConfirm = [&](int portions) {
    serve(portions);
    // The popup is opened after the food is on the table and closed again, so that the next call
    // gets a new one for its own number of portions.
    guest()->ask();
    const bool can = find<engine::Button>("btnConfirm")->isEnabled();
    openedPopup<ToGoPopup>()->closeClicked();
    return can;
  };
  EXPECT_FALSE(canConfirm(guest()->portions() - 1));
  EXPECT_TRUE(canConfirm(guest()->portions()));
}

TEST_F(TakeoutTest, OrdersAreWhatTheChefCanCookAndNeverSmall) {
  for (const int trainings : {0, 3, 9}) {
    oven->chef->upgradeLevel = trainings;
    int dearest = 0;
    for (int i = 0; i < 60; ++i) {
      // Clears the last order, so that setOrderInfo() makes a new one.
      guests->done(0);
      guests->setOrderInfo(0);
      const FoodInfo* dish = guests->dishOf(0);
      ASSERT_TRUE(dish);
      dearest = std::max(dearest, dish->idx);
      // A tenth of the dish, but at least 12. A dish of 100 gives 12 to 24 portions, one of 300
      // gives 30 to 60.
      const int tenth = std::max(dish->getAddedQuantity() / 10, 12);
      EXPECT_GE(guests->portionsOf(0), tenth);
      EXPECT_LE(guests->portionsOf(0), 2 * tenth);
    }
    // Over the 60 orders the highest recipe is number 1, 4 and 7 for 0, 3 and 9 trainings, since
    // more than six add nothing.
    EXPECT_EQ(dearest, std::min(trainings, 6) + 1) << trainings;
  }
}

}  // namespace
