/*
 * Draws pictures, gauges, layouts, effects and emblems for the game's screens. Most methods take a
 * target node, create what is to be seen and add it there; others change a sprite that the caller
 * already has. Many accept a missing target or an empty picture name and then draw nothing, so
 * callers have to expect null from those that return a node.
 */
#include "common/QtGraphics.h"

#include <algorithm>
#include <array>
#include <cstdio>

#include "Kelpmoor.h"
#include "common/QtEffect.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/draw/Pictures.h"
#include "engine/node/Layout.h"
#include "engine/node/Shapes.h"
#include "engine/node/Sprite.h"
#include "shop/Shop.h"
#include "title/TitleThemes.h"

using engine::create;
using engine::Sprite;
using engine::Vec2;

namespace {

constexpr int Z_LINES = 920;
constexpr float LINE_WIDTH = 2;
constexpr engine::ColorAlpha LINE_COLOR{{255, 0, 0}, 255};
constexpr engine::ColorAlpha NO_FILL{{0, 0, 0}, 0};

constexpr engine::Color DARK_GREY{32, 32, 32};

// Numbers get at least two digits: "emblem_bg", 3 and "_1" give "franchise/emblem_bg03_1.png".
// Anything beyond 63 characters is cut off.
std::string emblemPicture(const char* name, int number, const char* suffix = "") {
  std::array<char, 64> path{};
  std::snprintf(path.data(), path.size(), "franchise/%s%02d%s.png", name, number, suffix);
  return path.data();
}

}  // namespace

// --- Pictures ---

Sprite* QtGraphics::getImage(std::string_view picture) const {
  return picture.empty() ? nullptr : create<Sprite>(picture);
}

Sprite* QtGraphics::drawImage(std::string_view picture, float x, float y, engine::Node* layer, float scaleX,
                              float scaleY, Vec2 anchor) const {
  // Without a layer no sprite is made, as nothing would hold it.
  Sprite* sprite = layer ? getImage(picture) : nullptr;
  if (!sprite) return nullptr;
  sprite->setAnchor(anchor.x, anchor.y);
  sprite->setPosition(x, y);
  sprite->setScale(scaleX, scaleY);
  layer->addChild(sprite);
  return sprite;
}

void QtGraphics::setSprite(Sprite* sprite, std::string_view picture) const {
  // An empty name leaves the sprite as it is; otherwise the result of setPicture decides whether
  // it shows.
  if (sprite && !picture.empty()) sprite->setVisible(sprite->setPicture(picture));
}

void QtGraphics::setSpriteFrame(Sprite* sprite, std::string_view frame) const {
  if (!sprite || frame.empty()) return;
  engine::Pictures& pictures = engine::host().pictures();
  // The sheet has to be loaded before one of its frames can be looked up. A frame that isn't found
  // leaves the old picture.
  pictures.loadSheet("pet.plist");
  if (const engine::Picture picture = pictures.frame(frame)) sprite->setPicture(picture);
}

void QtGraphics::setGauge(Sprite* sprite, float share) const {
  if (!sprite || !sprite->picture()) return;
  const engine::Size whole = sprite->picture().texture->size();
  // Cuts the picture instead of scaling it: a share of 0.25 shows 50 of 200. The width comes from
  // the whole texture, so repeated calls don't shrink it further. The share isn't limited here;
  // drawTimer does that itself.
  sprite->setTextureRect({0, 0, whole.width * share, sprite->textureRect().height});
}

void QtGraphics::drawTimer(Sprite* gauge, float share, const std::string& time, engine::Node* layer) const {
  if (!gauge || !gauge->picture() || !layer) return;
  setGauge(gauge, std::clamp(share, 0.0F, 1.0F));
  // The layer belongs to the timer alone: whatever else was in it goes too.
  layer->removeAllChildren();
  // Measured on the whole texture, so the time stays in place while the gauge changes. A gauge at
  // 100 with a texture of 200 has its middle at 200.
  const float middle = gauge->x() + gauge->picture().texture->size().width / 2;
  drawNumber(NumberType::WHITE, engine::Align::Center, static_cast<int>(middle),
             static_cast<int>(gauge->y()) + 1, time, layer, 0.8F);
}

void QtGraphics::drawRect(Vec2 a, Vec2 b, Vec2 c, Vec2 d, engine::Node* layer) const {
  if (!layer) return;
  auto* shape = create<engine::ShapeNode>();
  // The fill has an alpha of 0, so that only the outline shows.
  shape->addPolygon({a, b, c, d}, NO_FILL, LINE_WIDTH, LINE_COLOR);
  layer->addChild(shape, Z_LINES);
}

void QtGraphics::drawLine(Vec2 from, Vec2 to, engine::Node* layer) const {
  if (!layer) return;
  auto* shape = create<engine::ShapeNode>();
  shape->addLine(from, to, LINE_WIDTH, LINE_COLOR);
  layer->addChild(shape, Z_LINES);
}

// --- Layout files and effects ---

