#pragma once

#include "cipher/Base64.h"
#include "delivery/Courier.h"
#include "delivery/FoodPicker.h"
#include "delivery/VehicleUpgrade.h"
#include "tests/game/ServedFixture.h"

// A player with a vehicle, which makes whole deliveries against a real server.
class CourierTest : public ServedTest {
 protected:
  static std::string sent(const std::string& xml) { return cipher::base64_encode(xml); }
  // Things with that level, by their number in the records.
  static std::string levels(const std::map<int, int>& of) {
    std::string text = "<upgradeInfo>";
    for (const auto& [category, level] : of) {
      text += "<upgrade><category>" + std::to_string(category) +
              "</category><itemId>0</itemId><upgradeLevel>" + std::to_string(level) +
              "</upgradeLevel></upgrade>";
    }
    return sent(text + "</upgradeInfo>");
  }

  void tapBalloon(Courier* courier) {
    step(2);
    courier->balloonClicked();
    settle();
    step(3);
  }
  // Of a vehicle whose popup is open.
  void buyNextLevel() {
    const engine::Node* price = findIn(openedPopup<VehicleUpgrade>(), "btnGold");
    ASSERT_TRUE(price);
    touch(price->toScreen({10, 10}));
    press("btnConfirm");
  }
  // A box of the order that is open, with the first dish that there is enough of.
  void fill(const char* box) {
    press(box);
    const engine::Node* card = findIn(openedPopup<FoodPicker>(), "btnBack");
    ASSERT_TRUE(card) << box;
    touch(card->toScreen({100, 100}));
    press("btnConfirm");
    EXPECT_FALSE(openedPopup<FoodPicker>()) << box;
  }
  void pass(double seconds) { setTime(host.clock().now() + seconds); }
  void waitFor(const Courier* courier, Courier::State state) {
    for (int frame = 0; frame < 2000 && courier->getState() != state; ++frame) step();
    ASSERT_EQ(courier->getState(), state);
  }
};
