#pragma once

#include <string>
#include <string_view>

#include "common/NumberType.h"
#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/node/Label.h"

namespace engine {
class Node;
class Sprite;
struct Picture;
}  // namespace engine
class QtEffect;
class Shop;

// Puts numbers, texts, pictures and layouts onto the nodes that it is given. It holds no state.
//
// Alignment is engine::Align; positions are in the space of the layer.
class QtGraphics : public engine::Object {
 public:
  // How a value is drawn beyond its style and place.
  struct NumberFormat {
    float scale = 1;
    int minDigits = 0;  // filled up with zeros in front
    int maxWidth = 0;   // digits move together to fit; 0: no limit
    bool grey = false;
  };

  // Numbers (QtGraphicsNumber.cpp). A whole value with commas, or a prepared text of digits, signs and time
  // letters; the width in design units comes back. With an icon the pair stands centred around x, at the
  // icon's height.
  int drawNumber(NumberType style, engine::Align align, int x, int y, double value, engine::Node* layer,
                 const NumberFormat& format) const;
  int drawNumber(NumberType style, engine::Align align, int x, int y, double value, engine::Node* layer,
                 float scale = 1) const {
    return drawNumber(style, align, x, y, value, layer, NumberFormat{.scale = scale});
  }
  void drawNumber(NumberType style, int x, double value, engine::Node* layer, const NumberFormat& format,
                  engine::Sprite* icon) const;
  int drawNumber(NumberType style, engine::Align align, int x, int y, std::string_view text,
                 engine::Node* layer, float scale = 1, bool grey = false) const;
  void drawNumber(NumberType style, int x, std::string_view text, engine::Node* layer, float scale,
                  engine::Sprite* icon) const;

  // How many there are of something, in the middle of a badge. Three digits fit, too.
  void drawCount(engine::Vec2 middle, int count, const engine::Node& badge, engine::Node* layer) const;

  // Texts. An outlined text is five labels with consecutive tags, the text itself last.
  struct TextStyle {
    float fontSize = 24;
    engine::Align align = engine::Align::Center;
    engine::Color color = engine::WHITE;
    engine::Color outline = engine::BLACK;
    int tag = 0;
    engine::Size box = {};
  };
  int drawBorderedString(int x, int y, std::string_view text, engine::Node* layer,
                         const TextStyle& style) const;
  void setBorderedString(std::string_view text, engine::Node* layer, int tag) const;
  void removeBorderedString(engine::Node* layer, int tag) const;
  engine::Label* drawString(int x, int y, std::string_view text, engine::Node* layer, engine::Color color,
                            float fontSize, engine::Align align, int tag = -1) const;

  // Pictures. A picture that isn't there draws nothing.
  engine::Sprite* drawImage(std::string_view picture, float x, float y, engine::Node* layer, float scaleX = 1,
                            float scaleY = 1, engine::Vec2 anchor = {0.5F, 0.5F}) const;
  engine::Sprite* getImage(std::string_view picture) const;
  // Hides the sprite when the picture isn't there.
  void setSprite(engine::Sprite* sprite, std::string_view picture) const;
  // Leaves the sprite as it is when the frame isn't there.
  void setSpriteFrame(engine::Sprite* sprite, std::string_view frame) const;
  // Shows the left part of a gauge's picture; `share` from 0 to 1.
  void setGauge(engine::Sprite* sprite, float share) const;
  // The time left on a gauge, in the layer that lies over it.
  void drawTimer(engine::Sprite* gauge, float share, const std::string& time, engine::Node* layer) const;
  void drawRect(engine::Vec2 a, engine::Vec2 b, engine::Vec2 c, engine::Vec2 d, engine::Node* layer) const;
  void drawLine(engine::Vec2 from, engine::Vec2 to, engine::Node* layer) const;

  // Layout files and effects that play once.
  engine::Node* drawCcbi(std::string_view layout, float x, float y, engine::Node* layer, float scaleX = 1,
                         float scaleY = 1) const;
  engine::Node* drawCcbi(std::string_view layout, int z, float x, float y, Shop* shop) const;
  QtEffect* setEffect(float x, float y, std::string_view layout, engine::Node* layer) const;
  QtEffect* setTwinkle(float x, float y, engine::Node* layer) const;
  QtEffect* setPopout(float x, float y, engine::Node* layer) const;

  // The title screen, grade badges and club emblems.
  void drawTitle(engine::Node* layer) const;
  void drawTitle(engine::Node* layer, int theme) const;
  engine::Sprite* getGradeSprite(int grade) const;
  void drawEmblem(engine::Node* layer, float x, float y, int background, int emblem, float scale) const;
  // A photo of any size fits into a square of that side.
  void drawPhoto(engine::Sprite* place, const engine::Picture& photo, float side) const;
  void drawLogo(engine::Node* node, int background, int emblem, engine::Sprite* backgroundSprite,
                engine::Sprite* emblemSprite, int variant = 0) const;
};
