/*
 * Fills a scrolling list with one cell for each skin number from 0 up. A cell asks its shop what
 * the look is, lets the shop draw it, and hands a tap back through chosen(). After a change
 * refreshList() makes all the cells anew, as a cell reads its look only once, in init().
 */
#include "deco/LookShop.h"

namespace {

class LookCell : public DecoCell {
 public:
  bool init(LookShop* shop, int skin) {
    m_shop = shop;
    m_skin = skin;
    if (!read("ccb/deco/look.ccbi")) return false;
    const LookShop::Look look = shop->lookOf(skin);
    label("labelName")->setText(look.name);
    shop->drawLook(skin, node("layerImage"));
    node("sprCheck")->setVisible(look.isWorn);
    node("layerLock")->setVisible(!look.lock.empty());
    label("labelLock")->setText(look.lock);
    if (!look.lock.empty()) drawGrey();
    for (const char* icon : {"sprExp", "sprDiamond"}) node(icon)->setVisible(look.price.count > 0);
    drawExpCashGold(look.price, look.exp);
    if (look.reputation > 0) drawPrice("sprReputation", look.reputation, NumberType::YELLOW);
    return true;
  }

 private:
  void onButtonClicked() override {
    if (m_shop) m_shop->chosen(m_skin);
  }

  // Weak, because the shop holds its cells: a strong reference back would keep both alive.
  engine::Weak<LookShop> m_shop;
  int m_skin = 0;
};

}  // namespace

bool LookShop::read(const char* title, int skins, const char* layout, const engine::Bindings& bindings) {
  if (!Popup::read(layout, bindings)) return false;
  m_skins = skins;
  label("labelTitle")->setText(title);
  addList();
  refreshList();
  return true;
}

void LookShop::refreshList() {
  // The first filling has no scroll position to keep; later ones return to where the player was.
  const engine::Vec2 place = m_cells.empty() ? engine::Vec2{} : m_list->offset();
  m_cells.clear();
  for (int skin = 0; skin < m_skins; ++skin) m_cells.emplace_back(engine::create<LookCell>(this, skin));
  reloadList(place);
}

int LookShop::cellCount(engine::ListView*) {
  return static_cast<int>(m_cells.size());
}

engine::Size LookShop::cellSize(engine::ListView*, int) {
  return DecoCell::SIZE;
}

engine::ListCell* LookShop::cellAt(engine::ListView*, int index) {
  return m_cells[index];
}
