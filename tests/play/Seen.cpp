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
#include "common/Popup.h"
#include "engine/Host.h"
#include "engine/node/Sprite.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/system/NativeViews.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"

namespace {

bool isPerson(const engine::Node& node) {
  return std::ranges::any_of(node.children(), [](const engine::Node* child) {
    const auto* picture = dynamic_cast<const engine::Sprite*>(child);
    return dynamic_cast<const engine::Skeleton*>(child) ||
           (picture && picture->picture().name.find("pet0") != std::string::npos);
  });
}
void findPeople(const engine::Node& node, std::vector<const engine::Node*>& people) {
  if (isPerson(node)) {
    people.push_back(&node);
  } else {
    for (const engine::Node* child : node.children()) findPeople(*child, people);
  }
}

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

std::string indented(const std::string& text) {
  std::string all;
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) all += "  " + line + "\n";
  return all;
}

std::map<std::string, Told> views() {
  std::set<const engine::Node*> apart;
  for (const auto& popup : openPopups()) apart.insert(popup.get());
  std::map<std::string, Told> all;
  const Restaurant* restaurant = shownRestaurant();
  if (restaurant && restaurant->scene()->shopLayer()->isVisible()) {  // no screen covers all of it
    for (const int floor : {0, 1})
      if (restaurant->floor(floor)) apart.insert(restaurant->floor(floor)->shopLayer());
    const std::string whose = restaurant->isOwn ? "Home" : "A friend's";
    all.emplace(whose, Told(*frontScreen(), apart));
    const std::vector<const engine::Node*> people = peopleOnMap();
    all.emplace(whose + (restaurant->shownFloor == 0 ? ", ground floor" : ", upstairs"),
                Told::wholeMap(Seen::map(), {people.begin(), people.end()}));
  } else if (!restaurant) {
    all.emplace(classOf(*frontScreen()), Told(*frontScreen(), apart));
  }
  for (const auto& popup : openPopups()) {
    apart.erase(popup.get());
    all.emplace(classOf(*popup), Told(*popup, apart));
    apart.insert(popup.get());
  }
  return all;
}

// How each page of text begins that lies over the screen.
std::string pages() {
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
  if (!alsoBehind && !openPopups().empty())
    std::erase_if(now, [](const auto& view) { return isPlace(view.first); });
  std::string news;
  for (const auto& [name, view] : now) {
    const auto before = m_views.find(name);
    const std::string text = before == m_views.end() ? view.text() : view.changesSince(before->second);
    if (!text.empty()) news += name + ":\n" + indented(text);
  }
  if (const std::string read = pages(); read != std::exchange(m_pages, read) && !read.empty())
    news += "Page:\n" + read;
  // The player comes back to the restaurant, but opens screens anew.
  std::erase_if(m_views, [](const auto& view) { return !isPlace(view.first); });
  now.merge(m_views);
  m_views = std::move(now);
  return news;
}

std::string Seen::people() {
  std::string text;
  for (const engine::Node* person : peopleOnMap()) text += Told(*person).text();
  return indented(text);
}

const engine::Node& Seen::map() {
  return *shownRestaurant()->shown()->shopLayer();
}
