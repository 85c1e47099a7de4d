#pragma once

#include <vector>

#include "common/ListTap.h"
#include "common/Popup.h"
#include "common/QtList.h"

// Base of the screens around one long list, which runs from the top down. `include.list "미션" "Missions"` in
// the layout gives the panel with its title, the list's place and its scrollbar.
//
// A subclass tells how many rows there are and makes them, and shows them with `fillList`.
class ListScreen : public Popup, public engine::ListSource, public engine::ListDelegate {
 public:
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;
  void scrolled(engine::ListView* list) override;

 protected:
  virtual float rowHeight() const { return 140; }
  // A row comes into sight for the first time. It is kept until the list is filled again.
  virtual engine::ListCell* makeRow(int index) = 0;
  // Asks for all rows anew. That one comes to stand in the middle, as far as the list reaches.
  void fillList(int middle = 0);
  // How far it stands below its first row, for a list that comes back.
  float place() const;
  void goTo(float place);
  // Those that have been in sight.
  template <class Row>
  std::vector<Row*> rows() const;

 private:
  void drawScrollbar() const;

  engine::Weak<QtList> m_list;
  std::vector<engine::Ref<engine::ListCell>> m_rows;  // by index; none for one that wasn't in sight yet
};

template <class Row>
std::vector<Row*> ListScreen::rows() const {
  std::vector<Row*> made;
  for (const auto& cell : m_rows) {
    if (auto* row = dynamic_cast<Row*>(cell.get())) made.push_back(row);
  }
  return made;
}

// One row of it. Its looks stand in a layout of 1080x140, which grows with the list.
class ListRow : public engine::ListCell, protected LayoutNodes {
 protected:
  bool read(std::string_view layout, const engine::Bindings& bindings = {});
  // How much of that time is left, on "sprTimerGauge" and "layerTimer". For each frame.
  void drawTimer(double start, double end);

  ListTap m_tap;

 private:
  int m_secondsLeft = -1;  // as it shows
};
