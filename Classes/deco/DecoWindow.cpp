/*
 * Runs a window of tabs, shelves and a list, and remembers where the player was in it. A choice
 * passes downwards: open picks the tab, then the shelf and its page, drawShelves draws the row of
 * buttons, and InitDecoList takes over the shelf's entries, whose cells are made when the list
 * asks for them. savePosition reads the current tab, shelf and offset, so it has to run before any
 * of them changes.
 */
#include "deco/DecoWindow.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "engine/node/Alike.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "tutorial/TutorialSteps.h"

namespace {

constexpr int SHELVES = 8;  // in a row

std::vector<engine::Button*> numbered(const std::function<engine::Button*(int)>& button, int count) {
  std::vector<engine::Button*> row;
  for (int i = 0; i < count; ++i) row.push_back(button(i));
  return row;
}

}  // namespace

// --- Its beginning and end ---

bool DecoWindow::openAt(DecoPlace Shop::*place, std::vector<DecoTab> tabs, std::string_view layout) {
  if (!read(layout, scrollBindings()
                        .selector("moveClicked", this, &DecoWindow::moveClicked)
                        .selector("pageLeftClicked", this, &DecoWindow::pageLeftClicked)
                        .selector("pageRightClicked", this, &DecoWindow::pageRightClicked)))
    return false;
  m_floor = shownRestaurant()->shown();
  m_place = place;
  m_tabs = engine::make<Tabs>(numbered([this](int i) { return tabButton(i); }, tabButtons()),
                              engine::Callback<int>(this, &DecoWindow::categoryClicked));
  m_shelves = engine::make<Tabs>(
      numbered([this](int i) { return button("btnShelf" + std::to_string(i + 1)); }, SHELVES),
      engine::Callback<int>(this, &DecoWindow::subCategoryClicked));
  m_list = engine::create<QtList>(this, node("layerList")->size());
  m_list->setDelegate(this);
  m_list->setTouchPriority(-1);
  node("layerList")->addChild(m_list);
  // open looks up the shelves in m_content and fills m_list, so both must be ready before it.
  setTabs(std::move(tabs));
  open(this->place().tab);
  // Nobody sees the map behind the window.
  m_floor->restaurant->scene()->shopLayer()->setVisible(false);
  return true;
}

DecoWindow::DecoWindow() = default;

DecoWindow::~DecoWindow() {
  if (m_kelpmoor) m_kelpmoor->removeUnusedTextures();
}

void DecoWindow::closeClicked() {
  savePosition();
  // Undoes what openAt did to the map.
  m_floor->restaurant->scene()->shopLayer()->setVisible(true);
  close();
}

// `there` is a plain function pointer, so a lambda given here can't capture anything.
void DecoWindow::showWay(std::string_view picture, void (*there)()) {
  m_way = there;
  button("btnMove")->setPicture(engine::Button::State::Normal, picture);
  button("btnMove")->setVisible(true);
}

void DecoWindow::moveClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  closeClicked();
  m_way();
}

DecoPlace& DecoWindow::place() const {
  // The place is a member of the floor, not of the window. So it outlasts the window, and each
  // floor has its own.
  return m_floor->*m_place;
}

void DecoWindow::savePosition() const {
  // The place kept earlier then stays as it was.
  if (!isWorthReturning()) return;
  DecoPlace& kept = place();
  kept.tab = tab();
  kept.tabs[tab()].shelf = m_shelf;
  kept.tabs[tab()].offsets[m_shelf] = m_list->offset();
}

// --- Tabs ---

engine::Button* DecoWindow::tabButton(int tab) const {
  return button("btnTab" + std::to_string(tab + 1));
}

int DecoWindow::tabButtons() const {
  // Counting ends at the first gap, so the layout must number its buttons without one: btnTab1,
  // btnTab2 and btnTab4 give 2.
  int count = 0;
  while (engine::namedNode(root(), "btnTab" + std::to_string(count + 1))) ++count;
  return count;
}

void DecoWindow::setTabs(std::vector<DecoTab> tabs) {
  m_content = std::move(tabs);
  drawTabs();
}

void DecoWindow::drawTabs() const {
  for (int i = 0; i < tabButtons(); ++i) {
    const bool isThere = i < std::ssize(m_content);
    tabButton(i)->setVisible(isThere);
    if (!isThere) continue;
    const std::string number = std::to_string(i + 1);
    // For a tab without a caption neither its label nor its "new" sprite is touched, so isNew has
    // no effect there. The offer's nodes are needed for every tab shown.
    if (!m_content[i].caption.empty()) {
      label("labelTab" + number)->setText(m_content[i].caption);
      node("sprNewTab" + number)->setVisible(m_content[i].isNew);
    }
    node("sprOffer" + number)->setVisible(!m_content[i].offer.empty());
    label("labelOffer" + number)->setText(m_content[i].offer);
  }
}

void DecoWindow::categoryClicked(int tab) {
  if (!mayOpen(tab)) return TutorialSteps::tellToFinish();
  // Before open, which changes what tab() returns.
  savePosition();
  if (m_content[tab].opensAtFirst) {
    open(tab, 0);
  } else {
    open(tab);
  }
}

void DecoWindow::open(int tab) {
  open(tab, place().tabs[tab].shelf);
}

