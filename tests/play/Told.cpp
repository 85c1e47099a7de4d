/*
 * Turns the node tree of a screen or a map into text that tests can compare. The public
 * constructor and wholeMap() walk the tree once with read(), which collects pieces with their
 * texts and places; text(), changesSince() and covered() work on those pieces alone, so a Told
 * keeps what it saw while the game goes on. The order of reading matters: digits are joined to a
 * number, and repeated outlines dropped, only by comparing with the piece read last. expectTold()
 * then holds such a text against a file kept with the tests.
 */
#include "tests/play/Told.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <memory>
#include <regex>
#include <utility>

#include "app/Options.h"
#include "app/Text.h"
#include "engine/Host.h"
#include "engine/input/Button.h"
#include "engine/node/Label.h"
#include "engine/node/Scene.h"
#include "engine/node/Shapes.h"
#include "engine/node/Sprite.h"
#include "engine/skeleton/Skeleton.h"
#include "tests/Folders.h"

namespace {

// Taken off all four sides of a digit's box, so goesOn() adds it twice to the gap it allows
// between two neighbours.
constexpr float OUTLINE = 4;  // of a digit

// The overlap must be more than 3 in both directions. Spans 0 to 10 and 8 to 18 share min(10, 18)
// - max(0, 8) = 2 and don't meet; spans that lie apart give a negative number.
bool meet(const engine::Rect& a, const engine::Rect& b) {
  constexpr float touching = 3;
  const auto shared = [](float from, float length, float otherFrom, float otherLength) {
    return std::min(from + length, otherFrom + otherLength) - std::max(from, otherFrom);
  };
  return shared(a.x, a.width, b.x, b.width) > touching && shared(a.y, a.height, b.y, b.height) > touching;
}

engine::Vec2 middle(const engine::Rect& place) {
  return {place.x + place.width / 2, place.y + place.height / 2};
}

// The place is one on the screen, whose edges still count as inside. Each node above must admit it
// as well, so what a clipping parent cuts off is out of sight though it lies within the screen.
bool isInSight(const engine::Node& node, engine::Vec2 place) {
  const engine::Size screen = engine::host().runningScene()->size();
  if (place.x < 0 || place.y < 0 || place.x > screen.width || place.y > screen.height) return false;
  for (const engine::Node* above = node.parent(); above; above = above->parent())
    if (!above->admitsTouch(place)) return false;
  return true;
}

// Pieces of the landscape are told by which one it is, such as background_0/winter.
std::string nameOf(const engine::Picture& picture) {
  // Without a slash rfind() gives npos, and adding 1 wraps it to 0, the start of the name.
  const std::size_t start = picture.name.rfind('/') + 1;
  // In "a/background_0/winter.png" start is 15 and the landscape is found at 2, so 12 letters are
  // taken: "background_0". A file that is itself called background_ something is found at start,
  // not before it, and goes by its own name below.
  if (const std::size_t landscape = picture.name.find("background_"); landscape < start)
    return picture.name.substr(landscape, start - 1 - landscape);
  // With no dot after the last slash the count wraps to a huge one, and substr() then takes all
  // the rest.
  return picture.name.substr(start, picture.name.rfind('.') - start);
}

// The sign on a picture of one; empty for any other.
std::string signOn(const std::string& picture) {
  static const std::map<std::string, std::string> signs{{"comma", ","}, {"point", "."}, {"percent", "%"},
                                                        {"plus", "+"},  {"minus", "-"}, {"slash", "/"},
                                                        {"gold", "g"}};
  // "COM_w_num_05" is told as "5", "COM_w_num_comma" as ",". One leading zero is dropped, so "00"
  // stays "0".
  const std::size_t found = picture.find("num_");
  if (!picture.starts_with("COM_w_") || found == picture.npos) return "";
  const std::string sign = picture.substr(found + 4);
  if (const auto known = signs.find(sign); known != signs.end()) return known->second;
  return sign.front() == '0' ? sign.substr(1) : sign;
}

// Gauges cut their picture.
std::string shareOf(const engine::PictureNode& node) {
  const engine::Picture& picture = node.picture();
  const float whole = picture.texture->size().width;
  // A cut 50 wide of a texture 200 wide gives " 25%". A gauge that shows its whole picture gets no
  // share at all, so a full one is told by its name alone.
  const bool isGauge = picture.name.find("auge") != picture.name.npos || picture.name.starts_with("hud/");
  if (!isGauge || picture.rect.width >= whole) return "";
  return app::fill(" {}%", std::lround(100 * picture.rect.width / whole));
}

// What a text says by its colour. White, cream, orange and brown ones are usual.
std::string colourOf(const engine::Label& label) {
  const auto [red, green, blue] = label.color();
  // Dark colours, and those whose channels lie less than 40 apart, say nothing. The order of the
  // tests settles ties: blue wins over red, and red with equally strong green is yellow. An orange
  // of 255, 160, 60 passes them all and ends as usual, since its green is not below 128.
  const int most = std::max({red, green, blue});
  const int least = std::min({red, green, blue});
  if (most < 220 || most - least < 40) return "";
  if (blue == most) return ", blue";
  if (green == most) return red == most ? ", yellow" : ", green";
  if (blue >= green) return ", pink";
  return green < 128 ? ", red" : "";
}

bool isFurniture(const std::string& picture) {
  static const std::regex furniture("DECO_(00|10|11|12|13|14)_.*");
  return std::regex_match(picture, furniture);
}

// What is out of reach, or not chosen, is darker than its picture.
std::string shadeOf(const engine::Node& node) {
  // Only an even grey counts as a shade; a tint with unequal channels isn't told.
  const engine::Color color = node.color();
  return color.r < 255 && color.r == color.g && color.g == color.b ? ", dark" : "";
}

// Which way it looks, and whether one looks out through it, as where a window hangs on the wall.
std::string standingOf(const engine::Node& node) {
  // One step to the right in the node's own space that goes left on the screen means it is
  // mirrored.
  const bool isTurned = node.toScreen({1, 0}).x < node.toScreen({}).x;
  const bool isOpen = dynamic_cast<const engine::ClipNode*>(node.parent());
  return std::string(isTurned ? ", turned" : "") + (isOpen ? ", open" : "");
}

// Many pieces that look alike: floors, walls and fences.
bool isCovering(const std::string& picture) {
  static const std::regex covering("(DECO_15|(outer_)?wall|fence|background)_.*");
  return std::regex_match(picture, covering);
}

// A gauge that moves slowly, and a time of which less than its first unit has passed, are no news.
std::string roughly(const std::string& text) {
  static const std::regex gauge("(gauge.* )([0-9]?)[0-9]%"), time("([0-9]+[dhm])[0-9]+[hms]");
  std::smatch parts;
  // The whole text must be a time: "5m30s" becomes "5m", so the seconds may run without being
  // news. A gauge at 47% keeps only its tens, so it is news again at 50%.
  if (std::regex_match(text, parts, time)) return parts[1];
  return std::regex_replace(text, gauge, "$1$2");
}

// "04hair_f/chef00_hair000_00" is "chef00_hair000".
std::string pieceIn(const engine::Skeleton& figure, std::string_view slot) {
  std::string name(figure.attachment(slot));
  name = name.substr(name.rfind('/') + 1);
  if (name.ends_with("_00")) name.resize(name.size() - 3);
  return name;
}

}  // namespace

