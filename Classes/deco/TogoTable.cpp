/*
 * Counts the takeout guests against the number of ovens for the balloon, and opens the guest list
 * on a tap, unless the restaurant is busy. A shop without takeout guests counts 0 and opens
 * nothing.
 */
#include "deco/TogoTable.h"

#include "character/guest/Takeout.h"
#include "character/guest/TakeoutGuests.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

CountingItem::Count TogoTable::count() const {
  const auto* guests = getShop()->thing<TakeoutGuests>();
  Count guestsHere{.now = guests ? guests->getTogoGuestCnt() : 0,
                   .most = static_cast<int>(getShop()->ovenList.size()),
                   .picture = "ui/02DECO/DECO_icon01_05.png"};
  if (floor == 1) {
    guestsHere.picture = "order/takeout_icon.png";
    guestsHere.scale = 0.8F;
  }
  return guestsHere;
}

void TogoTable::bind(engine::Bindings& bindings) {
  ItemInfo::bind(bindings);
  bindings.member("sprItem", m_sprItem);
}

// As large as its picture.
engine::Rect TogoTable::touchBox() const {
  const engine::Rect tile = ItemInfo::touchBox();
  // Until the layout has bound its sprite, the tile's own box has to do.
  if (!m_sprItem) return tile;
  const engine::Size size = m_sprItem->size();
  // Centred across the tile: with a tile 200 wide and a picture 120 wide, the box starts 40
  // further right.
  return {tile.x + (tile.width - size.width) / 2, tile.y, size.width, size.height};
}

void TogoTable::itemClicked() {
  auto* guests = getShop()->thing<TakeoutGuests>();
  if (guests && !getShop()->restaurant->isBusy()) openPopup<Takeout>(guests);
}
