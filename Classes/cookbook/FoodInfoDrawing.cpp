/*
 * Builds a dish from a plate, the food and its side dishes, added in that order. drawSmallFood()
 * and setFood() place the pictures at the given point, while drawFood() builds them at the origin
 * and then places the whole layer. The plate's path follows from category and floor.
 */
#include <array>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "engine/node/Sprite.h"

namespace {

// By category; the later seasons borrow their plates. A cafe's category has the plate of its own number.
constexpr std::array<int, 23> PLATES{1,  2,  3,  4,  5, 6, 7, 8, 9, 10, 11, 12,  // chefs, first season
                                     14, 15, 16, 17, 3, 2, 8, 8, 2, 14, 3};

// How much smaller a small plate is.
constexpr float SMALL = 0.19F;

std::string platePicture(int category, int floor, char size) {
  // Floor 1 counts its plates straight on, so category 4 has plate 5. Elsewhere at() throws for a
  // category outside 0 to 22.
  const int plate = floor == 1 ? category + 1 : PLATES.at(category);
  // A zero in front makes two digits: category 12 on floor 0 gives cook/14cook/plate_l_14.png,
  // category 4 on floor 1 gives cook2/05bakery/plate_l_05.png.
  const std::string number = (plate < 10 ? "0" : "") + std::to_string(plate);
  const std::string folder = floor == 1 ? "cook2/" + number + "bakery" : "cook/" + number + "cook";
  return folder + "/plate_" + size + "_" + number + ".png";
}

engine::Sprite* drawStanding(const std::string& picture, int x, int y, engine::Node* layer) {
  return m_kelpmoor->qtGraphics->drawImage(picture, static_cast<float>(x), static_cast<float>(y), layer, 1, 1,
                                           {0.5F, 0});
}

}  // namespace

std::string FoodInfo::getPlate(int category, int floor) {
  return platePicture(category, floor, 'l');
}

std::string FoodInfo::getPlate_s(int category, int floor) {
  return platePicture(category, floor, 's');
}

void FoodInfo::drawSmallFood(int x, int y, engine::Node* layer, bool withSideDishes, int eaten) const {
  drawStanding(getPlate_s(category, floor), x, y, layer);
  drawStanding(getSmallPicture(eaten), x, y, layer);
  if (!withSideDishes) return;
  for (const auto& dish : recipe().sideDishes) {
    // Offsets are kept for the large plate: 100 there becomes 19 here. A negative horizontal scale
    // mirrors the picture.
    engine::Sprite* sprite = m_kelpmoor->qtGraphics->drawImage(
        dish->smallPicture, static_cast<float>(x) + SMALL * static_cast<float>(dish->x),
        static_cast<float>(y) + SMALL * static_cast<float>(dish->y), layer,
        dish->flipped ? -dish->scale : dish->scale, dish->scale);
    if (sprite) sprite->setRotation(static_cast<float>(dish->rotation));
  }
}

void FoodInfo::drawFood(int x, int y, engine::Node* layer, int opacity, float scale,
                        bool withSideDishes) const {
  for (const std::string& picture : {getPlate(category, floor), getLargePicture()}) {
    // The opacity must be 0 to 255, since the cast would turn 256 into 0.
    if (engine::Sprite* sprite = drawStanding(picture, 0, 0, layer))
      sprite->setOpacity(static_cast<std::uint8_t>(opacity));
  }
  if (withSideDishes) {
    int index = 0;
    for (const auto& dish : sideDishes) dish->drawItem(0, 0, index++, layer, opacity);
  }
  // With the anchor at the origin, scaling leaves the plate's point where the layer is put.
  layer->setAnchor(0, 0);
  layer->setScale(scale);
  layer->setPosition(static_cast<float>(x), static_cast<float>(y));
}

void FoodInfo::setFood(int x, int y, engine::Node* layer) const {
  drawStanding(getPlate(category, floor), x, y, layer);
  drawStanding(getLargePicture(), x, y, layer);
  int index = 0;
  for (const auto& dish : sideDishes) dish->setItem(x, y, index++, layer);
}
