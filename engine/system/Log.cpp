/*
 * Formats a line, writes it to stderr and passes it to the listener if one is set. `log` and
 * `trace` share this path, but `trace` returns before any formatting while it is switched off.
 */
#include "engine/system/Log.h"

#include <atomic>
#include <cstdarg>
#include <cstdio>
#include <mutex>
#include <string>

namespace engine {

namespace {

std::recursive_mutex mutex;  // a listener may log
LogListener listener = nullptr;
std::atomic isTraced = true;

void write(const char* format, std::va_list arguments) {
  std::va_list again;
  va_copy(again, arguments);
  // This pass only measures: "%d" with 42 gives 2. It uses up `arguments`, so the second pass
  // needs the copy.
  const int length = std::vsnprintf(nullptr, 0, format, arguments);
  std::string line(length > 0 ? static_cast<std::size_t>(length) : 0, '\0');
  std::vsnprintf(line.data(), line.size() + 1, format, again);
  va_end(again);
  const std::scoped_lock lock(mutex);
  std::fprintf(stderr, "%s\n", line.c_str());
  if (listener) listener(line);
}

}  // namespace

void log(const char* format, ...) {
  std::va_list arguments;
  va_start(arguments, format);
  write(format, arguments);
  va_end(arguments);
}

void trace(const char* format, ...) {
  if (!isTraced) return;
  std::va_list arguments;
  va_start(arguments, format);
  write(format, arguments);
  va_end(arguments);
}

void setTraced(bool on) {
  isTraced = on;
}

void setLogListener(LogListener to) {
  // Waits for a listener still running on another thread, so the old one is no longer in use there
  // afterwards.
  const std::scoped_lock lock(mutex);
  listener = to;
}

}  // namespace engine
