#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/node/Node.h"
#include "engine/node/TimelinePlan.h"

namespace engine {

// Changes of position, scale, rotation, opacity, visibility and picture of a layout's nodes over time.
//
// It is a child of the layout's root that shows nothing: so it moves on only in the running scene, goes where
// the root goes and ends with it.
class Timelines : public Node {
 public:
  // A node of the layout, and how far it stands and has grown from what its file says.
  struct Part {
    Weak<Node> node;
    Vec2 moved;
    Size grown;
  };
  // `plans` outlive the node. `parts` are the nodes that they count.
  bool init(const std::vector<TimelinePlan>& plans, std::vector<Part> parts);
  std::string_view kind() const override { return "timelines"; }

  // From its start; its first values apply at once. False when there is no such timeline.
  bool play(std::string_view name);
  // Empty when none is.
  std::string_view running() const { return m_running ? std::string_view(m_timeline->name) : ""; }
  // Back to the first values of the running timeline, which goes on from there, or of the last one.
  void reset();
  // Where it stands, without a report.
  void stop();
  // Called at the end of every timeline or loop. It may be replaced or cleared inside the call; a timeline
  // that it plays takes the place of the one that follows by itself.
  void setCompleted(const Callback<>& completed) { m_completed = completed; }

  void animate(float seconds) override;

 protected:
  std::vector<Part> m_parts;

 private:
  struct Track {
    const TrackPlan* plan = nullptr;
    int key = -1;  // the last one that was passed
  };
  void showNow();
  void show(Track& track);

  const std::vector<TimelinePlan>* m_plans = nullptr;
  const TimelinePlan* m_timeline = nullptr;  // the running or last one
  std::vector<Track> m_tracks;               // of it
  float m_time = 0;
  bool m_running = false;
  Callback<> m_completed;
};

}  // namespace engine
