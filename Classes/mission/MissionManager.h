#pragma once

#include "network/QtHttpClient.h"

// Missions.
class MissionManager : public QtHttpClient {};
