#pragma once

#include <string>
#include <vector>

#include "network/QtHttpClient.h"

// A page that explains something. Titles and addresses come in Korean and (with a 2) in English.
struct HelpInfo : public engine::Object {
  std::string title, title2;
  int browserType = 0;  // how it opens, see common/WebviewPopup.h
  std::string url, url2;
};

class HelpManager : public QtHttpClient {
 public:
  // As the last answer listed them.
  std::vector<engine::Ref<HelpInfo>> pages;

  Request* getHelpList();

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;
};
