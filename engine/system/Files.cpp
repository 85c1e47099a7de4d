#include "engine/system/Files.h"

#include <filesystem>
#include <fstream>
#include <iterator>

namespace engine {

Files::Files(std::vector<std::string> assets, std::string writable) : m_writable(std::move(writable)) {
  if (!m_writable.empty() && m_writable.back() != '/') m_writable += '/';
  if (!m_writable.empty()) m_folders.push_back(m_writable);
  for (std::string& folder : assets) {
    if (!folder.empty() && folder.back() != '/') folder += '/';
    m_folders.push_back(std::move(folder));
  }
}

std::string Files::resolve(std::string_view path) const {
  std::error_code ignored;
  if (path.starts_with('/')) return std::filesystem::is_regular_file(path, ignored) ? std::string(path) : "";
  for (const std::string& folder : m_folders) {
    std::string full = folder + std::string(path);
    if (std::filesystem::is_regular_file(full, ignored)) return full;
  }
  return {};
}

std::string Files::read(std::string_view path) const {
  std::ifstream file(resolve(path), std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

bool writeWhole(const std::string& path, std::string_view content) {
  const std::string draft = path + ".new";
  {
    std::ofstream file(draft, std::ios::binary | std::ios::trunc);
    file.write(content.data(), static_cast<std::streamsize>(content.size()));
    if (!file.flush()) return false;
  }
  std::error_code error;
  std::filesystem::rename(draft, path, error);
  return !error;
}

}  // namespace engine
