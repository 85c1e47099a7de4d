#pragma once

#include <deque>

#include "network/Request.h"

namespace engine {
struct HttpResponse;
}

// Sends the requests of all managers one at a time, in the order in which they were queued. A failed one is
// reported once and the next goes out; nothing is sent twice.
class QtHttpQueue : public engine::Object {
 public:
  static QtHttpQueue* getInstance();

  void queueRequest(Request* request);
  // Forgets everything, also the request in flight. For the restart, after the engine has dropped its
  // transfers.
  void Init();
  // Forgets what waits; the request in flight is still answered.
  void clearQueue();
  bool isIdle() const { return !m_inFlight; }
  // The player has to wait for one of them.
  bool isAwaited() const;

  // How long the server may be silent before a request counts as failed.
  int answerSeconds = 20;

 private:
  void sendNext();
  void onCompleted(const engine::HttpResponse& response);

  std::deque<engine::Ref<Request>> m_waiting;
  engine::Ref<Request> m_inFlight;
};
