#include "engine/node/Layout.h"

#include "engine/node/LayoutPlan.h"
#include "engine/node/Sprite.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/LogLines.h"

namespace engine {
namespace {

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
        .member("labelAbsent", absent)
        .selector("confirmClicked", this, &Screen::pressed)
        .selector("closeClicked", this, &Screen::pressed);
  }
  void pressed(Object*, ButtonEvent) { ++presses; }

  Weak<Label> title, absent;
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
  root->setPosition(540, 360);
  EXPECT_EQ(screen->close->toScreen(Vec2{40, 40}), (Vec2{1010, 650}));
  EXPECT_TRUE(screen->close->isBelow(root->child(12)));
  screen->close->handler()(nullptr, ButtonEvent::ReleaseInside);
  screen->confirm->handler()(nullptr, ButtonEvent::ReleaseInside);
  EXPECT_EQ(screen->presses, 2);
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
  elsewhere->addChild(screen->glow);
  EXPECT_EQ(namedNode(root, "sprGlow"), screen->glow.get());
  elsewhere->removeAllChildren();
  step();
  EXPECT_EQ(namedNode(root, "sprGlow"), nullptr) << "it no longer exists";

  EXPECT_EQ(namedNode(elsewhere, "sprGlow"), nullptr) << "no layout's root";
  EXPECT_EQ(namedNode(nullptr, "sprGlow"), nullptr);
}

TEST_F(LayoutTest, NameOnAnotherKindLeavesTheMemberEmptyAndNamesTheAskingLine) {
  Weak<Sprite> title = create<Sprite>();
  Weak<Label> absent = create<Label>();
  const Label* before = absent;
  EXPECT_TRUE(readLayout("ccb/sample_popup.ccbi",
                         Bindings().member("labelTitle", title).member("labelAbsent", absent)));
  EXPECT_FALSE(title);
  EXPECT_EQ(absent, before) << "a later file clears nothing that it doesn't hold";
  EXPECT_TRUE(LogLines::contains("LayoutTest.cpp:"));
  EXPECT_TRUE(LogLines::contains("labelTitle"));
}

TEST_F(LayoutTest, UnreadableFileNamesItselfAndGivesNoRoot) {
  const struct {
    const char* path;
    const char* line;
  } cases[] = {
      {"ccb/sample_cut.ccbi", "ccb/sample_cut.layout:3: the file ends inside this line"},
      {"ccb/sample_ring.ccbi", "ccb/sample_ring.layout:2: sample_ring.layout includes itself"},
      {"ccb/nowhere.ccbi", "ccb/nowhere.layout: there is no such"},
  };
  for (const auto& broken : cases) {
    EXPECT_FALSE(readLayout(broken.path));
    EXPECT_TRUE(LogLines::contains(broken.line)) << broken.line;
  }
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
      parseLayout(broken.text, {});
      ADD_FAILURE() << "was read: " << broken.text;
    } catch (const LayoutError& error) {
      EXPECT_EQ(error.line, broken.line) << broken.text;
      EXPECT_NE(std::string(error.what()).find(broken.reason), std::string::npos) << error.what();
    }
  }
}

TEST(LayoutParserTest, LineOverridesItsStyle) {
  const auto shared = parseLayout("style label.note font=20 color=#112233 align=left\n", {}).styles;
  const LayoutPlan plan =
      parseLayout("layer\r\n  label.note labelA font=30 \"#1 = a # b\" # why\r\n", shared);
  ASSERT_EQ(plan.nodes.size(), 2U);
  const NodePlan& label = plan.nodes[1];
  EXPECT_EQ(label.name, "labelA");
  EXPECT_EQ(label.fontSize, 30);
  EXPECT_EQ(label.align, Align::Left);
  EXPECT_EQ(label.text, "#1 = a # b");
}

}  // namespace
}  // namespace engine
