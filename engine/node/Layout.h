#pragma once

#include <optional>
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
// A name that the file lacks leaves its member as it was, one on a node of another kind leaves it empty. The
// log tells both, with the line that asked for it.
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

  // The names so far serve several files, and not every file has them all.
  Bindings& optional() {
    for (Member& member : m_members) member.isOptional = true;
    return *this;
  }

  void bindMembers(std::string_view path, const Node* layoutRoot) const;
  ButtonCallback resolveSelector(std::string_view name) const;

 private:
  struct Member {
    std::string_view name;
    void* slot;
    bool (*bind)(void* slot, Node* node);
    std::source_location from;
    bool isOptional = false;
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

// Lays a layout out for a space in its parent, which may be larger than the file was drawn for: it stands in
// the middle, and what the file says to hold an edge or to grow does. Also brings its texts into the player's
// language.
//
// The same again when the space or the language has changed. It moves nodes by the difference and leaves
// texts that code has written, so an open screen stays as it is otherwise. Without a space only the language
// counts.
void layOut(Node* layoutRoot, std::optional<Size> space = {});

// The node of that name in a layout that `readLayout` returned the root of, also one that an include brought
// in or that code has moved elsewhere since. None when there is none. Asking costs less than a microsecond.
Node* namedNode(const Node* layoutRoot, std::string_view name);

// The timelines of a root that `readLayout` returned, also of one whose file has none; none for any other
// node.
Timelines* timelines(const Node* layoutRoot);

}  // namespace engine
