#pragma once

#include <string>

#include "engine/draw/Texture.h"
#include "engine/node/Node.h"

namespace engine {

enum class Align { Left = 0, Center = 1, Right = 2 };

// A text in the system font. Without a box it is as large as its text; a box wraps it between words (and
// between Hangul syllables where a word is too long), and keeps it in the middle of the box's height.
class Label : public Node {
 public:
  bool init() { return init("", 24); }
  bool init(std::string_view text, float fontSize, Size box = {}, Align align = Align::Center);
  std::string_view kind() const override { return "label"; }

  const std::string& text() const { return m_text; }
  void setText(std::string_view text);
  float fontSize() const { return m_fontSize; }
  void setFontSize(float size);
  Align align() const { return m_align; }
  void setAlign(Align align);
  // A height of 0 grows with the lines.
  void setBox(Size box);
  Size box() const { return m_box; }

  // Whether the whole text has room in its box. Without one it always has.
  bool fits() const;

  // The size of the box, or of the text where there is none; right as soon as the text is set.
  Size size() const override;
  void setSize(Size size) override { setBox(size); }

 protected:
  void draw(Canvas& canvas, const Affine& toPixels) override;

 private:
  void forget();

  std::string m_text;
  float m_fontSize = 24;
  Align m_align = Align::Center;
  Size m_box;
  mutable Size m_measured{-1, -1};
  Ref<Texture> m_drawn;    // the text in white, made when it is first shown
  float m_pixelScale = 0;  // for which it was made
};

}  // namespace engine
