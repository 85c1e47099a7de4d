#include "engine/system/Settings.h"

namespace engine {
Settings::Settings(std::string path) : m_path(std::move(path)) {}
int Settings::getInt(std::string_view, int missing) const { return missing; }
std::string Settings::getText(std::string_view, std::string_view missing) const { return std::string(missing); }
void Settings::setInt(std::string_view, int) {}
void Settings::setText(std::string_view, std::string_view) {}
void Settings::remove(std::string_view) {}
bool Settings::save() { return false; }
}  // namespace engine
