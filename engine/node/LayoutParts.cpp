#include "engine/node/LayoutParts.h"

#include <algorithm>
#include <cmath>

#include "engine/input/EditBox.h"
#include "engine/node/Label.h"

namespace engine {

bool LayoutParts::init(const LayoutPlan& plan, std::span<Node* const> nodes, Language language) {
  m_plan = &plan;
  m_language = language;
  std::vector<Part> parts;
  parts.reserve(nodes.size());
  for (std::size_t i = 0; i < nodes.size(); ++i) {
    parts.push_back({nodes[i], {}, {}});
    if (!plan.nodes[i].included) continue;
    // Beside the file's root stand the lines below the include, which are no roots.
    const auto root = std::ranges::find_if(nodes[i]->children(), [](const Node* child) { return of(child); });
    m_includes.emplace_back(of(*root));
  }
  return Timelines::init(plan.timelines, std::move(parts));
}

LayoutParts* LayoutParts::of(const Node* layoutRoot) {
  // Nothing stands further back, so it is the first child.
  if (!layoutRoot || layoutRoot->children().empty()) return nullptr;
  return dynamic_cast<LayoutParts*>(layoutRoot->children().front().get());
}

Node* LayoutParts::named(std::string_view name) const {
  if (name.empty()) return nullptr;
  for (std::size_t i = 0; i < m_parts.size(); ++i) {
    if (m_plan->nodes[i].name == name) return m_parts[i].node;
  }
  for (const LayoutParts* parts : m_includes) {
    if (Node* node = parts ? parts->named(name) : nullptr) return node;
  }
  return nullptr;
}

// Places

void LayoutParts::layOut(std::optional<Size> space, Language language) {
  const std::optional<Size> drawn = m_plan->nodes.front().size;
  if (space && drawn) {
    // A begun unit is filled, too, or what lies behind would show along the edge.
    m_around = {roomFor(std::ceil(space->width) - drawn->width),
                roomFor(std::ceil(space->height) - drawn->height)};
  }
  layOut(m_around, language);
}

// Whole units keep pictures sharp.
LayoutParts::Room LayoutParts::roomFor(float more) {
  return {0, std::floor(more / 2), more};
}

void LayoutParts::layOut(const Rooms& around, Language language) {
  std::vector<Rooms> inside(m_parts.size());
  auto included = m_includes.begin();
  for (std::size_t i = 0; i < m_parts.size(); ++i) {
    const NodePlan& line = m_plan->nodes[i];
    Part& part = m_parts[i];
    inside[i] = place(line, part, line.parent < 0 ? around : inside[line.parent]);
    if (part.node && language != m_language) translate(line, *part.node, language);
    if (!line.included) continue;
    if (LayoutParts* parts = *included++) parts->layOut(inside[i], language);
  }
  m_language = language;
}

// Moves by the difference, so what code has moved keeps its distance.
LayoutParts::Rooms LayoutParts::place(const NodePlan& line, Part& part, const Rooms& around) const {
  Node* node = part.node;
  const Vec2 anchor = node ? node->anchor() : Vec2{};
  std::optional<float> wider, higher;
  if (line.drawnSize) {
    wider = line.size->width - line.drawnSize->width;
    higher = line.size->height - line.drawnSize->height;
  }
  const Change across = stretch(line.across, around.across, anchor.x, wider);
  const Change up = stretch(line.up, around.up, anchor.y, higher);
  const Vec2 moved{across.moved, up.moved};
  const Size grown{across.grown, up.grown};
  if (node && moved != part.moved) node->setPosition(node->position() + moved - part.moved);
  if (node && grown != part.grown) {
    const auto* label = dynamic_cast<const Label*>(node);
    const Size size = label ? label->box() : node->size();
    node->setSize(
        {size.width + grown.width - part.grown.width, size.height + grown.height - part.grown.height});
  }
  part.moved = moved;
  part.grown = grown;
  return {across.inside, up.inside};
}

// `more` is how much larger than drawn an include has made the node itself.
LayoutParts::Change LayoutParts::stretch(const Stretch& rule, const Room& room, float anchor,
                                         std::optional<float> more) {
  const float width = room.end - room.start;
  Change change;
  if (rule.grows) {
    change = {room.start + anchor * width, width, {0, room.middle - room.start, width}};
  } else {
    change.moved = rule.hold ? room.start + std::floor(*rule.hold * width) : room.middle;
    // What stands in a node of fixed size still sees the edges around it.
    if (!more) change.inside = {room.start - change.moved, 0, room.end - change.moved};
  }
  const Room own = roomFor(more.value_or(0));
  change.inside.middle += own.middle;
  change.inside.end += own.end;
  return change;
}

// Texts

// What code has written itself stays.
void LayoutParts::translate(const NodePlan& line, Node& node, Language language) const {
  const std::string& before = line.text[static_cast<int>(m_language)];
  const std::string& after = line.text[static_cast<int>(language)];
  if (auto* label = dynamic_cast<Label*>(&node); label && label->text() == before) label->setText(after);
  if (auto* edit = dynamic_cast<EditBox*>(&node); edit && edit->placeholder() == before)
    edit->setPlaceholder(after);
  if (line.language) node.setVisible(line.language == language && !line.hidden);
}

}  // namespace engine
