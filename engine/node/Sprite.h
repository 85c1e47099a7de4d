#pragma once

#include "engine/draw/Texture.h"
#include "engine/node/Node.h"

namespace engine {

// A node that shows a picture.
class PictureNode : public Node {
 public:
  // Without a picture: shows nothing yet.
  bool init();
  // A picture file or a loaded frame; no node comes of a name that is neither.
  bool init(std::string_view picture);
  bool init(const Picture& picture);

  // Texture, rectangle and size change together; position, scale and children stay. With a name that isn't
  // there the node keeps what it shows, and the answer is false.
  bool setPicture(std::string_view picture);
  void setPicture(const Picture& picture);
  const Picture& picture() const { return m_picture; }

 protected:
  // Gives the node the size that its new picture asks for.
  virtual void fitPicture() = 0;

  Picture m_picture;
};

// Shows a picture or a part of one. Its size is that of the part.
class Sprite : public PictureNode {
 public:
  std::string_view kind() const override { return "sprite"; }

  // Gauges cut their picture: the part counts from the texture's upper left corner.
  const Rect& textureRect() const { return m_picture.rect; }
  void setTextureRect(const Rect& rect);

  void setFlippedX(bool flipped) { m_flippedX = flipped; }

 protected:
  void fitPicture() override;
  void draw(Canvas& canvas, const Affine& toPixels) override;

 private:
  bool m_flippedX = false;
};

// A picture whose corners keep their size while its middle stretches to the node's size, which is that of the
// first picture until it is set.
class NineSlice : public PictureNode {
 public:
  std::string_view kind() const override { return "slice"; }

  // The unstretched border in pixels of the picture; a third of it on each side until told otherwise.
  void setBorder(float width, float height) { m_border = {width, height}; }

 protected:
  void fitPicture() override;
  void draw(Canvas& canvas, const Affine& toPixels) override;

 private:
  Size m_border{-1, -1};
};

}  // namespace engine
