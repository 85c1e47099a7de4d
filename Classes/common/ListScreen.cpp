/*
 * Gives a list's row its layout, its growth with a long text and its countdown. A row calls read
 * first, because the other methods look up nodes in the layout that it brings.
 */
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

void ListRow::growWith(std::string_view text) {
  engine::Label* written = label(text);
  const engine::Size room = written->size();
  // With no height set, the label tells how much its text needs.
  written->setSize({room.width, 0});
  constexpr float margin = 16;
  // For a text 60 high in a room of 40 this is 60 + 16 - 40 = 36; a text that fits gives 0.
  const float missing = std::max(0.F, written->size().height + margin - room.height);
  written->setSize({room.width, room.height + missing});
  engine::Node* card = node("sprCard");
  card->setSize({card->size().width, card->size().height + missing});
  // All else keeps its distance from the upper edge.
  for (engine::Node* grown : {static_cast<engine::Node*>(written), card})
    grown->setY(grown->y() - missing / 2);
  root()->setY(root()->y() + missing);
  setSize({size().width, size().height + missing});
}

void ListRow::drawTimer(double start, double end) {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  const int left = std::max(0, static_cast<int>(end - now));
  // Called for each frame, but draws only when the whole second has changed.
  if (std::exchange(m_secondsLeft, left) == left) return;
  // A span without length counts as over, which also avoids dividing by zero.
  const double passed = end > start ? (now - start) / (end - start) : 1;
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprTimerGauge"), static_cast<float>(passed),
                                    m_kelpmoor->qtUtil->getRemainTime(left), node("layerTimer"));
}
