#pragma once

#include "rules/Goods.h"

class Request;
namespace engine {
class Node;
}

// A text in both languages, with places for what `tr` fills in.
struct Words {
  const char* korean;
  const char* english;
};

// Parts that the upgrades of one thing take, and how single ones are sold. They come in several kinds. Each
// thing has one of these in its own folder, and these popups show it:
//
//   openPopupOver<PartsPopup>(this, truckParts(), …);        what the next level still lacks, all at once
//   openPopupOver<BuyParts>(shop, truckParts(), kind, …);    one part
//   openPopupOver<BuyPartsCompleted>(shop, truckParts(), kind);  nobody needs more of them
struct PartTrade {
  rules::Good first;  // the parts of the first kind
  bool forDiamonds;   // besides viroru

  // Headings of the sale of one part; when the player has all that can be used; and when the last level is
  // reached.
  Words offer;
  Words collected;
  Words finished;
  // The answer to who still asks for one then, where `collected` doesn't say it as well.
  Words enough = {};
  // The heading of BuyPartsCompleted, where `collected` isn't its heading as well.
  Words completed = {};
  // How English asks whether to pay viroru or diamonds for one: "Buy 1 {}\nfor {} Viroru?"
  const char* forViroru;
  const char* forDiamond = "";

  // One more of that kind is of use.
  bool (*isUseful)(int kind);
  bool (*isFinished)();
  // In viroru, diamonds or a magic scroll.
  Request* (*buyOne)(int kind, rules::Good currency);

  int kinds() const { return rules::namesOf(first).kinds; }
};

// How many the player has.
int partsOwned(rules::Good part);
// Whether the player has as many of each kind.
bool hasParts(const PartTrade& trade, int needed);

// "3/5" around that point; red while it isn't enough. Without a need only how many there are.
void drawHeld(rules::Good part, int needed, int x, int y, engine::Node* layer);
// For the popup of an upgrade: the kinds side by side in a layer, each with its picture.
void drawPartsHeld(const PartTrade& trade, int needed, engine::Node* layer);
