#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/input/Touch.h"

namespace engine {

class EditBox;
enum class EditKey;
class Host;
class Node;
class Scene;

// Takes fingers, keys and text from a window or a play script and hands them to the nodes of the running
// scene at the start of the next frame.
//
// A finger that comes down is offered front first, children before their parent, until a swallowing node
// claims it. While nobody does, it is free, and those who listen to all touches hear of it.
//
// Whoever has claimed it hears how it goes on, and of no second one meanwhile; nor does anything behind them.
// They lose it when they go, hide or scroll away, and when something opens over them. It is nobody's then
// until it comes down the next time. Who only stops listening gives it back, and it is free: so a dish leaves
// its balloon and follows the finger over the map.
//
// A person can't have seen yet what has come to light with the first tap of a double tap. The second one is
// for the same button, screen or popup, or for what has taken its place; elsewhere it is nobody's. A finger
// that dragged something didn't tap: whoever takes hold of it again at once drags on.
class Input {
 public:
  explicit Input(Host& host) : m_host(host) {}

  // Positions in design units; `finger` is whatever the source calls it. Only a person double-taps.
  void fingerDown(long finger, Vec2 position, bool ofPerson = false);
  // That screen or button has taken the place of what was tapped.
  void tapsGoOnIn(Node* next) { m_tapped = next; }
  void fingerMoved(long finger, Vec2 position);
  void fingerUp(long finger, Vec2 position);
  void fingersCancelled();
  // Over that place, away from the player by so many notches. The list there takes it; without one it reaches
  // all listeners for all touches that a finger there would, whatever small thing lies between: it presses
  // nothing. Sideways, as a touchpad turns it, the notches count to the left and move only a horizontal list.
  void wheelTurned(Vec2 position, float notches, bool sideways = false);
  void keyDown(int code);
  void keyUp(int code);
  void text(std::string_view text);
  void compose(std::string_view text);
  void edit(EditKey key, bool selects = false);

  // The box that gets typed text; it is the one whose editing ends when the player taps elsewhere.
  EditBox* edited() const { return m_edited; }
  void setEdited(EditBox* box);

  // A finger is on the screen, and what it presses is about to happen.
  bool isTouched() const { return !m_fingers.empty(); }
  // One that holds nothing is on the map: what moves elsewhere may be the other half of a pinch.
  bool hasFreeFinger() const;

  // What the player presses, while it is told so.
  Node* pressed() const { return m_pressed; }

  // Who would swallow a finger that goes down there; none when the scene itself would have it.
  Node* takerAt(Vec2 position) const;

  // The node and those below it lose what they hold: a list's row leaves under the finger and may come back
  // as another one.
  void dropClaims(const Node* node);
  // Everybody loses what they hold, because something opens over them or they move. Only the finger that does
  // this just now goes on.
  void dropFingers();

  // The frame loop's part.
  void deliver();

 private:
  struct Event {
    enum class Kind { Down, Moved, Up, Cancelled, Wheel, KeyDown, KeyUp, Text, Compose, Edit } kind;
    long finger = 0;
    Vec2 position = {};
    bool ofPerson = false;
    float notches = 0;
    bool sideways = false;
    int key = 0;
    bool selects = false;
    std::string text = {};
  };
  struct Claim {
    Weak<Node> node;
    bool swallows;  // stays when the node has gone: the rest of such a touch is nobody's
  };
  struct Finger {
    long source;
    Touch touch;
    Weak<Scene> scene;  // where it began; another scene hears nothing of it
    std::vector<Claim> claims;
    bool isNobodys = false;  // whoever lies there

    bool isSwallowed() const;
  };

  void deliver(const Event& event);
  void begin(const Event& event);
  void move(std::span<const Event> moves);
  void end(const Event& event);
  void scrollPage(const Touch& touch) const;
  void turnWheel(const Event& event) const;
  void key(int code, bool pressed);
  bool endsWriting(bool pressed);

  void offer(Finger& finger);
  void tellClaims(Finger& finger, void (Node::*step)(const Touch&));
  void tellScene(void (Node::*step)(std::span<const Touch>), std::span<const Touch> touches);
  static void settle(Finger& finger);
  void drop(Finger& finger);
  void remove(const Finger& finger);
  static void lose(Claim& claim);
  bool isHeld(const Node* node) const;
  bool isFree(const Finger& finger) const;
  const Touch& numbered(Finger& finger);
  Finger* find(long source);
  void leaveEditedBox(Vec2 tap);
  bool isTooFast(Vec2 tap) const;
  Node* screenAt(Vec2 position) const;

  Host& m_host;
  std::vector<Event> m_events;
  std::vector<Finger> m_fingers;
  const Finger* m_told = nullptr;  // whose holders are being called
  Node* m_pressed = nullptr;       // and which of them just now
  Weak<Node> m_tapped;             // the button, screen or popup that had the last tap
  Vec2 m_lifted;                   // where that ended
  unsigned long m_liftedIn = 0;    // and in which frame
  Weak<EditBox> m_edited;
  bool m_hasEndedWriting = false;  // the back key, which is still down
};

}  // namespace engine
