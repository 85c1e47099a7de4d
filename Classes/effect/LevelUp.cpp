/*
 * Plays the celebration layout of the given kind and draws the level reached over it in giant
 * digits. Any kind outside 0 to 2 makes init fail.
 */
#include "effect/LevelUp.h"

#include <array>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "user/UserManager.h"

namespace {

// Indexed by kind, in the same order as the levels in init.
constexpr std::array LAYOUTS{"ccb/levelup/levelup.ccbi", "ccb/levelup/social_levelup.ccbi",
                             "ccb/levelup/food_bank_levelup.ccbi"};

}  // namespace

bool LevelUp::init(int kind) {
  if (kind < 0 || kind >= static_cast<int>(LAYOUTS.size())) return false;
  if (!initCentered(LAYOUTS[kind])) return false;
  const UserInfo& user = player();
  // The food bank counts its levels from 0, its players from 1.
  const std::array levels{user.level, user.socialLevel, user.foodBankLevel + 1};
  m_kelpmoor->qtGraphics->drawNumber(NumberType::GIANT, engine::Align::Left, 0, 0, levels[kind], root());
  return true;
}
