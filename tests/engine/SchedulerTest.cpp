/*
 * Checks what still runs once a callback cancels everything, ends the game or takes nodes away.
 * The tests queue work on the host's scheduler, let frames pass with step() and compare what was
 * noted down on the way. Notes are appended in the order of the calls, so one string shows both
 * what ran and when.
 */
#include "engine/system/Scheduler.h"

#include <string>
#include <thread>

#include "tests/engine/Fixture.h"

namespace engine {
namespace {

class Restarter : public Node {
 public:
  void restart(float) {
    calls += "restart ";
    host().scheduler().cancelAll();
    // Has to come after cancelAll(), which would drop it too; the same goes for startUpdate().
    host().scheduler().after(0, Callback<float>(this, &Restarter::greet));
    startUpdate();
  }
  void end(float) { host().end(); }
  void greet(float) { calls += "greet "; }
  void never(float) { calls += "never "; }
  void update(float) override { calls += "step "; }

  std::string calls;
};

using SchedulerTest = HostTest;

TEST_F(SchedulerTest, RestartDropsEverythingButWhatItAsksFor) {
  auto* node = create<Restarter>();
  auto* other = create<Restarter>();
  scene->addChild(node);
  scene->addChild(other);
  other->startUpdate();
  host.scheduler().after(0, Callback<float>(node, &Restarter::restart));
  host.scheduler().after(0, Callback<float>(other, &Restarter::never));
  // The first frame gives "restart step ": the new update runs in it already, while greet() waits
  // for the second frame, which adds "greet step ".
  step(2);
  EXPECT_EQ(node->calls, "restart step greet step ");
  EXPECT_EQ(other->calls, "");
}

TEST_F(SchedulerTest, NothingRunsBehindTheCallThatEndsTheGame) {
  auto* node = create<Restarter>();
  scene->addChild(node);
  node->startUpdate();
  host.scheduler().after(0, Callback<float>(node, &Restarter::end));
  host.scheduler().after(0, Callback<float>(node, &Restarter::never));
  step();
  EXPECT_EQ(node->calls, "");
}

TEST_F(SchedulerTest, RestartAlsoDropsWhatThreadsHandedOver) {
  std::string calls;
  std::thread([&] {
    host.scheduler().runOnMain([&] {
      calls += "restart ";
      host.scheduler().cancelAll();
      host.scheduler().runOnMain([&] { calls += "new "; });
    });
    // Queued behind the restart from the same thread, so it is still waiting when cancelAll() runs
    // and is dropped with the rest.
    host.scheduler().runOnMain([&] { calls += "old "; });
  }).join();
  step();
  EXPECT_EQ(calls, "restart ");
  step();
  EXPECT_EQ(calls, "restart new ");
}

class Stepper : public Node {
 public:
  void update(float) override {
    ++steps;
    if (stopsItself) stopUpdate();
    if (removes) removes->removeFromParent();
  }

  int steps = 0;
  bool stopsItself = false;
  Node* removes = nullptr;
};

TEST_F(SchedulerTest, StepsMayEndThemselvesAndOthers) {
  const Ref<Stepper> first = create<Stepper>();
  const Ref<Stepper> second = create<Stepper>();
  for (Stepper* node : {first.get(), second.get()}) {
    scene->addChild(node);
    node->startUpdate();
  }
  second->setVisible(false);
  step();
  EXPECT_EQ(second->steps, 1) << "hidden nodes go on";

  first->stopsItself = true;
  first->removes = second;
  // In the first of these frames the first node stops itself and removes the second before its
  // turn, so the second misses even that frame. The Ref keeps it alive without a parent.
  step(3);
  EXPECT_EQ(first->steps, 2);
  EXPECT_EQ(second->steps, 1);

  scene->addChild(second);
  step();
  EXPECT_EQ(second->steps, 2) << "goes on when it returns";
}

}  // namespace
}  // namespace engine
