/*
 * Shows messages and questions as alerts over what m_kelpmoor has in front.
 */
#include "common/Questions.h"

#include "Kelpmoor.h"

void tell(std::string_view text) {
  // The empty listener means nobody waits for the answer.
  askAnswer(POPUP_CONFIRM, text, {});
}

void askAnswer(QtPopupType type, std::string_view text, engine::Listener<IQtPopup> answer) {
  m_kelpmoor->showAlert(m_kelpmoor->front(), type, text, answer);
}

void withdraw(engine::Object* question) {
  if (question) m_kelpmoor->withdraw(question);
}
