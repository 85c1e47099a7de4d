/*
 * Checks how long nodes live and when scheduled calls reach them. A node taken out of the scene
 * survives until the frame ends, callbacks tell whether their target still lived, and the
 * scheduler counts only while the target is in the scene. The expected numbers rest on a step of a
 * twentieth of a second.
 */
#include "engine/base/Callback.h"
#include "engine/system/Scheduler.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

class Popup : public Node {
 public:
  ~Popup() override { ++deaths; }

  void close() {
    removeFromParent();
    // Still ours for this frame: reading a field after closing is what every screen does.
    ++calls;
  }
  void count() { ++calls; }
  void countSeconds(float) { ++calls; }
  // Asks for itself again from inside its own call, which with a delay of 0 must mean the next
  // frame and not an endless loop in this one.
  void askAgain(float) {
    ++calls;
    host().scheduler().after(0, Callback<float>(this, &Popup::askAgain));
  }

  int calls = 0;
  static inline int deaths = 0;  // some die with the host, after the test's own variables
};

class LifetimeTest : public HostTest {
 protected:
  // The count is static and nodes of an earlier test may have raised it, so each test starts from
  // 0.
  LifetimeTest() { Popup::deaths = 0; }
};

TEST_F(LifetimeTest, ClosedPopupLivesToTheEndOfTheFrame) {
  auto* popup = make<Popup>();
  scene->addChild(popup);
  step();
  ASSERT_EQ(Popup::deaths, 0);

  const Weak<Popup> handle = popup;
  const Callback<> close(popup, &Popup::close);
  // A callback returns whether its target was there to be called: true now, false once the popup
  // has died.
  EXPECT_TRUE(close());
  EXPECT_EQ(popup->calls, 1);
  step();
  EXPECT_EQ(Popup::deaths, 1);
  EXPECT_FALSE(handle);
  EXPECT_FALSE(close());
}

TEST_F(LifetimeTest, DetachedNodeIsKeptByAddingItAgain) {
  auto* tab = make<Popup>();
  scene->addChild(tab, 3, 7);
  tab->removeFromParent();
  // Added again without z or tag, the node keeps the 3 and 7 it had before.
  scene->addChild(tab);
  step();
  EXPECT_EQ(Popup::deaths, 0);
  EXPECT_EQ(scene->child(7), tab);
  EXPECT_EQ(tab->z(), 3);
}

TEST_F(LifetimeTest, OneShotWaitsForItsNodeToRun) {
  const Ref<Popup> popup = make<Popup>();
  host.scheduler().after(1, Callback<float>(popup.get(), &Popup::countSeconds));
  // Two seconds outside the scene don't count; the one-second delay starts when the node enters
  // and ends with its 20th step.
  step(40);
  EXPECT_EQ(popup->calls, 0) << "counts from its entry";

  scene->addChild(popup);
  step(19);
  EXPECT_EQ(popup->calls, 0);
  step();
  EXPECT_EQ(popup->calls, 1);
}

TEST_F(LifetimeTest, AskingAgainReplacesAndNeverRunsInTheSameFrame) {
  const Ref<Popup> popup = make<Popup>();
  scene->addChild(popup);
  host.scheduler().after(0.2F, Callback<float>(popup.get(), &Popup::countSeconds));
  step(3);
  // 0.2 seconds are four steps. The second request replaces the first, so the count starts again
  // and the call comes at step seven, once and not twice.
  host.scheduler().after(0.2F, Callback<float>(popup.get(), &Popup::countSeconds));
  step(3);
  EXPECT_EQ(popup->calls, 0);
  step();
  EXPECT_EQ(popup->calls, 1);

  host.scheduler().after(0, Callback<float>(popup.get(), &Popup::askAgain));
  // One call in each of the five steps, on top of the one before, makes 6.
  step(5);
  EXPECT_EQ(popup->calls, 6);
  host.scheduler().cancelAll();
  step(5);
  EXPECT_EQ(popup->calls, 6);
}

TEST_F(LifetimeTest, EqualZKeepsTheOrderOfAdding) {
  Node* first = create<Node>();
  Node* second = create<Node>();
  scene->addChild(first, 1);
  scene->addChild(second, 1);
  first->setZ(1381);
  EXPECT_EQ(scene->children().back(), first);
  // Back at an equal z, the order of adding decides again and not the order of the setZ() calls,
  // so first returns to its place before second.
  first->setZ(1);
  EXPECT_EQ(scene->children().back(), second);
}

}  // namespace
}  // namespace engine
