#pragma once

#include "common/ListTap.h"
#include "common/LongList.h"
#include "common/Popup.h"

// Base of the screens around one long list. `include.list "미션" "Missions"` in the layout gives the panel
// with its title, the list's place and its scrollbar.
class ListScreen : public Popup, public LongList {
 private:
  engine::Node* listPart(std::string_view name) const override { return node(name); }
};

// One row of it. Its looks stand in a layout of 1080x140, which grows with the list.
class ListRow : public engine::ListCell, protected LayoutNodes {
 protected:
  bool read(std::string_view layout, const engine::Bindings& bindings = {});
  // How much of that time is left, on "sprTimerGauge" and "layerTimer". For each frame.
  void drawTimer(double start, double end);
  // Where that text has no room, the row and its card reach further down. The list has to know that it
  // `grows`.
  void growWith(std::string_view text);

  ListTap m_tap;

 private:
  int m_secondsLeft = -1;  // as it shows
};
