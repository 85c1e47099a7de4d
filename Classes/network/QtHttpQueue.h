#pragma once

#include <deque>

#include "network/Reports.h"
#include "network/Request.h"

namespace engine {
struct HttpRequest;
struct HttpResponse;
}  // namespace engine

// Sends the requests of all managers one at a time, in the order in which they were queued. A failed one is
// told once and the next goes out; only reports are sent again.
class QtHttpQueue : public engine::Object {
 public:
  static QtHttpQueue* getInstance();

  void queueRequest(Request* request);
  // Hands a document for the game server to the engine, past the queue.
  void transfer(engine::HttpRequest request) const;
  // Forgets everything but the reports, also the request in flight. For the restart, after the engine has
  // dropped its transfers.
  void Init();
  // Forgets what waits; the request in flight is still answered.
  void clearQueue();
  bool isIdle() const { return !m_inFlight; }
  // Calls once all that was asked has been answered, or has failed. When the server is silent, the player is
  // told so instead: whatever else it is asked would take as long again.
  void whenIdle(engine::Callback<float> callback);
  // The player has to wait for one of them.
  bool isAwaited() const;

  // What the restaurant tells since then isn't taken: the server still has the portions that were sold. The
  // next login puts both right.
  bool isReportRefused() const { return !m_refusal.empty(); }

  // How long the server may be silent before a request counts as failed.
  int answerSeconds = 20;

 private:
  void sendNext();
  void tellIdle(float);
  void tellSilence();
  void send(const Request& request);
  void onCompleted(const engine::HttpResponse& response);
  void tell(Request& request, const engine::HttpResponse& response);
  bool isLoginNext() const;
  // A report has no answer, and isn't among those that wait for their first turn.
  bool isReportLate() const;
  void settleReport(const Request& report, const std::string& answer);
  void refuseReport(float);

  std::deque<engine::Ref<Request>> m_waiting;
  engine::Ref<Request> m_inFlight;
  engine::Callback<float> m_idle;
  Reports m_reports;
  std::string m_refusal;  // the answer to the report that was refused; empty when none was
};
