#pragma once

#include <vector>

#include "network/QtHttpClient.h"
#include "shop/CatalogueRecords.h"

// The lottery machine.
class GachaManager : public QtHttpClient {
 public:
  // Reads the machine's levels; false when their file can't be read.
  bool Init();
  const UpgradeInfo* getUpgradeInfo(int level) const;

 private:
  std::vector<UpgradeInfo> m_levels;
};
