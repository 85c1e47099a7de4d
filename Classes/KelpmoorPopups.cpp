/*
 * Keeps the root's single popup, the list of open popups, and the two stacks that say which layer
 * has the dark backdrop and which gets the back key. A press on an alert comes to the root, which
 * removes the popup and then calls the stored handler; an error popup has a handler of its own.
 * The list and the stacks hold weak references, so entries of dead layers are skipped until they
 * are swept out.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "common/ErrorPopupHandler.h"
#include "common/Popup.h"
#include "common/Questions.h"
#include "event/EventManager2.h"
#include "event/Today.h"
#include "franchise/FrManager.h"
#include "rules/Results.h"
#include "shop/MyShop.h"
#include "tutorial/TutorialSteps.h"

using engine::ButtonEvent;

// --- The one alert ---

void Kelpmoor::openPopup(engine::Node* layer, QtPopupType type, std::string_view text,
                         engine::Listener<IQtPopup> handler) {
  m_popup = openPopupOver<QtPopup>(layer);
  if (!m_popup) return;
  m_popup->setHandler(handler);
  m_popup->setType(type);
  m_popup->setString(text);
}

void Kelpmoor::removePopup() {
  if (m_popup) m_popup->close();
  m_popup = nullptr;
}

void Kelpmoor::showError(engine::Node* layer, QtPopupType type, std::string_view text, int code) {
  removePopup();
  m_bExit = true;
  // Nobody else owns this new handler, so the root holds it while the popup shows. The popup gets
  // it directly, and the press doesn't first pass through answerAlert.
  auto* handler = engine::make<ErrorPopupHandler>(code);
  m_heldHandler = handler;
  // A lost connection offers retry or exit, whatever type the caller has asked for.
  openPopup(layer, rules::isConnectionLost(code) ? POPUP_RETRY_EXIT : type, text, handler);
}

void Kelpmoor::showAlert(engine::Node* layer, QtPopupType type, std::string_view text,
                         engine::Listener<IQtPopup> handler) {
  // The new question is dropped before anything is stored, so the handler of the one that shows
  // stays in place.
  if (m_popup) return;
  m_popupHandler = handler;
  // A handler that is a node isn't held: the reference would keep a closed screen alive until the
  // answer.
  const bool isScreen = dynamic_cast<engine::Node*>(handler.object());
  m_heldHandler = isScreen ? nullptr : handler.object();
  openPopup(layer, type, text, this);
}

void Kelpmoor::tellRefusal(std::string_view reason, int result) {
  if (result == rules::NOT_IN_CLUB) frManager->clubLeft();
  tell(reason);
  if (checkMyShop()) eventManager2->today->lookAgain();
}

void Kelpmoor::closePopup() {
  if (m_popup) m_popup->closeClicked();
}

void Kelpmoor::withdraw(const engine::Object* handler) {
  // Compares with the held handler only, so a question asked by a screen can't be withdrawn
  // through that screen's pointer.
  if (!m_popup || m_heldHandler != handler) return;
  removePopup();
  m_heldHandler = nullptr;
  m_popupHandler = nullptr;
}

void Kelpmoor::answerAlert(void (IQtPopup::*press)(engine::Object*, ButtonEvent), engine::Object* sender,
                           ButtonEvent event) {
  // Has to come before the handler's call: showAlert gives up while a popup shows, and a follow-up
  // question would be lost.
  removePopup();
  // The handler may open the next alert, whose own handler the root then keeps.
  const engine::Ref<engine::Object> held = std::exchange(m_heldHandler, nullptr);
  // The local reference keeps the handler alive during its own call, even if it opens an alert
  // that takes over m_heldHandler.
  if (IQtPopup* handler = m_popupHandler.get()) (handler->*press)(sender, event);
}

void Kelpmoor::confirmClicked(engine::Object* sender, ButtonEvent event) {
  answerAlert(&IQtPopup::confirmClicked, sender, event);
}

void Kelpmoor::cancelClicked(engine::Object* sender, ButtonEvent event) {
  answerAlert(&IQtPopup::cancelClicked, sender, event);
}

void Kelpmoor::closeClicked(engine::Object* sender, ButtonEvent event) {
  answerAlert(&IQtPopup::closeClicked, sender, event);
}

// --- What is open ---

void Kelpmoor::popupOpens(Popup* popup) {
  std::erase_if(m_popups, [](const auto& one) { return !one; });
  m_popups.emplace_back(popup);
}

void Kelpmoor::processPopups() {
  // One may open another, which has its first frame next time.
  const std::vector<engine::Weak<Popup>> open = m_popups;
  // The loop runs over a copy because popupOpens changes m_popups. A popup that dies or loses its
  // parent during an earlier one's frame is passed over.
  for (const auto& popup : open) {
    if (popup && popup->parent()) popup->process();
  }
  TutorialSteps::pointHand();
}

// --- Who is on top ---

QtLayer* Kelpmoor::topOf(const Stack& stack) {
  // Searched from the end, past dead entries: with two live layers below a dead one, the second is
  // on top.
  const auto top = std::find_if(stack.rbegin(), stack.rend(), [](const auto& layer) { return layer.get(); });
  return top == stack.rend() ? nullptr : top->get();
}

void Kelpmoor::push(Stack& stack, QtLayer* layer) {
  // Only a repeated push in a row is ignored. A layer further down gets another entry, and remove
  // later takes all of its entries off.
  if (topOf(stack) != layer) stack.emplace_back(layer);
}

void Kelpmoor::remove(Stack& stack, const QtLayer* layer) {
  std::erase_if(stack, [layer](const auto& entry) { return !entry || entry.get() == layer; });
}

void Kelpmoor::pushBlackObject(QtLayer* layer) {
  if (topOf(m_blackStack) != layer) {
    push(m_blackStack, layer);
    layer->addBlack();
  }
  // Outside the branch, as the layer with the backdrop may have lost the back key to another one
  // pushed since.
  push(m_backKeyStack, layer);
}

void Kelpmoor::popBlackObject(QtLayer* layer) {
  // The layer leaves the popup list too, and gets no frames from the next processPopups on.
  std::erase_if(m_popups, [layer](const auto& popup) { return !popup || popup.get() == layer; });
  remove(m_blackStack, layer);
  remove(m_backKeyStack, layer);
}

void Kelpmoor::drawBlack(QtLayer* layer) const {
  if (const QtLayer* top = topOf(m_blackStack)) layer->drawBlack(layer == top);
}

// True means that the layer is not on top; it is also true when the stack has no live layer.
bool Kelpmoor::checkBlackObject(QtLayer* layer) const {
  const QtLayer* top = topOf(m_blackStack);
  return !top || top != layer;
}

void Kelpmoor::pushBackKeyObject(QtLayer* layer) {
  push(m_backKeyStack, layer);
}

void Kelpmoor::popBackKeyObject(QtLayer* layer) {
  remove(m_backKeyStack, layer);
}

bool Kelpmoor::checkBackKeyObject(QtLayer* layer) const {
  const QtLayer* top = topOf(m_backKeyStack);
  return !top || top != layer;
}

void Kelpmoor::clearStacks() {
  m_popups.clear();
  m_blackStack.clear();
  m_backKeyStack.clear();
}
