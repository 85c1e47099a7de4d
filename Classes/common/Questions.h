#pragma once

#include <string_view>

#include "common/AlertAnswer.h"
#include "common/QtPopup.h"

// What the game tells and asks in its one alert, over whatever shows. While another one shows it is dropped.

// Any question. An answer that was made for it is kept until then.
void askAnswer(QtPopupType type, std::string_view text, engine::Listener<IQtPopup> answer);

// The player reads it and goes on.
void tell(std::string_view text);

// The operation follows, however the player closes it.
template <class T, class Base>
void tell(std::string_view text, T* receiver, void (Base::*then)()) {
  const engine::Callback<> next(receiver, then);
  askAnswer(POPUP_CONFIRM, text, engine::make<AlertAnswer>(next, next));
}

// For a question whose answer isn't needed any more: the alert is `withdrawn` while it still waits for it.
void withdraw(engine::Object* question);

// Yes calls the operation. No, the close button and the back key do nothing.
template <class T, class Base>
engine::Weak<AlertAnswer> askPlayer(std::string_view text, T* receiver, void (Base::*yes)(),
                                    QtPopupType type = POPUP_YES_NO) {
  auto* answer = engine::make<AlertAnswer>(engine::Callback<>(receiver, yes));
  askAnswer(type, text, answer);
  return answer;
}

// Both buttons do something; closing it does neither.
template <class T, class Base>
engine::Weak<AlertAnswer> askPlayer(std::string_view text, T* receiver, void (Base::*first)(),
                                    void (Base::*second)(), QtPopupType type) {
  auto* answer =
      engine::make<ChoiceAnswer>(engine::Callback<>(receiver, first), engine::Callback<>(receiver, second));
  askAnswer(type, text, answer);
  return answer;
}
