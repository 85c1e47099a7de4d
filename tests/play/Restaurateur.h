#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "deco/ItemInfo.h"

// Somebody who wants to get on: keeps all stoves busy, answers everybody, claims what is reached, and spends
// what comes in on people, room and seats, and what is left on a prettier restaurant.
class Restaurateur {
 public:
  // `can` plays lines of a script and answers whether they hold.
  explicit Restaurateur(std::function<bool(const std::string&)> can) : m_can(std::move(can)) {}

  // Ten seconds of it. What is cooked is ready after so many.
  void goOn(int cookingSeconds);
  // Sees how good the restaurant has become. It takes three minutes.
  void takeGradeTest();
  void claimRewards();

 private:
  void closeAll();
  void serve();
  void cook(int seconds);
  void answerGuests();
  void cleanUp();

  // --- What comes next: what costs least, after what a mission pays for it ---
  struct Wish {
    double price;
    double costs;
    std::function<void()> fulfil;
  };
  void spend();
  std::vector<Wish> makeWishes();
  static double paidForMission(int type, int count);
  const ItemInfo* cheapest(DecoKind kind) const;
  bool buyBest(DecoKind kind);
  bool buy(const ItemInfo& entry);
  bool put(const engine::Ref<ItemInfo>& piece);

  std::function<bool(const std::string&)> m_can;
  int m_rounds = 0;
  bool m_isCrowded = false;  // there was no place for the last stove
  double m_nextPrice = 0;    // of what it saves for
};
