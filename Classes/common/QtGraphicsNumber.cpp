/*
 * Draws numbers as rows of sprites. A value first becomes text, with zeros in front where asked
 * for; a prepared text goes in as it is. Both end in drawSigns(), which looks each character up in
 * SIGNS, measures the row, narrows and aligns it, and then adds the sprites to the layer.
 * Measuring and drawing use the same advances, so the width that comes back can place an icon
 * beside the number.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>

#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/draw/Pictures.h"
#include "engine/node/Sprite.h"

using engine::Align;

namespace {

// FONTS is indexed by the style without a check, and a row left out there would be all zeros, so a
// new style needs a row of its own.
struct Font {
  int digit;  // from one digit to the next, in design units
  int comma;
};

// By NumberType.
constexpr std::array<Font, NUMBER_STYLES> FONTS{{
    {17, 6},
    {26, 8},
    {17, 6},
    {26, 8},
    {58, 13},
    {26, 8},
    {26, 8},
    {17, 6},
    {17, 9},
    {26, 15},
    {17, 9},
    {26, 15},
}};

constexpr engine::Color GREY_VALUE{192, 192, 192};
constexpr engine::Color GREY_TEXT{127, 127, 127};

enum class Width { Digit, Comma, Wide };

// What a wide sign takes beyond a digit, and how far it stands into its place.
constexpr int WIDE_EXTRA = 7;
constexpr int WIDE_SHIFT = 3;

// Whose frame a style shows. Not every style has every sign of its own.
int own(int style) {
  return style;
}
int first(int /*style*/) {
  return 0;
}
// Styles 0 to 7 share the frame of style 0, the later ones have their own: style 7 gives
// COM_w_01num_gold.png, style 8 COM_w_09num_gold.png.
int ownFromEighth(int style) {
  return style < 8 ? 0 : style;
}

struct Sign {
  char character;
  const char* frame;  // none for a gap
  Width width;
  int (*style)(int);
};

constexpr Sign SIGNS[] = {
    {' ', nullptr, Width::Comma, own},           //
    {',', "comma", Width::Comma, own},           //
    {'.', "point", Width::Comma, first},         //
    {'%', "percent", Width::Wide, own},          //
    {'m', "m", Width::Wide, first},              //
    {'+', "plus", Width::Digit, own},            //
    {'-', "minus", Width::Digit, own},           //
    {'/', "slash", Width::Digit, own},           //
    {'x', "x", Width::Digit, own},               //
    {'g', "gold", Width::Digit, ownFromEighth},  //
    {'d', "d", Width::Digit, first},             //
    {'h', "h", Width::Digit, first},             //
    {'s', "s", Width::Digit, first},             //
    {'0', "00", Width::Digit, own},              //
    {'1', "01", Width::Digit, own},              //
    {'2', "02", Width::Digit, own},              //
    {'3', "03", Width::Digit, own},              //
    {'4', "04", Width::Digit, own},              //
    {'5', "05", Width::Digit, own},              //
    {'6', "06", Width::Digit, own},              //
    {'7', "07", Width::Digit, own},              //
    {'8', "08", Width::Digit, own},              //
    {'9', "09", Width::Digit, own},              //
};

// A character without a sign shows nothing and takes no room.
const Sign* signOf(char character) {
  const auto* found = std::ranges::find(SIGNS, character, &Sign::character);
  return found == std::end(SIGNS) ? nullptr : found;
}

engine::Sprite* glyph(const Sign& sign, int style) {
  // The style counts from 1 in the name: style 1 and '7' give COM_w_02num_07.png. A gap has no
  // frame name and must not come here.
  std::array<char, 40> name{};
  std::snprintf(name.data(), name.size(), "COM_w_%02dnum_%s.png", sign.style(style) + 1, sign.frame);
  return engine::create<engine::Sprite>(engine::host().pictures().frame(name.data()));
}

struct Advance {
  int digit;
  int comma;

  int of(Width width) const {
    return width == Width::Comma ? comma : width == Width::Wide ? digit + WIDE_EXTRA : digit;
  }
  int of(std::string_view text) const {
    int sum = 0;
    for (const char character : text) {
      if (const Sign* sign = signOf(character)) sum += of(sign->width);
    }
    return sum;
  }
  // A sign narrower or wider than a digit is moved so that it stands where its place begins.
  int shift(Width width) const {
    // With a digit advance of 16 and a comma advance of 6, the comma moves 5 to the left: 16 units
    // around x and 6 units around x - 5 both begin at x - 8.
    return width == Width::Comma ? -(digit - comma) / 2 : width == Width::Wide ? WIDE_SHIFT : 0;
  }
};

struct Look {
  float scale;
  int maxWidth;
  engine::Color color;
};

