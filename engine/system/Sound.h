#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Files;

// Music and effects by file path. A missing file is silent; without a sound device everything is.
class Sound {
 public:
  // `device`: also play, not only record what was asked for.
  Sound(const Files& files, bool device);
  ~Sound();

  // A new piece replaces the running one, also with silence when its file is missing.
  void playMusic(std::string_view path, bool loop);
  void pauseMusic();
  void resumeMusic();
  void stopMusic();
  void playEffect(std::string_view path, bool loop);

  // What was asked for last, for tests: music and effects in order, whether or not the files exist.
  const std::vector<std::string>& played() const { return m_played; }
  bool isMusicPaused() const { return m_paused; }

 private:
  class Device;
  void record(std::string_view path);

  const Files& m_files;
  std::unique_ptr<Device> m_device;
  std::vector<std::string> m_played;
  bool m_paused = false;
};

}  // namespace engine
