#include "network/QtHttpQueue.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/system/Http.h"
#include "engine/system/Log.h"
#include "engine/system/Scheduler.h"
#include "network/Constants.h"
#include "network/Messages.h"
#include "network/QtHttpClient.h"
#include "network/XmlReader.h"
#include "rules/Results.h"

namespace {

constexpr int CONNECT_SECONDS = 10;

// So says a server that can't read the request. Any other status or page may come from a proxy or a guest
// network, and the same request is answered later.
bool isUnreadable(int status) {
  constexpr int badRequest = 400, tooLarge = 413;
  return status == badRequest || status == tooLarge;
}

bool isAnswer(const engine::HttpResponse& response) {
  pugi::xml_document document;
  return response.ok && xml::readHeader(document, response.body);
}

}  // namespace

QtHttpQueue* QtHttpQueue::getInstance() {
  if (!m_kelpmoor->httpQueue) m_kelpmoor->httpQueue = engine::make<QtHttpQueue>();
  return m_kelpmoor->httpQueue;
}

void QtHttpQueue::queueRequest(Request* request) {
  if (request->m_order == Order::REPORT && !isReportRefused()) m_reports.keep(*request);
  if (request->m_order == Order::LOGIN) m_reports = Reports();  // those of the account that signs in now
  m_waiting.emplace_back(request);
  if (m_inFlight) {
    engine::trace("yoskakelpmoor2: QtHttpQueue::queueRequest() waiting %zu.", m_waiting.size());
  } else {
    sendNext();
  }
}

bool QtHttpQueue::isAwaited() const {
  return (m_inFlight && m_inFlight->isAwaited()) ||
         std::ranges::any_of(m_waiting, [](const auto& request) { return request->isAwaited(); });
}

void QtHttpQueue::whenIdle(engine::Callback<float> callback) {
  m_idle = callback;
  if (isIdle()) tellIdle(0);
}

void QtHttpQueue::tellIdle(float) {
  // The last answer may have led to one more question.
  if (isIdle()) std::exchange(m_idle, {})(0);
}

void QtHttpQueue::tellSilence() {
  m_idle = {};
  m_kelpmoor->showSpinner(nullptr, false);
  m_kelpmoor->showError(m_kelpmoor->front(), POPUP_CONFIRM, MSG_CONNECTION_ERROR.text(),
                        rules::NO_CONNECTION);
}

void QtHttpQueue::sendNext() {
  if (m_waiting.empty()) {
    if (m_idle) engine::host().scheduler().after(0, engine::Callback<float>(this, &QtHttpQueue::tellIdle));
    return;
  }
  const Order order = m_waiting.front()->m_order;
  if (order != Order::ANY && isReportLate()) {
    m_inFlight = m_reports.first();
    return send(*m_inFlight);
  }
  m_inFlight = m_waiting.front();
  m_waiting.pop_front();
  if (order == Order::LOGIN) m_refusal.clear();
  if (order == Order::REPORT && isReportRefused()) {
    engine::host().scheduler().after(0, engine::Callback<float>(this, &QtHttpQueue::refuseReport));
  } else {
    send(*m_inFlight);
  }
}

void QtHttpQueue::send(const Request& sent) {
  engine::HttpRequest request;
  request.body = sent.m_document;
  request.date = sent.m_time;
  request.receiver = {this, &QtHttpQueue::onCompleted};
  transfer(std::move(request));
}

void QtHttpQueue::transfer(engine::HttpRequest request) const {
  request.url = m_kelpmoor->constants->requestUrl + (m_kelpmoor->isKorean() ? "?lang=0" : "?lang=1");
  request.post = true;
  engine::Http& http = engine::host().http();
  http.setTimeouts(CONNECT_SECONDS, answerSeconds);
  http.send(std::move(request));
}

void QtHttpQueue::onCompleted(const engine::HttpResponse& response) {
  // The slot stays taken during the call: what the callback queues waits its turn behind what is there
  // already.
  if (const engine::Ref<Request> answered = m_inFlight) {
    if (answered->m_order == Order::REPORT && response.ok) settleReport(*answered, response.body);
    if (answered->m_client) {
      tell(*answered, response);
    } else if (m_reports.isFirst(*answered) && isLoginNext() && isUnreadable(response.status)) {
      // The server is there and can't read it, nor will it the next time. The game starts all the same.
      m_reports.dropAll();
    } else if (m_reports.isFirst(*answered) && !m_waiting.empty()) {
      // Still no answer: what builds on it has to wait, and can't.
      const engine::Ref<Request> next = m_waiting.front();
      m_waiting.pop_front();
      tell(*next, {});
    }
    // A restart inside the callback has emptied the queue, and perhaps already sent something new.
    if (m_inFlight != answered) return;
    m_inFlight = nullptr;
  }
  if (response.isLate && m_idle) tellSilence();
  sendNext();
}

void QtHttpQueue::tell(Request& request, const engine::HttpResponse& response) {
  request.m_isLost = !isAnswer(response);
  if (response.ok) {
    request.m_client->onHttpRequestCompleted(response.body, request.m_callback);
  } else {
    request.m_client->onHttpRequestFailed(request.m_callback);
  }
}

// --- Reports ---

bool QtHttpQueue::isLoginNext() const {
  return !m_waiting.empty() && m_waiting.front()->m_order == Order::LOGIN;
}

bool QtHttpQueue::isReportLate() const {
  return !m_reports.isEmpty() &&
         std::ranges::none_of(m_waiting, [this](const auto& request) { return m_reports.isFirst(*request); });
}

void QtHttpQueue::settleReport(const Request& report, const std::string& answer) {
  pugi::xml_document document;
  const pugi::xml_node header = xml::readHeader(document, answer);
  if (!header || !m_reports.isFirst(report)) return;
  const int result = header.child("result").text().as_int();
  if (result == 0 || result == rules::REPEATED) return m_reports.dropFirst();
  m_refusal = answer;
  // What builds on it has to wait, but for the login: the game has to start.
  if (result == rules::SERVER_ERROR && !isLoginNext()) return;
  if (result == rules::UNKNOWN_ACCOUNT || result == rules::SERVER_ERROR) {
    m_reports.setAside();
  } else {
    m_reports.dropAll();
  }
}

// It builds on the one that was refused: its portions are sold, but their gold was in that one.
void QtHttpQueue::refuseReport(float) {
  engine::HttpResponse response;
  response.ok = true;
  response.body = m_refusal;
  onCompleted(response);
}

// --- The restart ---

void QtHttpQueue::Init() {
  m_idle = {};
  clearQueue();
  m_inFlight = nullptr;
  m_kelpmoor->drawSpinner();
}

void QtHttpQueue::clearQueue() {
  m_waiting.clear();
}
