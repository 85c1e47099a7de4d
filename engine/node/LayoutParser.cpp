/*
 * Turns a layout file's text into a LayoutPlan in one pass, line by line. A line is cut into
 * words, and its first word and indentation decide whether it is a timeline, a style, a track or a
 * node. Nodes start as a copy of their style or kind, take their attributes from the remaining
 * words and find their parent by indentation. Because lines are handled as they come, a style must
 * stand above the nodes that use it, and a node above its tracks. The first mistake ends the parse
 * with a LayoutError that carries the current line.
 */
#include <algorithm>
#include <cctype>

#include "engine/node/LayoutPlan.h"
#include "engine/node/LayoutValues.h"

namespace engine {

namespace {

using namespace layout;
using Kind = NodePlan::Kind;
using Property = TrackPlan::Property;
using Ease = TrackPlan::Ease;

constexpr Named<Property> PROPERTIES[] = {
    {"opacity", Property::Opacity},   {"visible", Property::Visible}, {"picture", Property::Picture},
    {"position", Property::Position}, {"scale", Property::Scale},     {"rotation", Property::Rotation},
};
constexpr Named<Ease> EASES[] = {{"in", Ease::In}, {"out", Ease::Out}, {"both", Ease::Both}};
// A key of `visible` holds these as numbers in its value's x.
constexpr Named<float> SWITCH[] = {{"on", 1}, {"off", 0}};

// `key=value`, `"text"` (quoted, without a key), or anything bare (only a value).
struct Word {
  // Both are views into the text that is parsed, so a Word is of use only as long as that text
  // lives.
  std::string_view key;
  std::string_view value;
  bool quoted = false;

  bool isBare() const { return key.empty() && !quoted; }
};

bool isName(std::string_view word) {
  // The letter is taken as unsigned because std::isalnum is undefined for negative values, which
  // the bytes of Korean text can be where char is signed.
  const auto fits = [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; };
  return !word.empty() && !std::isdigit(static_cast<unsigned char>(word.front())) &&
         std::ranges::all_of(word, fits);
}

// A value's name: `size`, or `sprPanel.size` for a node of an included file.
bool isKey(std::string_view word) {
  // One dot at most: in `a.b.c` the rest is `b.c`, which is no name because of its dot.
  const std::size_t dot = word.find('.');
  return isName(word.substr(0, dot)) && (dot == std::string_view::npos || isName(word.substr(dot + 1)));
}

class Parser {
 public:
  // Keeps a view and a reference, so text and shared styles must outlive the parser.
  Parser(std::string_view text, const LayoutPlan::Styles& shared) : m_text(text), m_shared(shared) {}

  LayoutPlan parse() {
    // A line makes one node at most, and each line must end in a newline, so the nodes never move
    // while they are added.
    m_plan.nodes.reserve(static_cast<std::size_t>(std::ranges::count(m_text, '\n')));
    while (nextLine()) {
      if (m_words.empty()) continue;
      const std::string_view first = m_words.front().value;
      if (first == "timeline") {
        readTimeline();
      } else if (first == "style") {
        readStyle();
      } else if (!m_plan.timelines.empty() && m_indent > 0) {
        readTrack();
      } else {
        readNode();
      }
    }
    // Waits for the last line, since a timeline may go on with one that stands below it.
    checkTimelineNames();
    return std::move(m_plan);
  }

 private:
  struct Level {
    int indent;
    int node;
  };

  [[noreturn]] void fail(const std::string& reason) const { throw LayoutError(m_line, reason); }

  // Words

  bool nextLine() {
    if (m_text.empty()) return false;
    ++m_line;
    const std::size_t end = m_text.find('\n');
    // Even the last line needs its newline; that is how a file that was cut short is noticed.
    if (end == std::string_view::npos) fail("the file ends inside this line; is it cut off?");
    splitLine(m_text.substr(0, end));
    m_text.remove_prefix(end + 1);
    return true;
  }

  void splitLine(std::string_view line) {
    m_words.clear();
    if (line.ends_with('\r')) line.remove_suffix(1);
    // A line of nothing but spaces gives npos, which min turns into the line's length.
    const std::size_t start = std::min(line.find_first_not_of(' '), line.size());
    m_indent = static_cast<int>(start);
    line.remove_prefix(start);
    // At the start of a line any # makes a comment. Further on it must stand alone or before a
    // space, so that `#12` can still be a tag.
    if (line.starts_with('#')) return;
    if (line.starts_with('\t')) fail("indent with spaces, not with tabs");
    while (!line.empty()) {
      if (line == "#" || line.starts_with("# ")) return;
      m_words.push_back(takeWord(line));
      line.remove_prefix(std::min(line.find_first_not_of(" \t"), line.size()));
    }
  }

