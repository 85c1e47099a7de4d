/*
 * Checks the ways to things that are collected or bought: parts for upgrades, coupons for a gift
 * card, and viroru for watching a video. The phone's side of a video is played by the test, which
 * sends the events that Java would send in the order in which they'd come. The constructor gives
 * the player enough cash and the repaired places, since the upgrade popups need something to
 * upgrade.
 */
#include "Kelpmoor.h"
#include "boatOrder/BoatOrder.h"
#include "boatOrder/BoatUpgrade.h"
#include "cafe/CafeExpand.h"
#include "cipher/Base64.h"
#include "drone/Drone.h"
#include "drone/DroneUpgrade.h"
#include "engine/system/Java.h"
#include "foodStore/FoodStore.h"
#include "foodStore/FoodStoreUpgrade.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/FoodTruckUpgrade.h"
#include "pantry/Pantry.h"
#include "pantry/PantryUpgrade.h"
#include "parts/PartTrade.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

// A player whose truck, dock, drone and stairs are repaired.
class CollectionPlayTest : public PlayTest {
 protected:
  CollectionPlayTest() {
    startGame();
    playFile("new_player.play");
    endGame();
    std::string levels;
    // One upgrade entry at level 1 for each of the four categories, put together in the form in
    // which the record keeps them.
    for (const char* category : {"5", "7", "9", "20"})
      levels += std::string("<upgrade><category>") + category +
                "</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></upgrade>";
    changeRecord(playersFile(), 1,
                 {{"cash", "1000"},
                  {"giftCard", "5"},
                  {"upgradeInfo", cipher::base64_encode("<upgradeInfo>" + levels + "</upgradeInfo>")}});
    startGame();
    play("wait btnGold 20\nframes 40");
  }

  static void closePopups() {
    while (!openPopups().empty()) {
      // The reference keeps the popup alive while it closes itself, as closing takes it off the
      // list that is read here. The loop ends because each one leaves that list.
      const engine::Ref<Popup> last = openPopups().back().get();
      last->closeClicked();
    }
  }
  void phone(const char* event, const engine::JavaArguments& arguments = {}) {
    EXPECT_TRUE(host->java().callExport("MobileAd", event, arguments));
  }
  void watch() {
    // The video must be loaded before the shop's button is pressed, and the phone reports it as
    // shown only afterwards.
    phone("AdLoaded");
    play("press btnBack#1\nframes 5\npress btnConfirm\nframes 5");
    phone("AdShowedFullScreenContent");
  }
  void earn() {
    phone("UserEarnedReward", {std::string("viroru"), 1});
    // Reported twice on purpose: one video may be paid for once, however often the phone speaks of
    // it.
    phone("UserEarnedReward", {std::string("viroru"), 1});
    phone("AdDismissedFullScreenContent");
    play("frames 10");
  }
};

TEST_F(CollectionPlayTest, EachUpgradeLeadsToItsParts) {
  const struct {
    rules::Good part;
    // Functions and not popups, so that each one is opened in its own turn and finds the floor as
    // it is then.
    void (*open)();
  } ways[] = {
      {rules::TRUCK_PART, [] { openPopup<FoodTruckUpgrade>(ownFloor()->thing<FoodTruck>()); }},
      {rules::BOAT_PART, [] { openPopup<BoatUpgrade>(ownFloor()->thing<BoatOrder>()); }},
      {rules::DRONE_PART, [] { openPopup<DroneUpgrade>(ownFloor()->thing<Drone>()); }},
      {rules::STORE_PART, [] { openPopup<CafeExpand>(m_kelpmoor->shopInfoManager->expansions(1)[1]); }},
      {rules::STORE_PART,
       [] { openPopup<FoodStoreUpgrade>(nullptr, ownFloor()->thing<FoodStore>()->getShelfInfo(1)); }},
      {rules::PANTRY_PART,
       [] {
         Pantry::open(ownFloor(1)->pantry);
         openPopup<PantryUpgrade>(openedPopup<Pantry>());
       }},
  };
  for (const auto& way : ways) {
    // Read anew for each way, since two of them lead to the same kind of part and the first has
    // already added one.
    const int before = partsOwned(way.part);
    way.open();
    play("frames 5\npress btnBuyParts\nframes 5\npress btnBuy#1\nframes 5\npress btnCash\npress btnConfirm");
    play("frames 10");
    EXPECT_EQ(partsOwned(way.part), before + 1) << way.part;
    // The next way begins at the floor, with no shop or upgrade left open above it.
    closePopups();
  }
}

TEST_F(CollectionPlayTest, WhoIsShortOfCouponsBuysThemForAGiftCard) {
  // Asking for two coupons that the player doesn't have also brings up the offer which the next
  // script confirms. One of the five gift cards then becomes ten coupons.
  EXPECT_FALSE(canPay({{rules::MASTERY_COUPON, 2}}));
  play("press btnConfirm\nframes 5\npress btnBuy\nframes 5\npress btnCash\npress btnConfirm\nframes 10");
  play("expect-state giftCard 4\nexpect-state cookingMasterCoupon 10");
}

TEST_F(CollectionPlayTest, AVideoBringsOneThingOnce) {
  phone("InitializationComplete", {std::string()});
  play("press btnFreeViroru\nframes 5\npress btnBack#1\nframes 5\npress btnClose\nframes 5");
  watch();
  earn();
  // The cash goes from 1000 to 1001 although the reward was reported twice.
  play("expect btnClaim\npress btnClaim\nexpect-state cash 1001\nexpect-state videoAdCnt 1");

  // Also when the shop is closed before the phone speaks of it.
  watch();
  closePopups();
  earn();
  play("expect-state cash 1002\nexpect-state videoAdCnt 2");
  // A further start shows that the second reward was saved as well, and not given again.
  startGame();
  play("wait btnGold 20\nexpect-state cash 1002\nexpect-state videoAdCnt 2");
}

TEST_F(CollectionPlayTest, WithoutVideosTheShopSaysSoUntilThePhoneSpeaks) {
  // Before the phone has spoken, the shop opens but has a label in place of the offer, and the
  // button at home shows no number.
  play(
      "expect-not sprFreeViroruNum\npress btnFreeViroru\nframes 5\nexpect labelNoVideos\nexpect-not btnBack");
  // The shop is still open here and has to change by itself, without being opened again.
  phone("InitializationComplete", {std::string()});
  play(
      "frames 5\nexpect-not labelNoVideos\nexpect btnBack\npress btnClose\nframes 5\nexpect "
      "sprFreeViroruNum");
}

TEST_F(CollectionPlayTest, AnOpenShopSeesTheNewDay) {
  phone("InitializationComplete", {std::string()});
  // With ten videos watched, the day's offer is used up and pressing it opens nothing to confirm.
  player().videoAdCnt = 10;
  play("press btnFreeViroru\nframes 5\npress btnBack#1\nframes 5\nexpect-not btnConfirm");
  // The next day is made to begin at this moment, while the shop is open. Within five frames the
  // count must start anew, so that the same press now asks for a confirmation.
  player().tomorrow = m_kelpmoor->userManager->getServerTimeSecs();
  play("frames 5\npress btnBack#1\nframes 5\nexpect btnConfirm");
}

}  // namespace
