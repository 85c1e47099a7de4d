#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/draw/Texture.h"

namespace engine {

// Bones, slots and animations of one kind of figure; shared by all figures made from it.
//
// The file is JSON that may hold comments. Lengths are design units with y upward, angles degrees clockwise,
// times seconds. assets/char_f.json is written to be read as the example.
//
//   "drawn"       how many pixels of a picture make one design unit; 1 without it
//   "bones"       NAME: {"in": PARENT, "at": [X, Y], "turn": ANGLE, "scale": [X, Y]}, parents first
//   "slots"       from back to front, NAME: {"on": BONE, "pin": [X, Y], "turn": ANGLE, "scale": [X, Y],
//                 "wears": PICTURE, "fits": {PATTERN: {"pin", "turn", "scale"}, …}}
//   "animations"  NAME: {"lasts": TIME, "bones": {BONE: {"move": KEYS, "turn": KEYS, "scale": KEYS}},
//                 "slots": {SLOT: {"shows": KEYS}}, "events": [[TIME, NAME], …]}
//
// The pin is the pixel of the picture, counted from its upper left corner, that lies on the bone's joint. Any
// picture of the sheet can be worn in any slot; "fits" places the ones whose name matches a pattern ("*"
// stands for any text) differently from the others.
//
// Keys are [TIME, VALUE…] in the order of time and count from the bone's own place. Between two keys the
// value glides, and behind the last one back to the first, so that every loop closes. What a slot shows
// changes at once: a picture, false for nothing, true for what the figure wears.
class SkeletonData : public Object {
 public:
  // Tells in the log what is wrong with a file that can't be used.
  bool init(std::string_view file, std::string_view atlas, float scale = 1);

  static constexpr int NONE = -1;

  struct Bone {
    std::string name;
    int parent = NONE;
    Vec2 position;
    float rotation = 0;
    Vec2 scale{1, 1};
  };

  // A picture as it lies on a slot's bone. It is read when it is first drawn, so a crowd that nobody looks at
  // needs no pictures.
  struct Attachment {
    std::string name;  // as the game asks for it
    std::string file;
    Affine toBone;  // from the picture's upper left corner
    mutable Picture picture;

    const Picture& read() const;
  };

  struct Fit {
    std::string pattern;
    Vec2 pin;
    float rotation = 0;
    Vec2 scale{1, 1};
  };

  struct Slot {
    std::string name;
    int bone = 0;
    const Attachment* first = nullptr;
    std::vector<Fit> fits;  // the first that matches counts; the last one matches everything
    std::map<std::string, Attachment, std::less<>> worn;  // what some figure has worn here, ready to draw
  };

  struct Key {
    float time = 0;
    Vec2 value;
  };
  struct BoneMotion {
    int bone = 0;
    std::vector<Key> move, turn, scale;
  };
  struct SlotKey {
    float time = 0;
    bool own = true;                         // shows what the figure wears
    const Attachment* attachment = nullptr;  // or else this; none hides the slot
  };
  struct SlotMotion {
    int slot = 0;
    std::vector<SlotKey> shows;
  };
  struct Event {
    float time = 0;
    std::string name;
  };
  struct Animation {
    std::string name;
    float seconds = 0;
    std::vector<BoneMotion> bones;
    std::vector<SlotMotion> slots;
    std::vector<Event> events;
  };

  const std::vector<Bone>& bones() const { return m_bones; }
  const std::vector<Slot>& slots() const { return m_slots; }
  float scale() const { return m_scale; }

  int bone(std::string_view name) const;
  int slot(std::string_view name) const;
  const Animation* animation(std::string_view name) const;
  // The sheet's picture of that name, placed for the slot; none when there is no such picture. It lives as
  // long as the data.
  const Attachment* attachment(int slot, std::string_view picture);

 private:
  friend class SkeletonReader;

  bool read(const std::string& path);

  std::vector<Bone> m_bones;
  std::vector<Slot> m_slots;
  std::vector<Animation> m_animations;
  float m_scale = 1;
  float m_drawn = 1;
};

}  // namespace engine