  // Takes one word off the front of `line`, and leaves the blanks behind it to the caller.
  Word takeWord(std::string_view& line) const {
    Word word;
    // An = separates a key only if it comes before any blank or quote and a proper key stands
    // before it. Otherwise it is part of the value.
    const std::size_t equals = line.find_first_of("= \t\"");
    if (equals != std::string_view::npos && line[equals] == '=' && isKey(line.substr(0, equals))) {
      word.key = line.substr(0, equals);
      line.remove_prefix(equals + 1);
    }
    std::size_t end = 0;
    if (line.starts_with('"')) {
      word.quoted = true;
      line.remove_prefix(1);
      while (end < line.size() && line[end] != '"') end += line[end] == '\\' ? 2 : 1;
      // A backslash skips the character after it, so `\"` doesn't close the text, and the
      // backslash stays in the value. A backslash at the very end jumps past the line's size,
      // hence >= and not ==.
      if (end >= line.size()) fail("a text lacks its closing quote");
      word.value = line.substr(0, end);
      line.remove_prefix(end + 1);
    } else {
      end = std::min(line.find_first_of(" \t"), line.size());
      word.value = line.substr(0, end);
      line.remove_prefix(end);
    }
    return word;
  }

  // Nodes

  void readNode() {
    // The node joins the plan before it is complete: find() below and placeInTree() both count on
    // it being the last one there.
    NodePlan& node = m_plan.nodes.emplace_back(blankNode(m_words.front().value));
    node.line = m_line;
    std::size_t next = 1;
    // A second word is the node's name if it looks like one. Names can't begin with a digit, so
    // `10x20` is left to the attributes, and `hidden` is kept for the short form.
    if (m_words.size() > 1 && m_words[1].isBare() && isName(m_words[1].value) &&
        m_words[1].value != "hidden") {
      node.name = m_words[next++].value;
      // The search meets the node itself at the latest, so it never comes back empty; any other
      // result is an earlier node of that name.
      if (const NodePlan* twin = find(node.name); twin != &node) {
        fail(node.name + " stands in line " + std::to_string(twin->line) + " already");
      }
    }
    readAttributes(node, next);
    if (node.kind == Kind::Include && node.file.empty()) fail("an include names a .layout file");
    // Checked after all words are read, because size, growth and held edges may come from the
    // style or stand in any order.
    if ((node.across.grows || node.up.grows) && !node.size) fail("what grows has a size");
    if ((node.across.grows && node.across.hold) || (node.up.grows && node.up.hold))
      fail("what grows holds both edges already");
    placeInTree(node);
  }

  // The defaults of a kind ("label") or a style ("label.caption").
  NodePlan blankNode(std::string_view word) const {
    // The file's own styles win over shared ones of the same name. The style is copied, so the
    // node's attributes don't change it.
    if (const auto own = m_plan.styles.find(word); own != m_plan.styles.end()) return own->second;
    if (const auto shared = m_shared.find(word); shared != m_shared.end()) return shared->second;
    NodePlan node;
    if (readKind(word, node.kind)) return node;
    fail((word.find('.') == std::string_view::npos ? "there is no kind " : "there is no style ") +
         std::string(word));
  }

  void readAttributes(NodePlan& node, std::size_t from) {
    for (std::size_t i = from; i < m_words.size(); ++i) {
      const Word& word = m_words[i];
      try {
        if (word.isBare()) {
          setShortForm(node, word.value);
        } else if (!word.key.empty()) {
          setValue(node, word.key, word.value);
        } else if (i > from && isText(m_words[i - 1])) {
          // The English behind the Korean.
          if (i > from + 1 && m_words[i - 1].key.empty() && isText(m_words[i - 2]))
            fail("a text is there in Korean and English, not more");
          // The English goes to the same node as the Korean before it: after `sprPanel.text="…"`
          // the key is `sprPanel.english`. Without a dot, npos + 1 wraps to 0, the prefix is empty
          // and the key is plain `english`.
          const std::string_view korean = m_words[i - 1].key;
          setValue(node, std::string(korean.substr(0, korean.find('.') + 1)) + "english", word.value);
        } else {
          setAttribute(node, "text", word.value);
        }
      } catch (const std::string& reason) {
        // setAttribute and setValue throw a bare reason, which gets its line here. A LayoutError
        // from fail() is no string and passes through as it is.
        fail(reason);
      }
    }
  }

