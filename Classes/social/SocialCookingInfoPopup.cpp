/*
 * Fills the stand's bubble for a dish that is either cooking or on sale, and leads from there to
 * the cook book.
 */
#include "social/SocialCookingInfoPopup.h"

#include "deco/SocialOvenDeco.h"

bool SocialCookingInfoPopup::init(SocialOvenDeco* stand) {
  m_stand = stand;
  if (!choose(stand) || !readBubble("ccb/cooking/stall_info.ccbi", buttons(), *stand)) return false;
  node("layerCooking")->setVisible(!isReady());
  node("layerSelling")->setVisible(isReady());
  // These are hidden once the dish is ready; before that they stay as the layout has them.
  for (const char* name : {"btnLeft", "labelLeft2"})
    if (isReady()) node(name)->setVisible(false);
  stand->getFoodInfo(0)->drawSmallFood(-100, 6, node("layerItem"));
  drawFace(stand->getFoodInfo(0)->price);
  process();
  return true;
}

void SocialCookingInfoPopup::menuClicked() {
  m_stand->openCookBook();
}
