/*
 * Shows the helper's portrait in a popup, which fails if its layout can't be read.
 */
#include "character/helper/SocialHelperInfo.h"

#include "character/helper/SocialHelper.h"

bool SocialHelperInfo::init(const SocialHelper* helper) {
  if (!read("ccb/character_new/social_helperInfo.ccbi")) return false;
  helper->drawPortrait(node("layerHelper"));
  return true;
}
