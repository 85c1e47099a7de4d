/*
 * Moves a floor on by one step, puts guests, servers and pets in their starting places and adds up
 * the floor's reputation. processShop passes the step on to the people and equipment, then sees to
 * banners and gold; processFrozen does little more than that last part while everybody stands
 * still. The restaurant's special points decide how many guests getGuestCnt allows, and InitGuests
 * makes that many. Starting over goes through InitChars, which has old claims on chairs, food and
 * places given up before new ones are made.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "character/guest/GuestInfo.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "common/Popup.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/Cleaner.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/SocialOvenDeco.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "rules/GradeTest.h"
#include "rules/Pets.h"
#include "shop/MapThing.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

namespace {

template <class Items>
int sumOfSp(const Items& items) {
  int sum = 0;
  for (const auto& item : items) sum += item->getSp();
  return sum;
}

}  // namespace

void Shop::processShop() {
  for (const auto& guest : guestList) guest->process();
  // Whoever starts has the first choice of the work, so it is somebody else each time.
  const int servers = static_cast<int>(serverList.size());
  const int first = QtUtil::MakeRand(0, servers - 1);
  // With three servers and a first of 2 the order is 2, 0, 1. Without servers the loop doesn't
  // run, so nothing is divided by zero.
  for (int i = 0; i < servers; ++i) serverList[(first + i) % servers]->process();
  for (const auto& house : petHouseList) house->pet->process();
  for (const auto& oven : ovenList) oven->process();
  for (const auto& counter : cashierList) counter->process();
  for (const auto& table : foodTableList) table->process();
  if (socialOven) socialOven->process();
  if (manager) manager->process();
  // A floor may lack any of these three.
  for (FloorAcc* machine : {foodStorage.get(), lotteryMachine.get(), pantry.get()}) {
    if (machine) machine->process();
  }
  for (const auto& thing : things) thing->process();

  if (!m_banners.empty()) {
    showBanner();
  } else if (m_socialLevelupPending && !m_kelpmoor->isSpinnerEnabled()) {
    // The message waits until no banner is left and the spinner is off. The flag is cleared first
    // so that it is shown once.
    m_socialLevelupPending = false;
    showSocialLevelup();
  }
  processGoldList();
}

void Shop::processFrozen() {
  showBanner();
  processGoldList();
}

// What the guests had taken is free again; who was to serve them finds out.
void Shop::removeGuestList() {
  guestList.clear();
  for (const auto& chair : chairList) {
    // Only TAKEN is given back; a chair in another state keeps it.
    if (chair->seatState == ChairInfo::TAKEN) chair->seatState = ChairInfo::FREE;
  }
  for (const auto& counter : cashierList) counter->cashier->forgetGuests();
  for (const auto& table : foodTableList) {
    if (table->food) table->food->reserved = 0;
  }
}

void Shop::removeServerList() {
  serverList.clear();
}

int Shop::getGuestCnt() const {
  return m_kelpmoor->qtUtil->getGuestCnt(restaurant->specialPoint(0));
}

// The points at which one more guest comes, or 0 once MOST_GUESTS is reached and there is nothing
// left to aim for.
int Shop::getNextSpecialPoint() const {
  const int guests = QtUtil::getOrgGuestCnt(restaurant->specialPoint(0));
  return guests < rules::MOST_GUESTS ? QtUtil::getSpecialPoint(guests + 1) : 0;
}

GuestInfo* Shop::makeGuest(int number) {
  return engine::make<GuestInfo>(this, number);
}

void Shop::InitGuests() {
  removeGuestList();
  for (int i = 0; i < getGuestCnt(); ++i) {
    // The list holds the guest before Init runs, so Init already finds it among the others.
    guestList.emplace_back(makeGuest(i));
    guestList.back()->Init();
  }
}

void Shop::InitChars() {
  // Comes first because removing the old guests also frees chairs and food and makes the cashiers
  // forget them.
  InitGuests();
  // First all are free: one who still gave up a place could give up a colleague's new one.
  for (const auto& server : serverList) server->leaveHome();
  for (auto& row : m_serverMap) row.fill(FREE);
  for (const auto& server : serverList) server->InitPos();
  for (const auto& house : petHouseList) house->pet->InitPos();
  for (const auto& thing : things) thing->arrive();
}

int Shop::getTipBonus() const {
  return rules::tipOfPuppy(PetInfo::levelOn(this, rules::PUPPY));
}

// The best of all counters, where the cashier asked about counts one higher. With two at level 3
// and no bonus for clothes, asking for either gives 4; without counters it is 0.
int Shop::getCashierLevel(int cashierId) const {
  int best = 0;
  for (const auto& counter : cashierList) {
    const CashierInfo& cashier = *counter->cashier;
    best = std::max(best,
                    cashier.getUpgradeLevel() + cashier.checkThemeClothes() + (cashier.getId() == cashierId));
  }
  return best;
}

// --- Reputation ---

int Shop::getCommonSp() const {
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  int sum = sumOfSp(wallAccList) + sumOfSp(floorAccList) + sumOfSp(cleanerList) + sumOfSp(togoTableList) +
            sumOfSp(floorTileList) + sumOfSp(tableList) + sumOfSp(chairList) + sumOfSp(foodTableList);
  // Somebody who isn't there, or whose level has no entry, adds nothing.
  const auto add = [&sum](const auto* who) {
    const UpgradeInfo* level = who ? who->getLevelInfo(who->getUpgradeLevel()) : nullptr;
    if (level) sum += level->sp;
  };
  for (const auto& counter : cashierList) add(counter->cashier.get());
  for (const auto& oven : ovenList) add(oven->chef.get());
  for (const auto& server : serverList) add(server.get());
  add(manager.get());
  sum += getCoveringSp(number(), WALL, wall) + getCoveringSp(number(), FLOOR, floorCovering) +
         getCoveringSp(number(), FENCE, fence);
  // These things belong to the scene, not to a floor, so each is asked for its points on this
  // floor.
  for (const auto& thing : restaurant->scene()->things) sum += thing->getSp(number());
  // A size without an entry in the catalogue adds nothing.
  if (const ExpandInfo* size = catalogue.getExpandInfo(number(), sizeH, sizeV)) sum += size->sp;
  return sum;
}

// An id that the catalogue doesn't know for this floor and kind is worth 0, which also covers a
// floor without that covering.
int Shop::getCoveringSp(int floor, DecoKind kind, const Covering& covering) {
  const ItemInfo* item = m_kelpmoor->shopInfoManager->getItemInfoById(floor, kind, covering.id);
  return item ? item->getSp(covering.grade) : 0;
}

int Shop::getSpecialPoint() {
  // The background is counted here and not in getCommonSp, so whoever uses the common sum alone
  // goes without it.
  int sum = getCommonSp() + getCoveringSp(number(), BACKGROUND, {.id = bgId});
  if (socialOven) sum += socialOven->getSp();
  if (lotteryMachine) sum += lotteryMachine->getLevelSp();
  if (foodStorage) {
    // The owner's skill counts only on a floor that has a food storage.
    sum += foodStorage->getLevelSp() + UserInfo::getFoodStorageSkillSp(restaurant->owner->foodStorageSkill);
  }
  const std::vector<PetUpgradeInfo>& petLevels = m_kelpmoor->shopInfoManager->petLevels();
  for (const auto& house : petHouseList) {
    // The size of the table stands for a house without a pet: it fails the check below, as does a
    // level past the table's end.
    const std::size_t level = house->pet ? house->pet->getUpgradeLevel() : petLevels.size();
    if (level < petLevels.size()) sum += petLevels[level].sp;
  }
  return sum;
}
