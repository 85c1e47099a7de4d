#pragma once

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

}  // namespace rules