  static bool isText(const Word& word) {
    return word.quoted && (word.key.empty() || word.key == "text" || word.key.ends_with(".text"));
  }

  static void setValue(NodePlan& node, std::string_view key, std::string_view value) {
    const std::size_t dot = key.find('.');
    if (dot == std::string_view::npos) return setAttribute(node, key, value);
    if (node.kind != Kind::Include) throw "a " + std::string(nameOf(node.kind)) + " has no nodes to change";
    // Only noted for now, as the included file isn't known here. Whether it has such a node, and
    // whether the value fits, shows in fillInclude.
    node.values.push_back(
        {std::string(key.substr(0, dot)), std::string(key.substr(dot + 1)), std::string(value)});
  }

  // The values that can be told by their look.
  void setShortForm(NodePlan& node, std::string_view value) const {
    // A digit in the first or second place, so that `-5,3` and `.5,1` count too; npos is larger
    // than 1 and gives false. The endings are tested before the numbers, or `2x.png` would be
    // taken for a size.
    const bool isNumber = value.find_first_of("0123456789") <= 1;
    if (value == "hidden") {
      setAttribute(node, "hidden", "on");
    } else if (value.starts_with('#')) {
      setAttribute(node, "tag", value.substr(1));
    } else if (value.ends_with(".png")) {
      setAttribute(node, "picture", value);
    } else if (value.ends_with(".layout")) {
      setAttribute(node, "file", value);
    } else if (isNumber && value.find(',') != std::string_view::npos) {
      setAttribute(node, "position", value);
    } else if (isNumber && value.find('x') != std::string_view::npos) {
      setAttribute(node, "size", value);
    } else {
      fail("what is " + std::string(value) + "?");
    }
  }

  // Levels as deep as this line or deeper are closed, and the last one closed must have the same
  // indentation. After lines at 0, 4 and 8, a line at 4 closes 8 and 4 and is a child of the one
  // at 0; a line at 2 would close 4 last and fail.
  void placeInTree(NodePlan& node) {
    const int index = static_cast<int>(m_plan.nodes.size()) - 1;
    int sibling = m_indent;
    while (!m_levels.empty() && m_levels.back().indent >= m_indent) {
      sibling = m_levels.back().indent;
      m_levels.pop_back();
    }
    if (sibling != m_indent) fail("this line is indented like none above it");
    if (m_levels.empty() && index > 0) fail("a file has one root; indent what belongs to it");
    if (!m_levels.empty()) node.parent = m_levels.back().node;
    m_levels.push_back({m_indent, index});
  }

  NodePlan* find(std::string_view name) {
    const auto found = std::ranges::find(m_plan.nodes, name, &NodePlan::name);
    return found == m_plan.nodes.end() ? nullptr : &*found;
  }

  void readStyle() {
    if (m_words.size() < 2) fail("a style has a name like label.caption");
    const std::string_view name = m_words[1].value;
    const std::size_t dot = name.find('.');
    NodePlan style;
    if (dot == std::string_view::npos || !readKind(name.substr(0, dot), style.kind)) {
      fail("a style has a name like label.caption, not " + std::string(name));
    }
    readAttributes(style, 2);
    // A later style of the same name replaces the earlier one, but nodes already read keep what
    // they copied.
    m_plan.styles.insert_or_assign(std::string(name), std::move(style));
  }

  // Timelines

  void readTimeline() {
    TimelinePlan timeline;
    timeline.line = m_line;
    if (m_indent > 0) fail("a timeline isn't indented");
    // A length of 0 is allowed. The order of the tests matters: the word count guards the indexes,
    // and the length is compared only once it was read.
    if (m_words.size() < 3 || !m_words[1].quoted || !read(m_words[2].value, timeline.length) ||
        timeline.length < 0) {
      fail("a timeline has a name and its seconds: timeline \"open\" 0.5");
    }
    timeline.name = m_words[1].value;
    if (std::ranges::find(m_plan.timelines, timeline.name, &TimelinePlan::name) != m_plan.timelines.end()) {
      fail("there is a timeline \"" + timeline.name + "\" already");
    }
    for (std::size_t i = 3; i < m_words.size(); ++i) {
      if (m_words[i].key != "next") fail("a timeline has no " + std::string(m_words[i].value));
      timeline.next = m_words[i].value;
    }
    m_plan.timelines.push_back(std::move(timeline));
  }

