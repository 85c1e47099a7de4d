/*
 * Shows the season's skin right after it was won: the thing's ordinary look on the left and the
 * same thing in the new skin on the right. It doesn't open when the thing is unknown or the layout
 * can't be read.
 */
#include "challenge/SkinHelp.h"

#include "Kelpmoor.h"
#include "challenge/ChallengeManager.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/ItemInfo.h"
#include "shop/ShopInfoManager.h"

bool SkinHelp::init() {
  const ChallengeManager& season = *m_kelpmoor->challengeManager;
  // Any category but the station's is looked up as a pet house.
  const ItemInfo* thing = m_kelpmoor->shopInfoManager->getItemInfoById(
      0, season.category == SKIN_STATION ? OVEN : PET_HOUSE, season.itemId);
  if (!thing || !read("ccb/challenge/skinHelp.ccbi")) return false;
  label("labelTitle")->setText(tr(season.name.c_str(), season.name2.c_str()));
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  constexpr float scale = 1.4F;
  graphics.drawCcbi(thing->values.ccbi, 170, 310, node("layerImage"), scale, scale);
  graphics.drawCcbi(thing->layoutInSkin(season.skinId), 630, 310, node("layerImage"), scale, scale);
  m_kelpmoor->qtUtil->playEffect("lottery_cash");
  return true;
}
