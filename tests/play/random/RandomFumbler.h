/*
 * Sends finger events straight to the input, mixed with single frames in which answers may be held
 * back. Half of the turns are left to RandomVisitor; in the others fumble() and pass() alternate
 * while the restaurant is open. m_fingers remembers which fingers are down between deeds. In the
 * end they are lifted, and no button may still be pressed.
 */
#pragma once

#include <array>

#include "tests/play/random/RandomVisitor.h"

// Somebody with three fingers and no patience. They press several things at once, slide off them, lose the
// window or close what they press, and don't wait for an answer.
class RandomFumbler : public RandomVisitor {
 protected:
  void act() override {
    if (draw(1) == 0) return RandomVisitor::act();
    for (int deeds = draw(20); deeds >= 0 && isOpen(); --deeds) {
      fumble();
      pass();
    }
    // Fingers still down would rightly keep buttons pressed, so they go up before the check.
    for (std::size_t finger = 0; finger < m_fingers.size(); ++finger)
      if (m_fingers[finger]) lift(finger);
    can("frames 3");
    if (isOpen() && host->runningScene()) expectNothingPressed(*host->runningScene());
  }

 private:
  bool isOpen() const { return !host->hasEnded() && ownRestaurant(); }

  void fumble() {
    const auto finger = static_cast<std::size_t>(draw(static_cast<int>(m_fingers.size()) - 1));
    switch (draw(19)) {
      case 0:
        return void(can("back"));
      case 1:
        host->input().fingersCancelled();
        return minimise();
      default:
        if (!m_fingers[finger]) return touch(finger);
        draw(1) ? lift(finger) : slide(finger);
    }
  }
  // An answer may take its time.
  void pass() {
    const bool isAnswered = draw(1) == 0;
    host->http().hold(!isAnswered);
    can(isAnswered ? "frames 1" : "rush 1");
    // Released at once, so that no later step waits for an answer held here.
    host->http().hold(false);
  }

  void touch(std::size_t finger) {
    const std::vector<engine::Button*> all = buttons();
    // One touch in four, or each when there are no buttons, goes elsewhere. middleInSight() is
    // dereferenced unchecked, so it must find a place for whatever buttons() returns.
    m_fingers[finger] = all.empty() || draw(3) == 0 ? (openedPopup<Setting>() ? engine::Vec2{} : anyThing())
                                                    : *app::middleInSight(*anyOf(all));
    note(finger, "+");
    host->input().fingerDown(static_cast<long>(finger), *m_fingers[finger]);
  }
  void slide(std::size_t finger) {
    m_fingers[finger] = anywhere();
    note(finger, "~");
    host->input().fingerMoved(static_cast<long>(finger), *m_fingers[finger]);
  }
  void lift(std::size_t finger) {
    // Noted first, because note() reads the place that the exchange then empties.
    note(finger, "-");
    host->input().fingerUp(static_cast<long>(finger), *std::exchange(m_fingers[finger], {}));
  }
  void note(std::size_t finger, const char* deed) {
    m_played += app::fill("# finger {}{} {}\n", finger, deed, at(*m_fingers[finger]));
  }

  void expectNothingPressed(const engine::Node& node) {
    const auto* button = dynamic_cast<const engine::Button*>(&node);
    // The name is only read when the check fails, and then button isn't null.
    EXPECT_FALSE(button && button->isPressed()) << button->name() << "\n" << m_played;
    for (const engine::Node* child : node.children()) expectNothingPressed(*child);
  }

  std::array<std::optional<engine::Vec2>, 3> m_fingers;  // where they lie
};
