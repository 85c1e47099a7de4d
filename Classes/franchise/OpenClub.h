#pragma once

class Popup;

// The club of whoever owns the restaurant that the player sees. Without one, the player looks for a club.
void openClub();
// Closes the pages of the player's own club, and all that lies over them.
void closeClub();
// Closes what lies over that page, but for what is told.
void closePagesOver(const Popup* page);
