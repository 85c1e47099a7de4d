#pragma once

#include "engine/base/Object.h"
#include "user/SaveReason.h"

class Request;
class SavedAccounts;

// The player leaves the account, for now or for good. Before that the server hears of all that the restaurant
// has earned; it stands still meanwhile, since nobody would hear of more.
class Departure : public engine::Object {
 public:
  void logoutClicked();
  void deleteClicked();

  // The settings close, and the game starts again at the title, with the account that the device knows then.
  static void returnToTitle();

 private:
  void updateShopForLogout() { updateShop(&Departure::logOut, SaveReason::LOGOUT); }
  void updateShopForDelete() { updateShop(&Departure::deleteAccount, SaveReason::DELETION); }
  void updateShop(void (Departure::*next)(), SaveReason reason);
  void goOnAfter(const Request& answered);
  void deleteAccount();
  void logOut();
  void forgetAccount();
  void leave(void (SavedAccounts::*account)());

  void (Departure::*m_next)() = nullptr;
};
