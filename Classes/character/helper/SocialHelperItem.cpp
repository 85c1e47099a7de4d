/*
 * Fills one list cell with a reward's picture and, beside it, either its name or its amount. Cells
 * are used again for other rewards, so every drawing starts by emptying the cell and reading the
 * layout anew; if that fails the cell stays empty.
 */
#include "character/helper/SocialHelperItem.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "user/GoodInfo.h"
#include "user/Rewards.h"

void SocialHelperItem::drawItemInfo(const Reward& item) {
  removeAllChildren();
  setSize(SIZE);
  if (!readBelow(this, "ccb/character_new/social_helper_item.ccbi", {})) return;
  constexpr float square = 110;
  item.draw({}, square, node("layerItem"));
  // Of amounts the number tells enough.
  const bool hasName = item.sideDish || rules::namesOf(item.good).kinds > 1;
  if (hasName) {
    label("labelName")->setText(item.sideDish ? item.sideDish->getName() : nameOf(item.good));
  } else {
    m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_WHITE, engine::Align::Center, 0, 0, item.count,
                                       node("layerNumber"));
  }
}
