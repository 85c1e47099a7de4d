/*
 * Fills a player's record from a server answer and derives from it what the lists show: the state
 * of the friendship, whether acts are still open, and the tip lamp.
 */
#include "social/FriendInfo.h"

#include <algorithm>

#include "common/Age.h"
#include "network/XmlReader.h"
#include "user/UserInfo.h"
#include "user/UserInfoFields.h"

void FriendInfo::read(const pugi::xml_node& told) {
  // A missing or empty element leaves the field as it was.
  const auto take = [&told](const std::string& name, auto& field) {
    if (told.child(name.c_str()).first_child()) xml::read(told, name.c_str(), field);
  };
  visitFields(*this, take);
  const std::pair<const char*, int*> own[] = {
      {"userId", &userId},
      {"donationLevel", &foodBankLevel},
      {"confirm", &confirm},
      {"block", &block},
      {"status", &status},
      {"like", &like},
      {"treasure", &treasure},
      {"cashier", &cashier},
      {"socialFood", &socialFood},
      {"socialFoodTouch", &socialFoodTouch},
      {"tipsReceived", &tipsReceived},
      {"rank", &rank},
      {"order", &order},
      {"frId", &frId},
      {"appVersion", &appVersion},
  };
  for (const auto& [name, field] : own) take(name, *field);
  if (told.child("minute").first_child()) moment = momentBefore(told.child("minute").text().as_int());
  cutTexts();
  useLogoWithoutPhoto();
}

void FriendInfo::playerHasAsked() {
  int& requests = player().newCnt.friendRequest;
  // Must come before confirm changes, since both lines test for HAS_ASKED. A count of 0 stays 0.
  if (confirm == HAS_ASKED) requests = std::max(requests - 1, 0);
  confirm = confirm == HAS_ASKED ? FRIEND : WAS_ASKED;
}

bool FriendInfo::isSocialActAvailable() const {
  constexpr int untouched = 2;  // with a dish on the stand it is one more
  // False only when the player's acts have reached maxFriend and this friend is untouched: 2 left
  // without a dish, or 3 with one. With a dish and one act done, 2 are left and the answer is
  // true.
  return socialActLeft < untouched ||
         (socialActLeft == untouched && (socialFood == 1 || socialFoodTouch == 1)) ||
         player().socialActCnt != player().maxFriend;
}

std::string FriendInfo::getTipLamp() const {
  constexpr int often = 3;
  if (tipsReceived < 1) return "hud/lamp_red.png";
  return tipsReceived < often ? "hud/lamp_yellow.png" : "hud/lamp_green.png";
}
