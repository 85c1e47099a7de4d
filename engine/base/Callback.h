#pragma once

#include <array>
#include <concepts>
#include <cstddef>
#include <cstring>

#include "engine/base/Object.h"

namespace engine {

// A target object and one of its member functions: the one form in which anything calls back.
//
// It doesn't keep the target alive; once the target is gone, a call does nothing. During a call the target is
// held, so it may close itself, and the callback may replace or clear the very slot it was called from.
template <class... Args>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  template <std::derived_from<Object> T, class Base>
  Callback(T* target, void (Base::*member)(Args...)) requires std::derived_from<T, Base>
      : m_target(target), m_call(&invoke<T, void (Base::*)(Args...)>) {
    static_assert(sizeof(member) <= sizeof(m_member));
    std::memcpy(m_member.data(), &member, sizeof(member));
  }
  // For members that the caller's arguments don't interest.
  template <std::derived_from<Object> T, class Base>
  Callback(T* target, void (Base::*member)()) requires(std::derived_from<T, Base> && sizeof...(Args) > 0)
      : m_target(target), m_call(&invokeBare<T, void (Base::*)()>) {
    static_assert(sizeof(member) <= sizeof(m_member));
    std::memcpy(m_member.data(), &member, sizeof(member));
  }

  // Answers whether there was a living target.
  bool operator()(Args... args) const {
    Callback held = *this;
    Ref<Object> target = held.m_target.get();
    if (!target) return false;
    held.m_call(target, held.m_member.data(), args...);
    return true;
  }

  explicit operator bool() const { return m_target.get(); }
  Object* target() const { return m_target.get(); }

  // The same member of the same living target.
  bool operator==(const Callback& other) const {
    return m_target.get() == other.m_target.get() && m_call == other.m_call && m_member == other.m_member;
  }

 private:
  using Storage = std::array<std::byte, 2 * sizeof(void*)>;

  template <class T, class Member>
  static void invoke(Object* target, const std::byte* storage, Args... args) {
    Member member;
    std::memcpy(&member, storage, sizeof(member));
    (static_cast<T*>(target)->*member)(args...);
  }
  template <class T, class Member>
  static void invokeBare(Object* target, const std::byte* storage, Args...) {
    Member member;
    std::memcpy(&member, storage, sizeof(member));
    (static_cast<T*>(target)->*member)();
  }

  Weak<Object> m_target;
  Storage m_member{};
  void (*m_call)(Object*, const std::byte*, Args...) = nullptr;
};

}  // namespace engine
