#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>

#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "cookbook/BoostPopup.h"
#include "deco/DecoShop.h"
#include "deco/OvenDeco.h"
#include "event/EventManager2.h"
#include "foodTruck/FoodTruck.h"
#include "shop/MyShop.h"
#include "tests/play/Deliveries.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

UserInfo& player() {
  return *m_kelpmoor->userManager->userInfo;
}

// A screen that an event changes.
bool isEventOn() {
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
  double during, after;            // and how much
};

void PrintTo(const Screen& screen, std::ostream* out) {
  *out << screen.name;
}

// It stays open while the event begins, and again while it ends.
class OfferTest : public PlayTest, public testing::WithParamInterface<Screen> {
 protected:
  // Two days with the event, and two without.
  OfferTest() {
    serverFolder = folder.path + "server";
    std::filesystem::copy(serverFiles(), serverFolder, std::filesystem::copy_options::recursive);
    std::ofstream(serverFolder + "/events.xml")
        << "<events><bonuses><eventInfo title2='It' " << GetParam().event
        << "/><eventInfo title2='Nothing'/></bonuses></events>";
    restartServer({});
    startGame();
    playFile("new_player.play");
    leave();
    std::map<std::string, std::string> riches = richesForDeliveries();
    riches["upgradeInfo"] = cipher::base64_encode(
        "<upgradeInfo><upgrade><category>20</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></"
        "upgrade>"
        "<upgrade><category>6</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></upgrade>"
        "<upgrade><category>7</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></upgrade></"
        "upgradeInfo>");
    changeRecord(playersFile(), 1, riches);
    now = host->clock().now();
    startGame();
    play("wait btnGold 20\nframes 20");
  }
  void stayOverMidnight() {
    const double midnight = player().tomorrow;
    host->clock().set(midnight - player().timeDiff - 2);
    play("frames 10");
    host->clock().set(midnight - player().timeDiff + 1);
    play("frames 10");
  }
  void closeAll() {
    for (int i = 0; i < 9 && m_kelpmoor->isBackKeyObject(); ++i) play("back\nframes 5");
  }
  void waitFor(bool running) {
    for (int day = 0; day < 5 && isEventOn() != running; ++day) {
      stayOverMidnight();
      play("frames 20");
      closeAll();
    }
    ASSERT_EQ(isEventOn(), running);
  }
  // On the last day before it changes; answers the amount that changed hands.
  double useAcross() {
    const bool before = isEventOn();
    play("pinch 540 360 600 60\nframes 5");
    // The bike is back, and paid.
    if (player().bikeGold > 0) play("tap 843 317\nframes 100");
    if (GetParam().open) GetParam().open();
    play(std::string(GetParam().tap) + "\nframes 10");
    for (int day = 0; day < 2 && isEventOn() == before; ++day) stayOverMidnight();
    EXPECT_NE(isEventOn(), before);
    // The price is paid as it shows, also an hour and more after the change.
    host->clock().set(host->clock().now() + 5000);
    play("frames 5");
    const double had = GetParam().amount();
    play(GetParam().use);
    play("frames 60");
    const double changed = GetParam().amount() - had;
    closeAll();
    return changed;
  }
};

TEST_P(OfferTest, FollowsTheEvent) {
  waitFor(true);
  waitFor(false);
  const double during = useAcross();
  EXPECT_EQ(during, GetParam().during);
  // Truck and bike are busy for a while, and the chair stands in the way of the next one.
  const double after = GetParam().after == 0 ? 0 : useAcross();
  EXPECT_EQ(after, GetParam().after);
  const std::string log = serverLog();
  EXPECT_EQ(log.find("refused"), log.npos) << log.substr(log.size() - std::min<std::size_t>(log.size(), 900));
}

INSTANTIATE_TEST_SUITE_P(
    Screens, OfferTest,
    testing::Values(
        Screen{"CookBook", "eventType='9' discountRatio='30'",
               [] { m_kelpmoor->myShop->ovenList[isEventOn() ? 1 : 0]->openFood(); }, "", "press btnCook",
               [] { return player().gold; }, -210, -720},
        Screen{"TruckBook", "eventType='11' discountRatio='30'",
               [] { m_kelpmoor->myShop->thing<FoodTruck>()->openCookBook(); }, "", "press btnCook",
               [] { return player().gold; }, -630, 0},
        Screen{"Boost", "eventType='5' discountRatio='50'",
               [] { openPopup<BoostPopup>(m_kelpmoor->myShop->ovenList[0].get()); }, "",
               "press btnCash\nframes 5\npress btnConfirm", [] { return double(player().cash); }, -10, -20},
        Screen{"Furnishing", "eventType='3' subType='1' discountRatio='50'",
               [] { openPopup<DecoShop>(DecoShop::THEMES, 15); },
               "frames 10\npress btnBack#1\nwait btnBuy\npress btnBuy\npress btnCancel\npress btnItemBuy",
               "press btnItemBuy\npress btnConfirm\nframes 20\npress btnBack", [] { return player().gold; },
               -700, 0},
        Screen{"Bike",
               "eventType='14' discountRatio='30'",
               {},
               "tap 843 317",
               "press btnConfirm",
               [] { return double(player().bikeBonus); },
               30,
               0}),
    [](const auto& test) { return std::string(test.param.name); });

}  // namespace
