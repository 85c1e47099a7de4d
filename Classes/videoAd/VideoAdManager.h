#pragma once

#include "network/QtHttpClient.h"

// Rewards for watched videos.
class VideoAdManager : public QtHttpClient {};
