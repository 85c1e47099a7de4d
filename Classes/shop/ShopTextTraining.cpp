/*
 * Brings a floor up to date with the server's upgrade, pet and whale texts. An upgrade text goes
 * through train, which first reads all its records into Training values, then finds whom or what
 * each wanted one is about and sets level, end time and boost there. Upgrade and pet texts are
 * checked as a whole before anything changes, while a whale text just skips records it can't use.
 * Staff, machines and pet houses must be there beforehand, since records about absent ones are
 * dropped; whales are made here.
 */
#include <algorithm>
#include <optional>

#include "Kelpmoor.h"
#include "character/UsualName.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "deco/CashierDeco.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "rules/Upgrades.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StateText.h"
#include "whale/Whale.h"

namespace {

// For numbers that a record can't do without.
constexpr int MISSING = -1;

// The meaning of itemId depends on the category: an oven's or counter's id, a server's position or
// a kind of floor item. traineeOf tells them apart.
struct Training {
  int category;
  int itemId;
  int level;
  std::int64_t endTime;
  double boostStartTime, boostEndTime;
};

// None when a record lacks what it needs.
std::optional<std::vector<Training>> readTraining(const StateElement& root) {
  std::vector<Training> read;
  for (const StateElement& record : root.children("upgrade")) {
    // stateDecimal turns times beyond its limit into 0, so the cast to 64 bits can't overflow.
    const Training training{
        record.numberOf("category", MISSING),     record.numberOf("itemId", MISSING),
        record.numberOf("upgradeLevel", MISSING), static_cast<std::int64_t>(record.timeOf("upgradeEndTime")),
        record.timeOf("boostStartTime"),          record.timeOf("boostEndTime")};
    // This is the empty optional, not an empty list: a text without any records gives an empty
    // list and succeeds.
    if (training.category == MISSING || training.itemId == MISSING || training.level == MISSING) return {};
    read.push_back(training);
  }
  return read;
}

ChefInfo* chefOf(const Shop& shop, int oven) {
  const OvenDeco* found = ShopInfoManager::getOvenDeco(&shop, oven);
  return found ? found->chef.get() : nullptr;
}

CashierInfo* cashierOf(const Shop& shop, int counter) {
  const CashierDeco* found = ShopInfoManager::getCashierDeco(&shop, counter);
  return found ? found->cashier.get() : nullptr;
}

// The position is also the id that serverInfoToObj gives, so servers have to be read before their
// upgrades. A position outside the list gives null.
ServerInfo* serverAt(const Shop& shop, int position) {
  const bool isThere = position >= 0 && position < static_cast<int>(shop.serverList.size());
  return isThere ? shop.serverList[position].get() : nullptr;
}

// Who or what a record is about; none for somebody who isn't there.
Upgradable* traineeOf(const Shop& shop, int category, int itemId) {
  switch (category) {
    case rules::UPGRADE_CHEF:
    case rules::UPGRADE_CAFE_CHEF:
      return chefOf(shop, itemId);
    case rules::UPGRADE_CASHIER:
    case rules::UPGRADE_CAFE_CASHIER:
      return cashierOf(shop, itemId);
    case rules::UPGRADE_SERVER:
      return serverAt(shop, itemId);
    case rules::UPGRADE_FLOOR_ITEM:
      if (itemId == FloorAcc::LOTTERY_MACHINE) return shop.lotteryMachine;
      return itemId == FloorAcc::FOOD_STORAGE ? shop.foodStorage.get() : nullptr;
    case rules::UPGRADE_MANAGER:
      return shop.manager;
    case rules::UPGRADE_PANTRY:
      return shop.pantry;
    case rules::UPGRADE_CAFE_FLOOR_ITEM:
      // In this category the item is the food storage whatever itemId says.
      return shop.foodStorage;
    default:
      // These stand beside the first floor, whatever floor is being read.
      return shop.restaurant->findOutside(category, itemId);
  }
}

// Levels end where the catalogue does, whatever a server tells.
int levelWithin(const Upgradable& trainee, int told) {
  // If the catalogue has levels 1 to 3, a told 5 becomes 3. Zero or less gives 0, and the climb
  // ends at the first level without an entry.
  int level = 0;
  while (level < told && trainee.getLevelInfo(level + 1)) ++level;
  return level;
}

void apply(const Training& training, const Shop& shop) {
  Upgradable* trainee = traineeOf(shop, training.category, training.itemId);
  if (!trainee) return;
  trainee->upgradeLevel = levelWithin(*trainee, training.level);
  trainee->upgradeEndTime = training.endTime;
  // The flag is only switched on here; an end time of 0 leaves it as it was.
  if (training.endTime > 0) trainee->upgrading = true;
  trainee->setBoost(training.boostStartTime, training.boostEndTime);
}

// Applies the records whose category is from `first` to `last`.
bool train(const Shop& shop, const std::string& text, int first, int last) {
  const StateText received(text, "upgradeInfo");
  if (!received.isReadable()) return received.isEmpty();
  const auto trainings = readTraining(received.root());
  // Records of other categories have been checked too, so a defective one among them fails the
  // text before anything is applied.
  if (!trainings) return false;
  for (const Training& training : *trainings) {
    // Both ends count, and so does any category numbered between them. The range therefore relies
    // on the numeric order of the constants in rules.
    if (training.category >= first && training.category <= last) apply(training, shop);
  }
  return true;
}

}  // namespace

