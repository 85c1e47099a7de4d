/*
 * Copies side dishes and puts their pictures on a plate. The values from the catalogue and the
 * place on the plate are separate bases, which lets a copy take one or both. drawItem makes a new
 * picture each time, while setItem keeps one in `sprite` and moves it.
 */
#include "fooddeco/FoodDecoItemInfo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "engine/node/Sprite.h"

namespace {

// Side dishes lie above everything else that a layer with a plate holds.
constexpr int Z_SIDE_DISH = 200;

void turn(engine::Sprite& sprite, const SideDishPlace& place) {
  sprite.setRotation(static_cast<float>(place.rotation));
  // A negative width mirrors the picture: flipped at scale 1.5 gives (-1.5, 1.5).
  sprite.setScale(place.flipped ? -place.scale : place.scale, place.scale);
}

}  // namespace

const std::string& FoodDecoItemInfo::getName() const {
  return m_kelpmoor->isKorean() ? name : name2;
}

FoodDecoItemInfo* FoodDecoItemInfo::clone() const {
  auto* copy = engine::make<FoodDecoItemInfo>();
  // Assigns the catalogue's part only; the place keeps its defaults and the copy has no sprite.
  static_cast<SideDishValues&>(*copy) = *this;
  return copy;
}

FoodDecoItemInfo* FoodDecoItemInfo::copy() const {
  FoodDecoItemInfo* same = clone();
  static_cast<SideDishPlace&>(*same) = *this;
  return same;
}

engine::Sprite* FoodDecoItemInfo::getSprite() const {
  engine::Sprite* drawn = m_kelpmoor->qtGraphics->getImage(largePicture);
  if (drawn) turn(*drawn, *this);
  return drawn;
}

void FoodDecoItemInfo::drawItem(int plateX, int plateY, int index, engine::Node* layer, int opacity) const {
  engine::Sprite* drawn = getSprite();
  if (!drawn) return;
  drawn->setOpacity(static_cast<std::uint8_t>(opacity));
  drawn->setPosition(static_cast<float>(plateX + x), static_cast<float>(plateY + y));
  layer->addChild(drawn, Z_SIDE_DISH + index);
}

void FoodDecoItemInfo::setItem(int plateX, int plateY, int index, engine::Node* layer) {
  // `sprite` is weak, so a picture that was taken off the layer may be gone, and a new one is made
  // then. This reference holds it until the layer does.
  const engine::Ref<engine::Sprite> kept = sprite ? sprite.get() : getSprite();
  if (!kept) return;
  turn(*kept, *this);
  kept->setPosition(static_cast<float>(plateX + x), static_cast<float>(plateY + y));
  layer->addChild(kept, Z_SIDE_DISH + index);
  sprite = kept;
}
