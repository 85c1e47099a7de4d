#pragma once

#include "franchise/FrClub.h"

// The player's own club, with the ways to all that it offers.
class FrHome : public FrClub {
 public:
  bool init();
  void showAnswer() override;
  // The same, with one of its pages open.
  static FrHome* withNotes();
  static FrHome* withMissions();

  // --- What the pages over it have changed ---
  void clubChanged() { getFrInfo(); }
  void changeName(const std::string& name);
  void memberChanged(int userId, int role);
  // Whether there is something new behind the buttons.
  void drawPlus() const;

  // --- The card's buttons ---
  void editClicked();
  void leaveClicked();
  void levelUpClicked();

 private:
  void requestClicked();
  void onRequestCompleted();
  void mailClicked();
  void missionClicked();
  void searchClicked();
  void rankingClicked();
  void infoClicked();

  void leave();
  void onLevelKnown();
  void onLevelUpCompleted();
};
