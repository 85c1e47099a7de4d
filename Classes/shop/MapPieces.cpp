/*
 * Makes picture names and puts the sprites of a floor into a layer, where their tags find them
 * again. Tag ranges leave out their end: 10 to 13 means 10, 11 and 12.
 */
#include "shop/MapPieces.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "deco/ItemInfo.h"
#include "engine/input/Button.h"
#include "shop/Light.h"
#include "shop/ShopInfoManager.h"

std::string variant(const std::string& picture, const char* ending) {
  // The last four characters are taken for ".png" without a look at them. The minimum keeps a
  // shorter name from wrapping below zero: "abc" with "_n" gives "_n.png".
  return picture.substr(0, picture.size() - std::min<std::size_t>(picture.size(), 4)) + ending + ".png";
}

std::string outdoors(const std::string& picture) {
  return isDark() ? variant(picture, "_n") : picture;
}

// Call it once for a layout: at night a second pass would turn "wall_03_n.png" into
// "wall_03_n_n.png".
void standOutdoors(engine::Node& thing) {
  constexpr auto atRest = engine::Button::State::Normal;
  if (auto* sprite = dynamic_cast<engine::PictureNode*>(&thing))
    sprite->setPicture(outdoors(sprite->picture().name));
  if (auto* button = dynamic_cast<engine::Button*>(&thing))
    button->setPicture(atRest, outdoors(button->picture(atRest).name));
  for (const auto& part : thing.children()) standOutdoors(*part);
}

engine::Sprite* put(engine::Node* layer, const std::string& picture, engine::Vec2 anchor, engine::Vec2 place,
                    int z, int tag) {
  auto* sprite = engine::create<engine::Sprite>(picture);
  if (!sprite) return nullptr;
  sprite->setAnchor(anchor.x, anchor.y);
  sprite->setPosition(place);
  layer->addChild(sprite, z, tag);
  return sprite;
}

void removeTags(engine::Node* layer, int first, int end) {
  for (int tag = first; tag < end; ++tag) layer->removeChild(tag);
}

void showTags(engine::Node* layer, int first, int end, bool visible) {
  for (int tag = first; tag < end; ++tag) {
    if (engine::Node* node = layer->child(tag)) node->setVisible(visible);
  }
}

const std::string& pictureOf(int floor, DecoKind kind, int& id) {
  static const std::string none;
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const ItemInfo* item = catalogue.getItemInfoById(floor, kind, id);
  // This also sets the caller's id to 0, even if the catalogue has no such item either.
  if (!item) item = catalogue.getItemInfoById(floor, kind, id = 0);
  return item ? item->values.res : none;
}
