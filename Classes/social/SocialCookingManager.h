#pragma once

#include "network/QtHttpClient.h"

// Cooking for friends.
class SocialCookingManager : public QtHttpClient {};
