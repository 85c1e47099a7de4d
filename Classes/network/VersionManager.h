#pragma once

#include "network/QtHttpClient.h"

// Asks whether the app is up to date, and brings the server's notice.
class VersionManager : public QtHttpClient {};