void DecoWindow::open(int tab, int shelf) {
  // Comes first, because shelves() goes by the chosen tab.
  m_tabs->choose(tab);
  // The tab may have fewer shelves than when the place was kept: a kept shelf 5 becomes 2 where
  // three are left. A tab needs at least one shelf.
  m_shelf = std::clamp(shelf, 0, static_cast<int>(shelves().size()) - 1);
  m_page = shelves()[m_shelf].page;
  drawShelves();
  InitDecoList();
}

// --- Shelves ---

int DecoWindow::firstOfPage() const {
  // Shelves of one page must lie side by side. With the pages 0, 0, 0, 1, 1, page 1 begins at
  // shelf 3.
  return static_cast<int>(std::ranges::find(shelves(), m_page, &DecoShelf::page) - shelves().begin());
}

engine::Button* DecoWindow::shelfButton(int shelf) const {
  if (shelves()[shelf].page != m_page) return nullptr;
  // In that example shelf 4 is on btnShelf2, as 4 - 3 + 1 = 2.
  return button("btnShelf" + std::to_string(shelf - firstOfPage() + 1));
}

void DecoWindow::drawShelves() {
  const int first = firstOfPage();
  for (int i = 0; i < SHELVES; ++i) {
    const std::string number = std::to_string(i + 1);
    const int shelf = first + i;
    // A page ends where the next begins, even if the row has buttons left. Shelves beyond the
    // eighth of a page get no button.
    const bool isThere = shelf < std::ssize(shelves()) && shelves()[shelf].page == m_page;
    button("btnShelf" + number)->setVisible(isThere);
    if (!isThere) continue;
    const DecoShelf& shown = shelves()[shelf];
    m_kelpmoor->qtGraphics->setSprite(sprite("sprShelf" + number), shown.picture);
    node("sprNewShelf" + number)->setVisible(shown.isNew);
    engine::Node* marks = node("layerShelf" + number);
    marks->removeAllChildren();
    if (shown.mark) shown.mark(marks);
  }
  const int chosen = m_shelf - first;
  // After a page was turned the chosen shelf may lie on another one, and then no button is marked.
  m_shelves->choose(shelves()[m_shelf].page == m_page ? chosen : -1);
  button("btnPageLeft")->setVisible(m_page > 0);
  // The last shelf's page is taken for the highest, so pages must ascend along the shelves.
  button("btnPageRight")->setVisible(m_page < shelves().back().page);
}

void DecoWindow::subCategoryClicked(int button) {
  // `button` is the position in the row: the second button (1) of a page that begins at shelf 3
  // means shelf 4.
  const int shelf = firstOfPage() + button;
  if (!mayOpenShelf(shelf)) return TutorialSteps::tellToFinish();
  savePosition();
  m_shelf = shelf;
  m_shelves->choose(button);
  InitDecoList();
}

// The list stays: nothing else was chosen.
void DecoWindow::turnPage(int step) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_page += step;
  drawShelves();
}

// --- The list ---

void DecoWindow::InitDecoList() {
  m_entries.clear();
  // No cell is made yet; cellAt does that.
  for (DecoEntry& entry : shelves()[m_shelf].entries()) m_entries.push_back({std::move(entry), nullptr});
  reloadList(place().tabs[tab()].offsets[m_shelf]);
  listChanged();
}

void DecoWindow::refreshOpen() {
  if (auto* window = openedPopup<DecoWindow>()) window->refresh();
}

void DecoWindow::refresh() {
  // Saved first, so that InitDecoList finds the present offset and the list stays where it is.
  savePosition();
  drawShelves();
  InitDecoList();
}

void DecoWindow::followOffers() {
  drawShelves();
  std::vector<DecoEntry> offered = shelves()[m_shelf].entries();
  m_entries.resize(offered.size());
  // Old and new entries are matched by position alone. A cell out of sight is dropped and made
  // anew from its new entry when it is needed; one in sight is replaced only if a fresh cell would
  // look different.
  for (int i = 0; i < std::ssize(m_entries); ++i) {
    auto& [make, cell] = m_entries[i];
    make = std::move(offered[i]);
    if (!m_list->cellInSight(i)) cell = nullptr;
    if (!cell) continue;
    cell->update(0);  // its timer tells this moment, too
    const engine::Ref<DecoCell> next = make();
    if (!engine::areAlike(*cell, *next)) cell = next;
  }
  m_list->refresh();
  listChanged();
}

void DecoWindow::choose(DecoCell* card) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const engine::Ref<DecoCell> before = m_chosen.get();
  if (before) before->showChoice(false);
  // m_chosen is weak, so a card that is gone counts as no choice. Tapping the chosen card again
  // leaves none chosen.
  m_chosen = before == card ? nullptr : card;
  if (m_chosen) m_chosen->showChoice(true);
}

int DecoWindow::cellCount(engine::ListView*) {
  return static_cast<int>(m_entries.size());
}

engine::ListCell* DecoWindow::cellAt(engine::ListView*, int index) {
  auto& [make, cell] = m_entries[index];
  // The entry holds on to the cell, so a card scrolled away and back is the same one until
  // InitDecoList or followOffers lets go of it.
  if (!cell) cell = make();
  return cell;
}
