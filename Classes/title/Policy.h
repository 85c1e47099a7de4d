#pragma once

#include <array>

#include "common/QtLayer.h"
#include "engine/input/Button.h"

class Title;

// Asks a new player to agree to the terms of service and to the privacy policy. Both have to be ticked.
class Policy : public QtLayer {
 public:
  bool init(Title* title);
  void backKeyClicked() override { close(); }

 private:
  enum Document { TERMS, PRIVACY, DOCUMENTS };

  void agree1Clicked(engine::Object* sender, engine::ButtonEvent event);
  void agree2Clicked(engine::Object* sender, engine::ButtonEvent event);
  void detail1Clicked(engine::Object* sender, engine::ButtonEvent event);
  void detail2Clicked(engine::Object* sender, engine::ButtonEvent event);
  void agreeClicked(engine::Object* sender, engine::ButtonEvent event);
  void closeClicked(engine::Object* sender, engine::ButtonEvent event);

  bool isAllAgreed() const { return m_agreed[TERMS] && m_agreed[PRIVACY]; }
  void flip(Document document);
  void show(Document document);

  Title* m_title = nullptr;  // the parent
  std::array<bool, DOCUMENTS> m_agreed{};
  std::array<engine::Weak<engine::Node>, DOCUMENTS> m_ticks;
  engine::Weak<engine::Button> m_btnAgree;
};
