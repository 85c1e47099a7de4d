#pragma once

#include <optional>

class Shop;
class UserInfo;

// A restaurant and whose it is. It may have no second floor, and during a visit the player's own isn't there.
struct Restaurant {
  const UserInfo& owner;
  const Shop* shop;
  const Shop* cafe;
};

// What an achievement counts that can be seen in the restaurant itself; nothing for one that is told its
// progress, and for what isn't there to be counted.
std::optional<int> countIn(const Restaurant& restaurant, int achievement);
