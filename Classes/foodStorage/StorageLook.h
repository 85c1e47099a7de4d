#pragma once

namespace engine {
class Sprite;
}

// How a food storage looks at its level, where it has no skin: a cupboard, and from the seventh level on
// another one on top of it.
bool hasTwoCupboards(int level);
void drawCupboards(int level, engine::Sprite* lower, engine::Sprite* upper);
