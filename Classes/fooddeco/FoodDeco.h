#pragma once

#include "common/Popup.h"
#include "common/Press.h"
#include "cookbook/FoodInfo.h"
#include "fooddeco/PlateControls.h"
#include "user/SaveReason.h"

class OvenDeco;
class Request;

// What the player has bought and sold since the plate was saved.
struct SideDishTrade {
  int boughtGold = 0, boughtViroru = 0, soldGold = 0, soldCount = 0;

  void buy(const rules::Amount& price) {
    if (price.good == rules::GOLD) boughtGold += price.count;
    if (price.good == rules::VIRORU) boughtViroru += price.count;
  }
  void sell(int gold, int count = 1) {
    soldGold += gold;
    soldCount += count;
  }
};

// The editor of one recipe's plate, on which the player arranges side dishes. The cook book opens it.
//
// They lie on a copy of the plate, which takes the place of the recipe's when the server has agreed. It is
// saved when the player leaves, and whenever the game goes to the background.
//
// Its shop and its storage take its place while they are open. They find it with `openedPopup<FoodDeco>()`,
// which is there as long as they are.
class FoodDeco : public Popup {
 public:
  // `closed` hears when the player is back in the cook book.
  bool init(FoodInfo* recipe, OvenDeco* oven, engine::Callback<> closed);
  const FoodInfo& recipe() const { return *m_recipe; }
  // The tutorial has the player decorate this plate.
  bool isTaught() const;
  HandPlace taught() override;
  HandPlace wayOut() override { return button("btnBack"); }
  void closeClicked() override;
  void gamePauses() override;

  // --- For the shop and the storage ---
  // One more of that side dish lies on the plate, chosen, and the player decides where it stays and settles
  // it: one from the storage is taken from there, one from the shop may be bought as well. False when the
  // plate has no room, which the player has been told then. Whoever calls closes after it, but not on false.
  enum Source { FROM_SHOP, FROM_STORAGE };
  bool installItem(const FoodDecoItemInfo& dish, Source source);
  // The screen in its place has closed, in whatever way: shows the plate, with what lies in the storage now.
  void showAgain();
  // Open one of them, where the player was last in it (Shop::sideDishShopPlace and sideDishStoragePlace). For
  // the way from one to the other, the first one closes before.
  void decoClicked();
  void storageClicked();

  // What is done with stored side dishes builds on what the server knows of the plate: saves it if it has
  // changed, and goes on when the server agrees; at once when nothing has changed.
  template <class T, class Base>
  void saveBefore(T* receiver, void (Base::*next)()) {
    save(engine::Callback<>(receiver, next));
  }

  // --- For the upgrades, which take place on the plate ---
  const std::vector<engine::Ref<FoodDecoItemInfo>>& sideDishes() const { return m_plate->sideDishes; }
  SideDishTrade trade;
  // The text names them for the server's records.
  void saveUpgrades(const std::string& upgrades, engine::Callback<> next);

  // --- The finger: it chooses a side dish, and moves the chosen one ---
  bool touchBegan(const engine::Touch& touch) override;
  void touchMoved(const engine::Touch& touch) override;
  void touchEnded(const engine::Touch& touch) override;
  void touchLost() override;

 private:
  // The recipe has stars for one more. Otherwise the player is told.
  bool checkLevel() const;
  int price() const;

  // --- Drawing ---
  void drawDishes();
  void setInfo() const;
  void drawStorageCnt() const;
  void drawChosen() const;

  // --- The chosen one. A new one is neither bought nor taken out of the storage yet. ---
  void decoSelected(FoodDecoItemInfo* dish, PlateControls::Mode mode);
  void decoDeselected();
  void setTwinklePop() const;
  // The same, but a new one leaves the plate again.
  void leaveChosen();
  void removeSelectedItem();
  void moveChosen(engine::Vec2 screen);
  void chosenChanged();
  void flipClicked();
  void rotateClicked() { control(PlateControls::ROTATION); }
  void scaleClicked() { control(PlateControls::SIZE); }
  void control(PlateControls::Mode mode);

  // --- What it costs (FoodDecoTrade.cpp) ---
  void checkClicked();
  void cancelClicked();
  void sellClicked();
  void takeFromStorage();
  void buyItem();
  void bought();
  void sold();
  void settle();

  // --- The server, and the way out ---
  void upgradeClicked();
  void goToUpgrade();
  void save(engine::Callback<> next);
  void readyForUpdate(SaveReason reason, engine::Callback<> next);
  void onUpdateShopCompleted();
  Request* updateFoodDeco();
  void onUpdateFoodDecoCompleted();
  void onSavedInBackground(const Request& answer);
  void takeOver() const;
  void redrawFood() const;  // on the tables and in the ovens
  void Exit();

  engine::Ref<FoodInfo> m_recipe;
  engine::Ref<OvenDeco> m_oven;
  engine::Callback<> m_closed;
  engine::Ref<FoodInfo> m_plate;  // as it lies here
  engine::Ref<FoodInfo> m_saved;  // as the server was told last
  engine::Weak<PlateControls> m_controls;
  engine::Weak<engine::Node> m_marker;  // behind the chosen one

  engine::Ref<FoodDecoItemInfo> m_chosen;
  bool m_isNew = false;
  Source m_source = FROM_SHOP;
  engine::Ref<FoodDecoItemInfo> m_pressed;
  Press m_press;

  bool m_isChanged = false;  // since the last save
  engine::Callback<> m_next;
  std::string m_upgrades;  // that are being saved
};
