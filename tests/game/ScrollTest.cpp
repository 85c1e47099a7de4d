/*
 * Opens lists of a known size and checks how their scrollbar, arrows, thumb and paging answer to
 * scrolling. Shelf is a sideways list of blank cells in a view 1060 wide, so n cells that overflow
 * it end at the offset 1060 - n * 100, below 0. Rows does the same for a popup whose list runs
 * downwards, and counts the rows it is asked to make. Each test opens its own list, moves it by
 * offset, button, finger or row, and reads back where it stands.
 */
#include "common/QtScroll.h"

#include "common/ListScreen.h"
#include "engine/node/Sprite.h"
#include "tests/game/GameFixture.h"

namespace {

using engine::ButtonEvent;

constexpr float CELL = 100;

class Shelf : public QtScroll {
 public:
  bool init(int cells) {
    QtScroll::init();
    count = cells;
    addLayout(engine::readLayout("ccb/scrollbar.ccbi", scrollBindings()));
    m_list = engine::create<QtList>(this, engine::Size{1060, 400});
    m_list->setDelegate(this);
    m_list->setPosition(0, 100);
    addChild(m_list);
    // Reloading asks the delegate for its cells, so the count and the delegate have to be set
    // before.
    m_list->reload();
    setEventListener(true);
    return true;
  }
  int cellCount(engine::ListView*) override { return count; }
  engine::Size cellSize(engine::ListView*, int) override { return {CELL, 400}; }
  engine::ListCell* cellAt(engine::ListView*, int) override { return engine::create<engine::ListCell>(); }

