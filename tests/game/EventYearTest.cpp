/*
 * Walks through a year in steps of two days and tries what the running events promise, on the
 * game's side and on the server's. On the first day that a kind of event is seen, the table
 * CHANGES picks the method that cooks, sells, cleans or delivers under it; expectAgreement() then
 * compares the balances before and after a login. Rewards are claimed once for each event. The
 * helpers read the member event, so the loop has to set it before it calls them.
 */
#include <array>
#include <set>
#include <tuple>

#include "bikeOrder/BikeOrder.h"
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "carOrder/CarOrder.h"
#include "character/guest/ToGoGuestInfo.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "event/EventManager2.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "foodTruck/TruckCookingManager.h"
#include "news/NewsManager.h"
#include "rules/Prices.h"
#include "tests/game/CourierFixture.h"
#include "treasure/TreasureClearing.h"
#include "user/Payment.h"
#include "user/UpgradeManager.h"

namespace {

// A year of the calendar, for somebody who has all that events are about.
class EventYearTest : public CourierTest {
 protected:
  using Values = std::map<std::string, std::string>;

  EventYearTest() {
    become({{"level", "50"},
            {"upgradeInfo", levels({{6, 1}, {7, 1}, {10, 1}, {20, 1}})},
            {"cafe.bestScore", "700"}});
    open();
  }

  void open(const Values& values = {}) {
    become(values);
    login();
    shop = openShop();
    // The information about the cafe has to be there before the cafe is opened. A failure is
    // thrown because the constructor calls this too, and the ASSERT macros of GoogleTest can't be
    // used in a constructor.
    if (!agreesTo(*game->cafeManager, [&] { game->cafeManager->getCafeInfo(); }))
      throw std::runtime_error(game->cafeManager->getErrMsg());
    cafe = Cafe::open(shop);
    step(2);
  }
  // Each floor has 500 portions of its first dish, nothing cooks, and the truck has nothing to sell.
  void begin(int floor, Values values) {
    const std::string dishes = sent("<fi><o c='0' i='0' q='500' f='1'/></fi>");
    // insert() leaves keys alone that are already in the map, so what the caller passes wins over
    // these defaults. serveDish(), for example, gives its own cookingInfo, and the empty one here
    // is ignored.
    values.insert({{"gold", "1000000"},
                   {"cash", "1000"},
                   {"foodInfo", dishes},
                   {"cafe.foodInfo", dishes},
                   {"cookingInfo", sent("<cookingInfo/>")},
                   {"cafe.cookingInfo", sent("<cookingInfo/>")},
                   {"truckCookingInfo", sent("<truckCookingInfo/>")}});
    open(values);
    // The restaurant opens on the ground floor, so the rest is needed just for the cafe upstairs.
    if (floor == 0) return;
    shop->setFloor(1);
    cafe->showCafe(true);
    settle();
  }
  // The cast gives both branches the same type. Without it the conditional would have to reconcile
  // MyShop with Cafe.
  Shop& at(int floor) const { return floor == 0 ? static_cast<Shop&>(*shop) : *cafe; }

  // What the game has shown is what the server has.
  void expectAgreement() {
    const auto balances = [this] { return std::tuple(player.gold, player.cash, player.level, player.exp); };
    settle();
    // Gives coins and experience time to reach their counters. Taken earlier, the balances would
    // lack what is still in flight and differ from the server's.
    step(200);
    const auto shown = balances();
    login();
    EXPECT_EQ(balances(), shown);
  }

  // --- What an event changes, each for its floor and percentage ---

