#pragma once

#include "network/QtHttpClient.h"

// A visited friend's second floor.
class FriendCafeManager : public QtHttpClient {};
