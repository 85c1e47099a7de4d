#pragma once

#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/input/Button.h"
#include "engine/node/Label.h"
#include "engine/node/Particles.h"
#include "engine/node/TimelinePlan.h"

namespace engine {

struct LayoutPlan;

// What one line of a layout file says about its node. What it leaves out is the default of the node's kind.
struct NodePlan {
  enum class Kind { Layer, Node, Color, Sprite, Slice, Label, Button, Particles, Include };

  Kind kind = Kind::Node;
  int line = 0;
  int parent = -1;  // index in the plan; a parent stands before its children
  int actor = -1;   // index among the nodes that timelines change

  std::string name;
  int tag = NO_TAG;
  int z = 0;
  Vec2 position;
  std::optional<Size> size;
  std::optional<Vec2> anchor;
  Vec2 scale{1, 1};
  float rotation = 0;
  bool hidden = false;
  std::optional<std::uint8_t> opacity;
  std::optional<Color> color;

  std::string picture;
  std::string pressedPicture;
  std::string disabledPicture;
  std::optional<Size> border;

  std::string text;
  float fontSize = 24;
  Align align = Align::Center;

  std::string selector;
  int events = RELEASE_ONLY;

  std::optional<ParticleRules> particles;

  std::string file;                      // of an include
  const LayoutPlan* included = nullptr;  // the same, read
};

// A layout file as it was read: nodes can be made of it any number of times.
struct LayoutPlan {
  using Styles = std::map<std::string, NodePlan, std::less<>>;

  Styles styles;  // by "label.caption"
  std::vector<NodePlan> nodes;
  int actors = 0;
  std::vector<TimelinePlan> timelines;
};

// Why a text is no layout, and in which line.
struct LayoutError : std::runtime_error {
  LayoutError(int at, const std::string& reason) : std::runtime_error(reason), line(at) {}
  int line;
};

// Reads a layout file's text. `shared` are the styles of all files. Throws a LayoutError.
LayoutPlan parseLayout(std::string_view text, const LayoutPlan::Styles& shared);

}  // namespace engine
