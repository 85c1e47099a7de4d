#pragma once

#include <array>
#include <vector>

#include "achievement/AchievementInfo.h"
#include "network/QtHttpClient.h"

namespace engine {
class Node;
}

// The achievements of both floors, and how far the player has come. What the player does reaches it through
// Actions.h.
class AchievementManager : public QtHttpClient {
 public:
  // Reads the achievements, with no progress; false when the file is broken, and then all stays as it was.
  bool Init();
  // None for a number that isn't in the file.
  AchievementInfo* getAchievementInfo(int no) const;
  // In the order of the list.
  const std::vector<engine::Ref<AchievementInfo>>& getAchievements(int floor) const {
    return m_achievements.at(floor);
  }

  // `n` more of what that achievement counts, or for the best reputation the new one. True when a star waits
  // to be claimed, which that layer then tells.
  bool addCnt(engine::Node* layer, int type, int n = 1);
  // Counts anew what nobody tells, such as the size of the floor, and gives the stars reached.
  int checkCompleted(int type);
  // The same for all: something counts no more, or again.
  void countAnew();
  // How many can be claimed: on both floors, or on one.
  int checkCompleted() const;
  int checkCompletedFloor(int floor) const;
  // That number, on the status bar.
  void drawBadge() const;
  // The stars of the restaurant that is shown.
  int getTotalStar() const;
  int getTotalStar(int floor) const;

  // Asks for the counts and stars: the player's, or during a visit the friend's.
  Request* getAchievementList();
  // Claims the next star; `reward` is what it pays.
  Request* achievementReward(int no, int reward);
  // Reports a new best reputation.
  Request* setSpecialPoint(int floor, int specialPoint);

  // That floor has another reputation. The server keeps the best one.
  void reputationChanged(int floor);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  bool parseAchievementList(const pugi::xml_node& body);
  void tellBestReputation(float);

  std::array<std::vector<engine::Ref<AchievementInfo>>, 2> m_achievements;  // by floor
  std::array<bool, 2> m_hasNewReputation{};  // of which the server may not know
};
