#include "common/Questions.h"

#include "Kelpmoor.h"

void tell(std::string_view text) {
  m_kelpmoor->showAlert(m_kelpmoor->front(), POPUP_CONFIRM, text, {});
}

void askAnswer(QtPopupType type, std::string_view text, AlertAnswer* answer) {
  m_kelpmoor->showAlert(m_kelpmoor->front(), type, text, answer);
}

void withdraw(engine::Object* question) {
  if (question) m_kelpmoor->withdraw(question);
}
