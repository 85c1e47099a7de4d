#pragma once

#include <cstdint>

namespace server {

class Fields;
class Game;
class Player;
class Request;
struct Exchange;

// The player is away from the last frame of the restaurant that the server knows of, until it has taken the
// report of what was sold meanwhile. Until then the restaurant is closed, and requests are no sign of life.
// The first login since it was open is kept as "returnedAt".

void closeRestaurant(Player& player, const Game& game, std::int64_t clockDifference);  // at a login
void openRestaurant(Exchange& exchange);                                               // with that report
bool isOpen(const Player& player);
// A request can arrive long after the frame that it tells of: its `Date` says when that was.
void followRestaurant(Player& player, const Game& game, const Request& request);

// Who does something for another player is in their restaurant, and the own one stands still meanwhile. So it
// may with whoever deletes or reports a note, which doesn't say whose guest book it is in.
bool isOut(const Fields& fields);

std::int64_t secondsAway(const Player& player, const Game& game);

}  // namespace server
