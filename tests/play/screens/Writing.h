/*
 * Collects where labels and digit sprites stand on a screen and tells which numbers lie on
 * something else. The constructor walks the tree once and covered() compares what was found then,
 * so later changes of the screen aren't seen. Places are kept in screen coordinates, which makes
 * pieces with different parents comparable.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "engine/node/Label.h"
#include "engine/node/Sprite.h"

// Where texts, and numbers that are drawn digit by digit, stand on a screen.
class Writing {
 public:
  explicit Writing(const engine::Node& screen) { read(screen); }

  // Each number that lies on a text or on another number.
  std::vector<std::string> covered() const {
    std::vector<std::string> found;
    for (auto one = m_pieces.begin(); one != m_pieces.end(); ++one) {
      // Starting behind the first piece compares each pair once and no piece with itself. Two
      // plain texts may overlap without being reported.
      for (auto other = one + 1; other != m_pieces.end(); ++other) {
        if ((one->isNumber || other->isNumber) && meet(one->place, other->place))
          found.push_back(one->text + " and " + other->text);
      }
    }
    return found;
  }

 private:
  struct Piece {
    engine::Rect place;
    std::string text;
    bool isNumber;
  };

  static bool meet(const engine::Rect& a, const engine::Rect& b) {
    // An overlap of up to 3 is let pass, and it has to be larger in both directions. A piece from
    // 0 to 10 and one from 8 to 18 share 2, so they don't meet. Pieces that stand apart give a
    // negative length.
    constexpr float touching = 3;
    const auto shared = [](float from, float length, float otherFrom, float otherLength) {
      return std::min(from + length, otherFrom + otherLength) - std::max(from, otherFrom);
    };
    return shared(a.x, a.width, b.x, b.width) > touching && shared(a.y, a.height, b.y, b.height) > touching;
  }

  // Converts two opposite corners. The minimum and the absolute value keep the result a proper
  // rectangle even if an axis is reversed on the way to the screen.
  static engine::Rect onScreen(const engine::Node& node, const engine::Rect& own) {
    const engine::Vec2 a = node.toScreen({own.x, own.y});
    const engine::Vec2 b = node.toScreen({own.x + own.width, own.y + own.height});
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
  }

  // What a list holds is cut off at its edge.
  void read(const engine::Node& node) {
    if (!node.isVisible() || node.kind() == "list") return;
    if (const auto* label = dynamic_cast<const engine::Label*>(&node)) add(*label);
    // The digit directly before the current child, or null after anything else, so whatever stands
    // between two digits ends the number.
    const engine::Sprite* before = nullptr;
    for (const auto& child : node.children()) {
      const auto* digit = dynamic_cast<const engine::Sprite*>(child.get());
      if (digit && !digit->picture().name.starts_with("COM_w_")) digit = nullptr;
      digit ? add(*digit, before) : read(*child);
      before = digit;
    }
  }

  // The text alone, without the room that its box leaves.
  void add(const engine::Label& label) {
    if (label.text().empty()) return;
    constexpr float air = 3;  // above and below letters
    const engine::Size box = label.size();
    const auto sizeIn = [&label](engine::Size room) {
      return engine::create<engine::Label>(label.text(), label.fontSize(), room)->size();
    };
    // Measured once without a given room and once at the width of the box, where lines may wrap.
    // Neither side may exceed the box.
    const float width = std::min(sizeIn({}).width, box.width);
    const float height = std::min(sizeIn({label.box().width, 0}).height, box.height);
    // In a box 100 wide, a text of 40 starts at 0, 30 or 60.
    const float left = (box.width - width) * static_cast<float>(label.align()) / 2;  // 0, half or all of it
    m_pieces.push_back({onScreen(label, {left, (box.height - height) / 2 + air, width, height - 2 * air}),
                        "\"" + label.text() + "\"", false});
  }

  // A digit goes on with the number before it if it stands close to it.
  void add(const engine::Sprite& digit, const engine::Sprite* before) {
    constexpr float outline = 4;
    const engine::Size size = digit.size();
    const engine::Rect place =
        onScreen(digit, {outline, outline, size.width - 2 * outline, size.height - 2 * outline});
    const std::string& name = digit.picture().name;
    // What stands between the last underscore and the last dot: a name that ends in _07.png gives
    // 07 and from that the sign 7, while 00 gives 0.
    const std::string frame = name.substr(name.rfind('_') + 1, name.rfind('.') - name.rfind('_') - 1);
    const std::string sign = frame == "comma" ? "," : frame.substr(frame.front() == '0' ? 1 : 0);
    // With a digit before it, the last piece is that digit's number, so back() is valid. Both
    // places have lost an outline of 4, so at full scale sprites that stand edge to edge are 8
    // apart, and a digit has to come closer than that to go on.
    const bool goesOn = before && digit.y() == before->y() && digit.x() > before->x() &&
                        place.x < m_pieces.back().place.x + m_pieces.back().place.width + 2 * outline;
    if (!goesOn) {
      m_pieces.push_back({place, "number " + sign, true});
      return;
    }
    Piece& number = m_pieces.back();
    // Stretches the number to the right edge of the new digit. Its top and height stay those of
    // the first one.
    number.place.width = place.x + place.width - number.place.x;
    number.text += sign;
  }

  std::vector<Piece> m_pieces;
};
