#pragma once

#include <string>

#include "common/QtLayer.h"
#include "engine/input/Button.h"

namespace engine {
class Label;
}

// Tells the player that a legendary recipe can be cooked from now on.
class LegendRecipeOpen : public QtLayer {
 public:
  // The recipe's name in the player's language, and its picture.
  bool init(const std::string& name, const std::string& picture);

  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
  void backKeyClicked() override { close(); }

 private:
  void drawRecipe(const std::string& picture);

  engine::Weak<engine::Layer> m_layerFood;
  engine::Weak<engine::Label> m_labelTitle;
  engine::Weak<engine::Label> m_labelDescription;
  engine::Weak<engine::Label> m_labelConfirm;
};
