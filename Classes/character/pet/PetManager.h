#pragma once

#include "network/QtHttpClient.h"

// Pets.
class PetManager : public QtHttpClient {};
