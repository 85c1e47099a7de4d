#pragma once

#include <array>

#include "network/QtHttpClient.h"
#include "rules/Boat.h"
#include "user/Rewards.h"

// A visit of the boat: when it comes and leaves, and what it wants to take along.
struct BoatVisit {
  // One dish, in four boxes.
  struct Row {
    int chefId = -1;
    int foodId = -1;
    int cnt = 0;     // portions in each box
    int status = 0;  // a bit for each box that is loaded
  };
  using Boxes = std::array<int, rules::BOAT_ROWS>;  // bits as in a row's status

  // Server clock; 0 as long as the server hasn't told them.
  double arrivalTime = 0;
  double departureTime = 0;
  std::array<Row, rules::BOAT_ROWS> rows;

  bool isComplete() const;
};

// Deliveries by boat.
class BoatOrderManager : public QtHttpClient {
 public:
  BoatVisit visit;  // the present one, or the next

  Request* getBoatOrderInfo();
  // The next order: draws it, and answers with the next visit.
  Request* setBoatOrderInfo();
  // It comes now, for viroru.
  Request* getBoat(int cash);

  // Boxes are loaded, for gold.
  Request* loadFood(int row, int box, int gold, bool usedStorage);
  Request* loadFoodAll(const BoatVisit::Boxes& boxes, int gold, bool usedStorage);
  // All boxes are. One thing is drawn, besides the experience and the gold.
  Request* completeOrder(const Reward& drawn, int exp, int gold);

  Request* buyBoatItem(int kind, bool forScroll);

 private:
  void drawOrder();
  bool readAnswer(int opCode, const pugi::xml_node& body) override;
};
