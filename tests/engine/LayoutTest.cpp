/*
 * Reads layout files into node trees and checks how they bind to a screen, fit other window sizes,
 * change language and report faults. readLayout() fills the Weak members named in Bindings and
 * connects selectors, namedNode() finds nodes through the root, and layOut() fits an open page
 * again. LayoutTest supplies a screen and the log, and PageTest adds a page in the scene. The
 * parser tests need no host: they give text to parseLayout() and look at the plan or the error.
 */
#include "engine/node/Layout.h"

#include "engine/input/EditBox.h"
#include "engine/input/ListView.h"
#include "engine/node/LayoutPlan.h"
#include "engine/node/Layouts.h"
#include "engine/node/Sprite.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/LogLines.h"

namespace engine {
namespace {

// Stands for a game screen: its Weak members are filled by name and become empty when their node
// dies. Both selectors lead to the same counter, so two presses show that both were connected.
class Screen : public Object {
 public:
  Bindings bindings() {
    return Bindings()
        .member("labelTitle", title)
        .member("btnClose", close)
        .member("btnConfirm", confirm)
        .member("btnUnknown", unknown)
        .member("sprGlow", glow)
        .member("partSmoke", smoke)
        .selector("confirmClicked", this, &Screen::pressed)
        .selector("closeClicked", this, &Screen::pressed);
  }
  void pressed(Object*, ButtonEvent) { ++presses; }

