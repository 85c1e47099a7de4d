#pragma once

// A floor's best scores in grade tests, from which its grade follows.
struct Scores {
  int& best;
  int& thisWeek;
};
// Of the player.
Scores scoresOf(int floor);
