/*
 * Unpacks a zip archive entry by entry, in the archive's own order, and reports progress through
 * the atomics in Unpacking. unpack() has each name checked by currentName() before anything is
 * written for it, then makes a folder or lets copyCurrent() write the file. The first failure ends
 * the work, and the Archive pointer closes the archive on every way out.
 */
#include "title/Unpacker.h"

#include <minizip/unzip.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <memory>
#include <optional>
#include <string_view>

namespace {

constexpr std::size_t LONGEST_NAME = 512;
constexpr std::size_t BLOCK = 8192;

struct CloseArchive {
  void operator()(void* archive) const { unzClose(archive); }
};
using Archive = std::unique_ptr<void, CloseArchive>;

// An archive comes from outside. None of its names may reach beyond the folder that it is unpacked to.
bool staysInside(std::string_view name) {
  if (name.starts_with('/')) return false;
  // Whole parts are compared: "a/../b" is refused, while "a..b/c" passes.
  for (const auto& part : std::filesystem::path(name)) {
    if (part == "..") return false;
  }
  return true;
}

// None for a name that is cut off, or that leads elsewhere.
std::optional<std::string> currentName(unzFile archive) {
  // One more than the longest name, so that 512 characters still end with a zero.
  std::array<char, LONGEST_NAME + 1> name{};
  unz_file_info64 info;
  if (unzGetCurrentFileInfo64(archive, &info, name.data(), name.size(), nullptr, 0, nullptr, 0) != UNZ_OK)
    return {};
  // The size is the name's full length in the archive, so a name of 513 is refused even though
  // only part of it fits.
  if (info.size_filename > LONGEST_NAME || !staysInside(name.data())) return {};
  return name.data();
}

bool makeFolder(const std::filesystem::path& folder) {
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  // create_directories() also returns false for a folder that already exists, so what counts is
  // whether it is there now.
  return std::filesystem::is_directory(folder, error);
}

bool copyCurrent(unzFile archive, const std::filesystem::path& target) {
  if (!makeFolder(target.parent_path()) || unzOpenCurrentFile(archive) != UNZ_OK) return false;
  std::ofstream file(target, std::ios::binary | std::ios::trunc);
  std::array<char, BLOCK> block;
  int count = 0;
  // A positive count is data, 0 is the end of the entry and a negative one is an error. A failed
  // write ends the loop too, with the count still above 0.
  while (file && (count = unzReadCurrentFile(archive, block.data(), block.size())) > 0)
    file.write(block.data(), count);
  // Closing also compares the checksum of what was read.
  const bool isWhole = unzCloseCurrentFile(archive) == UNZ_OK && count == 0;
  return isWhole && file.flush();
}

// The library takes an archive without entries for none at all.
bool isEmptyArchive(const std::string& path) {
  std::array<char, 4> start{};
  std::ifstream(path, std::ios::binary).read(start.data(), start.size());
  // A missing or shorter file leaves zeros in the array and doesn't match.
  return std::string_view(start.data(), start.size()) == "PK\x05\x06";
}

}  // namespace

bool unpack(const std::string& path, const std::string& folder, Unpacking& state) {
  state.unpacked = state.entries = 0;
  if (!makeFolder(folder)) return false;
  if (isEmptyArchive(path)) return true;
  const Archive archive(unzOpen64(path.c_str()));
  unz_global_info64 info;
  if (!archive || unzGetGlobalInfo64(archive.get(), &info) != UNZ_OK) return false;
  const int entries = static_cast<int>(info.number_entry);
  state.entries = entries;
  for (int entry = 0; entry < entries; ++entry) {
    // A stop takes effect between entries; a file that is being copied is finished first. The
    // archive opens at its first entry, so only later ones need a step forward.
    if (state.stop || (entry > 0 && unzGoToNextFile(archive.get()) != UNZ_OK)) return false;
    const std::optional<std::string> name = currentName(archive.get());
    if (!name) return false;
    const std::filesystem::path target = std::filesystem::path(folder) / *name;
    if (!(name->ends_with('/') ? makeFolder(target) : copyCurrent(archive.get(), target))) return false;
    ++state.unpacked;
  }
  return true;
}
