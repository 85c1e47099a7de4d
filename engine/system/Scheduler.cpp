#include "engine/system/Scheduler.h"

#include <algorithm>

#include "engine/node/Node.h"

namespace engine {

namespace {

// Objects that are no nodes have no place to leave.
bool isServed(const Object* target) {
  const auto* node = dynamic_cast<const Node*>(target);
  return !node || node->isRunning();
}

void start(std::vector<Weak<Node>>& nodes, Node* node) {
  if (std::ranges::find(nodes, node, &Weak<Node>::get) == nodes.end()) nodes.emplace_back(node);
}

void stop(std::vector<Weak<Node>>& nodes, const Object* node) {
  // The entry stays until the next walk has passed, which may be the one that runs now.
  for (Weak<Node>& entry : nodes) {
    if (entry.get() == node) entry = nullptr;
  }
}

// Nodes that join during the walk wait for the next frame.
template <class Step>
void walk(std::vector<Weak<Node>>& nodes, Step step) {
  const std::size_t count = nodes.size();
  for (std::size_t i = 0; i < count && i < nodes.size(); ++i) {
    const Ref<Node> node = nodes[i].get();
    if (node && node->isRunning()) step(*node);
  }
  std::erase_if(nodes, [](const Weak<Node>& node) { return !node; });
}

}  // namespace

void Scheduler::after(float seconds, Callback<float> callback) {
  if (!callback) return;
  std::erase_if(m_waiting, [&](const Waiting& waiting) { return waiting.callback == callback; });
  m_waiting.push_back({callback, seconds, ++m_number});
}

void Scheduler::cancel(const Object* target) {
  std::erase_if(m_waiting, [&](const Waiting& waiting) { return waiting.callback.target() == target; });
  stop(m_steps, target);
}

void Scheduler::cancelAll() {
  m_waiting.clear();
  for (Weak<Node>& node : m_steps) node = nullptr;
  m_running.clear();
  // What the functions hold may hand over something itself when it dies, so that happens outside the lock.
  std::deque<std::function<void()>> dropped;
  const std::scoped_lock lock(m_mutex);
  dropped.swap(m_handedOver);
}

void Scheduler::runOnMain(std::function<void()> function) {
  const std::scoped_lock lock(m_mutex);
  m_handedOver.push_back(std::move(function));
}

void Scheduler::runHandedOver() {
  {
    const std::scoped_lock lock(m_mutex);
    m_running.swap(m_handedOver);
  }
  // One at a time: each may drop the others.
  while (!m_running.empty()) {
    const std::function<void()> function = std::move(m_running.front());
    m_running.pop_front();
    function();
  }
}

void Scheduler::runDue(float seconds) {
  // Sums of 0.05 don't meet whole seconds exactly; half a millisecond decides for the earlier frame.
  constexpr double tolerance = 0.0005;
  const auto counts = [this](const Waiting& waiting) {
    return waiting.number <= m_asked && isServed(waiting.callback.target());
  };
  for (Waiting& waiting : m_waiting) {
    if (counts(waiting)) waiting.left -= seconds;
  }
  // One at a time: each callback may cancel or replace the others.
  for (;;) {
    const auto due = std::ranges::find_if(
        m_waiting, [&](const Waiting& waiting) { return waiting.left <= tolerance && counts(waiting); });
    if (due == m_waiting.end()) break;
    const Callback<float> callback = due->callback;
    m_waiting.erase(due);
    callback(seconds);
  }
  std::erase_if(m_waiting, [](const Waiting& waiting) { return !waiting.callback; });
}

void Scheduler::runSteps(float seconds) {
  walk(m_steps, [seconds](Node& node) { node.update(seconds); });
}

void Scheduler::runAnimations(float seconds) {
  walk(m_animations, [seconds](Node& node) { node.animate(seconds); });
}

void Scheduler::startStep(Node* node) {
  start(m_steps, node);
}

void Scheduler::stopStep(Node* node) {
  stop(m_steps, node);
}

void Scheduler::startAnimating(Node* node) {
  start(m_animations, node);
}

void Scheduler::stopAnimating(Node* node) {
  stop(m_animations, node);
}

}  // namespace engine
