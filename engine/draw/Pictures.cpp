#include "engine/draw/Pictures.h"

#include "engine/system/Files.h"

namespace engine {
Picture Pictures::get(std::string_view) { return {}; }
bool Pictures::has(std::string_view) { return false; }
bool Pictures::loadSheet(std::string_view) { return false; }
Picture Pictures::frame(std::string_view) const { return {}; }
Picture Pictures::fromBytes(std::string_view) { return {}; }
void Pictures::dropUnused() {}
Ref<Texture> Pictures::load(const std::string&) { return (void)m_files, nullptr; }
}  // namespace engine
