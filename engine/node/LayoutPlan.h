#pragma once

#include <array>
#include <map>
#include <memory>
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

enum class Language { Korean, English };

// What a node does along one axis when there is more room than its file was drawn for. Without either it
// keeps to the middle, as what stands around it does.
struct Stretch {
  std::optional<float>
      hold;            // the share of the new room that comes before it: 0 left or bottom, 1 right or top
  bool grows = false;  // it takes the new room itself
};

// What an include's line passes on to a node of its file.
enum class Takes { Nothing, Place, Text, Nodes };

// What one line of a layout file says about its node. What it leaves out is the default of the node's kind.
struct NodePlan {
  enum class Kind { Layer, Node, Color, Sprite, Slice, Label, Button, Edit, List, Particles, Include };

  Kind kind = Kind::Node;
  int line = 0;
  int parent = -1;  // index in the plan; a parent stands before its children

  std::string name;
  int tag = NO_TAG;
  int z = 0;
  Vec2 position;
  std::optional<Size> size;
  std::optional<Size>
      drawnSize;  // for which what stands in it was drawn, where an include has set another one
  Stretch across;
  Stretch up;
  std::optional<Vec2> anchor;
  Vec2 scale{1, 1};
  float rotation = 0;
  bool hidden = false;
  std::optional<Language> language;  // the only one in which it shows
  std::optional<std::uint8_t> opacity;
  std::optional<Color> color;

  std::string picture;
  std::string pressedPicture;
  std::string disabledPicture;
  std::optional<Size> border;

  std::array<std::string, 2> text;  // by Language
  float fontSize = 24;
  Align align = Align::Center;
  int limit = -1;

  std::string selector;
  int events = RELEASE_ONLY;
  bool painted = false;  // takes touches only there

  std::optional<ParticleRules> particles;

  Takes takes = Takes::Nothing;

  // Of an include.
  struct Value {
    std::string node, key, value;
  };
  std::string file;
  std::vector<Value> values;                   // for nodes of the file
  std::shared_ptr<const LayoutPlan> included;  // the file, with what this line passes on
  int home = -1;                               // the node of it that holds what stands below the include
};

// A layout file as it was read: nodes can be made of it any number of times.
struct LayoutPlan {
  using Styles = std::map<std::string, NodePlan, std::less<>>;

  Styles styles;  // by "label.caption"
  std::vector<NodePlan> nodes;
  std::vector<TimelinePlan> timelines;
};

// Why a text is no layout, and in which line.
struct LayoutError : std::runtime_error {
  LayoutError(int at, const std::string& reason) : std::runtime_error(reason), line(at) {}
  int line;
};

// Reads a layout file's text. `shared` are the styles of all files. Throws a LayoutError.
LayoutPlan parseLayout(std::string_view text, const LayoutPlan::Styles& shared);
// Gives an include its file, in which the include's line has set what it passes on. Throws a LayoutError.
void fillInclude(NodePlan& include, std::shared_ptr<const LayoutPlan> file);

}  // namespace engine
