/*
 * Checks XML data files against a table of forms and tells the first slip it comes to. findSlip
 * makes a Check for one file; its constructor picks the forms of that file and, for neighbours,
 * names and ids that stand in other files. find then walks the elements from the root down, sorts
 * what it meets into values and rows, and ends with findIn, which holds a row's values against the
 * forms. The counts that tell repeated and misplaced rows grow during this walk, so a Check is
 * good for one walk in the document's order.
 */
#include "server/FileForms.h"

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "server/Words.h"

namespace server {
namespace {

// What one kind of row may hold. Its values are attributes, or elements with nothing but text:
//   name       any text; * is every other value
//   name:0..7  a whole number from 0 to 7; without an end it goes up to MOST. One that is left out is 0
//   name:a|b_c one of these words, or none
//   name:[]    a restaurant seen from above, and name:@ the name of one
//   name*:0..7 several of them between blanks
//   name#      no other row of the list has the same
//   name+      counts the rows of the list from 0 on, or of those with the same of what is marked with &
//   #          the row stands there once
struct Form {
  // Paths inside the folder, with blanks between them. CATALOGUE stands for all files under info/.
  std::string_view files;
  std::string_view row;  // the elements that lead to it; * is any element, and ** are several
  // findIn takes these from left to right. So & has to stand before the + whose count it divides,
  // and * after the names that have ranges of their own.
  std::string_view values;
  // Asked of each element at the path before the last slash. That part is compared letter by
  // letter, so the row's parent can't be given with * or **.
  bool isNeeded = false;  // one at least
};

// No sum of some such amounts is too large for the game.
constexpr std::int64_t MOST = 100'000'000;

// Compared as a whole with the words of Form::files; the star in it isn't expanded.
constexpr std::string_view CATALOGUE = "info/*";
constexpr std::string_view NEIGHBOURS = "neighbours/neighbours.xml", NEWCOMERS = "neighbours/newcomers.xml";

// clang-format off
constexpr Form FORMS[] = {
    {"events.xml", "events", "web"},
    {"events.xml", "events/themes", "# page"},
    {"events.xml", "events/bonuses", "# page"},
    {"events.xml", "events/bonusesForOwners", "# page"},
    {"events.xml", "events/weekends", "# page"},
    {"events.xml", "events/firstWeekends", "# page"},
    {"events.xml", "events/*/eventInfo",
     "eventType:0..17 subType:0..17 discountRatio:0..100 title title2 subtitle subtitle2 for:cafe|truck|bike|car "
     "coupon theme:0..17 dy:-999..999 ratio:-100..100 receiveType:0..1 rewardType:0..6|8..11 reward:0.. "
     "decoId:0..5 itemId:0.. itemGrade:0..7 itemCnt:0..99"},
    {"help.xml", "help", "web"},
    {"help.xml", "help/page", "page title title2"},
    {"news.xml", "newsInfo", ""},
    {"news.xml", "newsInfo/newsList", "#"},
    {"news.xml", "newsInfo/newsList/news",
     "newsId#:1..2147483647 titleTop titleTop2 titleBottom titleBottom2 browserType:0..2 url url2 timeDisplay:0..1 "
     "startTime:0..9999999999 endTime:0..9999999999"},
    {"news.xml", "newsInfo/eventList", "#"},
    {"news.xml", "newsInfo/eventList/eventInfo",
     "eventId#:1.. title title2 levelType:0..1 level:0..999 startTime:0..9999999999 endTime:0..9999999999 "
     "receiveType:0..1 rewardType:0..6|8..11 reward:0.. decoId:0..5 itemId:0.. itemGrade:0..7 itemCnt:0..99"},
    {"quests.xml", "quests", ""},
    {"quests.xml", "quests/quest", "type#:0..13 title title2"},
    {"quests.xml", "quests/quest/goal",
     "cnt:1.. subType:0..2 rewardType:0..3 reward:0.. exp:0.. socialExp:0.. description description2", true},
    {"season.xml", "season", ""},
    {"season.xml", "season/challengeList", "#"},
    {"season.xml", "season/challengeList/challenge", "id#:1.. type#:10..29 cnt:1.. point:0..999 day:1..28"},
    {"season.xml", "season/rewardList", "#"},
    {"season.xml", "season/rewardList/reward", "id#:1.. tier:0..1 point:1..9999 type:0..11 amount:1.."},
    {"season.xml", "season/skinList", "#", true},
    {"season.xml", "season/skinList/skin", "category:0..1 itemId:0..8 skinId:1..1 icon name name2", true},
    {"version.xml", "version", "oldest:0..999 newest:0..999 download_url server_url img_server_url couponBtn:0..1"},
    {"version.xml", "version/notice", "# noticeId:0.. title title2 url url2 content content2 continuous:0..1"},

    {"neighbours/rooms.xml", "rooms", ""},
    {"neighbours/rooms.xml", "rooms/room", "name# plan:[]", true},
    {"neighbours/clubs.xml", "clubs", ""},
    {"neighbours/clubs.xml", "clubs/club",
     "id#:1.. name name2 greeting greeting2 level:1..99 days:0..9999 emblem*:0..35 minLevel:1..999 room:1..99 open:0..1 "
     "officers:0..99 members*:1.."},
    {"neighbours/clubs.xml", "clubs/club/note", "text text2"},
    {"neighbours/neighbours.xml neighbours/newcomers.xml", "neighbours", ""},
    {"neighbours/neighbours.xml neighbours/newcomers.xml", "neighbours/neighbour",
     "id#:1.. name name2 greeting greeting2 level:1..999 score:0..99999 emblem*:0..35 room:@ upstairs:@ theme:0..16 street:0..9 "
     "clothes:0..9 pets:0..3 training:0..6 till:0..6 has*:boat|bike|truck|drone|car|foodbank whale:0..1 plays:0..24 answer:0..99999 no:0..1"},
    {"neighbours/notes.xml", "notes", ""},
    {"neighbours/notes.xml", "notes/note", "text text2"},
    {"neighbours/talk.xml", "talk", ""},
    {"neighbours/talk.xml", "talk/topic", "name# hears"},
    {"neighbours/talk.xml", "talk/topic/line", "text text2 when:mission|result|sales|no_sales from:0..10 to:0..10"},

    {"starter/player.xml", "player", "level:1..999 socialLevel:1..999 gold:0.. cash:0.. diamond:0.. giftCard:0.. gacha:0.. book:0.. potion:0.. scroll:0.. "
     "cookingMasterCoupon:0.. bikeWait:0..999999 togoGuestWait:0..999999 greeting *:-1.."},
    {"starter/cafe/player.xml", "cafe", "*:-1.."},
    {"starter/chefInfo.xml starter/cashierInfo.xml starter/serverInfo.xml", "ci", ""},
    {"starter/cafe/chefInfo.xml starter/cafe/cashierInfo.xml", "ci", ""},
    {"starter/chefInfo.xml starter/cashierInfo.xml starter/serverInfo.xml starter/cafe/chefInfo.xml "
     "starter/cafe/cashierInfo.xml", "ci/c", "x:0..1 b:0.. h:0.. f:0.. a:0.. bs fs hs as", true},
    {"starter/chefInfo.xml starter/cashierInfo.xml starter/cafe/chefInfo.xml starter/cafe/cashierInfo.xml", "ci/c", "i#:0..8"},
    {"starter/serverInfo.xml", "ci/c", "i#:0..9"},
    {"starter/cafe/managerInfo.xml", "c", "x:0..1 b:0.. h:0.. f:0.. a:0.. bs fs hs as"},
    {"starter/decoInfo.xml starter/cafe/decoInfo.xml", "di", "h:7..16 v:7..16 *:0.."},
    {"starter/decoInfo.xml starter/cafe/decoInfo.xml", "di/ov", "i#:0..8 h:0..15 v:0..15 d:0..3", true},
    {"starter/decoInfo.xml starter/cafe/decoInfo.xml", "di/ca", "i#:0..8 h:0..15 v:0..15 d:0..3", true},
    {"starter/decoInfo.xml starter/cafe/decoInfo.xml", "di/*", "i:0.. h:0..31 v:0..15 d:0..3 g:0..7 f:0..99"},
    {"starter/storageInfo.xml", "di", ""},
    {"starter/storageInfo.xml", "di/*", "i:0.. g:0..7 c:1..99"},
    {"starter/foodInfo.xml starter/cafe/foodInfo.xml", "fi", ""},
    {"starter/foodInfo.xml starter/cafe/foodInfo.xml", "fi/o", "c:0..22 i:0..11 q:1..9999 f#:1..99"},
    {"starter/foodBaseInfo.xml starter/cafe/foodBaseInfo.xml", "foodInfo", ""},
    {"starter/foodBaseInfo.xml starter/cafe/foodBaseInfo.xml", "foodInfo/food",
     "chefId:0..22 foodId:0..11 foodLevel:0..6 cookingCnt:0..", true},
    {"starter/upgradeInfo.xml", "upgradeInfo", ""},
    {"starter/upgradeInfo.xml", "upgradeInfo/upgrade", "category:0..99 itemId:0.. upgradeLevel:0..99"},
    {"starter/presentInfo.xml", "presentList", ""},
    {"starter/presentInfo.xml", "presentList/present",
     "presentId#:1.. message message2 cash:0.. gold:0.. exp:0.. socialExp:0.. ticket:0.. cookingMasterCoupon:0.. giftCard:0.. "
     "diamond:0.. scroll:0.. potion:0.. book:0.. whale:0.. decoId:0.. itemId:0.. itemGrade:0..7 itemCnt:0..99"},

    // The catalogue. What players own is known by these numbers, and much is found by its place.
    {CATALOGUE, "**",
     "id:0.. no:0.. category:0.. foodId:0.. id1:0.. id2:0.. id3:0.. idx:0.. chefId:0.. ca:0.. food:0.. next:-1.. type:0.. "
     "name name2 title title2 description description2 ccbi png res file floor:0..1 dir:0..1 event:0..1 special:0..1 "
     "gold:0.. cash:0.. diamond:0.. giftCard:0.. gift_card:0.. coupon:0.. gacha:0.. item:0.. price:0.. price2 price3:0.. "
     "bonus:0.. exp:0.. sp:0.. splock:0.. plusSp:0.. level:0.. lv:0.. mgrLv:0.. socialLv:0.. friend:0.. grade:0.. "
     "score:0.. sec:0.. quantity:0.. cooldown:0.. upgradeTime:0.. deliveryTime:0.. slot:0.. capacity:0.. storage:0.. "
     "cnt:0.. h:0.. v:0.. theme:0.. version:0.. contentVersion:0.. height:0.. clip_x:0.. clip_y:0.. clip_w:0.. clip_h:0.. "
     "requirement1:0.. requirement2:0.. requirement3:0.. requirement4:0.. reward1:0.. reward2:0.. reward3:0.. reward4:0.. "
     "lv_0:0.. lv_1:0.. lv_2:0.. lv_3:0.. lv_4:0.. lv_5:0.. lv_6:0.. lv_7:0.. lv_8:0.. lv_9:0.."},
    {"info/deco/deco00_info.xml info/deco/deco01_info.xml info/deco/deco02_info.xml info/deco/deco03_info.xml "
     "info/deco/deco04_info.xml info/deco/deco06_info.xml info/deco/deco07_info.xml info/deco/deco10_info.xml "
     "info/deco/deco11_info.xml info/deco/deco13_info.xml info/deco/deco15_info.xml info/deco/deco16_info.xml "
     "info/deco/deco21_info.xml info/deco/deco22_info.xml info/deco/deco23_info.xml info/deco/deco24_info.xml "
     "info/deco/deco28_info.xml", "**/deco", "id+"},
    {"info/deco/deco12_info.xml info/deco/deco14_info.xml", "**/deco", "id#"},
    {"info/deco/deco05_info.xml", "**/whale", "id+"},
    {"info/cook/food_info.xml", "**/food", "category& idx+"},
    {"info/cook/food_info2.xml", "foodInfo/food", "category& foodId+"},
    {"info/cook/social_food_info.xml info/cook/truck_food_info.xml", "**/food", "foodId+"},
    {"info/cook/ingredient_info.xml", "**/ingredient", "category& id+"},
    {"info/fooddeco/bdeco_info.xml", "**/bdeco", "id1& id2& id3+"},
    {"info/quest/mission.xml info/quest/mission_fr.xml", "**/mission", "no+"},
    {"info/quest/achievement.xml", "**/achievement", "no#"},
    {"info/etc/grade_info.xml", "**/grade", "grade+"},
    {CATALOGUE, "root/cashierUpgradeInfo/upgrade", "level+"},
    {CATALOGUE, "root/chefUpgradeInfo/upgrade", "level+"},
    {CATALOGUE, "root/foodStorageUpgradeInfo/upgrade", "level+"},
    {CATALOGUE, "root/foodStorageUpgradeInfo2/upgrade", "level+"},
    {CATALOGUE, "*/upgrade", "level+"},
};
// clang-format on

std::string_view cut(std::string_view& text, std::string_view end) {
  // Takes what stands before `end` and drops both from `text`. From "0..7", cut at "..", comes
  // "0", and "7" is left. Without an `end` the whole text is taken and nothing is left, which is
  // what ends the loops that call this.
  const std::size_t at = std::min(text.find(end), text.size());
  const std::string_view part = text.substr(0, at);
  text.remove_prefix(std::min(at + end.size(), text.size()));
  return part;
}

std::int64_t numberOr(std::string_view text, std::int64_t none) {
  // from_chars leaves its target alone when it finds no number, so `none` comes back. That is how
  // the missing end of "0.." becomes MOST.
  std::from_chars(text.data(), text.data() + text.size(), none);
  return none;
}

// The whole text has to be the number: "5x", " 5" and "+5" fail, and so does one too large for 64
// bits.
bool isWholeNumber(std::string_view value, std::int64_t least, std::int64_t most) {
  std::int64_t number = 0;
  const auto read = std::from_chars(value.data(), value.data() + value.size(), number);
  return read.ec == std::errc() && read.ptr == value.data() + value.size() && number >= least &&
         number <= most;
}

// A blank would end the entry in the table, so a word with a blank in it is written with a low
// line there: no_sales stands for "no sales" in the file.
std::string withBlanks(std::string_view words) {
  std::string text(words);
  std::ranges::replace(text, '_', ' ');
  return text;
}

// One entry of Form::values, taken apart: "newsId#:1..2147483647" becomes the name newsId, the
// mark # and the allowed "1..2147483647". Its views point into the table.
struct Kind {
  // The first cut shortens `text`, and `allowed` takes what is left. This needs `name` to be
  // declared before `allowed`, since members are set up in the order of their declaration.
  explicit Kind(std::string_view text) : name(cut(text, ":")), allowed(text) {
    // A star alone is a name, not a mark. A # alone is a mark with an empty name, and findIn
    // relies on that for rows that stand there once.
    if (name == "*" || name.find_last_of("#&+*") != name.size() - 1) return;
    mark = name.back();
    name.remove_suffix(1);
  }
  bool fits(std::string_view value) const {
    // Each word is judged by itself, so "3 40" fails for 0..35 because of the 40. A list without
    // words fits, even where a single value would have to be at least 1.
    return mark == '*' ? std::ranges::all_of(words(value), [this](auto word) { return fitsOne(word); })
                       : fitsOne(value);
  }
  bool fitsOne(std::string_view value) const;

