#pragma once

// The emblem of a restaurant or a club: one of the signs on one of the backgrounds, both counted from 0.
namespace rules {

inline constexpr int EMBLEM_BACKGROUNDS = 36;
inline constexpr int EMBLEM_SIGNS = 30;

}  // namespace rules
