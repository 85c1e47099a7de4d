/*
 * Declares the popup list of join requests, which owns its applicants and holds the home page
 * weakly.
 */
#pragma once

#include <vector>

#include "common/ListScreen.h"

class FrHome;
class FrUserInfo;

// Who would like to join the player's club.
class FrRequests : public ListScreen {
 public:
  bool init(FrHome* home);
  void show(engine::Node* over) override;
  int cellCount(engine::ListView* list) override;
  void closeClicked() override;
  void lookAgain() override;
  // That request is answered.
  void answered(const FrUserInfo* applicant, bool joined);

 private:
  engine::ListCell* makeRow(int index) override;
  void refreshRequestList();
  void onRequestsKnown();

  engine::Weak<FrHome> m_home;
  std::vector<engine::Ref<FrUserInfo>> m_applicants;
  // Decides at closing whether the home page is told that the club has changed.
  bool m_someoneJoined = false;
};
