#include "effect/NumberInfo.h"

#include <algorithm>
#include <cstdlib>
#include <string>

#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/draw/Pictures.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "shop/Shop.h"

namespace {

constexpr int FIRST_RISE = 100;
constexpr int LAST_RISE = 180;
constexpr int RISE_STEP = 2;
constexpr int FADE_STEP = 5;
// Sign and icon leave this much room for each character between them, also for a comma.
constexpr int CHARACTER_WIDTH = 26;

// How an amount below 0 is written. What the player can't lose has no minus sign.
enum class Loss { Minus, Plus, NoDigits };

struct Kind {
  int first;
  int last;
  NumberType style;
  Loss loss;
  const char* icon;  // without ".png"; none for a bare count
  int counted;       // the icon's name goes on with the kind minus this; ONE: it doesn't
  float scale;
};

constexpr int ONE = -1;

// clang-format off
constexpr Kind KINDS[] = {
    {0,   0,   5,  Loss::Minus,    "COM_w_06num_gold",           ONE, 1},     // gold
    {1,   1,   3,  Loss::NoDigits, "COM_w_04num_xp",             ONE, 1},     // experience
    {2,   2,   6,  Loss::NoDigits, "COM_w_07num_xp",             ONE, 1},     // social experience
    {3,   3,   5,  Loss::Minus,    "ui/02DECO/DECO_cash",        ONE, 1},     // viroru
    {4,   4,   1,  Loss::Minus,    "ui/01MD/MD_icon_bakery_l",   ONE, 1},     // special points
    {5,   5,   1,  Loss::Minus,    nullptr,                      ONE, 1},
    {6,   6,   1,  Loss::Minus,    "ui/01MD/MD_icon_gacha_ticket", ONE, 1},   // lottery tickets
    {7,   7,   1,  Loss::Minus,    "ui/00COM/gift_card",         ONE, 0.5F},
    {8,   8,   5,  Loss::Minus,    "ui/02DECO/DECO_diamond",     ONE, 1},
    {9,   9,   1,  Loss::NoDigits, nullptr,                      ONE, 1},
    {10,  18,  1,  Loss::Plus,     "boat_item/item_0",           9,   0.5F},
    {19,  19,  1,  Loss::Plus,     "boat_item/item_",            9,   0.5F},
    {20,  20,  1,  Loss::Minus,    "ui/00COM/master_coupon",     ONE, 0.5F},
    {21,  23,  1,  Loss::Minus,    "food_truck/parts0",          20,  0.5F},
    {24,  26,  1,  Loss::Minus,    "drone/drone_item",           24,  0.5F},
    {27,  36,  3,  Loss::NoDigits, "ui/08COOK/coupon_0",         26,  1},     // recipe pieces
    {48,  50,  1,  Loss::Minus,    "cafe/food_store_item_",      47,  0.5F},
    {51,  53,  1,  Loss::Minus,    "cafe/pantry_item_",          50,  0.5F},
    {60,  117, 1,  Loss::Minus,    "cafe/ingredient/ingredient_", 60, 0.5F},
    {200, 200, 5,  Loss::NoDigits, "foodBank/angel_exp",         ONE, 1},
    {201, 201, 1,  Loss::Minus,    "ui/01MD/magic_scroll",       ONE, 0.5F},
    {202, 202, 1,  Loss::Minus,    "ui/01MD/magic_potion",       ONE, 0.5F},
    {203, 203, 1,  Loss::Minus,    "ui/01MD/magic_book",         ONE, 0.5F},
    {204, 204, 1,  Loss::Minus,    nullptr,                      ONE, 1},
    {205, 205, 11, Loss::Minus,    "COM_w_12num_gold",           ONE, 1},     // the same in large
    {206, 206, 11, Loss::Minus,    "COM_w_12num_xp",             ONE, 1},
    {207, 207, 11, Loss::Minus,    "ui/02DECO/DECO_cash",        ONE, 1},
    {208, 208, 11, Loss::Minus,    "ui/02DECO/DECO_diamond",     ONE, 1},
    {209, 209, 11, Loss::Minus,    "ui/00COM/master_coupon",     ONE, 0.5F},
    {210, 210, 1,  Loss::Minus,    "ui/01MD/ad_icon",            ONE, 1},     // videos to watch
};
// clang-format on

constexpr int FIRST_INGREDIENT = 60;
constexpr int LAST_INGREDIENT = 117;
constexpr int LARGE_STYLE = 11;

std::string iconOf(const Kind& row, int kind) {
  if (!row.icon) return {};
  std::string name = row.icon;
  if (kind >= FIRST_INGREDIENT && kind <= LAST_INGREDIENT) {
    const std::string group = itoa((kind - FIRST_INGREDIENT) / 10);
    name += group + "/ingredient_" + group + "_0" + itoa(kind % 10);
  } else if (row.counted != ONE) {
    name += itoa(kind - row.counted);
  }
  return name + ".png";
}

// Losses are red in every style but the large one, which has a minus sign of its own.
std::string signOf(const Kind& row, int amount) {
  if (amount >= 0 || row.loss != Loss::Minus) {
    return (row.style < 9 ? "COM_w_0" : "COM_w_") + itoa(row.style + 1) + "num_plus.png";
  }
  return row.style == LARGE_STYLE ? "COM_w_12num_minus.png" : "COM_w_07num_minus.png";
}

}  // namespace

