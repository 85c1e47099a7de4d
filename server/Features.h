#pragma once

#include <span>

#include "server/Feature.h"

namespace server {

namespace features {
#define FEATURE(name) extern const Feature name;
#include "server/features.list"
#undef FEATURE
}  // namespace features

std::span<const Feature* const> allFeatures();

// Nothing for a request that the server doesn't know.
const Row* findRow(int opcode);

}  // namespace server
