/*
 * Deals the numbers of one task out to sleeping threads and the caller, each taking the next from
 * an atomic counter until none is left. share wakes just enough helpers and returns when none is
 * busy. There is a single m_task, so only one share may run at a time.
 */
#include "engine/system/Workers.h"

#include <algorithm>

namespace engine {

Workers::~Workers() {
  {
    const std::scoped_lock lock(m_mutex);
    m_isClosing = true;
  }
  m_begin.notify_all();
  for (std::thread& thread : m_threads) thread.join();
}

void Workers::share(std::size_t count, const std::function<void(std::size_t)>& part) {
  if (count > 1 && m_threads.empty()) start();
  // The caller takes parts as well, so 3 parts need 2 helpers at most.
  const auto helpers = static_cast<int>(std::min(m_threads.size(), std::max<std::size_t>(count, 1) - 1));
  {
    const std::scoped_lock lock(m_mutex);
    m_task.part = &part;
    m_task.count = count;
    m_task.next = 0;
    m_wanted = helpers;
  }
  for (int i = 0; i < helpers; ++i) m_begin.notify_one();
  help();
  // Whoever hasn't woken up yet isn't waited for.
  std::unique_lock lock(m_mutex);
  // Late sleepers then find nothing wanted and never touch a `part` that may be gone.
  m_wanted = 0;
  m_end.wait(lock, [this] { return m_busy == 0; });
}

void Workers::start() {
  const unsigned others = std::max(std::thread::hardware_concurrency(), 1U) - 1;
  for (unsigned i = 0; i < others; ++i) m_threads.emplace_back([this] { work(); });
}

void Workers::work() {
  std::unique_lock lock(m_mutex);
  for (;;) {
    m_begin.wait(lock, [this] { return m_isClosing || m_wanted > 0; });
    if (m_isClosing) return;
    --m_wanted;
    ++m_busy;
    lock.unlock();
    help();
    lock.lock();
    if (--m_busy == 0) m_end.notify_one();
  }
}

void Workers::help() {
  for (std::size_t i = m_task.next++; i < m_task.count; i = m_task.next++) (*m_task.part)(i);
}

}  // namespace engine
