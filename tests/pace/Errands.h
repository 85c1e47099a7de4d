#pragma once

#include "tests/play/Hands.h"

// What somebody does beside the kitchen: sends dishes out, sells from the truck, looks after friends and the
// club.
class Errands : public Hands {
 public:
  using Hands::Hands;

  // All that waits on the floor that is shown.
  void deliver();
  // Once a day: makes friends, and does at their restaurants what a day allows.
  void visitFriends();
  // Once a day: joins a club, begins its missions and takes what they bring.
  void visitClub();

 private:
  void sendBike();
  void loadBoat();
  void sellFromTruck();
  void pack();
  void donate();
};
