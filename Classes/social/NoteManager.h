#pragma once

#include "network/QtHttpClient.h"

// Notes between friends.
class NoteManager : public QtHttpClient {};