std::string tellFigure(const engine::Skeleton& figure) {
  // The owner's name is what stands before "_face": "chef00_face000" gives "chef00", and then
  // "chef00_hair000" is usual while "chef00_hair012" is told. Without a face the name is empty, so
  // whatever else is worn gets told by itself.
  const std::string face = pieceIn(figure, "face");
  const std::string who = face.substr(0, face.rfind("_face"));
  std::vector<std::string> words{who, std::string(figure.animation(0))};
  for (const char* slot : {"bust", "face", "hair", "acc", "acc2", "mask", "bag", "muffler"}) {
    const std::string piece = pieceIn(figure, slot);
    const bool isUsual =
        piece == who || piece.starts_with(who + "_" + slot + "000");  // also with closed eyes
    // Pieces of guests are left out, except for mufflers.
    if (!isUsual && (!piece.starts_with("guest") || piece.find("muffler") != piece.npos))
      words.push_back(piece);
  }
  std::string text;
  for (const std::string& word : words)
    if (!word.empty()) text += (text.empty() ? "" : " ") + word;
  return text;
}

// With no map set, places are those on the screen and whatever is out of sight is dropped.
Told::Told(const engine::Node& screen, std::set<const engine::Node*> apart)
    : m_apart(std::move(apart)), m_screen(&screen) {
  read(screen, false);
}

Told Told::wholeMap(const engine::Node& map, std::set<const engine::Node*> apart, bool isInUse) {
  // The fields have to be set before read(), since placeOf(), add() and readPictures() ask them
  // for each piece.
  Told told;
  told.m_apart = std::move(apart);
  told.m_map = &map;
  told.m_isInUse = isInUse;
  told.read(map, false);
  return told;
}

