/*
 * Scrolls lists by code, finger and wheel, and checks their offsets and the cells they ask for. A
 * Source serves as both data source and delegate: it notes each request and can run an action once
 * from inside a callback. add() puts a filled list into the scene, drag() and lift() play a finger
 * frame by frame, and asked() hands over the requests so far and clears them. The expected numbers
 * follow from cells of 140.
 */
#include <algorithm>
#include <functional>
#include <map>

#include "engine/input/Input.h"
#include "engine/input/ListView.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

// Cells of 140 along the list; notes which ones it is asked for.
class Source : public Object, public ListSource, public ListDelegate {
 public:
  int cellCount(ListView*) override { return count; }
  Size cellSize(ListView*, int) override { return {140, 140}; }
  ListCell* cellAt(ListView* list, int index) override {
    EXPECT_LT(index, count);
    asked.push_back(index);
    // The action is taken out before it runs. If it reloads the list, cellAt() is entered again,
    // and an action still in place would repeat without end.
    if (inCell) std::exchange(inCell, {})(list);
    // Two kinds of source: one keeps a cell for each index and hands out the same one again, the
    // other fills cells that the list has freed and makes a new one when there is none.
    if (keeps) {
      Ref<ListCell>& kept = cells[index];
      if (!kept) kept = create<ListCell>();
      return kept;
    }
    ListCell* cell = list->takeFreeCell();
    reused += cell != nullptr;
    return cell ? cell : create<ListCell>();
  }
  void scrolled(ListView* list) override {
    ++scrolls;
    // Stays true once the list has been past its end with no finger on it, which happens while it
    // springs back.
    beyondEndWhenLetGo = beyondEndWhenLetGo || (!list->isDragged() && list->offset().y > list->maxOffset().y);
    if (inScroll) std::exchange(inScroll, {})(list);
  }
  void cellTouched(ListView* list, ListCell*) override {
    if (inTap) std::exchange(inTap, {})(list);
  }

  int count = 10;
  bool keeps = false;
  std::map<int, Ref<ListCell>> cells;
  std::vector<int> asked;
  int reused = 0;
  int scrolls = 0;
  bool beyondEndWhenLetGo = false;
  std::function<void(ListView*)> inCell;
  std::function<void(ListView*)> inScroll;
  std::function<void(ListView*)> inTap;
};

class ListTest : public HostTest {
 protected:
  // The count and the direction have to be set before reload(), which works out the offsets and
  // asks for the first cells.
  ListView* add(Direction direction, Size view, int count) {
    source->count = count;
    auto* list = create<ListView>(source, view);
    list->setDirection(direction);
    list->setDelegate(source);
    scene->addChild(list);
    list->reload();
    return list;
  }
  std::vector<int> asked() { return std::exchange(source->asked, {}); }

