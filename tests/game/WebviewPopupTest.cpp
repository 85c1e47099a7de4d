#include "common/WebviewPopup.h"

#include "bridge/DesktopPhone.h"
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

TEST_F(WebviewPopupTest, ThePageGoesWithItsScreen) {
  popup->showWebview(reader, "Terms", "http://127.0.0.1/terms", "");
  scene = engine::create<engine::Scene>();
  host.runScene(scene);
  step();
  EXPECT_FALSE(host.nativeViews().find("web"));
  EXPECT_EQ(reader->closed, 0);
}

}  // namespace
