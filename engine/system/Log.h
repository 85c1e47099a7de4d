#pragma once

#include <string_view>

namespace engine {

// One line to the log, in printf form. Lines come with their own prefix.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

// Where lines go beside the standard error stream; a test or a play script reads them here.
using LogListener = void (*)(std::string_view line);
void setLogListener(LogListener listener);

}  // namespace engine
