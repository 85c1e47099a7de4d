#pragma once

#include "common/TextArea.h"
#include "franchise/FrManager.h"
#include "rules/Clubs.h"
#include "setting/ChangeLogo.h"

class FrHome;

// What a club tells of itself and asks of members. An officer changes it; a player without a club founds one
// here.
class FrEditor : public Popup {
 public:
  bool init(FrHome* home = nullptr);
  // The CEO has given the club another name.
  void changeName(const std::string& name);

 private:
  bool isNew() const { return !m_home; }
  void drawValues() const;
  void drawIcon2() const;
  void minusClicked() { step(m_club.minLevel, rules::CLUB_MIN_LEVEL, -1); }
  void plusClicked() { step(m_club.minLevel, rules::CLUB_MIN_LEVEL, 1); }
  void minusCntClicked() { step(m_club.maxCnt, m_room, -1); }
  void plusCntClicked() { step(m_club.maxCnt, m_room, 1); }
  void step(int& value, const rules::ClubRange& range, int by);
  void joinTypeClicked();
  void emblemClicked();
  void emblemChosen(ChangeLogo::Logo logo);
  void editNameClicked();

  void confirmClicked();
  void updateFranchise();
  void onClubKnown();
  void createFranchise(const std::string& name);
  void onUpdateFranchiseCompleted();
  void onCreateFranchiseCompleted();

  engine::Weak<FrHome> m_home;  // none for a new club
  FrManager::Club m_club{.greeting = "",
                         .minLevel = rules::CLUB_MIN_LEVEL.least,
                         .iconBg = 0,
                         .icon = 0,
                         .joinType = ANYONE,
                         .maxCnt = rules::CLUB_ROOM.least};
  FrManager::Club m_known = m_club;  // as it was when the page opened
  rules::ClubRange m_room = rules::CLUB_ROOM;
  engine::Weak<TextArea> m_greeting;
};
