#pragma once

#include <string>

#include "engine/base/Listener.h"
#include "engine/node/Label.h"
#include "engine/node/Sprite.h"

namespace engine {

class EditBox;

class EditDelegate {
 public:
  virtual ~EditDelegate() = default;
  virtual void editingBegan(EditBox*) {}
  virtual void editingEnded(EditBox*) {}
  virtual void textChanged(EditBox*, const std::string& /*text*/) {}
  virtual void returned(EditBox*) {}
};

// A text that the player can type, of one line or, wrapped, of several. Editing ends, and the delegate hears
// of it, before the tap that ended it reaches anything else.
class EditBox : public Node {
 public:
  bool init() { return init({}, ""); }
  bool init(Size size, std::string_view background);
  std::string_view kind() const override { return "edit"; }

  void setDelegate(EditDelegate* delegate) { m_delegate = delegate; }
  const std::string& text() const { return m_text; }
  void setText(std::string_view text);
  void setFontSize(float size);
  void setTextColor(Color color);
  void setPlaceholder(std::string_view text);
  const std::string& placeholder() const { return m_placeholder; }
  void setPlaceholderFontSize(float size);
  // In characters, not bytes; typing beyond it does nothing.
  void setLimit(int characters) { m_limit = characters; }
  // The return key begins a new line then, and only a tap elsewhere ends editing.
  void allowLines();
  // The background's opacity; the text stays.
  void setOpacity(std::uint8_t opacity) override;
  void setSize(Size size) override;

  bool isEditing() const;
  void beginEditing();
  void endEditing();
  // What the keyboard, an input method or a play script sends while the box is edited. The delegate hears of
  // each change; texts that code sets change nothing for it.
  void type(std::string_view text);
  // A syllable that an input method is still putting together: it shows at the end, but is no text yet. It
  // becomes text when the player leaves the box.
  void compose(std::string_view text);
  void eraseLast();
  void pressReturn();

  bool wouldClaim(Vec2 screen) const override { return covers(screen); }
  bool touchBegan(const Touch& touch) override;
  void touchEnded(const Touch& touch) override;
  void touchCancelled(const Touch&) override {}

 protected:
  void drawChildren(Canvas* canvas, const Affine& toPixels) override;

 private:
  void changeText(std::string text);
  void show();
  // Where the next character comes: the middle of the caret.
  Vec2 caret() const;

  Listener<EditDelegate> m_delegate;
  std::string m_text;
  std::string m_composed;
  std::string m_placeholder;
  int m_limit = -1;
  bool m_hasLines = false;
  float m_fontSize = 24;
  float m_placeholderFontSize = 24;
  Color m_textColor = BLACK;
  Ref<NineSlice> m_background;
  Ref<Label> m_label;
};

}  // namespace engine
