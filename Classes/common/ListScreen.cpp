#include "common/ListScreen.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/node/Sprite.h"
#include "user/UserManager.h"

engine::Size ListScreen::cellSize(engine::ListView* list, int /*index*/) {
  return {list->viewSize().width, rowHeight()};
}

engine::ListCell* ListScreen::cellAt(engine::ListView* /*list*/, int index) {
  auto& row = m_rows.at(index);
  if (!row) row = makeRow(index);
  return row;
}

void ListScreen::fillList(int middle) {
  if (!m_list) {
    engine::Node* place = node("layerList");
    m_list = engine::create<QtList>(this, place->size());
    m_list->setDirection(engine::Direction::Vertical);
    m_list->setDelegate(this);
    m_list->setTouchPriority(-1);
    place->addChild(m_list);
  }
  m_rows.assign(cellCount(m_list), nullptr);
  m_list->reload();
  const float above = static_cast<float>(middle) * rowHeight() - (m_list->viewSize().height - rowHeight()) / 2;
  goTo(above);
}

float ListScreen::place() const {
  return m_list ? m_list->offset().y - m_list->minOffset().y : 0;
}

void ListScreen::goTo(float place) {
  const float first = m_list->minOffset().y;
  m_list->setOffset({0, std::clamp(first + place, first, m_list->maxOffset().y)});
}

void ListScreen::scrolled(engine::ListView* /*list*/) {
  drawScrollbar();
}

// The thumb is as high on its track as what is in sight is in the list.
void ListScreen::drawScrollbar() const {
  const auto* track = find<engine::NineSlice>("sprScrollbarBg");
  auto* thumb = find<engine::NineSlice>("sprScrollbarThumb");
  for (const char* part : {"sprScrollbarBg", "sprScrollbarThumb"}) node(part)->setVisible(!m_rows.empty());
  const float length = track->size().height;
  const float thumbLength =
      static_cast<float>(QtList::getThumbLength(static_cast<int>(length), m_list->contentSize().height));
  thumb->setSize({thumb->size().width, thumbLength});

  const float range = m_list->maxOffset().y - m_list->minOffset().y;
  const float passed = range > 0 ? (m_list->offset().y - m_list->minOffset().y) / range : 0;
  const float way = (length - thumbLength) * std::clamp(passed, 0.0F, 1.0F);
  thumb->setY(track->y() + (length - thumbLength) / 2 - way);
}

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