  std::string_view name, allowed;
  char mark = 0;
};

constexpr std::string_view A_ROOM = "[]";
constexpr std::string_view A_ROOMS_NAME = "@";

// As many columns in each row, and no more or fewer than a restaurant may have.
bool isRoom(const std::vector<std::string_view>& rows) {
  const auto isSide = [](std::size_t tiles) { return tiles >= 7 && tiles <= 16; };
  // The number of rows is checked first, because an empty plan has no front row to measure.
  return isSide(rows.size()) && isSide(rows.front().size()) &&
         std::ranges::all_of(rows, [&](auto row) { return row.size() == rows.front().size(); });
}

bool Kind::fitsOne(std::string_view value) const {
  // The names of rooms aren't known here, so a room's name passes as any text does, and findIn
  // looks it up afterwards.
  if (allowed.empty() || allowed == A_ROOMS_NAME) return true;
  if (allowed == A_ROOM) return isRoom(words(value));
  // One fitting choice is enough. With "0..6|8..11" a 7 fails both ranges and is refused, while an
  // 8 fits the second.
  for (std::string_view rest = allowed; !rest.empty();) {
    std::string_view one = cut(rest, "|");
    if (one.find("..") == one.npos) {
      // For words, a value that is left out always fits.
      if (value.empty() || value == withBlanks(one)) return true;
      continue;
    }
    const std::int64_t least = numberOr(cut(one, ".."), 0);
    // A missing number is judged as 0. So "0.." lets it pass, while "1.." makes the value one that
    // has to be there.
    if (isWholeNumber(value.empty() ? "0" : value, least, numberOr(one, MOST))) return true;
  }
  return false;
}

// "a whole number from 1 to 7, or 9 to 100000000"
std::string readable(std::string_view allowed) {
  if (allowed == A_ROOM) return "7 to 16 lines of one length, which is 7 to 16, too";
  if (allowed == A_ROOMS_NAME) return "a name from rooms.xml";
  std::string text;
  while (!allowed.empty()) {
    std::string_view one = cut(allowed, "|");
    const bool isRange = one.find("..") != one.npos;
    // The introduction comes once, before the first choice, and later ones are joined to it:
    // "0..6|8..11" reads "a whole number from 0 to 6, or 8 to 11".
    text += text.empty() ? isRange ? "a whole number from " : "" : ", or ";
    text += withBlanks(cut(one, ".."));
    if (isRange) text += " to " + std::to_string(numberOr(one, MOST));
  }
  return text;
}

std::string quoted(std::string_view word) {
  return '"' + std::string(word) + '"';
}

// Also handed to find_child, to tell an element that holds other elements from one with nothing
// but text.
bool isElement(pugi::xml_node node) {
  return node.type() == pugi::node_element;
}

bool leadsTo(std::string_view pattern, std::string_view path) {
  if (pattern.starts_with("**")) return path.ends_with(pattern.substr(2));
  while (!pattern.empty() && !path.empty()) {
    const std::string_view wanted = cut(pattern, "/");
    if (const std::string_view one = cut(path, "/"); wanted != "*" && wanted != one) return false;
  }
  return pattern.empty() && path.empty();
}

// A value, and the element in whose line it stands.
struct Found {
  // Points into the document or to a literal, so it is good only while the document stands.
  std::string_view text;
  pugi::xml_node at;
};
using Values = std::map<std::string_view, Found>;

class Check {
 public:
  Check(const std::string& folder, std::string_view file) {
    // The forms are kept in the order of the table, and findIn asks them in that order.
    for (const Form& form : FORMS)
      for (const std::string_view one : words(form.files))
        if (one == file || (one == CATALOGUE && file.starts_with("info/"))) m_forms.push_back(&form);
    // This document ends with the constructor, so the names are copied. If rooms.xml can't be
    // read, no name is known, and each restaurant that a neighbour names is reported.
    pugi::xml_document rooms;
    if (file.starts_with("neighbours/")) rooms.load_file((folder + "/neighbours/rooms.xml").c_str());
    for (const pugi::xml_node room : rooms.document_element()) m_rooms.insert(room.attribute("name").value());
    if (file == NEIGHBOURS || file == NEWCOMERS)
      readOthers(folder, file == NEIGHBOURS ? NEWCOMERS : NEIGHBOURS);
  }