// An amount rises from where it was earned or paid: it is told in hundreds of units from the lower left
// corner.
std::string Told::withPlace(const Piece& piece) {
  const engine::Vec2 place = middle(piece.place);
  return piece.text +
         (piece.floats ? app::fill(" at {},{}", std::lround(place.x / 100), std::lround(place.y / 100)) : "");
}

std::string Told::text() const {
  constexpr float row = 16;
  std::vector<const Piece*> all;
  for (const Piece& piece : m_pieces) all.push_back(&piece);
  // Places grow upwards, so the greatest height comes first.
  std::ranges::stable_sort(all, std::greater(), [](const Piece* piece) { return middle(piece->place).y; });
  std::string text;
  for (auto start = all.begin(); start != all.end();) {
    const float top = middle((*start)->place).y;
    // A row reaches less than 16 below its topmost piece, not below its last one. Middles at 500,
    // 490 and 483 make two rows: 490 joins 500, but 483 is 17 below it.
    const auto end = std::find_if(start, all.end(),
                                  [&](const Piece* piece) { return top - middle(piece->place).y >= row; });
    std::stable_sort(start, end,
                     [](const Piece* a, const Piece* b) { return middle(a->place).x < middle(b->place).x; });
    // Alone in its row, a tick says nothing without what it belongs to.
    if (end - start == 1 && (*start)->text == "tick") {
      text += "tick" + nearestButton((*start)->place) + "\n";
      ++start;
    }
    while (start != end) {
      const std::string one = withPlace(**start);
      // Neighbours in a row that read the same are told once with their count, as "coin x3".
      // Amounts are compared together with their place, so equal ones that float over different
      // spots stay apart.
      const auto next =
          std::find_if(start, end, [&](const Piece* piece) { return withPlace(*piece) != one; });
      text += one + (next - start > 1 ? app::fill(" x{}", next - start) : "") + (next == end ? "\n" : "  ");
      start = next;
    }
  }
  return text;
}

// Compares squared distances between middles. The first read wins a tie, and without any button
// the result is empty.
std::string Told::nearestButton(engine::Rect place) const {
  const Piece* nearest = nullptr;
  const auto distance = [&](const Piece& piece) {
    const engine::Vec2 way = middle(piece.place) - middle(place);
    return way.x * way.x + way.y * way.y;
  };
  for (const Piece& piece : m_pieces)
    if (piece.kind == BUTTON && (!nearest || distance(piece) < distance(*nearest))) nearest = &piece;
  return nearest ? " at " + nearest->text : "";
}

std::string Told::changesSince(const Told& before) const {
  // Each piece in one cancels a single equal piece in the other, so three alike before and two now
  // leave one that has gone. Of coverings that remain, the first of a name is kept and the others
  // are only counted: twelve new tiles of one floor are told once with " x12". Both sides must be
  // of the same sort, screen or map, because newsOf() words them differently.
  const auto line = [](const char* sign, const Told& more, const Told& less) {
    std::multiset<std::string> others;
    for (const Piece& piece : less.m_pieces) others.insert(less.newsOf(piece));
    Told only;
    std::map<std::string, int> coverings;
    for (const Piece& piece : more.m_pieces) {
      if (const auto same = others.find(more.newsOf(piece)); same != others.end()) {
        others.erase(same);
      } else if (!isCovering(piece.text) || ++coverings[piece.text] == 1) {
        only.m_pieces.push_back(piece);
      }
    }
    for (Piece& piece : only.m_pieces) {
      piece.floats &= *sign == '+';  // what has gone was somewhere
      if (const int count = coverings[piece.text]; count > 1) piece.text += app::fill(" x{}", count);
    }
    std::string text = only.text();
    if (text.empty()) return text;
    // The last line break goes and the others become two spaces, so that all the rows fit in one
    // line.
    text.pop_back();
    for (std::size_t end; (end = text.find('\n')) != text.npos;) text.replace(end, 1, "  ");
    return sign + text + "\n";
  };
  return line("- ", before, *this) + line("+ ", *this, before);
}

// A tick says something by its place alone, and furniture is the player's to move. Ovens hop, and floors are
// everywhere.
std::string Told::newsOf(const Piece& piece) const {
  // On a map only furniture is told with its place, on a screen only ticks. Places are rounded to
  // tens: from 102 to 104 is no move, from 104 to 106 is one.
  const bool counts = m_map ? isFurniture(piece.text) : piece.text == "tick";
  if (!counts) return roughly(piece.text);
  const engine::Vec2 place = middle(piece.place);
  return app::fill("{} {} {}", piece.text, std::lround(place.x / 10), std::lround(place.y / 10));
}

