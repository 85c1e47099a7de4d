#include "app/FrameLoop.h"

#include <chrono>

#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "engine/system/Http.h"

namespace app {

void FrameLoop::step() {
  m_host.clock().advance(engine::FRAME_SECONDS);
  m_host.step();
}

void FrameLoop::rest() {
  m_host.http().waitForAnswer(std::chrono::milliseconds(20));
}

}  // namespace app
