#pragma once

#include "common/QtLayer.h"
#include "engine/input/Button.h"

namespace engine {
class EditBox;
}
class Title;

// Finds a player's account on the Kakao server by the number that its profile screen showed.
class GetKakaoAccount : public QtLayer {
 public:
  bool init(Title* title);
  void backKeyClicked() override;

 private:
  void confirmClicked(engine::Object* sender, engine::ButtonEvent event);
  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
  void onGetKakaoAccountCompleted(bool ok);

  Title* m_title = nullptr;  // the parent
  engine::Weak<engine::EditBox> m_number;
};
