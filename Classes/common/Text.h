#pragma once

// The text in the player's language. Both stand side by side where they are used.
const char* tr(const char* korean, const char* english);
