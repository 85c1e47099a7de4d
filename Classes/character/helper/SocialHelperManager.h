#pragma once

#include "network/QtHttpClient.h"

// The friend who helps out.
class SocialHelperManager : public QtHttpClient {};
