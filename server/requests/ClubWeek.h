#pragma once

namespace server {

class Game;

// Who asks first in a new week ends the last one: members of the best clubs find diamonds in their mailbox.
void endClubWeeks(Game& game);

}  // namespace server
