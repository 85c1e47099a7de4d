/*
 * Celebrates a social level with its number and the room for friends that comes with it, and has a
 * button that leads on to getting that room. The limit in the text is computed from the level by
 * the rules.
 */
#include "effect/SocialLevelUp.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/Shopping.h"
#include "rules/Restaurant.h"
#include "user/UserInfo.h"

bool SocialLevelUp::init() {
  if (!read("ccb/levelup/social_levelup_2.ccbi",
            engine::Bindings().selector("goClicked", this, &SocialLevelUp::goClicked)))
    return false;
  const int level = player().socialLevel;
  m_kelpmoor->qtGraphics->drawNumber(NumberType::GIANT, engine::Align::Left, 540, 425, level, root());
  label("labelDescription")
      ->setText(tr("축하합니다. 이제 친구수를 {}명까지 늘릴 수 있습니다.",
                   "Congratulations. Now you can have up to {} friends.", rules::mostRoomForFriends(level)));
  m_kelpmoor->qtUtil->playEffect("lottery_cash");
  return true;
}

// This popup closes before the other screen is asked for.
void SocialLevelUp::goClicked() {
  close();
  showRoomForFriends();
}
