/*
 * Turns the running game's node tree into text. views() makes one Told for the bars, one for the
 * shown floor and one for each popup class; update() compares them with m_views, kept from the
 * call before, and returns just the differences. Figures are cut out of the floor's view, so their
 * walking is no change, and people() and person() tell them separately. Those two and map() need a
 * restaurant on show, while update() also works without one.
 */
#include "tests/play/Seen.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <set>
#include <sstream>
#include <utility>
#include <vector>

#include "Kelpmoor.h"
#include "app/Text.h"
#include "character/guest/GuestInfo.h"
#include "common/Popup.h"
#include "engine/Host.h"
#include "engine/node/Sprite.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/system/NativeViews.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"

namespace {

// Looks at direct children only: a skeleton, or a sprite whose picture name contains "pet0".
bool isPerson(const engine::Node& node) {
  return std::ranges::any_of(node.children(), [](const engine::Node* child) {
    const auto* picture = dynamic_cast<const engine::Sprite*>(child);
    return dynamic_cast<const engine::Skeleton*>(child) ||
           (picture && picture->picture().name.find("pet0") != std::string::npos);
  });
}
// The search stops at the first person on each branch, so a figure nested in another one isn't
// told twice.
void findPeople(const engine::Node& node, std::vector<const engine::Node*>& people) {
  if (isPerson(node)) {
    people.push_back(&node);
  } else {
    for (const engine::Node* child : node.children()) findPeople(*child, people);
  }
}

// The demangler hands out memory from malloc, hence std::free as the deleter.
std::string classOf(const engine::Object& object) {
  const std::unique_ptr<char, void (*)(void*)> name(
      abi::__cxa_demangle(typeid(object).name(), nullptr, nullptr, nullptr), &std::free);
  return name.get();
}

std::vector<const engine::Node*> peopleOnMap() {
  std::vector<const engine::Node*> all;
  findPeople(Seen::map(), all);
  return all;
}

// --- People ---

bool isInView(const engine::Node& node) {
  // Every layer up to and including the map must be visible. A node outside the map ends at a
  // missing parent and isn't in view.
  return node.isVisible() && (&node == &Seen::map() || (node.parent() && isInView(*node.parent())));
}

// A child of the map: somebody's figure, or what belongs to them.
const engine::Node& onMap(const engine::Node& node) {
  // The node must lie below the map, as the climb has no other end.
  return node.parent() == &Seen::map() ? node : onMap(*node.parent());
}

// Null for those who were recognised by their picture alone; callers check for that.
const engine::Skeleton* figureOf(const engine::Node& person) {
  for (const engine::Node* child : person.children())
    if (const auto* figure = dynamic_cast<const engine::Skeleton*>(child)) return figure;
  return nullptr;
}

// Each turn removes one line break, so the loop ends. A break at the very end is dropped, others
// become two spaces: "a\nb\n" gives "a  b".
std::string inOneLine(const Told& told) {
  std::string text = told.text();
  for (std::size_t end; (end = text.find('\n')) != text.npos;)
    text.replace(end, 1, end + 1 == text.size() ? "" : "  ");
  return text;
}

// A balloon, or a sign of anger.
std::string tellOver(const engine::Node& person) {
  // Whatever belongs to a person hangs beside them on the map, not below them, so it is found by
  // place: z of 700 or more, less than 1 away in x and between -20 and 100 in y. With the foot at
  // 300,200 a node at 300,260 counts, one at 302,260 doesn't.
  constexpr int overFurniture = 700;
  std::string text;
  const engine::Vec2 foot = onMap(person).position();
  for (const engine::Node* other : Seen::map().children()) {
    const engine::Vec2 away = other->position() - foot;
    if (other != &onMap(person) && other->isVisible() && other->z() >= overFurniture &&
        std::abs(away.x) < 1 && away.y > -20 && away.y < 100) {
      const std::string said = inOneLine(Told::wholeMap(*other, {}));
      if (!said.empty()) text += " (" + said + ")";
    }
  }
  return text;
}

// What stands before them, whole or half eaten.
std::string plateOf(const engine::Node& person) {
  // The figure may hang in the guest's front or back layer, so both are compared.
  for (const auto& guest : shownRestaurant()->shown()->guestList) {
    const bool isTheirs = guest->front.layer == &person || guest->back.layer == &person;
    if (!isTheirs || guest->status != GuestInfo::EATING || !guest->chair || !guest->chair->table) continue;
    return " from " + inOneLine(Told::wholeMap(*guest->chair->table->dishLayer(), {}));
  }
  return "";
}

// The figure is left out of the second text, or it would be told twice. The order matters, since
// people() and person() compare the beginning of the result.
std::string tellPerson(const engine::Node& person) {
  const engine::Skeleton* figure = figureOf(person);
  const std::string text = figure ? tellFigure(*figure) : "";
  const std::string carried = inOneLine(Told::wholeMap(person, {figure}));
  return text + (text.empty() || carried.empty() ? "" : " with ") + carried + plateOf(person) +
         tellOver(person);
}

// The face's attachment path tells it for a skeleton; without one, the names of the pictures must
// do.
bool isSeenFromBehind(const engine::Node& person) {
  if (const engine::Skeleton* figure = figureOf(person))
    return figure->attachment("face").find("_b/") != std::string_view::npos;
  return Told::wholeMap(person, {}).text().find("_b") != std::string::npos;
}

// The tile, and where they look.
std::string placeOf(const engine::Node& person) {
  // The tile comes from the map's child, as the person's own position is relative to its parent.
  // Unmirrored and seen from the front on tile 3,5 gives "3,5↙"; off the floor there is no arrow.
  const Shop& floor = *shownRestaurant()->shown();
  const engine::Vec2 foot = onMap(person).position();
  const Tile tile = floor.getTilePos(static_cast<int>(foot.x), static_cast<int>(foot.y));
  const bool isMirrored = person.scaleX() < 0;
  const char* way = isSeenFromBehind(person) ? (isMirrored ? "↖" : "↗") : (isMirrored ? "↘" : "↙");
  return floor.isInside(tile) ? app::fill("{},{}{}", tile.x, tile.y, way) : "outside";
}

// The last line gets a line break even if it had none; an empty text stays empty.
std::string indented(const std::string& text) {
  std::string all;
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) all += "  " + line + "\n";
  return all;
}

