#pragma once

#include "network/QtHttpClient.h"

// Daily quests.
class DailyQuestManager : public QtHttpClient {};
