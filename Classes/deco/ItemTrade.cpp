/*
 * Decides who may have an item, works out its price and resale value, and takes it off the floor
 * when it is sold or stored. The checks read the player, the floor and the storage without
 * changing them. sell and store share one order: refuse what may not go, hand over the gold or the
 * stored item, take back the reputation, drop the contents, remove the item. The sale's question
 * and the sale itself both ask getGoldSell, so they name the same sum.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/FoodTable.h"
#include "effect/NumberInfo.h"
#include "rules/Restaurant.h"
#include "rules/Sales.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "user/Payment.h"
#include "user/UserManager.h"

// What a thing costs and brings, who may have it, and its way between shop, floor and storage. The server
// hears of it with the next save of the layout.

namespace {

// People are hired, things from the storage installed, and all others bought.
struct Deed {
  const char* korean;
  const char* english;
};
constexpr Deed BUY{"구매", "buy"};
constexpr Deed INSTALL{"설치", "install"};
constexpr Deed HIRE{"고용", "hire"};

std::string subject(const ItemInfo& item) {
  return item.getName() + QtUtil::getPostPosition(item.getName());
}

std::string levelText(const ItemInfo& item, const Deed& deed, Deed which, int needed, int present) {
  const std::string least = itoa(needed);
  const std::string now = itoa(present);
  if (m_kelpmoor->isKorean()) {
    return subject(item) + " " + deed.korean + "하려면\n" + which.korean + " 레벨이 " + least +
           " 이상이어야 합니다.\n현재 " + which.korean + " 레벨은 " + now + "입니다.";
  }
  return std::string("Your ") + which.english + " level must be at least " + least + "\nto " + deed.english +
         " '" + item.getName() + "'.\nYour current " + which.english + " level is " + now + ".";
}

std::string managerText(const ItemInfo& item, const Deed& deed, int present) {
  const std::string least = itoa(item.values.mgrLevel);
  const std::string now = itoa(present);
  if (m_kelpmoor->isKorean()) {
    return subject(item) + " " + deed.korean + "하려면\n매니저가 " + least +
           " 레벨 이상이어야 합니다.\n현재 매니저는 " + now + " 레벨입니다.";
  }
  return "Your manager level must be at least " + least + " to " + deed.english + " '" + item.getName() +
         "'.\nCurrently, your manager level is " + now + ".";
}

}  // namespace

// --- Who may have it ---

bool ItemInfo::checkStorage() const {
  return m_kelpmoor->storageManager->getCnt(kind, itemId) > 0;
}

// Reports only the first thing missing, in the order shop, social, manager. Ovens, counters and
// servers need no social level, and the manager's level counts in the cafe alone. Having one in
// the storage changes the wording but waives nothing.
bool ItemInfo::checkLevel() const {
  const bool hires = isWorkplace() || kind == SERVER;
  const Deed& deed = hires ? HIRE : checkStorage() ? INSTALL : BUY;
  const Shop* shop = getShop();
  const bool isCafe = shop && shop->number() == 1;
  // An upgrade level of 0 counts as 1, which leaves 0 for having no manager: mgrLevel 1 needs one,
  // mgrLevel 0 passes without.
  const int manager = isCafe && shop->manager ? shop->manager->getUpgradeLevel() + 1 : 0;

  std::string text;
  if (player().level < values.level) {
    text = levelText(*this, deed, {"매장", "shop"}, values.level, player().level);
  } else if (!hires && player().socialLevel < values.socialLevel) {
    text = levelText(*this, deed, {"소셜", "social"}, values.socialLevel, player().socialLevel);
  } else if (isCafe && manager < values.mgrLevel) {
    text = managerText(*this, deed, manager);
  } else {
    return true;
  }
  if (shop) tell(text);
  return false;
}

// Unlike checkLevel this stays silent, lets through whatever is in the storage, and leaves the
// manager out.
bool ItemInfo::checkLevel2() const {
  return checkStorage() || (player().level >= values.level && player().socialLevel >= values.socialLevel);
}

// Coverings come first and are compared with what shows now, paid for or not. That includes a door
// of floor 1, so the line for DOOR serves the others, which are sold out once the player has that
// much room for friends. A kind not named here never sells out.
bool ItemInfo::checkSoldOut(const Shop* shop) const {
  const auto hasThisId = [this](const auto& one) { return one->getId() == itemId; };
  if (isCovering()) return shop->getCovering(kind).id == itemId;
  if (kind == DOOR) return player().maxFriend >= rules::roomForFriends(itemId + 1);
  if (kind == SOCIAL_OVEN) return shop->socialOven;
  if (kind == FOOD_TABLE) return m_kelpmoor->userManager->checkFoodTable() == 0;
  if (kind == OVEN) return ShopInfoManager::getOvenDeco(shop, itemId);
  if (kind == CASHIER) return ShopInfoManager::getCashierDeco(shop, itemId);
  if (kind == PET_HOUSE) return ShopInfoManager::getPetHouse(shop, itemId);
  return kind == SERVER && std::ranges::any_of(shop->serverList, hasThisId);
}

// --- Prices ---

int ItemInfo::getDiscount() const {
  const auto& discounts = player().itemDiscount;
  return values.theme >= 0 && values.theme < std::ssize(discounts) ? discounts[values.theme] : 0;
}

rules::Amount ItemInfo::getPrice() const {
  // In 64 bits, because the product can pass an int's limit: 30,000,000 at 15 percent off is first
  // multiplied by 85, to 2,550,000,000. The division drops fractions, so 150 becomes 127.
  const std::int64_t share = 100 - getDiscount();
  rules::Amount price = firstPrice(values.diamond, values.cash, getGold());
  price.count = static_cast<int>(price.count * share / 100);
  return price;
}

bool ItemInfo::isNew() const {
  // 0 means that no update is marked; without that test, items of version 0 would count as new.
  const int latest = player().newVersion;
  return latest != 0 && values.version == latest;
}

// Gold at that grade goes first, so even an item bought for cash is valued by its upgrade row once
// that names gold.
int ItemInfo::getWorth(int atGrade) const {
  if (const int gold = getGold(atGrade); gold > 0) return gold;
  if (values.cash > 0) return rules::goldFor({rules::VIRORU, values.cash});
  return rules::goldFor({rules::DIAMOND, values.diamond});
}

int ItemInfo::getGoldSell(int atGrade) const {
  return rules::soldFor({rules::GOLD, getWorth(atGrade)});
}

// --- Sold or stored, after the player said yes ---

std::string ItemInfo::getSellQuestion() const {
  const std::string price = QtUtil::getDecimalFormat(getGoldSell());
  return (m_kelpmoor->isKorean() ? subject(*this) + " " + price + "골드에\n판매하시겠습니까?"
                                 : "Do you want to sell\n" + getName() + "\nfor " + price + " Gold?") +
         getLoss();
}

std::string ItemInfo::getStorageQuestion() const {
  return (m_kelpmoor->isKorean() ? subject(*this) + "\n창고에 보관하시겠어요?"
                                 : "Do you want to keep " + getName() + "\nin the storage?") +
         getLoss();
}

// An unpaid item leaves by withdraw instead, as a sale would pay out gold that was never spent.
// removeItem comes last because the steps before it still read the item's tile and grade.
void ItemInfo::sell() {
  Shop* shop = getShop();
  if (!shop || isUnpaid || isCovering() || !canSell()) return;
  const int price = getGoldSell();
  UserInfo& player = *shop->restaurant->owner;
  player.sellGold(price);
  player.setSellItem(kind.group, kind.category, itemId, grade, 1);
  Shop* scene = shop->restaurant->scene();
  scene->addGold(price);
  const engine::Vec2 place = effectPosition();
  NumberInfo::show(scene, {.x = static_cast<int>(place.x), .y = static_cast<int>(place.y), .amount = price});
  setSpecialEffect(-getSp(), 20);
  loseContents();
  shop->removeItem(this);
}

// The grade goes along, so installing it later brings the same one back. An unpaid item is
// refused, or the storage would gain one that nobody paid for.
void ItemInfo::store() {
  Shop* shop = getShop();
  if (!shop || isUnpaid || isCovering() || !canToStorage()) return;
  m_kelpmoor->storageManager->add(kind, itemId, grade);
  setSpecialEffect(-getSp(), 0);
  loseContents();
  shop->removeItem(this);
}

// --- Reputation ---

engine::Vec2 ItemInfo::effectPosition() const {
  const Shop* shop = getShop();
  if (!shop) return {};
  const Shop& below = *shop->restaurant->floor(0);
  engine::Vec2 place = (isAroundCafe() ? below : *shop).getTileXY(tileX, tileY);
  if (kind == WALL_ACC) {
    // tileX runs along both walls, first over the columns and then over the rows: with sizeH 10,
    // 13 is row 3 of the last column, tile 9,3.
    place = tileX < shop->sizeH ? shop->getTileXY(tileX, 0)
                                : shop->getTileXY(shop->sizeH - 1, tileX - shop->sizeH);
  } else if (kind == OUTER_WALL_ACC) {
    place = below.getOuterWallAccTileXY(tileX) - engine::Vec2{0, Shop::FLOOR_HEIGHT};
  } else if (kind == BACKGROUND && floor == 0) {
    place.y -= 400;
  } else if (isAroundCafe() && kind != BACKGROUND) {
    // Only floor 1 gets here, so FLOOR_HEIGHT cancels the storey that the last line adds, and
    // TILE_WIDTH is the real lowering.
    place.y -= Shop::FLOOR_HEIGHT + Shop::TILE_WIDTH;
  }
  return place +
         engine::Vec2{Shop::TILE_WIDTH, static_cast<float>(Shop::TILE_HEIGHT + floor * Shop::FLOOR_HEIGHT)};
}

// The points count at once; `delay` holds back the number alone. Zero does nothing, so install can
// call this even when no old covering gave reputation.
void ItemInfo::setSpecialEffect(int points, int delay) const {
  const Shop* shop = getShop();
  if (!shop || points == 0) return;
  Shop* scene = shop->restaurant->scene();
  scene->addSpecialPoint(points);
  const engine::Vec2 place = effectPosition();
  NumberInfo::show(scene, {.x = static_cast<int>(place.x),
                           .y = static_cast<int>(place.y),
                           .good = rules::REPUTATION,
                           .amount = points,
                           .delay = delay});
}
