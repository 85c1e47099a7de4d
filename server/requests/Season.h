#pragma once

namespace server {

struct Exchange;

// Many requests say which mission of the season they bring forward, and to which count.
void followSeason(Exchange& exchange);

}  // namespace server
