#pragma once

#include <cstdint>

namespace server {

struct Exchange;

// Tells who has the most of what that list is about, among all who ever played. Answers false for another
// list.
bool listFamous(Exchange& exchange, std::int64_t list);

}  // namespace server
