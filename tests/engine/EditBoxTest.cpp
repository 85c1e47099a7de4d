/*
 * Plays a player who taps, types and presses keys, and checks what an edit box holds and in which
 * order it reports. Input goes into the host, mostly followed by a frame, and the box and the
 * button tell NamePopup, which writes a line for each call into the log of the fixture. A test
 * reads that log with take, which also empties it. EditKeysTest puts a small language of keys on
 * top, so that a case fits in one line.
 */
#include <map>

#include "engine/input/Button.h"
#include "engine/input/EditBox.h"
#include "engine/input/Input.h"
#include "engine/system/Desktop.h"
#include "engine/system/Scheduler.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

using Heard = std::vector<std::string>;

// A popup with a name box and a button, which notes what it hears.
class NamePopup : public Layer, public EditDelegate {
 public:
  // The log belongs to the caller and must outlive the popup.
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
    listenToKeys(true);
    return Layer::init();
  }
  void keyPressed(int) override { heard->push_back("key"); }
  void keyReleased(int) override { heard->push_back("key up"); }
  void clicked(Object*, ButtonEvent event) {
    heard->push_back("button " + std::to_string(static_cast<int>(event)));
  }
  void editingBegan(EditBox*) override { heard->push_back("began"); }
  // An empty box gives "ended " with the blank at its end.
  void editingEnded(EditBox* box) override { heard->push_back("ended " + box->text()); }
  void textChanged(EditBox*, const std::string& text) override { heard->push_back("text " + text); }
  void returned(EditBox*) override { heard->push_back("return"); }

  Heard* heard = nullptr;
  Weak<EditBox> name;
};

// The popup gets the address of the log while it is made, so the log has to be declared before it.
class EditBoxTest : public HostTest {
 protected:
  EditBoxTest() { scene->addChild(popup); }
  // Down and up come within one frame.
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
  // No box is edited yet, so this text is lost without a trace in the log. So is "late" further
  // down, after the tap on the button has ended the editing.
  type("nobody listens");
  tap(BOX);
  type("Mia");
  tap(BOX);
  tap(BUTTON);
  type("late");
  EXPECT_EQ(take(), (Heard{"began", "text Mia", "ended Mia", "button 1", "button 32"}));

  tap(BOX);
  host.input().edit(EditKey::Return);
  step();
  EXPECT_EQ(take(), (Heard{"began", "ended Mia", "return"}));
  EXPECT_FALSE(popup->name->isEditing());
}

TEST_F(EditBoxTest, TheBackKeyOnlyEndsTheWriting) {
  tap(BOX);
  take();
  // The first press belongs to the box: neither its repeat nor its release gets through to the
  // popup. By the second press nobody writes, and the popup hears all three.
  for (int press = 0; press < 2; ++press) {
    host.input().keyDown(KEY_BACK);
    host.input().keyDown(KEY_BACK);  // held
    step();
    host.input().keyUp(KEY_BACK);
    step();
    EXPECT_EQ(take(), press == 0 ? Heard{"ended "} : (Heard{"key", "key", "key up"}));
  }
}

TEST_F(EditBoxTest, OneBoxIsEditedAtATime) {
  auto* other = create<NamePopup>(&heard);
  other->setPosition(0, 200);
  scene->addChild(other);
  tap(BOX);
  // The same place in the other popup, which stands 200 higher. Both write into one log, which
  // shows that the first box ends before the second begins.
  tap(BOX + Vec2{0, 200});
  type("Leo");
  EXPECT_EQ(take(), (Heard{"began", "ended ", "began", "text Leo"}));
  EXPECT_EQ(popup->name->text(), "");
}

TEST_F(EditBoxTest, LimitAndErasingCountCharacters) {
  popup->name->setLimit(4);
  tap(BOX);
  // The line break is dropped and the fifth syllable cut off. The four that stay take 12 bytes in
  // UTF-8, so the limit can't be counting bytes.
  type("가게\n이름표");
  EXPECT_EQ(popup->name->text(), "가게이름");
  type("x");
  host.input().edit(EditKey::Erase);
  step();
  EXPECT_EQ(popup->name->text(), "가게이");
  type("é!");
  EXPECT_EQ(popup->name->text(), "가게이é");

  popup->name->setText("");
  host.input().edit(EditKey::Erase);
  step();
  // Neither the refused "x", nor setText, nor erasing in an empty box is reported as a change.
  EXPECT_EQ(take(), (Heard{"began", "text 가게이름", "text 가게이", "text 가게이é"}));
}

// Types a text with the keys in it: "<" and ">" move the caret, with Shift "(" and ")". The rest stands
// below.
class EditKeysTest : public EditBoxTest {
 protected:
  // Ends any earlier editing first, so that each case starts anew with the caret behind the text.
  std::string edited(std::string_view before, std::string_view keys) {
    popup->name->endEditing();
    popup->name->setText(before);
    popup->name->beginEditing();
    for (const char key : keys) press(key);
    step();
    return popup->name->text();
  }

