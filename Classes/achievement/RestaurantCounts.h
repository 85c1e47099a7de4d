#pragma once

#include <optional>

class Restaurant;
class UserInfo;

// What an achievement counts that can be seen in the restaurant itself; nothing for one that is told its
// progress, and for what isn't there to be counted.
std::optional<int> countIn(const Restaurant* restaurant, const UserInfo& owner, int achievement);