  // Presses for one frame, then moves in equal parts, one a frame. With 0 frames it is only a
  // press. The finger stays down until lift().
  void drag(Vec2 from, Vec2 to, int frames) {
    host.input().fingerDown(0, from);
    step();
    for (int i = 1; i <= frames; ++i) {
      host.input().fingerMoved(0, from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
      step();
    }
  }
  void lift(Vec2 at) {
    host.input().fingerUp(0, at);
    step();
  }

  // The only owner of the source: the list doesn't keep it alive, and one test lets it go while a
  // list is still there.
  Ref<Source> source = make<Source>();
};

using Indices = std::vector<int>;

TEST_F(ListTest, OffsetsAndTheCellsAskedFor) {
  struct Case {
    Direction direction;
    float view;
    int count;
    float first, min, max;  // offsets: after a reload, and the limits
    Indices atStart;
    float moved;  // then the offset is set to this
    Indices then;
  };
  using enum Direction;
  // The limit is the view less the content: 1080 - 20 * 140 = -1720. A vertical list starts at
  // that limit, with row 0 at the top, and 460 shows parts of four rows. Moved by 140 from -940 to
  // -800 it needs row 4 alone, since rows already in sight aren't asked for again. Two rows in 460
  // leave 180 as the only offset, and values outside the limits are clamped.
  const Case cases[] = {
      // direction, view, cells, first, min, max, asked at the start, moved to, asked then
      {Horizontal, 1080, 20, 0, -1720, 0, {0, 1, 2, 3, 4, 5, 6, 7}, -280, {8, 9}},
      {Horizontal, 1080, 20, 0, -1720, 0, {0, 1, 2, 3, 4, 5, 6, 7}, -1720, {12, 13, 14, 15, 16, 17, 18, 19}},
      {Horizontal, 1080, 3, 0, 0, 0, {0, 1, 2}, -140, {}},
      {Horizontal, 280, 2, 0, 0, 0, {0, 1}, 9999, {}},
      {Vertical, 460, 10, -940, -940, 0, {0, 1, 2, 3}, 0, {6, 7, 8, 9}},
      {Vertical, 460, 10, -940, -940, 0, {0, 1, 2, 3}, -800, {4}},
      {Vertical, 460, 10, -940, -940, 0, {0, 1, 2, 3}, -99999, {}},
      {Vertical, 460, 2, 180, 180, 180, {0, 1}, 0, {}},
      {Vertical, 460, 0, 460, 460, 460, {}, 0, {}},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(testing::Message() << "case " << &each - cases);
    const bool horizontal = each.direction == Horizontal;
    const auto along = [&](Vec2 offset) { return horizontal ? offset.x : offset.y; };
    ListView* list =
        add(each.direction, horizontal ? Size{each.view, 200} : Size{200, each.view}, each.count);
    EXPECT_EQ(asked(), each.atStart);
    EXPECT_EQ(along(list->offset()), each.first);
    EXPECT_EQ(along(list->minOffset()), each.min);
    EXPECT_EQ(along(list->maxOffset()), each.max);
    list->setOffset(horizontal ? Vec2{each.moved, 0} : Vec2{0, each.moved});
    EXPECT_EQ(asked(), each.then);
    list->reload();
    // A reload goes back to the start and asks for each cell in sight again, also for those it
    // had.
    EXPECT_EQ(asked(), each.atStart);
  }
}

TEST_F(ListTest, RowsHangFromTheTop) {
  ListView* list = add(Direction::Vertical, {200, 460}, 2);
  // The upper edge of a row is at 140 in its own units; it meets the top of the view at 460, and
  // the next row's at 320.
  EXPECT_EQ(list->cellInSight(0)->toScreen({0, 140}), (Vec2{0, 460}));
  EXPECT_EQ(list->cellInSight(1)->toScreen({0, 140}), (Vec2{0, 320}));
}

TEST_F(ListTest, CellsThatLeftAreUsedAgainOrHandedBackWhole) {
  ListView* list = add(Direction::Vertical, {200, 280}, 10);
  list->setOffset({0, 0});
  // Two rows fill the view of 280. At the far end two others are needed, and both are made from
  // the two that left.
  EXPECT_EQ(source->reused, 2);

  source->keeps = true;
  list->reload();
  ListCell* first = list->cellInSight(0);
  // A mark on the cell, to see that the list hands it back with its children when the row returns.
  first->addChild(create<Node>(), 0, 5);
  list->setOffset({0, 0});
  step();
  EXPECT_FALSE(first->isRunning());
  list->reload();
  EXPECT_EQ(list->cellInSight(0), first);
  EXPECT_TRUE(first->child(5));
  while (const ListCell* free = list->takeFreeCell())
    EXPECT_FALSE(free->isRunning()) << "a cell in sight isn't free";
}

TEST_F(ListTest, ForgetsCellsThatItsSourceReplaces) {
  ListView* list = add(Direction::Vertical, {200, 280}, 10);
  source->keeps = true;
  std::vector<Weak<ListCell>> made;
  // Each round the source drops its cells and makes new ones. A list that held on to the old ones
  // would keep all ten alive.
  for (int fill = 0; fill < 10; ++fill) {
    source->cells.clear();
    list->reload();
    made.emplace_back(list->cellInSight(0));
  }
  step();
  EXPECT_LE(std::ranges::count_if(made, [](const auto& cell) { return cell.get() != nullptr; }), 2);
}

// Its source replaces a cell or loses some, while the player looks.
TEST_F(ListTest, ARefreshedListLeavesWhatIsStillThereUnderTheFinger) {
  source->keeps = true;
  for (const Direction direction : {Direction::Horizontal, Direction::Vertical}) {
    ListView* list = add(direction, {280, 280}, 10);
    // The distance from the start of the list, which is offset 0 when horizontal and the lowest
    // offset when vertical.
    const auto passed = [&] {
      return (list->offset() - (list->isHorizontal() ? Vec2{} : list->minOffset())).length();
    };
    drag({150, 150}, direction == Direction::Horizontal ? Vec2{10, 150} : Vec2{150, 290}, 5);
    ASSERT_EQ(passed(), 140);
    const Ref<ListCell> stays = list->cellInSight(1);
    // Held so that the old cell lives on; otherwise the new one could get its address and the
    // comparison would mean nothing.
    const Ref<ListCell> goes = list->cellInSight(2);
    const Vec2 place = stays->toScreen({});
    source->cells.erase(2);
    // With 7 rows the lowest offset of a vertical list changes from -1120 to -700. The offset must
    // move along, or cell 1 would jump under the finger.
    source->count = 7;
    list->refresh();
    EXPECT_EQ(list->cellInSight(1), stays);
    EXPECT_EQ(stays->toScreen({}), place);
    EXPECT_TRUE(list->cellInSight(2) && list->cellInSight(2) != goes);
    EXPECT_TRUE(list->isDragged());
    lift({150, 150});
    step(40);

    // Two cells fill the view exactly, so the scrolled distance has to fall back to 0.
    source->count = 2;
    list->refresh();
    EXPECT_EQ(passed(), 0) << "there is nothing to see further on";
    EXPECT_EQ(list->cellInSight(1), stays);
    list->removeFromParent();
    source->cells.clear();
  }
}

TEST_F(ListTest, RowsThatVanishedAreNotAskedFor) {
  ListView* list = add(Direction::Vertical, {200, 280}, 10);
  asked();
  // The list isn't told and still reckons with ten rows. It has to check the count before it asks,
  // as Source reports an index beyond it as a failure.
  source->count = 4;
  list->setOffset({0, -840});  // rows 2 and 3
  EXPECT_EQ(asked(), (Indices{2, 3}));
  list->setOffset({0, 0});  // 8 and 9
  EXPECT_EQ(asked(), Indices{});
}

TEST_F(ListTest, SurvivesWhatItsCallbacksDo) {
  const auto reload = [](ListView* list) { list->reload(); };
  const auto removeAndReload = [](ListView* list) {
    list->removeFromParent();
    list->reload();
  };
  for (const std::function<void(ListView*)>& act :
       {std::function<void(ListView*)>(reload), {removeAndReload}}) {
    // This Ref keeps the list alive after an action has taken it out of the scene.
    const Ref<ListView> list = add(Direction::Vertical, {200, 460}, 10);
    source->inCell = act;
    list->setOffset({0, 0});
    // The move was to the far end, but the reload inside the callback returns to the start. The
    // outer call must not go on to lay out rows 6 to 9 after it.
    EXPECT_TRUE(list->cellInSight(0)) << "the reload inside wins";
    EXPECT_EQ(list->cellInSight(9), nullptr);
    if (!list->isRunning()) scene->addChild(list);

    source->inScroll = act;
    drag({50, 50}, {50, 350}, 3);
    lift({50, 350});
    if (!list->isRunning()) scene->addChild(list);
    step(30);

    source->inTap = act;
    // A press without movement, lifted at the same place, is a tap.
    drag({50, 50}, {50, 50}, 0);
    lift({50, 50});
    EXPECT_FALSE(source->inTap) << "the tap was reported";
    list->removeFromParent();
    step();
  }
  // Closed for good while it is dragged.
  const Weak<ListView> closed = add(Direction::Vertical, {200, 460}, 10);
  source->inScroll = [](ListView* list) { list->removeFromParent(); };
  drag({50, 50}, {50, 350}, 3);
  lift({50, 350});
  EXPECT_FALSE(closed);
  // A source that is gone is a list without rows.
  ListView* list = add(Direction::Vertical, {200, 460}, 10);
  source = nullptr;
  step();
  list->reload();
  EXPECT_EQ(list->contentSize().height, 0);
}

TEST_F(ListTest, FollowsTheFingerThenGlidesAndSpringsBack) {
  ListView* list = add(Direction::Vertical, {200, 460}, 20);
  const float start = list->minOffset().y;
  drag({50, 50}, {50, 350}, 6);
  EXPECT_TRUE(list->isDragged());
  EXPECT_FLOAT_EQ(list->offset().y, start + 300);
  lift({50, 350});
  EXPECT_FALSE(list->isDragged());
  step(40);
  const float glided = list->offset().y;
  // Let go in motion, it glides more than 50 beyond the 300 of the drag, yet stops before the end
  // at offset 0.
  EXPECT_GT(glided, start + 350);
  EXPECT_LT(glided, 0);

  // A finger that rests first leaves the list where it is.
  drag({50, 350}, {50, 250}, 4);
  // Three frames without movement use up the finger's speed, so lifting it starts no glide and the
  // list stays at exactly 100 less.
  step(3);
  lift({50, 250});
  step(10);
  EXPECT_FLOAT_EQ(list->offset().y, glided - 100);

  list->setOffset({0, 0});
  drag({50, 50}, {50, 250}, 4);
  // The finger can pull the list past its last offset, 0; it springs back only after it is let go.
  EXPECT_GT(list->offset().y, 50);
  EXPECT_FALSE(source->beyondEndWhenLetGo);
  lift({50, 250});
  step(40);
  EXPECT_EQ(list->offset().y, 0);
  EXPECT_TRUE(source->beyondEndWhenLetGo) << "the way back is reported too";
  const int scrolls = source->scrolls;
  step(5);
  EXPECT_EQ(source->scrolls, scrolls) << "a list at rest is silent";
}

TEST_F(ListTest, WhoStopsItTapsNoCell) {
  ListView* list = add(Direction::Vertical, {200, 460}, 20);
  source->inTap = [](ListView*) {};
  drag({50, 50}, {50, 350}, 3);
  lift({50, 350});
  const Vec2 glided = list->offset();
  // This press catches the list while it glides: it stops where it is, and the touch counts as
  // stopping and not as a tap.
  drag({50, 50}, {50, 50}, 0);
  lift({50, 50});
  step(10);
  EXPECT_EQ(list->offset(), glided);
  EXPECT_TRUE(source->inTap) << "no tap was reported";

  // Nobody waits until it has quite come to rest.
  drag({50, 50}, {50, 350}, 3);
  lift({50, 350});
  // After 20 steps the list still creeps, as the next check shows, but slowly enough that a press
  // is taken as a tap again.
  step(20);
  const Vec2 slow = list->offset();
  step();
  EXPECT_NE(list->offset(), slow);
  drag({50, 50}, {50, 50}, 0);
  lift({50, 50});
  EXPECT_FALSE(source->inTap);
}

TEST_F(ListTest, TheWheelScrollsTheOneUnderThePointer) {
  for (const Direction direction : {Direction::Horizontal, Direction::Vertical}) {
    ListView* list = add(direction, {300, 300}, 10);
    const Vec2 start = list->offset();
    const auto turned = [&](Vec2 pointer, float notches) {
      host.input().wheelTurned(pointer, notches);
      for (int i = 0; i < 10; ++i) step();
      return (list->offset() - start).length();
    };
    // One notch is 100, and ten frames are enough to get there. Ten cells in a view of 300 can
    // move 1400 - 300 = 1100 at most, and a pointer at 350 is outside the view.
    EXPECT_EQ(turned({150, 150}, -2), 200);
    EXPECT_EQ(turned({350, 150}, -2), 200) << "beside it";
    EXPECT_EQ(turned({150, 150}, -100), 1100) << "at its end";
    EXPECT_EQ(turned({150, 150}, 100), 0);
    list->removeFromParent();
  }
}

TEST_F(ListTest, QuickTurnsOfTheWheelAddUp) {
  ListView* list = add(Direction::Vertical, {300, 300}, 10);
  const Vec2 start = list->offset();
  // The turns come a frame apart, before the movement of the last one has ended. Each must add to
  // the place aimed at and not to the offset reached so far, or less than 300 would come out.
  for (int i = 0; i < 3; ++i) {
    host.input().wheelTurned({150, 150}, -1);
    step();
  }
  step(10);
  EXPECT_EQ((list->offset() - start).length(), 300);
}

TEST_F(ListTest, MovesToAnOffsetInTheTimeAskedFor) {
  ListView* list = add(Direction::Horizontal, {280, 200}, 10);
  // One second is 20 steps: after ten the list is on its way and after twenty at its end. With a
  // time of 0 it is there at once.
  list->setOffset({-1120, 0}, 1);
  step(10);
  EXPECT_LT(list->offset().x, 0);
  EXPECT_GT(list->offset().x, -1120);
  step(10);
  EXPECT_EQ(list->offset().x, -1120);
  list->setOffset({0, 0}, 0);
  EXPECT_EQ(list->offset().x, 0);
}

// A screen's own list pauses its layout while it reloads.
class PausingList : public ListView {
 public:
  bool paused = false;

 protected:
  // The base class asks for cells from here, so a reload while paused leaves the list without any.
  void scrolled() override {
    if (!paused) ListView::scrolled();
  }
};

TEST_F(ListTest, ReloadedWhilePausedGetsItsCellsWithTheNextOffset) {
  auto* list = create<PausingList>(source, Size{280, 200});
  scene->addChild(list);
  list->paused = true;
  list->reload();
  EXPECT_EQ(asked(), Indices{});
  list->paused = false;
  // Setting the same offset again must still lead to scrolled(), or the list would stay empty
  // after the pause. The view of 280 then takes cells 0 and 1.
  list->setOffset(list->offset());
  EXPECT_EQ(asked(), (Indices{0, 1}));
}

}  // namespace
}  // namespace engine
