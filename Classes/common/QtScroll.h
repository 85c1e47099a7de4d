#pragma once

#include <vector>

#include "common/Popup.h"
#include "common/QtList.h"
#include "engine/node/Layout.h"

namespace engine {
class NineSlice;
}

// Base of the popups around one horizontal list: a scrollbar whose thumb can be dragged, and arrows that jump
// to the ends.
//
// A subclass reads its layout with `scrollBindings()`, to which it adds its own names, and then calls
// `addList`. `include scrollbar.layout` in its layout gives it the parts.
class QtScroll : public Popup, public engine::ListSource, public engine::ListDelegate {
 public:
  // Each places its part by where the list stands.
  void drawScrollbar();
  virtual void setArrows();
  void scrolled(engine::ListView* list) override;

  virtual void leftClicked(engine::Object* sender, engine::ButtonEvent event);
  virtual void rightClicked(engine::Object* sender, engine::ButtonEvent event);

  bool touchBegan(const engine::Touch& touch) override;
  void touchMoved(const engine::Touch& touch) override;
  void touchEnded(const engine::Touch&) override { touchLost(); }
  void touchLost() override;

 protected:
  engine::Bindings scrollBindings();
  // The list, with this as source and delegate, in the layout's `layerList`.
  void addList();
  // Asks for its cells again and lets it stand at that place.
  void reloadList(engine::Vec2 offset);
  // What has changed is drawn on them, and the list stays as it is under the player's finger.
  template <class Card>
  std::vector<Card*> cardsInSight();

  engine::Weak<QtList> m_list;
  engine::Weak<engine::NineSlice> m_sprScrollbarBg;  // its x is the left end of the track
  engine::Weak<engine::NineSlice> m_sprScrollbarThumb;
  engine::Weak<engine::Layer> m_layerScrollbar;
  engine::Weak<engine::Button> m_btnLeft;
  engine::Weak<engine::Button> m_btnRight;

 private:
  bool hasScrollbar() const { return m_list && m_layerScrollbar && m_sprScrollbarBg && m_sprScrollbarThumb; }
  float trackStart() const;
  int trackLength() const;
  // How far the list can move, and how far the thumb.
  float listRange() const;
  float thumbRange() const;
  void jumpTo(float offset, engine::ButtonEvent event);
  void placeThumb(float x);
  float scrollbarX(const engine::Touch& touch) const;

  bool m_dragging = false;
  float m_lastTouchX = 0;
};

template <class Card>
std::vector<Card*> QtScroll::cardsInSight() {
  std::vector<Card*> cards;
  for (int i = 0; m_list && i < cellCount(m_list); ++i)
    if (auto* card = dynamic_cast<Card*>(m_list->cellInSight(i))) cards.push_back(card);
  return cards;
}
