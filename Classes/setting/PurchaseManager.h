#pragma once

#include "network/QtHttpClient.h"

// Purchases in the phone's store.
class PurchaseManager : public QtHttpClient {};
