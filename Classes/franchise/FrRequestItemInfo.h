/*
 * Declares a row that owns its applicant but only watches the page that made it.
 */
#pragma once

#include "social/PlayerRow.h"

class FrRequests;
class FrUserInfo;

// Somebody who would like to join the club.
class FrRequestItemInfo : public PlayerRow {
 public:
  bool init(FrRequests* page, FrUserInfo* applicant);

 private:
  void acceptClicked(engine::Object* sender, engine::ButtonEvent event);
  void declineClicked(engine::Object* sender, engine::ButtonEvent event);
  void answer(bool accepts);
  void onAcceptFranchiseCompleted();

  engine::Weak<FrRequests> m_page;
  engine::Ref<FrUserInfo> m_applicant;
  // Kept from the question to its reply, since the callback is handed no choice.
  bool m_accepts = false;
};
