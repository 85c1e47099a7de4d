/*
 * Puts texts onto a layer as labels, either a single one or one with an outline made of four
 * shifted copies. place() sets anchor, position and colour for both kinds. Outlined texts are
 * found again later by their tags alone, so the caller has to keep the tags of one layer apart.
 */
#include "common/QtGraphics.h"
#include "engine/node/Label.h"

using engine::Align;

namespace {

constexpr int Z_OUTLINED = 100;
constexpr engine::Vec2 OUTLINE[] = {{-1, -1}, {-1, 1}, {1, -1}, {1, 1}};

void place(engine::Label* label, int x, int y, engine::Color color) {
  const Align align = label->align();
  // The anchor follows the alignment, so x is the left edge, the middle or the right edge of the
  // label; y is its middle in each case.
  label->setAnchor(align == Align::Left ? 0 : align == Align::Right ? 1 : 0.5F, 0.5F);
  label->setPosition(static_cast<float>(x), static_cast<float>(y));
  label->setColor(color);
}

template <class Use>
void forEachLabel(engine::Node* layer, int tag, Use use) {
  if (!layer) return;
  // A copy, because `use` may take a label off the layer and so change the list of children. The
  // references keep the nodes alive until the loop ends.
  const std::vector<engine::Ref<engine::Node>> children(layer->children().begin(), layer->children().end());
  for (const auto& child : children) {
    auto* label = dynamic_cast<engine::Label*>(child.get());
    if (label && label->tag() == tag) use(label);
  }
}

}  // namespace

int QtGraphics::drawBorderedString(int x, int y, std::string_view text, engine::Node* layer,
                                   const TextStyle& style) const {
  if (text.empty() || !layer) return 0;
  int tag = style.tag;
  const auto add = [&](engine::Vec2 offset, engine::Color color) {
    auto* label = engine::create<engine::Label>(text, style.fontSize, style.box, style.align);
    place(label, x + static_cast<int>(offset.x), y + static_cast<int>(offset.y), color);
    layer->addChild(label, Z_OUTLINED, tag++);
    return label;
  };
  // With tag 10 the outline copies get 10 to 13 and the text itself gets 14. The width returned is
  // that of the text label alone, without the outline's shift.
  for (const engine::Vec2 offset : OUTLINE) add(offset, style.outline);
  return static_cast<int>(add({}, style.color)->size().width);
}

void QtGraphics::setBorderedString(std::string_view text, engine::Node* layer, int tag) const {
  forEachLabel(layer, tag, [text](engine::Label* label) { label->setText(text); });
}

void QtGraphics::removeBorderedString(engine::Node* layer, int tag) const {
  forEachLabel(layer, tag, [](engine::Label* label) { label->removeFromParent(); });
}

engine::Label* QtGraphics::drawString(int x, int y, std::string_view text, engine::Node* layer,
                                      engine::Color color, float fontSize, Align align, int tag) const {
  if (text.empty() || !layer) return nullptr;
  auto* label = engine::create<engine::Label>(text, fontSize, engine::Size{}, align);
  place(label, x, y, color);
  layer->addChild(label, 0, tag);
  return label;
}
