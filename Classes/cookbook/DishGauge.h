#pragma once

#include <utility>

namespace engine {
class Node;
class Sprite;
}  // namespace engine
class Stove;

// How far a dish is: the time that it still cooks, or how much of it has been sold from where it stands.
class DishGauge {
 public:
  // Each frame. Nothing changes for a dish that is carried away whole.
  void draw(const Stove& stove, int place, engine::Sprite* gauge, engine::Node* text);

 private:
  std::pair<bool, int> m_drawn{false, -1};  // whether it cooks; seconds or portions
};
