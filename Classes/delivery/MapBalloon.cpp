/*
 * Draws an icon and a gauge with a text over something on the map, and passes taps on to a
 * callback. Callers may repeat the same values as often as they like: `m_icon` and `m_drawn`
 * remember what is shown, and drawing happens when they change.
 */
#include "delivery/MapBalloon.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"

bool MapBalloon::init(engine::Callback<> clicked, const char* name) {
  Balloon::init();
  m_clicked = clicked;
  if (!readBelow(this, "ccb/order/balloon.ccbi",
                 engine::Bindings().selector("balloonClicked", this, &MapBalloon::balloonClicked)))
    return false;
  button("btnBalloon")->setName(name);
  return true;
}

void MapBalloon::showIcon(const std::string& picture, float scale) {
  constexpr float x = 47;
  constexpr float y = 63;
  if (engine::Node* layer = clearFor(picture))
    m_kelpmoor->qtGraphics->drawImage(picture, x, y, layer, scale, scale);
}

engine::Node* MapBalloon::clearFor(const std::string& icon) {
  // The new name is stored at once, so a caller that gets the layer has to draw the icon now; the
  // next call with that name returns null.
  if (std::exchange(m_icon, icon) == icon) return nullptr;
  node("layerIcon")->removeAllChildren();
  return node("layerIcon");
}

void MapBalloon::showTime(int left, std::int64_t whole) {
  if (!isNew(left, whole)) return;
  // The gauge fills as time passes: 30 seconds left of 120 give 0.75. A whole of 0 counts as done
  // and avoids the division.
  const float done = whole > 0 ? 1 - static_cast<float>(left) / static_cast<float>(whole) : 1;
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprGauge"), done, m_kelpmoor->qtUtil->getRemainTime(left),
                                    node("layerTimerNumber"));
}

void MapBalloon::drawSellCnt(int sold, int all) {
  if (!isNew(sold, all)) return;
  const float share = all > 0 ? static_cast<float>(sold) / static_cast<float>(all) : 1;
  m_kelpmoor->qtGraphics->drawTimer(
      sprite("sprGauge"), share, std::to_string(sold) + "/" + std::to_string(all), node("layerTimerNumber"));
}

bool MapBalloon::isNew(std::int64_t part, std::int64_t whole) {
  node("layerTimer")->setVisible(true);
  const std::pair drawn{part, whole};
  return std::exchange(m_drawn, drawn) != drawn;
}

UpgradeTimer MapBalloon::timer() const {
  return {node("layerTimer"), node("layerTimerNumber"), sprite("sprGauge")};
}

void MapBalloon::hideTime() {
  // No real values match this pair, so the next time or count is drawn afresh.
  m_drawn = {-1, -1};
  node("layerTimer")->setVisible(false);
}
