#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace engine {

// Lengths are design units; y grows upward and the origin is bottom left.
struct Vec2 {
  float x = 0;
  float y = 0;

  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, float factor) { return {a.x * factor, a.y * factor}; }
  friend Vec2 operator/(Vec2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }
  friend bool operator==(Vec2 a, Vec2 b) = default;
  float length() const { return std::hypot(x, y); }
};

struct Size {
  float width = 0;
  float height = 0;

  friend bool operator==(Size a, Size b) = default;
};

struct Rect {
  float x = 0;
  float y = 0;
  float width = 0;
  float height = 0;

  float right() const { return x + width; }
  float top() const { return y + height; }
  // Left and lower edge belong to the rectangle, right and upper edge too: a finger on the rim counts.
  bool contains(Vec2 p) const { return p.x >= x && p.x <= right() && p.y >= y && p.y <= top(); }
  friend bool operator==(const Rect& a, const Rect& b) = default;
};

// x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
  float a = 1;
  float b = 0;
  float c = 0;
  float d = 1;
  float tx = 0;
  float ty = 0;

  Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }

  // First `inner`, then `outer`.
  friend Affine operator*(const Affine& outer, const Affine& inner) {
    return {outer.a * inner.a + outer.c * inner.b,
            outer.b * inner.a + outer.d * inner.b,
            outer.a * inner.c + outer.c * inner.d,
            outer.b * inner.c + outer.d * inner.d,
            outer.a * inner.tx + outer.c * inner.ty + outer.tx,
            outer.b * inner.tx + outer.d * inner.ty + outer.ty};
  }

  float determinant() const { return a * d - b * c; }

  // A transform that flattens everything (a scale of 0) has no inverse; its points then map to the origin.
  Affine inverse() const {
    const float det = determinant();
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
  }
};

// Scales, then turns clockwise, then moves.
inline Affine placed(Vec2 position, float degrees, Vec2 scale) {
  if (degrees == 0) return {scale.x, 0, 0, scale.y, position.x, position.y};
  const float angle = -degrees * std::numbers::pi_v<float> / 180;
  const float sine = std::sin(angle);
  const float cosine = std::cos(angle);
  return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
}

struct Color {
  std::uint8_t r = 255;
  std::uint8_t g = 255;
  std::uint8_t b = 255;

  friend bool operator==(Color a, Color b) = default;
};

inline constexpr Color WHITE{255, 255, 255};
inline constexpr Color BLACK{0, 0, 0};

struct ColorAlpha {
  Color color;
  std::uint8_t alpha = 255;
};

}  // namespace engine
