/*
 * Builds the game's addresses from three settings of the installation, each with a local default;
 * moveTo can later replace the request address and the image base independently.
 */
#include "network/Constants.h"

#include "engine/Host.h"

namespace {

// Where the game's own machine answers when the installation names no server.
constexpr const char* DEFAULT_SERVER = "http://127.0.0.1:8796";
constexpr const char* DEFAULT_WEB = "https://localhost";
constexpr const char* DEFAULT_SUPPORT = "support@localhost";

}  // namespace

Constants::Constants() {
  const std::string server = engine::host().device("server", DEFAULT_SERVER);
  webUrl = engine::host().device("web", DEFAULT_WEB);
  supportAddress = engine::host().device("support", DEFAULT_SUPPORT);
  requestUrl = server + "/RA2Roderu/request.jsp";
  setUrl(server + "/RA2Roderu/");
  termsUrl = {webUrl + "/terms.html", webUrl + "/terms_en.html"};
  privacyUrl = {webUrl + "/privacy.html", webUrl + "/privacy_en.html"};
}

void Constants::setUrl(const std::string& url) {
  // Both addresses end in an open parameter, so a user id has to be appended before use.
  photoDownloadUrl = url + "jsp/photo_download.jsp?userid=";
  photoUploadUrl = url + "jsp/photo_upload.jsp?userid=";
}

void Constants::moveTo(const std::string& requestAddress, const std::string& imageAddress) {
  if (!requestAddress.empty()) requestUrl = requestAddress;
  // An empty base must not get through: both photo addresses would lose their host.
  if (!imageAddress.empty()) setUrl(imageAddress);
}
