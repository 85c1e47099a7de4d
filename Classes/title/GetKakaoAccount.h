#pragma once

#include "common/Popup.h"

class Title;

// Finds a player's account on the Kakao server by the number that its profile screen showed.
class GetKakaoAccount : public Popup {
 public:
  bool init(Title* title);
  void closeClicked() override;

 private:
  void confirmClicked();
  void onGetKakaoAccountCompleted();

  engine::Weak<Title> m_title;
};
