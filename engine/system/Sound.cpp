/*
 * Passes requests for music and effects on to SDL_mixer and keeps its own account of them, which
 * also works without a device. On its way a path is recorded, resolved by find and handed to
 * Device, which owns the loaded pieces. Music depends on three values: the running tune, the one
 * that waits for the end of a pause, and the pause itself. Effects pass a time check for their
 * path instead.
 */
#include "engine/system/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <utility>

#include "engine/system/Clock.h"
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

void ignore(const char* /*file*/, int /*line*/, const char* /*function*/, int /*error*/, const char* /*text*/,
            ...) {}

// Where there is no sound card, ALSA would write eight lines into the terminal. The log says it in one.
void silenceAlsa() {
  void* alsa = SDL_LoadObject("libasound.so.2");
  void* listenTo = alsa ? SDL_LoadFunction(alsa, "snd_lib_error_set_handler") : nullptr;
  if (listenTo) reinterpret_cast<int (*)(decltype(&ignore))>(listenTo)(ignore);
}

}  // namespace

class Sound::Device {
 public:
  // None when the machine has no sound: the game then plays on in silence.
  static std::unique_ptr<Device> open() {
    silenceAlsa();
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
    // SDL_mixer wants its pieces freed before it closes, and the members themselves would only go
    // after this body.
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
    // Music counts plays and channels count repeats: once is 1 here and 0 in playEffect, while -1
    // is endless in both.
    if (m_music) Mix_PlayMusic(m_music.get(), loop ? -1 : 1);
  }

  void playEffect(const std::string& file, bool loop) {
    if (file.empty()) return;
    auto found = m_effects.find(file);
    if (found == m_effects.end()) {
      found = m_effects.emplace(file, checked(Mix_LoadWAV(file.c_str()), file)).first;
    }
    // The first -1 takes a free channel; with all 24 busy the effect isn't heard.
    if (found->second) Mix_PlayChannel(-1, found->second.get(), loop ? -1 : 0);
  }

 private:
  bool m_open;
  std::unique_ptr<Mix_Music, Release> m_music;
  std::map<std::string, std::unique_ptr<Mix_Chunk, Release>>
      m_effects;  // decoded once, also the unreadable ones
};

Sound::Sound(const Files& files, const Clock& clock, bool device)
    : m_files(files), m_clock(clock), m_device(device ? Device::open() : nullptr) {}

// Device is complete only in this file, and m_device needs that to delete it.
Sound::~Sound() = default;

void Sound::record(std::string_view path) {
  // A long evening plays many thousands.
  constexpr std::size_t most = 1000;
  // Half goes at once, so the rest is shifted only once in 500 entries.
  if (m_played.size() == most) m_played.erase(m_played.begin(), m_played.begin() + most / 2);
  m_played.emplace_back(path);
  m_playedSince.emplace(path);
}

std::set<std::string> Sound::takePlayed() {
  return std::exchange(m_playedSince, {});
}

std::string Sound::find(std::string_view path) {
  std::string file = m_files.resolve(path);
  if (file.empty() && m_missing.emplace(path).second) {
    log("[Sound] %.*s: there is no such sound", static_cast<int>(path.size()), path.data());
  }
  return file;
}

// --- Music ---

void Sound::playMusic(std::string_view path, bool loop) {
  Tune tune{std::string(path), loop};
  if (m_paused) {
    m_waiting = std::move(tune);
    return;
  }
  record(path);
  // Whether one that is played only once still runs, nobody knows.
  if (loop && tune == m_running) return;
  // Set before the file is looked up, so a missing tune counts as running too, and the device gets
  // an empty path that silences the old one.
  m_running = std::move(tune);
  const std::string file = find(path);
  if (m_device) m_device->playMusic(file, loop);
}

void Sound::pauseMusic() {
  m_paused = true;
  if (m_device) Mix_PauseMusic();
}

void Sound::resumeMusic() {
  // Cleared first, or playMusic below would only put the tune back into m_waiting.
  m_paused = false;
  const Tune next = std::exchange(m_waiting, {});
  if (!next.path.empty() && next != m_running) {
    playMusic(next.path, next.loop);
  } else if (m_device) {
    Mix_ResumeMusic();
  }
}

void Sound::stopMusic() {
  m_paused = false;
  // The waiting tune goes too, so a later resumeMusic has none to start.
  m_running = m_waiting = {};
  if (m_device) Mix_HaltMusic();
}

// --- Effects ---

void Sound::playEffect(std::string_view path, bool loop) {
  record(path);
  constexpr double moment = 100;
  const double now = m_clock.sinceBoot();
  const auto [last, isFirst] = m_began.try_emplace(std::string(path), now);
  // The time counts from the last beginning, not the last request: asked for at 0, 60 and 120, an
  // effect begins at 0 and 120. The one at 60 is recorded all the same.
  if (!isFirst && now - last->second < moment) return;
  last->second = now;
  const std::string file = find(path);
  if (m_device) m_device->playEffect(file, loop);
}

int Sound::soundingEffects() const {
  return m_device ? Mix_Playing(-1) : 0;
}

}  // namespace engine
