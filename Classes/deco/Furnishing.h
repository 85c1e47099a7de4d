#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "common/IShowsOffers.h"
#include "common/LayoutNodes.h"
#include "common/Press.h"
#include "deco/DecoSelection.h"
#include "shop/Mode.h"
#include "user/Payment.h"

class AlertAnswer;
class Request;
class Shop;

// The player arranges the floor that is shown: picks things up, puts new ones down, sells and stores. The
// world stands still meanwhile.
//
// New things stand unpaid until the player buys all of them. What isn't bought leaves again, however
// furnishing ends. The arrangement is saved at its end, and whenever the game goes to the background.
class Furnishing : public Mode, public IShowsOffers, private LayoutNodes {
 public:
  // A piece that the player has chosen in a shop or in the storage: it is on the floor, to be put in its
  // place. Begins furnishing where that is needed.
  static void place(const ItemInfo& entry, int grade);
  // Where it stands, for the saved layout. What the player holds may just be over something else.
  static DecoSelection::Place placeOf(const ItemInfo& item);

  bool init();
  bool handleTouchEvent(const engine::Touch& touch, Phase phase) override;
  // Asks first when something is still unpaid.
  void cancel() override { relocateBackClicked(); }
  // The same for something else, which follows in the next quiet moment.
  void endFor(std::function<void()> next);
  bool showsCounters() const override { return true; }
  bool stopsWorld() const override { return true; }
  void process() override;
  void offersChanged() override;
  HandPlace taught() override;

 private:
  Shop& floor() const;
  void openBar();

  // --- What the player has picked up ---
  void select(ItemInfo* item);
  void deselect();
  void keepInReach();
  void selectionDone(DecoSelection::Deed deed);
  void dim(const ItemInfo* except);
  ItemInfo* underFinger() const;
  ItemInfo* selected() const { return m_selection ? m_selection->getItem() : nullptr; }

  // --- New things (FurnishingPlaces.cpp) ---
  void placeNew(const ItemInfo& entry, int grade, std::optional<Tile> at);
  std::optional<Tile> placeFor(const ItemInfo& entry) const;
  void offerNext(ItemInfo& placed);
  void placeAnother(ItemInfo& like);
  void showPlace(const ItemInfo& item) const;

  // --- What they cost (FurnishingPurchases.cpp) ---
  Price total() const;
  void drawTotal();
  void itemBuyClicked();
  bool canAfford() const;
  void buyAll();
  void payForAll();
  Request* sendPurchase(const Price& sum);
  void onBuyDecoCompleted();
  void withdrawAll();
  // A later chef isn't hired without the one before.
  void withdrawLaterOvens(const ItemInfo& oven);

  // --- Whole kinds go to the storage ---
  void toStorageFoodtableClicked();
  void toStorageChairClicked();
  void toStorageTableClicked();
  void toStorageFloorAccClicked();
  void toStorageTileClicked();
  void toStorageWallAccClicked();
  void askToStore(DecoKind kind, const char* korean, const char* english);
  void storeAll();

  // --- The bar ---
  void relocateBackClicked();
  void relocateFloorClicked();
  void relocateFurnitureClicked();
  void relocateShopClicked();
  void relocateStorageClicked();
  void relocateEventClicked();
  void openWindow(void (*open)());
  void setTileMode(bool on);
  void discard();
  void finish();
  void onUpdateDecoCompleted();

  engine::Ref<engine::Layer> m_bar;
  engine::Ref<DecoSelection> m_selection;
  bool m_isNew = false;     // the selection isn't part of the floor yet
  bool m_tileMode = false;  // floor tiles are arranged, not what stands on them
  Press m_press;
  engine::Weak<ItemInfo> m_pressed;
  std::vector<engine::Ref<ItemInfo>> m_unpaid;
  engine::Weak<AlertAnswer> m_question;         // whether to buy them
  Price m_asked;                                // for so much
  std::vector<engine::Ref<ItemInfo>> m_bought;  // on its way to the server
  // Where the next one of a kind goes: beside the last one, or where one has just left.
  struct Spot {
    DecoKind kind;
    Tile tile;
  };
  std::optional<Spot> m_spot;
  engine::Weak<ItemInfo> m_last;  // put down last; the map stays where it is for the next one
  std::function<void()> m_next;   // when it has ended
  DecoKind m_stored;              // the kind that the player was asked about
  int m_treasures = 0;            // piles that lay there
};
