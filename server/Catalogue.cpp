/*
 * Loads XML data files, checks them and keeps them in memory by name. readDataFiles starts an
 * empty store and fills it through dataFile, which later answers from memory and renews a document
 * when its file has changed. The store hangs on GameSettings by a shared pointer, so dataFile can
 * renew it even through const settings, and readDataFiles has to run first. keepFile and keptFile
 * freeze a file's content for a player by way of the game's own store.
 */
#include "server/Catalogue.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <utility>

#include "Classes/cipher/Base64.h"
#include "server/FileForms.h"
#include "server/Game.h"
#include "server/Records.h"

namespace server {

// There is no document until a first reading succeeds. changed belongs to that document, not to
// what lies on the disk since then.
struct KnownFile {
  std::filesystem::file_time_type changed;
  std::unique_ptr<const pugi::xml_document> document;
  std::unique_ptr<const pugi::xml_document> former;  // the request may still read it
  std::string slip;                                  // why the file as it is now can't take its place
};

struct KnownFiles {
  std::map<std::string, KnownFile, std::less<>> byName;
};

namespace {

// The game reads it once, when it starts. So does its server, and both know the same prices.
bool isOfCatalogue(std::string_view file) {
  return file.starts_with("info/");
}

std::string lineOf(const std::string& text, std::ptrdiff_t offset) {
  return ", line " + std::to_string(1 + std::count(text.begin(), text.begin() + offset, '\n')) + ": ";
}

}  // namespace

pugi::xml_document loadFile(const std::string& folder, const std::string& name) {
  const std::string path = folder + "/" + name;
  std::ifstream file(path);
  if (!file) throw std::runtime_error("can't read " + path + ": " + std::strerror(errno));
  const std::string text{std::istreambuf_iterator<char>(file), {}};
  pugi::xml_document document;
  const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
  if (!result) throw std::runtime_error(path + lineOf(text, result.offset) + result.description());
  if (const std::optional<Slip> slip = findSlip(folder, name, document))
    throw std::runtime_error(path + lineOf(text, slip->row.offset_debug()) + slip->what);
  return document;
}

void readDataFiles(GameSettings& settings) {
  settings.files = std::make_shared<KnownFiles>();
  for (const std::string_view file : filesWithForm()) dataFile(settings, file);
  for (const auto& file : std::filesystem::recursive_directory_iterator(settings.assets + "/info"))
    if (file.path().extension() == ".xml")
      dataFile(settings, std::filesystem::relative(file, settings.assets).generic_string());
}

// The reference outlives the next reading of the same file, because former keeps the replaced
// document, but not the reading after that.
const pugi::xml_document& dataFile(const GameSettings& settings, std::string_view file) {
  KnownFile& known = settings.files->byName[std::string(file)];
  if (known.document && isOfCatalogue(file)) return *known.document;
  const std::string& folder = isOfCatalogue(file) ? settings.assets : settings.folder;
  std::error_code missing;  // somebody has moved it away
  // Taken before the file is read, so a change made meanwhile is noticed by the next call. A
  // missing file gives an error code here instead of an exception, and loadFile then tells of it.
  const auto changed = std::filesystem::last_write_time(folder + "/" + std::string(file), missing);
  if (known.document && known.changed == changed) return *known.document;
  try {
    auto document = std::make_unique<pugi::xml_document>(loadFile(folder, std::string(file)));
    known.former = std::exchange(known.document, std::move(document));
    known.changed = changed;
    known.slip.clear();
  } catch (const std::runtime_error& slip) {
    // With no earlier document there is nothing to go on with. Otherwise changed keeps its old
    // value, so the next call tries again.
    if (!known.document) throw;
    // Somebody is still writing, perhaps in another file that this one needs, and others play meanwhile.
    if (std::exchange(known.slip, slip.what()) != slip.what())
      std::clog << slip.what() << "; the server goes on with what stood there before" << std::endl;
  }
  return *known.document;
}

std::string editionOf(const GameSettings& settings, std::string_view file) {
  // Renews the entry, or throws when there is no document, so find below can't miss.
  dataFile(settings, file);
  return std::to_string(settings.files->byName.find(file)->second.changed.time_since_epoch().count());
}

pugi::xml_document keepFile(Game& game, Player& player, const std::string& file) {
  player.set("file." + file, game.store().keepFile(encodeState(dataFile(game.settings(), file))));
  // Read back from the store, so the caller sees now what later calls will see.
  return keptFile(game, player, file);
}

pugi::xml_document keptFile(Game& game, const Player& player, const std::string& file) {
  pugi::xml_document kept;
  const std::string text = game.store().keptFile(player.number("file." + file));
  if (text.empty()) {  // a former server has kept none
    kept.reset(dataFile(game.settings(), file));
  } else {
    kept.load_string(cipher::base64_decode(text).c_str());
  }
  return kept;
}

}  // namespace server
