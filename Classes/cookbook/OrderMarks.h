#pragma once

#include <map>
#include <string>
#include <utility>

namespace engine {
class Sprite;
}
class FoodInfo;

// What a dish's card shows of who wants it, and how much. The marks are hidden in its layout until then. They
// can be drawn in each frame: only what has changed is.
class OrderMarks {
 public:
  // So many portions, on the layout's picture or on another; no mark for none.
  void draw(engine::Sprite* mark, int portions, const std::string& picture = "", float scale = 0.9F);
  // The boat and the bike, which look as they do at their level.
  void drawVehicles(const FoodInfo& food, engine::Sprite* boat, engine::Sprite* bike);
  // The club's sales mission.
  static void drawSale(const FoodInfo& food, engine::Sprite* mark);

 private:
  std::map<const engine::Sprite*, std::pair<int, std::string>> m_drawn;
};
