/*
 * Looks relative paths up in an ordered list of folders, and reads and writes whole files. The
 * constructor fixes the order; `resolve` stops at the first match, while `resolveAll` goes through
 * the whole list. Writing fills a draft, which takes the target's name only once it is on the
 * disk.
 */
#include "engine/system/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <utility>

namespace engine {

namespace {

bool isFile(std::string_view path) {
  std::error_code ignored;
  return std::filesystem::is_regular_file(path, ignored);
}

}  // namespace

Files::Files(std::vector<std::string> assets, std::string writable) : m_writable(std::move(writable)) {
  // The slash comes first, because `downloadPath` builds on `m_writable` and lookups join folder
  // and path without adding one. An empty `writable` leaves only the assets to search.
  if (!m_writable.empty() && m_writable.back() != '/') m_writable += '/';
  if (!m_writable.empty()) m_folders = {downloadPath(), m_writable};
  for (std::string& folder : assets) {
    if (!folder.empty() && folder.back() != '/') folder += '/';
    m_folders.push_back(std::move(folder));
  }
}

std::string Files::resolve(std::string_view path) const {
  if (path.starts_with('/')) return isFile(path) ? std::string(path) : "";
  for (const std::string& folder : m_folders) {
    std::string full = folder + std::string(path);
    if (isFile(full)) return full;
  }
  return {};
}

std::vector<std::string> Files::resolveAll(std::string_view path) const {
  std::vector<std::string> found;
  for (const std::string& folder : m_folders) {
    std::string full = folder + std::string(path);
    if (isFile(full)) found.push_back(std::move(full));
  }
  return found;
}

std::string Files::read(std::string_view path) const {
  return readWhole(resolve(path));
}

std::string readWhole(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  std::ostringstream content;
  content << file.rdbuf();
  return file.bad() || content.bad() ? "" : std::move(content).str();
}

namespace {

bool writeAndSync(const std::string& path, std::string_view content) {
  const int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file < 0) return false;
  // One `write` may take only a part: if 4 of 10 bytes go, the next round sends the other 6. After
  // an error other than an interruption, the rest left in `content` marks the failure.
  while (!content.empty()) {
    const ssize_t written = ::write(file, content.data(), content.size());
    if (written < 0 && errno != EINTR) break;
    if (written > 0) content.remove_prefix(static_cast<std::size_t>(written));
  }
  // Without this a power cut could leave the new name on an empty file.
  const bool isOnDisk = content.empty() && ::fsync(file) == 0;
  // `close` stands first, so that it also runs when the sync has failed.
  return ::close(file) == 0 && isOnDisk;
}

}  // namespace

bool writeWhole(const std::string& path, std::string_view content) {
  std::error_code error;
  const std::filesystem::path folder = std::filesystem::path(path).parent_path();
  if (!folder.empty()) std::filesystem::create_directories(folder, error);
  // Lies beside the target, so the rename stays within one folder and replaces the old file in a
  // single step.
  const std::string draft = path + ".new";
  if (writeAndSync(draft, content)) {
    std::filesystem::rename(draft, path, error);
    if (!error) return true;
  }
  std::filesystem::remove(draft, error);
  return false;
}

}  // namespace engine
