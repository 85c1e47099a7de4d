#pragma once

// The club of whoever owns the restaurant that the player sees. Without one, the player looks for a club.
void openClub();
