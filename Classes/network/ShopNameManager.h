#pragma once

#include "network/QtHttpClient.h"

// Asks for the number of a new player's restaurant.
class ShopNameManager : public QtHttpClient {
 public:
  Request* getShopName();

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;
};
