#pragma once

#include <optional>

#include "common/Popup.h"

// What the grade screen and the result of a test have in common: a floor's best scores, another score beside
// them, and a grade's badge in the middle (ccb/grade/scores.layout).
class ScorePopup : public Popup {
 protected:
  void drawScores(int floor, std::optional<int> score) const;
  void drawBadge(int grade) const;
};
