#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Callback.h"

namespace engine {

struct HttpResponse {
  bool ok = false;      // the server answered, with a status from 200 to 299
  int status = 0;       // 0 when no whole answer came
  bool isLate = false;  // no answer came in time: the server may be there, but is silent
  std::string error;    // why it is not ok
  std::string body;     // never a part of one
};

// How much of an answer has come, for a screen that shows it meanwhile.
struct HttpProgress {
  std::atomic<std::int64_t> received = 0;
  std::atomic<std::int64_t> total = 0;  // 0 as long as the server hasn't told
};

struct HttpRequest {
  std::string url;  // http or https
  bool post = false;
  std::string body;
  Callback<const HttpResponse&> receiver;
  Ref<Object> keeps = {};  // lives at least until the answer, for a receiver that nobody else holds
  std::shared_ptr<HttpProgress> progress = {};
  double date = 0;  // when it was asked, in seconds since 1970; 0: just now
  // A form as a page with an upload sends it, in place of the body.
  struct FormValue {
    std::string name, value;
  };
  std::vector<FormValue> form = {};
};

// Sends requests on a thread of its own and answers on the main thread, between ticks. Each request is
// answered exactly once, whatever goes wrong, unless the client is reset first. Nothing is ever sent twice.
class Http {
 public:
  Http();
  ~Http();

  // Seconds until there is a connection, and seconds without a byte after that; for requests sent from now
  // on.
  void setTimeouts(int connect, int read);
  void send(HttpRequest request);
  // Drops every transfer; their answers never come.
  void reset();
  // Requests that still wait for their answer. A play script lets game time stand still meanwhile.
  int pending() const { return static_cast<int>(m_waiting.size()); }
  // Sleeps until `deliver` has something to do, at most this long; for whoever steps without a frame rate.
  // Answers whether it has.
  bool waitForAnswer(std::chrono::milliseconds atMost);

  // While the app is in the background answers wait for its return.
  void hold(bool on) { m_held = on; }
  bool isHeld() const { return m_held; }
  // The frame loop's part: hands the answers that have come to their receivers.
  void deliver();

 private:
  class Worker;
  struct Answer {
    unsigned id = 0;
    HttpResponse response;
  };
  struct Waiting {
    std::string address;  // without its query, for the log
    Callback<const HttpResponse&> receiver;
    Ref<Object> keeps;
  };

  // Receivers stay on the main thread: the worker knows a request only by its number.
  std::map<unsigned, Waiting> m_waiting;
  std::deque<Answer> m_arrived;
  std::unique_ptr<Worker> m_worker;  // from the first request on
  unsigned m_lastId = 0;
  int m_connectTimeout = 10;
  int m_readTimeout = 20;
  bool m_held = false;
};

}  // namespace engine
