#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "rules/Goods.h"

class FoodDecoItemInfo;
class Shop;
namespace engine {
class Node;
}

// Something that the player is given.
struct Reward {
  rules::Good good = rules::NOTHING;
  int count = 1;
  // Which decoration, its kind as rewards name it; or which side dish.
  int decoId = -1;
  int itemId = 0;
  int itemGrade = 0;  // from 0
  FoodDecoItemInfo* sideDish = nullptr;

  // "3 Diamonds", "Oak Table(grade 2) x 1"; empty for nothing, and for what the catalogue doesn't have.
  std::string getName() const;
  // Its picture, as large as that square around the middle.
  void draw(engine::Vec2 middle, float square, engine::Node* layer) const;
};

// How the player sees what they get.
struct Giving {
  enum By {
    AMOUNT,  // floats up
    BANNER,  // in its place, where there is one
    BOTH,    // and what has a banner pops out in one large piece
  };
  // On the map; without it in the middle of the screen, over all that is open.
  std::optional<engine::Vec2> place = {};
  By by = AMOUNT;
  int delay = 0;        // frames, until the first
  bool atOnce = false;  // everything pops out together, and only the amounts wait for each other
  int bonus = 0;        // so much more gold, while an event runs
};

// All of it is the player's at once, and can be spent. Each one pops out and flies to its counter, which
// tells of it then. Only what does more than to raise a balance, such as a part that an upgrade waits for,
// counts when it is there. An amount of 0 is left out.
//
// What lies in a storage, a decoration or a side dish, has to be stored before: the server hears of that with
// the request.
void give(Shop* shop, const std::vector<Reward>& rewards, const Giving& how = {});
void store(const Reward& reward);
// The server didn't agree.
void takeBack(const Reward& reward);

// The player has so much more of it, or less. The restaurant sees to what follows: a new level, a counter
// that hops, a recipe that opens.
void credit(Shop* shop, rules::Good good, int amount);