  // `path` is made of the names from the root down to this row, without a slash in front. The
  // first slip ends the walk, and those of inner rows come before the row's own.
  std::optional<Slip> find(pugi::xml_node row, const std::string& path) {
    // A file that the table doesn't name has nothing to be held against, so it passes.
    if (m_forms.empty()) return std::nullopt;
    if (!hasForm(path)) return Slip{row, quoted(row.name()) + " can't stand here"};
    Values values;
    // Attributes stand in the line of the row itself, so a slip in one of them points to the row.
    for (const pugi::xml_attribute value : row.attributes()) values[value.name()] = {value.value(), row};
    // The names of the children that are rows, not values; a needed row is looked for among them.
    std::set<std::string_view> rows;
    for (const pugi::xml_node child : row.children()) {
      if (!isElement(child)) continue;
      const std::string childPath = path + "/" + child.name();
      const bool isPlain = !child.first_attribute() && !child.find_child(isElement);
      // An element without attributes and inner elements could be a value or an empty row. With
      // text it is a value; without, it is a row if a form leads to it. So an empty newsList is a
      // row of newsInfo, and a title with text is a value.
      if (isPlain && (!hasForm(childPath) || child.text())) {
        // The name may be taken by an attribute just as well as by an earlier element.
        if (!values.emplace(child.name(), Found{child.child_value(), child}).second)
          return Slip{child, quoted(child.name()) + " stands here twice"};
        continue;
      }
      rows.insert(child.name());
      // A row is finished before the next one beside it begins, so the counts see the rows of a
      // list from top to bottom.
      if (std::optional<Slip> slip = find(child, childPath)) return slip;
    }
    // Done for each row with that path, not once for the file: a second quest without a goal is
    // reported even if the first has one.
    for (const Form* needed : m_forms) {
      const std::size_t slash = needed->row.rfind('/');
      if (!needed->isNeeded || needed->row.substr(0, slash) != path) continue;
      const std::string_view name = needed->row.substr(slash + 1);
      if (!rows.contains(name)) return Slip{row, quoted(name) + " is missing"};
    }
    return findIn(row, path, values);
  }

