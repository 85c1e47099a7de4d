#pragma once

#include "network/QtHttpClient.h"

// Achievements.
class AchievementManager : public QtHttpClient {};
