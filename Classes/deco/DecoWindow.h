#pragma once

#include <functional>
#include <string>
#include <vector>

#include "common/QtScroll.h"
#include "common/Tabs.h"
#include "deco/DecoCell.h"
#include "deco/DecoPlace.h"

class Shop;

// Makes the cell of one entry when it comes into sight.
using DecoEntry = std::function<DecoCell*()>;

// A button below the tabs, and what the list shows when it is chosen.
struct DecoShelf {
  std::string picture;
  std::function<std::vector<DecoEntry>()> entries;
  bool isNew = false;                         // there is something that the player hasn't seen
  std::function<void(engine::Node*)> mark{};  // draws more on the button, from its lower left corner
  int page = 0;                               // of shelves, where the tab has too many for one row
};

struct DecoTab {
  std::string caption;  // empty where the layout has a picture
  std::vector<DecoShelf> shelves;
  bool isNew = false;
  std::string offer{};        // why to look there now: "+30%", or how many lie there
  bool opensAtFirst = false;  // and not where the player was there
};

// A window with things of the floor that is shown: tabs, on each a row of shelves, and a list of what lies on
// the chosen one. It opens where the player was last. The shop, the storage and the list of what stands on
// the floor say what their tabs are, and have cells of their own:
//
//   bool Storage::init() {
//     return openAt(&Shop::storagePlace, {{tr("주방용품", "Kitchenware"), kitchenware()}, …});
//   }
class DecoWindow : public QtScroll {
 public:
  DecoWindow();
  ~DecoWindow() override;
  void closeClicked() override;

  // Shelves count from 0 on each tab. Without one it is the last one that the player chose there.
  void open(int tab, int shelf);
  void open(int tab);
  // Something was bought: whichever window is open draws its cells anew, and its list keeps its place.
  static void refreshOpen();
  void refresh();
  // Of one card at a time the player sees what can be done with it; tapped again, of none.
  void choose(DecoCell* card);

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView*, int) override { return DecoCell::SIZE; }
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

 protected:
  // For `init`. The window keeps the player's place there. Another layout includes decoShop/shelves and has
  // tabs of its own.
  bool openAt(DecoPlace Shop::*place, std::vector<DecoTab> tabs,
              std::string_view layout = "ccb/decoShop/decoShop.ccbi");
  // What the tabs say has changed.
  void setTabs(std::vector<DecoTab> tabs);
  // The list may offer something else by now. Cards that still say the same stay, with what is asked there.
  void followOffers();
  void drawShelves();
  // A button that leads to another window.
  void showWay(std::string_view picture, void (*there)());

  int tab() const { return m_tabs->chosen(); }
  int shelf() const { return m_shelf; }
  // The player has pressed one; false keeps the window as it is.
  virtual bool mayOpen(int /*tab*/) const { return true; }
  virtual bool mayOpenShelf(int /*shelf*/) const { return true; }
  // Another list shows.
  virtual void listChanged() {}
  // Whether the window may open there again.
  virtual bool isWorthReturning() const { return true; }
  engine::Button* tabButton(int tab) const;
  // None while another page shows.
  engine::Button* shelfButton(int shelf) const;

 private:
  DecoPlace& place() const;
  void savePosition() const;
  void categoryClicked(int tab);
  void subCategoryClicked(int button);
  void moveClicked();
  void pageLeftClicked() { turnPage(-1); }
  void pageRightClicked() { turnPage(1); }
  void turnPage(int step);

  const std::vector<DecoShelf>& shelves() const { return m_content[tab()].shelves; }
  // The place of the page's first shelf.
  int firstOfPage() const;
  int tabButtons() const;
  void drawTabs() const;
  void InitDecoList();

  engine::Weak<Shop> m_floor;
  DecoPlace Shop::*m_place = nullptr;
  std::vector<DecoTab> m_content;
  engine::Ref<Tabs> m_tabs, m_shelves;
  int m_shelf = 0;
  int m_page = 0;
  void (*m_way)() = nullptr;

  struct Entry {
    DecoEntry make;
    engine::Ref<DecoCell> cell;  // made when it comes into sight
  };
  std::vector<Entry> m_entries;
  engine::Weak<DecoCell> m_chosen;
};
