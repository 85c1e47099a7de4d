/*
 * Passes the host's application events on to the root object. On launch the root is made first,
 * then set up, and only then does the title scene run; pausing and resuming rely on the root that
 * launch has stored.
 */
#include "AppDelegate.h"

#include <type_traits>

#include "Kelpmoor.h"
#include "bridge/DesktopPhone.h"
#include "bridge/JavaExports.h"
#include "common/QtUtil.h"
#include "engine/system/Sound.h"
#include "title/Title.h"
#include "user/UserInfoFields.h"
#include "user/UserManager.h"

using engine::host;

AppDelegate::AppDelegate() = default;
AppDelegate::~AppDelegate() = default;

bool AppDelegate::launched() {
  defineDesktopPhone();
  exportToJava();
  m_root = engine::make<Kelpmoor>();
  m_root->startUp();
  host().runScene(Title::scene());
  return true;
}

void AppDelegate::enterBackground() {
  m_root->onPause();
  host().sound().pauseMusic();
}

void AppDelegate::enterForeground() {
  m_root->onResume();
  m_root->qtUtil->resumeSound();
}

void AppDelegate::visibleSizeChanged() {
  // Before launch there is no root to tell; startUp measures the screen itself then.
  if (m_root) m_root->measureScreen();
}

void AppDelegate::gotoTitle(float) {
  host().runScene(Title::scene());
}

std::map<std::string, std::string> AppDelegate::state() const {
  UserInfo& player = *m_root->userManager->userInfo;
  std::map<std::string, std::string> values{{"userId", itoa(player.userId)}};
  visitFields(player, [&values](const std::string& name, const auto& value) {
    // Numbers become text through dtoa, anything else is stored as it is; a visited field named
    // userId would replace the entry made above.
    if constexpr (std::is_arithmetic_v<std::remove_cvref_t<decltype(value)>>) {
      values[name] = dtoa(static_cast<double>(value));
    } else {
      values[name] = value;
    }
  });
  return values;
}