  void readTrack() {
    NodePlan* node = find(m_words.front().value);
    if (!node) fail("no node above is called " + std::string(m_words.front().value));
    TrackPlan track;
    // The property is read first, because readKey needs it to know what form a value has.
    if (m_words.size() < 3 || !read(m_words[1].value, PROPERTIES, track.property)) {
      fail(
          "a track is NODE PROPERTY TIME:VALUE…, with opacity, visible, picture, position, scale or "
          "rotation");
    }
    const bool shows = node->kind == Kind::Sprite || node->kind == Kind::Slice || node->kind == Kind::Button;
    if (track.property == Property::Picture && !shows)
      fail("a " + std::string(nameOf(node->kind)) + " has no picture");
    for (std::size_t i = 2; i < m_words.size(); ++i) {
      const Word& word = m_words[i];
      if (word.key == "ease") {
        // Ease belongs to the whole track, wherever it stands among the keys; the last one counts.
        if (!read(word.value, EASES, track.ease))
          fail("ease is in, out or both, not " + std::string(word.value));
      } else {
        track.keys.push_back(readKey(word.value, track));
      }
    }
    if (track.keys.empty()) fail("a track has at least one TIME:VALUE");
    // Kept as an index, which stays right when the nodes are moved out with the plan.
    track.node = static_cast<int>(node - m_plan.nodes.data());
    m_plan.timelines.back().tracks.push_back(std::move(track));
  }

  TrackPlan::Key readKey(std::string_view word, const TrackPlan& track) const {
    const std::size_t colon = word.find(':');
    TrackPlan::Key key{};
    if (colon == std::string_view::npos || !read(word.substr(0, colon), key.time) ||
        !readKeyValue(word.substr(colon + 1), track.property, key)) {
      fail(std::string(word) + " is no TIME:VALUE for this property");
    }
    // Times may repeat but not go back: after `0.5:255`, `0.5:0` is fine and `0.3:0` is not. The
    // first key is compared with 0, which rules out negative times.
    if (key.time < (track.keys.empty() ? 0 : track.keys.back().time))
      fail(std::string(word) + " stands behind a later time");
    if (key.time > m_plan.timelines.back().length)
      fail(std::string(word) + " lies behind the timeline's end");
    return key;
  }

  static bool readKeyValue(std::string_view word, Property property, TrackPlan::Key& key) {
    switch (property) {
      case Property::Opacity:
        return read(word, key.value.x) && key.value.x >= 0 && key.value.x <= 255;
      case Property::Visible:
        return read(word, SWITCH, key.value.x);
      case Property::Picture:
        return readPicture(word, key.picture);
      case Property::Position:
        return read(word, key.value);
      case Property::Scale:
        // `2` scales both directions, `2,1` each by its own.
        return readOneOrTwo(word, key.value);
      case Property::Rotation:
        return read(word, key.value.x);
    }
    return false;
  }

  void checkTimelineNames() {
    for (const TimelinePlan& timeline : m_plan.timelines) {
      if (timeline.next.empty()) continue;
      if (std::ranges::find(m_plan.timelines, timeline.next, &TimelinePlan::name) != m_plan.timelines.end())
        continue;
      // By now m_line is at the end of the text, so it is set back for fail() to name the
      // timeline's line.
      m_line = timeline.line;
      fail("there is no timeline \"" + timeline.next + "\" to go on with");
    }
  }

  std::string_view m_text;
  const LayoutPlan::Styles& m_shared;
  LayoutPlan m_plan;
  int m_line = 0;
  int m_indent = 0;
  std::vector<Word> m_words;    // of the current line
  // Indentation rises strictly from front to back; placeInTree keeps it so.
  std::vector<Level> m_levels;  // from the root to the last node
};

}  // namespace

LayoutPlan parseLayout(std::string_view text, const LayoutPlan::Styles& shared) {
  return Parser(text, shared).parse();
}

}  // namespace engine
