#pragma once

#include "engine/base/Object.h"

namespace engine {

// Somebody who is told or asked through an interface: a popup's handler, a list's source, the screen that
// waits for a sign-in. It isn't kept alive, and reads as none once the object behind the interface is gone,
// so a late result finds nobody instead of a closed screen. Something that is no Object has to outlive
// whoever calls it.
template <class Interface>
class Listener {
 public:
  Listener() = default;
  Listener(std::nullptr_t) {}
  Listener(Interface* listener)
      : m_interface(listener), m_object(dynamic_cast<Object*>(listener)), m_isObject(m_object) {}
  template <class T>
  Listener(const Ref<T>& listener) requires std::is_convertible_v<T*, Interface*>
      : Listener(static_cast<Interface*>(listener.get())) {}

  Interface* get() const { return m_isObject && !m_object ? nullptr : m_interface; }
  operator Interface*() const { return get(); }
  Interface* operator->() const { return get(); }
  Object* object() const { return m_object.get(); }

 private:
  Interface* m_interface = nullptr;
  Weak<Object> m_object;
  bool m_isObject = false;
};

}  // namespace engine
