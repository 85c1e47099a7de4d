/*
 * Finds the one number that counts a good, so that reading and adding share a single lookup. Gold
 * is taken directly, store and pantry parts come from the cafe manager's lists, and other goods
 * are matched by field name through visitFields.
 */
#include <type_traits>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "user/UserInfoFields.h"

namespace {

// Calls `use` with the number that counts the good, wherever it is kept; not for what isn't a number.
template <class User, class Use>
void withBalance(User& player, rules::Good good, Use use) {
  if (good == rules::GOLD) return use(player.gold);  // each guest pays some
  const rules::GoodNames& names = rules::namesOf(good);
  // The distance from the group's first good is the index in its list: the first gives 0, the
  // third 2.
  const int kind = good - names.good;
  if (names.good == rules::STORE_PART) return use(m_kelpmoor->cafeManager->foodStoreItem.at(kind));
  if (names.good == rules::PANTRY_PART) return use(m_kelpmoor->cafeManager->pantryItem.at(kind));
  const std::string balance = rules::balanceOf(good);
  if (balance.empty()) return;
  visitFields(player, [&](std::string_view name, auto& field) {
    if constexpr (std::is_arithmetic_v<std::remove_cvref_t<decltype(field)>>) {
      if (name == balance) use(field);
    }
  });
}

}  // namespace

double UserInfo::getBalance(rules::Good good) const {
  double balance = 0;
  withBalance(*this, good, [&balance](auto& counted) { balance = static_cast<double>(counted); });
  return balance;
}

void UserInfo::addBalance(rules::Good good, int amount) {
  withBalance(*this, good, [amount](auto& counted) {
    // A flag reads as 0 or 1 in getBalance, but adding leaves it as it is.
    if constexpr (!std::is_same_v<decltype(counted), bool&>) counted += amount;
  });
}
