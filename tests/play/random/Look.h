#pragma once

#include <algorithm>
#include <cctype>
#include <map>
#include <set>
#include <string>
#include <utility>

#include "app/Text.h"
#include "engine/input/Button.h"
#include "engine/node/Label.h"
#include "engine/node/Sprite.h"
#include "engine/skeleton/Skeleton.h"

// What somebody sees who looks at the screen for a while: each picture, text and number by its place in the
// layout, and how many of it there are, at least and at most. People don't count, nor what they leave behind.
class Look {
 public:
  using Thing = std::pair<std::string, std::string>;  // where it is, and what

  void glance(const engine::Node& root, const std::string& where = "") {
    std::map<Thing, int> now;
    see(root, where, false, now);
    for (const auto& [thing, count] : m_seen)
      if (thing.first.starts_with(where)) now.insert({thing, 0});
    for (const auto& [thing, count] : now) {
      const auto [known, isNew] = m_seen.insert({thing, {m_places.contains(where) ? 0 : count, count}});
      if (!isNew)
        known->second = {std::min(known->second.first, count), std::max(known->second.second, count)};
    }
    m_places.insert(where);
  }
  // What is there all the time and wasn't before, or isn't any more.
  std::set<Thing> changesTo(const Look& later) const {
    std::set<Thing> all;
    for (const auto& [thing, times] : m_seen)
      if (times.first > later.most(thing)) all.insert({thing.first, "- " + thing.second});
    for (const auto& [thing, times] : later.m_seen)
      if (times.first > most(thing)) all.insert({thing.first, "+ " + thing.second});
    return all;
  }

 private:
  int most(const Thing& thing) const {
    const auto found = m_seen.find(thing);
    return found == m_seen.end() ? 0 : found->second.second;
  }

  static bool hasFigure(const engine::Node* node) {
    return std::ranges::any_of(node->children(), [](const engine::Node* child) {
      return dynamic_cast<const engine::Skeleton*>(child);
    });
  }
  static bool passes(const std::string& name) {
    constexpr const char* passing[] = {
        "layerFood",      "layerStand",   "layerGoldNumber",  "btnClean",  // guests eat and pay
        "sprBody",        "sprFin",       "sprBunny",                      // whales and pets come and go
        "layerNews",      "sprBgNumNews", "layerAchievement", "sprAchievement",  // others write and like
        "sprPlus",        "sprNewSocial", "layerFreeViroru",  "sprFreeViroru",
        "sprNewMainMenu", "sprNewStorage"};  // what the player hasn't seen yet
    return std::ranges::any_of(passing, [&](const char* start) { return name.starts_with(start); });
  }

  // What a guest, a whale or a pet has to say, or how much trash lies around. What stands outside has a name
  // for its balloon.
  static bool isWish(const engine::Node& node) {
    const auto has = [&](const char* start) {
      return std::ranges::any_of(node.children(),
                                 [&](const engine::Node* child) { return child->name().starts_with(start); });
    };
    return has("layerIcon") && (has("btnBalloon") || has("btnWhale") || has("btnAnimalBalloon"));
  }

  // The light is that of the start.
  static std::string byDay(std::string picture) {
    if (const std::size_t night = picture.find("_n"); night != picture.npos && !picture.starts_with("COM"))
      picture.erase(night, 2);
    return picture;
  }

  static void see(const engine::Node& node, std::string where, bool isMirrored, std::map<Thing, int>& all) {
    if (!node.isVisible() || node.opacity() == 0 || passes(node.name()) || hasFigure(&node) || isWish(node))
      return;
    const std::string floor = where.substr(0, where.find(' ') + 1);
    if (!node.name().empty()) where = floor + node.name();
    if (where.ends_with("layerTimerB")) where.back() = 'F';  // who is in training turns around
    if (node.scaleX() < 0) isMirrored = !isMirrored;
    const auto add = [&](const std::string& place, const std::string& what) {
      ++all[{place, what + (isMirrored ? " mirrored" : "")}];
    };
    if (const auto* label = dynamic_cast<const engine::Label*>(&node))
      add(where, withoutDigits(label->text()));
    if (const auto* button = dynamic_cast<const engine::Button*>(&node))
      add(where, byDay(button->picture(engine::Button::State::Normal).name) +
                     (button->isEnabled() ? "" : " disabled"));
    std::string number;
    for (const engine::Node* child : node.children()) {
      const auto* picture = dynamic_cast<const engine::PictureNode*>(child);
      if (!picture || !picture->isVisible() || passes(child->name())) continue;
      const std::string name = byDay(picture->picture().name);
      const std::size_t digit = name.find("num_");
      if (digit != name.npos) {
        number += name.substr(digit + 4, name.find('.') - digit - 4);
      } else if (!name.starts_with("character/") && !name.starts_with("effect/") &&
                 !name.starts_with("deco/spray") && !name.starts_with("cafe/trash") &&
                 name.find("pet_icon") == name.npos) {
        add(child->name().empty() ? where : floor + child->name(), name);
      }
    }
    // What is left of a time changes by itself.
    const bool isTime = number.find('h') != number.npos || (!number.empty() && std::isalpha(number.back()));
    if (!number.empty() && !number.starts_with("plus")) add(where, isTime ? "time" : number);
    for (const engine::Node* child : node.children()) see(*child, where, isMirrored, all);
  }
  static std::string withoutDigits(std::string text) {
    std::erase_if(text, [](unsigned char letter) { return std::isdigit(letter) || letter == ','; });
    return text;
  }

  std::map<Thing, std::pair<int, int>> m_seen;
  std::set<std::string> m_places;
};
