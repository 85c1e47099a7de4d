#include "network/Request.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "engine/Host.h"
#include "network/QtHttpClient.h"
#include "rules/Results.h"

Request::Request(QtHttpClient* asked, std::string text, Order order, engine::Callback<bool> callback,
                 double time)
    : m_client(asked),
      m_document(std::move(text)),
      m_order(order),
      m_callback(callback),
      m_callbackBefore(callback),
      m_frame(engine::host().frames()),
      m_time(time) {}

void Request::expect(engine::Object* receiver, engine::Callback<> granted,
                     engine::Callback<const Request&> answered, Wait wait) {
  // The root outlives its requests, which it holds itself.
  m_receiver = receiver == m_kelpmoor ? nullptr : receiver;
  m_granted = granted;
  m_answered = answered;
  m_wait = wait;
  m_callback = m_callbackBefore = {this, &Request::hear};
  m_kelpmoor->drawSpinner();
}

void Request::hear(bool isGranted) {
  m_isAnswered = true;
  m_isGranted = isGranted;
  m_result = m_client->getResult();
  m_message = m_client->getErrMsg();
  const engine::Ref<engine::Object> receiver = std::exchange(m_receiver, nullptr);
  if (m_answered) {
    m_answered(*this);
  } else if (isGranted) {
    m_granted();
  } else if (m_wait != Wait::UNNOTICED || rules::endsTheGame(m_result)) {
    tellFailure();
  }
  // The receiver may have asked for more.
  m_kelpmoor->drawSpinner();
}

// An answer that was granted and can't be read isn't a refusal.
bool Request::isRefused() const {
  return !m_isGranted && !m_isLost && !rules::endsTheGame(m_result) && m_result != rules::SERVER_ERROR &&
         m_result != rules::SUCCESS;
}

void Request::tellRefusal() const {
  isRefused() ? m_kelpmoor->tellRefusal(m_message, m_result) : tellFailure();
}

// The server has changed nothing. Neither has the game, where the answer decides. What the player is short of
// only the next login can tell.
bool Request::canGoOn() const {
  if (m_wait == Wait::ASKING) return isRefused();
  const bool isAsked = m_wait == Wait::SPINNER && !m_isNeeded && (m_granted || m_answered);
  return isAsked && isRefused() && m_result != rules::NOT_ENOUGH && m_kelpmoor->checkMyShop();
}

void Request::tellFailure() const {
  if (canGoOn()) return m_kelpmoor->tellRefusal(m_message, m_result);
  if (m_wait == Wait::ASKING && !rules::endsTheGame(m_result)) return tell(m_message);
  m_kelpmoor->showError(m_kelpmoor->front(), POPUP_CONFIRM, m_message, m_result);
}
