#pragma once

#include "deco/ChairInfo.h"
#include "deco/Furnishing.h"
#include "deco/TableInfo.h"
#include "shop/StorageManager.h"
#include "tests/play/random/RandomPlayer.h"

// Somebody with a large restaurant who can't decide how it should look: buys, places, stores, sells and
// raises things in two layouts of it, while one request in ten is refused.
class RandomFurnisher : public virtual RandomPlayer {
 protected:
  // --- What somebody who furnishes does ---

  static bool isFurnishing() { return m_kelpmoor->myShop && ownRestaurant()->mode<Furnishing>(); }
  bool open(const char* fromMenu, const char* fromBar) {
    if (isFurnishing()) return can(std::string("press ") + fromBar + "\nframes 5");
    can("press btnMain\nframes 10");
    return can(std::string("press ") + fromMenu + "\nframes 5");
  }
  engine::Vec2 anyPiece() {
    if (!m_kelpmoor->myShop) return anywhere();
    const Shop& shop = *m_kelpmoor->myShop;
    std::vector<Tile> tiles;
    for (const auto& chair : shop.chairList) tiles.push_back(chair->getTile());
    for (const auto& table : shop.tableList) tiles.push_back(table->getTile());
    for (const auto& accessory : shop.floorAccList) tiles.push_back(accessory->getTile());
    for (const auto& table : shop.foodTableList) tiles.push_back(table->getTile());
    return tiles.empty() ? anywhere() : placeOf(anyOf(tiles));
  }
  engine::Vec2 anyTile() {
    if (!m_kelpmoor->myShop) return anywhere();
    const Shop& shop = *m_kelpmoor->myShop;
    return placeOf({draw(shop.sizeH - 1), draw(shop.sizeV - 1)});
  }

  void choosePiece() {
    pressOneOf("btnTab", 3);
    pressOneOf("btnShelf", 7);
    if (draw(2) == 0) can("drag 800 400 200 400 5");  // further down the list
    pressOneOf("btnBack#", 3);
  }
  // It appears in the middle of the screen, and the next one beside it.
  void putDown() {
    for (int pieces = draw(3); pieces >= 0; --pieces) {
      if (draw(2) == 0) can("drag 540 380 " + at(anyTile()) + " 5");
      if (draw(2) == 0) can("press btnRotate");
      can("press btnBuy\nframes 2");
    }
    can("press btnCancel\nframes 2");
  }
  void buyThings() {
    if (!open("btnDeco", "btnRelocateShop")) return;
    choosePiece();
    if (!isFurnishing()) return answer();  // somebody to hire, or more room
    putDown();
  }
  // One after the other, and perhaps not the first of them after all.
  void hireChefs() {
    const auto& ovens = ownRestaurant()->shown()->ovenList;
    for (int chefs = draw(3); chefs >= 0 && open("btnDeco", "btnRelocateShop"); --chefs) {
      can("press btnTab1\nframes 3");
      can("press btnShelf2\nframes 3");
      can(app::fill("press btnBack#{}\nframes 3\npress btnBuy\nframes 3", ovens.size() + 1));
    }
    comeHome();
    if (!isFurnishing() || draw(1) == 0) return;
    can("tap " + at(placeOf(anyOf(ovens)->getTile())) + "\nframes 3\npress btnCancel\nframes 3");
  }
  void takeFromStorage() {
    if (!open("btnStorage", "btnRelocateStorage")) return;
    choosePiece();
    if (draw(1) == 0 && can("press btnInstall\nframes 3")) return putDown();
    can("press btnSell\nframes 3");
    can("press btnSale\nframes 3");
    answer();
    goBack();
  }
  void changePiece() {
    can("tap " + at(anyPiece()) + "\nframes 5");
    if (can("press btnRaise\nframes 3\npress btnUpgrade\nframes 3")) return answer();
    constexpr const char* ways[] = {"btnSell", "btnStorage", "btnRotate", "btnPlus", "btnCheck"};
    pressAny(ways);
    answer();
  }
  void storeKind() {
    constexpr const char* kinds[] = {"btnStoreFoodtable", "btnStoreChair", "btnStoreTable",
                                     "btnStoreFloorAcc",  "btnStoreTile",  "btnStoreWallAcc"};
    if (pressAny(kinds)) answer();
  }
  void payForAll() {
    if (can("press btnItemBuy\nframes 3")) answer();
  }
  void raisePiece() {
    if (isFurnishing() || !open("btnInterior", "")) return;
    choosePiece();
    can("press btnUpgrade\nframes 3");
    answer();
    goBack();
    goBack();
  }
  void changeLayout() {
    if (isFurnishing()) {
      can("press btnBack\nframes 3");
      return answer();
    }
    if (!open("btnRelocate", "")) return;
    if (draw(2) > 0 && (can("press btnEdit1") || can("press btnEdit2"))) return;
    constexpr const char* ways[] = {"btnLoad1", "btnLoad2", "btnPrimary1", "btnPrimary2"};
    if (pressAny(ways)) answer();
    waitAWhile();
    goBack();
  }

