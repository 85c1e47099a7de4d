#include "server/Catalogue.h"

#include <filesystem>
#include <map>
#include <memory>
#include <utility>

#include "server/Game.h"
#include "server/Refusal.h"

namespace server {
namespace {

struct KnownFile {
  std::filesystem::file_time_type changed;
  std::unique_ptr<const pugi::xml_document> document;
  std::unique_ptr<const pugi::xml_document> former;  // the request may still read it
};

}  // namespace

const pugi::xml_document& loadPrices(const GameSettings& settings, const std::string& file) {
  thread_local std::map<std::string, KnownFile> files;  // each server has a thread of its own
  const std::string path = (file.starts_with("info/") ? settings.assets : settings.folder) + "/" + file;
  std::error_code missing;
  const auto changed = std::filesystem::last_write_time(path, missing);
  KnownFile& known = files[path];
  if (known.document && !missing && known.changed == changed) return *known.document;
  auto document = std::make_unique<pugi::xml_document>();
  if (!document->load_file(path.c_str())) {
    throw Refusal{SERVER_ERROR,
                  {"가격 정보를 읽을 수 없습니다. (" + file + ")", "There are no prices in " + file + "."}};
  }
  known = {changed, std::move(document), std::move(known.document)};
  return *known.document;
}

}  // namespace server