std::vector<std::string> Told::covered() const {
  std::vector<std::string> found;
  // Relies on TEXT and NUMBER being the first kinds in the enum. Of each pair one must be a
  // number, so two texts that overlap aren't reported.
  const auto counts = [](const Piece& piece) { return piece.kind <= NUMBER && !piece.isListed; };
  for (auto one = m_pieces.begin(); one != m_pieces.end(); ++one) {
    for (auto other = one + 1; other != m_pieces.end(); ++other) {
      if (counts(*one) && counts(*other) && (one->kind == NUMBER || other->kind == NUMBER) &&
          meet(one->place, other->place))
        found.push_back(one->text + " and " + other->text);
    }
  }
  return found;
}

// Takes two opposite corners through the node's transformation and sorts them, so a mirrored node
// still has a positive width. On a map the points go on from the screen into the map's own space,
// which undoes any scrolling. Rounding keeps tiny fractions out of comparisons.
engine::Rect Told::placeOf(const engine::Node& node, const engine::Rect& own) const {
  const auto find = [&](engine::Vec2 point) {
    point = node.toScreen(point);
    if (m_map) point = m_map->fromScreen(point);
    return engine::Vec2{std::round(point.x), std::round(point.y)};
  };
  const engine::Vec2 a = find({own.x, own.y});
  const engine::Vec2 b = find({own.x + own.width, own.y + own.height});
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
}

// A hidden node or one set apart takes all that is below it along. Whatever lies in a list is
// marked as listed down to the last child, while siblings outside it are not.
void Told::read(const engine::Node& node, bool isListed) {
  if (!node.isVisible() || node.opacity() == 0 || m_apart.contains(&node)) return;
  isListed |= node.kind() == "list";
  if (const auto* label = dynamic_cast<const engine::Label*>(&node)) add(*label, isListed);
  if (const auto* button = dynamic_cast<const engine::Button*>(&node)) {
    const std::string picture = nameOf(button->picture(engine::Button::State::Normal));
    add(BUTTON,
        "[" + button->name() + (picture.empty() ? "" : " " + picture) + shadeOf(*button) +
            (button->isEnabled() ? "]" : ", off]"),
        *button, button->ownBox(), isListed);
  }
  // The empty box leaves a point at the figure's origin, and that point decides whether it is in
  // sight.
  if (const auto* figure = dynamic_cast<const engine::Skeleton*>(&node))
    add(FIGURE, "<" + tellFigure(*figure) + ">", *figure, {}, isListed);
  // A parent tells the pictures among its children before it goes into any of them. So digits that
  // are siblings follow each other in m_pieces, as goesOn() needs, and the root's own picture
  // isn't told.
  readPictures(node, isListed);
  for (const engine::Node* child : node.children()) read(*child, isListed);
}

void Told::readPictures(const engine::Node& node, bool isListed) {
  for (const engine::Node* child : node.children()) {
    const auto* shown = dynamic_cast<const engine::PictureNode*>(child);
    if (!shown || !shown->picture() || !shown->isVisible() || shown->opacity() == 0 ||
        m_apart.contains(shown))
      continue;
    const std::string name = shown->picture().name.empty() ? "photo" : nameOf(shown->picture());
    // Twinkles come and go, and a pet is told by its body.
    if (name.starts_with("twinkle") || name.ends_with("_leg") || name == "pet_shadow") continue;
    const std::string sign = signOn(name);
    const bool isFaint = m_isInUse && shown->opacity() < 255 && isFurniture(name);
    if (sign.empty()) {
      add(PICTURE,
          name + shareOf(*shown) + (m_map ? standingOf(*shown) : shadeOf(*shown)) +
              (isFaint ? ", faint" : ""),
          *shown, shown->ownBox(), isListed);
    } else if (!goesOn(*shown, sign)) {
      const engine::Size size = shown->size();
      const std::size_t before = m_pieces.size();
      add(NUMBER, sign, *shown, {OUTLINE, OUTLINE, size.width - 2 * OUTLINE, size.height - 2 * OUTLINE},
          isListed);
      // Out of sight, add() drops the digit; without comparing the sizes, the mark would land on
      // some earlier piece. Digits that follow join this piece, so the sign at the front decides
      // for the whole amount.
      if (m_pieces.size() > before) m_pieces.back().floats = (sign == "+" || sign == "-") && isAmount(node);
    }
  }
}

