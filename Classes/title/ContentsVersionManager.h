#pragma once

#include <string>
#include <vector>

#include "network/QtHttpClient.h"

// A package of the game's data that the server has and this device doesn't.
struct ContentsVersion {
  int version = 0;
  std::string fullUrl;
  std::string patchUrl;  // only what changed since the installed version; may be empty

  const std::string& url() const { return patchUrl.empty() ? fullUrl : patchUrl; }
};

// Asks which packages are newer than the installed one.
class ContentsVersionManager : public QtHttpClient {
 public:
  std::vector<ContentsVersion> versions;

  Request* versionCheck();

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;
};
