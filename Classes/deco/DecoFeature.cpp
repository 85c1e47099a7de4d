#include "deco/DecoStorage.h"
#include "shop/Feature.h"

const Feature& decoFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "relocateClicked", .pressed = [] { openPopup<DecoStorage>(); }, .inGradeTest = false},
  };
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
