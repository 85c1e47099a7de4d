#pragma once

#include <chrono>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/node/Scene.h"

namespace engine {

class Canvas;
class Clock;
class Desktop;
class Files;
class Fonts;
class Http;
class Input;
class Java;
class Layouts;
class NativeViews;
class Photos;
class Pictures;
class Random;
class Scheduler;
class Settings;
class Sound;
class Workers;

// What layouts are drawn for. One side is kept, the other grows with the screen.
inline constexpr Size DESIGN{1080, 720};

// How long a frame lasts in engine time. Everything that counts frames rests on it.
inline constexpr float FRAME_SECONDS = 0.05F;

struct SurfaceAttributes {
  int red = 8, green = 8, blue = 8, alpha = 8, depth = 24, stencil = 8, samples = 0;
};

// The game, as the host sees it.
class Application {
 public:
  virtual ~Application() = default;
  virtual SurfaceAttributes surfaceAttributes() const { return {}; }
  virtual bool launched() = 0;
  virtual void enterBackground() {}
  virtual void enterForeground() {}
  // The visible area has another size: another scene runs, or the running one is laid out anew.
  virtual void visibleSizeChanged() {}
  // Values of the player's record by their names (gold, level, …), for play scripts and tests.
  virtual std::map<std::string, std::string> state() const { return {}; }
};

struct HostOptions {
  Size frame{1080, 720};                        // pixels
  std::vector<std::string> assets{};            // folders, the first that has a file wins
  std::string profile{};                        // folder for settings and downloads
  std::map<std::string, std::string> device{};  // answers of the phone and settings of this installation
  bool sound = false;                           // a sound device, not only the record of what was played
  bool desktop = false;  // a person's browser and clipboard, not only the record of their use
  bool canvas = false;   // draw each frame; without it the same draw walk only runs the draw steps
};

// The machine under the game: everything that exists once. It runs one frame when it is told to, so a window,
// a play script and a test differ only in who calls `step`.
class Host {
 public:
  explicit Host(HostOptions options);
  ~Host();
  Host(const Host&) = delete;
  Host& operator=(const Host&) = delete;

  // Scenes. The replaced one ends, with its listeners, callbacks and timelines, once the current call has
  // returned.
  void runScene(Scene* scene);
  // Puts a scene over the running one, which stands still until it is on top again.
  void pushScene(Scene* scene);
  void popScene();
  Scene* runningScene() const;

  // The frame, in pixels. When it gets another shape, the running scene keeps its layout and is shown whole,
  // scaled between black bars, until it calls `fillFrame`; each new scene fills the frame. One that is taller
  // than wide only has a square that can be filled.
  Size frameSize() const { return m_options.frame; }
  void setFrameSize(Size frame);
  // The running scene doesn't fill the frame, whose size has rested for a moment.
  bool canFillFrame() const;
  void fillFrame();
  // The visible area of the running scene, in design units.
  Size visibleSize() const { return m_visible; }
  // Design units (y upward) to pixels (y downward).
  Affine toPixels() const;
  Rect toPixels(const Rect& area) const;
  Vec2 fromPixels(Vec2 pixels) const;

  // Life. `launch` gives the game's delegate its start; the host owns it.
  bool launch(std::unique_ptr<Application> application);
  Application* application() const;
  void enterBackground();
  void enterForeground();
  bool isInBackground() const { return m_background; }
  // Ends the game at once: nothing that this frame still had to run or call back happens. Whoever steps the
  // host looks at `hasEnded`; nothing is stepped afterwards.
  void end();
  bool hasEnded() const { return m_ended; }

  // One frame: touches and keys, answers and functions from threads, due callbacks, steps, timelines and
  // other movement, the draw walk, the pool.
  //
  // A closed laptop and a stopped program don't say that they leave: after a minute without a frame the game
  // hears that it was in the background.
  void step();
  unsigned long frames() const { return m_frames; }
  // Seconds since the last frame began, or since the app came back; the machine's sleep counts too.
  double stillFor() const;
  // The last frame's picture; none without `HostOptions::canvas`.
  const Canvas* canvas() const;
  // Draws the running scene as it is now, whatever the options say.
  std::unique_ptr<Canvas> picture();

  // What comes from outside, the server's answers and photos, reaches the game as a frame begins. Whoever
  // steps without a frame rate can wait for all of it, and take it between two frames.
  bool isAwaitingMore() const;
  // Sleeps until `deliver` has something to do, at most this long.
  void awaitMore(std::chrono::milliseconds atMost);
  void deliver();

  Clock& clock();
  Random& random();
  Scheduler& scheduler();
  Files& files();
  Settings& settings();
  Pictures& pictures();
  Fonts& fonts();
  Layouts& layouts();
  Sound& sound();
  Http& http();
  Photos& photos();
  Java& java();
  Desktop& desktop();
  Input& input();
  NativeViews& nativeViews();

  // A value of the device file; `missing` when it isn't there.
  std::string device(std::string_view name, std::string_view missing = "") const;

 private:
  void setVisibleSize(Size size);
  void followRunningScene();
  void show();
  std::unique_ptr<Canvas> emptyCanvas() const;
  void draw(Canvas& canvas);

  struct Parts;

  HostOptions m_options;
  Size m_visible;
  std::unique_ptr<Parts> m_parts;
  std::vector<Ref<Scene>> m_scenes;  // the last one runs
  unsigned long m_frames = 0;
  unsigned long m_resized = 0;  // the frame in which the size changed last
  double m_lastFrame = 0;       // since boot, milliseconds
  bool m_background = false;
  bool m_ended = false;
};

// The one host that exists.
Host& host();

}  // namespace engine
