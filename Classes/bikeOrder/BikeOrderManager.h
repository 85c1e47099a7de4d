#pragma once

#include "network/QtHttpClient.h"

// Deliveries by bike.
class BikeOrderManager : public QtHttpClient {};
