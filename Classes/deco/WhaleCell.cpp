#include "deco/WhaleCell.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "shop/CatalogueRecords.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "whale/Whale.h"

namespace {

constexpr int BABY = 0;
constexpr int GRADE_FOR_BABY = 16;
constexpr int STARS = 6;
constexpr int VIRORU_OF_PARENT = 15;  // a day, and twice as much from the second

const Whale* ownedOf(int kind) {
  const auto& whales = ownFloor()->whaleList;
  const auto found =
      std::ranges::find_if(whales, [kind](const auto& whale) { return whale->whaleId == kind; });
  return found == whales.end() ? nullptr : found->get();
}

}  // namespace

bool WhaleCell::init(const WhaleInfo* kind) {
  if (!read("ccb/decoShop/whaleItem.ccbi")) return false;
  const Whale* whale = ownedOf(kind->id);
  const bool isBaby = kind->id == BABY;
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const std::string name = tr(kind->name.c_str(), kind->name2.c_str());
  label("labelName")->setText(whale && isBaby && !whale->name.empty() ? whale->name : name);
  m_kelpmoor->qtGraphics->drawCcbi(kind->ccbi, 140, 215, node("layerImage"));
  node("sprSp")->setVisible(isBaby);
  node("sprViroru")->setVisible(!isBaby);

  int brings = isBaby ? kind->sp : VIRORU_OF_PARENT * kind->id;
  if (whale && (isBaby || whale->getTouchCnt() < whale->maxTouchCnt)) {
    const int level = whale->getWhaleLevel();
    const auto& levels = catalogue.petLevels();
    const int next = std::min(level + 1, static_cast<int>(levels.size()) - 1);
    const int touches = isBaby ? levels[next].cnt : whale->maxTouchCnt;
    if (isBaby) {
      brings = levels[level].sp;
      drawStars(node("layerNumber"), {65, 110}, level + 1, STARS);
    }
    node("layerTimer")->setVisible(true);
    m_kelpmoor->qtGraphics->drawTimer(
        sprite("sprGauge"), static_cast<float>(whale->getTouchCnt()) / static_cast<float>(touches),
        std::to_string(whale->getTouchCnt()) + "/" + std::to_string(touches), node("layerTimerNumber"));
  } else {
    node("layerGradeLock")->setVisible(isBaby && catalogue.getGrade() < GRADE_FOR_BABY);
    drawCost(
        isBaby ? rules::Amount{rules::VIRORU, kind->cash} : rules::Amount{rules::GIFT_CARD, kind->giftCard},
        kind->exp);
    drawGrey();
  }
  drawNumber("layerNumber", 258, 243, brings, engine::Align::Right);
  return true;
}
