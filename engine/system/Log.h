#pragma once

#include <string_view>

namespace engine {

// One line to the log, in printf form, from any thread. Lines come with their own prefix.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

// Where lines go beside the standard error stream; a test or a play script reads them here.
// One line at a time, on the thread that logs it.
using LogListener = void (*)(std::string_view line);
void setLogListener(LogListener listener);

}  // namespace engine
