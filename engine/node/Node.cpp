/*
 * Keeps the tree of nodes and walks it for drawing. A parent holds its children by Ref, sorted by
 * z and then by arrival, while a child points back plainly, so adding and removing change the
 * list, the pointer and the draw step totals together. Places multiply up the chain of parents to
 * reach the screen. A drawing walk goes down from visit to drawChildren and on to each child's
 * visit.
 */
#include "engine/node/Node.h"

#include <algorithm>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/system/Scheduler.h"

namespace engine {

// A child that someone else still holds outlives its parent, and its plain pointer up must not
// dangle.
Node::~Node() {
  for (const Ref<Node>& child : m_children) child->m_parent = nullptr;
}

void Node::addChild(Node* child) {
  if (child) addChild(child, child->m_z);
}

void Node::addChild(Node* child, int z) {
  if (child) addChild(child, z, child->m_tag);
}

void Node::addChild(Node* child, int z, int tag) {
  // A node can't go into itself or below its own descendants: the walks up the parents would never
  // end.
  if (!child || child == this || isBelow(child)) return;
  // The old parent's Ref may be the last one, and the removal would then destroy the child.
  const Ref<Node> held = child;
  child->removeFromParent();
  child->m_z = z;
  child->m_tag = tag;
  if (m_children.empty()) m_arrivals = 0;
  // Set before the insertion, which finds the place by z and arrival.
  child->m_arrival = m_arrivals++;
  insert(child);
  child->m_parent = this;
  countDrawSteps(child->m_drawSteps);
}

// Where the child stands among the others, or would stand.
std::vector<Ref<Node>>::iterator Node::placeOf(const Node* child) {
  // With children (0, 0), (0, 1) and (5, 2), a newcomer (0, 3) lands third, before the higher z.
  return std::ranges::lower_bound(m_children, std::pair(child->m_z, child->m_arrival), {},
                                  [](const Node* other) { return std::pair(other->m_z, other->m_arrival); });
}

void Node::insert(Node* child) {
  m_children.insert(placeOf(child), Ref<Node>(child));
}

Ref<Node> Node::take(Node* child) {
  // The search goes by key, so z and arrival must still be those the child was inserted with.
  const auto found = placeOf(child);
  Ref<Node> held = std::move(*found);
  m_children.erase(found);
  return held;
}

void Node::removeChild(Node* child) {
  if (!child || child->m_parent != this) return;
  const Ref<Node> held = take(child);
  held->m_parent = nullptr;
  countDrawSteps(-held->m_drawSteps);
}

void Node::removeChild(int tag) {
  removeChild(child(tag));
}

void Node::removeAllChildren() {
  while (!m_children.empty()) removeChild(m_children.back().get());
}

void Node::removeFromParent() {
  if (m_parent) m_parent->removeChild(this);
}

Node* Node::child(int tag) const {
  const auto found = std::ranges::find(m_children, tag, [](const Ref<Node>& node) { return node->m_tag; });
  return found == m_children.end() ? nullptr : found->get();
}

void Node::setZ(int z) {
  if (z == m_z) return;
  // Taken out under the old z, since the search would miss it under the new one. Its arrival
  // stays, so it keeps its turn among equals.
  const Ref<Node> held = m_parent ? m_parent->take(this) : nullptr;
  m_z = z;
  if (m_parent) m_parent->insert(this);
}

bool Node::isBelow(const Node* ancestor) const {
  for (const Node* node = m_parent; node; node = node->m_parent) {
    if (node == ancestor) return true;
  }
  return false;
}

Scene* Node::scene() const {
  const Node* root = this;
  while (root->m_parent) root = root->m_parent;
  return dynamic_cast<Scene*>(const_cast<Node*>(root));
}

bool Node::isRunning() const {
  const Node* root = this;
  while (root->m_parent) root = root->m_parent;
  return root == host().runningScene();
}

bool Node::isShown() const {
  // Stops at the first hidden node or at the root; the last line tells which it was.
  const Node* node = this;
  while (node->m_visible && node->m_parent) node = node->m_parent;
  return node->m_visible && node == host().runningScene();
}

Affine Node::toParent() const {
  const Size box = size();
  const float anchorX = m_anchor.x * box.width;
  const float anchorY = m_anchor.y * box.height;
  Affine result = placed(m_position, m_rotation, m_scale);
  // Shifts the box so that the anchor lands on the position: unturned and unscaled, a 100 by 50
  // box anchored at its middle and placed at (200, 100) starts at (150, 75).
  result.tx = m_position.x - result.a * anchorX - result.c * anchorY;
  result.ty = m_position.y - result.b * anchorX - result.d * anchorY;
  return result;
}

Affine Node::toScreen() const {
  Affine result = toParent();
  for (const Node* node = m_parent; node; node = node->m_parent) result = node->toParent() * result;
  return result;
}

bool Node::covers(Vec2 screen) const {
  const Affine place = toScreen();
  // A flattened node has no inverse, so the determinant is asked first.
  return place.determinant() != 0 && ownBox().contains(place.inverse().apply(screen));
}

void Node::startUpdate() {
  host().scheduler().startStep(this);
}

void Node::stopUpdate() {
  host().scheduler().stopStep(this);
}

void Node::startAnimating() {
  host().scheduler().startAnimating(this);
}

void Node::stopAnimating() {
  host().scheduler().stopAnimating(this);
}

void Node::listen(const TouchRules& rules) {
  m_touchRules = rules;
}

void Node::stopListening() {
  m_touchRules = {};
}

void Node::useDrawStep() {
  if (m_hasDrawStep) return;
  m_hasDrawStep = true;
  countDrawSteps(1);
}

void Node::countDrawSteps(int change) {
  if (change == 0) return;
  for (Node* node = this; node; node = node->m_parent) node->m_drawSteps += change;
}

void Node::visit(Canvas* canvas, const Affine& parentToPixels) {
  // A hidden node skips the draw steps below it too.
  if (!m_visible || (!canvas && m_drawSteps == 0)) return;
  const Affine toPixels = canvas ? parentToPixels * toParent() : Affine{};
  if (m_hasDrawStep) drawStep();
  drawChildren(canvas, toPixels);
}

void Node::drawChildren(Canvas* canvas, const Affine& toPixels) {
  // Draw steps may add or remove children of the node that is being walked, so no iterator survives a call.
  std::size_t next = 0;
  for (; next < m_children.size() && m_children[next]->m_z < 0; ++next) {
    // The copied Ref keeps the child alive even if its own draw step removes it.
    Ref<Node>(m_children[next])->visit(canvas, toPixels);
  }
  if (canvas) draw(*canvas, toPixels);
  for (; next < m_children.size(); ++next) Ref<Node>(m_children[next])->visit(canvas, toPixels);
}

}  // namespace engine
