#pragma once

#include "network/QtHttpClient.h"

// Deliveries by boat.
class BoatOrderManager : public QtHttpClient {};