  Weak<Label> title;
  Weak<Button> close, confirm, unknown;
  Weak<Sprite> glow;
  Weak<Particles> smoke;
  int presses = 0;
};

class LayoutTest : public HostTest {
 protected:
  LogLines log;
  Ref<Screen> screen = make<Screen>();
};

TEST_F(LayoutTest, BindsMembersAndSelectorsOfAScreenAndItsIncludes) {
  // The file is asked for with the ending .ccbi, though the reader's messages about faults inside
  // a file name a .layout.
  Node* root = readLayout("ccb/sample_popup.ccbi", screen->bindings());
  ASSERT_TRUE(root);
  EXPECT_EQ(root->size(), (Size{1080, 720}));
  EXPECT_EQ(root->anchor(), (Vec2{0.5F, 0.5F}));
  EXPECT_FALSE(root->parent());

  ASSERT_TRUE(screen->title);
  EXPECT_EQ(screen->title->text(), "안녕하세요\n\"Hello\" \\o/");
  EXPECT_EQ(screen->title->fontSize(), 28);
  EXPECT_EQ(screen->title->color(), (Color{0xff, 0xf8, 0xe0}));

  ASSERT_TRUE(screen->glow);
  EXPECT_EQ(screen->glow.get(), root->child(999));
  EXPECT_EQ(screen->glow->anchor(), (Vec2{0.5F, 0.5F}));
  EXPECT_EQ(screen->glow->scaleX(), -1);
  EXPECT_FALSE(screen->glow->isVisible());
  EXPECT_TRUE(screen->smoke) << "a missing picture shows nothing, but the node is there";

  ASSERT_TRUE(screen->close && screen->confirm && screen->unknown);
  // The root is 1080 by 720 with its anchor in the middle, so this puts its lower left corner at
  // 0,0 and screen points equal points in the layout.
  root->setPosition(540, 360);
  EXPECT_EQ(screen->close->toScreen(Vec2{40, 40}), (Vec2{1010, 650}));
  EXPECT_TRUE(screen->close->isBelow(root->child(12)));
  // Calls the handlers directly, without touch input, so only the binding is tested.
  screen->close->handler()(nullptr, ButtonEvent::ReleaseInside);
  screen->confirm->handler()(nullptr, ButtonEvent::ReleaseInside);
  EXPECT_EQ(screen->presses, 2);
  // A selector that the screen doesn't offer leaves the button without a handler, but its name can
  // still be read. It isn't logged as a layout fault either, as the last check shows.
  EXPECT_FALSE(screen->unknown->handler());
  EXPECT_EQ(screen->unknown->selector(), "nobodyKnowsThis");
  EXPECT_FALSE(LogLines::contains("layout"));
}

TEST_F(LayoutTest, FindsNodesByNameWhereverTheyStand) {
  const Ref<Node> root = readLayout("ccb/sample_popup.ccbi", screen->bindings());
  EXPECT_EQ(namedNode(root, "labelTitle"), screen->title.get());
  EXPECT_EQ(namedNode(root, "btnClose"), screen->close.get()) << "of an include";
  EXPECT_EQ(namedNode(root, "btnAbsent"), nullptr);
  EXPECT_EQ(namedNode(root, ""), nullptr);

  const Ref<Node> elsewhere = create<Node>();
  // The node now hangs under another parent and the old root still finds it: names belong to the
  // layout that was read, not to the present tree.
  elsewhere->addChild(screen->glow);
  EXPECT_EQ(namedNode(root, "sprGlow"), screen->glow.get());
  // The layout's names don't own their nodes. Once the frame has ended nobody holds the sprite,
  // and the lookup gives null instead of a dangling pointer.
  elsewhere->removeAllChildren();
  step();
  EXPECT_EQ(namedNode(root, "sprGlow"), nullptr) << "it no longer exists";

  EXPECT_EQ(namedNode(elsewhere, "sprGlow"), nullptr) << "no layout's root";
  EXPECT_EQ(namedNode(nullptr, "sprGlow"), nullptr);
}

TEST_F(LayoutTest, NameOnAnotherKindLeavesTheMemberEmptyAndNamesTheAskingLine) {
  // Both members start out filled, to tell the two cases apart: a name that belongs to another
  // kind empties the member, while a name the file lacks leaves it as it was. That lets several
  // files fill one screen in turn.
  Weak<Sprite> title = create<Sprite>();
  Weak<Label> absent = create<Label>();
  const Label* before = absent;
  EXPECT_TRUE(readLayout("ccb/sample_popup.ccbi",
                         Bindings().member("labelTitle", title).member("labelAbsent", absent)));
  EXPECT_FALSE(title);
  EXPECT_EQ(absent, before) << "a later file clears nothing that it doesn't hold";
  // The log also names the source file of the Bindings call, so that the asking code can be found.
  EXPECT_TRUE(LogLines::contains("LayoutTest.cpp:"));
  EXPECT_TRUE(LogLines::contains("ccb/sample_popup.ccbi: labelTitle is a label"));
  EXPECT_TRUE(LogLines::contains("ccb/sample_popup.ccbi: labelAbsent isn't there"));
}

TEST_F(LayoutTest, NamesThatServeSeveralFilesMayBeMissing) {
  Weak<Label> rare, needed;
  // optional() applies to the member just before it: the missing labelRare stays quiet and
  // labelNeeded is still reported.
  readLayout("ccb/sample_popup.ccbi",
             Bindings().member("labelRare", rare).optional().member("labelNeeded", needed));
  EXPECT_FALSE(LogLines::contains("labelRare"));
  EXPECT_TRUE(LogLines::contains("labelNeeded"));
}

// Holds a page read in Korean and shown in the scene. The language is given as a function, so a
// test changes the field and calls layOut() to make the page follow.
class PageTest : public LayoutTest {
 protected:
  PageTest() {
    host.layouts().setLanguage([this] { return language; });
    page = readLayout("ccb/sample_page.ccbi");
    scene->addChild(page);
  }
  // Gives the screen point of the node's own 0,0, its lower left corner, and not that of its
  // anchor.
  Vec2 place(const char* name) { return namedNode(page, name)->toScreen().apply({}); }

