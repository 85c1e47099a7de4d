#pragma once

namespace rules {

// What an event is about. Any other kind only tells something, or gives a reward.
enum EventKind : int {
  EVENT_COUPON = 1,         // its reward asks for a code
  EVENT_DECO_DISCOUNT = 3,  // on one theme (`subType`)
  EVENT_GIFT_CARD_2X = 4,
  EVENT_BOOSTER_SALE = 5,
  EVENT_COOK_BOOK_SALE = 6,  // cooking from one cook book (`subType`) costs less
  EVENT_TAKEOUT = 7,         // its guests pay more
  EVENT_CAFE_TAKEOUT = 8,
  EVENT_COOKING_SALE = 9,  // from all of the first floor
  EVENT_CAFE_COOKING_SALE = 10,
  EVENT_TRUCK_COOKING_SALE = 11,
  EVENT_CLEANING = 12,  // treasures bring more gold
  EVENT_CAFE_CLEANING = 13,
  EVENT_BIKE = 14,  // customers pay more for a delivery
  EVENT_CAR = 15,
  EVENT_COOKING_EXP = 16,  // a served dish gives more experience
  EVENT_CAFE_COOKING_EXP = 17,
};

// An event is for everybody, or for who has that UpgradeCategory.
inline constexpr int FOR_EVERYBODY = -1;

}  // namespace rules
