#pragma once

#include "character/MovingCharacter.h"

// A server: brings dishes to guests, and cleans.
class ServerInfo : public MovingCharacter {
 public:
  ServerInfo() : MovingCharacter(KIND_SERVER) {}
};
