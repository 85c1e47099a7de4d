/*
 * Shows lines of news that stand, fade and remove themselves. The shop keeps them in textList and
 * passes each its slot every frame, so a line moves up as newer ones arrive. The frame counter
 * m_frames drives it: 0 means not begun, and stepAside sets it back to 0 so that a hidden line
 * starts over.
 */
#include "effect/TextInfo.h"

#include <algorithm>

#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "effect/Overhead.h"
#include "engine/Host.h"
#include "engine/draw/Pictures.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "shop/Shop.h"

namespace {

// Ties a piece of news to its picture and says whether a level is drawn behind it.
struct Line {
  MapNews news;
  const char* picture;  // in the sheet "text.plist", in Korean with _0 behind it, in English with _1
  bool hasLevel;
};
// clang-format off
constexpr Line LINES[] = {
    {MapNews::CHEF_LEVEL,      "chef_upgrade",      true},
    {MapNews::SERVER_LEVEL,    "server_upgrade",    true},
    {MapNews::CASHIER_LEVEL,   "cashier_upgrade",   true},
    {MapNews::PET_LEVEL,       "pet_upgrade",       true},
    {MapNews::WHALE_LEVEL,     "whale_upgrade",     true},
    {MapNews::LOTTERY_LEVEL,   "gacha_upgrade",     true},
    {MapNews::STORAGE_LEVEL,   "storage_upgrade",   true},
    {MapNews::TRUCK_LEVEL,     "foodtruck_upgrade", true},
    {MapNews::DRONE_LEVEL,     "drone_upgrade",     true},
    {MapNews::MANAGER_LEVEL,   "manager_upgrade",   true},
    {MapNews::PANTRY_LEVEL,    "pantry_upgrade",    true},
    {MapNews::FRANCHISE_LEVEL, "franchise_upgrade", true},
    {MapNews::BOAT_ARRIVES,    "boat_arriving",     false},
    {MapNews::BIKE_ARRIVES,    "bike_arriving",     false},
    {MapNews::DRONE_ARRIVES,   "drone_arriving",    false},
    {MapNews::CAR_ARRIVES,     "car_arriving",      false},
};
// clang-format on

constexpr int STANDING_FRAMES = 60;
// 50 steps of 5 take off 250 of 255, so a line is almost invisible when it ends.
constexpr int FADING_FRAMES = 50;
constexpr int FADE_STEP = 5;
constexpr float LINE_HEIGHT = 55;
constexpr int LINES_WITH_ROOM = 4;  // below the screen's upper edge

}  // namespace

bool TextInfo::init(Shop* shop, MapNews news, int level) {
  m_shop = shop;
  m_root = engine::readLayout(
      "ccb/effect/news.ccbi",
      engine::Bindings().member("layerNumber", m_layerNumber).member("sprText", m_sprText));
  if (!m_root || !m_layerNumber || !m_sprText) return false;

  // The result is used without a check for the end, so each MapNews value needs a row in LINES.
  const Line& line = *std::ranges::find(LINES, news, &Line::news);
  engine::host().pictures().loadSheet("text.plist");
  m_sprText->setPicture(std::string(line.picture) + tr("_0.png", "_1.png"));
  if (line.hasLevel) drawLevel(level);
  // Waits below the screen's lower edge until the first drawText gives it a height.
  m_root->setPosition(static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2), -100);
  shop->addChild(m_root, Z_POPUP);
  return true;
}

// The level stands behind the text, and both around the middle.
void TextInfo::drawLevel(int level) {
  // Digits begin at the text's right half-width, then everything moves left by half the digits'
  // width. A centred text 200 wide with digits 40 wide spans -100 to 140, and after the shift by
  // 20 it spans -120 to 120.
  const auto right = static_cast<int>(m_sprText->size().width / 2);
  const int width = m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_YELLOW, engine::Align::Left, right,
                                                       0, itoa(level), m_layerNumber);
  for (const auto& child : m_layerNumber->children()) child->setX(child->x() - static_cast<float>(width / 2));
}

void TextInfo::drawText(int slot) {
  // Being held back matters just before the first frame; a line that has begun yields to the other
  // conditions alone.
  const bool isEarly = m_frames == 0 && isHeldBack(Z_POPUP);
  if (isEarly || slot >= LINES_WITH_ROOM || isCovered(*m_root) || isLevelCelebrated(*m_shop))
    return stepAside();
  // Undoes the hiding of an earlier stepAside.
  m_root->setVisible(true);
  // Slot 0 stands at two thirds of the screen's height, slot 3 three lines or 165 higher.
  m_root->setY(static_cast<float>(2 * Kelpmoor::SCREEN_HEIGHT / 3) + LINE_HEIGHT * static_cast<float>(slot));
  // The first 60 frames give 0 or less and stay opaque. The 61st gives 1 and opacity 250, the
  // 110th gives 50 and ends the line.
  const int faded = m_frames++ - STANDING_FRAMES + 1;
  if (faded <= 0) return;
  for (const auto& child : m_layerNumber->children()) {
    child->setOpacity(static_cast<std::uint8_t>(std::max(0, 255 - FADE_STEP * faded)));
  }
  if (faded >= FADING_FRAMES) Exit();
}

// What was covered is told from its beginning afterwards, unless the player had the time to read it.
void TextInfo::stepAside() {
  // After 31 shown frames or more the line counts as read and goes for good; with 30 or fewer it
  // is hidden and begins again later.
  if (m_frames > STANDING_FRAMES / 2) return Exit();
  m_frames = 0;
  m_root->setVisible(false);
}

// May release the line, so nothing touches its members after this.
void TextInfo::Exit() {
  m_root->removeFromParent();
  if (m_shop) std::erase(m_shop->textList, this);
}
