#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "engine/node/LayoutPlan.h"
#include "engine/node/Timelines.h"

namespace engine {

// What a layout's root knows of the nodes that were made of its file's lines: their names, their timelines,
// and what another size or language makes of them.
class LayoutParts : public Timelines {
 public:
  // `nodes` are in the order of the plan's, which outlives them.
  bool init(const LayoutPlan& plan, std::span<Node* const> nodes, Language language);
  // Of a root that `readLayout` returned; none for any other node.
  static LayoutParts* of(const Node* layoutRoot);

  // The file's own nodes come before those of its includes.
  Node* named(std::string_view name) const;
  // Of a line, by its place in the plan.
  Node* node(int line) const { return m_parts[line].node; }

  // The space that the root has in its parent; none leaves it as it is.
  void layOut(std::optional<Size> space, Language language);

 private:
  // How far the edges around a node's children, and what keeps to the middle between them, have moved along
  // one axis from where they were drawn.
  struct Room {
    float start = 0;  // the left or lower edge
    float middle = 0;
    float end = 0;
  };
  struct Rooms {
    Room across, up;
  };
  struct Change {
    float moved = 0, grown = 0;
    Room inside;
  };

  static Room roomFor(float more);
  static Change stretch(const Stretch& rule, const Room& room, float anchor, std::optional<float> more);
  Rooms place(const NodePlan& line, Part& part, const Rooms& around) const;
  void layOut(const Rooms& around, Language language);
  void translate(const NodePlan& line, Node& node, Language language) const;

  const LayoutPlan* m_plan = nullptr;
  std::vector<Weak<LayoutParts>> m_includes;  // in the order of their lines
  Rooms m_around;
  Language m_language = Language::Korean;
};

}  // namespace engine
