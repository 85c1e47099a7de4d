/*
 * Puts a layout file below its owner and gives code access to the nodes by name. readBelow comes
 * first, since it sets the root in which the lookups search and the owner whose name the log
 * shows. The typed lookups all go through find, and the drawing methods build on them.
 */
#include "common/LayoutNodes.h"

#include <cxxabi.h>

#include <cctype>
#include <cstdlib>
#include <memory>
#include <string>
#include <typeinfo>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "engine/system/Log.h"

namespace {

// "cookBook" for a CookBook: so play scripts and the printed tree call it.
std::string nameOf(const engine::Node& owner) {
  // The demangled text was allocated with malloc, so free has to release it. If demangling fails,
  // the name is "layout".
  const std::unique_ptr<char, void (*)(void*)> name(
      abi::__cxa_demangle(typeid(owner).name(), nullptr, nullptr, nullptr), std::free);
  std::string result = name ? name.get() : "layout";
  // Cuts off the namespaces. Without a colon rfind gives npos, and npos + 1 wraps to 0, so nothing
  // is cut.
  result.erase(0, result.rfind(':') + 1);
  result.front() = static_cast<char>(std::tolower(static_cast<unsigned char>(result.front())));
  return result;
}

}  // namespace

bool LayoutNodes::readBelow(engine::Node* owner, std::string_view layout, const engine::Bindings& bindings) {
  owner->setName(nameOf(*owner));
  m_owner = owner;
  m_root = engine::readLayout(layout, bindings);
  if (m_root) owner->addChild(m_root);
  return m_root;
}

engine::Node* LayoutNodes::node(std::string_view name) const {
  return find<engine::Node>(name);
}
engine::Label* LayoutNodes::label(std::string_view name) const {
  return find<engine::Label>(name);
}
engine::Sprite* LayoutNodes::sprite(std::string_view name) const {
  return find<engine::Sprite>(name);
}
engine::Button* LayoutNodes::button(std::string_view name) const {
  return find<engine::Button>(name);
}

// The number hangs on its icon: it moves and hides with it.
void LayoutNodes::drawPrice(std::string_view icon, double price, NumberType style) const {
  constexpr int numberTag = 1;
  constexpr float gap = 2;
  engine::Sprite* picture = sprite(icon);
  picture->setVisible(true);
  engine::Node* number = picture->child(numberTag);
  if (number) {
    // Back to the middle first.
    picture->setX(picture->x() + number->size().width / 2);
    number->removeAllChildren();
  } else {
    // The number is a child of the icon and would be scaled with it, so it gets the inverse scale.
    const engine::Vec2 scale{picture->scaleX(), picture->scaleY()};
    number = engine::create<engine::Node>();
    number->setPosition(picture->size().width + gap / scale.x, picture->size().height / 2);
    number->setScale(1 / scale.x, 1 / scale.y);
    picture->addChild(number, 0, numberTag);
  }
  const int width = m_kelpmoor->qtGraphics->drawNumber(style, engine::Align::Left, 0, 0, price, number);
  // The size remembers how far to move back next time. A price 40 wide gives 42 with the gap, and
  // the icon moves 21 to the left; the next call first adds those 21 again.
  number->setSize({gap + static_cast<float>(width), 0});
  picture->setX(picture->x() - number->size().width / 2);
}

void LayoutNodes::drawCount(std::string_view badge, int count) const {
  engine::Node* ground = node(badge);
  ground->setVisible(count >= 1);
  // Goes before the return, so that no old number stays behind.
  ground->removeAllChildren();
  if (count < 1) return;
  const auto [width, height] = ground->size();
  m_kelpmoor->qtGraphics->drawCount({width / 2, height / 2}, count, *ground, ground);
}

void LayoutNodes::tellMissing(std::string_view name) const {
  // A string_view needn't end with a null character, hence the explicit length.
  engine::log("[Layout] %s: its layout has no such node: %.*s", m_owner ? m_owner->name().c_str() : "?",
              static_cast<int>(name.size()), name.data());
}
