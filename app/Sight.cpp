/*
 * Works out what can be seen and touched in the running scene, and puts the node tree into text.
 * The lists of nodes, buttons and label texts all start from nodesInSight, which walks the tree in
 * drawing order, keeps the nodes for which middleInSight finds a point and turns the order round.
 * describeTree goes its own way down the tree and names some hidden nodes too. Nothing is kept
 * between calls, and the pointers handed out are those of the live tree, so they hold no longer
 * than its nodes.
 */
#include "app/Sight.h"

#include <algorithm>
#include <array>
#include <functional>
#include <tuple>
#include <utility>

#include "app/Text.h"
#include "engine/Host.h"
#include "engine/input/Button.h"
#include "engine/input/Input.h"
#include "engine/node/Label.h"
#include "engine/node/Sprite.h"
#include "engine/system/NativeViews.h"

namespace app {

using engine::Button;
using engine::Host;
using engine::Label;
using engine::NativeViews;
using engine::Node;
using engine::Picture;
using engine::Rect;
using engine::Vec2;

namespace {

// The upright box around the four transformed corners. For a turned node it is larger than the
// node: a square of 100 turned by 45 degrees gets a box about 141 wide, with the same middle.
Rect boxOnScreen(const Node& node) {
  const engine::Affine toScreen = node.toScreen();
  const engine::Size size = node.size();
  const std::array corners{toScreen.apply({0, 0}), toScreen.apply({size.width, 0}),
                           toScreen.apply({size.width, size.height}), toScreen.apply({0, size.height})};
  const auto [left, right] = std::ranges::minmax(corners, {}, &Vec2::x);
  const auto [low, high] = std::ranges::minmax(corners, {}, &Vec2::y);
  return {left.x, low.y, right.x - left.x, high.y - low.y};
}

// In drawing order, as Node::drawChildren walks.
void walk(Node& node, const std::function<void(Node&)>& visit) {
  if (!node.isVisible()) return;
  // Relies on children that stand in rising order of z. With z of -1, 0 and 3 the first is visited
  // before the node itself, the other two after it.
  const auto inFront =
      std::ranges::find_if(node.children(), [](const Node* child) { return child->z() >= 0; });
  for (auto child = node.children().begin(); child != inFront; ++child) walk(**child, visit);
  visit(node);
  for (auto child = inFront; child != node.children().end(); ++child) walk(**child, visit);
}

// The child of the scene that the node belongs to: a popup, the map, the buttons along the screen's edge.
const Node* layerOf(const Node* node) {
  while (node->parent() && node->parent()->parent()) node = node->parent();
  // The scene itself and its direct children come back as they are.
  return node;
}

std::string describePicture(const Picture& picture) {
  if (!picture) return "";
  const Rect& part = picture.rect;
  return fill(" picture {} [{} {} {} {}]", picture.name, part.x, part.y, part.width, part.height);
}

std::string describe(const Node& node) {
  std::string line(node.kind());
  if (!node.name().empty()) line += " " + node.name();
  if (node.tag() != engine::NO_TAG) line += fill(" tag {}", node.tag());
  // Adding 0 turns a negative zero into a plain one.
  line += fill(" z {} at {},{}", node.z(), node.x() + 0, node.y() + 0);
  // An even scale is told as one number, an uneven one as two, and a scale of 1 not at all.
  if (node.scaleX() != node.scaleY()) {
    line += fill(" scale {},{}", node.scaleX(), node.scaleY());
  } else if (node.scaleX() != 1) {
    line += fill(" scale {}", node.scaleX());
  }
  if (!node.isVisible()) line += " hidden";
  if (const auto* label = dynamic_cast<const Label*>(&node)) line += fill(" \"{}\"", label->text());
  if (const auto* shown = dynamic_cast<const engine::PictureNode*>(&node))
    line += describePicture(shown->picture());
  if (const auto* button = dynamic_cast<const Button*>(&node)) {
    line += describePicture(button->picture(Button::State::Normal));
    if (!button->selector().empty()) line += " selector " + button->selector();
    if (!button->isEnabled()) line += " disabled";
  }
  return line;
}

// A hidden node without name and tag is left out with all below it. Others get a line, indented by
// two spaces a level, so six at depth 3.
void describeBelow(const Node& node, int depth, std::string& text) {
  if (!node.isVisible() && node.name().empty() && node.tag() == engine::NO_TAG) return;
  text += std::string(2 * static_cast<std::size_t>(depth), ' ') + describe(node) + "\n";
  if (!node.isVisible()) return;
  for (const Node* child : node.children()) describeBelow(*child, depth + 1, text);
}

}  // namespace

// Cuts the box to the screen before it takes the middle: a box from -40 to 60 gives x 30, not 10.
// A node squashed to nothing, as by a scale of 0, has no determinant and no middle.
std::optional<Vec2> middleInSight(const Node& node) {
  if (!node.isShown() || node.toScreen().determinant() == 0) return std::nullopt;
  const Rect box = boxOnScreen(node);
  const engine::Size screen = engine::host().visibleSize();
  const float left = std::max(box.x, 0.0F);
  const float low = std::max(box.y, 0.0F);
  const float right = std::min(box.right(), screen.width);
  const float high = std::min(box.top(), screen.height);
  if (left > right || low > high) return std::nullopt;

  const Vec2 middle{(left + right) / 2, (low + high) / 2};
  // Each ancestor has to admit this one point. When one refuses it, no other point of the node is
  // tried.
  for (const Node* above = node.parent(); above; above = above->parent()) {
    if (!above->admitsTouch(middle)) return std::nullopt;
  }
  return middle;
}

std::vector<Node*> nodesInSight(Host& host) {
  std::vector<Node*> nodes;
  if (!host.runningScene()) return nodes;
  walk(*host.runningScene(), [&](Node& node) { nodes.push_back(&node); });
  std::erase_if(nodes, [](const Node* node) { return !middleInSight(*node); });
  std::ranges::reverse(nodes);
  return nodes;
}

// Keeps the order from front to back. An empty name finds the nodes without one here, not all of
// them as in buttonsNamed.
std::vector<Node*> nodesNamed(Host& host, std::string_view name) {
  std::vector<Node*> nodes = nodesInSight(host);
  std::erase_if(nodes, [&](const Node* node) { return node->name() != name; });
  return nodes;
}

std::vector<Button*> buttonsNamed(Host& host, std::string_view name) {
  struct Found {
    Button* button;
    std::size_t layer;  // counted from the front
    Vec2 place;
  };
  std::vector<Found> found;
  const Node* layer = nullptr;
  std::size_t layers = 0;
  for (Node* node : nodesInSight(host)) {
    auto* button = dynamic_cast<Button*>(node);
    if (!button || !(name.empty() || button->name() == name || button->selector() == name)) continue;
    // nodesInSight kept just the nodes that have a middle, so there is a value to take.
    const Vec2 place = *middleInSight(*node);
    if (host.input().takerAt(place) != node) continue;
    if (std::exchange(layer, layerOf(node)) != layer) ++layers;
    found.push_back({button, layers, place});
  }
  // y grows upwards, so its negative puts the higher button first. Within a layer, places
  // (50,300), (10,300) and (10,400) come out as (10,400), (10,300), (50,300).
  std::ranges::stable_sort(found, [](const Found& a, const Found& b) {
    return std::tuple(a.layer, -a.place.y, a.place.x) < std::tuple(b.layer, -b.place.y, b.place.x);
  });
  std::vector<Button*> buttons(found.size());
  std::ranges::transform(found, buttons.begin(), &Found::button);
  return buttons;
}

std::vector<std::string> textsInSight(Host& host) {
  std::vector<std::string> texts;
  for (const NativeViews::View& view : host.nativeViews().views()) {
    if (!view.visible) continue;
    // Text and address become entries of their own, ahead of those of the labels.
    for (const std::string& text : {view.text, view.address}) {
      if (!text.empty()) texts.push_back(text);
    }
  }
  for (const Node* node : nodesInSight(host)) {
    const auto* label = dynamic_cast<const Label*>(node);
    if (label && label->opacity() > 0 && !label->text().empty()) texts.push_back(label->text());
  }
  return texts;
}

// Native views follow the tree, hidden ones too, and are listed even when no scene runs.
std::string describeTree(Host& host) {
  std::string text;
  if (host.runningScene()) describeBelow(*host.runningScene(), 0, text);
  for (const NativeViews::View& view : host.nativeViews().views()) {
    text += fill("native {} at {},{} size {},{}{} \"{}\" {}\n", view.kind, view.rect.x, view.rect.y,
                 view.rect.width, view.rect.height, view.visible ? "" : " hidden", view.text, view.address);
  }
  return text;
}

}  // namespace app
