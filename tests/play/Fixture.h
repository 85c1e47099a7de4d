#pragma once

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <semaphore>
#include <sstream>
#include <string>
#include <thread>
#include <vector>

#include "Classes/AppDelegate.h"
#include "Kelpmoor.h"
#include "app/FrameLoop.h"
#include "app/Options.h"
#include "app/ScriptPlayer.h"
#include "app/Sight.h"
#include "engine/input/Button.h"
#include "engine/input/Input.h"
#include "engine/system/Http.h"
#include "engine/system/Log.h"
#include "network/QtHttpQueue.h"
#include "server/Server.h"
#include "tests/Folders.h"
#include "tests/engine/Fixture.h"
#include "tutorial/TutorialPointer.h"

// The whole game as the program starts it, against a game server of its own over HTTP. Both can end and start
// again on the same files.
class PlayTest : public testing::Test {
 protected:
  PlayTest() : device(app::readDevice(SOURCE_DIR + "/assets/device.txt")) {
    engine::setLogListener([](std::string_view line) { EXPECT_FALSE(line.starts_with("[Sound]")) << line; });
    // The scripts' pictures go with the test's folder.
    std::filesystem::current_path(folder.path);
    startServer();
  }
  ~PlayTest() override {
    endGame();
    stopServer();
    engine::setLogListener(nullptr);
    std::filesystem::current_path("/");
  }

  void startServer(const std::vector<std::string>& faults = {}) {
    server::ServerSettings settings;
    settings.port = m_port;
    settings.game.data = playersFile();
    settings.game.folder = serverFolder;
    settings.game.assets = SOURCE_DIR + "/assets";
    settings.game.defaultKey = device["defaultKey"];
    settings.game.storeKey = device["storeKey"];
    settings.game.firstPlayer = firstPlayer;
    settings.keepsGameTime = true;
    settings.log = [this](const std::string& line) {
      {
        const std::lock_guard lock(m_logging);
        m_serverLog += line + "\n";
      }
      if (std::atoi(line.c_str()) != m_heldOpcode) return;
      m_heldOpcode = 0;
      m_isAsked.release();
      m_mayAnswer.acquire();
    };
    m_server = std::make_unique<server::Server>(std::move(settings));
    m_port = m_server->port();
    for (const std::string& fault : faults) ASSERT_TRUE(m_server->addFault(fault)) << fault;
    m_thread = std::thread([this] { m_server->run(); });
  }
  void stopServer() {
    if (!m_server) return;
    m_server->stop();
    m_thread.join();
    m_server.reset();
  }
  void restartServer(const std::vector<std::string>& faults) {
    stopServer();
    startServer(faults);
  }

  void startGame(const std::string& language = "en") {
    endGame();
    device["lang"] = language;
    device["server"] = "http://127.0.0.1:" + std::to_string(m_port);
    engine::HostOptions options;
    options.frame = frameSize;
    options.assets = {BINARY_DIR + "/assets", SOURCE_DIR + "/assets"};
    options.profile = profile;
    options.device = device;
    options.desktop = atDesktop;
    options.canvas = isDrawn;
    host = std::make_unique<engine::Host>(options);
    host->clock().set(now);
    host->random().seed(1);
    m_frames = frameLoop();
    host->launch(std::make_unique<AppDelegate>());
    QtHttpQueue::getInstance()->answerSeconds = 600;  // a busy machine may take longer than players wait
  }
  void endGame() {
    m_frames.reset();
    host.reset();
  }
  // The game saves, and nothing happens after that.
  void leave() {
    tryToPlay("frames 1");
    host->enterBackground();
    host->http().hold(false);  // one request may wait for the answer of another
    for (int i = 0; i < 10 && host->http().pending() > 0; ++i) {
      host->http().waitForAnswer(std::chrono::minutes(1));
      host->http().deliver();
    }
  }

