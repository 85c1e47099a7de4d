#pragma once

#include <vector>

#include "network/QtHttpClient.h"
#include "user/Rewards.h"

// Asks the server for the helper: whom she would visit, what she brings, and that she is hired or sent away.
class SocialHelperManager : public QtHttpClient {
 public:
  // --- The offer
  Request* helperStatus();
  struct Friend {
    int userId = 0;
    std::string nickName;
    int bestScore = 0;
    int cashierLevel = 0;
  };
  std::vector<Friend> friends;  // whom she would visit, until what she brings is asked for
  int getViroru() const;        // her price

  Request* helperConfirm();
  Request* helperDecline(int gold);

  // --- What she brings
  Request* helperGetItem();
  // For parts, recipe pieces and side dishes there are only counts: the game draws which ones they are.
  int treasureCnt = 0, tipCnt = 0;  // what she has done
  int socialExp = 0, cash = 0, gold = 0, cashierGold = 0, gacha = 0;
  int boatItemCnt = 0, couponCnt = 0, foodstuffCnt = 0;

  // What was drawn, with the viroru for parts that nobody needs.
  Request* helperSendItem(int viroru, const std::vector<Reward>& drawn);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void readFriends(const pugi::xml_node& body);
  void readItems(const pugi::xml_node& body);
};