  void cook(int floor, int percent) {
    // The subtype of a cooking sale names the cook book, and the oven with the same index is the
    // one that cooks from it.
    const int book = event->subType;
    begin(floor, {{"cafe.pantryInfo", sent("<p><i s='0' f='0' c='20'/><i s='1' f='0' c='20'/></p>")}});
    const FoodInfo& dish = *user.cookBookInfoManager->getFoodInfo(book, 0, floor);
    EXPECT_EQ(dish.getTotalDiscount(), percent);
    OvenDeco* oven = at(floor).ovenList.at(book);
    CookBook::open(oven);
    press("btnCook");
    EXPECT_EQ(oven->cookings.size(), 1U);
    // The price has to be taken once and with the discount, down to the last coin.
    EXPECT_EQ(player.gold, 1'000'000 - dish.getTotalCost());
  }
  void cookInTruck(int floor, int percent) {
    begin(floor, {});
    const TruckFoodInfo& dish = *user.truckCookBookInfoManager->getFoodInfo(0);
    const RecipePanel::Offer offer = dish.getOffer();
    EXPECT_EQ(offer.discount, percent);
    auto* cooking = engine::make<TruckCookingInfo>();
    cooking->quantity = offer.portions;
    shop->thing<FoodTruck>()->enqueue(*cooking, dish.sec);
    TruckCookingManager& server = *game->truckCookingManager;
    EXPECT_TRUE(agreesTo(server, [&] { server.CookingCreate(*cooking, offer.cost, percent); }));
    // The request goes straight to the manager and not through a window, so the game's own balance
    // has to be reduced here. Otherwise expectAgreement() would find the server poorer than the
    // game.
    pay({{rules::GOLD, offer.cost}});
  }
  void boost(int floor, int /*percent*/) {
    begin(floor, {});
    // The price is asked for as it stands during the event and has to be 10. The percentage plays
    // no part in this check.
    const rules::Amount price = rules::priceOfBoost(rules::VIRORU, user.checkBoosterEvent());
    EXPECT_EQ(price.count, 10);
    auto* server = engine::make<UpgradeManager>();
    EXPECT_TRUE(agreesTo(*server, [&] { server->boost(0, "Mina", 1, 0, 0, floor); }));
    pay({price});
  }
  void serveTakeout(int floor, int percent) {
    begin(floor, {{"cafe.togoGuestFood1", "0"}, {"cafe.togoGuestCnt1", "30"}});
    auto* guests = at(floor).thing<TakeoutGuests>();
    // Sends guests away until one asks for dish 0, the dish that begin() has put into the storage.
    while (!guests->dishOf(0) || guests->dishOf(0)->id != 0) {
      guests->done(0);
      guests->setOrderInfo(0);
    }
    auto* guest = engine::make<ToGoGuestInfo>(guests, &at(floor), 0);
    guest->dish = guests->dishOf(0);
    // Whole numbers: a price of 250 at 30 percent gives a bonus of 75.
    EXPECT_EQ(guest->bonus(), guest->price() * percent / 100);
    guest->confirm();
  }
  void clean(int floor, int /*percent*/) {
    begin(floor, {{"treasureCnt", "1"}, {"cafe.treasureCnt", "1"}});
    Shop& cleaned = at(floor);
    cleaned.InitTreasure(1);
    // Stops here if there is nothing to clean, since front() of an empty list is undefined.
    ASSERT_FALSE(cleaned.treasureList.empty());
    TreasureClearing::clear(cleaned.treasureList.front(), &cleaned, {500, 500});
  }
  // It comes back with the tip that was shown when it left.
  void deliver(Courier* (EventYearTest::*courier)() const, const char* go, const char* time, int percent) {
    tapBalloon((this->*courier)());
    press(go);
    // A copy, as it is still needed after the courier it came from has been replaced.
    const Courier::Trip trip = (this->*courier)()->getTrip();
    EXPECT_EQ(std::tuple(trip.gold > 0, trip.bonus), std::tuple(true, percent));
    expectAgreement();
    // A time of 1 lies so far back that the trip is over at the next login, without moving the
    // clock of the whole test.
    open({{time, "1"}});
    const double gold = player.gold;
    tapBalloon((this->*courier)());
    step(200);
    // The percentage comes on top of the tip: 5000 at 30 percent are 6500 in the end.
    EXPECT_EQ(player.gold, gold + trip.gold + trip.gold * percent / 100);
  }
  Courier* bike() const { return shop->thing<BikeOrder>(); }
  Courier* car() const { return shop->thing<CarOrder>(); }
  void deliverByBike(int floor, int percent) {
    begin(floor, {{"bikeWhere", "0"}, {"bikeFoodCnt1", "40"}});
    deliver(&EventYearTest::bike, "btnConfirm", "bikeTime", percent);
  }
  void deliverByCar(int /*floor*/, int percent) {
    Values boxes;
    for (const char* box : {"1", "2", "3"}) {
      boxes[std::string("cafe.carFoodCnt") + box] = "100";
      boxes[std::string("cafe.carFoodGold") + box] = "5000";
    }
    // Begins on the ground floor whatever the table says, since the car is reached from the
    // restaurant, although its boxes are saved under the keys of the cafe.
    begin(0, boxes);
    deliver(&EventYearTest::car, "btnDeliver", "cafe.carTime", percent);
  }
  void serveDish(int floor, int /*percent*/) {
    const std::string cooked = sent(
        "<cookingInfo><cooking><chefId>0</chefId><slotId>0</slotId><foodCategory>0</foodCategory>"
        "<foodId>0</foodId><price>300</price><qty>60</qty><status>0</status><endTime>1</endTime></cooking>"
        "</cookingInfo>");
    // Both floors get the finished dish, and its end time of 1 is long past. The test then serves
    // it on the floor that was asked for.
    begin(floor, {{"cookingInfo", cooked}, {"cafe.cookingInfo", cooked}});
    const int exp = player.exp;
    at(floor).foodTableList.at(1)->addFood(at(floor).ovenList.front());
    settle();
    step(200);
    // Six points are for the dish itself and three come from the event.
    EXPECT_EQ(player.exp, exp + 6 + 3);
  }

