#pragma once

#include "engine/base/Listener.h"
#include "engine/base/Object.h"

// What the bridges that bring results have in common.
//
// A result from Java names no bridge, so the one that registered last gets it for its listener. Neither of
// them is kept alive by that: a result that comes after the screen has closed finds nobody.
template <class Interface>
class Bridge : public engine::Object {
 public:
  // Who hears the results now; none when nobody does.
  static Interface* listener() { return s_newest ? s_newest->m_handler.get() : nullptr; }

 protected:
  void registerListener(engine::Listener<Interface> handler) {
    m_handler = handler;
    s_newest = this;
  }

 private:
  static inline engine::Weak<Bridge> s_newest;
  engine::Listener<Interface> m_handler;
};
