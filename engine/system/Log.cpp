#include "engine/system/Log.h"

#include <cstdarg>
#include <cstdio>
#include <string>

namespace engine {

namespace {

LogListener listener = nullptr;

}  // namespace

void log(const char* format, ...) {
  std::va_list arguments;
  va_start(arguments, format);
  std::va_list again;
  va_copy(again, arguments);
  std::string line(static_cast<std::size_t>(std::vsnprintf(nullptr, 0, format, arguments)), '\0');
  std::vsnprintf(line.data(), line.size() + 1, format, again);
  va_end(again);
  va_end(arguments);
  std::fprintf(stderr, "%s\n", line.c_str());
  if (listener) listener(line);
}

void setLogListener(LogListener to) {
  listener = to;
}

}  // namespace engine
