/*
 * Ties the menu button "albumClicked" to opening the album, in one static entry.
 */
#include "cookbook/Album.h"
#include "shop/Feature.h"

const Feature& cookbookFeature() {
  static constexpr MenuButton buttons[] = {{"albumClicked", [] { openPopup<Album>(); }}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
