#include "effect/TextInfo.h"

#include <algorithm>
#include <array>

#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/draw/Pictures.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "shop/Shop.h"

namespace {

struct News {
  const char* picture;  // in the sheet "text.plist", in Korean with _0 behind it, in English with _1
  bool hasLevel;
};

// By kind.
constexpr std::array<News, 16> NEWS{{
    {"chef_upgrade", true},
    {"server_upgrade", true},
    {"cashier_upgrade", true},
    {"pet_upgrade", true},
    {"whale_upgrade", true},
    {"gacha_upgrade", true},
    {"storage_upgrade", true},
    {"foodtruck_upgrade", true},
    {"drone_upgrade", true},
    {"manager_upgrade", true},
    {"pantry_upgrade", true},
    {"franchise_upgrade", true},
    {"boat_arriving", false},
    {"bike_arriving", false},
    {"drone_arriving", false},
    {"car_arriving", false},
}};

constexpr NumberType LEVEL_STYLE = 5;
constexpr int STANDING_FRAMES = 60;
constexpr int FADING_FRAMES = 50;
constexpr int FADE_STEP = 5;
constexpr float LINE_HEIGHT = 55;

}  // namespace

bool TextInfo::init(Shop* shop, int kind, int level) {
  if (kind < 0 || kind >= static_cast<int>(NEWS.size())) return false;
  m_shop = shop;
  m_root = engine::readLayout(
      "ccb/effect/news.ccbi",
      engine::Bindings().member("layerNumber", m_layerNumber).member("sprText", m_sprText));
  if (!m_root || !m_layerNumber || !m_sprText) return false;

  const News& news = NEWS[kind];
  engine::host().pictures().loadSheet("text.plist");
  m_sprText->setPicture(std::string(news.picture) + tr("_0.png", "_1.png"));
  if (news.hasLevel) drawLevel(level);
  m_root->setPosition(static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2), -100);
  shop->addChild(m_root, Z_POPUP);
  return true;
}

// The level stands behind the text, and both around the middle.
void TextInfo::drawLevel(int level) {
  const auto right = static_cast<int>(m_sprText->size().width / 2);
  const int width = m_kelpmoor->qtGraphics->drawNumber(LEVEL_STYLE, engine::Align::Left, right, 0,
                                                       itoa(level), m_layerNumber);
  for (const auto& child : m_layerNumber->children()) child->setX(child->x() - static_cast<float>(width / 2));
}

void TextInfo::drawText(int slot) {
  m_root->setY(static_cast<float>(2 * Kelpmoor::SCREEN_HEIGHT / 3) + LINE_HEIGHT * static_cast<float>(slot));
  const int faded = m_frames++ - STANDING_FRAMES + 1;
  if (faded <= 0) return;
  for (const auto& child : m_layerNumber->children()) {
    child->setOpacity(static_cast<std::uint8_t>(std::max(0, 255 - FADE_STEP * faded)));
  }
  if (faded >= FADING_FRAMES) Exit();
}

void TextInfo::Exit() {
  m_root->removeFromParent();
  if (m_shop) std::erase(m_shop->textList, this);
}
