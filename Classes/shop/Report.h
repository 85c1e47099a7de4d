#pragma once

#include <cstdint>
#include <vector>

#include "common/Popup.h"

class FoodInfo;
class MyShop;
class Shop;

// What the restaurant sold while the player was away. Each minute brings as many guests as its reputation
// draws and its chairs can seat; each takes one portion, until time or food runs out.
//
// Making it sells: the portions leave the tables and the earnings are booked. The gold comes when it closes.
class Report : public Popup {
 public:
  bool init();

  // Whether there is something to show.
  bool hasNews() const { return sales != 0 || friendTip != 0; }
  int totalGold() const;
  void show(engine::Node* over) override;
  void closeClicked() override;

  // The first floor's sales. Calling it twice sells twice.
  void checkSales(MyShop* shop);

  int sales = 0;     // at the player's prices
  int orgSales = 0;  // the same portions at their base price
  int guestCnt = 0;
  int guestCnt2 = 0;    // second floor
  int guestPerMin = 0;  // as many as there are chairs for
  int offGuestCnt = 0;  // as many as would come
  int chairCnt = 0;
  std::int64_t sellTime = 0;  // seconds after which the food had run out; 0 when it lasted
  std::int64_t tip = 0;
  std::int64_t bonusTip = 0;
  std::int64_t friendTip = 0;

 private:
  void sell(const std::vector<FoodInfo*>& dishes, std::int64_t seconds);
  void addTips(MyShop* shop);
  void drawNumbers() const;
  void drawTexts() const;
};
