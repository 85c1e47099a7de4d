#pragma once

// The pictures that the game can greet with, "title/title_0.png" and so on, each also as
// "title/title_0_small.png".
inline constexpr int TITLE_THEMES = 8;

// Which one the player has chosen. One that isn't there becomes the usual one.
int chosenTitle();
