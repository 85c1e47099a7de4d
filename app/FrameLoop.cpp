#include "app/FrameLoop.h"

#include <chrono>
#include <thread>

#include "engine/Host.h"
#include "engine/system/Clock.h"

namespace app {

void FrameLoop::step() {
  m_host.clock().advance(engine::FRAME_SECONDS);
  m_host.step();
}

void FrameLoop::rest() {
  std::this_thread::sleep_for(std::chrono::milliseconds(2));
}

}  // namespace app
