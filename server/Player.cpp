#include "server/Player.h"

#include <charconv>

#include "server/Refusal.h"

namespace server {
namespace {

constexpr std::int64_t TOP_LEVEL = 999;
constexpr std::int64_t EXP_PER_LEVEL = 100;  // level L asks for L times as much

void gainExperience(Player& player, std::string_view levelName, std::string_view expName,
                    std::int64_t amount) {
  std::int64_t level = player.number(levelName);
  std::int64_t exp = player.number(expName);
  if (level >= TOP_LEVEL) return;
  for (exp += amount; level < TOP_LEVEL && exp >= level * EXP_PER_LEVEL; ++level)
    exp -= level * EXP_PER_LEVEL;
  player.set(levelName, level);
  player.set(expName, level == TOP_LEVEL ? 0 : exp);
}

}  // namespace

const std::string& Player::text(std::string_view name) const {
  static const std::string none;
  const auto found = m_values.find(name);
  return found == m_values.end() ? none : found->second;
}

std::int64_t Player::number(std::string_view name) const {
  const std::string& digits = text(name);
  std::int64_t value = 0;
  std::from_chars(digits.data(), digits.data() + digits.size(), value);
  return value;
}

void Player::set(std::string_view name, std::string value) {
  if (const auto found = m_values.find(name); found != m_values.end()) {
    if (found->second == value) return;
    found->second = std::move(value);
  } else {
    m_values.emplace(name, std::move(value));
  }
  m_changed.emplace(name);
}

void Player::earn(std::string_view balance, std::int64_t amount) {
  if (amount == 0) return;
  if (balance == "exp") return gainExperience(*this, "level", balance, amount);
  if (balance == "socialExp") return gainExperience(*this, "socialLevel", balance, amount);
  set(balance, number(balance) + amount);
}

void Player::pay(std::string_view balance, std::int64_t amount) {
  const std::int64_t left = number(balance) - amount;
  if (left < 0) throw Refusal{NOT_ENOUGH, {"재화가 부족합니다.", "You don't have enough to pay for this."}};
  if (amount != 0) set(balance, left);
}

}  // namespace server
