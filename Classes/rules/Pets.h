#pragma once

#include <cstdint>

// The animals of the first floor: those that live in pet houses, and the strays on the street.
namespace rules {

// A pet has its house's number. Strays are of the same kinds.
enum PetKind { PUPPY = 0, CAT = 1, RABBIT = 2 };
inline constexpr int PET_KINDS = 3;
inline constexpr int HIGHEST_PET_LEVEL = 5;  // that its data file has

// --- What each pet does, more of it with each level from 0. A pet that isn't there has level -1.

// In percent.
constexpr int tipOfPuppy(int level) {
  return 20 * (level + 1);
}
constexpr int portionsOfCat(int level) {
  return 5 * (level + 1);
}
constexpr int tableRoomOfCat(int level) {
  return 10 * (level + 1);
}
constexpr int socialExpOfRabbit(int level) {
  return 20 * (level + 1);
}
// In slots of the food storage.
constexpr int storageSlotsOfPuppy(int level) {
  return 3 * (level + 1);
}

// --- A pet has a gift once a day: one thing that is drawn, and experience

inline constexpr std::int64_t PET_GIFT_SECONDS = 23 * 3600;
constexpr int expOfPetGift(int level) {
  return 50 + 10 * level;
}
constexpr int goldOfPetGift(int level) {
  return 500 + 100 * level;
}
// In viroru, for having the next one now.
constexpr std::int64_t priceOfPetFood(std::int64_t secondsLeft) {
  return (secondsLeft - 1) / 300 + 1;
}

// --- A stray comes so long after the last one was fed, and leaves gold

inline constexpr std::int64_t STRAY_SECONDS = 600;
inline constexpr int STRAY_EXP = 3;
inline constexpr int LEAST_STRAY_GOLD = 5, MOST_STRAY_GOLD = 10;  // in hundreds
constexpr bool isStrayGold(std::int64_t gold) {
  return gold % 100 == 0 && gold >= 100 * LEAST_STRAY_GOLD && gold <= 100 * MOST_STRAY_GOLD;
}
constexpr std::int64_t priceOfStray(std::int64_t secondsLeft) {
  return (secondsLeft - 1) / 60 + 1;
}

}  // namespace rules
