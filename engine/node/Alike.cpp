/*
 * Compares two node trees in step, from the root down, and stops at the first difference. What all
 * nodes have comes first, then what is particular to their kind, then the children, pair by pair
 * in their order. showSame relies on the kinds having been compared before it: it casts the second
 * node to the type it found in the first.
 */
#include "engine/node/Alike.h"

#include <algorithm>

#include "engine/input/Button.h"
#include "engine/node/Label.h"
#include "engine/node/Sprite.h"
#include "engine/skeleton/Skeleton.h"

namespace engine {

namespace {

bool areSame(const Picture& one, const Picture& other) {
  return one.texture == other.texture && one.rect == other.rect;
}

bool areDressedAlike(const Skeleton& one, const Skeleton& other) {
  // Once both share the same data they have the same slots, so the slot names of one serve to ask
  // both.
  return one.data() == other.data() && one.animation(0) == other.animation(0) &&
         std::ranges::all_of(one.data()->slots(), [&](const SkeletonData::Slot& slot) {
           return one.attachment(slot.name) == other.attachment(slot.name);
         });
}

// What only this kind of node has. Both are of the same kind.
bool showSame(const Node& one, const Node& other) {
  if (const auto* label = dynamic_cast<const Label*>(&one))
    return label->text() == dynamic_cast<const Label&>(other).text();
  if (const auto* shown = dynamic_cast<const PictureNode*>(&one))
    return areSame(shown->picture(), dynamic_cast<const PictureNode&>(other).picture());
  if (const auto* button = dynamic_cast<const Button*>(&one)) {
    const auto& second = dynamic_cast<const Button&>(other);
    // Only the normal picture counts; a differing pressed or disabled one goes unnoticed.
    return button->isEnabled() == second.isEnabled() &&
           areSame(button->picture(Button::State::Normal), second.picture(Button::State::Normal));
  }
  const auto* figure = dynamic_cast<const Skeleton*>(&one);
  return !figure || areDressedAlike(*figure, dynamic_cast<const Skeleton&>(other));
}

}  // namespace

bool areAlike(const Node& one, const Node& other) {
  if (one.isVisible() != other.isVisible()) return false;
  // Two hidden nodes are alike whatever they hold, so nothing below them is compared.
  if (!one.isVisible()) return true;
  return one.kind() == other.kind() && one.name() == other.name() && one.color() == other.color() &&
         showSame(one, other) &&
         std::ranges::equal(one.children(), other.children(),
                            [](const Node* a, const Node* b) { return areAlike(*a, *b); });
}

}  // namespace engine
