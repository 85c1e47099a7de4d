/*
 * Chooses a mission's texts by the game's language: Korean, or English for all others.
 */
#include "mission/MissionInfo.h"

#include "Kelpmoor.h"

const std::string& MissionInfo::getTitle() const {
  return m_kelpmoor->isKorean() ? title : title2;
}

const std::string& MissionInfo::getDescription() const {
  return m_kelpmoor->isKorean() ? description : description2;
}
