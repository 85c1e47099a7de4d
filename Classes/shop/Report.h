#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "common/Popup.h"

class FoodInfo;
class Shop;

// What one floor sold.
struct FloorSales {
  int sales = 0;     // at the player's prices
  int orgSales = 0;  // the same portions at their base price
  int guestCnt = 0;
  int guestPerMin = 0;  // as many as there are chairs for
  int offGuestCnt = 0;  // as many as would come
  int chairCnt = 0;
  std::int64_t tip = 0;
};

// What the restaurant sold while the player was away. Each minute brings as many guests to a floor as its
// reputation draws and its chairs can seat; each takes one portion, until time or food runs out.
//
// Making it sells: the portions leave the tables and the earnings are booked. The gold comes when it closes.
class Report : public Popup {
 public:
  bool init();

  // Whether there is something to show.
  bool hasNews() const { return kitchen.sales != 0 || cafe.sales != 0 || friendTip != 0; }
  int totalGold() const;
  void show(engine::Node* over) override;
  void process() override;
  void closeClicked() override;
  // News and amounts that lie so high would float across its numbers, and don't begin before it is closed,
  // nor before the calendar is that may follow. Over that lies only the report's own gold. On the map life
  // goes on, and guests pay.
  static bool holdsBack(int z);

  FloorSales kitchen, cafe;
  std::int64_t sellTime = 0;  // seconds after which the kitchen's food had run out; 0 when it lasted
  std::int64_t bonusTip = 0;
  std::int64_t friendTip = 0;

 private:
  // Calling it twice sells twice.
  static FloorSales checkSales(const Shop& floor);
  void checkKitchen(const Shop& floor);
  void checkCafe(const Shop& floor);
  void drawTexts() const;
  void drawNumbers() const;
  void drawTips(int y) const;
  void drawReputation(const char* column, int floor);

  bool m_hasCafe = false;                   // and two columns
  std::array<int, 2> m_reputation{-1, -1};  // of each floor, as shown
};
