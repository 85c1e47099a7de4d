#pragma once

#include <cstddef>
#include <utility>

namespace engine {

class Object;

// Tells weak handles whether their object still exists. One per object, made for its first handle.
struct Life {
  Object* object = nullptr;
  int handles = 0;
};

// Everything that lives in the game's world: nodes, records, managers, effects, handlers.
//
// An object without a holder lives to the end of the frame, never shorter. So a raw pointer is good for the
// frame in which it was got: a popup may close itself in its own button and still read its fields. What has
// to last longer is a member of type Ref (it keeps the object alive) or Weak (it reads as none afterwards).
//
// Objects belong to the main thread.
class Object {
 public:
  Object() = default;
  virtual ~Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  int holders() const { return m_holders; }

  // Hands the object to the pool, which deletes it at the end of the frame unless somebody holds it by then.
  void leaveToPool();

 private:
  template <class T>
  friend class Ref;
  template <class T>
  friend class Weak;
  friend class Pool;

  void hold() { ++m_holders; }
  void letGo();
  Life* life();

  Life* m_life = nullptr;
  int m_holders = 0;
  bool m_inPool = false;
};

// The objects that nobody held when somebody last looked.
class Pool {
 public:
  // Deletes what still has no holder, and what loses its last holder by that. The frame loop's last step.
  static void drain();
  static std::size_t waiting();
};

template <class From, class To>
concept PointsAlsoTo = requires(From* from, To*& to) {
  to = from;
};

// Keeps an object alive for as long as it points to it.
//
// A header may only name the class behind a member of this type; its constructor and destructor are then
// written in the .cpp file, where the class is known.
//
// Nearly every source compiles this for many classes, so it does without helpers like `std::exchange`, which
// would take longer than all the rest.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : m_object(object) { take(); }
  Ref(const Ref& other) : m_object(other.m_object) { take(); }
  Ref(Ref&& other) noexcept : m_object(other.m_object) { other.m_object = nullptr; }
  template <PointsAlsoTo<T> U>
  Ref(const Ref<U>& other) : m_object(other.get()) {
    take();
  }
  ~Ref() { drop(); }

  Ref& operator=(Ref other) noexcept {
    T* before = m_object;
    m_object = other.m_object;
    other.m_object = before;
    return *this;
  }

  T* get() const { return m_object; }
  operator T*() const { return m_object; }
  T* operator->() const { return m_object; }

 private:
  void take() {
    if (m_object) static_cast<Object*>(m_object)->hold();
  }
  void drop() {
    if (m_object) static_cast<Object*>(m_object)->letGo();
  }

  T* m_object = nullptr;
};

// Points to an object without keeping it alive, and reads as none once the object is gone.
template <class T>
class Weak {
 public:
  Weak() = default;
  Weak(std::nullptr_t) {}
  Weak(T* object) : m_object(object), m_life(object ? static_cast<Object*>(object)->life() : nullptr) {
    take();
  }
  Weak(const Ref<T>& object) : Weak(object.get()) {}
  Weak(const Weak& other) : m_object(other.m_object), m_life(other.m_life) { take(); }
  Weak(Weak&& other) noexcept : m_object(other.m_object), m_life(std::exchange(other.m_life, nullptr)) {}
  ~Weak() {
    if (m_life && --m_life->handles == 0 && !m_life->object) delete m_life;
  }

  Weak& operator=(Weak other) noexcept {
    m_object = other.m_object;
    std::swap(m_life, other.m_life);
    return *this;
  }

  T* get() const { return m_life && m_life->object ? m_object : nullptr; }
  operator T*() const { return get(); }
  T* operator->() const { return get(); }

 private:
  void take() {
    if (m_life) ++m_life->handles;
  }

  T* m_object = nullptr;
  Life* m_life = nullptr;
};

// Makes an object: its constructor, then its set-up `init` with the arguments, in which virtual operations
// already work. None when the set-up answers false. The result has no holder yet.
template <class T, class... Args>
T* create(Args&&... args) {
  T* object = new T();  // the brackets set members without a value of their own to zero
  object->leaveToPool();
  return object->init(std::forward<Args>(args)...) ? object : nullptr;
}

// The same for a class without a set-up: the arguments go to its constructor.
template <class T, class... Args>
T* make(Args&&... args) {
  T* object = new T(std::forward<Args>(args)...);
  object->leaveToPool();
  return object;
}

}  // namespace engine
