#pragma once

#include <algorithm>
#include <string>

#include "engine/base/Listener.h"
#include "engine/node/Label.h"
#include "engine/node/Shapes.h"
#include "engine/node/Sprite.h"

namespace engine {

class EditBox;

// What the keys for editing do. Words are what lies between spaces.
enum class EditKey {
  Left,
  Right,
  WordLeft,
  WordRight,
  Up,
  Down,
  LineStart,
  LineEnd,
  TextStart,
  TextEnd,
  SelectAll,
  Copy,
  Cut,
  Paste,
  Erase,   // the selection, or the character before the caret
  Delete,  // or the one behind it
  Return,
};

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
  //
  // Typed text comes where the caret is, in place of what is selected.
  void type(std::string_view text);
  // A syllable that an input method is still putting together: it shows at the caret, but is no text yet. It
  // becomes text when the player goes elsewhere.
  void compose(std::string_view text);
  // Whoever `selects` takes all that the caret passes into the selection.
  void press(EditKey key, bool selects = false);

  bool wouldClaim(Vec2 screen) const override { return covers(screen); }
  bool touchBegan(const Touch& touch) override;
  void touchEnded(const Touch& touch) override;

 protected:
  void drawChildren(Canvas* canvas, const Affine& toPixels) override;

 private:
  // Counted in bytes; each lies between two characters.
  using Place = std::size_t;
  struct Row {
    Place from;
    Place to;
  };

  Place before(Place place) const;
  Place behind(Place place) const;
  Place destination(EditKey key, bool selects) const;
  Place selectionStart() const { return std::min(m_caret, m_mark); }
  Place selectionEnd() const { return std::max(m_caret, m_mark); }
  void moveCaret(Place place, bool selects);
  void finishSyllable();
  void replace(Place from, Place to, std::string_view text);
  void pressReturn();

  // The text as it shows, with the syllable at the caret, and the rows that it fills.
  std::string shown() const;
  std::vector<Row> rows() const;
  std::size_t rowOf(Place place) const;
  float width(Place from, Place to) const;
  float room() const;
  // The middle of a caret at that place, and the place that is next to a point.
  Vec2 pointOf(Place place) const;
  Place placeAt(Vec2 point) const;
  void show();
  void scrollToCaret();
  void showSelection();

  Listener<EditDelegate> m_delegate;
  std::string m_text;
  std::string m_composed;
  Place m_caret = 0;
  Place m_mark = 0;    // where the selection began; the caret's place without one
  float m_scroll = 0;  // how far the text has moved for the caret to be seen: left, or up where it has lines
  std::string m_placeholder;
  int m_limit = -1;
  bool m_hasLines = false;
  float m_fontSize = 24;
  float m_placeholderFontSize = 24;
  Color m_textColor = BLACK;
  Ref<NineSlice> m_background;
  Ref<ShapeNode> m_selection;
  Ref<Label> m_label;
};

}  // namespace engine
