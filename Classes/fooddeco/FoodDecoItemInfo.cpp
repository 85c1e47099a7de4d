#include "fooddeco/FoodDecoItemInfo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "engine/node/Sprite.h"

namespace {

// Side dishes lie above everything else that a layer with a plate holds.
constexpr int Z_SIDE_DISH = 200;

engine::Sprite* largeSprite(const FoodDecoItemInfo& dish) {
  engine::Sprite* sprite = m_kelpmoor->qtGraphics->getImage(dish.largePicture);
  if (!sprite) return nullptr;
  sprite->setRotation(static_cast<float>(dish.rotation));
  sprite->setScale(dish.flipped ? -dish.scale : dish.scale, dish.scale);
  return sprite;
}

}  // namespace

const std::string& FoodDecoItemInfo::getName() const {
  return m_kelpmoor->isKorean() ? name : name2;
}

FoodDecoItemInfo* FoodDecoItemInfo::clone() const {
  auto* copy = engine::make<FoodDecoItemInfo>();
  static_cast<SideDishValues&>(*copy) = *this;
  return copy;
}

void FoodDecoItemInfo::drawItem(int plateX, int plateY, int index, engine::Node* layer, int opacity) const {
  engine::Sprite* drawn = largeSprite(*this);
  if (!drawn) return;
  drawn->setOpacity(static_cast<std::uint8_t>(opacity));
  drawn->setPosition(static_cast<float>(plateX + x), static_cast<float>(plateY + y));
  layer->addChild(drawn, Z_SIDE_DISH + index);
}

void FoodDecoItemInfo::setItem(int plateX, int plateY, int index, engine::Node* layer) {
  engine::Ref<engine::Sprite> kept = sprite ? sprite.get() : largeSprite(*this);
  if (!kept) return;
  kept->removeFromParent();
  kept->setPosition(static_cast<float>(plateX + x), static_cast<float>(plateY + y));
  layer->addChild(kept, Z_SIDE_DISH + index);
  sprite = kept;
}
