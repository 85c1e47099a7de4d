/*
 * A popup that offers a larger size of the cafe for gold and parts. init() keeps the offered step
 * and draws sizes, points, price and parts from it. goldClicked() buys when the parts are there;
 * otherwise it opens the popup for the missing ones, with a callback that redraws the parts.
 */
#include "cafe/CafeExpand.h"

#include "Kelpmoor.h"
#include "collection/CollectionShop.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/Expansion.h"
#include "foodStore/StoreParts.h"
#include "parts/PartsPopup.h"
#include "shop/CatalogueRecords.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Upgradable.h"

bool CafeExpand::init(const ExpandInfo& step) {
  if (!read("ccb/cafe/cafe_expand.ccbi",
            engine::Bindings()
                .selector("goldClicked", this, &CafeExpand::goldClicked)
                .selector("buyPartsClicked", this, &CafeExpand::buyPartsClicked)))
    return false;
  // Only the address is kept, so the step must outlive the popup.
  m_step = &step;
  sprite("sprExpand")->setFlippedX(step.h == step.v);
  drawSizes();
  drawPrice("sprGold", step.gold, NumberType::LARGE_WHITE);
  drawPartsInfo();
  return true;
}

void CafeExpand::drawSizes() const {
  // The player's cafe must be open, since its floor is dereferenced here.
  const Shop& floor = *ownFloor(1);
  label("labelSize1")->setText(tr("{}x{}", "{}x{}", floor.sizeH, floor.sizeV));
  label("labelSize2")->setText(tr("{}x{}", "{}x{}", m_step->h, m_step->v));

  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerImage");
  constexpr int y = 218;
  int x = 254;
  // With sp 500 and plusSp 200, a white 300 is drawn and the yellow +200 follows after its width.
  // When nothing was there before, the yellow number starts at 254 itself.
  if (const int before = m_step->sp - m_step->plusSp; before > 0)
    x += graphics.drawNumber(NumberType::WHITE, engine::Align::Left, x, y, before, layer);
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, x, y,
                      "+" + QtUtil::getDecimalFormat(m_step->plusSp), layer);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 514, y, m_step->exp, layer);
}

void CafeExpand::drawPartsInfo() {
  drawPartsHeld(storeParts(), m_step->item, node("layerPartsNumber"));
}

void CafeExpand::goldClicked() {
  if (hasParts(storeParts(), m_step->item))
    return buyExpansion(
        *m_step, Upgradable::withParts(static_cast<int>(m_step->gold), rules::STORE_PART, m_step->item),
        engine::Callback<>(this, &CafeExpand::closeClicked));
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<PartsPopup>(this, storeParts(), missingForExpansion(*m_step),
                            engine::Callback<>(this, &CafeExpand::drawPartsInfo));
}

void CafeExpand::buyPartsClicked() {
  showParts(this, rules::STORE_PART);
}
