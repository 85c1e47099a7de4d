#include "user/UserInfo.h"

namespace {

// The member that counts it; none for gold, which has fractions, and for what isn't a number.
int* counterOf(UserInfo& player, rules::Good good) {
  switch (const rules::GoodNames& names = rules::namesOf(good); names.good) {
    case rules::VIRORU:
      return &player.cash;
    case rules::LOTTERY_TICKET:
      return &player.gacha;
    case rules::GIFT_CARD:
      return &player.giftCard;
    case rules::DIAMOND:
      return &player.diamond;
    case rules::MASTERY_COUPON:
      return &player.cookingMasterCoupon;
    case rules::SCROLL:
      return &player.scroll;
    case rules::POTION:
      return &player.potion;
    case rules::BOOK:
      return &player.book;
    case rules::BOAT_PART:
      return &player.boatItem.at(good - names.good);
    case rules::TRUCK_PART:
      return &player.truckItem.at(good - names.good);
    case rules::DRONE_PART:
      return &player.droneItem.at(good - names.good);
    case rules::RECIPE_PIECE:
      return &player.coupon.at(good - names.good);
    default:
      return nullptr;
  }
}

}  // namespace

double UserInfo::getBalance(rules::Good good) const {
  if (good == rules::GOLD) return gold;
  const int* counter = counterOf(const_cast<UserInfo&>(*this), good);
  return counter ? *counter : 0;
}

void UserInfo::addBalance(rules::Good good, int amount) {
  if (good == rules::GOLD) {
    gold += amount;
  } else if (int* counter = counterOf(*this, good)) {
    *counter += amount;
  }
}
