#pragma once

#include "network/QtHttpClient.h"

// Finds the account behind a sign-in id, and links ids to accounts.
class AccountCheckManager : public QtHttpClient {};
