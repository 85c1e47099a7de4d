/*
 * Steps particle nodes through time and checks where they are drawn, how many are alive and when
 * they leave their parent. Twenty steps make a second. The fixture first writes a small white
 * picture, which the particles made by `add` show.
 */
#include "engine/node/Particles.h"

#include "engine/draw/PictureFile.h"
#include "tests/engine/Drawing.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

class ParticlesTest : public HostTest {
 protected:
  ParticlesTest() { writePng(drawn({"w"}).texture->pixels(), folder.path + "flake.png"); }

  Particles* add(const ParticleRules& rules) {
    auto* particles = create<Particles>("flake.png", rules);
    scene->addChild(particles);
    return particles;
  }
};

TEST_F(ParticlesTest, FallAsTheirRulesSay) {
  ParticleRules rules;
  rules.perSecond = 20;
  rules.most = 1;
  rules.life = {10, 0};
  rules.startSize = {2, 0};
  rules.gravity = {0, -4};
  Particles* flake = add(rules);
  flake->setPosition(3, 7);
  step();
  EXPECT_EQ(draw(flake, 6, 8),
            (Drawing{"..ww..", "..ww..", "......", "......", "......", "......", "......", "......"}));
  step(20);  // a second: about 4 / 2 units down
  EXPECT_EQ(draw(flake, 6, 8),
            (Drawing{"......", "......", "..ww..", "..ww..", "......", "......", "......", "......"}));
}

TEST_F(ParticlesTest, KeepTheirNumberAndStandStillOffScene) {
  ParticleRules rules;
  rules.most = 8;
  rules.perSecond = 10;
  rules.life = {100, 0};
  const Ref<Particles> snow = add(rules);
  step(10);
  // Ten steps are half a second, which at 10 per second makes 5. They live for 100 seconds, so
  // none is lost meanwhile.
  EXPECT_EQ(snow->alive(), 5U);
  snow->removeFromParent();
  step(10);
  EXPECT_EQ(snow->alive(), 5U);
  scene->addChild(snow);
  step(40);
  // Two more seconds would bring 20 new ones, but `most` stops them at 8.
  EXPECT_EQ(snow->alive(), 8U);
}

TEST_F(ParticlesTest, LeaveWhenTheLastOneIsGone) {
  ParticleRules rules;
  rules.perSecond = 20;
  rules.life = {0.5F, 0};
  rules.duration = 1;
  rules.removeWhenFinished = true;
  // The Ref keeps the node alive after it has left the scene, so it can be asked and restarted.
  const Ref<Particles> puff = add(rules);
  // After 1.4 seconds no new ones come, but those born shortly before the end of the first second
  // still have some of their half second left. At 1.65 seconds all are gone.
  step(28);
  EXPECT_GT(puff->alive(), 0U);
  EXPECT_TRUE(puff->parent());
  step(5);
  EXPECT_FALSE(puff->parent());

  puff->restart();
  scene->addChild(puff);
  step(5);
  EXPECT_GT(puff->alive(), 0U);
}

}  // namespace
}  // namespace engine
