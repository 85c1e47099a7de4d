#pragma once

namespace engine {
class Label;
}

// The text in the player's language. Both stand side by side where they are used.
const char* tr(const char* korean, const char* english);

// The same into a label; one that the layout doesn't have is left out.
void setText(engine::Label* label, const char* korean, const char* english);
