/*
 * Sends the installed version and collects the packages that the server names in reply, in the
 * order of the answer. Download later installs them in that same order.
 */
#include "title/ContentsVersionManager.h"

#include "Kelpmoor.h"
#include "common/Option.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"

namespace {

constexpr int CONTENTS_VERSIONS = 1000;

}  // namespace

Request* ContentsVersionManager::versionCheck() {
  return sendPlain(CONTENTS_VERSIONS, RequestFields(2).add("version", m_kelpmoor->option->contentsVersion));
}

// Packages are appended to the list, which isn't cleared first; success depends on the result code
// alone.
bool ContentsVersionManager::readAnswer(int /*opCode*/, const pugi::xml_node& body) {
  for (const pugi::xml_node& node : body.children("contentsVersion")) {
    ContentsVersion& package = versions.emplace_back();
    xml::read(node, "version", package.version);
    xml::read(node, "fullUrl", package.fullUrl);
    xml::read(node, "patchUrl", package.patchUrl);
  }
  return m_result == 0;
}
