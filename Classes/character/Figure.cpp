/*
 * Moves, shows, fades and removes the nodes of one drawn figure; each call goes through weak
 * references and does nothing for a part that is gone.
 */
#include "character/Figure.h"
#include "engine/skeleton/Skeleton.h"

namespace {

// Fades just the sprites that are direct children; deeper nodes and other kinds are not touched.
void setSpriteOpacity(const engine::Node* layer, int opacity) {
  if (!layer) return;
  for (const auto& child : layer->children()) {
    if (dynamic_cast<engine::Sprite*>(child.get())) child->setOpacity(static_cast<std::uint8_t>(opacity));
  }
}

}  // namespace

void Figure::setVisible(bool visible) const {
  if (node) node->setVisible(visible);
}

void Figure::place(engine::Vec2 position, int z) const {
  if (!node) return;
  node->setPosition(position);
  node->setZ(z);
}

void Figure::remove() const {
  if (node) node->removeFromParent();
}

void Figure::setOpacity(int opacity) const {
  if (skeleton) skeleton->setOpacity(static_cast<std::uint8_t>(opacity));
  setSpriteOpacity(layerTimer, opacity);
  setSpriteOpacity(layerTimerNumber, opacity);
}

void Figure::showTimer(bool show) const {
  if (layerTimer) layerTimer->setVisible(show);
}
