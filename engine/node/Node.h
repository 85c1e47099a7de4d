#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/input/Touch.h"

namespace engine {

class Canvas;
class Scene;

inline constexpr int NO_TAG = -1;

// A place in the scene graph: everything on screen is one, and any of them may hold children.
//
// `position` places the anchor point in the parent's space; scale and rotation turn about the anchor. The
// children count from the lower left corner of the node's own box, whatever its anchor is.
class Node : public Object {
 public:
  ~Node() override;
  bool init() { return true; }

  // Place. Rotation is in degrees, clockwise; a negative scale mirrors.
  Vec2 position() const { return m_position; }
  float x() const { return m_position.x; }
  float y() const { return m_position.y; }
  virtual void setPosition(Vec2 position) { m_position = position; }
  void setPosition(float x, float y) { setPosition(Vec2{x, y}); }
  void setX(float x) { setPosition(Vec2{x, m_position.y}); }
  void setY(float y) { setPosition(Vec2{m_position.x, y}); }
  float scaleX() const { return m_scale.x; }
  float scaleY() const { return m_scale.y; }
  virtual void setScale(float x, float y) { m_scale = {x, y}; }
  void setScale(float scale) { setScale(scale, scale); }
  void setScaleX(float scale) { setScale(scale, m_scale.y); }
  void setScaleY(float scale) { setScale(m_scale.x, scale); }
  float rotation() const { return m_rotation; }
  void setRotation(float degrees) { m_rotation = degrees; }
  Vec2 anchor() const { return m_anchor; }
  void setAnchor(float x, float y) { m_anchor = {x, y}; }
  // The unscaled box. Some kinds measure it when it is asked for.
  virtual Size size() const { return m_size; }
  virtual void setSize(Size size) { m_size = size; }

  // Look. Opacity and colour are the node's own; hiding a node hides all below it.
  bool isVisible() const { return m_visible; }
  void setVisible(bool visible) { m_visible = visible; }
  std::uint8_t opacity() const { return m_opacity; }
  virtual void setOpacity(std::uint8_t opacity) { m_opacity = opacity; }
  Color color() const { return m_color; }
  virtual void setColor(Color color) { m_color = color; }

  // Identity: a tag for code that looks up a direct child, a name from the layout file.
  int tag() const { return m_tag; }
  void setTag(int tag) { m_tag = tag; }
  const std::string& name() const { return m_name; }
  void setName(std::string_view name) { m_name = name; }
  // The word for this kind of node in a layout file and in a printed tree.
  virtual std::string_view kind() const { return "node"; }

  // Tree. Children draw by z order, equal ones in the order of adding; those below 0 draw behind the node's
  // own picture. A child that already has a parent moves, keeping its z order and tag where none is given.
  void addChild(Node* child);
  void addChild(Node* child, int z);
  void addChild(Node* child, int z, int tag);
  void removeChild(Node* child);
  void removeChild(int tag);
  void removeAllChildren();
  void removeFromParent();
  Node* child(int tag) const;
  std::span<const Ref<Node>> children() const { return m_children; }
  Node* parent() const { return m_parent; }
  int z() const { return m_z; }
  void setZ(int z);
  bool isBelow(const Node* ancestor) const;
  // The scene this node stands in, running or not.
  Scene* scene() const;
  // In the running scene: only then it is drawn, touched, stepped and called back.
  bool isRunning() const;
  // Running, and neither the node nor anything above it is hidden.
  bool isShown() const;

  // Spaces. "Screen" is the design space of the scene.
  Affine toParent() const;
  Affine toScreen() const;
  Vec2 toScreen(Vec2 own) const { return toScreen().apply(own); }
  Vec2 fromScreen(Vec2 screen) const { return toScreen().inverse().apply(screen); }
  Rect ownBox() const { return {0, 0, size().width, size().height}; }
  // Whether the box lies under this screen point. A node scaled to nothing lies nowhere.
  bool covers(Vec2 screen) const;

  // Per-frame step of the game, started and stopped at any time; `update` then runs once a frame, in the
  // order in which steps were started, also while the node is hidden.
  void startUpdate();
  void stopUpdate();
  virtual void update(float /*seconds*/) {}

  // One touch at a time, or all touches at once, reach the operations below after `listen`.
  void listen(const TouchRules& rules);
  void stopListening();
  const TouchRules& touchRules() const { return m_touchRules; }
  // Answers whether the node claims the touch; only then it hears how it goes on.
  virtual bool touchBegan(const Touch&) { return false; }
  // What a swallowing node would answer there, without anything happening: it has the whole screen unless it
  // says otherwise.
  virtual bool wouldClaim(Vec2 /*screen*/) const { return true; }
  virtual void touchMoved(const Touch&) {}
  virtual void touchEnded(const Touch&) {}
  // A claimed touch goes on without this node, because it was removed, hidden or covered or stopped
  // listening. Only for getting back into shape: nothing was tapped.
  virtual void touchLost() {}
  virtual void touchesBegan(std::span<const Touch>) {}
  virtual void touchesMoved(std::span<const Touch>) {}
  virtual void touchesEnded(std::span<const Touch>) {}
  virtual void touchesLost(std::span<const Touch> touches) { touchesEnded(touches); }
  // For who hears all touches: the mouse's wheel, away from the player by so many notches.
  virtual void wheelTurned(Vec2 /*screen*/, float /*notches*/) {}
  // Whether touches at this screen point may reach the nodes below: a view that clips lets none through
  // outside.
  virtual bool admitsTouch(Vec2 /*screen*/) const { return true; }

  // Keys go to every shown node that asked for them.
  void listenToKeys(bool on) { m_hearsKeys = on; }
  bool hearsKeys() const { return m_hearsKeys; }
  virtual void keyPressed(int /*code*/) {}
  virtual void keyReleased(int /*code*/) {}

  // Draws this node and all below it. Without a canvas only the draw steps run.
  void visit(Canvas* canvas, const Affine& parentToPixels);

  // What moves by itself each frame: timelines, gliding lists, skeletons, particles. For the engine's own
  // kinds.
  virtual void animate(float /*seconds*/) {}

 protected:
  void startAnimating();
  void stopAnimating();

  // Draws the node's own picture; `toPixels` leads from the node's space to the canvas.
  virtual void draw(Canvas&, const Affine& /*toPixels*/) {}
  virtual void drawChildren(Canvas* canvas, const Affine& toPixels);

  // A step in each draw walk, window or not, just before the children draw. Kinds that have one say so once.
  void useDrawStep();
  virtual void drawStep() {}

 private:
  std::vector<Ref<Node>>::iterator placeOf(const Node* child);
  void insert(Node* child);
  Ref<Node> take(Node* child);
  void countDrawSteps(int change);

  Vec2 m_position;
  Vec2 m_scale{1, 1};
  Vec2 m_anchor;
  Size m_size;
  float m_rotation = 0;
  Color m_color;
  std::uint8_t m_opacity = 255;
  bool m_visible = true;
  bool m_hearsKeys = false;
  bool m_hasDrawStep = false;
  int m_drawSteps = 0;  // in this node and below: a walk without a canvas skips what has none
  int m_tag = NO_TAG;
  int m_z = 0;
  unsigned m_arrival = 0;   // order of adding among equal z
  unsigned m_arrivals = 0;  // children added since there was none
  Node* m_parent = nullptr;
  std::vector<Ref<Node>> m_children;
  TouchRules m_touchRules;
  std::string m_name;
};

}  // namespace engine
