#pragma once

#include "network/QtHttpClient.h"

// Friends and visits.
class FriendManager : public QtHttpClient {};
