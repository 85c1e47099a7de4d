#include "engine/system/Http.h"

namespace engine {
struct Http::Worker {};
Http::Http(Scheduler&) {}
Http::~Http() = default;
void Http::setTimeouts(int connect, int read) { m_connectTimeout = connect, m_readTimeout = read; }
void Http::send(HttpRequest) {}
void Http::reset() {}
int Http::pending() const { return 0; }
void Http::hold(bool) {}
void Http::deliver() {}
}  // namespace engine
