/*
 * Finds a picture by name, as a file of its own or as a part of a sheet, and shares one texture
 * among all who ask for that file. Frames hold only their texture's name, so a sheet must be
 * loaded before its frames are found, but its PNG isn't opened until one of them is asked for. If
 * a PNG's head tells its size, load() leaves the decoding to the texture's first use; other files
 * are decoded on the spot.
 */
#include "engine/draw/Pictures.h"

#include <filesystem>
#include <sstream>

#include "engine/draw/PictureFile.h"
#include "engine/system/Files.h"
#include "engine/system/Log.h"

namespace engine {

namespace {

Picture whole(Texture* texture, std::string_view name) {
  if (!texture) return {};
  const Size size = texture->size();
  return {texture, {0, 0, size.width, size.height}, std::string(name)};
}

std::string beside(std::string_view file, std::string_view neighbour) {
  return std::string(file.substr(0, file.rfind('/') + 1)).append(neighbour);
}

std::string sharperFile(std::string_view file) {
  return beside(file, "2x/").append(file.substr(file.rfind('/') + 1));
}

// The texture has already told this size to whoever asked, so pixels of another size are dropped.
Pixels decode(std::string_view bytes, Size size, std::string_view name) {
  Pixels pixels = decodePicture(bytes);
  if (Size{static_cast<float>(pixels.width), static_cast<float>(pixels.height)} == size) return pixels;
  log("[Pictures] %.*s: damaged", static_cast<int>(name.size()), name.data());
  return {};
}

}  // namespace

Picture Pictures::get(std::string_view name) {
  if (Picture picture = whole(load(name), name)) return picture;
  if (Picture picture = frame(name)) return picture;
  reportOnce(name, "there is no such picture");
  return {};
}

bool Pictures::has(std::string_view name) const {
  return m_textures.contains(name) || m_frames.contains(name) || !m_files.resolve(name).empty();
}

Picture Pictures::frame(std::string_view name) {
  const auto found = m_frames.find(name);
  if (found == m_frames.end()) return {};
  const Ref<Texture> texture = load(found->second.texture);
  if (!texture) {
    reportOnce(found->second.texture, "the sheet's picture is missing");
    return {};
  }
  return {texture, found->second.rect, std::string(name)};
}

bool Pictures::loadSheet(std::string_view name) {
  if (m_sheets.contains(name)) return true;
  Frames frames;
  if (!readSheet(name, frames)) return false;
  // Only a sheet that was read to its end gets here, so a bad line leaves no half of it behind. A
  // name that two sheets share means the frame of the one loaded last.
  for (auto& [frameName, frame] : frames) m_frames.insert_or_assign(frameName, std::move(frame));
  m_sheets.emplace(name);
  return true;
}

bool Pictures::readSheet(std::string_view name, Frames& frames) const {
  std::istringstream text(m_files.read(name));
  std::string line;
  if (!std::getline(text, line) || line.empty()) {
    log("[Pictures] %.*s: missing, or without its picture's name", static_cast<int>(name.size()),
        name.data());
    return false;
  }
  const std::string texture = beside(name, line);
  for (int number = 2; std::getline(text, line); ++number) {
    if (line.empty()) continue;
    std::istringstream words(line);
    std::string frameName;
    Rect rect;
    if (!(words >> frameName >> rect.x >> rect.y >> rect.width >> rect.height)) {
      log("[Pictures] %.*s:%d: expected NAME X Y WIDTH HEIGHT, found \"%s\"", static_cast<int>(name.size()),
          name.data(), number, line.c_str());
      return false;
    }
    // Must come before frameName is moved from. With "char/" in the first line of "ui/a.plist",
    // the frame "x.png" is the file "ui/char/x.png".
    const std::string file = texture.ends_with('/') ? texture + frameName : texture;
    frames.insert_or_assign(std::move(frameName), Frame{file, rect});
  }
  return true;
}

std::vector<std::string> Pictures::drawn() const {
  std::vector<std::string> files;
  for (const auto& [file, texture] : m_textures) {
    if (texture && texture->isReady(0)) files.push_back(file);
  }
  return files;
}

void Pictures::dropUnused() {
  // One holder is the map itself. Entries of files that were no picture go too, so those are read
  // again when next asked for.
  const auto isUnused = [](const auto& entry) { return !entry.second || entry.second->holders() == 1; };
  // A sharper texture is held by the map and by its plain one. Unless the plain one lets go first,
  // the sharper one can count two holders and outlast this call.
  for (const auto& entry : m_textures) {
    if (entry.second && isUnused(entry)) entry.second->setSharper(nullptr);
  }
  std::erase_if(m_textures, isUnused);
}

Ref<Texture> Pictures::load(std::string_view file) {
  if (const auto found = m_textures.find(file); found != m_textures.end()) return found->second;
  const std::string path = m_files.resolve(file);
  std::string bytes = readWhole(path);
  // Not remembered, unlike a file that is no picture: this one is looked for again each time.
  if (bytes.empty()) return nullptr;
  if (const Size size = sizeOfPng(bytes); size.width > 0 && size.height > 0) {
    // The bytes move into the function and stay in memory until the pixels are first needed.
    auto read = [name = std::string(file), size, bytes = std::move(bytes)] {
      return decode(bytes, size, name);
    };
    const Ref<Texture> texture = make<Texture>(size, std::move(read));
    texture->setSharper(sharper(file, path, size));
    return m_textures.emplace(file, texture).first->second;
  }
  Pixels pixels = decodePicture(bytes);
  if (pixels.data.empty()) {
    reportOnce(file, "neither PNG nor JPEG, or damaged");
    m_textures.emplace(file, nullptr);
    return nullptr;
  }
  return m_textures.emplace(file, make<Texture>(std::move(pixels))).first->second;
}

// Only beside the picture itself: a downloaded one may show something else than the app's own.
Texture* Pictures::sharper(std::string_view file, const std::string& path, Size size) {
  const std::string sharperPath = sharperFile(path);
  if (std::error_code ignored; !std::filesystem::exists(sharperPath, ignored)) return nullptr;
  const Size twice{2 * size.width, 2 * size.height};
  // Kept under its own name, so that asking for the 2x file directly gives the same texture. An
  // entry that is null or of another size is replaced.
  Ref<Texture>& texture = m_textures[sharperFile(file)];
  if (!texture || texture->size() != twice) {
    texture =
        make<Texture>(twice, [path = sharperPath, twice] { return decode(readWhole(path), twice, path); });
  }
  return texture.get();
}

void Pictures::reportOnce(std::string_view name, const char* fault) {
  if (m_reported.contains(name)) return;
  m_reported.emplace(name);
  log("[Pictures] %.*s: %s", static_cast<int>(name.size()), name.data(), fault);
}

}  // namespace engine
