#pragma once

#include "engine/base/Object.h"

namespace engine {

// An interface that a screen implements beside its own class: a list's source, an edit box's delegate. It
// reads as none once the screen is gone. Something that is no Object has to outlive whoever calls it.
template <class Interface>
class WeakInterface {
 public:
  WeakInterface() = default;
  WeakInterface(Interface* implementer)
      : m_interface(implementer), m_object(dynamic_cast<Object*>(implementer)), m_isObject(m_object) {}

  Interface* get() const { return m_isObject && !m_object ? nullptr : m_interface; }
  operator Interface*() const { return get(); }
  Interface* operator->() const { return get(); }

 private:
  Interface* m_interface = nullptr;
  Weak<Object> m_object;
  bool m_isObject = false;
};

}  // namespace engine
