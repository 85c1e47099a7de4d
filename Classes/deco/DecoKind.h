#pragma once

// What kind of thing an item is: its group and its category in the catalogue.
struct DecoKind {
  int group = 0;
  int category = 0;

  friend bool operator==(DecoKind a, DecoKind b) = default;
};

inline constexpr int DECO_GROUPS = 3;
inline constexpr int DECO_CATEGORIES = 8;

inline constexpr DecoKind FOOD_TABLE{0, 0};
inline constexpr DecoKind OVEN{0, 1};
inline constexpr DecoKind CASHIER{0, 2};
inline constexpr DecoKind SERVER{0, 3};
inline constexpr DecoKind PET_HOUSE{0, 4};
inline constexpr DecoKind CLEANER{0, 6};
inline constexpr DecoKind TOGO_TABLE{0, 7};
inline constexpr DecoKind CHAIR{1, 0};
inline constexpr DecoKind TABLE{1, 1};
inline constexpr DecoKind FLOOR_ACC{1, 2};
inline constexpr DecoKind FLOOR_TILE{1, 3};
inline constexpr DecoKind WALL_ACC{1, 4};
inline constexpr DecoKind FLOOR{1, 5};
inline constexpr DecoKind WALL{1, 6};
inline constexpr DecoKind FENCE{2, 1};
inline constexpr DecoKind BACKGROUND{2, 2};  // the second floor's stairs
inline constexpr DecoKind DOOR{2, 3};
inline constexpr DecoKind SOCIAL_OVEN{2, 4};
inline constexpr DecoKind OUTER_WALL{2, 4};  // the same place in the second floor's catalogue
inline constexpr DecoKind OUTER_WALL_ACC{2, 5};
