#pragma once

namespace engine {
class Sprite;
}
class FoodInfo;

// What a dish's card shows of who wants it. The marks are hidden in its layout until then.

// So many portions of it; no mark for none.
void drawMark(engine::Sprite* mark, int portions, float scale = 0.9F);
// The club's sales mission, the boat and the bike. Both vehicles look as they do at their level.
void drawSalesMark(const FoodInfo& food, engine::Sprite* mark);
void drawOrderMarks(const FoodInfo& food, engine::Sprite* boat, engine::Sprite* bike);
