/*
 * Checks timelines read from a layout file: when they run, what they change and whom they tell at
 * the end. The fixture binds two sprites by name, finds the player that belongs to the root and
 * has it report to an Owner. Nothing moves until a test puts the root into the scene; then step()
 * advances it by 0.05 s a frame. The opacity of one sprite serves as the clock, since it rises
 * from 0 to 200 in half a second.
 */
#include "engine/node/Timelines.h"

#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

// Counts ends, and does what a screen would do in them.
class Owner : public Object {
 public:
  void ended() { ++ends; }
  // Runs inside the completion of one timeline, starts another and replaces the very callback that
  // is being called.
  void playClose() {
    ++ends;
    timelines->play("close");
    timelines->setCompleted(Callback<>(this, &Owner::remove));
  }
  // Takes the root, the parent of the timelines, out of the scene while they are still reporting.
  // The fixture's reference keeps it alive.
  void remove() {
    ++ends;
    timelines->parent()->removeFromParent();
  }

  Timelines* timelines = nullptr;
  int ends = 0;
};

class TimelinesTest : public HostTest {
 protected:
  // Fatal assertions work here, and a test doesn't start if one of them fails.
  void SetUp() override {
    root = readLayout("ccb/sample_timelines.ccbi", Bindings().member("sprA", a).member("sprB", b));
    ASSERT_TRUE(root);
    player = timelines(root);
    ASSERT_TRUE(player);
    owner->timelines = player;
    player->setCompleted(Callback<>(owner.get(), &Owner::ended));
  }

  Ref<Owner> owner = make<Owner>();
  Ref<Node> root;
  Timelines* player = nullptr;
  // Weak, so that the tests can see whether a timeline keeps a sprite alive.
  Weak<Sprite> a, b;
};

TEST_F(TimelinesTest, OwnTimelineStartsByItselfAndLeadsToTheNext) {
  EXPECT_EQ(player->running(), "Default Timeline");
  EXPECT_EQ(a->opacity(), 0) << "its first values apply at once";
  step(20);
  EXPECT_EQ(a->opacity(), 0) << "stands still outside the scene";

  scene->addChild(root);
  step(5);
  EXPECT_EQ(a->opacity(), 100);
  EXPECT_TRUE(b->isVisible());
  auto* other = create<Layer>();
  scene->addChild(other);
  other->addChild(root);
  // Goes on from 0.25 s to 0.45 s: opacity 180, and past the change at 0.4 s that hides the other
  // sprite.
  step(4);
  EXPECT_EQ(a->opacity(), 180) << "goes on under another parent";
  EXPECT_FALSE(b->isVisible());
  EXPECT_EQ(owner->ends, 0);
  step();
  EXPECT_EQ(owner->ends, 1);
  EXPECT_EQ(a->opacity(), 200);
  EXPECT_EQ(player->running(), "loop");
  step(8);
  EXPECT_EQ(owner->ends, 3) << "once for each round of a loop";
}

TEST_F(TimelinesTest, CompletionMayPlayAndReplaceItselfAndRemoveTheRoot) {
  scene->addChild(root);
  player->setCompleted(Callback<>(owner.get(), &Owner::playClose));
  step(10);
  EXPECT_EQ(player->running(), "close") << "wins over the loop that would follow";
  EXPECT_EQ(a->position(), (Vec2{10, 20}));
  // "close" moves the sprite from x = 10 to 110 in four steps, so it is at 60 after two.
  step(2);
  EXPECT_EQ(a->position(), (Vec2{60, 20}));
  step(2);
  // One end from playClose() and one from remove(); nothing follows "close", so no timeline runs
  // any more.
  EXPECT_EQ(owner->ends, 2);
  EXPECT_FALSE(root->parent());
  EXPECT_EQ(player->running(), "");
  EXPECT_EQ(a->position(), (Vec2{110, 20}));
}

TEST_F(TimelinesTest, StopsWhereItStandsAndResetsToTheStart) {
  scene->addChild(root);
  step(5);
  player->stop();
  step(20);
  EXPECT_EQ(player->running(), "");
  EXPECT_EQ(a->opacity(), 100);
  // Stopping is no completion, so the owner hears nothing.
  EXPECT_EQ(owner->ends, 0);
  player->reset();
  EXPECT_EQ(a->opacity(), 0);
  EXPECT_FALSE(player->play("no such timeline"));
}

TEST_F(TimelinesTest, LeavesAloneWhatTheGameTookOver) {
  scene->addChild(root);
  step(5);
  b->setVisible(false);  // no change is due before 0.4 s
  // At 0.3 s the timeline has nothing to change on this sprite, so it must not write the old
  // visibility again.
  step();
  EXPECT_FALSE(b->isVisible());
  b->removeFromParent();
  // Passes 0.4 s, when the change for the removed sprite is due, and reaches the end at 0.5 s all
  // the same.
  step(4);
  EXPECT_FALSE(b) << "a timeline keeps no node alive";
  EXPECT_EQ(owner->ends, 1);
}

}  // namespace
}  // namespace engine