engine::Node* QtGraphics::drawCcbi(std::string_view layout, float x, float y, engine::Node* layer,
                                   float scaleX, float scaleY) const {
  engine::Node* root = layer ? engine::readLayout(layout) : nullptr;
  if (!root) return nullptr;
  root->setPosition(x, y);
  root->setScale(scaleX, scaleY);
  layer->addChild(root);
  return root;
}

engine::Node* QtGraphics::drawCcbi(std::string_view layout, int z, float x, float y, Shop* shop) const {
  // Without a shop the layer is null, and the other drawCcbi then returns null.
  engine::Node* root = drawCcbi(layout, x, y, shop ? shop->getShopLayer() : nullptr);
  if (root) root->setZ(z);
  return root;
}

QtEffect* QtGraphics::setEffect(float x, float y, std::string_view layout, engine::Node* layer) const {
  // Null when there is no layer or the layout can't be read. The effect takes itself off once
  // played, so a caller shouldn't count on the pointer for longer.
  auto* effect = layer ? create<QtEffect>(layout, Vec2{x, y}) : nullptr;
  if (effect) layer->addChild(effect);
  return effect;
}

QtEffect* QtGraphics::setTwinkle(float x, float y, engine::Node* layer) const {
  return setEffect(x, y, "ccb/effect/twinkle.ccbi", layer);
}

QtEffect* QtGraphics::setPopout(float x, float y, engine::Node* layer) const {
  return setEffect(x, y, "ccb/effect/popout2.ccbi", layer);
}

// --- The title screen, badges and emblems ---

void QtGraphics::drawTitle(engine::Node* layer) const {
  drawTitle(layer, chosenTitle());
}

void QtGraphics::drawTitle(engine::Node* layer, int theme) const {
  const auto width = static_cast<float>(Kelpmoor::SCREEN_WIDTH);
  const auto height = static_cast<float>(Kelpmoor::SCREEN_HEIGHT);

  const std::string background = "title/title_" + itoa(theme) + ".png";
  if (Sprite* sprite = drawImage(background, static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2),
                                 static_cast<float>(Kelpmoor::SCREEN_HEIGHT / 2), layer)) {
    const engine::Size picture = sprite->size();
    // The larger ratio fills the screen without distortion, and what is too much reaches over the
    // edge. For a screen of 1280x720 and a picture of 1000x600 it is 1.28, not 1.2.
    sprite->setScale(std::max(width / picture.width, height / picture.height));
  }

  const bool logoAtRight = theme == 0;
  // The anchor changes sides with the position, so the logo keeps 10 units from whichever edge it
  // stands at.
  drawImage("title/logo.png", logoAtRight ? width - 10 : 10, height - 10, layer, 1, 1,
            {logoAtRight ? 1.0F : 0.0F, 1});
  drawImage("title/tidewick.png", width - 10, 30, layer, 1, 1, {1, 0});

  // On these two backgrounds the version is written in white, on the others in dark grey.
  const bool isDark = theme == 5 || theme == 7;
  drawString(Kelpmoor::SCREEN_WIDTH - 20, 20, m_kelpmoor->qtUtil->getVersionName(), layer,
             isDark ? engine::WHITE : DARK_GREY, 28, engine::Align::Right);
}

Sprite* QtGraphics::getGradeSprite(int grade) const {
  engine::Pictures& pictures = engine::host().pictures();
  pictures.loadSheet("number.plist");
  // Five grades share a picture: 1 to 5 give 1, and 6 to 10 give 2.
  const int tier = (grade - 1) / 5 + 1;
  return create<Sprite>(pictures.frame("shop_lv_0" + itoa(tier) + ".png"));
}

void QtGraphics::drawEmblem(engine::Node* layer, float x, float y, int background, int emblem,
                            float scale) const {
  // The background goes first, so that the emblem lies over it.
  drawImage(emblemPicture("emblem_bg", background), x, y, layer, scale, scale);
  drawImage(emblemPicture("emblem", emblem), x, y, layer, scale, scale);
}

void QtGraphics::drawPhoto(Sprite* place, const engine::Picture& photo, float side) const {
  if (!place || !photo) return;
  place->setPicture(photo);
  // The picture is set before, because the size follows from it. The longer side becomes `side`:
  // 100x50 with a side of 60 is scaled by 0.6 to 60x30.
  place->setScale(side / std::max(place->size().width, place->size().height));
  place->setVisible(true);
}

void QtGraphics::drawLogo(engine::Node* node, int background, int emblem, Sprite* backgroundSprite,
                          Sprite* emblemSprite, int variant) const {
  if (node) node->setVisible(true);
  if (backgroundSprite) {
    // Only variant 1 has the suffix; any other number takes the plain background. The emblem is
    // the same for all variants.
    backgroundSprite->setPicture(emblemPicture("emblem_bg", background, variant == 1 ? "_1" : ""));
  }
  if (emblemSprite) emblemSprite->setPicture(emblemPicture("emblem", emblem));
}
