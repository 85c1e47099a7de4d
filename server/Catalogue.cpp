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
#include <stdexcept>
#include <utility>

#include "server/Game.h"

namespace server {
namespace {

struct KnownFile {
  std::filesystem::file_time_type changed;
  std::unique_ptr<const pugi::xml_document> document;
  std::unique_ptr<const pugi::xml_document> former;  // the request may still read it
};

// What players would miss too much, by its file.
constexpr std::pair<std::string_view, const char*> NEEDED[] = {
    {"/season.xml", "season/skinList/skin"},
};

void checkContent(const std::string& path, const pugi::xml_document& document) {
  for (const auto& [file, entry] : NEEDED)
    if (path.ends_with(file) && !document.first_element_by_path(entry))
      throw std::runtime_error(path + ": there is no " + entry);
}

}  // namespace

pugi::xml_document loadFile(const std::string& path) {
  std::ifstream file(path);
  if (!file) throw std::runtime_error("can't read " + path + ": " + std::strerror(errno));
  const std::string text{std::istreambuf_iterator<char>(file), {}};
  pugi::xml_document document;
  const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
  if (result) {
    checkContent(path, document);
    return document;
  }
  const auto line = 1 + std::ranges::count(text.substr(0, static_cast<std::size_t>(result.offset)), '\n');
  throw std::runtime_error(path + ", line " + std::to_string(line) + ": " + result.description());
}

const pugi::xml_document& dataFile(const GameSettings& settings, std::string_view file) {
  thread_local std::map<std::string, KnownFile> files;  // each server has a thread of its own
  const std::string path =
      (file.starts_with("info/") ? settings.assets : settings.folder) + "/" + std::string(file);
  std::error_code missing;
  const auto changed = std::filesystem::last_write_time(path, missing);
  KnownFile& known = files[path];
  if (known.document && !missing && known.changed == changed) return *known.document;
  try {
    auto document = std::make_unique<pugi::xml_document>(loadFile(path));
    known.former = std::exchange(known.document, std::move(document));
  } catch (const std::runtime_error& slip) {
    if (!known.document || missing) throw;
    // Somebody is still writing, and others play meanwhile.
    std::clog << slip.what() << "; the server goes on with what stood there before" << std::endl;
  }
  known.changed = changed;
  return *known.document;
}

}  // namespace server
