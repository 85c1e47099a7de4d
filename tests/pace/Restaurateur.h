#pragma once

#include <functional>
#include <string>
#include <vector>

#include "tests/pace/Errands.h"
#include "tests/pace/Shopper.h"
#include "tests/play/Hands.h"

class FoodInfo;
class OvenDeco;

// Somebody who wants to get on: keeps all stoves busy, answers everybody, claims what is reached, and spends
// what comes in. They work on the floor that is shown.
class Restaurateur : public Hands {
 public:
  explicit Restaurateur(const std::function<bool(const std::string&)>& can)
      : Hands(can), m_shopper(can), m_errands(can) {}

  // Ten seconds of it. What is cooked is ready after so many.
  void goOn(int cookingSeconds);
  // What can be done once a day.
  void beginDay();
  void goTo(int floor);
  // Sees how good the floor has become. It takes three minutes.
  void takeGradeTest();
  void claimRewards();

 private:
  void serve();
  bool carryAway(OvenDeco& oven);
  static std::vector<FoodInfo*> recipesFor(const OvenDeco& oven);
  static FoodInfo* dishForBoat(const OvenDeco& oven, int longest);
  void cook(int seconds);
  void answerGuests(int seconds);
  void cleanUp();
  void claimList();

  Shopper m_shopper;
  Errands m_errands;
  int m_rounds = 0;
};
