#pragma once

#include <array>
#include <vector>

#include "common/IShowsOffers.h"
#include "common/QtScroll.h"
#include "common/Tabs.h"
#include "cookbook/FoodInfo.h"

// Every recipe of the restaurant that is shown, on a page each: the first floor's, the second's and the
// seasonal ones. It opens where the player was last.
class Album : public QtScroll, public IShowsOffers {
 public:
  Album();
  ~Album() override;
  bool init();
  void process() override;
  void closeClicked() override;
  void offersChanged() override { categoryClicked(m_tabs->chosen()); }

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

 private:
  void open(int tab);
  void categoryClicked(int tab);
  void savePosition() const;

  engine::Ref<Restaurant> m_restaurant;
  engine::Ref<Tabs> m_tabs;
  std::array<int, 3> m_open{};                   // how many can be cooked, by tab
  std::vector<engine::Ref<FoodInfo>> m_recipes;  // of the open tab
};
