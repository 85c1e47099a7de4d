/*
 * Draws the second floor's room and what goes around the building. drawFence() lays the roof, the
 * railing and the outer wall, all measured by the first floor's size and tile positions. Each of
 * the three first removes by tag what it drew before, so they can be run again whenever a size, a
 * door or a covering changes. drawBuilding() uses the same pieces to draw chosen coverings into a
 * layer given by the caller.
 */
#include "cafe/Cafe.h"
#include "cafe/Stair.h"
#include "deco/OuterWallAccInfo.h"
#include "engine/node/Shapes.h"
#include "shop/Light.h"
#include "shop/MapPieces.h"
#include "shop/ShopTags.h"

using engine::Vec2;

namespace {

constexpr int Z_BACK_RAILING = 320;
constexpr int Z_FRONT_RAILING = 720;
constexpr int Z_OUTER_WALL = 0;
constexpr int Z_WALKWAY = Z_FLOOR + 1;

constexpr int ROOF = 5;      // a floor covering
constexpr int WALKWAY = 27;  // a floor tile

constexpr int TW = Shop::TILE_WIDTH;
constexpr int TH = Shop::TILE_HEIGHT;

}  // namespace

void Cafe::drawShop() {
  Shop::drawShop();
  for (const auto& thing : outerWallAccList) thing->drawItem(this);
}

void Cafe::drawCovering(DecoKind kind, int id) {
  const bool isStair = kind == BACKGROUND;
  if (!isStair && kind != OUTER_WALL && kind != DOOR) return Shop::drawCovering(kind, id);
  Covering& covering = isStair ? stair : kind == DOOR ? door : outerWall;
  // drawOuterWall() reads the ids from the members, so the id to be shown is put there for the
  // length of the drawing. The cafe's own id must be put back afterwards, or the covering would
  // count as changed.
  const int own = std::exchange(covering.id, id);
  if (isStair) {
    firstFloor().thing<Stair>()->draw();
  } else {
    drawOuterWall();
  }
  covering.id = own;
}

// --- The room ---

// The two places by which guests come in stay open. The piece behind them is cut where the opening's floor
// meets it.
void Cafe::drawWall(engine::Node* layer, const std::string& picture) const {
  Shop::drawWall(layer, picture);
  layer->removeChild(TAG_WALL_OPENING);
  // In a cafe of 8 by 8 this is 12. Pieces 12 and 13 give way to the opening's picture, which
  // takes over the position of 12, so that position is read before the removal. Piece 14 is the
  // one behind, which gets cut.
  const int first = sizeH + landing()[0].y;
  engine::Node* before = layer->child(TAG_WALL + first);
  if (!before) return;
  put(layer, variant(picture, "_f"), TOP_LEFT, before->position(), Z_WALL, TAG_WALL_OPENING);
  removeTags(layer, TAG_WALL + first, TAG_WALL + first + 2);

  // The reference holds the piece between its removal from the layer and its return inside the
  // clip node.
  const engine::Ref<engine::Node> behind = layer->child(TAG_WALL + first + 2);
  if (!behind) return;
  auto* clip = engine::create<engine::ClipNode>(std::vector<Vec2>{{0, 0}, {0, -11}, {22, 0}}, true);
  clip->setPosition(behind->position());
  behind->removeFromParent();
  // The clip node now has the piece's position, so the piece itself goes to its origin; otherwise
  // the offset would count twice.
  behind->setPosition(0, 0);
  clip->addChild(behind);
  // The clip node also inherits the piece's tag, so whoever looks for this place of the wall by
  // tag still finds something there.
  layer->addChild(clip, Z_WALL, TAG_WALL + first + 2);
}

// --- Around the building ---

void Cafe::drawFence() {
  drawRoof(shopLayer(), isDark());
  drawRailing();
  drawOuterWall();
}

void Cafe::drawBuilding(engine::Node* layer, int floorId, int wallId, int outerWallId) const {
  const std::string& picture = pictureOf(1, OUTER_WALL, outerWallId);
  drawRoof(layer, false);
  drawRoom(layer, floorId, wallId);
  drawOuterEnds(layer, picture);
  for (int place = 0; place < firstFloor().sizeH + firstFloor().sizeV; ++place)
    drawOuterPiece(layer, picture, place);
}

