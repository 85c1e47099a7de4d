#pragma once

#include "common/QtLayer.h"
#include "engine/input/Button.h"

namespace engine {
class Label;
}

// Tells the player that there is room for more friends, and leads to where it can be bought.
class SocialLevelUp : public QtLayer {
 public:
  bool init();

  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
  void goClicked(engine::Object* sender, engine::ButtonEvent event);
  void backKeyClicked() override { close(); }

 private:
  engine::Weak<engine::Label> m_labelTitle;
  engine::Weak<engine::Label> m_labelDescription;
  engine::Weak<engine::Label> m_labelConfirm;
  engine::Weak<engine::Label> m_labelGo;
};
