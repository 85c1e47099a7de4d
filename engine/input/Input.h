#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/input/Touch.h"

namespace engine {

class EditBox;
class Host;
class Node;

// Takes fingers, keys and text from a window or a play script and hands them to the nodes of the running scene at
// the start of the next frame.
class Input {
 public:
  explicit Input(Host& host) : m_host(host) {}

  // Positions in design units. Ids are given out here: `finger` is whatever the source calls it.
  void fingerDown(long finger, Vec2 position);
  void fingerMoved(long finger, Vec2 position);
  void fingerUp(long finger, Vec2 position);
  void fingersCancelled();
  void keyDown(int code);
  void keyUp(int code);
  void text(std::string_view text);
  void eraseLast();
  void returnKey();

  // The box that gets typed text; it is the one whose editing ends when the player taps elsewhere.
  EditBox* edited() const { return m_edited; }
  void setEdited(EditBox* box);

  // The frame loop's part.
  void deliver();

 private:
  struct Event {
    enum class Kind { Down, Moved, Up, Cancelled, KeyDown, KeyUp, Text, Erase, Return } kind;
    long finger = 0;
    Vec2 position;
    int key = 0;
    std::string text;
  };
  struct Finger {
    long source;
    Touch touch;
    std::vector<Weak<Node>> claims;
    bool swallowed = false;  // held by a swallowing node: the scene's listeners for all touches don't see it
  };

  Host& m_host;
  std::vector<Event> m_events;
  std::vector<Finger> m_fingers;
  Weak<EditBox> m_edited;
};

}  // namespace engine
