/*
 * Makes a list's rows when they are first asked for, keeps them by index, and moves the scrollbar
 * along. fillList comes first: it creates the list that goTo and drawScrollbar need. Filling again
 * drops the kept rows, while refreshList also restores the place.
 */
#include "common/LongList.h"

#include <algorithm>

engine::Size LongList::cellSize(engine::ListView* list, int index) {
  // Only a row that grows has to be made to learn its height.
  return {list->viewSize().width, grows(index) ? cellAt(list, index)->size().height : rowHeight()};
}

engine::ListCell* LongList::cellAt(engine::ListView* /*list*/, int index) {
  auto& row = m_rows.at(index);
  if (!row) row = makeRow(index);
  return row;
}

void LongList::fillList(int middle) {
  if (!m_list) {
    engine::Node* place = listPart("layerList");
    m_list = engine::create<QtList>(this, place->size());
    m_list->setDirection(engine::Direction::Vertical);
    m_list->setDelegate(this);
    m_list->setTouchPriority(-1);
    place->addChild(m_list);
  }
  // The old rows must go before the reload, or cellAt would hand them out again.
  m_rows.assign(cellCount(m_list), nullptr);
  m_list->reload();
  // Row 10 of height 140 in a view of 560 gives 1400 - 210 = 1190, which leaves equal room above
  // and below it.
  const float above =
      static_cast<float>(middle) * rowHeight() - (m_list->viewSize().height - rowHeight()) / 2;
  goTo(above);
}

void LongList::refreshList() {
  const float before = place();
  fillList();
  goTo(before);
}

float LongList::place() const {
  return m_list ? m_list->offset().y - m_list->minOffset().y : 0;
}

void LongList::goTo(float place) {
  const float first = m_list->minOffset().y;
  m_list->setOffset({0, std::clamp(first + place, first, m_list->maxOffset().y)});
}

void LongList::scrolled(engine::ListView* /*list*/) {
  drawScrollbar();
}

// The thumb is as high on its track as what is in sight is in the list.
void LongList::drawScrollbar() const {
  engine::Node* track = listPart("sprScrollbarBg");
  engine::Node* thumb = listPart("sprScrollbarThumb");
  for (engine::Node* part : {track, thumb}) part->setVisible(!m_rows.empty());
  const float length = track->size().height;
  const float thumbLength =
      static_cast<float>(QtList::getThumbLength(static_cast<int>(length), m_list->contentSize().height));
  thumb->setSize({thumb->size().width, thumbLength});

  const float range = m_list->maxOffset().y - m_list->minOffset().y;
  const float passed = range > 0 ? (m_list->offset().y - m_list->minOffset().y) / range : 0;
  // With a track of 400 and a thumb of 100, halfway is 150 down from the top.
  const float way = (length - thumbLength) * std::clamp(passed, 0.0F, 1.0F);
  thumb->setY(track->y() + (length - thumbLength) / 2 - way);
}
