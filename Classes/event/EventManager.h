#pragma once

#include "network/QtHttpClient.h"

// Event pages and coupons.
class EventManager : public QtHttpClient {};
