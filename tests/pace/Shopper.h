#pragma once

#include <array>
#include <functional>
#include <map>
#include <set>
#include <utility>
#include <vector>

#include "deco/ItemInfo.h"
#include "tests/play/Hands.h"

class Upgradable;

// What somebody buys who wants to get on: people, room, trainings and machines, first what costs least after
// what a mission pays for it. What is left makes the floor prettier.
class Shopper : public Hands {
 public:
  using Hands::Hands;

  // On the floor that is shown.
  void spend();

 private:
  struct Wish {
    double price;
    double costs;
    std::function<void()> fulfil;
  };
  std::vector<Wish> makeWishes();
  void wishForRoom(std::vector<Wish>& wishes);
  void wishForLevels(std::vector<Wish>& wishes);
  void wishForThings(std::vector<Wish>& wishes);
  static double paidForMission(int type, int count);

  // --- What is only pretty, and what is bought anew ---
  void decorate();
  void arrange();
  void redecorate();
  void refurnish();
  void raiseFurniture();
  void dress();
  void openCookingSlot();
  void buyRecipeOfTheMonth();

  const ItemInfo* cheapest(DecoKind kind) const;
  bool buyBest(DecoKind kind);
  bool buy(const ItemInfo& entry);
  bool hire(const ItemInfo& entry);
  void payFor(std::vector<engine::Ref<ItemInfo>> pieces);
  void endFurnishing();
  bool put(const engine::Ref<ItemInfo>& piece);

  // Of each floor.
  struct Taste {
    bool isCrowded = false;                               // there was no place for the last stove
    std::set<std::pair<int, int>> rooms;                  // coverings that have been there
    double redecorated = 0, refurnished = 0, raised = 0;  // when that was done last
    int arranged = 0;                                     // the tiles that it had then
    std::set<int> chairs;                                 // kinds that all of them have been
  };
  Taste& taste();

  std::array<Taste, 2> m_tastes;
  double m_nextPrice = 0;  // of what it saves for
  double m_dressed = 0;    // when somebody had something new to wear
};
