#pragma once

#include "network/QtHttpClient.h"

class ItemInfo;

// Tells the server which pieces on the floor have a higher grade now.
class DecoUpgradeManager : public QtHttpClient {
 public:
  Request* decoUpgrade(const ItemInfo& item, int grade, int count, int price);
};
