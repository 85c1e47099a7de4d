#pragma once

#include <string_view>

#include "engine/draw/Texture.h"

// A player's photo, as the phone's album or the server gives it, no larger than it is ever shown. None for what
// is no picture, or would take the game's memory to read.
engine::Picture photoFrom(std::string_view bytes);