  // One row of the table: the kind of event, the floor it holds for, and the method that tries it
  // out. The method gets the floor and the percentage of the running event.
  struct Change {
    int eventType, floor;
    void (EventYearTest::*happens)(int floor, int percent);
  };
  // Kinds that aren't listed here change no price or income that this test tries. The loop still
  // counts them and claims their rewards.
  static constexpr std::array CHANGES{
      Change{EVENT_BOOSTER_SALE, 0, &EventYearTest::boost},
      Change{EVENT_COOK_BOOK_SALE, 0, &EventYearTest::cook},
      Change{EVENT_TAKEOUT, 0, &EventYearTest::serveTakeout},
      Change{EVENT_CAFE_TAKEOUT, 1, &EventYearTest::serveTakeout},
      Change{EVENT_COOKING_SALE, 0, &EventYearTest::cook},
      Change{EVENT_CAFE_COOKING_SALE, 1, &EventYearTest::cook},
      Change{EVENT_TRUCK_COOKING_SALE, 0, &EventYearTest::cookInTruck},
      Change{EVENT_CLEANING, 0, &EventYearTest::clean},
      Change{EVENT_CAFE_CLEANING, 1, &EventYearTest::clean},
      Change{EVENT_BIKE, 0, &EventYearTest::deliverByBike},
      Change{EVENT_CAR, 0, &EventYearTest::deliverByCar},
      Change{EVENT_COOKING_EXP, 0, &EventYearTest::serveDish},
      Change{EVENT_CAFE_COOKING_EXP, 1, &EventYearTest::serveDish},
  };

  // --- What can be claimed ---

