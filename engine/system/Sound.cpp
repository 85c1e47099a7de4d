#include "engine/system/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <map>

#include "engine/system/Files.h"
#include "engine/system/Log.h"

namespace engine {

namespace {

struct Release {
  void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
  void operator()(Mix_Chunk* effect) const { Mix_FreeChunk(effect); }
};

template <class Piece>
std::unique_ptr<Piece, Release> checked(Piece* piece, const std::string& path) {
  if (!piece) log("%s: can't be played: %s", path.c_str(), Mix_GetError());
  return std::unique_ptr<Piece, Release>(piece);
}

}  // namespace

class Sound::Device {
 public:
  // None when the machine has no sound: the game then plays on in silence.
  static std::unique_ptr<Device> open() {
    auto device = std::make_unique<Device>();
    if (device->m_open) return device;
    log("No sound: %s", Mix_GetError());
    return nullptr;
  }

  Device()
      : m_open(SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0) {
    constexpr int effectsAtOnce = 24;
    if (m_open) Mix_AllocateChannels(effectsAtOnce);
  }
  ~Device() {
    m_music.reset();
    m_effects.clear();
    if (m_open) Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    if (SDL_WasInit(0) == 0) SDL_Quit();  // no window either: also gives back what all parts share
  }
  Device(const Device&) = delete;
  Device& operator=(const Device&) = delete;

  void playMusic(const std::string& file, bool loop) {
    m_music.reset();
    if (file.empty()) return;
    m_music = checked(Mix_LoadMUS(file.c_str()), file);
    if (m_music) Mix_PlayMusic(m_music.get(), loop ? -1 : 1);
  }

  void playEffect(const std::string& file, bool loop) {
    if (file.empty()) return;
    auto found = m_effects.find(file);
    if (found == m_effects.end()) {
      found = m_effects.emplace(file, checked(Mix_LoadWAV(file.c_str()), file)).first;
    }
    if (found->second) Mix_PlayChannel(-1, found->second.get(), loop ? -1 : 0);
  }

 private:
  bool m_open;
  std::unique_ptr<Mix_Music, Release> m_music;
  std::map<std::string, std::unique_ptr<Mix_Chunk, Release>>
      m_effects;  // decoded once, also the unreadable ones
};

Sound::Sound(const Files& files, bool device) : m_files(files), m_device(device ? Device::open() : nullptr) {}

Sound::~Sound() = default;

void Sound::record(std::string_view path) {
  // A long evening plays many thousands.
  constexpr std::size_t most = 1000;
  if (m_played.size() == most) m_played.erase(m_played.begin(), m_played.begin() + most / 2);
  m_played.emplace_back(path);
}

void Sound::playMusic(std::string_view path, bool loop) {
  record(path);
  m_paused = false;
  if (m_device) m_device->playMusic(m_files.resolve(path), loop);
}

void Sound::pauseMusic() {
  m_paused = true;
  if (m_device) Mix_PauseMusic();
}

void Sound::resumeMusic() {
  m_paused = false;
  if (m_device) Mix_ResumeMusic();
}

void Sound::stopMusic() {
  m_paused = false;
  if (m_device) Mix_HaltMusic();
}

void Sound::playEffect(std::string_view path, bool loop) {
  record(path);
  if (m_device) m_device->playEffect(m_files.resolve(path), loop);
}

}  // namespace engine