// While the player looks for a place for something, bars and balloons are gone. They come back as they were.
const std::string BUSY = ", for a while";

// Whatever is told by itself stands in apart, so that the screen around it leaves it out. If there
// is a restaurant but its layer is hidden, only popups are told.
std::map<std::string, Told> views() {
  std::set<const engine::Node*> apart;
  for (const auto& popup : openPopups()) apart.insert(popup.get());
  std::map<std::string, Told> all;
  const Restaurant* restaurant = shownRestaurant();
  if (restaurant && restaurant->scene()->shopLayer()->isVisible()) {  // no screen covers all of it
    for (const int floor : {0, 1})
      if (restaurant->floor(floor)) apart.insert(restaurant->floor(floor)->shopLayer());
    // update() and isPlace() depend on how these names begin and end, so change them together.
    const std::string whose = restaurant->isOwn ? "Home" : "A friend's";
    const std::string busy = restaurant->isOwn && restaurant->isBusy() ? BUSY : "";
    all.emplace(whose + busy, Told(*frontScreen(), apart));
    const std::vector<const engine::Node*> people = peopleOnMap();
    all.emplace(whose + (restaurant->shownFloor == 0 ? ", ground floor" : ", upstairs") + busy,
                Told::wholeMap(Seen::map(), {people.begin(), people.end()}, busy.empty()));
  } else if (!restaurant) {
    all.emplace(classOf(*frontScreen()), Told(*frontScreen(), apart));
  }
  for (const auto& popup : openPopups()) {
    // A popup leaves the set just while it is told itself. Of two popups of one class, emplace
    // keeps the first.
    apart.erase(popup.get());
    all.emplace(classOf(*popup), Told(*popup, apart));
    apart.insert(popup.get());
  }
  return all;
}

