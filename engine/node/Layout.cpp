#include "engine/node/Layout.h"

#include <limits>

#include "engine/Host.h"
#include "engine/node/Label.h"
#include "engine/node/LayoutParts.h"
#include "engine/node/Layouts.h"
#include "engine/node/Particles.h"
#include "engine/node/Scene.h"
#include "engine/node/Sprite.h"
#include "engine/system/Log.h"

namespace engine {

namespace {

using Kind = NodePlan::Kind;

constexpr int BEHIND_ALL = std::numeric_limits<int>::min();

Node* makeButton(const NodePlan& plan, const Bindings& bindings) {
  auto* button = create<Button>();
  if (!plan.picture.empty()) button->setPicture(Button::State::Normal, plan.picture);
  if (!plan.pressedPicture.empty()) button->setPicture(Button::State::Pressed, plan.pressedPicture);
  if (!plan.disabledPicture.empty()) button->setPicture(Button::State::Disabled, plan.disabledPicture);
  if (plan.border) button->setBorder(plan.border->width, plan.border->height);
  if (!plan.selector.empty()) {
    button->setSelector(plan.selector);
    button->setHandler(bindings.resolveSelector(plan.selector), plan.events);
    button->setEnabled(static_cast<bool>(button->handler()));
  }
  return button;
}

Node* makeSprite(const NodePlan& plan) {
  auto* sprite = create<Sprite>();
  if (!plan.picture.empty()) sprite->setPicture(plan.picture);
  return sprite;
}

Node* makeSlice(const NodePlan& plan) {
  auto* slice = create<NineSlice>();
  if (!plan.picture.empty()) slice->setPicture(plan.picture);
  if (plan.border) slice->setBorder(plan.border->width, plan.border->height);
  return slice;
}

// Without its picture it shows nothing, but it is there for the code that shows and hides it.
Node* makeParticles(const NodePlan& plan) {
  auto* particles = make<Particles>();
  particles->init(plan.picture, plan.particles.value_or(ParticleRules{}));
  return particles;
}

Node* build(const LayoutPlan& plan, const Bindings& bindings);

// The included file's own space starts where the include stands.
Node* makeInclude(const NodePlan& plan, const Bindings& bindings) {
  auto* place = create<Node>();
  place->addChild(build(*plan.included, bindings));
  return place;
}

Node* makeKind(const NodePlan& plan, const Bindings& bindings) {
  switch (plan.kind) {
    case Kind::Layer:
      return create<Layer>();
    case Kind::Node:
      return create<Node>();
    case Kind::Color:
      return create<ColorLayer>(ColorAlpha{BLACK, 255}, host().visibleSize());
    case Kind::Sprite:
      return makeSprite(plan);
    case Kind::Slice:
      return makeSlice(plan);
    case Kind::Label:
      return create<Label>(plan.text, plan.fontSize, Size{}, plan.align);
    case Kind::Button:
      return makeButton(plan, bindings);
    case Kind::Particles:
      return makeParticles(plan);
    case Kind::Include:
      return makeInclude(plan, bindings);
  }
  return nullptr;
}

Node* makeNode(const NodePlan& plan, const Bindings& bindings) {
  Node* node = makeKind(plan, bindings);
  node->setPosition(plan.position);
  if (plan.size) node->setSize(*plan.size);
  if (plan.anchor) node->setAnchor(plan.anchor->x, plan.anchor->y);
  if (plan.scale != Vec2{1, 1}) node->setScale(plan.scale.x, plan.scale.y);
  node->setRotation(plan.rotation);
  node->setVisible(!plan.hidden);
  if (plan.opacity) node->setOpacity(*plan.opacity);
  if (plan.color) node->setColor(*plan.color);
  return node;
}

Node* build(const LayoutPlan& plan, const Bindings& bindings) {
  std::vector<Node*> nodes;
  nodes.reserve(plan.nodes.size());
  for (const NodePlan& line : plan.nodes) {
    Node* node = nodes.emplace_back(makeNode(line, bindings));
    if (line.parent >= 0) {
      nodes[line.parent]->addChild(node, line.z, line.tag);
    } else {
      node->setZ(line.z);
      node->setTag(line.tag);
    }
    if (line.name.empty()) continue;
    node->setName(line.name);
    bindings.bindMember(line.name, node);
  }
  auto* parts = create<LayoutParts>(plan, nodes);
  nodes.front()->addChild(parts, BEHIND_ALL);
  parts->play("Default Timeline");
  return nodes.front();
}

}  // namespace

void Bindings::bindMember(std::string_view name, Node* node) const {
  for (const Member& member : m_members) {
    if (member.name != name || member.bind(member.slot, node)) continue;
    log("[Layout] %s (%s:%u): the layout's %.*s is a %.*s, which the member can't hold",
        member.from.function_name(), member.from.file_name(), static_cast<unsigned>(member.from.line()),
        static_cast<int>(name.size()), name.data(), static_cast<int>(node->kind().size()),
        node->kind().data());
  }
}

ButtonCallback Bindings::resolveSelector(std::string_view name) const {
  for (const Selector& selector : m_selectors) {
    if (selector.name == name) return selector.handler;
  }
  return {};
}

Node* readLayout(std::string_view path, const Bindings& bindings) {
  const LayoutPlan* plan = host().layouts().find(path);
  return plan ? build(*plan, bindings) : nullptr;
}

Node* namedNode(const Node* layoutRoot, std::string_view name) {
  const LayoutParts* parts = LayoutParts::of(layoutRoot);
  return parts ? parts->named(name) : nullptr;
}

Timelines* timelines(const Node* layoutRoot) {
  return LayoutParts::of(layoutRoot);
}

}  // namespace engine
