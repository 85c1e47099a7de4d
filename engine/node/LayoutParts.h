#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/node/Timelines.h"

namespace engine {

struct LayoutPlan;

// What a layout's root knows of the nodes that were made of its file's lines: their names and timelines.
class LayoutParts : public Timelines {
 public:
  // `nodes` are in the order of the plan's, which outlives them.
  bool init(const LayoutPlan& plan, std::span<Node* const> nodes);
  // Of a root that `readLayout` returned; none for any other node.
  static LayoutParts* of(const Node* layoutRoot);

  // The file's own nodes come before those of its includes.
  Node* named(std::string_view name) const;

 private:
  const LayoutPlan* m_plan = nullptr;
  std::vector<Weak<Node>> m_nodes;
  std::vector<Weak<LayoutParts>> m_includes;
};

}  // namespace engine
