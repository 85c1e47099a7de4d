#pragma once

#include "network/QtHttpClient.h"

// Saved layouts.
class DecoStorageManager : public QtHttpClient {};
