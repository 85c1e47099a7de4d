#pragma once

namespace engine {
class Host;
}

namespace app {

// Lets the frames of a host pass as fast as they can be stepped; the clock moves with them.
class FrameLoop {
 public:
  explicit FrameLoop(engine::Host& host) : m_host(host) {}
  virtual ~FrameLoop() = default;
  FrameLoop(const FrameLoop&) = delete;
  FrameLoop& operator=(const FrameLoop&) = delete;

  engine::Host& host() { return m_host; }

  virtual void step();
  // A moment of real time in which no game time passes; it ends early when an answer has come.
  virtual void rest();

 private:
  engine::Host& m_host;
};

}  // namespace app
