#include "engine/system/Sound.h"

namespace engine {
struct Sound::Device {};
Sound::Sound(const Files& files, bool) : m_files(files) { (void)m_files; }
Sound::~Sound() = default;
void Sound::playMusic(std::string_view, bool) {}
void Sound::pauseMusic() {}
void Sound::resumeMusic() {}
void Sound::stopMusic() {}
void Sound::playEffect(std::string_view, bool) {}
}  // namespace engine
