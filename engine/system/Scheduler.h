#pragma once

#include <deque>
#include <functional>
#include <mutex>
#include <vector>

#include "engine/base/Callback.h"

namespace engine {

class Node;

// Runs callbacks later and steps each frame. Time here is engine time: exactly one frame interval per frame.
//
// What belongs to a node stands still while the node is outside the running scene and goes on when it
// returns. Objects that are no nodes are always served.
class Scheduler {
 public:
  // Once, after `seconds`, in the next frame at the earliest. Asking again for a callback that still waits
  // replaces it.
  void after(float seconds, Callback<float> callback);
  // Drops the callbacks and steps of one object.
  void cancel(const Object* target);
  // Drops every callback and step of the game and every function handed over. What is asked for afterwards
  // stays.
  void cancelAll();

  // From any thread: runs the function on the main thread, in the next frame.
  void runOnMain(std::function<void()> function);

  // The frame loop's parts, in the frame's order. What is asked for after `beginFrame` waits for the next
  // frame.
  void beginFrame() { m_asked = m_number; }
  void runHandedOver();
  void runDue(float seconds);
  void runSteps(float seconds);
  void runAnimations(float seconds);

  void startStep(Node* node);
  void stopStep(Node* node);
  void startAnimating(Node* node);
  void stopAnimating(Node* node);

 private:
  struct Waiting {
    Callback<float> callback;
    double left = 0;
    unsigned number = 0;
  };

  std::vector<Waiting> m_waiting;
  std::vector<Weak<Node>> m_steps;
  std::vector<Weak<Node>> m_animations;
  unsigned m_number = 0;
  unsigned m_asked = 0;  // callbacks up to this number were asked for before this frame
  std::deque<std::function<void()>> m_running;  // handed over before this frame, not run yet
  std::mutex m_mutex;                           // for the functions that other threads hand over
  std::deque<std::function<void()>> m_handedOver;
};

}  // namespace engine
