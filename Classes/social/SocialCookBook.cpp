/*
 * Hands the recipes for the friends' stand to the general stall cook book, with STAND_COOKING as
 * the reason for saving.
 */
#include "social/SocialCookBook.h"

#include "Kelpmoor.h"
#include "deco/SocialOvenDeco.h"
#include "social/SocialCookBookInfoManager.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

bool SocialCookBook::init(SocialOvenDeco* stand) {
  const auto& foods = m_kelpmoor->userManager->socialCookBookInfoManager->foods;
  return StallCookBook::init(stand, {foods.begin(), foods.end()}, SaveReason::STAND_COOKING);
}