// Where the first floor has nothing above it. From there the way leads to the stair.
void Cafe::drawRoof(engine::Node* layer, bool isNight) const {
  const Shop& below = firstFloor();
  removeTags(layer, TAG_ROOF, TAG_ROOF + MAX_TILES * MAX_TILES);
  removeTags(layer, TAG_WALKWAY, TAG_WALKWAY + MAX_TILES * MAX_TILES);
  // MAX_TILES * x + y gives each tile a tag of its own as long as both stay below MAX_TILES, and
  // keeps the tags inside the ranges removed above.
  const auto lay = [&](DecoKind kind, int id, Tile tile, int z, int tag) {
    const std::string& picture = pictureOf(0, kind, id);
    put(layer, isNight ? variant(picture, "_n") : picture, TOP_LEFT, below.getTileXY(tile.x, tile.y), z,
        tag + MAX_TILES * tile.x + tile.y);
  };
  // The cafe covers the first floor's first sizeH columns and its last sizeV rows. With 12 by 12
  // below and 8 by 8 up here, firstRow is 4: the roof takes the columns from 8 on and the rows
  // below 4. The way to the stair runs over columns 8 to 11 in rows 8 and 9, one z above the roof
  // tiles.
  const int firstRow = below.sizeV - sizeV;
  for (int x = 0; x < below.sizeH; ++x) {
    for (int y = 0; y < below.sizeV; ++y)
      if (x >= sizeH || y < firstRow) lay(FLOOR, ROOF, {x, y}, Z_FLOOR, TAG_ROOF);
    if (x < sizeH) continue;
    for (const Tile& arriving : landing())
      lay(FLOOR_TILE, WALKWAY, {x, firstRow + arriving.y}, Z_WALKWAY, TAG_WALKWAY);
  }
}

// Along the front edges, and where there is a roof also along the back ones. The way to the stair stays open.
void Cafe::drawRailing() {
  removeTags(shopLayer(), TAG_RAILING, TAG_RAILING_END);
  const Shop& below = firstFloor();
  const std::string base = pictureOf(0, FENCE, fence.id) + (isDark() ? "_n" : "");
  const int h = below.sizeH;
  const int v = below.sizeV;
  // Counted up with every piece, so that the removal by range at the top catches them all at the
  // next drawing.
  int tag = TAG_RAILING;
  const auto piece = [&](const char* end, Tile tile, Vec2 offset, int z) {
    return put(shopLayer(), base + end, BOTTOM_LEFT, below.getTileXY(tile.x, tile.y) + offset, z, tag++);
  };
  for (int y = 0; y < v; ++y) piece("_a.png", {0, y}, {-10, -2 * TH - 7}, Z_FRONT_RAILING);
  for (int x = h - 1; x >= 0; --x) piece("_c.png", {x, v - 1}, {TW, -2 * TH - 7}, Z_FRONT_RAILING);
  put(shopLayer(), base + "_b.png", BOTTOM, below.getTileXY(0, v - 1) + Vec2{TW, -2 * TH - 7},
      Z_FRONT_RAILING, tag++);
  if (sizeV == v) return;
  // The z falls by one with each tile, so a piece lies over the next one where the two overlap.
  for (int x = 0; x < h; ++x) piece("_c.png", {x, 0}, {-10, -TH - 7}, Z_BACK_RAILING - x);
  put(shopLayer(), base + "_b.png", BOTTOM, below.getTileXY(h - 1, 0) + Vec2{TW, -7}, Z_BACK_RAILING, tag++);
  if (sizeH == h) return;

  constexpr int besideWay = 4;
  for (int i = 0; i < v; ++i) {
    // i counts from the front row backwards, so 2 and 3 are the rows v - 3 and v - 4, where
    // landing() puts the way. With 12 rows these are 9 and 8. A change to landing() needs the same
    // change here and in besideWay.
    if (i == 2 || i == 3) continue;
    engine::Sprite* drawn = piece("_a.png", {h - 1, v - 1 - i}, {TW, -TH - 7}, Z_BACK_RAILING - i);
    if (!drawn || i != besideWay) continue;
    engine::Rect part = drawn->textureRect();
    // The piece next to the way is shortened by 10, and a post closes its end.
    part.width -= 10;
    drawn->setTextureRect(part);
    engine::Sprite* post =
        put(shopLayer(), base + "_b.png", BOTTOM, drawn->position(), Z_BACK_RAILING - i, tag++);
    if (!post) continue;
    const float width = post->size().width;
    // The offset depends on the post's width: one that is 20 wide moves by TW and 5.
    post->setPosition(post->position() + Vec2{TW + width / 2 - 10, 10 - width / 4});
  }
}

// --- The outer wall, along the first floor's front edges. Its door stands over the first floor's. ---

