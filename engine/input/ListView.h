#pragma once

#include <deque>
#include <vector>

#include "engine/base/Listener.h"
#include "engine/node/Node.h"

namespace engine {

class ListView;

// One row of a list. The list keeps no cell that it lets go: it waits in the free queue, or its source keeps
// it.
class ListCell : public Node {
 public:
  std::string_view kind() const override { return "cell"; }
  // Its place in the list; the last one it had when it is out of sight.
  int index() const { return m_index; }

 private:
  friend class ListView;
  int m_index = -1;
};

class ListSource {
 public:
  virtual ~ListSource() = default;
  virtual int cellCount(ListView* list) = 0;
  // As large as the view where the source doesn't say otherwise.
  virtual Size cellSize(ListView* list, int index);
  // Never asked for an index beyond the present count. None leaves the place empty.
  virtual ListCell* cellAt(ListView* list, int index) = 0;
};

class ListDelegate {
 public:
  virtual ~ListDelegate() = default;
  virtual void cellTouched(ListView*, ListCell*) {}
  virtual void scrolled(ListView*) {}
};

enum class Direction { Horizontal = 0, Vertical = 1 };

// A view onto a long row of cells that are made as they come into sight.
//
// The content offset of a horizontal list runs from 0 at the start down to view - content; a vertical one is
// filled from the top and runs from view - content at the first row up to 0 at the last. Content shorter than
// the view stays at its start.
class ListView : public Node {
 public:
  // Cells stand in `container`, or in a node of the list's own.
  bool init(ListSource* source, Size view, Node* container = nullptr);
  std::string_view kind() const override { return "list"; }

  void setDirection(Direction direction) { m_direction = direction; }
  bool isHorizontal() const { return m_direction == Direction::Horizontal; }
  void setDelegate(ListDelegate* delegate) { m_delegate = delegate; }

  // Asks for the count again and starts at the first cell; a caller who wants the old place sets the offset
  // again.
  void reload();
  // Asks for the count and the cells in sight again, and stays where it stands, also under a finger. A cell
  // that the source still has there stays, with what is pressed in it.
  void refresh();
  // A cell that went out of sight, for the source to fill anew; none when there isn't one.
  ListCell* takeFreeCell();
  ListCell* cellInSight(int index) const;

  // What is first in sight stays it, unless the content has come to its end.
  void resize(Size view);

  // Setting it stops whatever moves the list. Any offset may be set, also one outside the limits.
  Vec2 offset() const { return m_container->position(); }
  void setOffset(Vec2 offset);
  void setOffset(Vec2 offset, float seconds);
  Vec2 minOffset() const;
  Vec2 maxOffset() const;
  Size viewSize() const { return size(); }
  Size contentSize() const { return m_content; }
  bool isDragged() const { return m_dragged; }
  // Faster than anybody can aim: a finger stops it then, and presses nothing in it.
  bool isGliding() const;

  // Lists hear touches beside the buttons in their cells and swallow none. This also puts the listener back
  // after `stopListening`.
  void setTouchPriority(int priority);
  bool touchBegan(const Touch& touch) override;
  void touchMoved(const Touch& touch) override;
  void touchEnded(const Touch& touch) override;
  void touchLost() override;
  bool admitsTouch(Vec2 screen) const override;
  // Towards its end when the wheel turns towards the player, whichever way it runs.
  void wheelTurned(Vec2 screen, float notches) override;
  void animate(float seconds) override;

 protected:
  // Every change of offset comes through here: it brings in the cells in sight and tells the delegate.
  virtual void scrolled();
  void drawChildren(Canvas* canvas, const Affine& toPixels) override;

 private:
  enum class Motion {
    None,
    Held,     // under a finger
    Gliding,  // runs out after a drag
    Timed,    // to a given place in a given time
  };

  void measure();
  void layOutCells();
  void show(ListCell* cell, int index);
  void place(ListCell* cell) const;
  void letGo(ListCell* cell);
  void tapCell(const Touch& touch);
  void moveTo(Vec2 offset);
  Vec2 firstOffset() const { return isHorizontal() ? Vec2{} : minOffset(); }
  Vec2 withinLimits(Vec2 offset) const;
  void release(Vec2 speed);
  void glide();

  Listener<ListSource> m_source;
  Listener<ListDelegate> m_delegate;
  Direction m_direction = Direction::Horizontal;
  Ref<Node> m_container;

  // Cells.
  Size m_content;
  std::vector<float> m_starts;  // where each cell begins along the direction, and the end of the last
  std::vector<Ref<ListCell>> m_shown;
  std::deque<Ref<ListCell>> m_free;
  unsigned m_layouts = 0;  // tells a layout that the source has started another one meanwhile

  // Movement.
  Motion m_motion = Motion::None;
  bool m_dragged = false;
  int m_restedFrames = 0;  // since the finger last moved
  Vec2 m_speed;            // a frame
  Vec2 m_from;
  Vec2 m_to;
  float m_time = 0;
  float m_duration = 0;
};

// Where a layout has room for a list. The list is as large as this place, also when it grows.
class ListPlace : public Node {
 public:
  std::string_view kind() const override { return "list"; }
  void setSize(Size size) override;
};

}  // namespace engine
