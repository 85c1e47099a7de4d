#pragma once

#include <array>

#include "engine/base/Object.h"

inline constexpr int TOGO_SLOTS = 9;

// The player's settings on this device. Screens read the members directly; one that changes a member calls
// `saveOption`.
class Option : public engine::Object {
 public:
  Option();

  // `keep` leaves what the player chose in the settings as it is.
  void InitOption(bool keep);
  void loadOption();
  void saveOption();
  // The language that was chosen before, here or in the account. One that the game was started in goes before
  // it.
  void chooseLanguage(int chosen);
  // For the logout: forgets what belonged to the player who leaves.
  void deleteOption();

  int music = 1;
  int soundEffect = 1;
  int soundCashier = 0;
  int dayOfYear = 1;
  int contentsVersion = 1;
  int onSale = 1;
  int server = 0;  // 0 the game's own server, 1 the Kakao server
  int title = 1;   // which of the eight title pictures
  int season = 1;  // 0 spring, 1 summer, 2 fall, 3 winter
  int snow = 1;
  // The server keeps these; they come with the login.
  int noti = 0;
  int foodNoti = 0;
  int socialNoti = 0;
  int etcNoti = 0;
  int friendRequest = 1;
  int foodtableAlert = 0;
  // Per takeout slot.
  std::array<int, TOGO_SLOTS> togoChefId{};
  std::array<int, TOGO_SLOTS> togoFoodId{};
  std::array<int, TOGO_SLOTS> togoCnt{};
  // What the player has already seen.
  int noticeId = 0;
  int mission = 0;
  int questId = 0;
  // Which kinds of things take touches on the map.
  int serverTouch = 1;
  int interiorTouch = 0;
  int friendInteriorTouch = 0;
  // Order of the lists: by quantity, price or dish.
  int foodStorageSortType = 0;
  int foodBankSortType = 0;
  int droneSortType = 0;
  int carSortType = 0;
  int frFoodSortType = 0;
  int lang = 0;  // 0 Korean, 1 English
};
