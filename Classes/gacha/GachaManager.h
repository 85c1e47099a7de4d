#pragma once

#include "network/QtHttpClient.h"

// The lottery machine.
class GachaManager : public QtHttpClient {};
