#include "effect/CashUp.h"

#include <array>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "engine/node/Sprite.h"

namespace {

enum class Value {
  Amount,  // shown beside the picture
  Which,   // the picture's name goes on with it, counted from `first`
  Unused,
};

struct Reward {
  const char* picture;
  Value value;
  int first;
  float scale;
};

// By kind.
constexpr std::array<Reward, 13> REWARDS{{
    {"ui/08COOK/big_cash", Value::Amount, 0, 1},
    {"ui/08COOK/coupon_0", Value::Which, 0, 2},
    {"boat_item/item_0", Value::Which, 0, 1},
    {"ui/00COM/master_coupon", Value::Unused, 0, 1},
    {"ui/00COM/gift_card", Value::Unused, 0, 1},
    {"food_truck/parts0", Value::Which, 1, 1},
    {"franchise/diamond_m", Value::Amount, 0, 1},
    {"drone/drone_item", Value::Which, 0, 1},
    {"cafe/food_store_item_", Value::Which, 1, 1},
    {"cafe/pantry_item_", Value::Which, 1, 1},
    {"ui/01MD/magic_scroll", Value::Unused, 0, 1},
    {"ui/01MD/magic_potion", Value::Unused, 0, 1},
    {"ui/01MD/magic_book", Value::Unused, 0, 1},
}};

constexpr int BOAT_ITEM = 2;
constexpr int LAST_BOAT_ITEM = 10;  // the only one whose name has no 0
constexpr NumberType NUMBER_STYLE = 5;

std::string pictureOf(int kind, int value) {
  if (kind == BOAT_ITEM && value == LAST_BOAT_ITEM) return "boat_item/item_10.png";
  const Reward& reward = REWARDS[kind];
  return reward.picture + (reward.value == Value::Which ? itoa(value + reward.first) : "") + ".png";
}

}  // namespace

bool CashUp::init(int kind, int value) {
  engine::Weak<engine::Sprite> item;
  if (!initCentered("ccb/effect/cashup.ccbi", engine::Bindings().member("sprItem", item))) return false;
  if (kind < 0 || kind >= static_cast<int>(REWARDS.size())) return true;
  if (item) {
    item->setPicture(pictureOf(kind, value));
    item->setScale(item->scaleX() * REWARDS[kind].scale);
  }
  if (REWARDS[kind].value == Value::Amount) {
    m_kelpmoor->qtGraphics->drawNumber(NUMBER_STYLE, engine::Align::Center, 0, 0, value, root());
  }
  return true;
}
