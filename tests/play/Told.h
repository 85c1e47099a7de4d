#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {
class Label;
class Node;
class PictureNode;
class Skeleton;
}  // namespace engine

// Who somebody is by their face, what they do, and what they wear that isn't usual: "wait_w stand2
// cap_tomato". Guests are dressed by chance. A piece that hangs in a wardrobe is told alone.
std::string tellFigure(const engine::Skeleton& figure);

// What a screen tells whoever looks at it, as text. From top to bottom, each of its rows is a line, from left
// to right: "texts", [buttons], numbers, pictures, how far a gauge is, and <what somebody does>.
class Told {
 public:
  explicit Told(const engine::Node& screen, std::set<const engine::Node*> apart = {});
  // Wherever it is moved, and also what lies beyond the screen's edge.
  // Furniture is faint only while the player looks for a place for something.
  static Told wholeMap(const engine::Node& map, std::set<const engine::Node*> apart, bool isInUse = true);

  std::string text() const;
  // A line for what has gone and one for what has come; empty when there is neither.
  std::string changesSince(const Told& before) const;
  // Each number that lies on a text or on another number.
  std::vector<std::string> covered() const;

 private:
  Told() = default;

  enum Kind { TEXT, NUMBER, BUTTON, PICTURE, FIGURE };
  struct Piece {
    Kind kind;
    std::string text;
    engine::Rect place;   // on the screen, or on the map
    bool isListed;        // and cut off at the list's edge
    bool floats = false;  // over the place where it was earned or paid
  };

  static std::string withPlace(const Piece& piece);
  // By what a change is noticed.
  std::string newsOf(const Piece& piece) const;
  engine::Rect placeOf(const engine::Node& node, const engine::Rect& own) const;
  std::string nearestButton(engine::Rect place) const;
  void read(const engine::Node& node, bool isListed);
  void readPictures(const engine::Node& node, bool isListed);
  void add(const engine::Label& label, bool isListed);
  bool isAmount(const engine::Node& layer) const;
  // Whether that digit goes on with the number before it.
  bool goesOn(const engine::PictureNode& digit, const std::string& sign);
  void add(Kind kind, std::string text, const engine::Node& node, const engine::Rect& own, bool isListed);

  std::set<const engine::Node*> m_apart;  // aren't told
  const engine::Node* m_screen = nullptr;
  const engine::Node* m_map = nullptr;  // whose own space counts
  bool m_isInUse = false;
  std::vector<Piece> m_pieces;
};

// Fails the test with what is told otherwise than in that file of tests/play/. The new text lies in the
// build's folder "told": where the change is meant, it takes the old one's place.
//
//   cp -r build/release/told/* tests/play/
void expectTold(const std::string& file, const std::string& text);
