/*
 * Keeps a screen with a price open while an event begins or ends, then pays there and checks that
 * the amount fits the new state of the event. Each row of SCREENS says which event to run, how to
 * reach the screen, what to press and how to measure the result; the tests run it in both
 * directions. The constructor gives the server an events file made from the row and the player
 * enough to afford everything. The test then waits for the right day, opens the screen, passes
 * midnight and compares the amount before and after.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>

#include "Kelpmoor.h"
#include "app/Text.h"
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "cipher/Base64.h"
#include "cookbook/BoostPopup.h"
#include "deco/DecoShop.h"
#include "deco/OvenDeco.h"
#include "event/EventManager2.h"
#include "foodTruck/FoodTruck.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "tests/play/Deliveries.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

// A screen that an event changes.
bool isEventOn() {
  // "It" is the title that the constructor writes into events.xml for the event of the row; the
  // other entry there is called "Nothing". The server's time decides, not the host's.
  const auto& events = m_kelpmoor->eventManager2->events();
  return std::ranges::any_of(events, [](const auto& event) {
    return event->title2 == "It" && event->isRunning(m_kelpmoor->userManager->getServerTimeSecs());
  });
}

struct Screen {
  const char* name;
  const char* event;           // its attributes
  std::function<void()> open;  // none where a tap on the map does it
  const char* tap;
  const char* use;                 // what the player presses there
  std::function<double()> amount;  // what changes by it
  double withEvent, without;       // and how much
};

// Shared by the three rows that buy from the same shelf: 20 percent off 1400 is 1120.
constexpr char BARN_SALE[] = "eventType='3' subType='1' discountRatio='20'";

// Looked up at each call, so nobody holds on to a guest who has gone.
ToGoGuestInfo& takeoutGuest() {
  return *m_kelpmoor->myShop->thing<TakeoutGuests>()->guestOf(0);
}

// The guest has gone once they have paid.
std::function<double()> percentOfPrice() {
  // The first call, before the payment, notes the price in the closure, and later calls use it
  // without asking the guest. With a price of 200 and 5000 gold it gives 2500; after a payment of
  // 260 it gives 2630, and the difference is the 130 percent of the row.
  return [price = 0]() mutable {
    if (price == 0) price = takeoutGuest().price();
    return player().gold * 100 / price;
  };
}

// Nothing is on the way before the delivery starts, so the difference is the percentage itself: 0
// before, then 100 + 30 = 130 with the event or 100 without.
double percentOnTheWay(int gold, int bonus) {
  return gold > 0 ? 100 + bonus : 0;
}

void openBarn() {
  constexpr int lastShelf = 15;
  openPopup<DecoShop>(DecoShop::THEMES, lastShelf);
}

// Costs are negative and earnings positive. Shop, Furnishing and Question buy the same piece and
// differ in how much has been pressed before midnight, so that each step of the purchase is tried
// as the one that stays open.
const Screen SCREENS[] = {
    {"CookBook", "eventType='9' discountRatio='30'", [] { m_kelpmoor->myShop->ovenList[0]->openFood(); }, "",
     "press btnCook", [] { return player().gold; }, -210, -300},
    {"CafeBook", "eventType='10' discountRatio='20'", [] { ownCafe()->ovenList[0]->openFood(); }, "",
     "press btnCook", [] { return player().gold; }, -840, -1050},
    {"TruckBook", "eventType='11' discountRatio='30'",
     [] { m_kelpmoor->myShop->thing<FoodTruck>()->openCookBook(); }, "", "press btnCook",
     [] { return player().gold; }, -630, -900},
    {"Boost", "eventType='5' discountRatio='50'",
     [] { openPopup<BoostPopup>(m_kelpmoor->myShop->ovenList[0].get()); }, "",
     "press btnCash\nframes 5\npress btnConfirm", [] { return double(player().cash); }, -10, -20},
    {"Bike",
     "eventType='14' discountRatio='30'",
     {},
     "tap 843 317",
     "press btnConfirm",
     [] { return percentOnTheWay(player().bikeGold, player().bikeBonus); },
     130,
     100},
    {"Car",
     "eventType='15' discountRatio='30'",
     {},
     "tap 385 217\nframes 5\npress btnBox1\npress btnBack\npress btnConfirm\npress btnBox2\npress btnBack\n"
     "press btnConfirm\npress btnBox3\npress btnBack\npress btnConfirm",
     "press btnDeliver",
     [] { return percentOnTheWay(m_kelpmoor->cafeManager->carGold, m_kelpmoor->cafeManager->carBonus); },
     130,
     100},
    {"Shop", BARN_SALE, openBarn, "", "press btnBack\npress btnBuy\npress btnItemBuy\npress btnConfirm",
     [] { return player().gold; }, -1120, -1400},
    {"Furnishing", BARN_SALE, openBarn, "press btnBack\npress btnBuy", "press btnItemBuy\npress btnConfirm",
     [] { return player().gold; }, -1120, -1400},
    {"Question", BARN_SALE, openBarn, "press btnBack\npress btnBuy\npress btnCancel\npress btnItemBuy",
     "press btnItemBuy\npress btnConfirm", [] { return player().gold; }, -1120, -1400},
    {"Takeout", "eventType='7' discountRatio='30'", [] { takeoutGuest().ask(); }, "", "press btnConfirm",
     percentOfPrice(), 130, 100},
};

// GoogleTest finds this by the type of its argument and so prints the name of the row instead of
// its bytes.
void PrintTo(const Screen& screen, std::ostream* out) {
  *out << screen.name;
}

// It stays open while the event begins, or while it ends.
class OfferTest : public PlayTest, public testing::WithParamInterface<std::tuple<Screen, bool>> {
 protected:
  // Both are set before the body of the constructor runs, which needs screen.event for the events
  // file.
  const Screen& screen = std::get<0>(GetParam());
  const bool begins = std::get<1>(GetParam());

  // Two days with the event, and two without.
  OfferTest() {
    // A copy of its own, as events.xml is overwritten in it. It has to be complete before the
    // server is restarted.
    serverFolder = folder.path + "server";
    std::filesystem::copy(serverFiles(), serverFolder, std::filesystem::copy_options::recursive);
    std::ofstream(serverFolder + "/events.xml") << "<events><bonuses><eventInfo title2='It' " << screen.event
                                                << "/><eventInfo title2='Nothing'/></bonuses></events>";
    restartServer({});
    startGame();
    // A newcomer plays first, so that there is a record to change, and leaves before it is
    // changed. The game that starts afterwards reads the new one.
    playFile("new_player.play");
    leave();
    std::map<std::string, std::string> riches = richesForDeliveries();
    riches["upgradeInfo"] = cipher::base64_encode(
        "<upgradeInfo><upgrade><category>20</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></"
        "upgrade>"
        "<upgrade><category>10</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></upgrade>"
        "<upgrade><category>6</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></upgrade>"
        "<upgrade><category>7</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></upgrade></"
        "upgradeInfo>");
    // Every pair of 5 kinds and 8 units with a count of 99, which makes 40 entries, so no recipe
    // fails for want of ingredients.
    std::string pantry;
    for (int kind = 0; kind < 5; ++kind)
      for (int unit = 0; unit < 8; ++unit) pantry += app::fill("<i s='{}' f='{}' c='99'/>", kind, unit);
    riches["cafe.pantryInfo"] = cipher::base64_encode("<p>" + pantry + "</p>");
    changeRecord(playersFile(), 1, riches);
    // The second game starts at the time that the first one had reached.
    now = host->clock().now();
    startGame();
    play("wait btnGold 20\nframes 20");
  }
  // Lets the running game see the day turn: frames are played two seconds before midnight and one
  // second after it. `tomorrow` is in server time, so timeDiff is taken off for the host's clock:
  // with 86400 and a difference of 100 it is set to 86298, then 86301.
  void stayOverMidnight() {
    const double midnight = player().tomorrow;
    host->clock().set(midnight - player().timeDiff - 2);
    play("frames 10");
    host->clock().set(midnight - player().timeDiff + 1);
    play("frames 10");
  }
  // Goes back at most nine times, so a window that can't be closed doesn't hold up the test for
  // ever.
  void closeAll() {
    for (int i = 0; i < 9 && m_kelpmoor->isBackKeyObject(); ++i) play("back\nframes 5");
  }
  // Passes midnights until the event is in the wanted state. Windows are closed after each one,
  // unlike in the test itself, where the screen has to stay.
  void waitFor(bool running) {
    for (int day = 0; day < 5 && isEventOn() != running; ++day) {
      stayOverMidnight();
      play("frames 20");
      closeAll();
    }
    ASSERT_EQ(isEventOn(), running);
  }
};

TEST_P(OfferTest, ShowsWhatIsPaid) {
  // On the last day before it changes.
  waitFor(begins);
  // Waiting for one state and then for the other finds the first day of the state before the
  // change, wherever in the four days the game began. Up to two midnights then follow with the
  // screen open.
  waitFor(!begins);
  // Some rows tap fixed points of the map, so the view has to be the same each time.
  play("pinch 540 428 600 60\nframes 5");
  for (int i = 0; i < 60 && takeoutGuest().stage() != ToGoGuestInfo::ARRIVED; ++i) play("frames 20");
  if (screen.open) screen.open();
  // Where there is nothing to tap, only the ten frames are played.
  play(std::string(screen.tap) + "\nframes 10");
  for (int day = 0; day < 2 && isEventOn() != begins; ++day) stayOverMidnight();
  ASSERT_EQ(isEventOn(), begins);

  // The price is paid as it shows, also an hour and more after the change.
  host->clock().set(host->clock().now() + 5000);
  play("frames 5");
  // Read after the hour has passed and before anything is pressed. For the takeout guest this call
  // also notes the price.
  const double had = screen.amount();
  play(screen.use);
  play("frames 60");
  // With an event that has begun, the boost takes 10 cash instead of 20, so -10 is expected. The
  // tolerance leaves room for rounding.
  EXPECT_NEAR(screen.amount() - had, begins ? screen.withEvent : screen.without, 0.5);
  const std::string log = serverLog();
  // The right amount on the screen isn't enough: the server must have accepted it, too. A failure
  // shows the last 900 characters of the log, or all of a shorter one.
  EXPECT_EQ(log.find("refused"), log.npos) << log.substr(log.size() - std::min<std::size_t>(log.size(), 900));
}

// Each screen is run twice, under names such as BikeBegins and BikeEnds.
INSTANTIATE_TEST_SUITE_P(Screens, OfferTest, testing::Combine(testing::ValuesIn(SCREENS), testing::Bool()),
                         [](const auto& test) {
                           return std::string(std::get<0>(test.param).name) +
                                  (std::get<1>(test.param) ? "Begins" : "Ends");
                         });

}  // namespace
