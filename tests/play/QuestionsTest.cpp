#include "Kelpmoor.h"
#include "app/Sight.h"
#include "app/Text.h"
#include "cipher/Base64.h"
#include "common/IShowsOffers.h"
#include "engine/input/Button.h"
#include "shop/Restaurant.h"
#include "tests/play/Fixture.h"
#include "tests/play/screens/Screens.h"
#include "tests/server/Record.h"

namespace {

// The game goes on while the player reads: an event begins, a training brings a new level, a day ends.
class QuestionsTest : public PlayTest {
 protected:
  // Somebody who can pay for everything.
  void begin() {
    startGame();
    playFile("new_player.play");
    play("wait btnGold 20");
    leave();
    now = host->clock().now();
    endGame();
    const std::string cafe =
        "<upgradeInfo><upgrade><category>20</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></"
        "upgrade></upgradeInfo>";
    changeRecord(playersFile(), 1,
                 {{"level", "12"},
                  {"socialLevel", "60"},
                  {"gold", "90000000"},
                  {"cash", "90000"},
                  {"diamond", "90000"},
                  {"giftCard", "1205"},
                  {"upgradeInfo", cipher::base64_encode(cafe)}});
  }
  void comeHome() {
    startGame();
    play("wait btnGold 20\nframes 20");
  }
  // With nothing open. Some screens lead elsewhere, or don't let go of the player.
  static bool isHome() {
    if (!m_kelpmoor->myShop || ownRestaurant()->isBusy()) return false;
    for (int left = 9; left > 0 && !openPopups().empty(); --left)
      engine::Ref(openPopups().back().get())->closeClicked();
    return openPopups().empty();
  }

  static std::vector<IShowsOffers*> thoseWithOffers() {
    std::vector<IShowsOffers*> all;
    for (const auto& popup : openPopups())
      if (auto* shows = dynamic_cast<IShowsOffers*>(popup.get())) all.push_back(shows);
    return all;
  }
  // Presses the button at that place; false beyond the last one.
  bool press(std::size_t place) {
    const std::vector<engine::Button*> buttons = app::buttonsNamed(*host, "");
    if (place >= buttons.size()) return false;
    const engine::Vec2 middle = *app::middleInSight(*buttons[place]);
    tryToPlay(app::fill("tap {} {}\nframes 2", middle.x, middle.y));
    return true;
  }
  bool isAsked() { return !app::nodesNamed(*host, "btnCancel").empty(); }
};

TEST_F(QuestionsTest, StayWhereTheOfferHasNotChanged) {
  begin();
  int asked = 0;
  for (const Screens::Screen& screen : Screens::of(Screens::RESTAURANT)) {
    for (std::size_t place = 0, isThere = 1; isThere; ++place) {
      if (!host || !isHome()) comeHome();
      screen.open();
      tryToPlay("frames 4");
      isThere = !thoseWithOffers().empty() && press(place);
      if (!isThere || !isAsked()) continue;
      ++asked;
      for (IShowsOffers* shows : thoseWithOffers()) shows->offersChanged();
      play("frames 2");
      EXPECT_TRUE(isAsked()) << screen.name << ", button " << place;
    }
  }
  EXPECT_GT(asked, 20);
}

}  // namespace
