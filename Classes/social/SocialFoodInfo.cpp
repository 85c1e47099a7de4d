/*
 * Adds a limit by room for friends to the common stall recipe, and puts a plate with the dish in
 * its pictures.
 */
#include "social/SocialFoodInfo.h"

#include <pugixml.hpp>

#include "common/Text.h"
#include "user/UserInfo.h"

void SocialFoodInfo::read(const pugi::xml_node& listed) {
  StallRecipe::read(listed);
  // Without the attribute this is 0, which asks for no room at all.
  friendLimit = listed.attribute("friend").as_int();
}

bool SocialFoodInfo::isOpen() const {
  // The limit itself is enough: with a friendLimit of 30, a maxFriend of 30 opens the dish and 29
  // doesn't.
  return player().maxFriend >= friendLimit;
}

StallRecipe::Lock SocialFoodInfo::getLock() const {
  return {"layerSocialLock", friendLimit,
          tr("친구수 {}명에서\n열립니다.", "unlocks at\n{} Friends.", friendLimit)};
}

std::vector<std::string> SocialFoodInfo::getPictures() const {
  return {"cook/11cook/plate_l_11.png", getLargePicture()};
}

std::vector<std::string> SocialFoodInfo::getSmallPictures() const {
  return {"cook/11cook/plate_s_11.png", getSmallPicture()};
}
