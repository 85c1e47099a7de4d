/*
 * Turns a layout's plan into a tree of nodes and connects that tree with the code that asked for
 * it. readLayout finds the plan, has build make one node for each of its lines, brings the result
 * into the current language and last fills the caller's members. Selectors are resolved earlier,
 * while each button is made. Every built plan, an included one too, gets a LayoutParts node below
 * its root; layOut, namedNode and timelines all work by finding that node again.
 */
#include "engine/node/Layout.h"

#include <limits>

#include "engine/Host.h"
#include "engine/input/EditBox.h"
#include "engine/input/ListView.h"
#include "engine/input/PaintedButton.h"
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

// The lowest z there is, so that no z from a file can put a node behind the LayoutParts.
constexpr int BEHIND_ALL = std::numeric_limits<int>::min();

// For whom a layout is read.
struct Reading {
  const Bindings& bindings;
  Language language;
};

const std::string& textOf(const NodePlan& plan, const Reading& reading) {
  return plan.text[static_cast<int>(reading.language)];
}

Node* makeButton(const NodePlan& plan, const Bindings& bindings) {
  Button* button = plan.painted ? create<PaintedButton>() : create<Button>();
  if (!plan.picture.empty()) button->setPicture(Button::State::Normal, plan.picture);
  if (!plan.pressedPicture.empty()) button->setPicture(Button::State::Pressed, plan.pressedPicture);
  if (!plan.disabledPicture.empty()) button->setPicture(Button::State::Disabled, plan.disabledPicture);
  if (plan.border) button->setBorder(plan.border->width, plan.border->height);
  if (!plan.selector.empty()) {
    button->setSelector(plan.selector);
    button->setHandler(bindings.resolveSelector(plan.selector), plan.events);
    // A selector that the bindings don't know resolves to an empty callback, and the button is
    // then disabled. A button whose plan names no selector keeps its initial state.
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

Node* makeEdit(const NodePlan& plan, const std::string& placeholder) {
  auto* edit = create<EditBox>(Size{}, plan.picture);
  edit->setAnchor(0.5F, 0.5F);
  edit->setFontSize(plan.fontSize);
  edit->setPlaceholderFontSize(plan.fontSize);
  if (plan.color) edit->setTextColor(*plan.color);
  edit->setLimit(plan.limit);
  edit->setPlaceholder(placeholder);
  return edit;
}

// Without its picture it shows nothing, but it is there for the code that shows and hides it.
Node* makeParticles(const NodePlan& plan) {
  auto* particles = make<Particles>();
  // A line without a single particle attribute has no rules of its own and takes the defaults.
  particles->init(plan.picture, plan.particles.value_or(ParticleRules{}));
  return particles;
}

Node* build(const LayoutPlan& plan, const Reading& reading);

// The included file's own space starts where the include stands.
Node* makeInclude(const NodePlan& plan, const Reading& reading) {
  // The extra node takes the position, scale and other values of the include's line, while the
  // included root keeps those from its own file. It must be the first child, because homeIn looks
  // for it there.
  auto* place = create<Node>();
  place->addChild(build(*plan.included, reading));
  return place;
}

Node* makeKind(const NodePlan& plan, const Reading& reading) {
  // There is no default case, so that a compiler can warn when a kind is missing here.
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
      return create<Label>(textOf(plan, reading), plan.fontSize, Size{}, plan.align);
    case Kind::Button:
      return makeButton(plan, reading.bindings);
    case Kind::Edit:
      return makeEdit(plan, textOf(plan, reading));
    case Kind::List:
      return create<ListPlace>();
    case Kind::Particles:
      return makeParticles(plan);
    case Kind::Include:
      return makeInclude(plan, reading);
  }
  return nullptr;
}

Node* makeNode(const NodePlan& plan, const Reading& reading) {
  Node* node = makeKind(plan, reading);
  node->setPosition(plan.position);
  // The values every kind shares come after the node is made, so they replace what its making has
  // set: a label starts with an empty box and its anchor in the middle, and gets the plan's size
  // and anchor here.
  if (plan.size) node->setSize(*plan.size);
  if (plan.anchor) node->setAnchor(plan.anchor->x, plan.anchor->y);
  if (plan.scale != Vec2{1, 1}) node->setScale(plan.scale.x, plan.scale.y);
  node->setRotation(plan.rotation);
  // A node without a language belongs to each of them. One marked for English is still built when
  // the layout is read in Korean, only hidden.
  node->setVisible(!plan.hidden && plan.language.value_or(reading.language) == reading.language);
  if (plan.opacity) node->setOpacity(*plan.opacity);
  if (plan.color) node->setColor(*plan.color);
  return node;
}

// What stands below an include's line goes where its file has room for it.
Node* homeIn(const NodePlan& plan, Node* node) {
  // A negative home means the node itself. With a home of 3, children go below node 3 of the
  // included file, which the LayoutParts of the included root can find by its number.
  return plan.home < 0 ? node : LayoutParts::of(node->children().front())->node(plan.home);
}

// Works through the lines once, in order. A parent is looked up by its index among the nodes made
// so far, so its line must come before those of its children. The first line becomes the root,
// hence a plan needs at least one.
Node* build(const LayoutPlan& plan, const Reading& reading) {
  std::vector<Node*> nodes;
  nodes.reserve(plan.nodes.size());
  for (const NodePlan& line : plan.nodes) {
    Node* node = nodes.emplace_back(makeNode(line, reading));
    if (line.parent >= 0) {
      homeIn(plan.nodes[line.parent], nodes[line.parent])->addChild(node, line.z, line.tag);
    } else {
      // A line without a parent is added to nothing here; its z and tag are set directly.
      node->setZ(line.z);
      node->setTag(line.tag);
    }
    if (!line.name.empty()) node->setName(line.name);
  }
  // This has to wait until all lines are done, since it receives the complete list of nodes, in
  // the order of the plan.
  auto* parts = create<LayoutParts>(plan, nodes, reading.language);
  nodes.front()->addChild(parts, BEHIND_ALL);
  parts->play("Default Timeline");
  return nodes.front();
}

}  // namespace