  using QtScroll::m_btnLeft;
  using QtScroll::m_btnRight;
  using QtScroll::m_layerScrollbar;
  using QtScroll::m_list;
  using QtScroll::m_sprScrollbarThumb;
  int count = 0;
};

class ScrollTest : public GameTest {
 protected:
  Shelf* open(int cells) {
    auto* shelf = engine::create<Shelf>(cells);
    scene->addChild(shelf);
    return shelf;
  }
};

TEST_F(ScrollTest, TheThumbShowsHowMuchOfTheListIsSeen) {
  struct Case {
    int cells;
    float width;  // 0: hidden
  };
  // 10 cells are 1000 wide and fit into 1060. 200 cells are ten times as long as 20, but the thumb
  // doesn't shrink to a tenth, about 56: it stays at 68, wide enough to grab.
  for (const Case& each : {Case{10, 0}, Case{20, 561}, Case{200, 68}}) {
    const Shelf* shelf = open(each.cells);
    EXPECT_EQ(shelf->m_layerScrollbar->isVisible(), each.width > 0) << each.cells;
    if (each.width > 0) {
      EXPECT_EQ(shelf->m_sprScrollbarThumb->size().width, each.width) << each.cells;
    }
  }
}

// The content is wider than the track, but the view shows all of it: there is nothing to scroll, and nothing
// to divide by.
TEST_F(ScrollTest, AListThatFitsItsViewHasNoScrollbar) {
  Shelf* shelf = open(11);
  // 11 cells make 1100: too wide for the 1060 that init gave the list, but exactly the new width.
  shelf->m_list->setSize({1100, 400});
  shelf->m_list->reload();
  EXPECT_FALSE(shelf->m_layerScrollbar->isVisible());
}

TEST_F(ScrollTest, ArrowsShowAwayFromTheEndsAndJumpThere) {
  const Shelf* shelf = open(50);
  // The left arrow needs more than 100 of scrolling, so -100 still hides it and -101 shows it.
  shelf->m_list->setOffset({-100, 0});
  EXPECT_FALSE(shelf->m_btnLeft->isVisible());
  shelf->m_list->setOffset({-101, 0});
  EXPECT_TRUE(shelf->m_btnLeft->isVisible());
  tap("btnRight");
  EXPECT_EQ(shelf->m_list->offset().x, 1060 - 50 * CELL);
  EXPECT_FALSE(shelf->m_btnRight->isVisible());
  tap("btnLeft");
  EXPECT_EQ(shelf->m_list->offset().x, 0);
}

TEST_F(ScrollTest, TheThumbDragsTheListBetweenItsEnds) {
  const Shelf* shelf = open(50);
  const engine::Vec2 thumb = shelf->m_layerScrollbar->toScreen(shelf->m_sprScrollbarThumb->position());
  // Each touch gets a frame of its own. The offset is read while the finger is still down, so that
  // letting go has no part in it.
  const auto drag = [&](float upwards, float sideways) {
    host.input().fingerDown(0, thumb + engine::Vec2{0, upwards});
    step();
    host.input().fingerMoved(0, thumb + engine::Vec2{sideways, upwards});
    step();
    const float offset = shelf->m_list->offset().x;
    host.input().fingerUp(0, thumb);
    step();
    return offset;
  };
  // The thumb can be caught up to 10 above its picture. The miss comes first: it leaves the list
  // at 0, and the thumb where it was measured.
  const float aboveBox = shelf->m_sprScrollbarThumb->size().height / 2;
  EXPECT_EQ(drag(aboveBox + 11, 300), 0) << "beside the thumb";
  EXPECT_EQ(drag(aboveBox + 10, 5000), 1060 - 50 * CELL) << "beyond the right end";
}

TEST_F(ScrollTest, AListKnowsWhichWayItWasScrolled) {
  QtList* list = open(50)->m_list;
  list->setOffset({-10, 0});
  EXPECT_EQ(list->way(), QtList::Way::None);
  // The way is told from the last offset, not from the start: -30 is still left of 0, but 20 back
  // from -50. The first move, of 10, is too short to count.
  list->setOffset({-50, 0});
  EXPECT_EQ(list->way(), QtList::Way::Left);
  list->setOffset({-30, 0});
  EXPECT_EQ(list->way(), QtList::Way::Right);
}

TEST_F(ScrollTest, AListTurnsWholePages) {
  QtList* list = open(30)->m_list;
  // 3000 / 1060 is 2.8, which makes three pages. Offsets beyond either end count as the first or
  // last page.
  EXPECT_EQ(list->getTotalPage(), 3);
  list->setOffset({500, 0});
  EXPECT_EQ(list->getPage(), 1);
  list->setOffset({-9000, 0});
  EXPECT_EQ(list->getPage(), 3);

  list->setOffset({0, 0});
  list->plusPage();
  step(25);
  EXPECT_EQ(list->offset().x, -1060);
  list->setOffset({-1100, 0});
  list->minusPage();
  step(25);
  EXPECT_EQ(list->offset().x, -1100) << "between two pages";
}

// --- A list that runs from the top down ---

class Rows : public ListScreen {
 public:
  bool init(int rows) {
    count = rows;
    return read("ccb/achievement/mission.ccbi");
  }
  int cellCount(engine::ListView*) override { return count; }
  engine::ListCell* makeRow(int) override {
    ++made;
    return engine::create<engine::ListCell>();
  }

  using ListScreen::fillList;
  int count = 0;
  int made = 0;
};

TEST_F(ScrollTest, ALongListOpensWithARowInItsMiddle) {
  auto* screen = openPopupOver<Rows>(scene, 20);
  const auto passed = [&](int row) {
    // The list is looked up again after each filling, so the test doesn't rely on the old one
    // being kept.
    screen->fillList(row);
    const auto* list = dynamic_cast<QtList*>(find("layerList")->children().front().get());
    return list->getScrollY();
  };
  EXPECT_EQ(passed(0), 0);
  const float top = find("sprScrollbarThumb")->y();
  EXPECT_EQ(passed(1), 0);
  // The view is 440 high and a row 140, which leaves 150 above a row in the middle. Row 1 would
  // need 140 - 150 = -10 and stays at 0; row 19 would need 2510 and stops at the end, 2360.
  EXPECT_EQ(passed(6), 6 * 140 - 150);
  const float between = find("sprScrollbarThumb")->y();
  EXPECT_EQ(passed(19), 20 * 140 - 440);
  EXPECT_GT(top, between);
  EXPECT_GT(between, find("sprScrollbarThumb")->y());

  screen->made = 0;
  passed(0);
  EXPECT_EQ(screen->made, 4) << "only what is in sight";
}

}  // namespace
