#pragma once

#include <memory>
#include <string>

#include "engine/base/Callback.h"

namespace engine {

class Scheduler;

struct HttpResponse {
  bool ok = false;       // the server answered, with a status from 200 to 299
  int status = 0;        // 0 when no answer came
  std::string error;     // why it is not ok
  std::string body;
};

struct HttpRequest {
  std::string url;
  bool post = false;
  std::string body;
  Callback<const HttpResponse&> receiver;
};

// Sends requests on a thread of its own and answers on the main thread, between ticks. Each request is answered
// exactly once, whatever goes wrong, unless the client is reset first.
class Http {
 public:
  explicit Http(Scheduler& scheduler);
  ~Http();

  // Seconds, for requests sent from now on.
  void setTimeouts(int connect, int read);
  void send(HttpRequest request);
  // Drops every transfer; their answers never come.
  void reset();
  // Requests that still wait for their answer. A play script lets game time stand still meanwhile.
  int pending() const;

  // While the app is in the background answers wait for its return.
  void hold(bool on);
  // The frame loop's part: hands the answers that have come to their receivers.
  void deliver();

 private:
  struct Worker;
  std::unique_ptr<Worker> m_worker;
  int m_connectTimeout = 10;
  int m_readTimeout = 20;
};

}  // namespace engine
