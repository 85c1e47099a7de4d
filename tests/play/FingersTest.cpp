/*
 * Drives the running game with raw finger and mouse input, to check presses that overlap, come
 * twice or are cut short. Each test starts from a prepared player, finds its targets through
 * placeOf, puts fingers down and up through hand() and lets frames pass with play(). Double clicks
 * take a longer way, as mouse events through a window. The order of down, frame and up matters in
 * each test, because it decides what the game has already seen when the next finger acts.
 */
#include <SDL.h>
#include <stdlib.h>

#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"
#include "app/Sight.h"
#include "app/Text.h"
#include "cipher/Base64.h"
#include "common/Popup.h"
#include "cookbook/CookBook.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/Furnishing.h"
#include "engine/input/ListView.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopLayer.h"
#include "tests/app/ToldWindow.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"

namespace {

using engine::Vec2;

// What people do and play scripts don't: they press two things at once, or one twice, and don't wait.
class FingersTest : public PlayTest {
 protected:
  // Lets a new player begin, then rewrites that record and starts again, so that each test has
  // 5000 cash, level 12 and a dish of 20. The dish's end time of 1 lies far before the game's
  // clock, so there is nothing left to wait for.
  FingersTest() {
    startGame();
    playFile("new_player.play");
    play("wait btnGold 20");
    // Saves and waits for the pending answers before the record is changed; a save that arrived
    // later could write over the change.
    leave();
    const std::string dish =
        "<cookingInfo><cooking><chefId>0</chefId><slotId>0</slotId><foodCategory>0</foodCategory><foodId>0</"
        "foodId><price>0</price><qty>20</qty><status>0</status><endTime>1</endTime><creDate>1</creDate></"
        "cooking></cookingInfo>";
    changeRecord(playersFile(), 1,
                 {{"cash", "5000"}, {"level", "12"}, {"cookingInfo", cipher::base64_encode(dish)}});
    // startGame sets the new host's clock from now, so without this line time would jump back to
    // the first start.
    now = host->clock().now();
    startGame();
    play("wait btnGold 20\nframes 20");
  }
  // More than which buttons of that name have to exist, or at() throws, and the middle of the
  // chosen one has to be in sight.
  Vec2 placeOf(const char* button, std::size_t which = 0) {
    return *app::middleInSight(*app::buttonsNamed(*host, button).at(which));
  }
  engine::Input& hand() { return host->input(); }
  void lift() {
    // The place is the middle of the default frame of 1080 by 720, away from where the fingers
    // came down.
    for (const int finger : {1, 0}) hand().fingerUp(finger, {540, 360});
    play("frames 5");
  }
  // In a window.
  void doubleClick(Vec2 place) {
    // SDL's dummy driver lets the window open on a machine without a display.
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    ToldWindow window(*host, engine::SurfaceAttributes{});
    // The window is told of mouse events in its pixels, while buttons are found in the game's own
    // units.
    const Vec2 pixel = host->toPixels().apply(place);
    for (const Uint32 type :
         {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP, SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
      SDL_Event event{};
      event.type = type;
      event.button.button = SDL_BUTTON_LEFT;
      event.button.x = static_cast<int>(std::lround(pixel.x));
      event.button.y = static_cast<int>(std::lround(pixel.y));
      window.tell(event);
    }
    // The window steps once after all four events, so none of its steps separates the two clicks.
    window.step();
    play("frames 10");
  }
};

// The first one is asked for, and the player waits.
TEST_F(FingersTest, TwoOfThemVisitOneFriend) {
  play("press btnSocial\nframes 20\npress btnRecommend\nframes 10\npress btnSameLevel\nframes 5");
  const Vec2 places[] = {placeOf("btnVisit", 0), placeOf("btnVisit", 1)};
  // Both fingers are down before the frame and neither is lifted until after it, so both buttons
  // are pressed at the same time.
  for (const int finger : {0, 1}) hand().fingerDown(finger, places[finger]);
  play("frames 1");
  for (const int finger : {0, 1}) hand().fingerUp(finger, places[finger]);
  play("frames 20\nexpect friendShop\nback\nframes 20\nback\nframes 20");
  EXPECT_FALSE(m_kelpmoor->friendShop);
}

// The busy sign stood in their restaurant, and the next press in the friend's ended the game.
TEST_F(FingersTest, WhoIsAwayForLongVisitsNobodyAfterwards) {
  play("press btnSocial\nframes 20\npress btnRecommend\nframes 10\npress btnSameLevel\nframes 5");
  const Vec2 place = placeOf("btnVisit");
  hand().fingerDown(0, place);
  hand().fingerUp(0, place);
  constexpr int visit = 2029;
  // The server holds back its answer to the visit while this runs. It therefore reaches a game
  // that has been in the background for 100 seconds and has to drop the visit.
  beforeAnswer(visit, [this] {
    host->enterBackground();
    host->clock().advance(100);
    host->enterForeground();
  });
  play("frames 3");
  EXPECT_FALSE(m_kelpmoor->friendShop);
  play("wait btnGold 20");
}

// The question that comes with the first click has its answer where the second one goes.
TEST_F(FingersTest, ADoubleClickAnswersNoQuestion) {
  play("press btnGold\nframes 20");
  const std::string before = state("cash");
  for (std::size_t card = 0; card < app::buttonsNamed(*host, "btnBack").size(); ++card) {
    doubleClick(placeOf("btnBack", card));
    EXPECT_EQ(state("cash"), before) << card;
    // One popup is the shop itself. A second one is the question, which has to go before the next
    // card can be clicked.
    if (openPopups().size() > 1) play("back\nframes 5");
  }
}

// Each chef has a book of their own.
TEST_F(FingersTest, ADoubleClickTurnsToTheChefAfterTheNext) {
  // The category of the selected food stands for the chef, as each turn of the book selects from
  // another one.
  const auto line = [] { return openedPopup<CookBook>()->getSelectedFood()->category; };
  play("press balloon01Clicked\nframes 10");
  const int first = line();
  play("press btnChefRight\nframes 10");
  EXPECT_NE(line(), first);
  // With two chefs A and B, the press above has turned from A to B. Two more turns lead over A
  // back to B, which differs from the first; if one click were lost, the book would stop at A and
  // the check would fail.
  doubleClick(placeOf("btnChefRight"));
  EXPECT_NE(line(), first) << "of two";
}

TEST_F(FingersTest, TwoOfThemZoomAlsoWhereOneRestsOnSomething) {
  const ShopLayer& map = *m_kelpmoor->myShop->map();
  const float before = map.scaleX();
  const Vec2 counter = m_kelpmoor->myShop->cashierList[0]->shownPicture()->toScreen({100, 60});
  hand().fingerDown(0, counter);
  hand().fingerDown(1, counter - Vec2{100, 0});
  // The second finger starts 100 to the left of the first and moves out to 110, 140 and 170. The
  // gap only grows, so the map's scale has to grow too.
  for (const float way : {110.0F, 140.0F, 170.0F}) {
    hand().fingerMoved(1, counter - Vec2{way, 0});
    play("frames 1");
  }
  lift();
  EXPECT_GT(map.scaleX(), before);
  // The first finger rested on the counter, but as part of a zoom it must not count as a tap that
  // opens something.
  EXPECT_TRUE(openPopups().empty());
}

TEST_F(FingersTest, TwoOfThemCarryNoDish) {
  const Vec2 dish = placeOf("balloon02Clicked");
  hand().fingerDown(0, dish);
  hand().fingerDown(1, dish - Vec2{100, 0});
  play("frames 1");
  // The finger on the dish moves away from the other one, from a gap of 100 to 140, 180 and 220.
  // This has to count as two fingers on the map, so the restaurant must not become busy at any
  // step.
  for (const float way : {40.0F, 80.0F, 120.0F}) {
    hand().fingerMoved(0, dish + Vec2{way, 0});
    play("frames 1");
    EXPECT_FALSE(ownRestaurant()->isBusy()) << way;
  }
  lift();
  EXPECT_TRUE(openPopups().empty());
}

// What one finger has come down on is covered by what another one opens.
TEST_F(FingersTest, NothingIsTappedThroughAWindow) {
  const Vec2 places[] = {m_kelpmoor->myShop->cashierList[0]->shownPicture()->toScreen({100, 60}),
                         placeOf("btnGold")};
  for (const int finger : {0, 1}) hand().fingerDown(finger, places[finger]);
  play("frames 1");
  // Lifting the second finger opens the shop's window while the first is still down on the
  // counter. The first is lifted only after the window is there, and the number of popups has to
  // stay at one.
  hand().fingerUp(1, places[1]);
  play("frames 5");
  ASSERT_EQ(openPopups().size(), 1U);
  hand().fingerUp(0, places[0]);
  play("frames 5");
  EXPECT_EQ(openPopups().size(), 1U);
}

// The back key comes while it is dragged.
TEST_F(FingersTest, APieceHasItsSizeAgainWhenFurnishingEnds) {
  ownRestaurant()->enter<Furnishing>();
  play("frames 5");
  const ItemInfo& chair = *m_kelpmoor->myShop->chairList[0];
  // Asks for the place at each use, since the picture may have moved on the screen in between.
  const auto place = [&] { return chair.shownPicture()->toScreen({100, 60}); };
  const auto isLarge = [&] {
    return std::ranges::any_of(chair.shownPicture()->children(), [](const engine::Node* part) {
      // A mirrored part has a negative scale, so the size is compared without its sign.
      return std::abs(part->scaleX()) == ItemInfo::PRESSED_SCALE;
    });
  };
  play(app::fill("tap {} {}\nframes 5", place().x, place().y));
  hand().fingerDown(0, place());
  play("frames 1");
  // Without this the last check would also pass for a piece that had never grown.
  ASSERT_TRUE(isLarge());
  play("back\nframes 1");
  hand().fingerUp(0, place());
  play("frames 5");
  EXPECT_FALSE(ownRestaurant()->isBusy());
  EXPECT_FALSE(isLarge());
}

// It was still beyond its end.
TEST_F(FingersTest, AListThatIsClosedUnderThemOpensWithinItsEnds) {
  play("press btnGold\nframes 20");
  hand().fingerDown(0, {300, 300});
  for (const float x : {400.0F, 500.0F, 600.0F}) {
    // Drags 300 to the right and keeps the finger down, so the window closes before the list can
    // be let go and return.
    hand().fingerMoved(0, {x, 300});
    play("frames 1");
  }
  play("back\nframes 5");
  hand().fingerUp(0, {600, 300});
  play("press btnGold\nframes 20");
  for (const engine::Node* node : app::nodesInSight(*host)) {
    // Nodes that are no lists give null here and are passed over. An offset above 0 means that the
    // list stands beyond its end.
    const auto* list = dynamic_cast<const engine::ListView*>(node);
    EXPECT_FALSE(list && list->offset().x > 0);
  }
}

// Whoever leaves two windows by two quick clicks on their crosses, which lie in one place.
TEST_F(FingersTest, ADoubleClickClosesTwoWindows) {
  const auto left = [] {
    std::size_t open = 0;
    // Empty entries and popups that no longer run don't count as open.
    for (const auto& one : openPopups()) open += one && one->isRunning();
    return open;
  };
  const char* way = "press btnLevel\nframes 20\npress btnPhoto\nframes 20\npress btnLogoChange\nframes 20";
  // Tries both ways from the same three windows: plain touches without a frame between them, and a
  // double click through the window. Each has to close two, which leaves 3 - 2 = 1.
  for (const bool isQuick : {false, true}) {
    play(way);
    ASSERT_EQ(left(), 3U);
    const Vec2 cross = placeOf("btnClose");
    if (isQuick) {
      doubleClick(cross);
    } else {
      for (int i = 0; i < 2; ++i) {
        hand().fingerDown(0, cross);
        hand().fingerUp(0, cross);
      }
      play("frames 10");
    }
    EXPECT_EQ(left(), 1U) << (isQuick ? "as a double click" : "as two clicks");
    while (left()) play("back\nframes 10");
  }
}

// A thumb rests on a button of the bar, and another finger carries a dish.
TEST_F(FingersTest, ADishIsCarriedBesideARestingThumb) {
  const Vec2 dish = placeOf("balloon02Clicked");
  // The thumb is on a button and not on the map, so the two fingers make no zoom and the dish
  // follows the second one.
  hand().fingerDown(0, placeOf("btnMain"));
  hand().fingerDown(1, dish);
  play("frames 1");
  for (const float way : {40.0F, 80.0F, 120.0F}) {
    hand().fingerMoved(1, dish + Vec2{way, 0});
    play("frames 1");
  }
  EXPECT_TRUE(ownRestaurant()->isBusy());
}

}  // namespace
