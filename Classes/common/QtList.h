#pragma once

#include "engine/base/Listener.h"
#include "engine/input/ListView.h"

class QtListHandler {
 public:
  virtual ~QtListHandler() = default;
  virtual void listScrolled() = 0;
};

// The list of every screen. It remembers which way it was scrolled last, and turns pages.
//
// A screen that reloads it but keeps the place switches tracking off meanwhile: no cells are made until it
// sets the old offset again.
class QtList : public engine::ListView {
 public:
  // Which way the content moved.
  enum class Way { None, Left, Right, Up, Down };

  Way way() const { return m_way; }
  void setTracking(bool on) { m_tracking = on; }
  void setHandler(QtListHandler* handler) { m_handler = handler; }
  // How far a vertical list stands below its first row.
  int getScrollY() const;

  // How long the thumb of a scrollbar is on its track.
  static int getThumbLength(int track, float content);

  // Pages of a horizontal list, as wide as the view, counted from 1. A move that begins between two pages
  // does nothing.
  int getTotalPage() const;
  int getPage() const;
  void minusPage() { turnPage(1); }
  void plusPage() { turnPage(-1); }

 protected:
  void scrolled() override;

 private:
  void turnPage(int views);

  Way m_way = Way::None;
  engine::Vec2 m_lastOffset;
  bool m_tracking = true;
  engine::Listener<QtListHandler> m_handler;
};
