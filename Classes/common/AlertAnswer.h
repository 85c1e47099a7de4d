#pragma once

#include <utility>

#include "common/IQtPopup.h"
#include "engine/base/Callback.h"

// What a screen does with the answer to one alert:
//
//   m_kelpmoor->showAlert(this, POPUP_YES_NO, text, engine::make<AlertAnswer>(engine::Callback<>(this,
//   &Title::x)));
//
// Closing the alert counts as cancelling, and without an operation nothing follows.
class AlertAnswer : public engine::Object, public IQtPopup {
 public:
  explicit AlertAnswer(engine::Callback<> confirmed, engine::Callback<> cancelled = {})
      : m_confirmed(std::move(confirmed)), m_cancelled(std::move(cancelled)) {}

  void confirmClicked(engine::Object*, engine::ButtonEvent) override { m_confirmed(); }
  void cancelClicked(engine::Object*, engine::ButtonEvent) override { m_cancelled(); }

 private:
  engine::Callback<> m_confirmed;
  engine::Callback<> m_cancelled;
};

// For an alert whose two buttons both do something: closing it does neither.
class ChoiceAnswer : public AlertAnswer {
 public:
  using AlertAnswer::AlertAnswer;
  void closeClicked(engine::Object*, engine::ButtonEvent) override {}
};