 private:
  // Neighbours stand in two files, but they are one list.
  void readOthers(const std::string& folder, std::string_view file) {
    m_othersFile = file;
    pugi::xml_document others;
    if (!others.load_file((folder + "/" + m_othersFile).c_str())) return;  // its own check tells why
    // Copied, since the other document is gone when the rows are checked.
    for (const pugi::xml_node other : others.document_element())
      m_others.insert(other.attribute("id").value());
  }

  bool hasForm(std::string_view path) const {
    return std::ranges::any_of(m_forms, [&](const Form* form) { return leadsTo(form->row, path); });
  }

  // A row may have several forms.
  std::optional<Slip> findIn(pugi::xml_node row, std::string_view path, const Values& values) {
    // The names that some form of this row reads. It is shared by all of them, so a value has to
    // be known to one form, not to each.
    std::set<std::string_view> known;
    for (const Form* form : m_forms) {
      if (!leadsTo(form->row, path)) continue;
      // Beginning with the form's row keeps the counts of several forms apart. Each value marked &
      // is added, so for "category& idx+" the idx starts at 0 again with every category.
      std::string group(form->row);
      for (const std::string_view text : words(form->values)) {
        const Kind kind(text);
        if (kind.name == "*") {
          for (const auto& [name, value] : values) {
            if (known.insert(name).second && !kind.fits(value.text)) return wrong(name, value, kind);
          }
          continue;
        }
        known.insert(kind.name);
        const auto found = values.find(kind.name);
        // A value that is left out is judged as an empty one and reported at the row, as it has no
        // line of its own.
        const Found value = found == values.end() ? Found{"", row} : found->second;
        // A neighbour may do without a restaurant, but one that is named has to stand in
        // rooms.xml.
        const bool isKnownRoom = value.text.empty() || m_rooms.contains(value.text);
        if (!kind.fits(value.text) || (kind.allowed == A_ROOMS_NAME && !isKnownRoom))
          return wrong(kind.name, value, kind);
        const std::string told = quoted(kind.name) + " " + std::string(value.text);
        if (kind.mark == '&') group += told;
        // Asking also enters the row, so the first finds 0 and the next one with the same value
        // finds 1. For a # without a name the value is always empty; a second row of that name in
        // the list is then enough for a slip.
        if (kind.mark == '#' && count(row, told) > 0)
          return Slip{value.at, (kind.name.empty() ? quoted(row.name()) : told) + " stands here twice"};
        // Filled only for the two files of neighbours, where the value marked # is the id.
        if (kind.mark == '#' && m_others.contains(value.text))
          return Slip{value.at, told + " stands in " + m_othersFile + ", too"};
        if (kind.mark != '+') continue;
        // The place is the number of rows before this one in its group. If the second row of a
        // list has id 3, 1 is expected and the row is reported. A missing number is taken as 0,
        // which fits only the first row.
        if (const int place = count(row, group); numberOr(value.text, 0) != place)
          return Slip{value.at, told + " stands where " + std::to_string(place) + " has to be"};
      }
    }
    // A misspelt name would otherwise go unnoticed, because the value it was meant for just counts
    // as left out.
    for (const auto& [name, value] : values)
      if (!known.contains(name)) return Slip{value.at, "nobody reads " + quoted(name)};
    return std::nullopt;
  }