// Each member ends in one of three ways. A node of the right type is stored. A missing node leaves
// the slot untouched and is logged unless the member is optional. A node of another type empties
// the slot and is logged even for an optional member, because bind has run by then.
void Bindings::bindMembers(std::string_view path, const Node* layoutRoot) const {
  for (const Member& member : m_members) {
    Node* node = namedNode(layoutRoot, member.name);
    if (!node && member.isOptional) continue;
    if (node && member.bind(member.slot, node)) continue;
    const std::string fault =
        node ? " is a " + std::string(node->kind()) + ", which the member can't hold" : " isn't there";
    log("[Layout] %s: %s%s; %s asks for it in %s:%u", std::string(path).c_str(),
        std::string(member.name).c_str(), fault.c_str(), member.from.function_name(), member.from.file_name(),
        static_cast<unsigned>(member.from.line()));
  }
}

// When a name was given twice, the first handler wins. An unknown name yields an empty callback,
// which makeButton uses to disable the button.
ButtonCallback Bindings::resolveSelector(std::string_view name) const {
  for (const Selector& selector : m_selectors) {
    if (selector.name == name) return selector.handler;
  }
  return {};
}

Node* readLayout(std::string_view path, const Bindings& bindings) {
  const LayoutPlan* plan = host().layouts().find(path);
  if (!plan) return nullptr;
  Node* root = build(*plan, {bindings, host().layouts().language()});
  // Without a space this only settles the language. Members are bound last, to a tree that is
  // complete.
  layOut(root);
  bindings.bindMembers(path, root);
  return root;
}

void layOut(Node* layoutRoot, std::optional<Size> space) {
  // A node that no layout was built on has no LayoutParts, and the call does nothing.
  if (LayoutParts* parts = LayoutParts::of(layoutRoot)) parts->layOut(space, host().layouts().language());
}

Node* namedNode(const Node* layoutRoot, std::string_view name) {
  const LayoutParts* parts = LayoutParts::of(layoutRoot);
  return parts ? parts->named(name) : nullptr;
}

Timelines* timelines(const Node* layoutRoot) {
  return LayoutParts::of(layoutRoot);
}

}  // namespace engine
