#pragma once

#include "network/QtHttpClient.h"

// The running events, as the login answer lists them.
class EventManager2 : public QtHttpClient {
 public:
  // Whether the first event of that type runs now.
  bool checkEvent(int type) const;
  void parseEventList(const pugi::xml_node& player);
};