bool ShopInfoManager::processUpgradeInfo(Shop* shop, const std::string& text) const {
  return train(*shop, text, rules::UPGRADE_CHEF, rules::UPGRADE_STAIR);
}

bool ShopInfoManager::processUpgradeInfo2(Shop* shop, const std::string& text) const {
  return train(*shop, text, rules::UPGRADE_CAFE_CHEF, rules::UPGRADE_CAFE_FLOOR_ITEM);
}

bool ShopInfoManager::processUpgradeInfo2(Shop* shop, const std::string& text, int category) const {
  return train(*shop, text, category, category);
}

bool ShopInfoManager::processPetInfo(Shop* shop, const std::string& text) const {
  const StateText pets(text, "petInfo");
  if (!pets.isReadable()) return pets.isEmpty();
  const std::vector<StateElement> records = pets.root().children("pet");
  const auto isWhole = [](const StateElement& record) {
    return record.numberOf("petId", MISSING) != MISSING && record.numberOf("touchCnt", MISSING) != MISSING;
  };
  // Checked before the loop below changes the first pet, so a failure leaves them all as they
  // were.
  if (!std::ranges::all_of(records, isWhole)) return false;

  for (const StateElement& record : records) {
    const PetHouse* house = getPetHouse(shop, record.numberOf("petId"));
    // A pet whose house isn't on this floor is passed over; the text still succeeds.
    if (!house) continue;
    house->pet->setTouchCnt(record.numberOf("touchCnt"));
    house->pet->lastTouchTime = record.timeOf("touchTime");
    if (const std::string name = record.textOf("petName"); !name.empty())
      house->pet->name = usualNameOf(*house->pet).ownOf(name);
  }
  return true;
}

bool ShopInfoManager::processWhaleInfo(Shop* shop, const std::string& text) const {
  const StateText whales(text, "whaleInfo");
  if (!whales.isReadable()) return whales.isEmpty();
  for (const StateElement& record : whales.root().children("whale")) {
    const int kind = record.numberOf("whaleId");
    // A kind that the floor already has keeps its whale, so a second reading neither doubles nor
    // resets it. Kinds out of range are skipped without failing the text.
    if (kind < 0 || kind > rules::MOMMY_WHALE || Whale::of(shop, kind)) continue;
    auto* whale = engine::make<Whale>(shop, kind);
    whale->name = usualNameOf(*whale).ownOf(record.textOf("whaleName"));
    whale->setTouchCnt(record.numberOf("touchCnt"));
    whale->maxTouchCnt = record.numberOf("maxTouchCnt");
    whale->lastOrderTime = record.timeOf("touchTime");
    whale->chefId = record.numberOf("chefId");
    whale->foodId = record.numberOf("foodId");
    whale->foodCnt = record.numberOf("foodCnt");
    // Comes last, so that the floor gets a whale whose fields are all filled in.
    shop->add(whale);
  }
  return true;
}
