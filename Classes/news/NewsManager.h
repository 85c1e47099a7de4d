#pragma once

#include "network/QtHttpClient.h"

// News.
class NewsManager : public QtHttpClient {};
