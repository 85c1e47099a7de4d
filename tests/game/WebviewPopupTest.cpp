/*
 * Checks how a web page is shown, scrolled, hidden and taken away by its popup. The fixture opens
 * the popup before the body of each test, showWebview gives it a listener, title, address and
 * text, and the result is read from the host's native view "web". Taps and finger moves act on the
 * game, and most effects are looked at after a step. A Reader counts how often it hears of the
 * closing.
 */
#include "common/WebviewPopup.h"

#include "bridge/DesktopPhone.h"
#include "common/Questions.h"
#include "engine/input/Input.h"
#include "engine/node/Label.h"
#include "engine/system/NativeViews.h"
#include "tests/game/GameFixture.h"

namespace {

class Reader : public engine::Object, public IWebviewPopup {
 public:
  void onWebviewPopupClose() override { ++closed; }
  int closed = 0;
};

class WebviewPopupTest : public GameTest {
 protected:
  WebviewPopupTest() { defineDesktopPhone(); }

  WebviewPopup* popup = openPopup<WebviewPopup>();
  engine::Ref<Reader> reader = engine::make<Reader>();
};

TEST_F(WebviewPopupTest, ShowsAPageUnderItsTitleUntilItIsClosed) {
  // The second call replaces the first page in the same popup, and one tap on the button then
  // tells the reader once, not once for each page.
  popup->showWebview(reader, "Terms", "http://127.0.0.1/terms", "");
  popup->showWebview(reader, "Privacy", "http://127.0.0.1/privacy", "");
  const engine::NativeViews::View* page = host.nativeViews().find("web");
  ASSERT_TRUE(page);
  EXPECT_EQ(page->address, "http://127.0.0.1/privacy");
  EXPECT_EQ(page->rect, (engine::Rect{10, 82, 1060, 628}));
  EXPECT_EQ(find<engine::Label>("labelTitle")->text(), "Privacy");

  tap("btnClose");
  EXPECT_FALSE(host.nativeViews().find("web"));
  EXPECT_EQ(reader->closed, 1);
  EXPECT_FALSE(game->isBackKeyObject());
}

TEST_F(WebviewPopupTest, MayHaveASceneOfItsOwn) {
  // The fixture's popup is closed first, so that openedPopup can only find the one in the new
  // scene. That one gets no listener, and closing must work all the same.
  popup->closeClicked();
  host.runScene(WebviewPopup::scene());
  step();
  openedPopup<WebviewPopup>()->showWebview(nullptr, "Terms", "http://127.0.0.1/terms", "");
  EXPECT_EQ(find<engine::Label>("labelTitle")->text(), "Terms");
  tap("btnClose");
  EXPECT_FALSE(openedPopup<WebviewPopup>());
}

TEST_F(WebviewPopupTest, ALongPageFollowsTheFingerToItsEnds) {
  std::string lines;
  for (int line = 0; line < 60; ++line) lines += "Another line\n";
  popup->showWebview(reader, "Help", "http://127.0.0.1/help", lines);
  const engine::NativeViews::View* page = host.nativeViews().find("web");
  // Each phase of the drag has a step of its own, so that press, move and lift reach the page in
  // separate frames.
  const auto drag = [&](float from, float to) {
    host.input().fingerDown(0, {500, from});
    step();
    host.input().fingerMoved(0, {500, to});
    step();
    host.input().fingerUp(0, {500, to});
    step();
  };
  drag(300, 400);
  EXPECT_EQ(page->scrolled, 100);
  // From 100, a drag of 200 the other way would lead to -100, but the page stops at 0.
  drag(300, 100);
  EXPECT_EQ(page->scrolled, 0);
  // Ten drags of 550 ask for up to 5500. That one more changes nothing shows that the end was
  // reached, not just that the drags were too few.
  for (int i = 0; i < 10; ++i) drag(50, 600);
  const float end = page->scrolled;
  EXPECT_GT(end, 550);
  drag(50, 600);
  EXPECT_EQ(page->scrolled, end);
}

TEST_F(WebviewPopupTest, ThePageMakesWayForWhatOpensAboveIt) {
  popup->showWebview(reader, "Terms", "http://127.0.0.1/terms", "");
  const engine::NativeViews::View* page = host.nativeViews().find("web");
  tell("The server can't be reached.");
  step();
  EXPECT_FALSE(page->visible);
  tap("btnConfirm");
  step();
  EXPECT_TRUE(page->visible);
}

// Here the scene is replaced without a tap on the button: the native view must go too, but the
// reader isn't told of any closing.
TEST_F(WebviewPopupTest, ThePageGoesWithItsScreen) {
  popup->showWebview(reader, "Terms", "http://127.0.0.1/terms", "");
  scene = engine::create<engine::Scene>();
  host.runScene(scene);
  step();
  EXPECT_FALSE(host.nativeViews().find("web"));
  EXPECT_EQ(reader->closed, 0);
}

}  // namespace
