/*
 * Moves, gives out and draws small pictures that live for a while. Each animate call first ages
 * and moves the living particles and drops the expired ones, then gives out new ones for the time
 * passed. Once the duration is over and the last particle is gone, it stops animating until
 * restart.
 */
#include "engine/node/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Pictures.h"
#include "engine/system/Random.h"

namespace engine {

namespace {

// From -1 to 1.
float chance() {
  return static_cast<float>(host().random().next()) / 0x40000000 - 1;
}

float drawn(const Spread& range) {
  // Without a spread no random number is used up.
  return range.spread == 0 ? range.value : range.value + range.spread * chance();
}

std::uint8_t between(std::uint8_t from, std::uint8_t to, float share) {
  return static_cast<std::uint8_t>(
      std::lround(static_cast<float>(from) + static_cast<float>(to - from) * share));
}

ColorAlpha between(const ColorAlpha& from, const ColorAlpha& to, float share) {
  return {{between(from.color.r, to.color.r, share), between(from.color.g, to.color.g, share),
           between(from.color.b, to.color.b, share)},
          between(from.alpha, to.alpha, share)};
}

}  // namespace

bool Particles::init(std::string_view picture, const ParticleRules& rules) {
  m_picture = host().pictures().get(picture);
  m_rules = rules;
  startAnimating();
  return static_cast<bool>(m_picture);
}

void Particles::restart() {
  m_particles.clear();
  m_age = 0;
  m_due = 0;
  startAnimating();
}

void Particles::animate(float seconds) {
  for (Particle& particle : m_particles) {
    particle.age += seconds;
    particle.velocity = particle.velocity + m_rules.gravity * seconds;
    particle.position = particle.position + particle.velocity * seconds;
  }
  // Keeps age below life, so the share in draw stays under 1 and the colours stay in range.
  std::erase_if(m_particles, [](const Particle& particle) { return particle.age >= particle.life; });

  const bool givesOut = m_rules.duration < 0 || m_age < m_rules.duration;
  m_age += seconds;
  if (givesOut) {
    // Fractions carry over: 10 a second over 0.25 seconds owes 2.5, so two come now and 0.5 waits.
    // The cap bounds the loop after a long frame.
    m_due = std::min(m_due + seconds * m_rules.perSecond, static_cast<float>(m_rules.most));
    // A particle that finds no room is still paid off, so no burst follows later.
    for (; m_due >= 1; --m_due) giveOut();
  } else if (m_particles.empty()) {
    stopAnimating();
    // The parent may hold the last Ref, so nothing may touch this node afterwards.
    if (m_rules.removeWhenFinished) removeFromParent();
  }
}

void Particles::giveOut() {
  if (static_cast<int>(m_particles.size()) >= m_rules.most) return;
  const float angle = drawn(m_rules.angle) * std::numbers::pi_v<float> / 180;
  const float speed = drawn(m_rules.speed);
  const float startSize = std::max(0.0F, drawn(m_rules.startSize));
  // A negative end size repeats the start size drawn for this particle. The least life keeps draw
  // from dividing by zero.
  m_particles.push_back({
      .position = {drawn({0, m_rules.positionSpread.x}), drawn({0, m_rules.positionSpread.y})},
      .velocity = {speed * std::cos(angle), speed * std::sin(angle)},
      .startSize = startSize,
      .endSize = m_rules.endSize.value < 0 ? startSize : std::max(0.0F, drawn(m_rules.endSize)),
      .age = 0,
      .life = std::max(0.01F, drawn(m_rules.life)),
  });
}

void Particles::draw(Canvas& canvas, const Affine& toPixels) {
  if (!m_picture) return;
  const Rect& rect = m_picture.rect;
  for (const Particle& particle : m_particles) {
    const float share = particle.age / particle.life;
    const float width = particle.startSize + (particle.endSize - particle.startSize) * share;
    // The height follows the picture's shape: a 32 by 16 picture drawn 10 wide is 5 high.
    const Size box{width, width * rect.height / rect.width};
    const Affine place{1, 0, 0, 1, particle.position.x - box.width / 2, particle.position.y - box.height / 2};
    ColorAlpha tint = between(m_rules.startColor, m_rules.endColor, share);
    // The node's opacity scales the particle's own: 200 at opacity 128 gives 100.
    tint.alpha = static_cast<std::uint8_t>(tint.alpha * opacity() / 255);
    canvas.picture(*m_picture.texture, rect, box, toPixels * place, tint);
  }
}

}  // namespace engine