  Language language = Language::Korean;
  Ref<Node> page;
};

TEST_F(PageTest, KeepsToTheMiddleHoldsEdgesAndGrows) {
  // The page grows by 520.5 and 200. What holds the right edge moves by the rounded 521, as
  // sprCorner from 1000 to 1521; what keeps to the middle moves by 260, half of it rounded. sprBar
  // keeps its left edge and becomes 521 wider, so its centre moves by 260.5. sprShare moves by
  // 104, a fifth of the growth.
  const struct {
    const char* name;
    Vec2 drawn, moved;  // on a screen that is a half more than 520 wider, and 200 higher
    float wider = 0;
  } cases[] = {
      {"labelHint", {540, 360}, {800, 460}},    {"sprCorner", {1000, 600}, {1521, 800}},
      {"sprShare", {200, 10}, {304, 10}},       {"sprBar", {540, 684}, {800.5F, 884}, 521},
      {"sprBarMiddle", {540, 684}, {800, 884}}, {"sprBarEnd", {1060, 684}, {1581, 884}},
      {"layerList", {0, 4}, {0, 104}, 521},     {"sprMoved", {100, 100}, {100, 200}},
      {"sprPanel", {460, 240}, {720, 440}},     {"sprFilling", {420, 260}, {680, 460}},
  };
  const auto check = [&](bool isLarge) {
    for (const auto& each : cases) {
      const Node* node = namedNode(page, each.name);
      // The anchor is a fraction of the size, while toScreen() takes a point in the node's own
      // units.
      const Vec2 anchor{node->anchor().x * node->size().width, node->anchor().y * node->size().height};
      EXPECT_EQ(node->toScreen(anchor), isLarge ? each.moved : each.drawn) << each.name;
    }
  };
  // Taken before the first layOut(), since the growth is compared with the width as drawn.
  std::vector<float> widths;
  for (const auto& each : cases) widths.push_back(namedNode(page, each.name)->size().width);
  check(false);
  layOut(page, Size{1600.5F, 920});
  check(true);
  for (std::size_t i = 0; i < std::size(cases); ++i) {
    EXPECT_EQ(namedNode(page, cases[i].name)->size().width, widths[i] + cases[i].wider) << cases[i].name;
  }
  // Back at the drawn size, each place must be exact again, so the rounding of one layout can't be
  // carried into the next.
  layOut(page, Size{1080, 720});
  check(false);
}

TEST_F(PageTest, AnOpenPageKeepsWhatCodeAndTimelinesHaveMoved) {
  Node* corner = namedNode(page, "sprCorner");
  // Moved by code after reading. The layout adds its own shift to that: 1000 - 30 + 520 = 1490,
  // and back at the old width 970.
  corner->setX(corner->x() - 30);
  layOut(page, Size{1600, 720});
  EXPECT_EQ(place("sprCorner"), (Vec2{1490, 600}));
  // The timeline takes sprMoved from 100 to 140. A later layOut() must not put it back to the
  // place in the file.
  timelines(page)->play("slide");
  step(4);
  EXPECT_EQ(place("sprMoved"), (Vec2{140, 100}));
  layOut(page, Size{1080, 720});
  EXPECT_EQ(place("sprCorner"), (Vec2{970, 600}));
  EXPECT_EQ(place("sprMoved"), (Vec2{140, 100}));
}

TEST_F(PageTest, AListIsAsLargeAsItsPlace) {
  // Ten cells of 200 make 2000. In a view of 1080 the furthest offset is 1080 - 2000 = -920, and
  // once the view is 1600 it is -400, where cell 2 is the first in sight.
  class TenCells : public Object, public ListSource {
    int cellCount(ListView*) override { return 10; }
    Size cellSize(ListView*, int) override { return {200, 280}; }
    ListCell* cellAt(ListView*, int) override { return create<ListCell>(); }
  };
  // Held here for the whole test, as a list doesn't keep its source alive.
  const Ref<TenCells> cells = make<TenCells>();
  Node* place = namedNode(page, "layerList");
  auto* list = create<ListView>(cells, place->size());
  place->addChild(list);
  list->reload();
  list->setOffset({-920, 0});  // the end
  layOut(page, Size{1600, 720});
  EXPECT_EQ(list->viewSize(), (Size{1600, 280}));
  EXPECT_EQ(list->offset(), (Vec2{-400, 0}));
  EXPECT_TRUE(list->cellInSight(2));
}

TEST_F(PageTest, AnotherLanguageShowsTheOtherTextsButThoseOfCode) {
  auto* hint = dynamic_cast<Label*>(namedNode(page, "labelHint"));
  auto* title = dynamic_cast<Label*>(namedNode(page, "labelTitle"));
  const auto* name = dynamic_cast<EditBox*>(namedNode(page, "editName"));
  const Node* english = namedNode(page, "sprShare");
  ASSERT_TRUE(hint && title && name);
  // Joined so that one comparison covers the label, the title and the placeholder of the edit box.
  EXPECT_EQ(hint->text() + title->text() + name->placeholder(), "가제목이름");
  EXPECT_FALSE(english->isVisible());

  language = Language::English;
  // Without a size this only brings the page up to date, here with the new language: texts change,
  // and a node meant for English alone appears.
  layOut(page);
  EXPECT_EQ(hint->text() + title->text() + name->placeholder(), "ATitleName");
  EXPECT_TRUE(english->isVisible());

  // A text set by code is no longer the layout's own, so the next change of language leaves it
  // alone, while the hint goes back to Korean.
  title->setText("Ramen");
  language = Language::Korean;
  layOut(page);
  EXPECT_EQ(hint->text() + title->text(), "가Ramen");
}

TEST_F(PageTest, AFrameTakesPlaceTextAndNodesOfItsInclude) {
  // sprFilling stands below layerMoves, so the screen point checked at the end holds only while
  // that layer has scale 1.
  namedNode(page, "layerMoves")->setScale(1);
  const Node* panel = namedNode(page, "sprPanel");
  EXPECT_EQ(panel->size(), (Size{301, 200}));
  EXPECT_EQ(panel->position(), (Vec2{500, 300}));
  // The include is fitted to the panel that takes it in: 291, 190 is 10 less than the panel's 301
  // by 200 each way.
  EXPECT_EQ(namedNode(page, "btnClose")->position(), (Vec2{291, 190}));
  EXPECT_EQ(namedNode(page, "labelTitle")->size(), (Size{201, 40}));
  EXPECT_EQ(namedNode(page, "sprMark")->position(), (Vec2{-43, -42}));
  EXPECT_TRUE(namedNode(page, "sprFilling")->isBelow(namedNode(page, "layerMoves")));
  EXPECT_EQ(place("sprFilling"), (Vec2{480, 310}));
}

TEST_F(LayoutTest, UnreadableFileNamesItselfAndGivesNoRoot) {
  // Each path gives no root and one line in the log, with the file, the line number where there is
  // one, and the reason. A fault in how an include is used is reported at the line that includes
  // it.
  const struct {
    const char* path;
    const char* line;
  } cases[] = {
      {"ccb/sample_cut.ccbi", "ccb/sample_cut.layout:3: the file ends inside this line"},
      {"ccb/sample_ring.ccbi", "ccb/sample_ring.layout:2: sample_ring.layout includes itself"},
      {"ccb/nowhere.ccbi", "ccb/nowhere.layout: there is no such"},
      {"ccb/sample_misfilled.ccbi", "ccb/sample_misfilled.layout:2: sample_close.layout takes no text"},
      {"ccb/sample_misnamed.ccbi", "ccb/sample_misnamed.layout:2: sample_frame.layout has no node sprPanle"},
  };
  for (const auto& broken : cases) {
    EXPECT_FALSE(readLayout(broken.path));
    EXPECT_TRUE(LogLines::contains(broken.line)) << broken.line;
  }
  // contains() would also pass if a fault were logged twice or brought others with it; the total
  // rules that out.
  EXPECT_EQ(LogLines::lines().size(), std::size(cases)) << "one line for each fault";
}

TEST(LayoutParserTest, NamesTheLineAndTheReason) {
  const struct {
    const char* text;
    int line;
    const char* reason;
  } cases[] = {
      {"layr\n", 1, "no kind layr"},
      {"label.big\n", 1, "no style label.big"},
      {"layer\n  sprite a.png colour=#ffffff\n", 2, "a sprite has no colour"},
      {"layer\n  sprite font=20\n", 2, "a sprite has no font"},
      {"layer\n  sprite \"text\"\n", 2, "a sprite has no text"},
      {"layer\n\n  label font=big\n", 3, "font is a size above 0, not big"},
      {"label color=#12345\n", 1, "#rrggbb"},
      {"label opacity=256\n", 1, "0 to 255"},
      {"label \"never closed\\\"\n", 1, "closing quote"},
      {"label \"50\\%\"\n", 1, "text with"},
      {"sprite 10,2O\n", 1, "position is X,Y"},
      {"sprite 10,20,30\n", 1, "position is X,Y"},
      {"sprite nan,0\n", 1, "what is nan,0?"},
      {"layer 100x\n", 1, "size is"},
      {"sprite sprA sprB\n", 1, "what is sprB?"},
      {"layer\nlayer\n", 2, "one root"},
      {"layer\n    node\n  node\n", 3, "indented"},
      {"layer\n\tnode\n", 2, "spaces"},
      {"layer\n  node nodeA\n  node nodeA\n", 3, "line 2 already"},
      {"include\n", 1, "names a .layout file"},
      {"label \"하나\" \"one\" \"un\"\n", 1, "Korean and English"},
      {"slice grow=width\n", 1, "what grows has a size"},
      {"slice 10x10 grow=both hold=top\n", 1, "holds both edges"},
      {"sprite 10x10 grow=both\n", 1, "a sprite has no grow"},
      {"sprite hold=middle\n", 1, "hold is left or right"},
      {"sprite sprA.size=10x10\n", 1, "a sprite has no nodes"},
      {"style caption font=2\n", 1, "label.caption"},
      {"node a\ntimeline open 1\n", 2, "a timeline has a name"},
      {"node a\ntimeline \"open\" 1 next=\"opened\"\n  a scale 0:1\n", 2, "no timeline \"opened\""},
      {"node a\ntimeline \"open\" 1\n  b scale 0:1\n", 3, "no node above is called b"},
      {"node a\ntimeline \"open\" 1\n  a size 0:1\n", 3, "NODE PROPERTY"},
      {"node a\ntimeline \"open\" 1\n  a picture 0:b.png\n", 3, "a node has no picture"},
      {"node a\ntimeline \"open\" 1\n  a opacity 0:1 0.5:300\n", 3, "0.5:300"},
      {"node a\ntimeline \"open\" 1\n  a scale 0.5:1 0.2:2\n", 3, "0.2:2 stands behind a later time"},
      {"node a\ntimeline \"open\" 1\n  a scale 0:1 2:2\n", 3, "behind the timeline's end"},
  };
  for (const auto& broken : cases) {
    try {
      // The empty second argument means that no styles are shared from elsewhere.
      parseLayout(broken.text, {});
      // Reached only if the parser accepted the text, which would otherwise pass unnoticed.
      ADD_FAILURE() << "was read: " << broken.text;
    } catch (const LayoutError& error) {
      EXPECT_EQ(error.line, broken.line) << broken.text;
      EXPECT_NE(std::string(error.what()).find(broken.reason), std::string::npos) << error.what();
    }
  }
}

TEST(LayoutParserTest, LineOverridesItsStyle) {
  // Styles come out of one parse and go into the next, as with a file of shared styles.
  const auto shared = parseLayout("style label.note font=20 color=#112233 align=left\n", {}).styles;
  // Font 30 on the line beats the style's 20, while the alignment it doesn't mention comes from
  // the style. Inside quotes # is plain text and after them it starts a comment; \r before the
  // newline is no part of the line.
  const LayoutPlan plan =
      parseLayout("layer\r\n  label.note labelA font=30 \"#1 = a # b\" # why\r\n", shared);
  // Nodes stand in the order of their lines, the root first, so the label is at index 1.
  ASSERT_EQ(plan.nodes.size(), 2U);
  const NodePlan& label = plan.nodes[1];
  EXPECT_EQ(label.name, "labelA");
  EXPECT_EQ(label.fontSize, 30);
  EXPECT_EQ(label.align, Align::Left);
  EXPECT_EQ(label.text[0], "#1 = a # b");
}

}  // namespace
}  // namespace engine
