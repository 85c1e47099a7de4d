/*
 * Draws one card of the video shop and opens the offer when it is clicked. For a kind of parts it
 * picks the part that the player owns fewest of, then checks whether that part is of use. A card
 * that can be had keeps its good in m_good; otherwise m_good stays NOTHING, which is what makes a
 * click do nothing.
 */
#include "videoAd/FreeViroruItemInfo.h"

#include "Kelpmoor.h"
#include "collection/Collections.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "rules/Videos.h"
#include "user/GoodInfo.h"
#include "user/UserInfo.h"
#include "videoAd/VideoAdPopup2.h"

namespace {

// By rules::VIDEO_GOODS.
constexpr Words NAMES[] = {{"가리비", "Viroru"},
                           {"푸드 트럭", "Food Truck"},
                           {"보트", "Boat"},
                           {"드론", "Drone"},
                           {"확장 / 식재료 상점", "Expansion /\nFood Store"},
                           {"식재료 저장고", "Pantry"}};

// The comparison is strict, so the earlier part wins a tie: with 3, 1 and 1 owned, the second part
// is chosen.
rules::Good fewestOf(const Collection& parts) {
  rules::Good fewest = parts.first;
  for (int kind = 1; kind < parts.kinds; ++kind)
    if (partsOwned(parts.first + kind) < partsOwned(fewest)) fewest = parts.first + kind;
  return fewest;
}

// Why that part is of no use; empty when it is.
std::string uselessness(rules::Good part) {
  const Collection& parts = collectionOf(part);
  // The repair is asked about first, so a collection that is both unrepaired and complete gives
  // the repair as its reason.
  if (!parts.isRepaired()) return tr(parts.repairFirst.korean, parts.repairFirst.english);
  if (!parts.trade().isUseful(part - parts.first)) return tr("부품 수집 완료", "Collection completed.");
  return {};
}

}  // namespace

bool FreeViroruItemInfo::init(FreeViroruShop* shop, int type) {
  if (!read("ccb/videoAd/freeViroruItem.ccbi")) return false;
  m_shop = shop;
  label("labelName")->setText(tr(NAMES[type].korean, NAMES[type].english));
  rules::Good good = rules::VIDEO_GOODS[type];
  std::string useless;
  // Viroru belongs to no collection here: it skips the search and can only be held back by the
  // day's limit.
  if (good != rules::VIRORU) {
    good = fewestOf(collectionOf(good));
    useless = uselessness(good);
  }
  label("labelItem")->setText(useless.empty() ? nameOf(good) : useless);
  m_kelpmoor->qtGraphics->drawImage(pictureOf(good), 140, 185, node("layerImage"));
  if (useless.empty() && player().checkFreeViroru()) {
    m_good = good;
  } else {
    // The limit of the day greys a card without giving a reason, so the label still shows the
    // good's name. The label is set to white after the greying, so it ends up white either way.
    drawGrey();
    label("labelItem")->setColor(engine::WHITE);
  }
  return true;
}

void FreeViroruItemInfo::onButtonClicked() {
  if (m_good == rules::NOTHING) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<VideoAdPopup2>(m_shop, VideoAdPopup2::OFFER, m_good);
}
