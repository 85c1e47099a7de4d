#pragma once

#include <string>
#include <vector>

#include "franchise/FrInfo.h"
#include "franchise/FrUserInfo.h"
#include "franchise/FrWarInfo.h"
#include "network/QtHttpClient.h"
#include "rules/Clubs.h"

// Clubs: how they are found, founded and led, their notes and sales missions. Chat and missions have managers
// of their own. The player's own club and its current sales mission are `UserManager`'s.
class FrManager : public QtHttpClient {
 public:
  template <class T>
  using List = std::vector<engine::Ref<T>>;

  // Forgets what was looked at; the restaurant reports its sales again.
  void Init();

  // --- As the last answers told it; a screen that keeps a list of its own copies it ---
  engine::Ref<FrInfo> frInfo;  // the club that is looked at, none before the first one
  List<FrUserInfo> userList;   // its members
  List<FrUserInfo> requestList;
  List<FrInfo> frList, rankingList;
  List<FrMailInfo> mailList;  // all pages so far
  int mailPageCnt = 0;        // notes on the last page
  int memberRole = CEO;
  List<FrWarSummaryInfo> warList;
  engine::Ref<FrWarInfo> warInfo = engine::make<FrWarInfo>();  // a past one
  std::int64_t warStartTime = 0;  // when the next one begins by itself; 0: not at all, or an answer is due

  // --- Finding a club ---
  // Without a name the server proposes some.
  Request* getFrList(const std::string& search);
  Request* getFrRankingList(int type);
  Request* getFrInfo(int frId);
  // `frInfo` then tells by its `frStatus` whether the player is in (1) or has to wait for an answer (0).
  Request* joinFranchise(int frId, const std::string& frName);
  Request* leaveFranchise();

  // --- Leading one ---
  struct Club {
    std::string greeting;
    int minLevel, iconBg, icon, joinType, maxCnt;
  };
  Request* createFranchise(const std::string& frName, const Club& club);
  Request* updateFranchise(const Club& club);
  Request* changeName(const std::string& frName);
  Request* levelUp(int giftcard);
  Request* getRequestList();
  Request* acceptFranchise(const FrUserInfo& applicant, bool confirm);
  // The role that the member gets.
  Request* changeRole(int friendId, const std::string& friendNickname, int role);
  Request* kickout(int friendId, const std::string& friendNickname);
  Request* getRole(int friendId);
  // The server has agreed: the records follow. `role` is LEFT for one who was removed. A new CEO takes the
  // player's place.
  void memberChanged(int userId, const std::string& nickname, int role);
  static void changeMember(List<FrUserInfo>& members, int userId, int role);
  // The player isn't in a club any more, and its pages close.
  void clubLeft();

  // --- Notes and chat ---
  // What was written before that note; the latest ones for 0.
  Request* getMailList(int firstMailId);
  // A new one for 0.
  Request* sendMail(const std::string& message, int mailId);
  Request* deleteMail(int mailId);
  Request* deleteChat(std::int64_t chatId);

  // --- Sales missions ---
  // The current one for 0.
  Request* getWarInfo(int warId, bool detail);
  Request* getWarList();
  Request* startWar(int missionTime);
  Request* rewardWar(int warId, int gold, int cash, int diamond);
  // Whether one runs, or has left a reward. For the restaurant's first frame.
  void askForWar();
  // Each frame: it ends, and the next one can begin.
  enum WarPhase { NO_WAR, WAR_RUNS, WAR_IS_OVER };
  void followWar();
  // Whether the current one asks for the dish, and the player takes part.
  bool checkWarFood(int category, int foodId) const;

  // More diamonds from a mission for who has scored much, when enough members did.
  static int getBonus2(int missionNo, int score, int joinCnt) {
    return rules::missionBonus(missionNo, score, joinCnt);
  }

  // --- Reports of sales ---
  // What was earned is reported every three minutes of play, and each minute while the player sells for a
  // sales mission. Time doesn't count while the player is busy with something that a report could disturb.
  void checkUpdate();
  // Dishes of the sales mission that no report has told yet.
  int getFoodCntSum() const;
  int getWarInterval() const { return m_warInterval; }
  void setWarInterval(int frames) { m_warInterval = frames; }
  void resetWarInterval() { m_warInterval = 0; }

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void onWarKnown(const Request& answered);
  bool isPlayerBusy() const;
  void onUpdateShopCompleted(const Request& answered);
  bool readWar(const pugi::xml_node& body);

  int m_firstMailId = 0;
  int m_reqWarId = 0;
  WarPhase m_warPhase = NO_WAR;
  double m_asksForWarAt = 0;  // again, as the answer was lost; server clock
  int m_warInterval = 0;      // frames since the last report
  bool m_isEnabled = true;    // until a report fails
};
