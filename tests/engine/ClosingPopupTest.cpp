/*
 * Closes a popup from within the very call that tells it of a touch, a key, an edit or a list
 * event, and checks that it dies exactly once. The test plays one fixed series of inputs for each
 * pair of call and way. The controls and the input report to Popup, whose handlers lead to hear,
 * and hear closes the popup when the awaited call comes. The destructor counts in a variable of
 * the test, which has to outlive the popup.
 */
#include "engine/input/Button.h"
#include "engine/input/EditBox.h"
#include "engine/input/Input.h"
#include "engine/input/ListView.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

// The last way empties the popup but leaves it in its scene, so the test has to replace the scene
// afterwards.
enum class Way { RemoveItself, ReplaceScene, RemoveAllChildren };

// Hears everything that a screen can hear from the player, and closes itself in the call it was told.
class Popup : public Layer, public ListSource, public ListDelegate, public EditDelegate {
 public:
  bool init(std::string_view call, Way way, int* deaths) {
    m_call = call;
    m_way = way;
    m_deaths = deaths;
    listen({.mode = Touches::Single, .swallows = true});
    listenToKeys(true);

    auto* button = create<Button>();
    button->setSize({100, 100});
    button->setPosition(50, 50);
    button->setHandler({this, &Popup::clicked}, ALL_BUTTON_EVENTS);
    addChild(button);

    auto* box = create<EditBox>(Size{100, 100}, "");
    box->setPosition(200, 50);
    box->setDelegate(this);
    addChild(box);

    auto* list = create<ListView>(this, Size{100, 100});
    list->setPosition(400, 0);
    list->setDelegate(this);
    addChild(list);
    list->reload();
    return Layer::init();
  }
  ~Popup() override { ++*m_deaths; }

  void clicked(Object*, ButtonEvent event) { hear("button " + std::to_string(static_cast<int>(event))); }
  // Taking the touch is what lets the moves and the end of it follow.
  bool touchBegan(const Touch&) override { return hear("touch began"), true; }
  void touchMoved(const Touch&) override { hear("touch moved"); }
  void touchEnded(const Touch&) override { hear("touch ended"); }
  void keyPressed(int) override { hear("key pressed"); }
  void keyReleased(int) override { hear("key released"); }
  void editingBegan(EditBox*) override { hear("editing began"); }
  void editingEnded(EditBox*) override { hear("editing ended"); }
  void textChanged(EditBox*, const std::string&) override { hear("text changed"); }
  void returned(EditBox*) override { hear("returned"); }
  int cellCount(ListView*) override { return 5; }
  ListCell* cellAt(ListView*, int) override {
    // The reload in init may ask for cells before the popup is in a scene, when there is nothing
    // to close yet.
    if (isRunning()) hear("cell at");
    return create<ListCell>();
  }
  void scrolled(ListView*) override {
    if (isRunning()) hear("scrolled");
  }
  void cellTouched(ListView*, ListCell*) override { hear("cell touched"); }

 private:
  // The member is written after the closing, so whoever makes the call must keep the popup alive
  // until it returns. The new text matches no call, so a popup closes itself once.
  void hear(const std::string& call) {
    if (call != m_call) return;
    if (m_way == Way::RemoveItself) removeFromParent();
    if (m_way == Way::ReplaceScene) host().runScene(create<Scene>());
    if (m_way == Way::RemoveAllChildren) removeAllChildren();
    m_call = "closed by " + call;
  }

  std::string m_call;
  Way m_way{};
  int* m_deaths = nullptr;
};

using ClosingPopupTest = HostTest;

TEST_F(ClosingPopupTest, InEachKindOfCall) {
  Input& input = host.input();
  const auto drag = [&](Vec2 from, Vec2 to) {
    input.fingerDown(0, from);
    // A short first move, so that a drag arrives in two parts with a frame between them. A tap
    // skips it.
    if (from != to) input.fingerMoved(0, from + Vec2{10, 0});
    step();
    input.fingerMoved(0, to);
    step();
    input.fingerUp(0, to);
    step(30);  // a list glides
  };
  const char* calls[] = {"button 1",     "button 2",      "button 8",      "button 32",    "button 64",
                         "button 128",   "touch began",   "touch moved",   "touch ended",  "key pressed",
                         "key released", "editing began", "editing ended", "text changed", "returned",
                         "cell at",      "scrolled",      "cell touched"};
  for (const std::string call : calls) {
    for (const Way way : {Way::RemoveItself, Way::ReplaceScene, Way::RemoveAllChildren}) {
      SCOPED_TRACE(testing::Message() << call << ", way " << static_cast<int>(way));
      int deaths = 0;
      scene = create<Scene>();
      host.runScene(scene);
      scene->addChild(create<Popup>(call, way, &deaths));
      // The fixture's own reference would keep the replaced scene alive, and the popup with it,
      // and deaths would stay 0.
      scene = nullptr;

      // A press that is taken away instead of lifted, which none of the drags below brings about.
      input.fingerDown(0, {50, 50});
      input.fingersCancelled();
      drag({50, 50}, {50, 60});
      drag({50, 50}, {50, 300});
      drag({50, 300}, {90, 300});
      drag({450, 50}, {300, 50});
      drag({450, 50}, {450, 50});
      // Begins the editing that the text and Return need. Return ends it again, so that the back
      // key after it reaches the popup and not the box.
      drag({250, 50}, {250, 50});
      input.text("a");
      input.edit(EditKey::Return);
      input.keyDown(KEY_BACK);
      input.keyUp(KEY_BACK);
      step();
      if (way == Way::RemoveAllChildren) host.runScene(create<Scene>());
      step();
      // For the first two ways a 0 may also mean that the awaited call never came.
      EXPECT_EQ(deaths, 1);
    }
  }
}

}  // namespace
}  // namespace engine
