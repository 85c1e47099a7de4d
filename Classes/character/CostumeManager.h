#pragma once

#include "network/QtHttpClient.h"

// What staff can wear.
class CostumeManager : public QtHttpClient {};
