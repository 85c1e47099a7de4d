/*
 * Lists what videos can bring, with the number watched today and the time left of the day. Each
 * process compares the watched count and the presence of videos with what is on show, and rebuilds
 * the cards only when one of them differs. The timer keeps its own last value and is redrawn when
 * the second changes. ItemVideo raises the player's count after a reward, and that is how an open
 * shop comes to refresh.
 */
#include "videoAd/FreeViroruShop.h"

#include <utility>

#include "Kelpmoor.h"
#include "bridge/MobileAd.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "rules/Videos.h"
#include "shop/Feature.h"
#include "user/UserManager.h"
#include "videoAd/FreeViroruItemInfo.h"

namespace {

constexpr double OLDEST_AD = 3000;  // seconds

}  // namespace

bool FreeViroruShop::init() {
  if (!read("ccb/videoAd/freeViroruShop.ccbi", scrollBindings())) return false;
  m_kelpmoor->refreshVideoAd(OLDEST_AD, "FreeViroruShop");
  addList();
  // The shown values start at -1, which no real count or time equals, so this first call fills the
  // cards and draws the timer. The refresh reads m_list, hence addList goes before it.
  process();
  return true;
}

void FreeViroruShop::refresh() {
  // Both are stored before anything is drawn, so the next process finds no difference and leaves
  // the cards alone.
  m_watched = player().videoAdCnt;
  m_hasVideos = MobileAd::isThere();
  for (const char* part : {"labelTitle2", "layerDay", "layerWatched"}) node(part)->setVisible(m_hasVideos);
  node("labelNoVideos")->setVisible(!m_hasVideos);
  // Passing the present offset on lets the list be filled again without losing its scroll
  // position. Without videos it is filled with no cards.
  fillCards(m_hasVideos ? std::size(rules::VIDEO_GOODS) : 0, m_list->offset());
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerNumber");
  const auto x = static_cast<int>(node("sprSlash")->x());
  const auto y = static_cast<int>(node("sprSlash")->y());
  layer->removeAllChildren();
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Right, x - 10, y, m_watched, layer);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, x + 10, y, player().videoAdCntPerDay, layer);
}

// The restaurant begins the new day.
void FreeViroruShop::process() {
  if (m_watched != player().videoAdCnt || m_hasVideos != MobileAd::isThere()) refresh();
  drawTimer();
}

void FreeViroruShop::drawTimer() {
  const int left = m_kelpmoor->userManager->secondsOfDayLeft();
  if (std::exchange(m_secondsLeft, left) == left) return;
  // The gauge fills as the day passes: with 21600 seconds left it stands at 1 - 0.25 = 0.75.
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprGauge"), 1 - static_cast<float>(left) / 86400,
                                    m_kelpmoor->qtUtil->getRemainTime(left), node("layerTimerNumber"));
}

engine::ListCell* FreeViroruShop::makeCard(int index) {
  return engine::create<FreeViroruItemInfo>(this, index);
}

const Feature& freeViroruFeature() {
  static constexpr MenuButton buttons[] = {{"freeViroruClicked", [] { openPopup<FreeViroruShop>(); }}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