Vec2 Cafe::getPiecePlace(int place) const {
  return firstFloor().getOuterWallAccTileXY(place) - Vec2{TH, 275};
}

void Cafe::drawOuterEnds(engine::Node* layer, const std::string& picture) const {
  const int last = firstFloor().sizeV + firstFloor().sizeH - 1;
  put(layer, variant(picture, "_e"), BOTTOM_RIGHT, getPiecePlace(0) + Vec2{0, TH}, Z_OUTER_WALL,
      TAG_OUTER_WALL_LEFT_END);
  put(layer, variant(picture, "_f"), BOTTOM_LEFT, getPiecePlace(last) + Vec2{TW, TH}, Z_OUTER_WALL,
      TAG_OUTER_WALL_RIGHT_END);
}

// To the corner the wall falls, and from there it rises.
void Cafe::drawOuterPiece(engine::Node* layer, const std::string& picture, int place, Vec2 corner) const {
  put(layer, place < firstFloor().sizeV ? variant(picture, "_d") : picture, BOTTOM_LEFT,
      getPiecePlace(place) - corner, Z_OUTER_WALL, TAG_OUTER_WALL + place);
}

void Cafe::drawOuterWall() {
  engine::Node* layer = shopLayer();
  // The clip node from drawGap() is tagged TAG_OUTER_WALL + gap.first, so it falls into this range
  // and goes together with the pieces inside it. The + 1 takes in the right end as well.
  removeTags(layer, TAG_OUTER_WALL, TAG_OUTER_WALL_RIGHT_END + 1);
  layer->removeChild(TAG_OUTER_DOOR);
  const Shop& below = firstFloor();
  const std::string picture = outdoors(pictureOf(1, OUTER_WALL, outerWall.id));
  drawOuterEnds(layer, picture);
  const Gap gap = getGap();
  // For an empty gap this stays null. The loop then finds no place beside the door, so the pointer
  // isn't used.
  engine::Node* besideDoor = gap.last < gap.first ? nullptr : drawGap(gap);
  for (int place = 0; place < below.sizeH + below.sizeV; ++place) {
    // Pieces beside the door become children of the clip node, so its position is taken off
    // theirs.
    const bool isBesideDoor = place >= gap.first && place <= gap.last;
    drawOuterPiece(isBesideDoor ? besideDoor : layer, picture, place,
                   isBesideDoor ? besideDoor->position() : Vec2{});
  }
  for (const auto& thing : outerWallAccList) {
    thing->resetPosition();
    thing->clipWall();
  }
}

// The door, and the node whose pieces leave room for it.
engine::Node* Cafe::drawGap(const Gap& gap) {
  struct Cut {
    std::vector<Vec2> polygon;
    Vec2 door;
  };
  // In the middle of three pieces; at an end of the wall there are only two.
  static const Cut onLeft{{{36, 228}, {174, 158}, {174, -69}, {36, 0}}, {3 * TW - 34, -2 * TH + 17}};
  static const Cut atLeftEnd{{{0, 245}, {140, 175}, {140, -70}, {0, 0}}, {2 * TW, -TH}};
  static const Cut onRight{{{36, 228}, {174, 297}, {174, 69}, {36, 0}}, {36, 18}};
  static const Cut atRightEnd{{{0, 210}, {140, 280}, {140, 70}, {0, 0}}, {0, 0}};
  // getGap() never lets a gap reach around the corner, so its first place is enough to tell the
  // wall.
  const bool isLeft = gap.first < firstFloor().sizeV;
  // A gap of 3 to 5 has three places, 5 - 3 being 2, and gets the cut for the middle. One of 0 to
  // 1 gets the cut for an end.
  const bool isWhole = gap.last - gap.first == 2;
  const Cut& cut = isLeft ? (isWhole ? onLeft : atLeftEnd) : (isWhole ? onRight : atRightEnd);

  const Vec2 place = getPiecePlace(gap.first);
  auto* pieces = engine::create<engine::ClipNode>(cut.polygon, true);
  pieces->setPosition(place);
  shopLayer()->addChild(pieces, Z_OUTER_WALL, TAG_OUTER_WALL + gap.first);
  engine::Sprite* drawn = put(shopLayer(), pictureOf(1, DOOR, door.id), isLeft ? BOTTOM_RIGHT : BOTTOM_LEFT,
                              place + cut.door, firstFloor().getOuterWallDoorSortIndex(), TAG_OUTER_DOOR);
  // One picture serves both walls. On the left one it is mirrored and placed by its right corner
  // instead of its left.
  if (drawn) drawn->setFlippedX(isLeft);
  return pieces;
}
