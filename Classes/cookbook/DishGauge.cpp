/*
 * Redraws a dish's gauge only when its phase or its count differs from what was last drawn.
 */
#include "cookbook/DishGauge.h"

#include <string>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "cookbook/Stove.h"

void DishGauge::draw(const Stove& stove, int place, engine::Sprite* gauge, engine::Node* text) {
  const Cooking& dish = *stove.getCookingInfo(place);
  const bool cooks = !stove.isDone(dish);
  const int part = cooks ? stove.getTimeLeft(dish) : stove.getSoldCnt(place);
  const std::pair drawn{cooks, part};
  // A negative part ends it before the exchange, so m_drawn keeps its value.
  if (part < 0 || std::exchange(m_drawn, drawn) == drawn) return;
  const int whole = cooks ? stove.getWork(place) : dish.quantity;
  // With 30 of 120 seconds left the bar stands at 0.75; after cooking, 30 of 120 portions give
  // 0.25.
  const float share = whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : 0;
  m_kelpmoor->qtGraphics->drawTimer(
      gauge, cooks ? 1 - share : share,
      cooks ? m_kelpmoor->qtUtil->getRemainTime2(part) : std::to_string(part) + "/" + std::to_string(whole),
      text);
}
