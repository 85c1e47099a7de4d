/*
 * Declares a modal popup that holds its scene and nodes by weak pointers and reports a dish number
 * with its name.
 */
#pragma once

#include "engine/input/Button.h"
#include "engine/input/EditBox.h"
#include "engine/node/Scene.h"
#include "engine/node/Sprite.h"

namespace sample {

class SampleScene;

// Asks for the name under which a dish is served.
class NamePopup : public engine::Layer {
 public:
  bool init(SampleScene* scene, int dish, const std::string& picture);

  // Claims a touch wherever it lands, so with the swallowing listener from init() nothing beneath
  // reacts.
  bool touchBegan(const engine::Touch&) override { return true; }

 private:
  void okClicked(engine::Object*, engine::ButtonEvent);
  void closeClicked(engine::Object*, engine::ButtonEvent);

  engine::Weak<SampleScene> m_scene;
  engine::Weak<engine::Sprite> m_sprDish;
  engine::Weak<engine::Node> m_nodeName;
  engine::Weak<engine::EditBox> m_editName;
  int m_dish = 0;
};

}  // namespace sample
