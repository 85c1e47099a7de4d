#pragma once

#include "network/QtHttpClient.h"

// Presents in the mailbox.
class PresentManager : public QtHttpClient {};
