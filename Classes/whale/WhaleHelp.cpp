/*
 * Describes a kind of whale. The baby has a layout and a portrait scale of its own and no gifts to
 * list; for the others drawGifts writes the numbers beside icons and captions of the layout and
 * fills in the two texts about buying.
 */
#include "whale/WhaleHelp.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "shop/CatalogueRecords.h"
#include "whale/Whale.h"

bool WhaleHelp::init(const WhaleInfo* kind) {
  const bool isBaby = kind->id == rules::BABY_WHALE;
  if (!read(isBaby ? "ccb/whale/whaleInfo.ccbi" : "ccb/whale/whaleInfo1.ccbi")) return false;
  label("labelTitle")->setText(kind->getName());
  Whale::drawPortrait(kind->id, {280, 400}, node("layerWhale"), isBaby ? 1.8F : 1.2F);
  if (!isBaby) drawGifts(kind->id);
  return true;
}

void WhaleHelp::drawGifts(int kind) const {
  constexpr int behindIcon = 30;
  constexpr int behindCaption = 265;
  // The place comes from the layout, so a number follows when its icon is moved there; distance
  // only clears the icon or caption to its left.
  const auto draw = [this](const char* beside, int distance, const std::string& amount) {
    const engine::Vec2 place = node(beside)->position();
    m_kelpmoor->qtGraphics->drawNumber(NumberType::YELLOW, engine::Align::Left,
                                       static_cast<int>(place.x) + distance, static_cast<int>(place.y),
                                       amount, node("layerNumber"));
  };
  draw("sprCash", behindIcon, itoa(rules::giftOfWhale(kind, false).count));
  draw("sprDiamond", behindIcon, itoa(rules::giftOfWhale(kind, true).count));
  draw("sprCoupon", behindIcon, itoa(rules::couponsWithWhale(kind)));
  draw("labelCapacity", behindCaption, "+" + QtUtil::getDecimalFormat(rules::slotCapacityWithWhale(kind)));
  draw("labelCapacity2", behindCaption, "+" + QtUtil::getDecimalFormat(rules::pantryCapacityWithWhale(kind)));
  label("labelBottom")
      ->setText(tr("{}{을} 처음 구매하면 요리 저장고와 식재료 저장고 용량이 영구적으로 늘어납니다.",
                   "When you buy {} for the first time, it increases capacities permanently.",
                   nameOfWhale(kind)));
  // The arguments are the count and then the name. Korean takes them in that order; English names
  // the whale first and so picks them by index.
  label("labelDesc")
      ->setText(tr("선물을 {}번 받고 나서 다시 {}{을} 구매할 수 있습니다.",
                   "You can re-purchase {1} after receiving the gift {0} time{s}.", rules::GIFTS_OF_WHALE,
                   nameOfWhale(kind)));
}
