/*
 * Plays one timeline of a layout at a time and writes its values into the nodes. play() picks a
 * plan by name and gives its tracks fresh cursors; animate() moves the time on and lets show()
 * find the keys around it, blend them and pass the result to set(). The cursor remembers the key
 * applied last, so a node is touched when another key is reached or while a value glides. init()
 * comes first, as play() searches the plans kept there.
 */
#include "engine/node/Timelines.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/input/Button.h"
#include "engine/node/Sprite.h"

namespace engine {

namespace {

using Property = TrackPlan::Property;
using Ease = TrackPlan::Ease;

// Sums of frame times don't meet round numbers exactly.
constexpr float TOLERANCE = 0.0005F;

// With Both, a share of 0.25 gives 0.125 and 0.75 gives 0.875; the two halves meet at 0.5.
float eased(Ease ease, float share) {
  const float left = 1 - share;
  switch (ease) {
    case Ease::None:
      return share;
    case Ease::In:
      return share * share;
    case Ease::Out:
      return 1 - left * left;
    case Ease::Both:
      return share < 0.5F ? 2 * share * share : 1 - 2 * left * left;
  }
  return share;
}

void setPicture(Node& node, const std::string& picture) {
  if (auto* shown = dynamic_cast<PictureNode*>(&node)) {
    shown->setPicture(picture);
  } else if (auto* button = dynamic_cast<Button*>(&node)) {
    button->setPicture(Button::State::Normal, picture);
  }
}

void set(Node& node, Property property, const TrackPlan::Key& key, Vec2 value) {
  switch (property) {
    case Property::Opacity:
      return node.setOpacity(static_cast<std::uint8_t>(std::lround(value.x)));
    case Property::Visible:
      return node.setVisible(key.value.x != 0);
    case Property::Picture:
      return setPicture(node, key.picture);
    case Property::Position:
      return node.setPosition(value);
    case Property::Scale:
      return node.setScale(value.x, value.y);
    case Property::Rotation:
      return node.setRotation(value.x);
  }
}

}  // namespace

bool Timelines::init(const std::vector<TimelinePlan>& plans, std::vector<Part> parts) {
  m_plans = &plans;
  m_parts = std::move(parts);
  setVisible(false);
  return true;
}

bool Timelines::play(std::string_view name) {
  const auto found = std::ranges::find(*m_plans, name, &TimelinePlan::name);
  if (found == m_plans->end()) return false;
  m_timeline = &*found;
  m_running = true;
  m_tracks.clear();
  for (const TrackPlan& track : m_timeline->tracks) m_tracks.push_back({&track});
  m_time = 0;
  showNow();
  startAnimating();
  return true;
}

void Timelines::reset() {
  m_time = 0;
  // No key has the index -1, so show() applies the values again even if the first key is still the
  // current one.
  for (Track& track : m_tracks) track.key = -1;
  showNow();
}

void Timelines::stop() {
  m_running = false;
  stopAnimating();
}

void Timelines::animate(float seconds) {
  if (!m_running) return;
  m_time += seconds;
  const bool ends = m_time >= m_timeline->length - TOLERANCE;
  // A frame that overshoots still shows the values of the end itself.
  if (ends) m_time = m_timeline->length;
  showNow();
  if (!ends) return;

  // Cleared before play(), so an unknown next name leaves it stopped. The listener comes after, so
  // what it plays replaces the next timeline.
  m_running = false;
  if (!m_timeline->next.empty()) play(m_timeline->next);
  m_completed();
  if (!m_running) stopAnimating();
}

void Timelines::showNow() {
  for (Track& track : m_tracks) show(track);
}

void Timelines::show(Track& track) {
  const std::vector<TrackPlan::Key>& keys = track.plan->keys;
  const Part& part = m_parts[track.plan->node];
  Node* node = part.node;
  if (!node) return;

  const auto later = std::ranges::upper_bound(keys, m_time + TOLERANCE, {}, &TrackPlan::Key::time);
  // Before the first key this is 0 too, so the first value already applies then.
  const int passed = std::max(0, static_cast<int>(later - keys.begin()) - 1);
  const bool moves = track.plan->property != Property::Visible && later != keys.begin() &&
                     later != keys.end() && later->value != keys[passed].value;
  // Between changes the node is the game's: it may hide what a timeline showed.
  if (passed == track.key && !moves) return;
  track.key = passed;

  const TrackPlan::Key& key = keys[passed];
  Vec2 value = key.value;
  if (moves) {
    // The later key lies beyond the tolerance, so the divisor is above 0. The clamp catches a time
    // just short of the key. From 0 at 0 s to 100 at 1 s, 0.25 s with Ease::In gives 6.25.
    const float share = std::clamp((m_time - key.time) / (later->time - key.time), 0.0F, 1.0F);
    value = value + (later->value - value) * eased(track.plan->ease, share);
  }
  if (track.plan->property == Property::Position) value = value + part.moved;
  set(*node, track.plan->property, key, value);
}

}  // namespace engine
