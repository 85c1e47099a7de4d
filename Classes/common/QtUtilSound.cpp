#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Sound.h"

using engine::host;

namespace {

std::string soundFile(const std::string& name) {
  return "mp3/" + name + ".mp3";
}

// Every button passes this name, but that it grows under the finger is answer enough.
constexpr const char* SILENT = "pop_out";

}  // namespace

void QtUtil::playBackground(const std::string& name, bool loop) const {
  // With music off the tune waits, so that it is the right one when the player wants to hear it.
  if (!m_kelpmoor->option->music) pauseSound();
  host().sound().playMusic(soundFile(name), loop);
  resumeSound();
}

void QtUtil::playEffect(const std::string& name, bool loop) const {
  if (name == SILENT || !m_kelpmoor->option->soundEffect || m_kelpmoor->isAdShowing()) return;
  host().sound().playEffect(soundFile(name), loop);
}

void QtUtil::pauseSound() const {
  host().sound().pauseMusic();
}

void QtUtil::resumeSound() const {
  if (m_kelpmoor->option->music) host().sound().resumeMusic();
}

void QtUtil::stopSound() const {
  host().sound().stopMusic();
}
