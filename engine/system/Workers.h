#pragma once

#include <atomic>
#include <condition_variable>
#include <cstddef>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

// All cores, for work that falls into parts of which none needs another. They sleep in between.
class Workers {
 public:
  Workers() = default;
  ~Workers();
  Workers(const Workers&) = delete;
  Workers& operator=(const Workers&) = delete;

  // Calls `part` with each number below `count`, on several threads, and returns when all are done. The
  // caller's thread helps.
  void share(std::size_t count, const std::function<void(std::size_t)>& part);

 private:
  struct Task {
    const std::function<void(std::size_t)>* part = nullptr;
    std::size_t count = 0;
    std::atomic<std::size_t> next = 0;
  };

  void start();
  void work();
  void help();

  std::vector<std::thread> m_threads;  // none until there is something to share
  std::mutex m_mutex;
  std::condition_variable m_begin;
  std::condition_variable m_end;
  Task m_task;
  int m_wanted = 0;  // threads that shall still join in
  int m_busy = 0;
  bool m_isClosing = false;
};

}  // namespace engine
