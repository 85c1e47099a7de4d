#pragma once

#include "engine/node/Node.h"

namespace engine {

// The root of what is on screen; it has the size of the visible area. One scene runs at a time.
//
// A new one fills the frame, so it is made before what stands in it.
class Scene : public Node {
 public:
  bool init();
  std::string_view kind() const override { return "scene"; }
};

// A screen, a popup, or a group with a place of its own.
class Layer : public Node {
 public:
  // As large as the visible area until told otherwise.
  bool init();
  std::string_view kind() const override { return "layer"; }
};

// A rectangle of one colour, as large as the layer.
class ColorLayer : public Layer {
 public:
  bool init() { return init({BLACK, 255}, {}); }
  bool init(ColorAlpha color, Size size);
  std::string_view kind() const override { return "color"; }

 protected:
  void draw(Canvas& canvas, const Affine& toPixels) override;
};

}  // namespace engine
