#pragma once

#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "engine/input/ListView.h"

class Challenge;

// One card in the season's lists.
class ChallengeCell : public engine::ListCell, protected LayoutNodes {
 public:
  static constexpr engine::Size SIZE{300, 400};

  // What can change while it is in sight.
  virtual void drawState() = 0;
  // Each frame.
  virtual void process() {}

 protected:
  bool read(Challenge* screen, std::string_view layout, const engine::Bindings& bindings) {
    m_screen = screen;
    setSize(SIZE);
    return readBelow(this, layout, bindings);
  }

  engine::Weak<Challenge> m_screen;
  ListTap m_tap;
};
