/*
 * Loads the lottery machine's levels from their XML file and hands them out by number; Init() has
 * to run first.
 */
#include "gacha/GachaManager.h"

#include "rules/Levels.h"
#include "shop/DataFile.h"

bool GachaManager::Init() {
  const DataFile file("etc/gacha_upgrade_info.xml");
  m_levels = readRows<UpgradeInfo>(file.child("gachaUpgradeInfo"), "upgrade",
                                   {{"level", &UpgradeInfo::level},
                                    {"cash", &UpgradeInfo::cash},
                                    {"gold", &UpgradeInfo::gold},
                                    {"upgradeTime", &UpgradeInfo::upgradeTime},
                                    {"exp", &UpgradeInfo::exp},
                                    {"sp", &UpgradeInfo::sp}});
  // The file's value is converted once here, so readers of exp must not apply expOfPurchase()
  // again.
  for (UpgradeInfo& level : m_levels) level.exp = rules::expOfPurchase(level.exp);
  return file.isReadable();
}

const UpgradeInfo* GachaManager::getUpgradeInfo(int level) const {
  return rowAt(m_levels, level);
}
