#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Callback.h"
#include "engine/node/Node.h"

namespace engine {

// Bones, slots, pictures and animations of one kind of figure; shared by all figures made from it.
class SkeletonData;

// One playing of an animation on a track.
class TrackEntry : public Object {
 public:
  const std::string& animation() const { return m_animation; }
  // Named events of the animation, and the end of each loop. Both may set a new animation on the same track.
  void onEvent(Callback<const std::string&> listener) { m_onEvent = listener; }
  void onLoop(Callback<> listener) { m_onLoop = listener; }

 private:
  friend class Skeleton;
  std::string m_animation;
  bool m_loops = false;
  float m_time = 0;
  Callback<const std::string&> m_onEvent;
  Callback<> m_onLoop;
};

// A figure that moves by its bones and wears pictures in its slots.
class Skeleton : public Node {
 public:
  bool init(std::string_view data, std::string_view atlas, float scale = 1);
  bool init(Ref<SkeletonData> data);
  std::string_view kind() const override { return "skeleton"; }
  Ref<SkeletonData> data() const;

  // Replaces what the track plays. None for an animation that the skeleton doesn't have.
  TrackEntry* setAnimation(int track, std::string_view name, bool loop);
  // Plays it when the track's last animation ends (a looping one: at the end of its loop); at once when it is empty.
  TrackEntry* addAnimation(int track, std::string_view name, bool loop);
  void clearTracks();
  std::string_view animation(int track) const;

  // Slots. An unknown picture leaves the slot empty.
  bool hasAttachment(std::string_view slot, std::string_view picture) const;
  void setAttachment(std::string_view slot, std::string_view picture);
  void clearAttachment(std::string_view slot);
  std::string_view attachment(std::string_view slot) const;
  void setSlotColor(std::string_view slot, float red, float green, float blue);

  // Bones only; what the figure wears stays.
  void setToSetupPose();

  void animate(float seconds) override;

 protected:
  void draw(Canvas& canvas, const Affine& toPixels) override;

 private:
  struct State;
  struct StateDeleter {
    void operator()(State*) const;
  };
  std::unique_ptr<State, StateDeleter> m_state;
};

}  // namespace engine
