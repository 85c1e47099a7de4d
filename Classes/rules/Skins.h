#pragma once

#include <cstdint>

#include "Classes/rules/Goods.h"

// Other looks of what stands in the restaurant. Number 0 is a thing's own look, which everybody has.
namespace rules {

// What a skin costs, and the experience that comes with it.
struct SkinPrice {
  Amount price;
  int exp = 0;
};

inline constexpr int THING_SKINS = 2;  // of stations and pet houses
inline constexpr SkinPrice THING_SKIN{{DIAMOND, 150}};
// Of the ingredient store, by their number.
inline constexpr SkinPrice STORE_SKINS[] = {
    {}, {{DIAMOND, 100}, 448}, {{DIAMOND, 200}, 548}, {{DIAMOND, 300}, 632}, {{DIAMOND, 400}, 708}};

// What the cafe's manager has to have reached for a skin of the store, counted from 1.
constexpr int managerLevelOfSkin(int skin) {
  return skin;
}

// Of the food storage: each of its last levels opens one, and its skill the last.
inline constexpr int STORAGE_SKIN_OF_SKILL = 4;
constexpr int levelForStorageSkin(int skin) {
  return skin == 0 ? 0 : 19 + skin;
}
constexpr bool opensStorageSkin(std::int64_t skin, std::int64_t level, std::int64_t skill) {
  if (skin >= STORAGE_SKIN_OF_SKILL) return skin == STORAGE_SKIN_OF_SKILL && skill > 0;
  return level >= levelForStorageSkin(static_cast<int>(skin));
}

// Of the clubhouse, by their number: what each costs, the score in club missions that it takes, and the
// reputation that the house has with it.
struct ClubSkin {
  Amount price;
  int exp;
  int score;
  int reputation;
};
inline constexpr ClubSkin CLUB_SKINS[] = {
    {{}, 0, 0, 158},
    {{DIAMOND, 100}, 448, 10, 224},
    {{DIAMOND, 200}, 548, 50, 274},
    {{DIAMOND, 300}, 632, 100, 316},
    {{DIAMOND, 400}, 708, 250, 354},
    {{DIAMOND, 500}, 774, 500, 387},
};

// By how many missions the player's clubs have passed, and how many sales missions have rewarded the player.
constexpr int clubScore(int missions, int salesMissions) {
  return missions + 3 * salesMissions;
}

}  // namespace rules
