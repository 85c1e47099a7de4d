#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Clock;
class Files;

// Music and effects by file path. A missing file is silent, and the log names it; without a sound device
// everything is silent.
class Sound {
 public:
  // `device`: also play, not only record what was asked for.
  Sound(const Files& files, const Clock& clock, bool device);
  ~Sound();

  // A new tune replaces the running one, also with silence when its file is missing. One that is asked for
  // while it runs goes on. While music is paused, the tune that is asked for last waits until it is resumed.
  void playMusic(std::string_view path, bool loop);
  void pauseMusic();
  void resumeMusic();
  void stopMusic();
  // One that began a moment ago is heard already, and isn't begun again: many at once would only be loud.
  void playEffect(std::string_view path, bool loop);

  // What is heard, for tests and play scripts; also without a device, and whether or not the files exist.
  // The tune of this moment; empty while none runs.
  std::string_view music() const { return m_paused ? std::string_view() : m_running.path; }
  // The last effects and tunes, in order.
  const std::vector<std::string>& played() const { return m_played; }
  // Each effect and tune since the last call, however long ago that was.
  std::set<std::string> takePlayed();
  // How many effects the device plays now.
  int soundingEffects() const;

 private:
  class Device;
  struct Tune {
    std::string path;
    bool loop = false;
    bool operator==(const Tune&) const = default;
  };

  void record(std::string_view path);
  // Its full path; empty for a missing one, which is logged once.
  std::string find(std::string_view path);

  const Files& m_files;
  const Clock& m_clock;
  std::unique_ptr<Device> m_device;
  Tune m_running;
  Tune m_waiting;  // for the end of the pause
  bool m_paused = false;
  std::map<std::string, double, std::less<>> m_began;  // effects, in milliseconds since boot
  std::set<std::string, std::less<>> m_missing;
  std::vector<std::string> m_played;
  std::set<std::string> m_playedSince;
};

}  // namespace engine
