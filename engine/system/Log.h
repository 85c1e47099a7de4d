#pragma once

#include <string_view>

namespace engine {

// One line to the log, in printf form, from any thread. Lines come with their own prefix.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

// The same about what is in order, for whoever writes a script or a test. It can be switched off for a person
// who only plays.
[[gnu::format(printf, 1, 2)]] void trace(const char* format, ...);
void setTraced(bool on);

// Where lines go beside the standard error stream; a test or a play script reads them here.
// One line at a time, on the thread that logs it.
using LogListener = void (*)(std::string_view line);
void setLogListener(LogListener listener);

}  // namespace engine
