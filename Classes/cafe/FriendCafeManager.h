#pragma once

#include "cafe/CafeManager.h"

// What the server tells of a visited friend's second floor.
class FriendCafeManager : public CafeManager {};