 private:
  void press(char key) {
    static const std::map<char, std::pair<EditKey, bool>> meanings{
        {'<', {EditKey::Left, false}},      {'>', {EditKey::Right, false}},
        {'(', {EditKey::Left, true}},       {')', {EditKey::Right, true}},
        {'^', {EditKey::Up, false}},        {'_', {EditKey::Down, false}},
        {'[', {EditKey::LineStart, false}}, {']', {EditKey::LineEnd, false}},
        {'{', {EditKey::LineStart, true}},  {'l', {EditKey::WordLeft, false}},
        {'r', {EditKey::WordRight, false}}, {'a', {EditKey::SelectAll, false}},
        {'c', {EditKey::Copy, false}},      {'x', {EditKey::Cut, false}},
        {'v', {EditKey::Paste, false}},     {'b', {EditKey::Erase, false}},
        {'d', {EditKey::Delete, false}},    {'n', {EditKey::Return, false}}};
    const auto found = meanings.find(key);
    // A key without a meaning is typed as a single byte, so such keys have to be ASCII, and
    // letters such as "a" or "x" can't be typed this way.
    if (found == meanings.end()) return host.input().text({&key, 1});
    host.input().edit(found->second.first, found->second.second);
  }
};

// In "((<1" the plain "<" drops the selection and leaves the caret at its left end, without a
// further step. In "{cvv" the first paste replaces the selected text by itself and the second
// doubles it.
TEST_F(EditKeysTest, TextIsEditedWhereTheCaretIs) {
  const struct {
    const char* before;
    const char* keys;
    const char* after;
  } cases[] = {
      {"가게 이름", "<<1", "가게 1이름"},
      {"가게 이름", "[>d1", "가1 이름"},
      {"가게 이름", "<b", "가게 름"},
      {"가게", "[b<]d>1", "가게1"},
      {"가게 이름", "((1", "가게 1"},
      {"가게 이름", "((<1", "가게 1이름"},
      {"가게 이름", "[)>1", "가1게 이름"},
      {"가게 이름", "[))x]v", " 이름가게"},
      {"가게 이름", "{cvv", "가게 이름가게 이름"},
      {"My little place", "ll1r2", "My 1little 2place"},
      {"가게", "ab", ""},
      {"가게", "a1", "1"},
      {"", "<>bdx1", "1"},
  };
  for (const auto& [before, keys, after] : cases)
    EXPECT_EQ(edited(before, keys), after) << before << " " << keys;

  host.desktop().copy(
      "AB\n\x7F\xC2\x85"
      "CD\n");  // with an erased letter and a next line, as text has none
  // Only ABCD is left of the copied text. Four of six places are taken, so two letters fit; with
  // two letters selected, four do.
  popup->name->setLimit(6);
  EXPECT_EQ(edited("1234", "<v"), "123AB4");
  EXPECT_EQ(edited("1234", "((v"), "12ABCD") << "what goes makes room";
}

TEST_F(EditKeysTest, LongTextsHaveRows) {
  EditBox* box = popup->name;
  box->allowLines();
  // A caret that comes from a longer row stops at the end of a shorter one.
  EXPECT_EQ(edited("one\ntwo\nthree", "^^1_2_]3"), "one1\ntwo2\nthree3");
  // Return makes a new row here instead of ending the editing. The "2" lands behind the "o" since
  // the caret stood behind one sign in the row below.
  EXPECT_EQ(edited("one\ntwo", "[1^2n3"), "o2\n3ne\n1two") << "the place below the other one";
  // Rows that only the box's width makes. Its first one ends before the last word.
  EXPECT_EQ(edited("가나다라마바사 아자차카타파하", "^]1"), "가나다라마바사1 아자차카타파하");
  EXPECT_EQ(edited("가나다라마바사아자차카타파하", "^[1"), "1가나다라마바사아자차카타파하");
  // Seven syllables of three bytes are 21 bytes, so the "1" stands right behind the first row.
  EXPECT_EQ(edited("가나다라마바사아자차카타파하", "^]1").substr(21), "1아자차카타파하")
      << "not in the next row";
}

TEST_F(EditKeysTest, ATapPutsTheCaretWhereItIs) {
  constexpr Vec2 left{101, 100};
  popup->name->setText("iiiiiiiiiiWWWWWWWWWW");
  tap(left);
  type("1");
  EXPECT_EQ(popup->name->text(), "1iiiiiiiiiiWWWWWWWWWW");
  edited("iiiiiiiiiiWWWWWWWWWW", "");
  // The caret was at the end of a text too long for the box, so the tap meets a letter from
  // further on.
  tap(left);
  type("1");
  EXPECT_NE(popup->name->text().front(), '1') << "its beginning has moved out of sight";
  tap({299, 100});
  type("2");
  EXPECT_GT(popup->name->text().find('2'), 12);
}

TEST_F(EditKeysTest, ASyllableIsComposedAtTheCaret) {
  edited("김치밥", "<");
  host.input().compose("볶");
  step();
  // The box shows the unfinished syllable in its label. The next key settles it where it stands,
  // before the caret moves.
  EXPECT_EQ(dynamic_cast<Label*>(popup->name->children().back().get())->text(), "김치볶밥");
  host.input().edit(EditKey::LineStart);
  type("새 ");
  EXPECT_EQ(popup->name->text(), "새 김치볶밥");
}

TEST_F(EditBoxTest, GoesWithItsPopup) {
  tap(BOX);
  popup->setVisible(false);
  type("hidden");
  EXPECT_EQ(take(), (Heard{"began", "ended "}));

  popup->setVisible(true);
  tap(BOX);
  host.scheduler().after(0, {popup.get(), &Node::removeFromParent});
  // Lets go of the test's own reference, so that removal from the scene can end the popup. It goes
  // without an "ended".
  popup = nullptr;
  step();
  type("gone");
  tap(BUTTON);
  EXPECT_EQ(take(), Heard{"began"});
  EXPECT_EQ(host.input().edited(), nullptr);
}

}  // namespace
}  // namespace engine
