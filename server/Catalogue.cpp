#include "server/Catalogue.h"

#include "server/Game.h"
#include "server/Refusal.h"

namespace server {

pugi::xml_document loadPrices(const GameSettings& settings, const std::string& file) {
  const std::string& folder = file.starts_with("info/") ? settings.assets : settings.folder;
  pugi::xml_document document;
  if (!document.load_file((folder + "/" + file).c_str())) {
    throw Refusal{SERVER_ERROR,
                  {"가격 정보를 읽을 수 없습니다. (" + file + ")", "There are no prices in " + file + "."}};
  }
  return document;
}

}  // namespace server
