/*
 * Drives a host frame by frame. step and rest both look outside first, where the server is kept
 * running and a signal leads to leave; that ends the host, so no frame or pause follows.
 */
#include "app/FrameLoop.h"

#include <chrono>

#include "app/EndSignals.h"
#include "app/LocalServer.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "engine/system/Http.h"

namespace app {

namespace {

constexpr auto FAREWELL_TIME = std::chrono::seconds(5);
constexpr auto REST_TIME = std::chrono::milliseconds(20);

}  // namespace

void FrameLoop::step() {
  if (lookOutside()) frame();
}

void FrameLoop::rest() {
  if (lookOutside()) pause();
}

bool FrameLoop::lookOutside() {
  if (m_server) m_server->keepRunning();
  if (EndSignals::came()) leave();
  return !m_host.hasEnded();
}

void FrameLoop::frame() {
  m_host.clock().advance(engine::FRAME_SECONDS);
  m_host.step();
}

void FrameLoop::pause() {
  m_host.awaitMore(REST_TIME);
}

void FrameLoop::leave() {
  using Time = std::chrono::steady_clock;
  m_host.enterBackground();
  engine::Http& http = m_host.http();
  http.hold(false);  // the next request may wait for this one's answer
  // An answer that deliver hands over may bring a new request, so pending is asked anew each
  // round, until the five seconds are over.
  for (const auto end = Time::now() + FAREWELL_TIME; http.pending() > 0 && Time::now() < end;
       http.deliver()) {
    http.waitForAnswer(REST_TIME);
  }
  m_host.end();
}

}  // namespace app
