/*
 * Shows an amount with sign and icon that waits out its delay, appears, then rises and fades until
 * it takes itself off. The shop owns the running ones in numberList and steps each with
 * drawNumber, which calls appear once and Exit at the end. One counter, m_delay, tells the phases
 * apart: from 0 up it waits, below 0 it is on the screen. Amounts in the middle read each other's
 * counters to queue up.
 */
#include "effect/NumberInfo.h"

#include <algorithm>
#include <cstdlib>
#include <string>

#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "effect/Overhead.h"
#include "engine/Host.h"
#include "engine/draw/Pictures.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "shop/Shop.h"
#include "user/GoodInfo.h"

namespace {

constexpr int RISE = 80;
// With a rise of 80, the 41st frame reaches 82 and ends it, when opacity has come down from 255 to
// 50.
constexpr int RISE_STEP = 2;
// In the middle of the screen, amounts stay below the news (TextInfo), which often come with them, and below
// the number on a reward's banner or of a new level.
constexpr int HEIGHT_IN_THE_MIDDLE = -20;
constexpr int LOWER_FOR_A_NUMBER = 100;
constexpr int NEXT_NUMBER = 20;  // frames, in which one has made room for the next
constexpr int FADE_STEP = 5;
// Sign and icon leave this much room for each character between them, also for a comma.
constexpr int CHARACTER_WIDTH = 26;

// The pictures are numbered from 1 with two digits: style 3 gives "COM_w_04num_plus.png", style 9
// "COM_w_10num_plus.png".
std::string sign(NumberType digits, const char* name) {
  const int number = static_cast<int>(digits) + 1;
  return (number < 10 ? "COM_w_0" : "COM_w_") + itoa(number) + "num_" + name + ".png";
}

}  // namespace

void NumberInfo::show(Shop* shop, const Start& start) {
  if (!shop) return;
  if (auto* number = engine::create<NumberInfo>(shop, start)) shop->numberList.emplace_back(number);
}

// Each amount in the middle starts at least 20 frames after the others there. Three at once with
// delay 0 get 0, 20 and 40. As m_delay goes on falling once an amount shows, one that has been up
// for 5 frames stands at -5 and makes the next wait 15; from -20 on it holds nobody up.
void NumberInfo::show(Shop* shop, rules::Good good, int amount, int delay, bool isSpecial) {
  if (!shop) return;
  // One after the other, however quickly they come.
  for (const auto& other : shop->numberList)
    if (other->m_start.height == HEIGHT_IN_THE_MIDDLE) delay = std::max(delay, other->m_delay + NEXT_NUMBER);
  const engine::Vec2 center = shop->getCenter();
  show(shop, {.x = static_cast<int>(center.x),
              .y = static_cast<int>(center.y),
              .good = good,
              .amount = amount,
              .isSpecial = isSpecial,
              .delay = delay,
              .height = HEIGHT_IN_THE_MIDDLE,
              .z = Z_POPUP});
}

bool NumberInfo::init(Shop* shop, const Start& start) {
  m_shop = shop;
  m_start = start;
  m_delay = std::max(0, start.delay);
  m_root = engine::readLayout("ccb/effect/popout_number.ccbi",
                              engine::Bindings().member("layerNumber", m_layerNumber));
  // Tests the delay after any queueing, so an amount that had to wait its turn has no burst
  // either.
  if (start.delay == 0) m_burst = engine::readLayout("ccb/effect/popout2.ccbi");
  return m_root && m_layerNumber;
}

void NumberInfo::drawNumber() {
  // Returns before the countdown, so the delay stands still while something holds the amount back.
  if (m_delay >= 0 && isHeldBack(m_start.z)) return;
  // isCovered needs a parent, which the root has from appear on; hence the test for a negative
  // delay.
  if (m_delay < 0 && m_start.z >= Z_POPUP && isCovered(*m_root)) return Exit();
  // Delay 2 lets two frames pass and appears in the third; delay 0 appears in the first. The
  // decrement happens in either case, so -1 comes up exactly once.
  if (m_delay-- > 0) return;
  if (m_delay == -1) appear();

  m_opacity -= FADE_STEP;
  for (const auto& child : m_layerNumber->children()) {
    child->setOpacity(static_cast<std::uint8_t>(std::max(0, m_opacity)));
  }
  // Kept apart from the root's position, so that screenResized can work out the height anew in
  // mid-flight.
  m_rise += RISE_STEP;
  m_root->setY(m_root->y() + RISE_STEP);
  // Has to stay last, since Exit may release this object.
  if (m_rise > RISE) Exit();
}

