/*
 * Translates the words of a layout line into the fields of a NodePlan. readKind settles the kind,
 * and setAttribute then looks up each key in the ATTRIBUTES table, whose row says which kinds have
 * it, how its value is read and how to describe the right form in an error. The kind must be set
 * first, because it decides which rows apply. The small readers above the table report a bad value
 * by returning false, and only setAttribute turns that into a thrown message. A new attribute
 * therefore needs just a row, and a reader if no present one fits.
 */
#include <string>

#include "engine/node/LayoutValues.h"

namespace engine::layout {

namespace {

using Kind = NodePlan::Kind;
using Text = std::string_view;

// Searched in both directions, by word in readKind and by kind in nameOf, so a new kind needs its
// entry here.
constexpr Named<Kind> KINDS[] = {
    {"layer", Kind::Layer},         {"node", Kind::Node},       {"color", Kind::Color},
    {"sprite", Kind::Sprite},       {"slice", Kind::Slice},     {"label", Kind::Label},
    {"button", Kind::Button},       {"edit", Kind::Edit},       {"list", Kind::List},
    {"particles", Kind::Particles}, {"include", Kind::Include},
};
constexpr Named<Align> ALIGNS[] = {{"left", Align::Left}, {"center", Align::Center}, {"right", Align::Right}};
// Each word stands for a set of event bits; "drag" adds one bit to those of "release".
constexpr Named<int> EVENTS[] = {
    {"release", RELEASE_ONLY},
    {"drag", RELEASE_ONLY | static_cast<int>(ButtonEvent::DragInside)},
    {"all", ALL_BUTTON_EVENTS},
};
constexpr Named<bool> SWITCH[] = {{"on", true}, {"off", false}};
constexpr Named<Language> LANGUAGES[] = {{"ko", Language::Korean}, {"en", Language::English}};
constexpr Named<Takes> TAKES[] = {{"place", Takes::Place}, {"text", Takes::Text}, {"nodes", Takes::Nodes}};
// Edges are shares of the parent's extent, which lets a side and a percentage use the same field:
// "right" is the same as "100%".
constexpr Named<float> SIDES[] = {{"left", 0}, {"right", 1}};
constexpr Named<float> ENDS[] = {{"bottom", 0}, {"top", 1}};

bool readOpacity(Text word, std::optional<std::uint8_t>& opacity) {
  int value = 0;
  // The range is tested on the int, before the cast: 256 would otherwise wrap round to 0 and make
  // the node invisible.
  if (!read(word, value) || value < 0 || value > 255) return false;
  opacity = static_cast<std::uint8_t>(value);
  return true;
}

bool readColor(Text word, std::optional<Color>& color) {
  ColorAlpha value;
  // Seven characters are the "#" and six digits. The length is tested because these nodes take
  // their opacity from another attribute, so a colour with alpha is refused.
  if (word.size() != 7 || !read(word, value)) return false;
  color = value.color;
  return true;
}

bool readBorder(Text word, std::optional<Size>& border) {
  Vec2 value;
  // Zero is allowed, a negative width or height isn't.
  if (!readOneOrTwo(word, value) || value.x < 0 || value.y < 0) return false;
  border = {value.x, value.y};
  return true;
}

// One edge or two, or a share of the width.
bool readHold(Text word, NodePlan& node) {
  const std::size_t comma = word.find(',');
  // Each part between commas is read by itself and sets one axis: "left,top" gives across 0 and up
  // 1, "25%,bottom" gives across 0.25 and up 0. Two parts for the same axis are no error; in
  // "left,right" the later one wins.
  if (comma != Text::npos)
    return readHold(word.substr(0, comma), node) && readHold(word.substr(comma + 1), node);
  float value = 0;
  if (read(word, ENDS, value)) {
    node.up.hold = value;
  } else if (read(word, SIDES, value)) {
    node.across.hold = value;
  } else if (word.ends_with('%') && read(word.substr(0, word.size() - 1), value)) {
    node.across.hold = value / 100;
  } else {
    return false;
  }
  return true;
}

bool readGrow(Text word, NodePlan& node) {
  // Both flags are written on each call, so a repeated "grow" replaces the earlier one. An unknown
  // word leaves both off, and that is how it is recognised.
  node.across.grows = word == "width" || word == "both";
  node.up.grows = word == "height" || word == "both";
  return node.across.grows || node.up.grows;
}

bool readLanguage(Text word, std::optional<Language>& language) {
  // The optional is filled first, because read needs an existing value to write to.
  return read(word, LANGUAGES, language.emplace());
}

bool readText(Text word, std::string& text) {
  // The text is built up character by character, so whatever stood there before has to go.
  text.clear();
  for (std::size_t i = 0; i < word.size(); ++i) {
    if (word[i] != '\\') {
      text += word[i];
      continue;
    }
    // Stepping on to the escaped character here keeps it from being looked at again: two
    // backslashes and an n give one backslash and a plain n, not a line break. A backslash at the
    // very end finds nothing after it, gets a space instead and is refused by the next test.
    const char escaped = ++i < word.size() ? word[i] : ' ';
    if (escaped != 'n' && escaped != '"' && escaped != '\\') return false;
    text += escaped == 'n' ? '\n' : escaped;
  }
  return true;
}

// One text stands for both languages until the English one follows.
bool readBothTexts(Text word, NodePlan& node) {
  if (!readText(word, node.text[0])) return false;
  // Since this writes the English text as well, "english" has to follow "text" on the line; the
  // other way round it would be overwritten.
  node.text[1] = node.text[0];
  return true;
}

// The colour that particles have for good, or the ones at their start and end.
bool readColors(Text word, ParticleRules& rules) {
  const std::size_t middle = word.find(',');
  const bool two = middle != Text::npos;
  // Without a comma the first substr runs to the end of the word, and the same word is read again
  // as the end colour, so the particles don't change colour. With "#ff0000ff,#ff000000" they start
  // opaque and end transparent.
  return read(word.substr(0, middle), rules.startColor) &&
         read(two ? word.substr(middle + 1) : word, rules.endColor);
}

// The first particle attribute of a line creates the rules with their defaults, and later ones
// change the same object. Going through here lets the attributes come in any order.
ParticleRules& rules(NodePlan& node) {
  return node.particles ? *node.particles : node.particles.emplace();
}

// Sets of kinds.
constexpr unsigned only(Kind kind) {
  // Each kind gets a bit of its own, so sets are joined with | and tested with &. The enumerator's
  // value must stay below the number of bits in an unsigned.
  return 1U << static_cast<unsigned>(kind);
}
constexpr unsigned ALL = ~0U;
constexpr unsigned LABEL = only(Kind::Label);
constexpr unsigned BUTTON = only(Kind::Button);
constexpr unsigned EDIT = only(Kind::Edit);
constexpr unsigned PARTICLES = only(Kind::Particles);
constexpr unsigned WRITTEN = LABEL | EDIT;
constexpr unsigned INCLUDE = only(Kind::Include);
// Written as an exception, so a new kind can grow unless it is added here. The sets below work the
// other way round and must name a new kind to include it.
constexpr unsigned GROWING = ~(only(Kind::Sprite) | PARTICLES);
constexpr unsigned STRETCHED = BUTTON | only(Kind::Slice);
constexpr unsigned PICTURED = STRETCHED | EDIT | PARTICLES | only(Kind::Sprite);
// Particles are left out although they have a "color" too: theirs has another form and its own row
// in the table.
constexpr unsigned TINTED = STRETCHED | WRITTEN | only(Kind::Sprite) | only(Kind::Color);

// A key may have several rows as long as their kinds don't overlap, as "color" does. The readers
// capture nothing, which is what lets them be stored as plain function pointers in a constant
// table.
struct Attribute {
  Text key;
  unsigned kinds;  // that have it
  Text form;       // of its value, for the error line
  bool (*read)(NodePlan& node, Text value);
};

// clang-format off
constexpr Attribute ATTRIBUTES[] = {
    {"position", ALL,       "X,Y",                    [](NodePlan& n, Text v) { return read(v, n.position); }},
    {"size",     ALL,       "WIDTHxHEIGHT",           [](NodePlan& n, Text v) { return read(v, n.size); }},
    {"hold",     ALL,       "left or right, top or bottom, or both with a comma",
                                                      [](NodePlan& n, Text v) { return readHold(v, n); }},
    {"grow",     GROWING,   "width, height or both",  [](NodePlan& n, Text v) { return readGrow(v, n); }},
    {"lang",     ALL,       "ko or en",               [](NodePlan& n, Text v) { return readLanguage(v, n.language); }},
    {"takes",    ALL,       "place, text or nodes",   [](NodePlan& n, Text v) { return read(v, TAKES, n.takes); }},
    {"tag",      ALL,       "a whole number",         [](NodePlan& n, Text v) { return read(v, n.tag); }},
    {"z",        ALL,       "a whole number",         [](NodePlan& n, Text v) { return read(v, n.z); }},
    {"anchor",   ALL,       "X,Y",                    [](NodePlan& n, Text v) { return read(v, n.anchor); }},
    {"scale",    ALL,       "one number or X,Y",      [](NodePlan& n, Text v) { return readOneOrTwo(v, n.scale); }},
    {"rotation", ALL,       "degrees",                [](NodePlan& n, Text v) { return read(v, n.rotation); }},
    {"hidden",   ALL,       "on or off",              [](NodePlan& n, Text v) { return read(v, SWITCH, n.hidden); }},
    {"opacity",  ALL,       "0 to 255",               [](NodePlan& n, Text v) { return readOpacity(v, n.opacity); }},
    {"color",    TINTED,    "#rrggbb",                [](NodePlan& n, Text v) { return readColor(v, n.color); }},

    {"picture",  PICTURED,  "a .png file",            [](NodePlan& n, Text v) { return readPicture(v, n.picture); }},
    {"pressed",  BUTTON,    "a .png file",            [](NodePlan& n, Text v) { return readPicture(v, n.pressedPicture); }},
    {"disabled", BUTTON,    "a .png file",            [](NodePlan& n, Text v) { return readPicture(v, n.disabledPicture); }},
    {"border",   STRETCHED, "one number or X,Y",      [](NodePlan& n, Text v) { return readBorder(v, n.border); }},

    {"text",     WRITTEN | INCLUDE, "text with \\n, \\\" and \\\\ only",
                                                      [](NodePlan& n, Text v) { return readBothTexts(v, n); }},
    {"english",  WRITTEN | INCLUDE, "text with \\n, \\\" and \\\\ only",
                                                      [](NodePlan& n, Text v) { return readText(v, n.text[1]); }},
    {"limit",    EDIT,      "a number of characters", [](NodePlan& n, Text v) { return read(v, n.limit) && n.limit > 0; }},
    {"font",     WRITTEN,     "a size above 0",         [](NodePlan& n, Text v) { return read(v, n.fontSize) && n.fontSize > 0; }},
    {"align",    LABEL,     "left, center or right",  [](NodePlan& n, Text v) { return read(v, ALIGNS, n.align); }},

    {"press",    BUTTON,    "a selector",             [](NodePlan& n, Text v) { return !(n.selector = v).empty(); }},
    {"events",   BUTTON,    "release, drag or all",   [](NodePlan& n, Text v) { return read(v, EVENTS, n.events); }},
    {"painted",  BUTTON,    "on or off",              [](NodePlan& n, Text v) { return read(v, SWITCH, n.painted); }},

    {"most",      PARTICLES, "a whole number",        [](NodePlan& n, Text v) { return read(v, rules(n).most); }},
    {"rate",      PARTICLES, "a number a second",     [](NodePlan& n, Text v) { return read(v, rules(n).perSecond); }},
    {"life",      PARTICLES, "SECONDS or SECONDS,SPREAD", [](NodePlan& n, Text v) { return read(v, rules(n).life); }},
    {"startsize", PARTICLES, "SIZE or SIZE,SPREAD",   [](NodePlan& n, Text v) { return read(v, rules(n).startSize); }},
    {"endsize",   PARTICLES, "SIZE or SIZE,SPREAD",   [](NodePlan& n, Text v) { return read(v, rules(n).endSize); }},
    {"speed",     PARTICLES, "SPEED or SPEED,SPREAD", [](NodePlan& n, Text v) { return read(v, rules(n).speed); }},
    {"angle",     PARTICLES, "DEGREES or DEGREES,SPREAD", [](NodePlan& n, Text v) { return read(v, rules(n).angle); }},
    {"gravity",   PARTICLES, "X,Y",                   [](NodePlan& n, Text v) { return read(v, rules(n).gravity); }},
    {"area",      PARTICLES, "X,Y",                   [](NodePlan& n, Text v) { return read(v, rules(n).positionSpread); }},
    {"color",     PARTICLES, "#rrggbbaa or two of them with a comma",
                                                      [](NodePlan& n, Text v) { return readColors(v, rules(n)); }},
    {"duration",  PARTICLES, "seconds",               [](NodePlan& n, Text v) { return read(v, rules(n).duration); }},

    {"file",     INCLUDE,   "a .layout file", [](NodePlan& n, Text v) { return (n.file = v).ends_with(".layout"); }},
};
// clang-format on

}  // namespace

std::string_view nameOf(Kind kind) {
  // The result is used without a test for the end of the table, so it depends on KINDS listing
  // every kind.
  return std::ranges::find(KINDS, kind, &Named<Kind>::value)->word;
}

bool readKind(std::string_view word, Kind& kind) {
  return read(word, KINDS, kind);
}

// Sets one field from one pair of key and value; a repeated key simply runs its reader again. Both
// failures throw a std::string, not an exception class, so a caller must catch that type.
void setAttribute(NodePlan& node, std::string_view key, std::string_view value) {
  const auto* found = std::ranges::find_if(ATTRIBUTES, [&](const Attribute& attribute) {
    // Key and kind have to match together. A key that exists only for other kinds is reported like
    // an unknown one: "picture" on a label gives "a label has no picture".
    return attribute.key == key && (attribute.kinds & only(node.kind)) != 0;
  });
  if (found == std::end(ATTRIBUTES))
    throw "a " + std::string(nameOf(node.kind)) + " has no " + std::string(key);
  // A refused value is reported with the form from the row: an opacity of 300 gives "opacity is 0
  // to 255, not 300".
  if (found->read(node, value)) return;
  throw std::string(key) + " is " + std::string(found->form) + ", not " + std::string(value);
}

}  // namespace engine::layout
