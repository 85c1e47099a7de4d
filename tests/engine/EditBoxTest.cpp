#include "engine/input/Button.h"
#include "engine/input/EditBox.h"
#include "engine/input/Input.h"
#include "engine/system/Scheduler.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

using Heard = std::vector<std::string>;

// A popup with a name box and a button, which notes what it hears.
class NamePopup : public Layer, public EditDelegate {
 public:
  bool init(Heard* log) {
    heard = log;
    name = create<EditBox>(Size{200, 50}, "");
    name->setPosition(100, 100);
    name->setDelegate(this);
    addChild(name);
    auto* button = create<Button>();
    button->setSize({100, 50});
    button->setPosition(400, 100);
    button->setHandler({this, &NamePopup::clicked}, ALL_BUTTON_EVENTS);
    addChild(button);
    return Layer::init();
  }
  void clicked(Object*, ButtonEvent event) {
    heard->push_back("button " + std::to_string(static_cast<int>(event)));
  }
  void editingBegan(EditBox*) override { heard->push_back("began"); }
  void editingEnded(EditBox* box) override { heard->push_back("ended " + box->text()); }
  void textChanged(EditBox*, const std::string& text) override { heard->push_back("text " + text); }
  void returned(EditBox*) override { heard->push_back("return"); }

  Heard* heard = nullptr;
  Weak<EditBox> name;
};

class EditBoxTest : public HostTest {
 protected:
  EditBoxTest() { scene->addChild(popup); }
  void tap(Vec2 at) {
    host.input().fingerDown(0, at);
    host.input().fingerUp(0, at);
    step();
  }
  void type(std::string_view text) {
    host.input().text(text);
    step();
  }
  Heard take() { return std::exchange(heard, {}); }

  static constexpr Vec2 BOX{200, 100};
  static constexpr Vec2 BUTTON{400, 100};
  Heard heard;
  Ref<NamePopup> popup = create<NamePopup>(&heard);
};

TEST_F(EditBoxTest, EditingEndsBeforeTheTapReachesAButton) {
  type("nobody listens");
  tap(BOX);
  type("Mia");
  tap(BOX);
  tap(BUTTON);
  type("late");
  EXPECT_EQ(take(), (Heard{"began", "text Mia", "ended Mia", "button 1", "button 32"}));

  tap(BOX);
  host.input().returnKey();
  step();
  EXPECT_EQ(take(), (Heard{"began", "ended Mia", "return"}));
  EXPECT_FALSE(popup->name->isEditing());
}

TEST_F(EditBoxTest, OneBoxIsEditedAtATime) {
  auto* other = create<NamePopup>(&heard);
  other->setPosition(0, 200);
  scene->addChild(other);
  tap(BOX);
  tap(BOX + Vec2{0, 200});
  type("Leo");
  EXPECT_EQ(take(), (Heard{"began", "ended ", "began", "text Leo"}));
  EXPECT_EQ(popup->name->text(), "");
}

TEST_F(EditBoxTest, LimitAndErasingCountCharacters) {
  popup->name->setLimit(4);
  tap(BOX);
  type("가게\n이름표");
  EXPECT_EQ(popup->name->text(), "가게이름");
  type("x");
  host.input().eraseLast();
  step();
  EXPECT_EQ(popup->name->text(), "가게이");
  type("é!");
  EXPECT_EQ(popup->name->text(), "가게이é");

  popup->name->setText("");
  host.input().eraseLast();
  step();
  EXPECT_EQ(take(), (Heard{"began", "text 가게이름", "text 가게이", "text 가게이é"}));
}

TEST_F(EditBoxTest, GoesWithItsPopup) {
  tap(BOX);
  popup->setVisible(false);
  type("hidden");
  EXPECT_EQ(take(), (Heard{"began", "ended "}));

  popup->setVisible(true);
  tap(BOX);
  host.scheduler().after(0, {popup.get(), &Node::removeFromParent});
  popup = nullptr;
  step();
  type("gone");
  tap(BUTTON);
  EXPECT_EQ(take(), Heard{"began"});
  EXPECT_EQ(host.input().edited(), nullptr);
}

}  // namespace
}  // namespace engine
