#pragma once

#include <array>
#include <string>

#include "engine/base/Object.h"

// The addresses that the game talks to. The version check and the account check can move a player to another
// server without a new app.
class Constants : public engine::Object {
 public:
  Constants();

  // The image server's base, with its trailing "/".
  void setUrl(const std::string& url);
  // Applies "server_url" and "img_server_url" of an answer; empty texts change nothing.
  void moveTo(const std::string& requestAddress, const std::string& imageAddress);

  std::string requestUrl;
  std::string photoDownloadUrl;
  std::string photoUploadUrl;
  std::array<std::string, 2> termsUrl;    // Korean, English
  std::array<std::string, 2> privacyUrl;  // Korean, English
  std::string webUrl;                     // host of the help pages
  std::string supportAddress;             // where players ask for help
};
