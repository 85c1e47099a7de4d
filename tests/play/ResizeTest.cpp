/*
 * Checks that a window which changes its size in the middle of the game leaves the restaurant, a
 * touch, a badge, typed text and the title as they should be. ResizeTest plays a new player in
 * once and keeps the resulting files; open puts them back before each run, so two runs begin in
 * the same state and their pictures can be compared byte by byte. The last two tests use PlayTest
 * directly and start the game themselves. Some frames are played after each change of size before
 * the result is checked.
 */
#include <algorithm>
#include <functional>

#include "Kelpmoor.h"
#include "common/Popup.h"
#include "effect/FoodDecoCollectEffect.h"
#include "engine/draw/Canvas.h"
#include "engine/input/Input.h"
#include "franchise/FrMail.h"
#include "franchise/FrUserInfo.h"
#include "shop/MyShop.h"
#include "shop/ShopLayer.h"
#include "social/FriendShop.h"
#include "social/Visit.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"

namespace {

using engine::Size;

// The same half minute in the same restaurant, in windows that change their size or don't.
class ResizeTest : public PlayTest {
 protected:
  ResizeTest() {
    startGame();
    playFile("new_player.play");
    endGame();
    keepAs(folder.path, saved.path);
  }

  // The restaurant's picture at the end. The size changes after what the player does `meanwhile`.
  engine::Pixels playAt(Size first, Size then, const std::string& meanwhile) {
    open(first);
    play(meanwhile + "\nframes 2");
    host->setFrameSize(then);
    play("frames 20");
    // Expected only when the size has really changed and a popup is still open. That is why it is
    // asked before the popup is closed for the picture.
    EXPECT_EQ(host->canFillFrame(), first != then && !openPopups().empty());
    if (!openPopups().empty()) openPopups().back()->closeClicked();
    play("frames 20");
    return host->picture()->pixels();
  }

  void open(Size size) {
    endGame();
    // Game and server both stop before their files are replaced, and the server is back before the
    // game starts. frameSize has to be set before startGame, as it is the size the game starts
    // with.
    stopServer();
    keepAs(saved.path, folder.path);
    startServer();
    frameSize = size;
    startGame();
    play("wait btnBalloon01 5\nframes 10");
  }

  engine::TestFolder saved;

