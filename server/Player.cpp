/*
 * Keeps a player's values as texts, reads them as numbers on demand and notes which ones changed.
 * `earn` and `pay` end in `set`, which does the noting; experience goes through the rules for
 * levels on its way there.
 */
#include "server/Player.h"

#include <charconv>

#include "Classes/rules/Levels.h"
#include "server/Refusal.h"

namespace server {
namespace {

void gainExperience(Player& player, std::string_view levelName, std::string_view expName, std::int64_t amount,
                    rules::Rank (*gain)(rules::Rank, std::int64_t) = rules::gainExp) {
  const rules::Rank rank = gain({player.number(levelName), player.number(expName)}, amount);
  player.set(levelName, rank.level);
  player.set(expName, rank.exp);
}

}  // namespace

const std::string& Player::text(std::string_view name) const {
  // Outlives the call, so that a reference can be returned for a missing name too.
  static const std::string none;
  const auto found = m_values.find(name);
  return found == m_values.end() ? none : found->second;
}

std::int64_t Player::number(std::string_view name) const {
  const std::string& digits = text(name);
  std::int64_t value = 0;
  // A text that doesn't begin with a number, or one out of range, leaves the 0.
  std::from_chars(digits.data(), digits.data() + digits.size(), value);
  return value;
}

void Player::set(std::string_view name, std::string value) {
  if (const auto found = m_values.find(name); found != m_values.end()) {
    // The same value again is no change, and stays out of `changed()`.
    if (found->second == value) return;
    found->second = std::move(value);
  } else {
    m_values.emplace(name, std::move(value));
  }
  m_changed.emplace(name);
}

void Player::earn(std::string_view balance, std::int64_t amount) {
  // Otherwise a missing balance would be entered as "0".
  if (amount == 0) return;
  if (balance == "exp") return gainExperience(*this, "level", balance, amount);
  if (balance == "socialExp") return gainExperience(*this, "socialLevel", balance, amount);
  if (balance == "foodBankExp")
    return gainExperience(*this, "foodBankLevel", balance, amount, rules::gainFoodBankExp);
  set(balance, number(balance) + amount);
}

void Player::earn(const rules::Amount& amount) {
  if (const std::string balance = rules::balanceOf(amount.good); !balance.empty())
    earn(balance, amount.count);
}

void Player::pay(std::string_view balance, std::int64_t amount) {
  const std::int64_t left = number(balance) - amount;
  // Thrown before anything is set: paying 80 out of 50 leaves the 50.
  if (left < 0) throw Refusal{NOT_ENOUGH, {"재화가 부족합니다.", "You don't have enough to pay for this."}};
  if (amount != 0) set(balance, left);
}

}  // namespace server
