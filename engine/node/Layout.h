#pragma once

#include <source_location>
#include <string_view>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/input/Button.h"
#include "engine/node/Node.h"
#include "engine/node/Timelines.h"

namespace engine {

// Which members and handlers of a screen the names in a layout file stand for.
//
//   Node* root = readLayout("ccb/popup.ccbi", Bindings()
//       .member("btnClose", m_btnClose)
//       .selector("closeClicked", this, &QtPopup::closeClicked));
//
// A file that lacks a name leaves that member as it was, so one screen may read several files. A name on a
// node of another kind leaves the member empty and logs the line that asked for it.
class Bindings {
 public:
  template <class T>
  Bindings& member(std::string_view name, Weak<T>& slot,
                   std::source_location from = std::source_location::current()) {
    m_members.push_back({name, &slot, &bind<T>, from});
    return *this;
  }
  template <class T, class Base>
  Bindings& selector(std::string_view name, T* target, void (Base::*handler)(Object*, ButtonEvent)) {
    m_selectors.push_back({name, ButtonCallback(target, handler)});
    return *this;
  }

  // For handlers that the event doesn't interest.
  template <class T, class Base>
  Bindings& selector(std::string_view name, T* target, void (Base::*handler)()) {
    m_selectors.push_back({name, ButtonCallback(target, handler)});
    return *this;
  }

  void bindMember(std::string_view name, Node* node) const;
  ButtonCallback resolveSelector(std::string_view name) const;

 private:
  struct Member {
    std::string_view name;
    void* slot;
    bool (*bind)(void* slot, Node* node);
    std::source_location from;
  };
  struct Selector {
    std::string_view name;
    ButtonCallback handler;
  };
  template <class T>
  static bool bind(void* slot, Node* node) {
    T* typed = dynamic_cast<T*>(node);
    *static_cast<Weak<T>*>(slot) = typed;
    return typed;
  }

  std::vector<Member> m_members;
  std::vector<Selector> m_selectors;
};

// Reads the layout that the game knows by its ".ccbi" path, and starts its "Default Timeline". The root is
// neither placed nor added. None, and a log line that names file, line and reason, when it can't be read.
Node* readLayout(std::string_view path, const Bindings& bindings = {});

// The node of that name in a layout that `readLayout` returned the root of, also one that an include brought
// in or that code has moved elsewhere since. None when there is none. Asking costs less than a microsecond.
Node* namedNode(const Node* layoutRoot, std::string_view name);

// The timelines of a root that `readLayout` returned, also of one whose file has none; none for any other
// node.
Timelines* timelines(const Node* layoutRoot);

}  // namespace engine
