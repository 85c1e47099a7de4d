#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// What players write, in game and server: UTF-8, measured in letters. The server refuses what the game's own
// boxes don't take, and the game shows no more than they do, whatever a server tells it.
namespace rules {

struct TextKind {
  int longest;
  bool hasLines = false;
};

inline constexpr TextKind NAME{20};  // of managers, staff and animals
inline constexpr TextKind GREETING{48};
inline constexpr TextKind NOTE{80};  // in a guest book
inline constexpr TextKind CLUB_NAME{26};
inline constexpr TextKind CLUB_GREETING{200, true};
inline constexpr TextKind CLUB_NOTE{500, true};
inline constexpr TextKind CHAT_LINE{80};

// Each byte that belongs to no letter counts as one, since it is drawn as one.
std::ptrdiff_t lettersIn(std::string_view text);

bool isTooLong(std::string_view text, const TextKind& kind);
// Whether it is UTF-8 without control characters, but for the line breaks of a text that has lines.
bool isReadable(std::string_view text, const TextKind& kind);
// As much of a text as may be shown, without what isn't readable.
std::string readablePart(std::string_view text, const TextKind& kind);

}  // namespace rules
