/*
 * Plays animations on two tracks and draws the figure from their current times. setAnimation() and
 * addAnimation() put entries on a track, animate() moves them on through advance(), which calls
 * the listeners, and draw() asks pose() for the bones and shown() for the pictures. Bones, slots
 * and pictures are found by their index in the shared data, so init() must have succeeded before
 * the other calls. Listeners run in the middle of advance() and may change the tracks, which it
 * checks after each call.
 */
#include "engine/skeleton/Skeleton.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Canvas.h"
#include "engine/system/Log.h"

namespace engine {

namespace {

using Key = SkeletonData::Key;

// Sums of frame times don't meet whole moments exactly; half a millisecond decides for the earlier frame.
constexpr double TOLERANCE = 0.0005;

// The value between two keys; the first key follows the last one across the animation's end.
Vec2 sample(const std::vector<Key>& keys, float time, float seconds) {
  // Needs at least one key. With keys at 0.2 and 0.8 in an animation of 1 second, time 0.9 lies
  // between the last key and the first: the span is 0.2 - 0.8 + 1 = 0.4, the share 0.25, and eased
  // about 0.16. Time 0.1 lies in the same gap, with a share of 0.75.
  const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  const Key& from = next == keys.begin() ? keys.back() : *std::prev(next);
  const Key& to = next == keys.end() ? keys.front() : *next;
  const float span = to.time - from.time + (to.time <= from.time ? seconds : 0);
  // A first key at 0 and a last one at the very end leave no gap to glide through, and nothing to
  // divide by.
  if (span <= 0) return from.value;
  const float passed = time - from.time + (time < from.time ? seconds : 0);
  const float share = std::clamp(passed / span, 0.0F, 1.0F);
  const float eased = share * share * (3 - 2 * share);
  return from.value + (to.value - from.value) * eased;
}

std::uint8_t toByte(float share) {
  return static_cast<std::uint8_t>(std::lround(std::clamp(share, 0.0F, 1.0F) * 255));
}

// 255 leaves the other value as it is; 128 and 128 give 64, rounded down.
std::uint8_t multiply(std::uint8_t a, std::uint8_t b) {
  return static_cast<std::uint8_t>(a * b / 255);
}

}  // namespace

bool Skeleton::init(std::string_view data, std::string_view atlas, float scale) {
  return init(Ref<SkeletonData>(create<SkeletonData>(data, atlas, scale)));
}

bool Skeleton::init(const Ref<SkeletonData>& data) {
  if (!data) return false;
  m_data = data;
  // One entry per slot in the same order, so that a slot's index serves for both lists.
  for (const SkeletonData::Slot& slot : m_data->slots()) m_worn.push_back({slot.first, WHITE});
  return true;
}

// --- Tracks

TrackEntry* Skeleton::makeEntry(int track, std::string_view name, bool loop) const {
  const SkeletonData::Animation* animation = m_data->animation(name);
  if (!animation || track < 0 || track >= TRACKS) {
    log("There is no animation \"%.*s\" for track %d", static_cast<int>(name.size()), name.data(), track);
    return nullptr;
  }
  auto* entry = make<TrackEntry>();
  // The animation is a pointer into the data, so the entry keeps the data alive.
  entry->m_data = m_data;
  entry->m_animation = animation;
  entry->m_loops = loop;
  return entry;
}

void Skeleton::play(Track& track, TrackEntry* entry) {
  track.playing = entry;
  track.waiting.clear();
  // On both tracks: a pose left on track 1 would otherwise go on ruling over what now plays on
  // track 0.
  for (Track& each : m_tracks) each.left = nullptr;
  startAnimating();
}

TrackEntry* Skeleton::setAnimation(int track, std::string_view name, bool loop) {
  TrackEntry* entry = makeEntry(track, name, loop);
  if (entry) play(m_tracks[track], entry);
  return entry;
}

TrackEntry* Skeleton::addAnimation(int track, std::string_view name, bool loop) {
  TrackEntry* entry = makeEntry(track, name, loop);
  if (!entry) return nullptr;
  Track& its = m_tracks[track];
  // Nothing waits on an empty or ended track, so play() drops nothing here. Called from onLoop,
  // the entry isn't ended yet; the new one then waits and is taken up in the same advance().
  if (!its.playing || its.playing->m_ended) {
    play(its, entry);
  } else {
    its.waiting.emplace_back(entry);
  }
  return entry;
}

void Skeleton::clearTracks() {
  for (Track& track : m_tracks) {
    // A second call finds nothing playing and must not lose the pose that the first one kept.
    if (track.playing) track.left = track.playing;
    track.playing = nullptr;
    track.waiting.clear();
  }
}

std::string_view Skeleton::animation(int track) const {
  if (track < 0 || track >= TRACKS || !m_tracks[track].playing) return {};
  return m_tracks[track].playing->animation();
}

void Skeleton::setToSetupPose() {
  // Tracks that still play go on posing their bones.
  for (Track& track : m_tracks) track.left = nullptr;
}

void Skeleton::animate(float seconds) {
  for (Track& track : m_tracks) advance(track, seconds);
  const auto runs = [](const Track& track) { return track.playing && !track.playing->m_ended; };
  // Checked after both tracks have moved, since a listener on one may have started something on
  // the other.
  if (std::ranges::none_of(m_tracks, runs)) stopAnimating();
}

void Skeleton::advance(Track& track, double seconds) {
  // Holds the entry while its listeners run, even if one of them takes it off the track.
  Ref<TrackEntry> entry = track.playing;
  if (!entry || entry->m_ended) return;
  double now = entry->m_time + seconds;
  for (;;) {
    const SkeletonData::Animation& animation = *entry->m_animation;
    const std::vector<SkeletonData::Event>& events = animation.events;
    while (entry->m_nextEvent < events.size() && events[entry->m_nextEvent].time <= now + TOLERANCE) {
      // The index moves on before the listener is called, so the event isn't sent twice.
      entry->m_onEvent(events[entry->m_nextEvent++].name);
      // The listener may have set another animation, which begins with the next frame.
      if (track.playing != entry) return;
    }
    if (now + TOLERANCE < animation.seconds) break;

    // Also called when an animation that doesn't loop ends, and before a waiting one takes over.
    entry->m_onLoop();
    if (track.playing != entry) return;
    // What is left of the frame goes into the next round: 1.01 in an animation of 1 second goes on
    // at 0.01. The tolerance can end a round at 0.9996, hence the 0. A long frame passes through
    // several rounds, which ends because an animation lasts longer than the tolerance.
    now = std::max(0.0, now - animation.seconds);
    if (!track.waiting.empty()) {
      entry = track.waiting.front();
      track.waiting.erase(track.waiting.begin());
      track.playing = entry;
    } else if (entry->m_loops) {
      entry->m_nextEvent = 0;
    } else {
      entry->m_ended = true;
      now = animation.seconds;
      break;
    }
  }
  entry->m_time = now;
}

// --- Slots

bool Skeleton::hasAttachment(std::string_view slot, std::string_view picture) const {
  const int index = m_data->slot(slot);
  return index != SkeletonData::NONE && m_data->attachment(index, picture);
}

void Skeleton::setAttachment(std::string_view slot, std::string_view picture) {
  const int index = m_data->slot(slot);
  // The data owns the picture's place; the figure keeps a pointer to it.
  if (index != SkeletonData::NONE) m_worn[index].attachment = m_data->attachment(index, picture);
}

void Skeleton::clearAttachment(std::string_view slot) {
  const int index = m_data->slot(slot);
  if (index != SkeletonData::NONE) m_worn[index].attachment = nullptr;
}

std::string_view Skeleton::attachment(std::string_view slot) const {
  const int index = m_data->slot(slot);
  if (index == SkeletonData::NONE || !m_worn[index].attachment) return {};
  return m_worn[index].attachment->name;
}

void Skeleton::setSlotColor(std::string_view slot, float red, float green, float blue) {
  const int index = m_data->slot(slot);
  if (index != SkeletonData::NONE) m_worn[index].color = {toByte(red), toByte(green), toByte(blue)};
}

// --- Drawing

std::vector<Affine> Skeleton::pose() const {
  struct Shift {
    Vec2 move;
    float turn = 0;
    Vec2 scale{1, 1};
  };
  const std::vector<SkeletonData::Bone>& bones = m_data->bones();
  std::vector<Shift> shifts(bones.size());
  for (const Track& track : m_tracks) {
    const TrackEntry* entry = track.posing();
    if (!entry) continue;
    const SkeletonData::Animation& animation = *entry->m_animation;
    const auto time = static_cast<float>(entry->m_time);
    for (const SkeletonData::BoneMotion& motion : animation.bones) {
      Shift& shift = shifts[motion.bone];
      // Move, turn and scale are replaced one by one: if track 1 just turns a bone, the move from
      // track 0 stays.
      if (!motion.move.empty()) shift.move = sample(motion.move, time, animation.seconds);
      if (!motion.turn.empty()) shift.turn = sample(motion.turn, time, animation.seconds).x;
      if (!motion.scale.empty()) shift.scale = sample(motion.scale, time, animation.seconds);
    }
  }

  // Goes to the bones without a parent; the others get it through theirs.
  const Affine whole{m_data->scale(), 0, 0, m_data->scale(), 0, 0};
  std::vector<Affine> result(bones.size());
  for (std::size_t i = 0; i < bones.size(); ++i) {
    const SkeletonData::Bone& bone = bones[i];
    const Shift& shift = shifts[i];
    const Vec2 scale{bone.scale.x * shift.scale.x, bone.scale.y * shift.scale.y};
    // Parents stand before their children in the list, so their result is ready. Move and turn add
    // to the bone's own, scale multiplies: 30 degrees and a key of 15 make 45, a scale of 2 and a
    // key of 0.5 make 1.
    result[i] = (bone.parent == SkeletonData::NONE ? whole : result[bone.parent]) *
                placed(bone.position + shift.move, bone.rotation + shift.turn, scale);
  }
  return result;
}

std::vector<const SkeletonData::Attachment*> Skeleton::shown() const {
  std::vector<const SkeletonData::Attachment*> result;
  for (const Worn& worn : m_worn) result.push_back(worn.attachment);
  for (const Track& track : m_tracks) {
    const TrackEntry* entry = track.posing();
    if (!entry) continue;
    for (const SkeletonData::SlotMotion& motion : entry->m_animation->slots) {
      if (motion.shows.empty()) continue;
      const auto time = static_cast<float>(entry->m_time);
      const auto next = std::ranges::upper_bound(motion.shows, time, {}, &SkeletonData::SlotKey::time);
      // Before the first key the last one still holds, as after a loop.
      const SkeletonData::SlotKey& key =
          next == motion.shows.begin() ? motion.shows.back() : *std::prev(next);
      // A key with "own" brings back what the figure wears even over a picture from track 0.
      result[motion.slot] = key.own ? m_worn[motion.slot].attachment : key.attachment;
    }
  }
  return result;
}

void Skeleton::draw(Canvas& canvas, const Affine& toPixels) {
  const std::vector<Affine> bones = pose();
  const std::vector<const SkeletonData::Attachment*> pictures = shown();
  // The slots' order is the order of drawing, from back to front.
  for (std::size_t i = 0; i < pictures.size(); ++i) {
    if (!pictures[i]) continue;
    const Picture& picture = pictures[i]->read();
    if (!picture) continue;
    const Size size{picture.rect.width, picture.rect.height};
    // The attachment's place counts from the upper edge: for a picture 40 high, this moves 40 to 0
    // and 0 to -40 before the place applies.
    const Affine toBone = pictures[i]->toBone * Affine{1, 0, 0, 1, 0, -size.height};
    const Color tint{multiply(m_worn[i].color.r, color().r), multiply(m_worn[i].color.g, color().g),
                     multiply(m_worn[i].color.b, color().b)};
    canvas.picture(*picture.texture, picture.rect, size, toPixels * bones[m_data->slots()[i].bone] * toBone,
                   {tint, opacity()});
  }
}

}  // namespace engine
