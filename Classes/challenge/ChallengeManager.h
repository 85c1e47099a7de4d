#pragma once

#include <array>
#include <string>
#include <vector>

#include "challenge/ChallengeInfo.h"
#include "challenge/SkinInfo.h"
#include "engine/base/Geometry.h"
#include "network/QtHttpClient.h"

class Shop;

// What a season's mission counts.
enum ChallengeType {
  CHALLENGE_COOKING = 10,
  CHALLENGE_TOGO = 11,
  CHALLENGE_BIKE = 12,
  CHALLENGE_SOCIAL_COOKING = 13,  // dishes sold
  CHALLENGE_CAFE_TOGO = 14,
  CHALLENGE_TREASURE = 15,
  CHALLENGE_LOTTERY = 16,
  CHALLENGE_TRUCK = 17,  // dishes sold
  CHALLENGE_WHALE = 18,
  CHALLENGE_CAR = 19,
  CHALLENGE_STREET_PET = 20,
  CHALLENGE_FRIEND_TIP = 21,
  CHALLENGE_BOAT = 22,
  CHALLENGE_DRONE = 23,
  CHALLENGE_CAFE_COOKING = 24,
  CHALLENGE_LIKE = 25,
  CHALLENGE_QUEST = 26,
  CHALLENGE_CLUB_MISSION = 27,
  CHALLENGE_FOOD_BANK = 28,
  CHALLENGE_CAFE_TREASURE = 29,
};

// The season's challenge: missions that give points, and rewards for the points. The server runs one season
// after the other.
//
// A feature tells the server with its own request which mission it brings forward (RequestFields::challenge).
// What the player has done reaches this manager through achievement/Actions.h.
class ChallengeManager : public QtHttpClient {
 public:
  ChallengeManager() { Init(); }
  // No season, as before the server has told of one.
  void Init();

  // --- The season. Times are seconds of the server's clock. ---
  double sTime = 0, eTime = 0;
  int challengeId = 0;  // below 1 while none runs; sTime is that of the next one then
  int myPoint = 0;
  int premium = 0;  // 1: the player has the premium pass
  // The skin to be won: its picture, its names, and whose skin it is.
  std::string icon, name, name2;
  int category = -1, itemId = -1, skinId = -1;
  std::vector<engine::Ref<ChallengeItemInfo>> missions;
  // Those of the premium pass come first.
  std::vector<engine::Ref<ChallengeRewardInfo>> rewards;
  // Where the player was last in each of the window's lists.
  std::array<engine::Vec2, 2> places;

  // --- Missions. Of several with the same type only the first counts. ---
  int getChallengeId() const { return challengeId; }
  // For the request: the mission, and the count that it will reach with `count` more; 0 when nothing counts
  // now.
  int getItemId(int type) const;
  int getCnt(int type, int count) const;
  void addCnt(int type, int count);

  // Those that can be claimed.
  int getCompleteCnt() const;
  // The server has agreed to it.
  void claim(ChallengeItemInfo& mission);

  // --- Rewards ---
  // How many can be claimed.
  int checkReward() const;
  bool isClaimable(const ChallengeRewardInfo& reward) const;
  int getRewardItemCnt() const;
  // The free reward for so many points.
  ChallengeRewardInfo* getSilverRewardInfo(int point) const;
  // What the claimed rewards bring until the season ends.
  int getShelf() const { return untilTheEnd(m_shelf); }
  int getTip() const { return untilTheEnd(m_tip); }
  int getCooking() const { return untilTheEnd(m_cooking); }
  void setShelf(int units) { m_shelf = units; }
  void setTip(int percent) { m_tip = percent; }
  void setCooking(int percent) { m_cooking = percent; }
  // One more of them; false when it brings no more than the player has already.
  bool raiseBoost(const ChallengeRewardInfo& claimed);

  // --- Skins, of the season and bought ones (SkinInfo.cpp) ---
  // Reads a restaurant's and puts them on what stands there, before it is drawn. A text that can't be read is
  // one without skins.
  bool skinInfoToObj(Shop* shop, const std::string& text);
  // None for a thing whose only skin is its own look.
  SkinInfo* getSkinInfo(int ofCategory, int ofItem) const;
  // The player owns it from now on, and doesn't wear it yet.
  void addSkin(int ofCategory, int ofItem, int skin);
  void addSkin() { addSkin(category, itemId, skinId); }  // the season's

  // --- Requests ---
  Request* getChallengeList();
  // `cash` is what the player takes instead of something that there is no room for.
  Request* challengeReward(int rewardId, int cash);
  Request* challengeItemReward(int missionId);
  Request* buyPremium(int giftCard);
  Request* sellPotion(int kind, int count);
  Request* skinChange(int skinCategory, int item, int skin);
  Request* buySkin(int skinCategory, int item, int skin);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void clearLists();
  bool isRunning() const;
  ChallengeItemInfo* startedMission(int type) const;
  int untilTheEnd(int boost) const;
  void readSeason(const pugi::xml_node& body);

  std::vector<engine::Ref<SkinInfo>> m_skins;
  int m_shelf = 0, m_tip = 0, m_cooking = 0;
};
