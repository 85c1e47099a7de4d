#pragma once

#include <vector>

#include "dailyQuest/DailyQuestInfo.h"
#include "network/QtHttpClient.h"

// Today's quests, as the server hands them out. What the player does reaches them through
// achievement/Actions.h. Of several quests of the same kind only the first counts.
class DailyQuestManager : public QtHttpClient {
 public:
  using Quests = std::vector<engine::Ref<DailyQuestInfo>>;

  void addCnt(int type) { addCnt2(type, 1); }
  void addCnt(int type, int subType);
  void addCnt2(int type, int count);

  // None, or 0, without such a quest.
  DailyQuestInfo* getQuestInfo(int index) const;
  DailyQuestInfo* getQuestInfowithType(int type) const;
  DailyQuestInfo* getQuestInfowithType(int type, int subType) const;
  int getQuestId(int type) const;
  int getQuestId(int type, int subType) const;
  int getQuestCnt() const { return static_cast<int>(m_quests.size()); }
  // Those that can be claimed.
  int getCompleteCnt() const;
  Quests getCompleteQuests() const;
  // When the newest one has started: the player has seen those up to the option `questId`.
  int getMaxQuestId() const;

  // On the status bar: how many can be claimed, and whether there are new ones.
  void drawBadge() const;

  // Asks for today's quests; there are none until the answer is here.
  Request* getQuestList();
  Request* questReward(int questId);
  Request* questRewardAll(const std::vector<int>& questIds);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  bool parseQuestList(const pugi::xml_node& body);
  Request* claim(int opCode, const std::vector<int>& questIds);

  Quests m_quests;
};
