/*
 * Shows pictures as nodes, whole, cut or stretched in nine parts. Setting a picture stores it and
 * calls fitPicture, where the kinds differ: a sprite takes the picture's size, a nine-slice only
 * while it has none. Drawing then maps the picture's rectangle onto the node's box.
 */
#include "engine/node/Sprite.h"

#include <algorithm>
#include <array>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Pictures.h"

namespace engine {

bool PictureNode::init() {
  setAnchor(0.5F, 0.5F);
  return true;
}

bool PictureNode::init(std::string_view picture) {
  return init() && setPicture(picture);
}

bool PictureNode::init(const Picture& picture) {
  // Refused before anything in the node changes.
  if (!picture) return false;
  setPicture(picture);
  return init();
}

bool PictureNode::setPicture(std::string_view picture) {
  const Picture found = host().pictures().get(picture);
  if (found) setPicture(found);
  return static_cast<bool>(found);
}

void PictureNode::setPicture(const Picture& picture) {
  m_picture = picture;
  fitPicture();
}

void Sprite::fitPicture() {
  setSize({m_picture.rect.width, m_picture.rect.height});
}

void Sprite::setTextureRect(const Rect& rect) {
  m_picture.rect = rect;
  fitPicture();
}

void Sprite::draw(Canvas& canvas, const Affine& toPixels) {
  if (!m_picture) return;
  const Size box = size();
  // Mirrors within the box, so the node stays in place: at width 40, x 10 goes to 30.
  const Affine place = m_flippedX ? toPixels * Affine{-1, 0, 0, 1, box.width, 0} : toPixels;
  canvas.picture(*m_picture.texture, m_picture.rect, box, place, {color(), opacity()});
}

void NineSlice::fitPicture() {
  // A size of zero counts as not set yet, so the next picture fills it in.
  if (size() == Size{}) setSize({m_picture.rect.width, m_picture.rect.height});
}

namespace {

// One side of the box: where its three parts start and end in the picture and in the node.
struct Cuts {
  std::array<float, 4> picture;
  std::array<float, 4> node;
};

Cuts cuts(float picture, float node, float border) {
  if (border < 0) border = picture / 3;
  // At most half the picture, or the middle part would have a negative size.
  border = std::min(border, picture / 2);
  // A node too small for both borders shows them smaller.
  const float shown = std::min(border, node / 2);
  // A 30 pixel picture with the default border on a node of 100 is cut at 10 and 20, and shown
  // with cuts at 10 and 90.
  return {{0, border, picture - border, picture}, {0, shown, node - shown, node}};
}

}  // namespace

void NineSlice::draw(Canvas& canvas, const Affine& toPixels) {
  if (!m_picture) return;
  const Rect& rect = m_picture.rect;
  const Size box = size();
  const Cuts across = cuts(rect.width, box.width, m_border.width);
  const Cuts down = cuts(rect.height, box.height, m_border.height);
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      const Rect source{rect.x + across.picture[column], rect.y + down.picture[row],
                        across.picture[column + 1] - across.picture[column],
                        down.picture[row + 1] - down.picture[row]};
      const Size part{across.node[column + 1] - across.node[column], down.node[row + 1] - down.node[row]};
      // Picture rows count from the top but the node's space from the bottom: in a box 100 high
      // with a border of 10, the first row stands at y 90.
      const Affine place{1, 0, 0, 1, across.node[column], box.height - down.node[row + 1]};
      canvas.picture(*m_picture.texture, source, part, toPixels * place, {color(), opacity()});
    }
  }
}

}  // namespace engine