int drawSigns(NumberType style, Align align, int x, int y, std::string_view text, engine::Node* layer,
              const Look& look) {
  if (text.empty() || !layer) return 0;
  const Font& font = FONTS[static_cast<int>(style)];
  // Digits stand one unit closer than the table says, and fractions are cut off: 17 and 6 at scale
  // 0.5 give 8 and 3.
  Advance advance{static_cast<int>(static_cast<float>(font.digit - 1) * look.scale),
                  static_cast<int>(static_cast<float>(font.comma) * look.scale)};
  int width = advance.of(text);
  float narrowed = 1;
  if (look.maxWidth != 0 && width > look.maxWidth) {
    const auto digits = std::ranges::count_if(text, [](char c) { return c >= '0' && c <= '9'; });
    const int usual = advance.digit;
    // The excess is shared out among the digits in whole units: a row of three, 48 wide with a
    // limit of 42, loses 6 / 3 = 2 from each advance of 16. The count is at least 1, so that a
    // text without digits doesn't divide by zero.
    advance.digit -= (width - look.maxWidth) / static_cast<int>(std::max<std::ptrdiff_t>(digits, 1));
    narrowed = static_cast<float>(advance.digit) / static_cast<float>(usual);
    width = advance.of(text);
  }

  // From here on x is the middle of a digit's place. "1,234" with advances of 16 and 6 is 70 wide;
  // centred on 100 it starts at 100 + 8 - 35 = 73, and so reaches from 65 to 135.
  x += font.digit / 2;
  if (align == Align::Center) x -= width / 2;
  if (align == Align::Right) x -= width;

  engine::host().pictures().loadSheet("number.plist");
  for (const char character : text) {
    const Sign* sign = signOf(character);
    if (!sign) continue;
    if (engine::Sprite* sprite = sign->frame ? glyph(*sign, static_cast<int>(style)) : nullptr) {
      sprite->setPosition(static_cast<float>(x + advance.shift(sign->width)), static_cast<float>(y));
      sprite->setColor(look.color);
      sprite->setScale(look.scale * narrowed, look.scale);
      layer->addChild(sprite);
    }
    // A gap moves x on, too, though it has no sprite.
    x += advance.of(sign->width);
  }
  return width;
}

// Lets icon and number stand side by side around x. `draw` draws the number around the place that it gets.
template <class Draw>
void drawBesideIcon(int x, engine::Sprite* icon, Draw draw) {
  if (!icon) return;
  icon->setVisible(true);
  const float half = icon->size().width * icon->scaleX() * 0.5F;
  // The number comes first, because the icon's place depends on its width. With x = 100, an icon
  // 40 wide and a number 70 wide, the number is centred on 121 and the icon on 64. Together they
  // reach from 44 to 156, with 2 units between them.
  const int width = draw(static_cast<int>(half + static_cast<float>(x + 1)), static_cast<int>(icon->y()));
  icon->setX(static_cast<float>(x - width / 2 - 1));
}

}  // namespace

int QtGraphics::drawNumber(NumberType style, Align align, int x, int y, double value, engine::Node* layer,
                           const NumberFormat& format) const {
  if (value < 0) return 0;
  std::string text = QtUtil::getDecimalFormat(std::trunc(value));
  // Commas count as places, too: 1,234 has five characters, so a minimum of 6 adds one zero.
  const int missing = format.minDigits - static_cast<int>(text.size());
  if (missing > 0) text.insert(0, missing, '0');
  return drawSigns(style, align, x, y, text, layer,
                   {format.scale, format.maxWidth, format.grey ? GREY_VALUE : engine::WHITE});
}

void QtGraphics::drawCount(engine::Vec2 middle, int count, const engine::Node& badge,
                           engine::Node* layer) const {
  // A badge 54 wide leaves 40 for the digits. The difference must not come out as 0, which would
  // mean no limit.
  constexpr int edges = 14;
  drawNumber(NumberType::WHITE, Align::Center, static_cast<int>(middle.x), static_cast<int>(middle.y), count,
             layer, {.maxWidth = static_cast<int>(badge.size().width) - edges});
}

int QtGraphics::drawNumber(NumberType style, Align align, int x, int y, std::string_view text,
                           engine::Node* layer, float scale, bool grey) const {
  return drawSigns(style, align, x, y, text, layer, {scale, 0, grey ? GREY_TEXT : engine::WHITE});
}

void QtGraphics::drawNumber(NumberType style, int x, double value, engine::Node* layer,
                            const NumberFormat& format, engine::Sprite* icon) const {
  drawBesideIcon(x, icon, [&](int numberX, int y) {
    return drawNumber(style, Align::Center, numberX, y, value, layer, format);
  });
}

void QtGraphics::drawNumber(NumberType style, int x, std::string_view text, engine::Node* layer, float scale,
                            engine::Sprite* icon) const {
  drawBesideIcon(x, icon, [&](int numberX, int y) {
    return drawNumber(style, Align::Center, numberX, y, text, layer, scale);
  });
}
