/*
 * Turns an operation's fields into one request document, hands it to the queue and takes the
 * answer apart. The signed senders pack the fields into a Base64 block and go through sendPlain,
 * which adds the header; sendRequest then binds the current callback to the new request. For an
 * answer, onHttpRequestCompleted stores result and message, lets readAnswer read the body and
 * passes its verdict to the callback. Since m_result and m_errMsg are shared by all requests of
 * one manager, they have to be read inside that callback, before the next request presets them
 * again.
 */
#include "network/QtHttpClient.h"

#include <pugixml.hpp>
#include <utility>
#include <vector>

#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "cipher/Signature.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "engine/system/Http.h"
#include "network/Messages.h"
#include "network/QtHttpQueue.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "rules/Results.h"
#include "user/UserManager.h"

const char* Message::text() const {
  return tr(korean, english);
}

void QtHttpClient::setErrMsg(std::string message) {
  m_errMsg = std::move(message);
}

void QtHttpClient::setHttpRequestCallback(engine::Callback<bool> callback) {
  m_callback = callback;
  // With A set, request 1 sent, B set and request 2 sent, request 1 gets B here and keeps A as
  // m_callbackBefore. Sending request 2 shows that B was meant for that one, and sendRequest gives
  // A back to request 1.
  if (Request* last = requestOfThisFrame())
    last->m_callbackBefore = std::exchange(last->m_callback, callback);
}

Request* QtHttpClient::requestOfThisFrame() const {
  Request* last = m_lastRequest;
  return last && last->m_frame == engine::host().frames() ? last : nullptr;
}

Request* QtHttpClient::sendRequest(std::string document, Order order) {
  m_result = rules::SERVER_ERROR;
  m_errMsg = MSG_INTERNAL_FAILURE.text();
  // The last callback that was set between two requests of one frame is the second one's.
  if (Request* last = requestOfThisFrame()) last->m_callback = last->m_callbackBefore;
  // This time stays with the request and becomes the date of its transfer, even when it has waited
  // in the queue or is a report that is sent again.
  const double lastFrame = engine::host().clock().now() - engine::host().stillFor();
  auto* request = engine::make<Request>(this, std::move(document), order, m_callback, lastFrame);
  m_lastRequest = request;
  QtHttpQueue::getInstance()->queueRequest(request);
  return request;
}

void QtHttpClient::sendDirect(const std::string& document) {
  engine::HttpRequest request;
  request.body = document;
  request.receiver = {this, &QtHttpClient::onDirectCompleted};
  request.keeps = this;
  QtHttpQueue::getInstance()->transfer(std::move(request));
}

void QtHttpClient::onDirectCompleted(const engine::HttpResponse& response) {
  if (response.ok) {
    // A direct request stores no callback of its own, so the one that is set when the answer
    // arrives is told.
    onHttpRequestCompleted(response.body, m_callback);
  } else {
    onHttpRequestFailed(m_callback);
  }
}

Request* QtHttpClient::sendPlain(int opCode, const RequestFields& fields, int forKakao, Order order) {
  return sendRequest(getRequestHeader(opCode, forKakao) + writeEleName("body", 1, 0) + fields.text() +
                         writeEleName("body", 1, 1) + writeEleName("wabri", 0, 1),
                     order);
}

Request* QtHttpClient::sendSigned(int opCode, const RequestFields& fields, int forKakao) {
  return sendBlock(opCode, fields, forKakao, player().sessionId,
                   fields.isReport() ? Order::REPORT : Order::AFTER_REPORTS);
}

Request* QtHttpClient::sendSigned(int opCode, const RequestFields& open, const RequestFields& fields) {
  return sendBlock(opCode, open, fields, 0, player().sessionId,
                   fields.isReport() ? Order::REPORT : Order::AFTER_REPORTS);
}

Request* QtHttpClient::sendSignedWithDefaultKey(int opCode, const RequestFields& fields, int forKakao) {
  // Order::ANY lets it go out while an earlier report still has no answer; the other signed
  // requests would have that report sent first.
  return sendBlock(opCode, fields, forKakao, m_kelpmoor->qtUtil->defaultKey(), Order::ANY);
}

