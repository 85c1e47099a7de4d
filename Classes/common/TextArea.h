#pragma once

#include "common/Popup.h"
#include "common/QtTextView.h"
#include "engine/node/Shapes.h"

// A text of several lines that the player types, in the phone's text box.
//
//   m_greeting = engine::create<TextArea>(this, node("layerGreeting"), club.greeting, tr("…", "Enter
//   greetings."));
//
// The box lies above everything. While something is open over its screen, the text stands on the screen
// itself, as much of it as has room there.
class TextArea : public engine::ClipNode {
 public:
  bool init(Popup* screen, engine::Node* place, std::string_view text, std::string_view hint);
  // Without the blanks around it.
  std::string text() const;
  void update(float seconds) override;

 private:
  engine::Rect place() const;

  engine::Weak<Popup> m_screen;
  engine::Ref<QtTextView> m_view = engine::make<QtTextView>();
  std::string m_hint;
  engine::Rect m_place;  // where the box stands, on the screen
  engine::Weak<engine::Label> m_label;
};