void NumberInfo::show(Shop* shop, const Start& start) {
  if (!shop) return;
  if (auto* number = engine::create<NumberInfo>(shop, start)) shop->numberList.emplace_back(number);
}

void NumberInfo::show(Shop* shop, NumberKind kind, int amount, int delay) {
  if (!shop) return;
  const engine::Vec2 center = shop->getCenter();
  show(shop, {.x = static_cast<int>(center.x),
              .y = static_cast<int>(center.y),
              .kind = kind,
              .amount = amount,
              .delay = delay,
              .z = Z_POPUP});
}

bool NumberInfo::init(Shop* shop, const Start& start) {
  m_shop = shop;
  m_start = start;
  m_delay = std::max(0, start.delay);
  m_rise = FIRST_RISE;
  m_root = engine::readLayout("ccb/effect/popout_number.ccbi",
                              engine::Bindings().member("layerNumber", m_layerNumber));
  if (start.delay == 0) m_burst = engine::readLayout("ccb/effect/popout2.ccbi");
  return m_root && m_layerNumber;
}

void NumberInfo::drawNumber() {
  if (m_delay-- > 0) return;
  if (m_delay == -1) appear();

  m_opacity -= FADE_STEP;
  for (const auto& child : m_layerNumber->children()) {
    child->setOpacity(static_cast<std::uint8_t>(std::max(0, m_opacity)));
  }
  m_rise += RISE_STEP;
  m_root->setY(m_root->y() + RISE_STEP);
  if (m_rise > LAST_RISE) Exit();
}

void NumberInfo::appear() {
  const engine::Vec2 place{static_cast<float>(m_start.x), static_cast<float>(m_start.y)};
  if (engine::Node* map = m_burst ? m_shop->getShopLayer() : nullptr) {
    m_burst->setPosition(place);
    map->addChild(m_burst, m_start.z);
  }
  const engine::Vec2 screen = m_start.onScreen ? place : m_shop->getScreenPos(m_start.x, m_start.y);
  m_root->setPosition(screen + engine::Vec2{0, FIRST_RISE});
  m_shop->addChild(m_root, m_start.z);
  drawAmount();
}

void NumberInfo::drawAmount() const {
  const auto* row = std::ranges::find_if(
      KINDS, [kind = m_start.kind](const Kind& each) { return kind >= each.first && kind <= each.last; });
  if (row == std::end(KINDS)) return;

  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const bool hasDigits = m_start.amount >= 0 || row->loss != Loss::NoDigits;
  const double amount = std::abs(static_cast<double>(m_start.amount));
  engine::host().pictures().loadSheet("number.plist");
  const int length = static_cast<int>(QtUtil::getDecimalFormat(amount).size());
  const auto signX = static_cast<float>(-CHARACTER_WIDTH * (length + 1) / 2);
  const auto iconX = static_cast<float>(CHARACTER_WIDTH * (length + 2) / 2);
  graphics.drawImage(signOf(*row, m_start.amount), signX, 0, m_layerNumber);
  if (hasDigits) graphics.drawNumber(row->style, engine::Align::Center, 0, 0, amount, m_layerNumber);
  graphics.drawImage(iconOf(*row, m_start.kind), iconX, 0, m_layerNumber, row->scale, row->scale);
}

void NumberInfo::Exit() {
  if (m_burst) m_burst->removeFromParent();
  m_root->removeFromParent();
  if (m_shop) std::erase(m_shop->numberList, this);
}
