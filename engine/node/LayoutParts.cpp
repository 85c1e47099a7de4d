#include "engine/node/LayoutParts.h"

#include "engine/node/LayoutPlan.h"

namespace engine {

bool LayoutParts::init(const LayoutPlan& plan, std::span<Node* const> nodes) {
  m_plan = &plan;
  m_nodes.assign(nodes.begin(), nodes.end());
  std::vector<Weak<Node>> actors(static_cast<std::size_t>(plan.actors));
  for (std::size_t i = 0; i < nodes.size(); ++i) {
    const NodePlan& line = plan.nodes[i];
    if (line.actor >= 0) actors[line.actor] = nodes[i];
    if (!line.included) continue;
    for (const Ref<Node>& child : nodes[i]->children()) {
      if (LayoutParts* parts = of(child)) m_includes.emplace_back(parts);
    }
  }
  return Timelines::init(plan.timelines, std::move(actors));
}

LayoutParts* LayoutParts::of(const Node* layoutRoot) {
  // Nothing stands further back, so it is the first child.
  if (!layoutRoot || layoutRoot->children().empty()) return nullptr;
  return dynamic_cast<LayoutParts*>(layoutRoot->children().front().get());
}

Node* LayoutParts::named(std::string_view name) const {
  if (name.empty()) return nullptr;
  for (std::size_t i = 0; i < m_nodes.size(); ++i) {
    if (m_plan->nodes[i].name == name) return m_nodes[i];
  }
  for (const LayoutParts* parts : m_includes) {
    if (Node* node = parts ? parts->named(name) : nullptr) return node;
  }
  return nullptr;
}

}  // namespace engine
