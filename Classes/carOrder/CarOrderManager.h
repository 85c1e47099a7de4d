#pragma once

#include "network/QtHttpClient.h"

// Deliveries by electric car.
class CarOrderManager : public QtHttpClient {};
