#pragma once

#include "network/QtHttpClient.h"

// The food bank.
class FoodBankManager : public QtHttpClient {};
