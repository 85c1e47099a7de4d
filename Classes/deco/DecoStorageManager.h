#pragma once

#include "network/QtHttpClient.h"
#include "shop/ShopTexts.h"

// Buys and loads the saved layouts of a floor, and says what each is for.
class DecoStorageManager : public QtHttpClient {
 public:
  // A further one: of the first floor for viroru or gift cards, of the second for diamonds or gift cards.
  Request* decoStorageBuy(int slot, int cash, int giftCard);
  Request* decoStorageBuy2(int slot, int diamond, int giftCard);
  Request* getDecoInfo(int slot, int floor);
  // Of the floor that is shown.
  Request* setDefaultDeco(int slot);
  Request* setFriendStorage(int slot, int floor);

  // The layout loaded last, with all that stands on it.
  ShopTexts loaded;

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;
};
