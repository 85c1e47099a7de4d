#include "common/ListScreen.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/node/Sprite.h"
#include "user/UserManager.h"

bool ListRow::read(std::string_view layout, const engine::Bindings& bindings) {
  if (!readBelow(this, layout, bindings)) return false;
  engine::layOut(root(), engine::Size{engine::host().visibleSize().width, root()->size().height});
  setSize(root()->size());
  return true;
}

void ListRow::drawTimer(double start, double end) {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  const int left = std::max(0, static_cast<int>(end - now));
  if (std::exchange(m_secondsLeft, left) == left) return;
  const double passed = end > start ? (now - start) / (end - start) : 1;
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprTimerGauge"), static_cast<float>(passed),
                                    m_kelpmoor->qtUtil->getRemainTime(left), node("layerTimer"));
}
