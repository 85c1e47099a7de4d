/*
 * Writes a name on a plate and draws its stars in centred rows of up to five.
 */
#include "character/NamePlate.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "engine/node/Label.h"

void drawNamePlate(engine::Node* plate, const std::string& name, int stars, engine::Vec2 middle) {
  constexpr int label = 1001;
  constexpr int starsInRow = 5;
  constexpr engine::Vec2 gap{20, 25};
  if (!plate) return;
  if (auto* line = dynamic_cast<engine::Label*>(plate->child(label))) line->setText(name);
  for (int star = 0; star < stars; ++star) {
    const int row = star / starsInRow;
    // Centres a row that isn't full, too: of 7 stars the second row has 2, at 10 left and right of
    // the middle and 25 below it.
    const int inRow = std::min(stars - row * starsInRow, starsInRow);
    const float place = static_cast<float>(star % starsInRow) - static_cast<float>(inRow - 1) / 2;
    m_kelpmoor->qtGraphics->drawImage("ui/01MD/shop_lv_star1.png", middle.x + place * gap.x,
                                      middle.y - static_cast<float>(row) * gap.y, plate, 0.65F, 0.65F);
  }
}
