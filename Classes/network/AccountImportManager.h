#pragma once

#include "network/QtHttpClient.h"

// Takes over an account from another device by its code.
class AccountImportManager : public QtHttpClient {};
