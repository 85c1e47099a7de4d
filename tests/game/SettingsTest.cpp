/*
 * Drives the settings, profile and help popups by their buttons, for a player who is logged in at
 * a server of the test's own. What was really saved shows only after another login, which replaces
 * the game's values with the server's record. Other tests look at what changes at once: the views
 * that help pages open, the snow over the shop, and the labels in its tree.
 */
#include <algorithm>
#include <functional>

#include "common/WebviewPopup.h"
#include "engine/node/Label.h"
#include "engine/system/Files.h"
#include "engine/system/NativeViews.h"
#include "setting/ChangeLogo.h"
#include "setting/ChangeProfile.h"
#include "setting/HelpManager.h"
#include "setting/Setting.h"
#include "shop/ShopLayer.h"
#include "tests/game/ServedFixture.h"

namespace {

using engine::JavaBytes;

class SettingsTest : public ServedTest {
 protected:
  SettingsTest() { openBareShop(); }

  void changeEmblem() {
    openPopup<ChangeProfile>(nullptr);
    step();
    press("btnLogoChange");
    press("btnBgRight");
    // The profile below has a btnConfirm as well, so the popup is named. This confirms the emblem
    // in the editor only; nothing is saved until the profile is confirmed too.
    tap("btnConfirm", openedPopup<ChangeLogo>());
  }
};

TEST_F(SettingsTest, AnEmblemThatWasEditedCanStillBeSavedLater) {
  changeEmblem();
  press("btnClose");
  login();
  EXPECT_EQ(player.iconBg, 0) << "it wasn't confirmed";

  changeEmblem();
  press("btnClose");
  // The edit has to outlive the popup it was made in: this new profile saves it without another
  // visit to the editor. The result is 1, one step from the 0 that the login brought back.
  openPopup<ChangeProfile>(nullptr);
  step();
  press("btnConfirm");
  EXPECT_FALSE(openedPopup<ChangeProfile>());
  login();
  EXPECT_EQ(player.iconBg, 1);
}

TEST_F(SettingsTest, TheFirstPhotoAsksForALevelAndAnAlbum) {
  auto* profile = openPopup<ChangeProfile>(nullptr);
  step();
  press("btnPhotoChange");
  EXPECT_FALSE(game->m_bPhotoAlbum) << "level 1";
  game->closePopup();
  // The bytes arrive as if from the phone's album. They count only while m_bPhotoAlbum says that
  // the player asked for them, which level 1 didn't allow.
  profile->photoAlbumSelected(JavaBytes{1, 2, 3});
  EXPECT_FALSE(player.photo) << "nobody asked for it";

  player.level = 20;
  press("btnPhotoChange");
  EXPECT_TRUE(game->m_bPhotoAlbum);
  profile->photoAlbumSelected(JavaBytes{1, 2, 3});
  EXPECT_FALSE(player.photo) << "that is no picture";
  // No bytes at all mean that no album could be opened: a message appears, and the request is
  // over.
  profile->photoAlbumSelected({});
  EXPECT_TRUE(find("ttf")) << "there is no album here";
  EXPECT_FALSE(game->m_bPhotoAlbum);
}

// Also for players whose name looks like a file's.
TEST_F(SettingsTest, EachHelpPageHasItsText) {
  player.nickName = "Mr. Mina & Söhne.txt";
  for (const int language : {0, 1}) {
    game->option->lang = language;
    const engine::Ref<HelpManager> help = engine::make<HelpManager>();
    ASSERT_TRUE(agreesTo(*help, [&] { help->getHelpList(); }));
    // Without this, an empty list would pass, as the loop would check nothing.
    EXPECT_GT(help->pages.size(), 15U);
    for (const auto& page : help->pages) {
      const std::string& url = language == 0 ? page->url : page->url2;
      // The name has to be escaped for the address: the space becomes %20, & becomes %26, and ö
      // its two UTF-8 bytes, %C3%B6. The dots stay.
      openLink(page->browserType, page->title2, url + "?nickname=Mr.%20Mina%20%26%20S%C3%B6hne.txt");
      const engine::NativeViews::View* view = host.nativeViews().find("web");
      ASSERT_TRUE(view) << url;
      EXPECT_FALSE(view->text.empty()) << url;
      // Closed each time, so that the next search for "web" can't find the view of the page
      // before.
      openedPopup<WebviewPopup>()->closeClicked();
    }
  }
}

TEST_F(SettingsTest, ItSnowsInWinterAlone) {
  openShop();
  const auto snows = [this] {
    return std::ranges::any_of(game->myShop->children(),
                               [](const auto& child) { return child->kind() == "particles"; });
  };
  openPopup<Setting>(Setting::OPTIONS);
  step();
  // The order matters, as each press starts from the state the last one left: winter brings snow,
  // btnSnow turns it off and on again, and spring ends it.
  for (const auto& [button, expected] :
       {std::pair("btnWinter", true), {"btnSnow", false}, {"btnSnow", true}, {"btnSpring", false}}) {
    press(button);
    EXPECT_EQ(snows(), expected) << button;
  }
}

// Signs on the map, too.
TEST_F(SettingsTest, EverythingIsInTheNewLanguageAtOnce) {
  openShop();
  // A std::function, because the search calls itself for the children of each node.
  const std::function<bool(const engine::Node&, std::string_view)> says = [&](const engine::Node& node,
                                                                              std::string_view text) {
    const auto* label = dynamic_cast<const engine::Label*>(&node);
    return (label && label->text() == text) ||
           std::ranges::any_of(node.children(), [&](const auto& child) { return says(*child, text); });
  };
  // Makes sure that the label is there in the old language first. The shop isn't opened again
  // before the second search.
  EXPECT_TRUE(says(*ownFloor()->shopLayer(), "Skins"));
  openPopup<Setting>(Setting::OPTIONS);
  step();
  press("btnKorean");
  EXPECT_TRUE(says(*ownFloor()->shopLayer(), "스킨"));
}

}  // namespace
