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

namespace {

constexpr engine::Size DESIGN{1080, 720};
constexpr float WIDE = 1.5F;

}  // namespace

AppDelegate::AppDelegate() = default;
AppDelegate::~AppDelegate() = default;

bool AppDelegate::launched() {
  engine::Size frame = host().frameSize();
  if (frame.width < frame.height) frame = {frame.height, static_cast<float>(static_cast<int>(frame.width))};
  // A wide screen shows more of the restaurant to the sides, any other more above and below.
  host().setDesign(DESIGN,
                   frame.width / frame.height > WIDE ? engine::Host::Fit::Height : engine::Host::Fit::Width);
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

void AppDelegate::gotoTitle(float) {
  host().runScene(Title::scene());
}

std::map<std::string, std::string> AppDelegate::state() const {
  UserInfo& player = *m_root->userManager->userInfo;
  std::map<std::string, std::string> values{{"userId", itoa(player.userId)}};
  visitFields(player, [&values](const std::string& name, const auto& value) {
    if constexpr (std::is_arithmetic_v<std::remove_cvref_t<decltype(value)>>) {
      values[name] = dtoa(static_cast<double>(value));
    } else {
      values[name] = value;
    }
  });
  return values;
}
