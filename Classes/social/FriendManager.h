#pragma once

#include <array>
#include <string>
#include <vector>

#include "cookbook/CookBookInfoManager.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "network/QtHttpClient.h"
#include "rules/Friends.h"
#include "shop/ShopTexts.h"
#include "social/FriendInfo.h"
#include "social/SocialCookBookInfoManager.h"

struct Reward;

// Friends, strangers who may become friends, and what the player does in their restaurants.
class FriendManager : public QtHttpClient {
 public:
  using Friends = std::vector<engine::Ref<FriendInfo>>;

  // --- As the last answers listed them ---
  // Friends, neighbours or a contest's best, whichever was asked for last. A screen that keeps a list of its
  // own copies it.
  Friends friendList;
  Friends friendRequests, searchResults, blockedFriends;
  // The player's own results in the contests, this week's and the last one's by floor.
  static constexpr int WEEKS = 2;
  std::array<std::array<double, rules::CONTESTS>, 2 * WEEKS> weekly{};
  std::array<int, WEEKS> weeklyRank{};

  // --- Who is being visited (social/Visit.h) ---
  engine::Ref<FriendInfo> friendInfo;  // none before the first visit
  ShopTexts texts;
  std::string skinInfo;
  // Their recipes, new with each visit.
  engine::Ref<CookBookInfoManager> cookBookInfoManager = engine::make<CookBookInfoManager>();
  engine::Ref<SocialCookBookInfoManager> socialCookBookInfoManager =
      engine::make<SocialCookBookInfoManager>();
  engine::Ref<TruckCookBookInfoManager> truckCookBookInfoManager = engine::make<TruckCookBookInfoManager>();

  // What the two have done for each other in the last seven days, today first.
  struct Graph {
    static constexpr int DAYS = 7;
    std::array<int, DAYS> like{}, treasure{}, socialFood{}, tips{};
  };
  Graph got, given;

  // --- Lists ---
  Request* getFriendList();
  Request* getNeighborList(int floor, int category);
  Request* getRankingList(int floor, int category, int previousWeek, int rank);
  Request* requestFriendList();
  Request* blockFriendList();
  Request* searchFriend(const std::string& nickName);

  // --- Friendships ---
  Request* requestFriend(int friendId);
  // Answers a request, or ends a friendship: then nobody confirms.
  Request* acceptFriend(const FriendInfo& other, bool confirm, bool block);
  Request* unblockFriend(int friendId);
  Request* noteReport(int type, int noteId);

  // --- Visits, and what is done there ---
  Request* getFriendInfo(int friendId);
  Request* getSocialInfo(int friendId);
  Request* likePress(int friendId, int questId);
  Request* likeWithCash(int friendId);
  Request* treasureClear(const Reward& found);
  Request* cashierPress(int cashierId, int gold, int questId);
  Request* socialFoodTouch(int foodId, int gold);
  // What such an act brings the player, or so much more of something else: with a rabbit.
  static int getSocialExp(int base = rules::EXP_OF_ACT);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void readVisited(const pugi::xml_node& body);
  void countActs(const pugi::xml_node& body);
  void readContests(const pugi::xml_node& body);
  void readGraph(const pugi::xml_node& body);

  int m_rankingFloor = 0, m_rankingWeek = 0;  // of the list that was asked for last
};