  std::string codeInTheNews() {
    NewsManager& news = *game->newsManager;
    EXPECT_TRUE(agreesTo(news, [&] { news.getNewsList(); }));
    const std::string& title = news.news.front()->titleTop2;
    // The code is the last word of the headline. If there were no space, rfind() would return
    // npos, and npos + 1 is 0, which gives the whole title.
    return title.substr(title.rfind(' ') + 1);
  }
  void claim() {
    EventManager2& server = *game->eventManager2;
    const auto isGranted = [&] { return agreesTo(server, [&] { server.getEventReward(event); }); };
    // A coupon needs its code first. A wrong code has to be refused, and the reward must not be
    // granted before the right one was accepted.
    if (event->eventType == EVENT_COUPON) {
      const auto accepts = [&](const std::string& code) {
        return agreesTo(server, [&] { server.checkCoupon(event->eventId, code); });
      };
      EXPECT_FALSE(accepts("pancake"));
      EXPECT_FALSE(isGranted()) << "without its code";
      EXPECT_TRUE(accepts(codeInTheNews()));
    }
    // Credits the reward in the game by hand, as the request below speaks to the server alone.
    // Without it the two balances would drift apart.
    store(event->reward);
    EXPECT_TRUE(isGranted()) << event->title2 << ": " << server.getErrMsg();
    EXPECT_FALSE(isGranted()) << "a second time";
  }

  MyShop* shop = nullptr;
  Cafe* cafe = nullptr;
  // The event that is being tried. claim() and cook() read it, so it has to be set before them.
  engine::Ref<EventInfo2> event;
};

TEST_F(EventYearTest, EachEventComesAndHoldsForGameAndServer) {
  constexpr int days = 366;
  constexpr int neverSold = 17;
  std::set<int> kinds, ids;
  int claims = 0;
  const double first = host.clock().now();
  // No event is shorter than two days.
  for (int day = 0; day < days; day += 2) {
    setTime(first + 86'400.0 * day);
    // The restaurant asks what the new day brings, before its session ends.
    step(2);
    settle();
    login();
    EXPECT_TRUE(game->eventManager2->getEventInfoByTheme(neverSold)) << "the event shop asks for it";
    // A copy with its own references. The body of the loop logs in again, which may bring a new
    // list while this one is still being walked through.
    const std::vector<engine::Ref<EventInfo2>> events = game->eventManager2->events();
    for (const auto& one : events) {
      event = one;
      if (!event->isRunning(user.getServerTimeSecs())) continue;
      // There are two chefs here.
      if (event->eventType == EVENT_COOK_BOOK_SALE && event->subType > 1) continue;
      SCOPED_TRACE(event->title2 + ", day " + std::to_string(day));
      // insert() tells whether the value is new. A kind is tried out once in the year, but a
      // reward is claimed for each new id, so that an event which comes again with another id is
      // claimed again.
      const bool isFirst = kinds.insert(event->eventType).second;
      const bool isNew = ids.insert(event->eventId).second;
      if (isNew && event->reward.count > 0) {
        claim();
        ++claims;
      }
      const auto change = std::ranges::find(CHANGES, event->eventType, &Change::eventType);
      // Comes after the claim, so that later events of a known kind still have their rewards
      // fetched.
      if (!isFirst || change == CHANGES.end()) continue;
      EXPECT_TRUE(event->discountRatio >= 20 && event->discountRatio <= 50);
      (this->*change->happens)(change->floor, event->discountRatio);
      expectAgreement();
    }
  }
  // Shows that the year left out no kind: the numbers from 0 to 17 without 4.
  EXPECT_EQ(kinds, (std::set{0, 1, 2, 3, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17}));
  // 366 / 7 is 52, so there has to be something to claim about once a week.
  EXPECT_GE(claims, days / 7);

  open();
  for (int category = 0; category <= 6; ++category) {
    for (const auto& item : game->shopInfoManager->items(0, {1, category})) {
      // Pieces of this theme have to be in the storage by now. One that is missing was not among
      // the rewards of the year.
      if (item->values.theme != neverSold) continue;
      EXPECT_GT(game->storageManager->getCnt(item->kind, item->itemId), 0) << item->getName();
    }
  }
}

}  // namespace