// How each page of text begins that lies over the screen.
std::string pages() {
  // Shows the first two lines of a page; with a single line the part after the slash is empty.
  std::string all;
  for (const engine::NativeViews::View& view : engine::host().nativeViews().views()) {
    std::istringstream lines(view.text);
    std::string title, first;
    std::getline(std::getline(lines, title), first);
    if (view.visible && !view.text.empty()) all += "  \"" + title + " / " + first + "\" ...\n";
  }
  return all;
}

bool isPlace(const std::string& view) {
  return view.starts_with("Home") || view.starts_with("A friend's");
}

}  // namespace

std::string Seen::update(bool alsoBehind) {
  std::map<std::string, Told> now = views();
  // The places left out here keep their old view in m_views, so their changes are told by a later
  // call.
  if (!alsoBehind && !openPopups().empty())
    std::erase_if(now, [](const auto& view) { return isPlace(view.first); });
  std::string news;
  for (const auto& [name, view] : now) {
    auto before = m_views.find(name);
    // A floor that has just become busy is compared with its usual view: "Home, upstairs, for a
    // while" with "Home, upstairs". Otherwise the whole floor would be told again.
    if (before == m_views.end() && (name.ends_with("floor" + BUSY) || name.ends_with("upstairs" + BUSY)))
      before = m_views.find(name.substr(0, name.size() - BUSY.size()));
    const std::string text = before == m_views.end() ? view.text() : view.changesSince(before->second);
    if (!text.empty()) news += name + ":\n" + indented(text);
  }
  // The exchange also stores an empty text, so a page that closes and opens again is news again.
  if (const std::string read = pages(); read != std::exchange(m_pages, read) && !read.empty())
    news += "Page:\n" + read;
  // The player comes back to the restaurant, but opens screens anew.
  const bool isBusy = shownRestaurant() && shownRestaurant()->isBusy();
  // A busy view is forgotten once that time is over, so the next one starts again from the usual
  // view.
  std::erase_if(m_views, [isBusy](const auto& view) {
    return !isPlace(view.first) || (view.first.ends_with(BUSY) && !isBusy);
  });
  // merge adds only names that now lacks: fresh views win, and places out of sight keep their last
  // one.
  now.merge(m_views);
  m_views = std::move(now);
  return news;
}

std::string Seen::people(const std::string& kinds) {
  // One matching beginning is enough, and an empty list wants everybody.
  const auto isWanted = [&kinds](const std::string& who) {
    std::istringstream names(kinds);
    for (std::string name; names >> name;)
      if (who.starts_with(name)) return true;
    return kinds.empty();
  };
  std::map<std::string, std::vector<std::string>> all;
  for (const engine::Node* person : peopleOnMap())
    if (isInView(*person)) all[tellPerson(*person)].push_back(placeOf(*person));
  std::string text;
  for (auto& [who, places] : all) {
    if (!isWanted(who)) continue;
    std::ranges::sort(places);
    text += who + " ";
    for (auto one = places.begin(); one != places.end();) {
      // Needs the sorted places: the range up to next holds equal ones, so two guests on "3,5↙"
      // become "3,5↙ x2".
      const auto next = std::upper_bound(one, places.end(), *one);
      text += "  " + *one + (next - one > 1 ? app::fill(" x{}", next - one) : "");
      one = next;
    }
    text += "\n";
  }
  return indented(text);
}

// First means first by the text of the place, so "10,2↙" comes before "9,2↙".
const engine::Node* Seen::person(const std::string& kind) {
  std::map<std::string, const engine::Node*> all;
  for (const engine::Node* person : peopleOnMap())
    if (isInView(*person) && tellPerson(*person).starts_with(kind)) all.emplace(placeOf(*person), person);
  return all.empty() ? nullptr : all.begin()->second;
}

const engine::Node& Seen::map() {
  return *shownRestaurant()->shown()->shopLayer();
}
