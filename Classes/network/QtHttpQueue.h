#pragma once

#include <deque>
#include <memory>
#include <string>

#include "engine/base/Callback.h"
#include "network/QtHttpClient.h"

namespace engine {
struct HttpResponse;
}

struct QueuedRequest {
  engine::Ref<QtHttpClient> client;
  std::string document;
  engine::Callback<bool> callback;
  engine::Callback<bool> callbackBefore;  // which a later one replaced in the same frame
  unsigned long frame = 0;
};

// Sends the requests of all managers one at a time, in the order in which they were queued. A failed one is
// reported once and the next goes out; nothing is sent twice.
class QtHttpQueue : public engine::Object {
 public:
  static QtHttpQueue* getInstance();

  std::shared_ptr<QueuedRequest> queueRequest(QtHttpClient* client, std::string document,
                                              engine::Callback<bool> callback);
  // Forgets everything, also the request in flight. For the restart, after the engine has dropped its
  // transfers.
  void Init();
  // Forgets what waits; the request in flight is still answered.
  void clearQueue();
  bool isIdle() const { return !m_inFlight; }

  // How long the server may be silent before a request counts as failed.
  int answerSeconds = 20;

 private:
  void sendNext();
  void onCompleted(const engine::HttpResponse& response);

  std::deque<std::shared_ptr<QueuedRequest>> m_waiting;
  std::shared_ptr<QueuedRequest> m_inFlight;
};
