/*
 * Picks the cupboard pictures for a storage level from a table and puts them on the sprites given.
 * Picture 0 means no cupboard there and hides its sprite.
 */
#include "foodStorage/StorageLook.h"

#include <algorithm>
#include <array>
#include <string>

#include "engine/node/Sprite.h"

namespace {

// The last digits of their pictures by the level, 1 for the first cupboard.
struct Cupboards {
  int lower, upper;
};
constexpr std::array<Cupboards, 20> CUPBOARDS{{
    {1, 0},   {9, 0},   {10, 0},  {11, 0},  {12, 0},  {13, 0},  {13, 1},  {13, 9},  {13, 10}, {13, 11},
    {13, 12}, {13, 13}, {14, 13}, {14, 14}, {15, 14}, {15, 15}, {16, 15}, {16, 16}, {17, 16}, {17, 17},
}};

// Levels beyond either end take the nearest row, so level 25 looks like level 19.
const Cupboards& cupboardsAt(int level) {
  return CUPBOARDS[std::clamp<int>(level, 0, CUPBOARDS.size() - 1)];
}

void draw(engine::Sprite* sprite, int picture) {
  if (!sprite) return;
  sprite->setVisible(picture > 0);
  // Single digits get a leading zero: 9 becomes DECO_05_09.png.
  if (picture > 0)
    sprite->setPicture("deco/DECO_05/DECO_05_" + std::string(picture < 10 ? "0" : "") +
                       std::to_string(picture) + ".png");
}

}  // namespace

bool hasTwoCupboards(int level) {
  return cupboardsAt(level).upper > 0;
}

void drawCupboards(int level, engine::Sprite* lower, engine::Sprite* upper) {
  draw(lower, cupboardsAt(level).lower);
  draw(upper, cupboardsAt(level).upper);
}
