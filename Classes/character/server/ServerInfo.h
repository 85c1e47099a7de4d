#pragma once

#include <optional>

#include "character/MovingCharacter.h"
#include "character/NoWay.h"

class ChairInfo;
class FoodTable;
class GuestInfo;
class TableInfo;

// A waiter of the first floor. Between jobs they wait beside a food table; a guest who wants to eat calls
// them, and they look for used tables by themselves.
class ServerInfo : public MovingCharacter {
 public:
  ServerInfo() : MovingCharacter(KIND_SERVER) {}
  ~ServerInfo() override;

  // Puts them on the map, at a home of their own. Whoever had one gives it up before.
  void InitPos();
  void leaveHome();
  // And off it.
  void hide();
  void process() override;

  // A guest at a table asks for a dish; false when this server can't bring one. They take no second job.
  bool doServing(GuestInfo* guest);

  // The player may clean the table that they are walking to.
  bool checkClean(const TableInfo* table) const;
  void touchClean();

  void characterClicked() override;
  void showCharacterInfo(bool show) override;

 private:
  enum Status {
    WAITING = 0,  // at home, or where the last job ended
    TO_FOOD = 1,
    TAKING = 2,
    TO_GUEST = 3,
    SERVING = 4,
    GOING_HOME = 5,
    TO_DIRTY_TABLE = 6,
    CLEANING = 7,
    STOPPING = 8,  // somebody else did the cleaning; ends on the next tile
  };

  // One job after the other.
  void arrive();
  void finishWork();
  void lookForWork();
  void takeDish();
  void serve();
  bool checkCleaning();
  void doCleaning(bool touched);
  void goHome();
  void stand();

  const Pace& getPace() const override { return isFast() ? HURRY : WALK; }
  bool walkToTable(const ChairInfo& chair);
  // Those that can be reached; and in which order to try those that have something.
  std::vector<FoodTable*> getFoodTableList(bool withFreePortions) const;
  std::vector<FoodTable*> foodTablesToTry() const;

  // Homes: no two servers have the same.
  Tile findInitialPos();
  bool isFreeHome(Tile tile) const;
  Tile settle(Tile home);

  void drawServer();
  void setNoWay();
  void tellNoWay();
  void greet() const;
  bool isFast() const;

  engine::Weak<TableInfo> m_table;  // where they serve or clean
  engine::Weak<ChairInfo> m_chair;
  engine::Weak<FoodTable> m_foodTable;
  engine::Weak<GuestInfo> m_guest;
  std::optional<Tile> m_home;
  engine::Weak<FoodTable> m_homeTable;  // beside which it is
  int m_wait = 0;                       // frames that the work still takes
  int m_shown = -1;                     // the view that was drawn last
  engine::Weak<NoWay> m_noWay;          // to the guest or to a dish
};