// Computes the position from scratch: place, starting height, rise so far, and the step down for a
// banner. In the middle beneath a banner it begins at -20 - 100 = -120.
void NumberInfo::screenResized() const {
  const engine::Vec2 place{static_cast<float>(m_start.x), static_cast<float>(m_start.y)};
  const engine::Vec2 screen = m_start.onScreen ? place : m_shop->getScreenPos(m_start.x, m_start.y);
  const int height = m_start.height + m_rise - (m_isLower ? LOWER_FOR_A_NUMBER : 0);
  m_root->setPosition(screen + engine::Vec2{0, static_cast<float>(height)});
}

void NumberInfo::appear() {
  // The burst is a child of the map layer and takes map coordinates, while the number is a child
  // of the shop and takes screen coordinates.
  if (engine::Node* map = m_burst ? m_shop->getShopLayer(0) : nullptr) {
    m_burst->setPosition(static_cast<float>(m_start.x), static_cast<float>(m_start.y));
    map->addChild(m_burst, m_start.z);
  }
  // Decided once and before screenResized, which reads it. The amount keeps its lower place even
  // if the banner goes while it rises.
  m_isLower = m_start.height == HEIGHT_IN_THE_MIDDLE && (m_shop->hasBanner() || isLevelCelebrated(*m_shop));
  screenResized();
  m_shop->addChild(m_root, m_start.z);
  drawAmount();
}

// Lays out sign, digits and icon around the middle of layerNumber. A good without an entry of its
// own (NOTHING) draws nothing.
void NumberInfo::drawAmount() const {
  const GoodInfo& info = infoOf(m_start.good);
  if (info.good == rules::NOTHING) return;
  const NumberType digits = m_start.isSpecial ? NumberType::LARGE_ORANGE : info.digits;

  // Losses are red in every style but the large one, which has a minus sign of its own.
  const GoodInfo::Loss loss = m_start.isSpecial ? GoodInfo::Loss::Minus : info.loss;
  const bool isLoss = m_start.amount < 0;
  const std::string first = !isLoss || loss != GoodInfo::Loss::Minus
                                ? sign(digits, "plus")
                                : sign(m_start.isSpecial ? digits : NumberType::LARGE_RED, "minus");

  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // Widened before abs, because the smallest int has no positive counterpart.
  const double amount = std::abs(static_cast<double>(m_start.amount));
  engine::host().pictures().loadSheet("number.plist");
  // Counts the formatted text, separators included. For "1,500" that is 5, which puts the sign at
  // -26 * 6 / 2 = -78 and the icon at 26 * 7 / 2 = 91.
  const int length = static_cast<int>(QtUtil::getDecimalFormat(amount).size());
  const auto signX = static_cast<float>(-CHARACTER_WIDTH * (length + 1) / 2);
  const auto iconX = static_cast<float>(CHARACTER_WIDTH * (length + 2) / 2);
  graphics.drawImage(first, signX, 0, m_layerNumber);
  // A loss in the NoDigits style shows just sign and icon.
  if (!isLoss || loss != GoodInfo::Loss::NoDigits) {
    graphics.drawNumber(digits, engine::Align::Center, 0, 0, amount, m_layerNumber);
  }
  // Three sources for the icon: none named takes the good's own picture at half the scale, a bare
  // name takes the picture that matches the digits' style, and a name with a slash is a path that
  // lacks its ".png".
  if (!info.icon) {
    const float scale = info.scale / 2;
    graphics.drawImage(pictureOf(m_start.good), iconX, 0, m_layerNumber, scale, scale);
  } else if (const std::string icon = info.icon; icon.find('/') == icon.npos) {
    graphics.drawImage(sign(digits, info.icon), iconX, 0, m_layerNumber);
  } else {
    graphics.drawImage(icon + ".png", iconX, 0, m_layerNumber);
  }
}

// Erasing it from the list may drop the last reference, so callers return right afterwards.
void NumberInfo::Exit() {
  if (m_burst) m_burst->removeFromParent();
  m_root->removeFromParent();
  if (m_shop) std::erase(m_shop->numberList, this);
}
