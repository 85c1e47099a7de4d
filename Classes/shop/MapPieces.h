#pragma once

#include <string>

#include "deco/DecoKind.h"

// What a floor is drawn from: walls, fences, ground. Each piece is found again by its tag (shop/ShopTags.h).

inline constexpr engine::Vec2 TOP_LEFT{0, 1};
inline constexpr engine::Vec2 BOTTOM_LEFT{0, 0};
inline constexpr engine::Vec2 BOTTOM_RIGHT{1, 0};
inline constexpr engine::Vec2 BOTTOM{0.5F, 0};

// "wall_03.png" and "_d" give "wall_03_d.png".
std::string variant(const std::string& picture, const char* ending);

// The same as it looks outside, where it is dark at night: "wall_03_n.png".
std::string outdoors(const std::string& picture);
// So does all that a layout shows, if it stands there.
void standOutdoors(engine::Node& thing);

// None when there is no such picture.
engine::Sprite* put(engine::Node* layer, const std::string& picture, engine::Vec2 anchor, engine::Vec2 place,
                    int z, int tag);
void removeTags(engine::Node* layer, int first, int end);
void showTags(engine::Node* layer, int first, int end, bool visible);

// The picture of a covering; one that the catalogue no longer has becomes the first.
const std::string& pictureOf(int floor, DecoKind kind, int& id);
