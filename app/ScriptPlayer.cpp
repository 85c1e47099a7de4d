/*
 * Plays a text script against a running game, one command a line. `play` splits each line into
 * words, and `run` finds the command in a table, checks the number of arguments and calls its
 * method. Commands put input into the host and step frames, or compare what is in sight with what
 * the script expects. A `Failure` thrown on the way ends the script and becomes the answer of
 * `play`, with the line it came from. Most stepping goes through `step`, which lets the server's
 * answers in between frames.
 */
#include "app/ScriptPlayer.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <variant>

#include "app/FrameLoop.h"
#include "app/Sight.h"
#include "app/Text.h"
#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Photos.h"
#include "engine/draw/PictureFile.h"
#include "engine/input/Button.h"
#include "engine/input/EditBox.h"
#include "engine/input/Input.h"
#include "engine/input/ListView.h"
#include "engine/system/Clock.h"
#include "engine/system/Http.h"
#include "engine/system/Java.h"
#include "engine/system/Sound.h"

namespace app {

using engine::Vec2;

namespace {

// A line that doesn't hold; the text says what was there instead.
class Failure : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

constexpr double WAIT_SECONDS = 30;
// The moves of a pinch, and of a drag that names no number.
constexpr int GESTURE_FRAMES = 10;
// Longer than any request may take by its time-outs, also those of tests.
constexpr auto LONGEST_SILENCE = std::chrono::minutes(10);

// Script fingers beside those of a person at the window.
constexpr long FINGER = 1000;
constexpr long SECOND_FINGER = 1001;

template <class Number>
Number number(std::string_view text, Number least, Number most) {
  const auto value = toNumber<Number>(text);
  // Written as a negated range so that NaN is refused too: each comparison with it is false.
  if (!value || !(*value >= least && *value <= most)) {
    throw Failure(fill("`{}` is no number from {} to {}", text, least, most));
  }
  return *value;
}

// Zero is allowed and steps no frame at all.
int count(std::string_view text) {
  return number(text, 0, 1'000'000'000);
}

double seconds(std::string_view text) {
  return number(text, 0.0, 1e9);
}

// Negative positions and those beyond the screen's edge are allowed, so a gesture may start or end
// outside.
Vec2 point(std::string_view x, std::string_view y) {
  return {number(x, -1e5F, 1e5F), number(y, -1e5F, 1e5F)};
}

// The reverse of what `split` does with a quoted word, so a text from a failure message can be
// copied into a script as it is.
std::string quote(std::string_view text) {
  std::string quoted = "\"";
  for (const char letter : text) {
    if (letter == '"' || letter == '\\') quoted += '\\';
    quoted += letter == '\n' ? "\\n" : std::string(1, letter);
  }
  return quoted + '"';
}

// `none` when there is nothing to list; each name once, in the given order.
std::string list(const std::vector<std::string>& items) {
  std::string text;
  for (auto item = items.begin(); item != items.end(); ++item) {
    // Looks for the same name among the items before this one: a, b, a becomes "a, b".
    if (std::find(items.begin(), item, *item) != item) continue;
    if (!text.empty()) text += ", ";
    text += *item;
  }
  return text.empty() ? "none" : text;
}

// What a file holds, such as a photo; `@photo.png` names it.
engine::JavaValue fileBytes(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw Failure(fill("can't read {}", path));
  return engine::JavaBytes(std::istreambuf_iterator<char>(file), {});
}

// The order decides the kind: a file's bytes, a truth value, a whole number, and text for the
// rest. Quoted words don't come here, so a script writes "12" in quotes to pass the digits as
// text.
engine::JavaValue bareValue(const std::string& word) {
  if (word.starts_with('@')) return fileBytes(word.substr(1));
  if (word == "true" || word == "false") return word == "true";
  if (const auto whole = toNumber<int>(word)) return *whole;
  return word;
}

// As a script calls it, without folder and ending.
std::string soundName(std::string_view file) {
  // A path such as sounds/bell.ogg becomes bell.
  return std::filesystem::path(file).stem().string();
}

// The flush belongs to the check, since a full disk may not show before the buffer is written out.
void write(const std::string& path, const std::string& content) {
  std::ofstream file(path, std::ios::binary);
  if (!(file << content) || !file.flush()) throw Failure(fill("can't write {}", path));
}

}  // namespace

// `least` and `most` count the arguments without the command's name. `run` checks them before the
// call, which is why the methods read their required words without looking at the size; optional
// ones they have to check themselves.
struct ScriptPlayer::Command {
  std::string_view name;
  std::string_view arguments;
  std::size_t least;
  std::size_t most;
  void (ScriptPlayer::*play)(const Words&);
  std::string_view help;
};

// The one list of commands: `run` looks them up here, and the help and the message about wrong
// arguments take their wording from it. A row's limits must fit the words its method reads.
const std::vector<ScriptPlayer::Command>& ScriptPlayer::commands() {
  constexpr std::size_t ANY = 100;
  static const std::vector<Command> table{
      {"frames", "N", 1, 1, &ScriptPlayer::frames, "steps N frames"},
      {"rush", "N", 1, 1, &ScriptPlayer::rush, "steps N frames without waiting for answers of the server"},
      {"wait", "\"TEXT\"|NAME [SECONDS]", 1, 2, &ScriptPlayer::wait,
       "steps until it is in sight, for 30 s at most"},
      {"expect", "\"TEXT\"|NAME", 1, 1, &ScriptPlayer::expect, "ends the script unless it is in sight"},
      {"expect-not", "\"TEXT\"|NAME", 1, 1, &ScriptPlayer::expectNot, "ends the script if it is in sight"},
      {"tap", "X Y", 2, 2, &ScriptPlayer::tap,
       "a short touch, in points of the layouts from the lower left corner"},
      {"drag", "X1 Y1 X2 Y2 [FRAMES]", 4, 5, &ScriptPlayer::drag, "one finger from here to there"},
      {"pinch", "X Y FROM TO", 4, 4, &ScriptPlayer::pinch, "two fingers about a point, by their distance"},
      {"press", "NAME[#N]", 1, 1, &ScriptPlayer::press,
       "taps the button of that name or selector that nothing covers; the Nth counts from the top left"},
      {"type", "\"TEXT\"", 1, 1, &ScriptPlayer::type, "types into the open edit box; \\n is the return key"},
      {"back", "", 0, 0, &ScriptPlayer::back, "the back key"},
      {"away", "SECONDS", 1, 1, &ScriptPlayer::away, "to the background, and back after that time"},
      {"java", "CLASS METHOD ARGS...", 2, ANY, &ScriptPlayer::java,
       "a call from the phone's Java side; @FILE is what a file holds"},
      {"state", "[NAME]", 0, 1, &ScriptPlayer::state, "prints values of the player's record"},
      {"expect-state", "NAME VALUE", 2, 2, &ScriptPlayer::expectState,
       "ends the script unless the value is that"},
      {"expect-sound", "NAME", 1, 1, &ScriptPlayer::expectSound,
       "ends the script unless it was played since the last such line"},
      {"expect-music", "NAME", 1, 1, &ScriptPlayer::expectMusic, "ends the script unless this tune runs"},
      {"tree", "[FILE]", 0, 1, &ScriptPlayer::tree, "writes the visible node tree as text"},
      {"shot", "FILE.png", 1, 1, &ScriptPlayer::shot, "writes a picture of the frame"},
  };
  return table;
}

std::string ScriptPlayer::helpText() {
  std::string text = "Commands of a play script, one a line; # starts a comment:\n\n";
  for (const Command& command : commands()) {
    text += fill("  {} {}\n", padded(fill("{} {}", command.name, command.arguments), 36), command.help);
  }
  return text;
}

std::optional<std::string> ScriptPlayer::play(std::string_view script) {
  int number = 0;
  for (const std::string_view line : linesOf(script)) {
    ++number;
    try {
      if (const Words words = split(line); !words.empty()) run(words);
    } catch (const Failure& failure) {
      return fill("line {}: {}: {}", number, trimmed(line), failure.what());
    }
  }
  return std::nullopt;
}

// Each word remembers whether it was quoted, because later a quoted word means a text in sight and
// a bare one a name. A # starts a comment just where a new word would begin, so `press Buy#2`
// keeps its number.
ScriptPlayer::Words ScriptPlayer::split(std::string_view line) {
  Words words;
  for (line = trimmed(line); !line.empty() && line[0] != '#'; line = trimmed(line)) {
    if (line[0] != '"') {
      // Without a further blank the search gives `npos`, and the word reaches to the end of the
      // line.
      const std::size_t end = std::min(line.find_first_of(" \t"), line.size());
      words.push_back({std::string(line.substr(0, end)), false});
      line.remove_prefix(end);
      continue;
    }
    Word word{"", true};
    std::size_t next = 1;
    for (; next < line.size() && line[next] != '"'; ++next) {
      const bool escaped = line[next] == '\\' && next + 1 < line.size();
      // After a backslash an n becomes a line break and another character stands for itself, so an
      // escaped quotation mark doesn't end the text. A backslash at the very end of the line is an
      // ordinary character.
      if (escaped) ++next;
      word.text += escaped && line[next] == 'n' ? '\n' : line[next];
    }
    if (next >= line.size()) throw Failure("the text has no closing quotation mark");
    words.push_back(std::move(word));
    line.remove_prefix(next + 1);
  }
  return words;
}

// Needs at least one word, the command's name; `play` leaves out empty lines.
void ScriptPlayer::run(const Words& words) {
  const auto command = std::ranges::find(commands(), words[0].text, &Command::name);
  if (command == commands().end()) throw Failure("there is no such command; --help lists them");
  const std::size_t arguments = words.size() - 1;
  if (arguments < command->least || arguments > command->most) {
    throw Failure(fill("it is written `{} {}`", command->name, command->arguments));
  }
  (this->*command->play)({words.begin() + 1, words.end()});
}

// Answers come between two frames, however fast the server is: so a script always plays the same.
void ScriptPlayer::step() {
  engine::Host& host = m_frames.host();
  // The frame in which the game ends still passes; the next one a script asks for fails.
  if (host.hasEnded()) throw Failure("the game has ended");
  // Input or calls since the last frame may have sent requests, so their answers are awaited
  // before this frame as well as after it.
  awaitAnswers();
  host.http().hold(true);
  m_frames.step();
  // In the background answers stay held, and `awaitAnswers` doesn't wait for them there.
  host.http().hold(host.isInBackground());
  awaitAnswers();
}

void ScriptPlayer::awaitAnswers() {
  engine::Host& host = m_frames.host();
  // Real time, not the game's, which stands still while no frame is stepped. Reading photos starts
  // the measure again, so a long read isn't taken for a silent server.
  auto start = std::chrono::steady_clock::now();
  while (host.isAwaitingMore() && !host.isInBackground() && !host.hasEnded()) {
    if (std::chrono::steady_clock::now() - start > LONGEST_SILENCE)
      throw Failure("the server's answer never came");
    if (host.photos().isReading()) start = std::chrono::steady_clock::now();  // as long as it takes
    m_frames.rest();
    host.deliver();
  }
}

void ScriptPlayer::frames(const Words& words) {
  for (int left = count(words[0].text); left > 0; --left) step();
}

// Goes to the frame loop directly and so past the waiting and holding in `step`. Unlike `frames`,
// it stops without a failure when the game ends.
void ScriptPlayer::rush(const Words& words) {
  for (int left = count(words[0].text); left > 0 && !m_frames.host().hasEnded(); --left) m_frames.step();
}

// An empty result means not found. A quoted word matches any part of a text, and the whole text
// comes back in quotation marks, so even an empty text in sight gives a result that isn't empty.
std::string ScriptPlayer::find(const Word& wanted) const {
  if (!wanted.quoted) return nodesNamed(m_frames.host(), wanted.text).empty() ? "" : wanted.text;
  for (const std::string& text : textsInSight(m_frames.host())) {
    if (text.find(wanted.text) != text.npos) return quote(text);
  }
  return {};
}

// Made for failure messages: it lists texts or names, whichever kind was looked for.
std::string ScriptPlayer::sight(const Word& wanted) const {
  std::vector<std::string> items;
  if (wanted.quoted) {
    for (const std::string& text : textsInSight(m_frames.host())) items.push_back(quote(text));
    return "texts in sight: " + list(items);
  }
  for (const engine::Node* node : nodesInSight(m_frames.host())) {
    if (!node->name().empty()) items.push_back(node->name());
  }
  return "names in sight: " + list(items);
}

void ScriptPlayer::wait(const Words& words) {
  const double limit = words.size() > 1 ? seconds(words[1].text) : WAIT_SECONDS;
  for (auto left = std::lround(limit / engine::FRAME_SECONDS); find(words[0]).empty(); --left) {
    if (left <= 0) throw Failure(fill("not within {} s; {}", limit, sight(words[0])));
    step();
  }
}

void ScriptPlayer::expect(const Words& words) {
  if (find(words[0]).empty()) throw Failure(sight(words[0]));
}

void ScriptPlayer::expectNot(const Words& words) {
  // Names the whole text that was found, which may be longer than the part the script gave.
  if (const std::string found = find(words[0]); !found.empty()) throw Failure(found + " is in sight");
}

// The step in between gives the game a frame with the finger down; the one at the end lets it act
// on the release before the next command looks.
void ScriptPlayer::tapAt(Vec2 position) {
  engine::Input& input = m_frames.host().input();
  input.fingerDown(FINGER, position);
  step();
  input.fingerUp(FINGER, position);
  step();
}

void ScriptPlayer::tap(const Words& words) {
  tapAt(point(words[0].text, words[1].text));
}

// Takes two frames more than it has moves, one after touching and one after lifting: 12 by
// default.
void ScriptPlayer::drag(const Words& words) {
  const Vec2 from = point(words[0].text, words[1].text);
  const Vec2 to = point(words[2].text, words[3].text);
  const int moves = words.size() > 4 ? number(words[4].text, 1, 100'000) : GESTURE_FRAMES;

  engine::Input& input = m_frames.host().input();
  input.fingerDown(FINGER, from);
  step();
  for (int move = 1; move <= moves; ++move) {
    // Reckoned from the start each time, so rounding doesn't add up. From x 0 to 100 in 10 moves
    // the finger is at 10, 20 and so on, and the last move lands on the target.
    input.fingerMoved(FINGER, from + (to - from) * (static_cast<float>(move) / static_cast<float>(moves)));
    step();
  }
  input.fingerUp(FINGER, to);
  step();
}

// The fingers lie side by side at the same height, each half the distance from the middle. About x
// 400, from 100 to 300, they start at 350 and 450, are at 340 and 460 after the first move and end
// at 250 and 550.
void ScriptPlayer::pinch(const Words& words) {
  const Vec2 middle = point(words[0].text, words[1].text);
  const float from = number(words[2].text, 0.0F, 1e5F);
  const float to = number(words[3].text, 0.0F, 1e5F);

  engine::Input& input = m_frames.host().input();
  input.fingerDown(FINGER, middle - Vec2{from / 2, 0});
  input.fingerDown(SECOND_FINGER, middle + Vec2{from / 2, 0});
  step();
  for (int move = 1; move <= GESTURE_FRAMES; ++move) {
    const float distance = from + (to - from) * static_cast<float>(move) / GESTURE_FRAMES;
    input.fingerMoved(FINGER, middle - Vec2{distance / 2, 0});
    input.fingerMoved(SECOND_FINGER, middle + Vec2{distance / 2, 0});
    step();
  }
  // Both fingers are lifted before the next frame, so no frame is left with one of them down.
  input.fingerUp(FINGER, middle - Vec2{to / 2, 0});
  input.fingerUp(SECOND_FINGER, middle + Vec2{to / 2, 0});
  step();
}

bool ScriptPlayer::isAnyListGliding() const {
  return std::ranges::any_of(nodesInSight(m_frames.host()), [](const engine::Node* node) {
    const auto* list = dynamic_cast<const engine::ListView*>(node);
    return list && list->isGliding();
  });
}

void ScriptPlayer::press(const Words& words) {
  const std::string& wanted = words[0].text;
  const std::size_t mark = wanted.find('#');
  // Counts from 1, and a name without a number means the first: `Buy` is the same as `Buy#1`.
  const int place = mark == wanted.npos ? 1 : number(std::string_view(wanted).substr(mark + 1), 1, 100'000);

  const auto look = [&] { return buttonsNamed(m_frames.host(), wanted.substr(0, mark)); };
  // The search is repeated after each step, because a frame can move, cover or remove buttons and
  // the old pointers mustn't be used after it.
  std::vector<engine::Button*> found = look();
  // A finger would only stop a list that still glides.
  for (; std::ssize(found) < place && isAnyListGliding(); found = look()) step();
  if (std::ssize(found) >= place) {
    // No frame passes between the last search and this tap's position, so the button is still
    // where it was found.
    tapAt(*middleInSight(*found[static_cast<std::size_t>(place) - 1]));
    return;
  }
  std::vector<std::string> names;
  // When too few match, the message offers what the script could have pressed, by selector where a
  // button has no name.
  for (const engine::Button* button : buttonsNamed(m_frames.host(), "")) {
    names.push_back(button->name().empty() ? button->selector() : button->name());
  }
  throw Failure("buttons in reach: " + list(names));
}

void ScriptPlayer::type(const Words& words) {
  engine::Input& input = m_frames.host().input();
  if (!input.edited()) throw Failure("no edit box is open");
  const std::vector<std::string_view> lines = linesOf(words[0].text);
  for (std::size_t i = 0; i < lines.size(); ++i) {
    if (!lines[i].empty()) input.text(lines[i]);
    // Return goes between two lines, and after the last one if the text ends with a line break.
    // The text `ab\ncd` is typed as ab, Return, cd, with a single frame after it all.
    if (i + 1 < lines.size() || words[0].text.ends_with('\n')) input.edit(engine::EditKey::Return);
  }
  step();
}

// Pressed and released before the same frame, unlike a tap, which has a frame in between.
void ScriptPlayer::back(const Words&) {
  engine::Input& input = m_frames.host().input();
  input.keyDown(engine::KEY_BACK);
  input.keyUp(engine::KEY_BACK);
  step();
}

// Nobody waits: the clock jumps ahead while the game is in the background, and the first frame
// comes after the return.
void ScriptPlayer::away(const Words& words) {
  const double time = seconds(words[0].text);
  engine::Host& host = m_frames.host();
  host.enterBackground();
  host.clock().advance(time);
  host.enterForeground();
  step();
}

void ScriptPlayer::java(const Words& words) {
  engine::JavaArguments arguments;
  for (std::size_t i = 2; i < words.size(); ++i) {
    // Quotation marks keep a word as text even if it looks like a number, a truth value or a file.
    arguments.push_back(words[i].quoted ? words[i].text : bareValue(words[i].text));
  }
  try {
    if (!m_frames.host().java().callExport(words[0].text, words[1].text, arguments)) {
      // Passes the handlers below, as a `Failure` is neither of the two kinds they catch.
      throw Failure("the game has no such function");
    }
  } catch (const std::bad_variant_access&) {
    // Thrown when a variant is read as a kind it doesn't hold, here a value from the script.
    throw Failure("the function takes other kinds of arguments");
  } catch (const std::out_of_range&) {
    throw Failure("the function takes more arguments");
  }
  step();
}

// Without a name it prints all there is and doesn't fail when that is nothing; a name that isn't
// in the record does fail.
void ScriptPlayer::state(const Words& words) {
  const engine::Application* game = m_frames.host().application();
  bool printed = false;
  for (const auto& [name, value] : game ? game->state() : std::map<std::string, std::string>{}) {
    if (!words.empty() && name != words[0].text) continue;
    m_out << name << " = " << value << "\n";
    printed = true;
  }
  if (!printed && !words.empty()) throw Failure("the record has no such value");
}

void ScriptPlayer::expectState(const Words& words) {
  const engine::Application* game = m_frames.host().application();
  const std::map<std::string, std::string> values =
      game ? game->state() : std::map<std::string, std::string>{};
  const auto found = values.find(words[0].text);
  if (found == values.end()) throw Failure("the record has no such value");
  // Compared as text, letter for letter: 1.0 isn't the same as 1.
  if (found->second != words[1].text) throw Failure("it is " + found->second);
}

void ScriptPlayer::expectSound(const Words& words) {
  std::vector<std::string> names;
  // Takes the list along, also when the check succeeds, so the next such line doesn't find these
  // sounds again.
  for (const std::string& file : m_frames.host().sound().takePlayed()) names.push_back(soundName(file));
  if (std::ranges::find(names, words[0].text) == names.end())
    throw Failure("played since then: " + list(names));
}

void ScriptPlayer::expectMusic(const Words& words) {
  const std::string tune = soundName(m_frames.host().sound().music());
  // With no music the path is empty and so is its stem, which gives the message of its own.
  if (tune != words[0].text) throw Failure(tune.empty() ? "no music runs" : tune + " runs");
}

// The text goes to the player's output unless a file is named.
void ScriptPlayer::tree(const Words& words) {
  const std::string text = describeTree(m_frames.host());
  if (words.empty()) {
    m_out << text;
  } else {
    write(words[0].text, text);
  }
}

// Steps no frame of its own, so the picture shows the state that the previous command left.
void ScriptPlayer::shot(const Words& words) {
  if (!engine::writePng(m_frames.host().picture()->pixels(), words[0].text)) {
    throw Failure(fill("can't write {}", words[0].text));
  }
}

}  // namespace app