  // Fails the test at the first line that doesn't hold.
  void play(const std::string& script) {
    const std::optional<std::string> failure = tryToPlay(script);
    EXPECT_FALSE(failure) << *failure;
  }
  // That line, for a player who then does something else.
  std::optional<std::string> tryToPlay(const std::string& script) {
    return app::ScriptPlayer(*m_frames, m_printed).play(script);
  }
  // As soon as it can be done: tries it each second.
  void playWhenPossible(const std::string& script) {
    for (int second = 0; second < 100 && tryToPlay(script); ++second) play("frames 20");
  }
  void playFile(const std::string& name) { play(app::readNamedFile(SOURCE_DIR + "/tests/play/" + name)); }

  // Goes on until the game asks that, and does something before the answer comes.
  void beforeAnswer(int opcode, const std::function<void()>& act) {
    constexpr int most = 1000;  // frames
    m_heldOpcode = opcode;
    bool isAsked = false;
    for (int frame = 0; !isAsked && frame < most; ++frame) isAsked = stepUntilAsked();
    m_heldOpcode = 0;
    if (isAsked) act();
    if (isAsked) m_mayAnswer.release();
    EXPECT_TRUE(isAsked) << "the game never asks " << opcode;
  }
  // While no answer comes.
  void pressUnanswered(std::string_view button) {
    constexpr long finger = 7;
    const std::vector<engine::Button*> found = app::buttonsNamed(*host, button);
    ASSERT_FALSE(found.empty()) << "no " << button;
    const engine::Vec2 middle = *app::middleInSight(*found.front());
    host->input().fingerDown(finger, middle);
    m_frames->step();
    host->input().fingerUp(finger, middle);
    m_frames->step();
  }

  // Taps where the tutorial's hand points, or "Confirm" where there is none.
  void followHand() {
    if (m_kelpmoor->isSpinnerEnabled()) return play("frames 5");
    const TutorialPointer& hand = *m_kelpmoor->tutorialPointer();
    if (hand.parent() && hand.isRunning()) {
      const engine::Vec2 place = hand.toScreen({});
      play("tap " + std::to_string(place.x) + " " + std::to_string(place.y) + "\nframes 8");
    } else if (tryToPlay("press btnConfirm")) {
      play("frames 20");  // something may have to end first
    }
  }

  // The first login of a day shows it.
  void closeCalendar() { play("wait sprFrame 20\npress btnClose\nframes 5"); }

  // A line for each request.
  std::string serverLog() const {
    const std::lock_guard lock(m_logging);
    return m_serverLog;
  }
  std::string playersFile() const { return folder.path + "players.db"; }
  std::string state(const std::string& name) const { return host->application()->state()[name]; }

  virtual std::unique_ptr<app::FrameLoop> frameLoop() { return std::make_unique<app::FrameLoop>(*host); }

  double now = 1'800'000'000;  // at the next start of the game
  engine::Size frameSize{1080, 720};
  engine::TestFolder folder;
  std::string profile = folder.path;  // of who plays: several players have one each
  std::string serverFolder = serverFiles();
  int firstPlayer = 1;  // from the server's next start on; 0: their numbers are drawn
  std::map<std::string, std::string> device;
  bool isDrawn = false;    // each frame, as in a window
  bool atDesktop = false;  // as if a person played, for whom nobody answers in the phone's place
  std::unique_ptr<engine::Host> host;

 private:
  // A frame, and all answers to what it asks but the one that is held.
  bool stepUntilAsked() {
    engine::Http& http = host->http();
    http.hold(true);
    m_frames->step();
    http.hold(false);
    while (http.pending() > 0) {
      if (m_isAsked.try_acquire()) return true;
      m_frames->rest();
      http.deliver();
    }
    return false;
  }

  int m_port = 0;
  mutable std::mutex m_logging;
  std::string m_serverLog;
  std::atomic<int> m_heldOpcode = 0;  // whose next answer waits
  std::binary_semaphore m_isAsked{0}, m_mayAnswer{0};
  std::unique_ptr<server::Server> m_server;
  std::thread m_thread;
  std::unique_ptr<app::FrameLoop> m_frames;
  std::ostringstream m_printed;
};
