#pragma once

#include <string_view>
#include <vector>

#include "common/NumberType.h"
#include "engine/input/Button.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"

// What a layout file has become, as the code of a popup, a panel or a list's row sees it: nodes by their
// names.
//
// A node is never none: for a name that isn't there, which the log tells, the code goes on with a node that
// nobody sees.
class LayoutNodes {
 protected:
  // Reads the layout below the owner. False when it can't be read.
  bool readBelow(engine::Node* owner, std::string_view layout, const engine::Bindings& bindings);
  engine::Node* root() const { return m_root; }

  template <class T>
  T* find(std::string_view name) const;
  engine::Node* node(std::string_view name) const;
  engine::Label* label(std::string_view name) const;
  engine::Sprite* sprite(std::string_view name) const;
  engine::Button* button(std::string_view name) const;

  // The price and its icon stand side by side where the icon stood. Another price takes its place.
  void drawPrice(std::string_view icon, double price, NumberType style = NumberType::WHITE) const;
  // How many wait there, on that badge; without any it is hidden.
  void drawCount(std::string_view badge, int count) const;

 private:
  void tellMissing(std::string_view name) const;

  engine::Weak<engine::Node> m_owner, m_root;
  mutable std::vector<engine::Ref<engine::Node>> m_standIns;
};

template <class T>
T* LayoutNodes::find(std::string_view name) const {
  if (auto* found = dynamic_cast<T*>(engine::namedNode(m_root, name))) return found;
  tellMissing(name);
  T* standIn = engine::create<T>();
  m_standIns.emplace_back(standIn);
  return standIn;
}