Request* QtHttpClient::sendBlock(int opCode, const RequestFields& fields, int forKakao,
                                 const std::string& key, Order order) {
  return sendBlock(opCode, RequestFields(2), fields, forKakao, key, order);
}

Request* QtHttpClient::sendBlock(int opCode, const RequestFields& open, const RequestFields& fields,
                                 int forKakao, const std::string& key, Order order) {
  // The element stands one tab left of its fields: fields at three tabs put it at two.
  const int tabs = fields.tabs() - 1;
  // The signature covers this Base64 text and not the XML inside it, so the string that is signed
  // must be the very one that is sent. openBlock checks answers in the same way.
  const std::string block = cipher::base64_encode(writeEleName("userInfo", tabs, 0) + fields.text() +
                                                  writeEleName("userInfo", tabs, 1));
  Request* request = sendPlain(opCode,
                               RequestFields(2)
                                   .elements(open.text())
                                   .add("userInfo", block)
                                   .add("encCrc", cipher::getEncCrc(block, key)),
                               forKakao, order);
  // The request is queued by now and may already be on its way. That does no harm, as the mark
  // isn't part of the document: it only keeps the game from going on after a refusal.
  request->m_isNeeded = fields.isNeeded();
  return request;
}

void QtHttpClient::onHttpRequestCompleted(const std::string& answer, const engine::Callback<bool>& callback) {
  pugi::xml_document document;
  const pugi::xml_node header = xml::readHeader(document, answer);
  if (!header) {
    callback(fail(MSG_PARSE_ERROR, rules::SERVER_ERROR));
    return;
  }
  // Result and message have to be set before readAnswer, which tests the result and may replace
  // both through `fail`.
  m_result = header.child("result").text().as_int();
  const pugi::xml_node body = header.parent().child("body");
  m_errMsg = xml::textOf(body, "errMsg");
  callback(readAnswer(header.child("opCode").text().as_int(), body));
}

void QtHttpClient::onHttpRequestFailed(const engine::Callback<bool>& callback) {
  callback(fail(MSG_CONNECTION_ERROR, rules::NO_CONNECTION));
}

bool QtHttpClient::readAnswer(int /*opCode*/, const pugi::xml_node& /*body*/) {
  return m_result == 0;
}

bool QtHttpClient::openBlock(const pugi::xml_node& body, const char* name, const std::string& key,
                             pugi::xml_document& block) {
  const std::string text = xml::textOf(body, name);
  // `block` is filled before the signature is checked, so a caller may use it only when this
  // method returns true.
  if (!block.load_string(cipher::base64_decode(text).c_str())) return fail(MSG_PARSE_ERROR);
  if (!cipher::checkEncCrc(xml::textOf(body, "encCrc"), cipher::getCrc32(text), key)) {
    return fail(MSG_INTEGRITY_ERROR, -1);
  }
  return true;
}

bool QtHttpClient::openTexts(const pugi::xml_node& body, const char* signature,
                             std::span<const SignedText> texts) {
  std::vector<std::string> read;
  std::string joined;
  // The texts are joined with nothing between them, so "12" and "5" are checked as "125", and the
  // order of `texts` matters. They are collected in `read` first because no target may change
  // before the check.
  for (const SignedText& one : texts) joined += read.emplace_back(xml::textOf(body, one.name));
  if (!cipher::checkEncCrc(xml::textOf(body, signature), cipher::getCrc32(joined), player().sessionId)) {
    return fail(MSG_INTEGRITY_ERROR, -1);
  }
  for (std::size_t i = 0; i < read.size(); ++i) *texts[i].text = std::move(read[i]);
  return true;
}

// Leaves m_result alone: a granted request whose block can't be parsed keeps 0, and so doesn't
// count as refused.
bool QtHttpClient::fail(const Message& message) {
  m_errMsg = message.text();
  return false;
}

bool QtHttpClient::fail(const Message& message, int result) {
  m_result = result;
  return fail(message);
}
