#pragma once

#include "common/Popup.h"

class Request;
class SocialHelper;

// The helper's offer: the player hires her for all friends, or sends her away.
class SocialHelperPopup : public Popup {
 public:
  bool init(SocialHelper* helper);
  // The server has told whom she would visit.
  void onCompleteHelperStatus();
  void confirmClicked();

 private:
  void onStatusAnswered(const Request& answered);
  void onCompleteConfirm();
  void declineClicked();
  void sendAway();
  void onCompleteDecline();
  void infoClicked();

  engine::Ref<SocialHelper> m_helper;
  int m_gold = 0;  // that she leaves when she is sent away
};
