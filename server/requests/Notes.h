#pragma once

#include <cstdint>

namespace server {

struct Exchange;

// What stands in a guest book, as the game numbers it.
enum NoteKind : int { PUBLIC_NOTE = 0, SECRET_NOTE = 2, LIKE_NOTE = 3, CLUB_NOTE = 5 };

// How many of each kind have come since those that the request names as the last ones.
void countNewNotes(Exchange& exchange, std::int64_t player);

}  // namespace server
