#pragma once

#include <vector>

#include "network/QtHttpClient.h"
#include "present/PresentInfo.h"

class RequestFields;

// The presents in the mailbox.
class PresentManager : public QtHttpClient {
 public:
  // As the last answer listed them. The mailbox takes out what was claimed.
  std::vector<engine::Ref<PresentInfo>> presents;
  // Who hasn't closed today's calendar yet. The game may begin anew before, and for the server it was shown.
  int calendarDueFor = 0;

  Request* getPresentList();
  // Claims it. An item has to be in the player's storage by then, because that is sent along.
  Request* getPresent(const PresentInfo* present);
  // It is the player's. The list may have come anew since they asked for it.
  void claimed(int presentId);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  static RequestFields getUserInfo(const PresentInfo& present);
  void parsePresentList(const pugi::xml_node& body);
};
