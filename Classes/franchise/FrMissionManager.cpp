#include "franchise/FrMissionManager.h"

#include <pugixml.hpp>

#include "common/QtUtil.h"

bool FrMissionManager::Init() {
  pugi::xml_document document;
  if (!document.load_string(QtUtil::getStringFromFile("info/quest/mission_fr.xml").c_str())) return false;
  m_missions.clear();
  for (const pugi::xml_node& node : document.child("missionList").children("mission")) {
    auto* mission = engine::make<FrMissionInfo>();
    mission->no = node.attribute("no").as_int();
    mission->title = node.attribute("title").value();
    mission->title2 = node.attribute("title2").value();
    for (std::size_t i = 0; i < mission->lv.size(); ++i) {
      mission->lv[i] = node.attribute(("lv_" + std::to_string(i)).c_str()).as_int();
    }
    m_missions.emplace_back(mission);
  }
  return true;
}

FrMissionInfo* FrMissionManager::getMissionInfo(int no) const {
  return no >= 0 && no < static_cast<int>(m_missions.size()) ? m_missions[no].get() : nullptr;
}
