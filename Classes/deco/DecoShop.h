#pragma once

#include "common/IShowsOffers.h"
#include "deco/DecoWindow.h"

// The decoration shop: kitchen and staff, the room, what lies around it, currencies, themes, and the recipes
// of the seasons.
class DecoShop : public DecoWindow, public IShowsOffers {
 public:
  enum Tab { KITCHEN, ROOM, SURROUNDINGS, CURRENCIES, THEMES, RECIPES };
  // The shelves of two of the tabs, by which other screens send the player here.
  static constexpr int EXPANSIONS = 0;
  static constexpr int ROOM_FOR_FRIENDS = 3;
  enum Currency { VIRORU, GOLD, TICKETS, GIFT_CARDS, DIAMONDS };

  // Where the player was last, or at a shelf.
  bool init();
  bool init(Tab tab, int shelf);
  // The currencies alone, for a player who is in the middle of something else.
  bool init(Currency currency);

  HandPlace taught() override;
  // Also when the player has another VIP level, which brings more with the next gift cards.
  void offersChanged() override;

 protected:
  bool mayOpen(int tab) const override;
  bool mayOpenShelf(int shelf) const override;
  void listChanged() override;
  bool isWorthReturning() const override { return !node("labelNothing")->isVisible(); }

 private:
  // What the tutorial has the player buy, on the shelf that shows; below 0 on another.
  int placeOfTask();
  void showTask();
  void showTabs() const;

  bool m_sellsOnlyCurrencies = false;
};
