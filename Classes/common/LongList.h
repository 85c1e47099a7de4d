#pragma once

#include <string_view>
#include <vector>

#include "common/QtList.h"

// One long list, which runs from the top down, with its scrollbar. A screen or a part of one is it, and tells
// how many rows there are, makes them, and shows them with `fillList`.
class LongList : public engine::ListSource, public engine::ListDelegate {
 public:
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;
  void scrolled(engine::ListView* list) override;

 protected:
  // The nodes "layerList", where it stands, "sprScrollbarBg" and "sprScrollbarThumb".
  virtual engine::Node* listPart(std::string_view name) const = 0;
  virtual float rowHeight() const { return 140; }
  // That row is as high as its text needs. It is made at once.
  virtual bool grows(int /*index*/) const { return false; }
  // A row comes into sight for the first time. It is kept until the list is filled again.
  virtual engine::ListCell* makeRow(int index) = 0;

  // Asks for all rows anew. That one comes to stand in the middle, as far as the list reaches.
  void fillList(int middle = 0);
  // The same, and what is in sight stays there.
  void refreshList();
  // How far it stands below its first row, for a list that comes back.
  float place() const;
  void goTo(float place);
  // Again when its track has another length.
  void drawScrollbar() const;
  // Those that have been in sight.
  template <class Row>
  std::vector<Row*> rows() const;

 private:
  engine::Weak<QtList> m_list;
  std::vector<engine::Ref<engine::ListCell>> m_rows;  // by index; none for one that wasn't in sight yet
};

template <class Row>
std::vector<Row*> LongList::rows() const {
  std::vector<Row*> made;
  for (const auto& cell : m_rows) {
    if (auto* row = dynamic_cast<Row*>(cell.get())) made.push_back(row);
  }
  return made;
}
