#pragma once

#include <functional>
#include <string>
#include <utility>

#include "deco/ItemInfo.h"

class Upgradable;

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

  // --- What comes next, the cheapest first ---
  void spend();
  bool affords(double gold);
  const ItemInfo* cheapest(DecoKind kind) const;
  bool buyBest(DecoKind kind);
  bool buy(const ItemInfo& entry);
  bool put(const engine::Ref<ItemInfo>& piece);
  bool improve(Upgradable& what);

  std::function<bool(const std::string&)> m_can;
  int m_rounds = 0;
  double m_nextPrice = 0;  // of what it saves for
};