  // A single change, and out by any way. After more of them the game would save for the others' sake.
  void changeOneThing() {
    endFurnishing();
    openAfter(0);  // all that was changed before is saved
    open("btnRelocate", "");
    can("press btnEdit1\nframes 5\ntap " + at(anyPiece()) + "\nframes 5");
    switch (draw(3)) {
      case 0:
        storeKind();
        break;
      case 1:
        can("drag " + at(anyPiece()) + " " + at(anyTile()) + " 5");
        break;
      default:
        constexpr const char* deeds[] = {"btnRotate", "btnStorage", "btnSell", "btnPlus"};
        pressAny(deeds);
        answer();
    }
    constexpr const char* ways[] = {"press btnBack\nframes 20", "back\nframes 20", "away 20\nframes 20",
                                    "press btnCheck\nframes 3"};
    can(anyOf(ways));
  }

  void furnish() {
    m_kelpmoor->option->interiorTouch = 1;
    comeHome();
    using Player = RandomFurnisher;
    static const Habit<Player> HABITS[] = {
        {16, &Player::buyThings},   {4, &Player::hireChefs},     {14, &Player::takeFromStorage},
        {18, &Player::changePiece}, {3, &Player::storeKind},     {12, &Player::payForAll},
        {8, &Player::raisePiece},   {10, &Player::changeLayout}, {7, &Player::pressButton},
        {3, &Player::waitAWhile},   {3, &Player::minimise},      {2, &Player::closeAndReopen}};
    follow(HABITS, *this);
    expectReputation();
  }
  // It is counted up and down with each piece, and shows what all of them have.
  void expectReputation() const {
    if (!isFurnishing() || m_kelpmoor->isSpinnerEnabled()) return;
    Shop& floor = *ownRestaurant()->shown();
    ASSERT_EQ(ownRestaurant()->specialPoint(floor.number()), floor.getSpecialPoint()) << m_played;
  }

  // One request in ten is refused, until the last minutes.
  template <class Act>
  void spendAnHour(Act act) {
    for (const bool isRefused : {true, false}) {
      if (isRefused) {
        restartServer({"refuse any 7105 /10"});
      } else {
        restartServer({});
      }
      closeAndReopen();
      const int actions = isRefused ? setting("ACTIONS", 150) : 40;
      for (int action = 0; action < actions && !HasFatalFailure(); ++action) {
        goOn();
        act();
        ASSERT_EQ(trouble(), "") << m_played;
      }
    }
    goOn();
  }

  // Back to the restaurant as it is saved.
  void endFurnishing() {
    for (int i = 0; i < 10 && isFurnishing(); ++i) {
      can("back\nframes 3");
      can("press btnConfirm\nframes 10");
    }
    closeAll();
  }

  // The next start shows the primary layout of each floor.
  void showPrimaryLayout() {
    for (const int floor : {1, 0}) {
      if (!ownFloor(floor)) continue;
      for (int i = 0; i < 5 && ownRestaurant()->shownFloor != floor; ++i) can("press btnStair\nframes 10");
      open("btnRelocate", "");
      if (can("press btnPrimary1") || can("press btnPrimary2") || can("press btnPrimary3"))
        can("press btnConfirm\nframes 10");
      closeAll();
    }
  }

  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomPlayer::belongings();
    all["floor"] = withSortedLines(m_kelpmoor->shopInfoManager->decoInfoToXml2(m_kelpmoor->myShop));
    all["storage"] = m_kelpmoor->storageManager->storageInfoToXml2();
    return all;
  }
};
