/*
 * Fills a centred effect with the picture of a reward, and with its amount if the good's banner
 * asks for one.
 */
#include "effect/CashUp.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "engine/node/Sprite.h"
#include "user/GoodInfo.h"

bool CashUp::init(rules::Good good, int amount) {
  engine::Weak<engine::Sprite> item;
  if (!initCentered("ccb/effect/cashup.ccbi", engine::Bindings().member("sprItem", item))) return false;
  const GoodInfo& info = infoOf(good);
  if (item) {
    item->setPicture(pictureOf(good));
    // Multiplies the layout's own scale instead of replacing it.
    item->setScale(item->scaleX() * info.scale);
  }
  if (info.banner == GoodInfo::Banner::Amount) {
    m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_YELLOW, engine::Align::Center, 0, 0, amount, root());
  }
  return true;
}
