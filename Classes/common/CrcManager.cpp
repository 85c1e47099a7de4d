#include "common/CrcManager.h"

#include <algorithm>
#include <array>
#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "cipher/Signature.h"
#include "common/QtUtil.h"

namespace {

// The list of checksums has its entries in this order.
constexpr std::array FILES{
    "info/cook/food_info.xml",
    "info/cook/food_upgrade_info.xml",
    "info/cook/ingredient_info.xml",
    "info/cook/social_food_info.xml",
    "info/cook/truck_food_info.xml",
    "info/deco/deco00_info.xml",
    "info/deco/deco01_info.xml",
    "info/deco/deco02_info.xml",
    "info/deco/deco03_info.xml",
    "info/deco/deco04_info.xml",
    "info/deco/deco05_info.xml",
    "info/deco/deco06_info.xml",
    "info/deco/deco07_info.xml",
    "info/deco/deco10_info.xml",
    "info/deco/deco11_info.xml",
    "info/deco/deco12_info.xml",
    "info/deco/deco13_info.xml",
    "info/deco/deco14_info.xml",
    "info/deco/deco15_info.xml",
    "info/deco/deco16_info.xml",
    "info/deco/deco20_info.xml",
    "info/deco/deco21_info.xml",
    "info/deco/deco22_info.xml",
    "info/deco/deco23_info.xml",
    "info/deco/deco24_info.xml",
    "info/deco/deco28_info.xml",
    "info/deco/deco30_info.xml",
    "info/deco/deco31_info.xml",
    "info/deco/deco32_info.xml",
    "info/deco/deco33_info.xml",
    "info/deco/deco34_info.xml",
    "info/etc/cashier_upgrade_info.xml",
    "info/etc/chef_upgrade_info.xml",
    "info/etc/deco_upgrade_info.xml",
    "info/etc/drone_upgrade_info.xml",
    "info/etc/food_storage_upgrade_info.xml",
    "info/etc/food_store_upgrade_info.xml",
    "info/etc/food_truck_upgrade_info.xml",
    "info/etc/franchise_upgrade_info.xml",
    "info/etc/gacha_upgrade_info.xml",
    "info/etc/grade_info.xml",
    "info/etc/manager_upgrade_info.xml",
    "info/etc/pantry_upgrade_info.xml",
    "info/etc/pet_upgrade_info.xml",
    "info/etc/server_upgrade_info.xml",
    "info/fooddeco/bdeco_info.xml",
    "info/quest/achievement.xml",
    "info/quest/mission.xml",
    "info/quest/mission_fr.xml",
    "info/character/cashier_m_info.xml",
    "info/character/cashier_w_info.xml",
    "info/character/chef_00_info.xml",
    "info/character/chef_01_info.xml",
    "info/character/chef_02_info.xml",
    "info/character/chef_03_info.xml",
    "info/character/chef_04_info.xml",
    "info/character/chef_05_info.xml",
    "info/character/chef_06_info.xml",
    "info/character/chef_07_info.xml",
    "info/character/chef_08_info.xml",
    "info/character/server_m_info.xml",
    "info/character/server_m_info2.xml",
    "info/character/server_w_info.xml",
    "info/character/server_w_info2.xml",
    "info/character/manager_m_info.xml",
    "info/character/manager_w_info.xml",
};
static_assert(FILES.size() == 66);

}  // namespace

void CrcManager::Init() {
  m_expected.clear();
  pugi::xml_document document;
  if (!document.load_string(QtUtil::getStringFromFile("info/crc.xml").c_str())) return;
  for (const pugi::xml_node& entry : document.child("crc").children("crcinfo")) {
    m_expected.emplace_back(entry.attribute("crc").value());
  }
}

bool CrcManager::checkCrc() const {
  if (m_expected.size() != FILES.size()) return false;
  const QtUtil& util = *m_kelpmoor->qtUtil;
  return std::ranges::equal(FILES, m_expected, [&](const char* file, const std::string& expected) {
    return util.checkCrc(file, cipher::decodeEncCrc(expected, util.defaultKey()));
  });
}
