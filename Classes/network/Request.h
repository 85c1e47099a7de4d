#pragma once

#include <string>

#include "engine/base/Callback.h"

class QtHttpClient;

// How the player lives with a request that is on its way.
enum class Wait {
  SPINNER,    // nothing can be touched until the answer is there; a failure is told
  ASKING,     // the same, for what may be asked again: whatever failed, the player stays where they are
  GOING_ON,   // the game goes on; a failure is told
  UNNOTICED,  // the game goes on; a failure is told only when it ends the session
};

// How a request stands to the restaurant's reports, see Reports.h.
enum class Order {
  ANY,            // it doesn't matter to it
  AFTER_REPORTS,  // it builds on them: they are answered first
  REPORT,         // it is one
  LOGIN,          // as after reports, and begins anew
};

// A question to the game server, and what came of it. A manager's operation makes one and queues it:
//
//   askServer(server.upgradeCookingSlot(oven, floor), this, &CookingQueue::onCookingSlotUpgradeCompleted);
//
// Whoever calls the operation alone doesn't care for the answer.
class Request : public engine::Object {
 public:
  // `time` is that of the frame that it tells of, on the device's clock.
  Request(QtHttpClient* asked, std::string text, Order order, engine::Callback<bool> callback, double time);

  // After the answer. A request that failed on the way wasn't granted either.
  bool isGranted() const { return m_isGranted; }
  // The server has said no, and the player goes on. A lost answer may have been a yes.
  bool isRefused() const;
  int result() const { return m_result; }
  // No answer came: the server may have granted it all the same.
  bool isLost() const { return m_isLost; }
  // What the player is told about a refusal.
  const std::string& message() const { return m_message; }
  // As for any request that nobody explains. The player goes on if game and server still agree after a
  // refusal; otherwise the game ends or starts again.
  void tellFailure() const;
  // After any refusal the player goes on, though nobody waits for this one or no restaurant is open yet: the
  // receiver has taken back what it told. Not if the answer is lost, which may have been a yes.
  void tellRefusal() const;

  const std::string& document() const { return m_document; }
  double time() const { return m_time; }

  // For askServer: one of the two hears of the answer.
  void expect(engine::Object* receiver, engine::Callback<> granted, engine::Callback<const Request&> answered,
              Wait wait);

 private:
  friend class QtHttpClient;
  friend class QtHttpQueue;
  void hear(bool isGranted);
  bool canGoOn() const;
  bool isAwaited() const { return (m_wait == Wait::SPINNER || m_wait == Wait::ASKING) && !m_isAnswered; }

  const engine::Ref<QtHttpClient> m_client;
  const std::string m_document;
  const Order m_order;
  engine::Callback<bool> m_callback;
  engine::Callback<bool> m_callbackBefore;  // which a later one replaced in the same frame
  const unsigned long m_frame;
  const double m_time;

  engine::Ref<engine::Object> m_receiver;
  engine::Callback<> m_granted;
  engine::Callback<const Request&> m_answered;
  Wait m_wait = Wait::UNNOTICED;

  bool m_isNeeded = false;  // see RequestFields
  bool m_isAnswered = false;
  bool m_isGranted = false;
  bool m_isLost = false;
  int m_result = 0;
  std::string m_message;
};

// The receiver hears when the server agrees. It is kept until then, so what the answer changes happens also
// when the screen that asked has closed.
template <class T, class Base>
void askServer(Request* request, T* receiver, void (Base::*granted)(), Wait wait = Wait::SPINNER) {
  request->expect(receiver, {receiver, granted}, {}, wait);
}

// When nothing follows, but the player waits for it and is told of a failure.
inline void askServer(Request* request, Wait wait = Wait::SPINNER) {
  request->expect(nullptr, {}, {}, wait);
}

// For a receiver that also hears refusals, and tells them in its own way.
template <class T, class Base>
void askServer(Request* request, T* receiver, void (Base::*answered)(const Request&),
               Wait wait = Wait::SPINNER) {
  request->expect(receiver, {}, {receiver, answered}, wait);
}
