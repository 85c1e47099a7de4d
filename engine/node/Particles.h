#pragma once

#include <vector>

#include "engine/draw/Texture.h"
#include "engine/node/Node.h"

namespace engine {

// A value with its spread: each particle draws its own from value - spread to value + spread.
struct Spread {
  float value = 0;
  float spread = 0;
};

struct ParticleRules {
  int most = 100;  // alive at once
  float perSecond = 10;
  Spread life{1, 0};  // seconds
  Spread startSize{10, 0};
  Spread endSize{-1, 0};  // -1: as at the start
  Spread speed;
  Spread angle{90, 0};  // degrees, counter-clockwise from the right
  Vec2 gravity;
  Vec2 positionSpread;
  ColorAlpha startColor;
  ColorAlpha endColor;
  float duration = -1;  // seconds of giving out particles; -1: for ever
  bool removeWhenFinished = false;
};

// Smoke, snow, sparkles.
class Particles : public Node {
 public:
  bool init(std::string_view picture, const ParticleRules& rules);
  std::string_view kind() const override { return "particles"; }

  void restart();
  std::size_t alive() const { return m_particles.size(); }
  void animate(float seconds) override;

 protected:
  void draw(Canvas& canvas, const Affine& toPixels) override;

 private:
  struct Particle {
    Vec2 position;
    Vec2 velocity;
    float startSize, endSize;
    float age, life;
  };
  void giveOut();

  Picture m_picture;
  ParticleRules m_rules;
  std::vector<Particle> m_particles;
  float m_age = 0;
  float m_due = 0;  // particles owed since the last one
};

}  // namespace engine
