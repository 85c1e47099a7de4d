#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

// What a timeline does to one property of one node.
struct TrackPlan {
  enum class Property { Opacity, Visible, Picture, Position, Scale, Rotation };
  enum class Ease { None, In, Out, Both };
  struct Key {
    float time = 0;
    Vec2 value;  // single numbers in x
    std::string picture;
  };

  int node = 0;  // index in the layout's plan
  Property property = Property::Opacity;
  Ease ease = Ease::None;
  std::vector<Key> keys;  // at least one, by rising time
};

struct TimelinePlan {
  std::string name;
  float length = 0;  // seconds
  std::string next;  // starts when this one ends; itself for a loop
  int line = 0;
  std::vector<TrackPlan> tracks;
};

}  // namespace engine
