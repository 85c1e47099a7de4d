/*
 * Plays a cook step by step: goOn tries what the screen offers in a fixed order, and a step that
 * has acted leaves the rest to the next call. The static functions read the running game through
 * m_kelpmoor, so the game must have been started. worth builds on gold and adds the dishes on
 * tables and in ovens, so two readings can be compared while dishes turn into gold.
 */
#include "tests/play/Cook.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "challenge/ChallengeManager.h"
#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "shop/MapView.h"
#include "shop/MyShop.h"
#include "treasure/Treasure.h"
#include "user/UserManager.h"

void Cook::goOn() const {
  // The game has something to say.
  if (m_can("press btnConfirm") || m_can("press btnClose")) return;
  // m_can acts as well as asks: when it answers true, the press has been done, so the step ends
  // here.
  if (m_can("expect cookingInfoPopup") && m_can("back")) return;
  if (m_can("press btnStart") || !m_can("expect btnGold")) return;
  if (answerGuest()) return;
  if (m_can("press balloon02Clicked")) {
    m_can("frames 5\npress btnLeft\nframes 5\ntap 751 515");
  } else if (m_kelpmoor->myShop->ovenList[0]->cookings.empty() && m_can("press balloon01Clicked")) {
    // The next oven, whose balloon is in sight as well, cooks something else.
    m_can("frames 10\npress btnCook\nframes 10\npress btnClose");
  }
}

// They may stand before the oven.
bool Cook::answerGuest() const {
  for (const auto& guest : m_kelpmoor->myShop->thing<TakeoutGuests>()->guests()) {
    // Guests in another stage are passed over, and the first one who has arrived ends the search.
    // Others wait for the next call.
    if (guest->stage() != ToGoGuestInfo::ARRIVED) continue;
    guest->characterClicked();
    // Exactly as many dishes as portions is enough; one fewer declines the guest.
    const bool hasEnough = guest->dish->getFoodCnt() >= guest->portions();
    return m_can(hasEnough ? "frames 5\npress btnConfirm" : "frames 5\npress btnDecline");
  }
  return false;
}

double Cook::gold() {
  double sum = player().getBalance(rules::GOLD);
  for (const auto& guest : m_kelpmoor->myShop->guestList) sum += guest->payment;
  return sum;
}

double Cook::worth() {
  double sum = gold();
  for (const auto& table : m_kelpmoor->myShop->foodTableList) {
    if (table->food) sum += table->food->quantity * table->food->getPrice();
  }
  for (const auto& oven : m_kelpmoor->myShop->ovenList) {
    // Dishes in an oven count at the fixed PRICE, whatever the recipe: 30 portions add 30 * 32 =
    // 960.
    for (const auto& cooking : oven->cookings) sum += cooking->quantity * PRICE;
  }
  return sum;
}

int Cook::cookings() {
  int count = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0)->cookingCnt;
  for (const auto& cooking : m_kelpmoor->myShop->ovenList[0]->cookings) {
    count += cooking->status == CookingInfo::COOKING;
  }
  return count;
}

std::map<int, int> Cook::counts() {
  std::map<int, int> all;
  for (const int floor : {0, 1})
    for (const auto& info : m_kelpmoor->achievementManager->getAchievements(floor)) all[info->no] = info->cnt;
  for (const auto& mission : m_kelpmoor->challengeManager->missions) all[-mission->type] = mission->myCnt;
  return all;
}

std::string Cook::placeOfPile() {
  const Shop& shop = *m_kelpmoor->getShop();
  const Tile tile = shop.treasureList.at(0)->tile();
  const engine::Vec2 corner = shop.getTileXY(tile.x, tile.y);
  // Worked out anew at each call, because bringToMiddle moves the layer and a point from before
  // would miss the pile.
  const auto place = [&] {
    return shop.getShopLayer()->toScreen(corner + engine::Vec2{Shop::TILE_WIDTH, 0});
  };
  if (!isInFreeView(place())) bringToMiddle(*shop.getShopLayer(0), place());
  const engine::Vec2 point = place();
  return std::to_string(static_cast<int>(point.x)) + " " + std::to_string(static_cast<int>(point.y));
}
