#pragma once

#include "network/QtHttpClient.h"

// Deliveries by drone.
class DroneManager : public QtHttpClient {};