  static Slip wrong(std::string_view name, const Found& value, const Kind& kind) {
    // A plan has many lines, so its text isn't repeated. Others read like: "level" is "0", and can
    // be a whole number from 1 to 99.
    const std::string is = value.text.empty() ? " is missing" : " is " + quoted(value.text);
    return {value.at, quoted(name) + (kind.allowed == A_ROOM ? "" : is + ", and") + " can be " +
                          (kind.mark == '*' ? "several with blanks between, each " : "") +
                          readable(kind.allowed)};
  }

  // How many rows of the same list have had that before.
  int count(pugi::xml_node row, const std::string& what) {
    // Returns the count from before this row and then adds the row, so it may be asked once for
    // each row and `what`. The row's name is part of the key, as different elements may share a
    // parent.
    return m_counts[row.parent().hash_value()][row.name() + what]++;
  }

  std::vector<const Form*> m_forms;
  // With std::less<> they can be searched by a string_view without making a string first.
  std::set<std::string, std::less<>> m_rooms, m_others;
  std::string m_othersFile;
  std::map<std::size_t, std::map<std::string, int>> m_counts;  // by their list
};

}  // namespace

// Each file comes once, where the table first names it. That puts rooms.xml before the neighbours
// who name its restaurants, so the order of the table matters here. Files under info/ are left
// out, though findSlip checks them, too.
std::vector<std::string_view> filesWithForm() {
  std::vector<std::string_view> files;
  for (const Form& form : FORMS)
    for (const std::string_view file : words(form.files))
      if (!file.starts_with("info/") && std::ranges::find(files, file) == files.end()) files.push_back(file);
  return files;
}

// The Slip holds a node of `document`, so the document has to outlive it. Each call makes a new
// Check, and its counts begin at nothing.
std::optional<Slip> findSlip(const std::string& folder, std::string_view file,
                             const pugi::xml_document& document) {
  const pugi::xml_node root = document.document_element();
  return Check(folder, file).find(root, root.name());
}

}  // namespace server
