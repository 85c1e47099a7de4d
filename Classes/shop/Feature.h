#pragma once

#include <span>
#include <string>

class MyShop;
class Request;
class Shop;

// What one feature adds to the player's restaurant. It stands in the feature's own folder, in a function that
// Features.inc names:
//
//   const Feature& albumFeature() {
//     static constexpr MenuButton buttons[] = {{"albumClicked", [] { openPopup<Album>(); }}};
//     static constexpr Feature feature{.buttons = buttons};
//     return feature;
//   }

// A button of the status bar or its menus, by the name that the layouts give its handler.
//
// A tap plays its sound and closes the small popups. While a tutorial runs the player is told to finish it
// first, but for the steps that lead here.
struct MenuButton {
  const char* selector;
  void (*pressed)();
  bool inGradeTest = true;
  int firstStep = -1, lastStep = -1;  // of the tutorial
  bool inTutorials = false;           // it works at all their steps
};

// One of the texts in which the server keeps the restaurant. Places come before what stands there, so each
// says after which other it is read.
struct SavedText {
  int text = -1;  // a ShopText
  // What the player is told when it can't be read; the restaurant doesn't open then.
  const char* korean = "";
  const char* english = "";
  bool (*read)(MyShop* shop, const std::string& text) = nullptr;
};

struct Feature {
  std::span<const MenuButton> buttons = {};
  // Its badge on the status bar, whenever something may have changed.
  void (*drawBadge)() = nullptr;
  std::span<const SavedText> texts = {};
  // The restaurant opens: its things come into being (shop/MapThing.h), before the texts tell more of them.
  void (*open)(Shop* firstFloor) = nullptr;
  // What it has to hear from the server before the restaurant comes to life, and what it does then.
  Request* (*ask)() = nullptr;
  void (*begin)() = nullptr;
  // The back key, while no popup is open: closes what else the feature has open, and says whether it had.
  bool (*back)() = nullptr;
};

std::span<const Feature* const> features();
