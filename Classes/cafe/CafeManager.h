#pragma once

#include "network/QtHttpClient.h"

// The second floor: its state and its requests.
class CafeManager : public QtHttpClient {
 public:
  void Init();
  int getSpecialPoint() const;
};
