#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "network/QtHttpClient.h"

// Asks whether this version of the app may still play. The answer also names the servers to talk to and the
// notice of the day.
class VersionManager : public QtHttpClient {
 public:
  int mandatory = 0;            // 1: the newer version has to be installed
  std::int64_t deleteTime = 0;  // above 0: the saved account was deleted
  int couponBtn = 0;

  struct Notice {
    int id = 0;
    int continuous = 0;  // 1: to be shown at every start
    // Korean, English.
    std::array<std::string, 2> title, url, content;
  } notice;

  Request* versionCheck();
  // Whether the notice is new to somebody who has seen those up to this id.
  bool isNoticeDue(int seenId) const { return notice.continuous == 1 || notice.id > seenId; }

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void readNotice(const pugi::xml_node& node);
};
