#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {
class Button;
class Host;
class Node;
}  // namespace engine

// What a person sees of the running scene. A node is in sight when nothing hides it, a part of it is on the
// screen and no list cuts that part off; what lies before it doesn't count.
namespace app {

// The middle of the part that is in sight, in design units.
std::optional<engine::Vec2> middleInSight(const engine::Node& node);

// From the front to the back.
std::vector<engine::Node*> nodesInSight(engine::Host& host);
// With that name in their layout file.
std::vector<engine::Node*> nodesNamed(engine::Host& host, std::string_view name);
// With that name or selector; an empty one stands for all. Only those that a finger at their middle reaches.
// Those of the frontmost layer come first, in each layer from the top left, as one reads.
std::vector<engine::Button*> buttonsNamed(engine::Host& host, std::string_view name);
// Of labels and of the phone's own text and web views.
std::vector<std::string> textsInSight(engine::Host& host);

// The running scene, a line for each node with its children below it. A hidden node is named and left at
// that.
std::string describeTree(engine::Host& host);

}  // namespace app
