#pragma once

#include <concepts>

#include "engine/base/Object.h"

namespace engine {

// Somebody who is told through an interface. It isn't kept alive, and reads as none once the object behind the
// interface is gone, so a late result finds nobody instead of a closed screen.
template <class Interface>
class Listener {
 public:
  Listener() = default;
  Listener(std::nullptr_t) {}
  template <class T>
    requires std::derived_from<T, Object> && std::derived_from<T, Interface>
  Listener(T* listener) : m_object(listener), m_interface(listener) {}
  template <class T>
    requires std::derived_from<T, Object> && std::derived_from<T, Interface>
  Listener(const Ref<T>& listener) : Listener(listener.get()) {}

  Interface* get() const { return m_object ? m_interface : nullptr; }
  Interface* operator->() const { return get(); }
  explicit operator bool() const { return get(); }
  Object* object() const { return m_object.get(); }

 private:
  Weak<Object> m_object;
  Interface* m_interface = nullptr;
};

}  // namespace engine