// An amount is known by where it hangs: in a "layerNumber" whose parent has no name and lies
// directly on the screen.
bool Told::isAmount(const engine::Node& layer) const {
  return layer.name() == "layerNumber" && layer.parent() && layer.parent()->parent() == m_screen &&
         layer.parent()->name().empty();
}

bool Told::goesOn(const engine::PictureNode& digit, const std::string& sign) {
  if (m_pieces.empty() || m_pieces.back().kind != NUMBER) return false;
  const engine::Size size = digit.size();
  const engine::Rect place =
      placeOf(digit, {OUTLINE, OUTLINE, size.width - 2 * OUTLINE, size.height - 2 * OUTLINE});
  Piece& number = m_pieces.back();
  // A plus or minus begins a number of its own, however close it stands.
  if (sign == "+" || sign == "-") return false;
  // Behind a digit the next may begin less than 8 past the number's box, a gold sign less than 14;
  // behind any other sign it is 28. With a box from 100 to 120 that ends in a digit, the next
  // digit must begin before 128.
  const float gap =
      2 * OUTLINE +
      (std::isdigit(static_cast<unsigned char>(number.text.back())) ? (sign == "g" ? 6 : 0) : 20);
  const bool isNext = std::abs(place.y - number.place.y) < 2 && place.x > number.place.x &&
                      place.x < number.place.x + number.place.width + gap;
  if (!isNext) return false;
  // The box grows to the end of the new digit, so the next gap is measured from there.
  number.place.width = place.x + place.width - number.place.x;
  number.text += sign;
  return true;
}

// The text alone, without the room that its box leaves.
void Told::add(const engine::Label& label, bool isListed) {
  if (label.text().empty()) return;
  constexpr float air = 3;  // above and below letters
  const engine::Size box = label.size();
  // Lays out a second label with the same text and size, to learn how much room the letters
  // themselves need.
  const auto sizeIn = [&label](engine::Size room) {
    return engine::create<engine::Label>(label.text(), label.fontSize(), room)->size();
  };
  // The width is measured without a limit and the height at the label's own width, where lines
  // wrap. Neither may exceed the real box.
  const float width = std::min(sizeIn({}).width, box.width);
  const float height = std::min(sizeIn({label.box().width, 0}).height, box.height);
  const float left = (box.width - width) * static_cast<float>(label.align()) / 2;  // 0, half or all of it
  std::string text = label.text();
  // A break inside a text would split its row in text().
  for (std::size_t end; (end = text.find('\n')) != text.npos;) text.replace(end, 1, " / ");
  add(TEXT, "\"" + text + "\"" + colourOf(label), label,
      {left, (box.height - height) / 2 + air, width, height - 2 * air}, isListed);
}

void Told::add(Kind kind, std::string text, const engine::Node& node, const engine::Rect& own,
               bool isListed) {
  // On a screen a piece counts when its middle is in sight, even if its edges stick out. On a map
  // everything is kept.
  const engine::Rect place = placeOf(node, own);
  if (!m_map && !isInSight(node, middle(place))) return;
  // Outlined texts are drawn several times.
  if (!m_pieces.empty() && m_pieces.back().text == text && kind == TEXT &&
      std::abs(place.x - m_pieces.back().place.x) < 5 && std::abs(place.y - m_pieces.back().place.y) < 5)
    return;
  m_pieces.push_back({kind, std::move(text), place, isListed});
}

void expectTold(const std::string& file, const std::string& text) {
  const std::string before = SOURCE_DIR + "/tests/play/" + file;
  const std::string now = BINARY_DIR + "/told/" + file;
  std::filesystem::create_directories(std::filesystem::path(now).parent_path());
  // The temporary stream is closed at the end of this statement, so the file is complete before
  // diff reads it. It is written even when the test passes.
  std::ofstream(now) << text;
  // A file that doesn't exist yet fails the test too, so a new text has to be put in place first.
  if (std::filesystem::exists(before) && app::readNamedFile(before) == text) return;
  std::string difference;
  const std::unique_ptr<FILE, int (*)(FILE*)> diff(
      popen(app::fill("diff -U2 {} {}", before, now).c_str(), "r"), pclose);
  // If popen() fails the pointer is null: the loop is skipped, pclose isn't called, and the
  // failure is reported without a difference.
  for (std::array<char, 4096> part{}; diff && std::fgets(part.data(), part.size(), diff.get());)
    difference += part.data();
  ADD_FAILURE() << difference;
}
