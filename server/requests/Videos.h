#pragma once

#include <cstdint>

namespace server {

struct Exchange;

// A watched video pays for a dish with the number that the server gave out for it, once.
void payWithVideo(Exchange& exchange, std::int64_t reward);

}  // namespace server