 private:
  static void keepAs(const std::string& from, const std::string& to) {
    for (const char* file : {"players.db", "settings"})
      std::filesystem::copy(from + file, to + file, std::filesystem::copy_options::overwrite_existing);
  }
};

TEST_F(ResizeTest, EverythingStandsWhereItDoesAfterAStartAtThatSize) {
  struct Case {
    Size size;
    const char* meanwhile;
  };
  const Case cases[] = {
      {{1600, 720}, "press btnGrade\nexpect btnClose"},
      {{1600, 720}, "press btnOpen\nframes 20\nexpect labelNeed"},
      {{1024, 768}, "press btnGrade\nexpect btnClose"},
      {{1024, 768}, "press btnOpen\nframes 20\nexpect labelNeed"},
      {{1920, 1080}, "press btnMain\nframes 6\nexpect btnStorage"},
      {{1920, 1080}, "press btnUi\npress btnUi\npress btnUi"},
  };
  for (const auto& [size, meanwhile] : cases) {
    SCOPED_TRACE(std::to_string(size.width) + " wide, " + meanwhile);
    // The first run starts at the final size and merely sets it again, the second starts at 1080
    // by 720 and changes. The comparison stands inside EXPECT_TRUE because EXPECT_EQ would try to
    // print the picture data on a mismatch.
    EXPECT_TRUE(playAt(size, size, meanwhile).data == playAt({1080, 720}, size, meanwhile).data);
  }
}

TEST_F(ResizeTest, AFingerThatIsDownPressesNothingAndAMovedMapKeepsItsMiddle) {
  constexpr engine::Vec2 chef{456, 265};
  open({1080, 720});
  const auto touch = [&](const std::function<void()>& meanwhile) {
    host->input().fingerDown(0, chef);
    play("frames 2");
    meanwhile();
    play("frames 10");
    host->input().fingerUp(0, chef);
    play("frames 5");
    return !openPopups().empty();
  };
  // The same touch without a change of size has to open a popup, or the false that follows would
  // prove nothing.
  ASSERT_TRUE(touch([] {}));
  openPopups().back()->closeClicked();
  EXPECT_FALSE(touch([&] { host->setFrameSize({1600, 720}); }));
  EXPECT_EQ(host->visibleSize(), (Size{1600, 720}));

  const ShopLayer* map = m_kelpmoor->myShop->map();
  host->input().wheelTurned({300, 300}, 3);
  play("frames 2");
  EXPECT_FLOAT_EQ(map->scaleX(), 1.3F);
  const engine::Vec2 middle = map->fromScreen({800, 360});
  host->setFrameSize({1024, 768});
  play("frames 10");
  // A width of 1024 is shown as 1080, so 768 becomes 768 * 1080 / 1024 = 810, and the middle of
  // the view is 540, 405. At 1600 by 720 it was 800, 360, the point remembered above.
  EXPECT_EQ(host->visibleSize(), (Size{1080, 810}));
  EXPECT_NEAR(map->fromScreen({540, 405}).x, middle.x, 0.01);
  EXPECT_NEAR(map->fromScreen({540, 405}).y, middle.y, 0.01);
}

TEST_F(ResizeTest, TheBadgeOfSomethingCollectedStaysInItsPlace) {
  open({1080, 720});
  MyShop& shop = *m_kelpmoor->myShop;
  shop.showCollected(rules::MASTERY_COUPON, 0, nullptr);
  host->setFrameSize({1600, 720});
  play("frames 10");
  const auto badge = std::ranges::find_if(shop.children(), [](const auto& child) {
    return dynamic_cast<const FoodDecoCollectEffect*>(child.get());
  });
  ASSERT_NE(badge, shop.children().end());
  // The counter's place is asked for only now, so the badge is held against where the counter is
  // at the new size.
  EXPECT_EQ((*badge)->children().front()->position(), shop.counterPosition(Counter::Coupon));
}

TEST_F(ResizeTest, ANoteIsWrittenOnInAWindowThatChangesItsSize) {
  open({1080, 720});
  openPopup<FrMail>(nullptr, nullptr);
  play("frames 12\ntap 540 440\ntype \"Soup\"");
  // The note is tapped only once, before the loop, so it has to go on taking text through both
  // changes. Each round adds one word, which gives the two in the expected text.
  for (const Size size : {Size{1600, 720}, Size{900, 900}}) {
    host->setFrameSize(size);
    play("frames 10\ntype \" today\"");
  }
  play("expect \"Soup today today\"");
}

// The street and the top bar have the rest of it.
TEST_F(PlayTest, EveryRestaurantOpensOnItsDiningRoom) {
  const auto expectInTheMiddle = [](const ShopScene* shop) {
    ASSERT_TRUE(shop);
    const Size screen = engine::host().visibleSize();
    const engine::Vec2 middle = shop->map()->toScreen(shop->getFloorMiddle());
    EXPECT_NEAR(middle.x, screen.width / 2, 1);
    EXPECT_NEAR(middle.y, screen.height / 2, 1);
  };
  startGame();
  playFile("new_player.play");
  for (const char* tutorial : {"0", "-1"}) {
    for (const Size size : {Size{1080, 720}, Size{2400, 1080}, Size{900, 1000}, Size{3200, 1080}}) {
      SCOPED_TRACE(std::to_string(size.width) + " wide, tutorial " + tutorial);
      // The record and frameSize change while no game is running, so each of the eight starts
      // takes up both.
      endGame();
      changeRecord(playersFile(), 1, {{"tutorial", tutorial}});
      frameSize = size;
      startGame();
      play("wait btnGold 20\nframes 2");
      expectInTheMiddle(m_kelpmoor->myShop);
    }
  }
  constexpr int neighbour = 2;
  Visit::to(neighbour, VisitFrom::NEIGHBOURS);
  play("wait btnHome 20");
  expectInTheMiddle(m_kelpmoor->friendShop);
}

TEST_F(PlayTest, TheTitleFillsItsWindow) {
  // Called with two equal sizes it gives the picture to compare with, since the change of size
  // then changes nothing.
  const auto titleAt = [this](Size first, Size then) {
    endGame();
    frameSize = first;
    startGame();
    play("wait btnStart");
    host->setFrameSize(then);
    play("frames 40");
    return host->picture()->pixels().data;
  };
  for (const Size size : {Size{1600, 720}, Size{1024, 768}})
    EXPECT_TRUE(titleAt({1080, 720}, size) == titleAt(size, size)) << size.width;
}

}  // namespace
