#pragma once

#include "common/Popup.h"

class Title;

// Asks a new player to agree to the terms of service and to the privacy policy. Both have to be ticked.
class Policy : public Popup {
 public:
  bool init(Title* title);

 private:
  void agree1Clicked() { flip(m_agreesToTerms, "sprAgree1"); }
  void agree2Clicked() { flip(m_agreesToPrivacy, "sprAgree2"); }
  void detail1Clicked();
  void detail2Clicked();
  void agreeClicked();

  void flip(bool& agreed, const char* tick);

  engine::Weak<Title> m_title;
  bool m_agreesToTerms = false;
  bool m_agreesToPrivacy = false;
};
