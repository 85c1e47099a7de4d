#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/node/Node.h"
#include "engine/skeleton/SkeletonData.h"

namespace engine {

// One playing of an animation on a track.
class TrackEntry : public Object {
 public:
  const std::string& animation() const { return m_animation->name; }
  // Named events of the animation, and the end of each loop. Both may set a new animation on the same track.
  void onEvent(const Callback<const std::string&>& listener) { m_onEvent = listener; }
  void onLoop(const Callback<>& listener) { m_onLoop = listener; }

 private:
  friend class Skeleton;

  Ref<SkeletonData> m_data;  // owns the animation
  const SkeletonData::Animation* m_animation = nullptr;
  bool m_loops = false;
  bool m_ended = false;  // played once, and holds its last pose
  double m_time = 0;
  std::size_t m_nextEvent = 0;
  Callback<const std::string&> m_onEvent;
  Callback<> m_onLoop;
};

// A figure that moves by its bones and wears pictures in its slots. Its feet stand at its position.
//
// A frame only moves the time on and sends what comes due; the bones are worked out when the figure is drawn.
// So a crowd that nobody looks at costs next to nothing.
class Skeleton : public Node {
 public:
  bool init(std::string_view data, std::string_view atlas, float scale = 1);
  bool init(const Ref<SkeletonData>& data);
  std::string_view kind() const override { return "skeleton"; }
  SkeletonData* data() const { return m_data; }

  // Tracks 0 and 1 play at the same time; where both move a bone, track 1 rules.
  static constexpr int TRACKS = 2;

  // Replaces what the track plays. None for an animation that the skeleton doesn't have; the track then plays
  // on.
  TrackEntry* setAnimation(int track, std::string_view name, bool loop);
  // Plays it when the track's last animation ends (a looping one: at the end of its loop); at once when it is
  // empty.
  TrackEntry* addAnimation(int track, std::string_view name, bool loop);
  // The bones stay where they are.
  void clearTracks();
  // An animation that was played once to its end still counts: the figure holds its last pose.
  std::string_view animation(int track) const;

  // Slots. An unknown picture leaves the slot empty, an unknown slot is ignored.
  bool hasAttachment(std::string_view slot, std::string_view picture) const;
  void setAttachment(std::string_view slot, std::string_view picture);
  void clearAttachment(std::string_view slot);
  std::string_view attachment(std::string_view slot) const;
  // Multiplies the slot's pictures; 1 leaves them as they are.
  void setSlotColor(std::string_view slot, float red, float green, float blue);

  // Bones only; what the figure wears stays.
  void setToSetupPose();

  void animate(float seconds) override;

 protected:
  void draw(Canvas& canvas, const Affine& toPixels) override;

 private:
  struct Worn {
    const SkeletonData::Attachment* attachment = nullptr;
    Color color = WHITE;
  };
  struct Track {
    Ref<TrackEntry> playing;
    std::vector<Ref<TrackEntry>> waiting;
    Ref<TrackEntry> left;  // was cleared, but the bones still stand as it left them

    const TrackEntry* posing() const { return playing ? playing : left; }
  };

  TrackEntry* makeEntry(int track, std::string_view name, bool loop) const;
  void play(Track& track, TrackEntry* entry);
  static void advance(Track& track, double seconds);
  std::vector<Affine> pose() const;
  std::vector<const SkeletonData::Attachment*> shown() const;

  Ref<SkeletonData> m_data;
  std::vector<Worn> m_worn;  // by slot
  std::array<Track, TRACKS> m_tracks;
};

}  // namespace engine
