#pragma once

#include "network/QtHttpClient.h"
#include "shop/ShopTexts.h"

// Buys and loads the saved layouts of a floor, and says what each is for.
class DecoStorageManager : public QtHttpClient {
 public:
  Request* decoStorageBuy(int slot, int floor);
  Request* getDecoInfo(int slot, int floor);
  // Of the floor that is shown.
  Request* setDefaultDeco(int slot);
  Request* setFriendStorage(int slot, int floor);

  // The layout loaded last, with all that stands on it.
  ShopTexts loaded;

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;
};
