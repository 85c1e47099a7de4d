#pragma once

#include <span>
#include <string>

#include "engine/base/Callback.h"
#include "network/Request.h"
#include "network/XmlWriter.h"

namespace pugi {
class xml_document;
class xml_node;
}  // namespace pugi
class RequestFields;
namespace engine {
struct HttpResponse;
}

// Base of every manager that talks to the game server. Each of its operations that ask for something queues
// one request document and answers the Request, for `askServer`.
//
// Without that a request reports to the callback that was set last, right before it or right after it in the
// same frame, and keeps it until it is answered.
class QtHttpClient : public XmlWriter {
 public:
  template <class T, class Base>
  void setHttpRequestCallback(T* target, void (Base::*member)(bool)) {
    setHttpRequestCallback(engine::Callback<bool>(target, member));
  }
  void setHttpRequestCallback(engine::Callback<bool> callback);

  // The outcome of the last answer: 0 is success; a request that has no valid answer yet has
  // rules::SERVER_ERROR.
  int getResult() const { return m_result; }
  const std::string& getErrMsg() const { return m_errMsg; }
  void setErrMsg(std::string message);

  // The queue's side: the answer or the failure of the oldest request.
  void onHttpRequestCompleted(const std::string& answer, const engine::Callback<bool>& callback);
  virtual void onHttpRequestFailed(const engine::Callback<bool>& callback);

 protected:
  // Presets "no valid answer" and queues the document.
  Request* sendRequest(std::string document, Order order);
  // At once, past all that waits in the queue; the callback that was set last hears of it.
  void sendDirect(const std::string& document);
  // A request whose fields stand openly in the body (written at two tabs).
  Request* sendPlain(int opCode, const RequestFields& fields, int forKakao = 0, Order order = Order::ANY);
  // A request that changes the player's state: the fields travel as one block, signed with the session id, or
  // with the installation's default key while there is no session.
  Request* sendSigned(int opCode, const RequestFields& fields, int forKakao = 0);
  // With fields that stand openly before the block.
  Request* sendSigned(int opCode, const RequestFields& open, const RequestFields& fields);
  Request* sendSignedWithDefaultKey(int opCode, const RequestFields& fields, int forKakao = 0);

  // Reads the answer's own fields and tells the outcome. The base takes nothing but the result code. A reader
  // that finds the body broken sets the message with `fail`.
  virtual bool readAnswer(int opCode, const pugi::xml_node& body);
  // Reads a signed block of an answer. One that was altered or can't be read gives nothing but its message.
  bool openBlock(const pugi::xml_node& body, const char* name, const std::string& key,
                 pugi::xml_document& block);
  // Reads texts that carry one signature, in the order in which it joins them. Of an altered answer none is
  // taken.
  struct SignedText {
    const char* name;
    std::string* text;
  };
  bool openTexts(const pugi::xml_node& body, const char* signature, std::span<const SignedText> texts);
  // Always false: for `return fail(MSG_INTEGRITY_ERROR, -1);`
  bool fail(const struct Message& message);
  bool fail(const struct Message& message, int result);

  int m_result = 0;
  std::string m_errMsg;

 private:
  void onDirectCompleted(const engine::HttpResponse& response);
  Request* requestOfThisFrame() const;
  Request* sendBlock(int opCode, const RequestFields& fields, int forKakao, const std::string& key,
                     Order order);
  Request* sendBlock(int opCode, const RequestFields& open, const RequestFields& fields, int forKakao,
                     const std::string& key, Order order);

  engine::Callback<bool> m_callback;
  // The request queued last, for a callback that is set right after it.
  engine::Weak<Request> m_lastRequest;
};
