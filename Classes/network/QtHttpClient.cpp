#include "network/QtHttpClient.h"

#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "network/Messages.h"
#include "network/QtHttpQueue.h"

const char* Message::text() const {
  return tr(korean, english);
}

void QtHttpClient::setHttpRequestCallback(engine::Callback<bool> callback) {
  m_callback = callback;
  const auto last = m_lastRequest.lock();
  if (last && last->frame == engine::host().frames()) last->callback = callback;
}

void QtHttpClient::sendRequest(std::string document) {
  m_result = RESULT_NO_ANSWER;
  m_errMsg = MSG_INTERNAL_FAILURE.text();
  // A callback that was set between two requests of one frame is the second one's.
  if (const auto last = m_lastRequest.lock()) last->callback = last->callbackBefore;
  m_lastRequest = QtHttpQueue::getInstance()->queueRequest(this, std::move(document), m_callback);
}

void QtHttpClient::onHttpRequestCompleted(const std::string& answer, const engine::Callback<bool>& callback) {
  pugi::xml_document document;
  const pugi::xml_parse_result parsed = document.load_buffer(answer.data(), answer.size());
  const pugi::xml_node root = document.child("wabri");
  const pugi::xml_node header = root.child("header");
  // Any well-formed page may come back on a foreign network; only our own document is an answer.
  if (!parsed || !header) {
    fail(MSG_PARSE_ERROR);
    callback(false);
    return;
  }
  m_result = header.child("result").text().as_int();
  const pugi::xml_node body = root.child("body");
  m_errMsg = body.child_value("errMsg");
  callback(readAnswer(header.child("opCode").text().as_int(), body));
}

void QtHttpClient::onHttpRequestFailed(const engine::Callback<bool>& callback) {
  fail(MSG_CONNECTION_ERROR, RESULT_NO_CONNECTION);
  callback(false);
}

bool QtHttpClient::readAnswer(int /*opCode*/, const pugi::xml_node& /*body*/) {
  return m_result == 0;
}

bool QtHttpClient::fail(const Message& message) {
  m_errMsg = message.text();
  return false;
}

bool QtHttpClient::fail(const Message& message, int result) {
  m_result = result;
  return fail(message);
}
