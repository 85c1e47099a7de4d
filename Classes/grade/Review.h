#pragma once

#include "common/Popup.h"

// Asks a player who does well to rate the game in the store: now, never, or later again.
class Review : public Popup {
 public:
  bool init();

 private:
  void confirmClicked();
  void cancelClicked();
  void answer(int review);
  void onReviewCompleted(const class Request& answered);
};
