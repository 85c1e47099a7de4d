#include "character/chef/ChefInfo.h"

#include "cookbook/CookBookInfoManager.h"

bool ChefInfo::checkMasterRecipeOpen() const {
  return CookBookInfoManager::shown().getMasterStars(getId()) >= CookBookInfoManager::MASTER_STARS;
}
