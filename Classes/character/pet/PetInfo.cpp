#include "character/pet/PetInfo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "rules/Sales.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"

namespace {

constexpr int TIP_PET = 0;  // makes guests tip more

}  // namespace

int PetInfo::levelAfter(int touches, int level) {
  const auto& levels = m_kelpmoor->shopInfoManager->petLevels();
  const int last = static_cast<int>(levels.size()) - 1;
  if (level >= last) return level;
  int reached = 0;
  while (reached < last && levels[reached + 1].cnt <= touches) ++reached;
  return reached;
}

void PetInfo::drawPortrait(int pet, int level, engine::Vec2 feet, engine::Node* layer) {
  const std::string name = "pet0" + std::to_string(pet);
  engine::Node* figure = m_kelpmoor->qtGraphics->drawCcbi("ccb/character_new/05pet/" + name + "_f_stand.ccbi",
                                                          feet.x, feet.y, layer);
  auto* worn = dynamic_cast<engine::Sprite*>(engine::namedNode(figure, "sprAcc"));
  if (!worn || level < 1) return;
  m_kelpmoor->qtGraphics->setSpriteFrame(
      worn, name + "/06acc/" + name + "_acc0" + std::to_string(level - 1) + ".png");
  worn->setVisible(true);
}

void PetInfo::setTouchCnt(int count) {
  m_touchCnt = count;
  upgradeLevel = levelAfter(count, upgradeLevel);
  if (id == TIP_PET && shop) shop->setTipBonus((upgradeLevel + 1) * rules::TIP_OF_PET_LEVEL);
}
