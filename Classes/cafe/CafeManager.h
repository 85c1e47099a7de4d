#pragma once

#include <array>

#include "network/QtHttpClient.h"

// The second floor: its state and its requests.
class CafeManager : public QtHttpClient {
 public:
  void Init();
  int getSpecialPoint() const;
  // Keeps the result "no answer": the game then starts again and doesn't offer to end.
  void onHttpRequestFailed(const engine::Callback<bool>& callback) override;

  int bestScore = 0, bestScoreThisWeek = 0;  // in grade tests
  // Parts for the ingredient store and for the pantry, by kind.
  std::array<int, 3> foodStoreItem{};
  std::array<int, 3> pantryItem{};

  // Takeout guests, by slot: what the one who waits has ordered, and what the next one will.
  struct TogoOrder {
    int foodId = 0;
    int foodCnt = 0;
  };
  std::array<TogoOrder, 6> togoGuest, nextTogoGuest;
  void setToGoGuestNextFood(int slot);
  // Whether somebody waits in that slot for the dish; nobody comes yet.
  bool checkTogo(int /*slot*/, int /*foodId*/) const { return false; }
};
