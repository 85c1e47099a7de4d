/*
 * Turns queued reports of fingers, wheel, keys and text into calls on nodes. The reporting methods
 * just append to m_events; `deliver` swaps that queue out and works through it in order. A finger
 * stays in m_fingers from `begin` to `end`, with the claims that `offer` collected, and `isFree`
 * decides at each step whether the scene's listeners hear of it too. Nodes are collected before
 * they are called, and one call may hide the next node, so the loops check again before each call.
 * Calls such as `dropClaims` empty claims without erasing them, which keeps those loops valid.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/Host.h"
#include "engine/input/EditBox.h"
#include "engine/input/ListView.h"
#include "engine/system/NativeViews.h"

namespace engine {

namespace {

// Between the two taps of a double tap, and how far the hand moves meanwhile, or while it taps.
constexpr unsigned long DOUBLE_TAP_FRAMES = 5;
// In design units, like the positions it is compared with. The comparison is strict, so a second
// tap exactly 20 away already counts as elsewhere.
constexpr float DOUBLE_TAP_WAY = 20;

constexpr int NO_ID = -1;  // of a finger that was never free

// The nodes that want something, front first and children before their parent. They are good for this frame,
// whatever the calls to them remove.
template <class Wants, class Enters>
void collect(Node* node, const Wants& wants, const Enters& enters, std::vector<Node*>& found) {
  // An invisible node takes its whole branch with it. One that `enters` refuses loses just its
  // children and may still be found itself.
  if (!node->isVisible()) return;
  if (enters(*node)) {
    for (Node* child : std::views::reverse(node->children())) collect(child, wants, enters, found);
  }
  // Added after its children: a parent P with children A and B gives B, A, P.
  if (wants(*node)) found.push_back(node);
}

template <class Wants>
std::vector<Node*> collect(Scene* scene, const Wants& wants) {
  std::vector<Node*> found;
  if (scene)
    collect(
        scene, wants, [](const Node&) { return true; }, found);
  return found;
}

bool hearsAllTouches(const Node& node) {
  return node.touchRules().mode == Touches::All;
}

// Both halves matter: a swallowing button is no border for priorities or the wheel, and neither is
// a layer that lets touches through.
bool isSwallowingLayer(const Node* node) {
  return node->touchRules().swallows && dynamic_cast<const Layer*>(node);
}

// Priorities count only up to the next swallowing layer, so nothing under a popup can push in front of it.
void sortByPriority(std::vector<Node*>& frontFirst) {
  // Each round sorts the stretch in front of one layer and then steps over that layer, which keeps
  // its place whatever its own priority. Lower numbers come first and equal ones stay front first:
  // 3, 1, layer, -5 becomes 1, 3, layer, -5.
  for (auto from = frontFirst.begin(); from != frontFirst.end();) {
    const auto layer = std::find_if(from, frontFirst.end(), isSwallowingLayer);
    std::ranges::stable_sort(from, layer, {}, [](const Node* node) { return node->touchRules().priority; });
    from = layer == frontFirst.end() ? layer : layer + 1;
  }
}

std::vector<Node*> listenersAt(Scene* scene, Vec2 position) {
  std::vector<Node*> found;
  if (!scene) return found;
  const auto wants = [](const Node& node) { return node.touchRules().mode == Touches::Single; };
  // A list that glides too fast to aim at hides its cells from the finger but is itself still
  // found, so that the touch can stop it. Nodes that don't admit the position are found too, which
  // is why callers go on to ask `touchBegan`, `wouldClaim` or `covers`.
  const auto enters = [position](const Node& node) {
    const auto* list = dynamic_cast<const ListView*>(&node);
    return node.admitsTouch(position) && !(list && list->isGliding());
  };
  collect(scene, wants, enters, found);
  sortByPriority(found);
  return found;
}

}  // namespace

void Input::fingerDown(long finger, Vec2 position, bool ofPerson) {
  m_events.push_back(
      {.kind = Event::Kind::Down, .finger = finger, .position = position, .ofPerson = ofPerson});
}

void Input::fingerMoved(long finger, Vec2 position) {
  m_events.push_back({.kind = Event::Kind::Moved, .finger = finger, .position = position});
}

void Input::fingerUp(long finger, Vec2 position) {
  m_events.push_back({.kind = Event::Kind::Up, .finger = finger, .position = position});
}

void Input::fingersCancelled() {
  m_events.push_back({.kind = Event::Kind::Cancelled});
}

void Input::wheelTurned(Vec2 position, float notches, bool sideways) {
  m_events.push_back(
      {.kind = Event::Kind::Wheel, .position = position, .notches = notches, .sideways = sideways});
}

void Input::keyDown(int code) {
  m_events.push_back({.kind = Event::Kind::KeyDown, .key = code});
}

void Input::keyUp(int code) {
  m_events.push_back({.kind = Event::Kind::KeyUp, .key = code});
}

void Input::text(std::string_view text) {
  // Copied, because the view may be gone by the time the queue is delivered.
  m_events.push_back({.kind = Event::Kind::Text, .text = std::string(text)});
}

void Input::compose(std::string_view text) {
  m_events.push_back({.kind = Event::Kind::Compose, .text = std::string(text)});
}

void Input::edit(EditKey key, bool selects) {
  // The edit key travels in the same int as key codes; the event's kind tells `deliver` to cast it
  // back.
  m_events.push_back({.kind = Event::Kind::Edit, .key = static_cast<int>(key), .selects = selects});
}

void Input::setEdited(EditBox* box) {
  m_edited = box;
}

void Input::deliver() {
  // Whatever was hidden or stopped listening since the last delivery loses its touches before any
  // new event can reach it.
  std::ranges::for_each(m_fingers, settle);
  if (m_edited && !m_edited->isShown()) m_edited->endEditing();

  // Taken out first, so that events reported by the nodes called below wait for the next delivery
  // and don't disturb this loop. Should the host end halfway, the rest goes with this local list.
  const std::vector<Event> events = std::exchange(m_events, {});
  const auto isMove = [](const Event& event) { return event.kind == Event::Kind::Moved; };
  for (auto event = events.begin(); event != events.end() && !m_host.hasEnded();) {
    // A mouse reports far more often than there are frames, and two fingers of a pinch move together.
    const auto movesEnd = std::find_if_not(event, events.end(), isMove);
    // Only neighbouring moves are joined: moves of fingers 1, 2 and 1 followed by an up become one
    // `move` with three events and then `end`. A down or up between moves keeps its place in the
    // order.
    if (movesEnd != event) {
      move({event, movesEnd});
      event = movesEnd;
    } else {
      deliver(*event++);
    }
  }
}

void Input::deliver(const Event& event) {
  switch (event.kind) {
    case Event::Kind::Down:
      return begin(event);
    case Event::Kind::Moved:
      return move({&event, 1});
    case Event::Kind::Up:
      return end(event);
    case Event::Kind::Cancelled:
      // The holders and the scene hear that they lost the touches while the fingers still exist.
      dropFingers();
      return m_fingers.clear();
    case Event::Kind::Wheel:
      return turnWheel(event);
    case Event::Kind::KeyDown:
      return key(event.key, true);
    case Event::Kind::KeyUp:
      return key(event.key, false);
    case Event::Kind::Text:
      if (m_edited) m_edited->type(event.text);
      return;
    case Event::Kind::Compose:
      if (m_edited) m_edited->compose(event.text);
      return;
    case Event::Kind::Edit:
      if (m_edited) m_edited->press(static_cast<EditKey>(event.key), event.selects);
      return;
  }
}

void Input::begin(const Event& event) {
  // A window that lost the mouse never reported the end of the last touch.
  if (Finger* before = find(event.finger)) {
    drop(*before);
    remove(*before);
  }
  leaveEditedBox(event.position);

  const Touch touch{NO_ID, event.position, event.position, event.position};
  m_fingers.push_back({event.finger, touch, m_host.runningScene(), {}});
  Finger& finger = m_fingers.back();
  // Must be judged before m_tapped changes below, since it is compared with what the previous tap
  // hit. A refused finger stays in m_fingers, so `isTouched` counts it and its lift is still
  // found.
  finger.isNobodys = event.ofPerson && isTooFast(event.position);
  if (finger.isNobodys) return;
  m_tapped = takerAt(event.position);
  // Where nothing would take the tap, or just something passing, the screen beneath is remembered,
  // so a second tap may land anywhere on that screen.
  if (!m_tapped || m_tapped->touchRules().isPassing) m_tapped = screenAt(event.position);
  offer(finger);
  if (!isFree(finger)) return;
  const Touch begun = numbered(finger);
  tellScene(&Node::touchesBegan, {&begun, 1});
}

void Input::offer(Finger& finger) {
  const Node* swallower = nullptr;
  // Marks the finger for `dropFingers`: a node that opens a popup from `touchBegan` takes away all
  // other touches but not this one.
  m_told = &finger;
  for (Node* node : listenersAt(finger.scene, finger.touch.position)) {
    const TouchRules rules = node->touchRules();
    if (rules.mode != Touches::Single || !node->isShown()) continue;
    // Once somebody swallows the finger, only nodes above it in the tree that listen beside their
    // children still get an offer, such as the list around a pressed button.
    if (swallower && !(rules.besideChildren && swallower->isBelow(node))) continue;
    // A node follows one finger at a time. If it would have swallowed this second one, the finger
    // becomes nobody's instead of falling through to what lies behind; otherwise the node is
    // passed over.
    if (isHeld(node)) {
      if (!rules.swallows || !node->wouldClaim(finger.touch.position)) continue;
      finger.isNobodys = true;
      swallower = node;
      continue;
    }
    // Noted before the call, in which the node may already lose the touch again.
    finger.claims.push_back({node, rules.swallows});
    if (!node->touchBegan(finger.touch)) {
      // Still this node's claim: losing a touch empties a claim but leaves it in the vector.
      finger.claims.pop_back();
      continue;
    }
    if (rules.swallows && !swallower) swallower = node;
    // A list moves its rows before their buttons look whether the finger is still on them.
    if (rules.besideChildren) std::ranges::rotate(finger.claims, finger.claims.end() - 1);
  }
  m_told = nullptr;
}

void Input::move(std::span<const Event> moves) {
  // Done for all fingers and before any node is called, so both halves of a pinch are up to date
  // when the first is told. Two moves of one finger from 0 to 10 and on to 25 count as one from 0
  // to 25, and a resting finger shows no way at all.
  for (Finger& finger : m_fingers) finger.touch.previous = finger.touch.position;
  for (const Event& event : moves) {
    // Moves of a pointer that isn't down find no finger and are ignored.
    if (Finger* finger = find(event.finger)) finger->touch.position = event.position;
  }

  bool sceneHears = false;
  for (Finger& finger : m_fingers) {
    if (finger.touch.position == finger.touch.previous) continue;
    scrollPage(finger.touch);
    tellClaims(finger, &Node::touchMoved);
    // Looked at after the calls: a node that let go in this very move hands it on to the scene.
    sceneHears = sceneHears || isFree(finger);
  }
  if (!sceneHears) return;
  std::vector<Touch> touches;
  // Resting free fingers are included, so listeners see the whole set, ordered by id.
  for (Finger& finger : m_fingers) {
    if (isFree(finger)) touches.push_back(numbered(finger));
  }
  std::ranges::sort(touches, {}, &Touch::id);
  tellScene(&Node::touchesMoved, touches);
}

// The phone's own views lie above all that is drawn, which is why nothing below them minds the finger.
void Input::scrollPage(const Touch& touch) const {
  // Both ends are converted and then subtracted, so a shift in the transform cancels out. From
  // pixel row 300 to 280 the view is given 20.
  const Affine toPixels = m_host.toPixels();
  const Vec2 from = toPixels.apply(touch.previous);
  m_host.nativeViews().scroll(from, from.y - toPixels.apply(touch.position).y);
}

void Input::end(const Event& event) {
  if (!find(event.finger)) return;
  // Nobody has to expect a finger that leaves from where it never was.
  move({&event, 1});
  Finger& finger = *find(event.finger);
  // Only a touch that ended near its start opens the time for a double tap. A drag or a finger
  // that was nobody's leaves the earlier values alone.
  if (!finger.isNobodys && (event.position - finger.touch.start).length() < DOUBLE_TAP_WAY) {
    m_lifted = event.position;
    m_liftedIn = m_host.frames();
  }
  tellClaims(finger, &Node::touchEnded);
  // Asked after the holders were told, as one of them may have let go in `touchEnded`, and before
  // `remove`, which makes `finger` invalid. The touch is copied for the same reason.
  const bool sceneHears = isFree(finger);
  const Touch touch = numbered(finger);
  remove(finger);
  if (sceneHears) tellScene(&Node::touchesEnded, {&touch, 1});
}

void Input::remove(const Finger& finger) {
  // The index comes from the address, so `finger` has to be an element of m_fingers and not a
  // copy.
  m_fingers.erase(m_fingers.begin() + (&finger - m_fingers.data()));
}

void Input::turnWheel(const Event& event) const {
  Scene* scene = m_host.runningScene();
  for (Node* node : listenersAt(scene, event.position)) {
    const auto* list = dynamic_cast<ListView*>(node);
    // A sideways turn passes over vertical lists, while an ordinary one moves lists of either
    // direction.
    if (list && list->covers(event.position) && (list->isHorizontal() || !event.sideways))
      return node->wheelTurned(event.position, event.notches);
    // A popup without a list under the pointer ends the search, or the wheel would move the map
    // behind it.
    if (isSwallowingLayer(node) && node->wouldClaim(event.position)) return;
  }
  if (event.sideways) return;
  for (Node* node : collect(scene, hearsAllTouches)) {
    if (hearsAllTouches(*node) && node->isShown()) node->wheelTurned(event.position, event.notches);
  }
}

void Input::key(int code, bool pressed) {
  if (code == KEY_BACK && endsWriting(pressed)) return;
  for (Node* node : collect(m_host.runningScene(), [](const Node& each) { return each.hearsKeys(); })) {
    if (!node->hearsKeys() || !node->isShown()) continue;
    pressed ? node->keyPressed(code) : node->keyReleased(code);
  }
}

// On a phone the back key first puts the keyboard away.
bool Input::endsWriting(bool pressed) {
  if (pressed && m_edited) {
    m_edited->endEditing();
    return m_hasEndedWriting = true;
  }
  // Repeated presses and the release belong to the press that ended the writing, so nodes don't
  // hear them. The release clears the flag, and the next press goes to the nodes if nothing is
  // being edited.
  return pressed ? m_hasEndedWriting : std::exchange(m_hasEndedWriting, false);
}

void Input::tellClaims(Finger& finger, void (Node::*step)(const Touch&)) {
  m_told = &finger;
  for (std::size_t i = 0; i < finger.claims.size(); ++i) {
    // Settled before each call, because the holder called last may have hidden the next one, and
    // once more after the loop, so that `isFree` is right for the caller.
    settle(finger);
    m_pressed = finger.claims[i].node;
    if (m_pressed) (m_pressed->*step)(finger.touch);
  }
  m_pressed = nullptr;
  settle(finger);
  m_told = nullptr;
}

void Input::tellScene(void (Node::*step)(std::span<const Touch>), std::span<const Touch> touches) {
  for (Node* node : collect(m_host.runningScene(), hearsAllTouches)) {
    if (!hearsAllTouches(*node) || !node->isShown()) continue;
    // Put back afterwards, because this may run inside a holder's own call, when that holder uses
    // `dropFingers`.
    Node* before = std::exchange(m_pressed, node);
    (node->*step)(touches);
    m_pressed = before;
  }
}

// What a closed or hidden node held isn't given back, or else the map would slip away under a popup that
// closes.
void Input::settle(Finger& finger) {
  for (Claim& claim : finger.claims) {
    Node* node = claim.node;
    if (!node) continue;
    const bool listens = node->touchRules().mode == Touches::Single;
    if (listens && node->isShown()) continue;
    // Emptied before the call, so the node no longer counts as holder while it hears of the loss.
    // A hidden node leaves `swallows` set and the finger stays nobody's; one that stopped
    // listening clears it, and the finger may become free.
    claim = {nullptr, listens && claim.swallows};
    node->touchLost();
  }
}

Node* Input::screenAt(Vec2 position) const {
  const std::vector<Node*> listeners = listenersAt(m_host.runningScene(), position);
  const auto screen = std::ranges::find_if(listeners, [position](const Node* node) {
    return isSwallowingLayer(node) && !node->touchRules().isPassing && node->wouldClaim(position);
  });
  return screen == listeners.end() ? m_host.runningScene() : *screen;
}

bool Input::isTooFast(Vec2 tap) const {
  // After a lift in frame 100, a tap in frame 105 is still a double tap and one in frame 106 is
  // not.
  const bool isDouble =
      m_host.frames() - m_liftedIn <= DOUBLE_TAP_FRAMES && (tap - m_lifted).length() < DOUBLE_TAP_WAY;
  // If what was tapped no longer exists, no place matches and the second tap is refused
  // everywhere.
  return isDouble && !(m_tapped && (m_tapped == screenAt(tap) || m_tapped == takerAt(tap)));
}

Node* Input::takerAt(Vec2 position) const {
  const std::vector<Node*> listeners = listenersAt(m_host.runningScene(), position);
  const auto taker = std::ranges::find_if(listeners, [position](const Node* node) {
    return node->touchRules().swallows && node->wouldClaim(position);
  });
  return taker == listeners.end() ? nullptr : *taker;
}

void Input::dropClaims(const Node* node) {
  for (Finger& finger : m_fingers) {
    for (Claim& claim : finger.claims) {
      const Node* holder = claim.node;
      // Holders below the node count too: a row that leaves takes the press from the button in it.
      if (holder && (holder == node || holder->isBelow(node))) lose(claim);
    }
  }
}

void Input::dropFingers() {
  for (Finger& finger : m_fingers) {
    if (&finger != m_told) drop(finger);
  }
}

void Input::drop(Finger& finger) {
  std::ranges::for_each(finger.claims, lose);
  // Both values are needed before `isNobodys` is set, after which the finger would no longer count
  // as free.
  const bool sceneHears = isFree(finger);
  const Touch touch = numbered(finger);
  finger.isNobodys = true;
  if (sceneHears) tellScene(&Node::touchesLost, {&touch, 1});
}

void Input::lose(Claim& claim) {
  Node* holder = claim.node;
  // Emptied first, so a `touchLost` that drops claims again doesn't reach the same holder twice.
  // `swallows` is left alone, unlike in `settle`.
  claim.node = nullptr;
  if (holder) holder->touchLost();
}

bool Input::Finger::isSwallowed() const {
  // A claim that doesn't swallow, as a list's, leaves the finger free, and the scene hears it as
  // well.
  return isNobodys || std::ranges::any_of(claims, &Claim::swallows);
}

bool Input::isHeld(const Node* node) const {
  return std::ranges::any_of(m_fingers, [node](const Finger& finger) {
    return std::ranges::any_of(finger.claims, [node](const Claim& claim) { return claim.node == node; });
  });
}

bool Input::isFree(const Finger& finger) const {
  // A finger that began in a scene which has since been replaced stays silent for the new one.
  return finger.scene && finger.scene == m_host.runningScene() && !finger.isSwallowed();
}

bool Input::hasFreeFinger() const {
  return std::ranges::any_of(m_fingers, [this](const Finger& finger) { return isFree(finger); });
}

const Touch& Input::numbered(Finger& finger) {
  const auto isGiven = [this](int id) {
    return std::ranges::any_of(m_fingers,
                               [&](const Finger& other) { return other.touch.id == id && isFree(other); });
  };
  // Gives the lowest id that no free finger has, and a finger keeps it once given. With 0 and 1 in
  // use the next gets 2; if 0 has lifted, it gets 0.
  for (int id = 0; finger.touch.id == NO_ID; ++id) {
    if (!isGiven(id)) finger.touch.id = id;
  }
  return finger.touch;
}

Input::Finger* Input::find(long source) {
  const auto found = std::ranges::find(m_fingers, source, &Finger::source);
  // Points into m_fingers, so it is good only until a finger is added or removed.
  return found == m_fingers.end() ? nullptr : &*found;
}

void Input::leaveEditedBox(Vec2 tap) {
  if (m_edited && !m_edited->covers(tap)) m_edited->endEditing();
}

}  // namespace engine
