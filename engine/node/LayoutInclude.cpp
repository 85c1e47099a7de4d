/*
 * Hands what an include's line says over to the plan of its file. The change is made in a copy,
 * because the plan that comes in may be shared with other includes: first the values for named
 * nodes, then place and size, then the text. A place that a node of the copy takes over is cleared
 * on the include, so that it doesn't count twice. An include that passes nothing on holds the
 * shared plan itself.
 */
#include <algorithm>
#include <utility>

#include "engine/node/LayoutValues.h"

namespace engine {

namespace {

using layout::setAttribute;

// What an include's line says about the nodes of its file.
class Filling {
 public:
  Filling(NodePlan& include, const LayoutPlan& file) : m_include(include), m_file(file) {}

  LayoutPlan fill() {
    for (const NodePlan::Value& value : m_include.values) set(value);
    if (m_include.size) place();
    if (!m_include.text[0].empty()) taker(Takes::Text, "text").text = m_include.text;
    return std::move(m_file);
  }

 private:
  [[noreturn]] void fail(const std::string& reason) const {
    throw LayoutError(m_include.line, m_include.file + " " + reason);
  }

  NodePlan& taker(Takes what, const char* word) {
    const auto found = std::ranges::find(m_file.nodes, what, &NodePlan::takes);
    if (found == m_file.nodes.end()) fail(std::string("takes no ") + word);
    return *found;
  }

  void set(const NodePlan::Value& value) {
    const auto node = std::ranges::find(m_file.nodes, value.node, &NodePlan::name);
    if (node == m_file.nodes.end()) fail("has no node " + value.node);
    // Kept so that a new size can be measured against the drawn one: 100x50 set to 200x50 leaves
    // drawnSize at 100x50, from which LayoutParts::place gets 100 more across.
    const std::optional<Size> drawn = node->size;
    try {
      setAttribute(*node, value.key, value.value);
    } catch (const std::string& reason) {
      throw LayoutError(m_include.line, reason);
    }
    if (node->size != drawn) node->drawnSize = drawn;
  }

  // The include's place is that of the node which takes it, or else the whole file's.
  void place() {
    const auto found = std::ranges::find(m_file.nodes, Takes::Place, &NodePlan::takes);
    if (found == m_file.nodes.end()) {
      // The include keeps its place and size here; the root's size only tells how much it has
      // grown.
      m_include.drawnSize = m_file.nodes.front().size;
      if (!m_include.drawnSize) fail("has no size from which it could grow");
      return;
    }
    found->position = std::exchange(m_include.position, {});
    found->drawnSize = found->size;
    found->size = std::exchange(m_include.size, std::nullopt);
    // An edge is held by all of it.
    found->across.grows = std::exchange(m_include.across.grows, false);
    found->up.grows = std::exchange(m_include.up.grows, false);
  }

  NodePlan& m_include;
  LayoutPlan m_file;
};

}  // namespace

void fillInclude(NodePlan& include, std::shared_ptr<const LayoutPlan> file) {
  const auto home = std::ranges::find(file->nodes, Takes::Nodes, &NodePlan::takes);
  if (home != file->nodes.end()) include.home = static_cast<int>(home - file->nodes.begin());
  // Asked before fill(), because place() can empty the include's size.
  const bool isPlain = include.values.empty() && !include.size && include.text[0].empty();
  include.included = isPlain ? std::move(file) : std::make_shared<LayoutPlan>(Filling(include, *file).fill());
}

}  // namespace engine
