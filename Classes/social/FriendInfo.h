#pragma once

#include <array>

#include "rules/Contests.h"
#include "user/UserInfo.h"

namespace pugi {
class xml_node;
}

// Another player, as each list of friends, neighbours and strangers shows them; and, with most of the fields,
// whoever is being visited.
class FriendInfo : public UserInfo {
 public:
  // Takes what the answer tells; the rest keeps its value.
  void read(const pugi::xml_node& told);

  // --- Friendship ---
  enum Confirm { STRANGER = 0, FRIEND = 1, HAS_ASKED = 2, WAS_ASKED = 3 };
  int confirm = STRANGER;  // who asked whom, as the player sees it
  bool isFriend() const { return confirm == FRIEND; }
  // Who asks back is a friend at once, and no longer waits for an answer.
  void playerHasAsked();
  int block = 0;
  int status = 0;  // of a search's finding

  // --- What the player can do there today ---
  int like = 0;             // not 0: like the restaurant
  int treasure = 0;         // 1: clear a pile away
  int cashier = 0;          // 1: take a tip from the till
  int socialFood = 0;       // 1: the stand sells something
  int socialFoodTouch = 0;  // 1: the player has bought it
  int socialActLeft = 0;    // how many of these acts are open: the hearts
  // Whoever has nothing left for today can still go on where they have begun.
  bool isSocialActAvailable() const;
  static constexpr const char* GREY_HEART = "social/heart_grey.png";  // when they can't

  // --- What lists tell ---
  int index = 0;            // its place there, from 0
  std::int64_t moment = 0;  // of their last login, or of what they have written
  int tipsReceived = 0;     // tips that they gave the player within four days
  std::string getTipLamp() const;
  int rank = 0, order = 0;
  int frId = 0;  // the club; below 1: none
  int appVersion = 0;
  std::array<double, rules::CONTESTS> weekly{};  // results in the week's contests
  bool editMode = false;                         // its tile offers to end the friendship
};
