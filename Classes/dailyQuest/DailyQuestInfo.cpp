#include "dailyQuest/DailyQuestInfo.h"

#include "Kelpmoor.h"

const std::string& DailyQuestInfo::getTitle() const {
  return m_kelpmoor->isKorean() ? title : title2;
}

const std::string& DailyQuestInfo::getDescription() const {
  return m_kelpmoor->isKorean() ? description : description2;
}
