#include "engine/draw/Texture.h"

namespace engine {
Pixels decodePicture(const void*, std::size_t) { return {}; }
bool writePng(const Pixels&, const std::string&) { return false; }
}  // namespace engine
