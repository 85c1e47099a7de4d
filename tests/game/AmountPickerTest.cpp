/*
 * Drives the amount picker with fingers and typed text and compares the amount it then holds.
 * Every test starts from open(), which puts a fresh picker with its starting amount and its limit
 * alone into the scene; the test then touches the picker's nodes by name and steps the game before
 * it looks.
 */
#include "common/AmountPicker.h"

#include "tests/game/GameFixture.h"

namespace {

class AmountPickerTest : public GameTest {
 protected:
  AmountPicker* open(int amount, int most) {
    // Earlier pickers go first, because a test may open a second one and find() must not meet the
    // old one's nodes.
    scene->removeAllChildren();
    auto* picker = engine::create<AmountPicker>(amount, most);
    picker->setPosition(300, 300);
    scene->addChild(picker);
    step();
    return picker;
  }
  engine::Vec2 middleOf(std::string_view name) {
    const engine::Node* node = find(name);
    return node->toScreen({node->size().width / 2, node->size().height / 2});
  }
  void type(const char* text) {
    tap("editAmount");
    host.input().text(text);
    touch({10, 10});
  }
};

TEST_F(AmountPickerTest, AHeldButtonGoesOnToTheEnd) {
  const AmountPicker* picker = open(50, 100);
  const engine::Vec2 plus = middleOf("btnPlus");
  host.input().fingerDown(0, plus);
  step();
  const int first = picker->amount();
  EXPECT_LE(first, 51);
  for (int i = 0; i < 30; ++i) step();
  EXPECT_NEAR(picker->amount(), 50 + 20, 2);
  for (int i = 0; i < 60; ++i) step();
  EXPECT_EQ(picker->amount(), 100);
  host.input().fingerUp(0, plus);
  step();
  EXPECT_EQ(picker->amount(), 100);
  tap("btnMinus");
  EXPECT_EQ(picker->amount(), 99);
}

// The window is minimised, or news come.
TEST_F(AmountPickerTest, AButtonThatLosesItsFingerStops) {
  const AmountPicker* picker = open(50, 100);
  host.input().fingerDown(0, middleOf("btnPlus"));
  step();
  host.input().fingersCancelled();
  for (int i = 0; i < 30; ++i) step();
  EXPECT_EQ(picker->amount(), 50);
}

TEST_F(AmountPickerTest, TheSliderReachesBothEnds) {
  open(9, 9);
  EXPECT_FALSE(find("sprControl")) << "too few for it";
  const AmountPicker* picker = open(2500, 2500);
  // The scale isn't linear: half way, at 450, lies 500 of 2500 and not 1250. The left end means 1,
  // not 0.
  for (const auto& [x, amount] : {std::pair(0, 1), {450, 500}, {900, 2500}}) {
    host.input().fingerDown(0, middleOf("sprControl"));
    host.input().fingerMoved(0, {static_cast<float>(x), 330});
    host.input().fingerUp(0, {static_cast<float>(x), 330});
    step();
    EXPECT_EQ(picker->amount(), amount);
  }
}

TEST_F(AmountPickerTest, WhatIsTypedStaysWithinTheLimits) {
  const AmountPicker* picker = open(2500, 2500);
  struct Case {
    const char* typed;
    int amount;
  };
  // The order counts: the empty text leaves the 12 of the case before it, and 99999 ends at the
  // limit of 2500, which the refused 1a below then leaves alone.
  for (const auto& [typed, amount] :
       {Case{"1,000", 1000}, {"0", 1}, {" 12 ", 12}, {"", 12}, {"99999", 2500}}) {
    type(typed);
    EXPECT_EQ(picker->amount(), amount) << typed;
    EXPECT_FALSE(find("btnConfirm"));
  }
  type("1a");
  EXPECT_TRUE(find("btnConfirm"));
  EXPECT_EQ(picker->amount(), 2500);
}

}  // namespace
