#pragma once

namespace engine {
class Host;
}

namespace app {

class LocalServer;

// Lets the frames of a host pass as fast as they can be stepped; the clock moves with them. Whatever ends the
// program from outside ends the game here, after it has saved.
class FrameLoop {
 public:
  explicit FrameLoop(engine::Host& host) : m_host(host) {}
  virtual ~FrameLoop() = default;
  FrameLoop(const FrameLoop&) = delete;
  FrameLoop& operator=(const FrameLoop&) = delete;

  engine::Host& host() const { return m_host; }
  // Is started again when it ends before the game.
  void setServer(LocalServer* server) { m_server = server; }

  void step();
  // A moment of real time in which no game time passes; it ends early when an answer has come.
  void rest();

 protected:
  virtual void frame();
  virtual void pause();
  // The game saves when it goes to the background. On a phone its requests go out while it is away; here it
  // won't come back, so the program stays for them.
  virtual void leave();

 private:
  // Whether the game goes on.
  bool lookOutside();

  engine::Host& m_host;
  LocalServer* m_server = nullptr;
};

}  // namespace app
