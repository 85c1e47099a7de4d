#include "network/QtHttpQueue.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/system/Http.h"
#include "engine/system/Log.h"
#include "network/Constants.h"
#include "network/QtHttpClient.h"

namespace {

constexpr int CONNECT_SECONDS = 10;

}  // namespace

QtHttpQueue* QtHttpQueue::getInstance() {
  if (!m_kelpmoor->httpQueue) m_kelpmoor->httpQueue = engine::make<QtHttpQueue>();
  return m_kelpmoor->httpQueue;
}

void QtHttpQueue::queueRequest(Request* request) {
  m_waiting.emplace_back(request);
  if (m_inFlight) {
    engine::log("yoskakelpmoor2: QtHttpQueue::queueRequest() waiting %zu.", m_waiting.size());
  } else {
    sendNext();
  }
}

bool QtHttpQueue::isAwaited() const {
  return (m_inFlight && m_inFlight->isAwaited()) ||
         std::ranges::any_of(m_waiting, [](const auto& request) { return request->isAwaited(); });
}

void QtHttpQueue::sendNext() {
  if (m_waiting.empty()) return;
  m_inFlight = m_waiting.front();
  m_waiting.pop_front();
  const std::string address =
      m_kelpmoor->constants->requestUrl + (m_kelpmoor->isKorean() ? "?lang=0" : "?lang=1");
  engine::Http& http = engine::host().http();
  http.setTimeouts(CONNECT_SECONDS, answerSeconds);
  engine::HttpRequest request;
  request.url = address;
  request.post = true;
  request.body = m_inFlight->m_document;
  request.receiver = engine::Callback<const engine::HttpResponse&>(this, &QtHttpQueue::onCompleted);
  http.send(std::move(request));
}

void QtHttpQueue::onCompleted(const engine::HttpResponse& response) {
  // The slot stays taken during the call: what the callback queues waits its turn behind what is there
  // already.
  if (const engine::Ref<Request> answered = m_inFlight) {
    if (response.ok) {
      answered->m_client->onHttpRequestCompleted(response.body, answered->m_callback);
    } else {
      answered->m_client->onHttpRequestFailed(answered->m_callback);
    }
    // A restart inside the callback has emptied the queue, and perhaps already sent something new.
    if (m_inFlight != answered) return;
    m_inFlight = nullptr;
  }
  sendNext();
}

void QtHttpQueue::Init() {
  clearQueue();
  m_inFlight = nullptr;
  m_kelpmoor->drawSpinner();
}

void QtHttpQueue::clearQueue() {
  m_waiting.clear();
}
