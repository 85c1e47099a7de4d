#pragma once

#include <array>

#include "common/Popup.h"
#include "rules/Layouts.h"

// The saved layouts of the floor that is shown. One is on the map and can be furnished, one sells while the
// player is away, and one is what friends see.
class DecoStorage : public Popup {
 public:
  bool init();

 private:
  void drawUi();
  void drawShops();
  engine::Node* drawShop(int slot) const;

  void loadClicked(int slot);
  void getDecoInfo();
  void defaultDecoClicked(int slot);
  void setDefaultDeco();
  void onSetDefaultDecoCompleted();
  void friendStorageClicked(int slot);
  void setFriendStorage();
  void onSetFriendStorageCompleted();
  void editClicked();

  // A new one: the second for the floor's own currency, the third for gift cards.
  void secondClicked();
  void thirdClicked();
  void buyDecoStorage(int slot);
  void onBuyDecoStorageCompleted();

  void load1Clicked() { loadClicked(0); }
  void load2Clicked() { loadClicked(1); }
  void load3Clicked() { loadClicked(2); }
  void setPrimary1Clicked() { defaultDecoClicked(0); }
  void setPrimary2Clicked() { defaultDecoClicked(1); }
  void setPrimary3Clicked() { defaultDecoClicked(2); }
  void setFriend1Clicked() { friendStorageClicked(0); }
  void setFriend2Clicked() { friendStorageClicked(1); }
  void setFriend3Clicked() { friendStorageClicked(2); }

  int m_floor = 0;
  int m_pending = 0;  // the one that the player was asked about
  std::array<engine::Weak<engine::Node>, rules::LAYOUTS> m_snapshots;
};
