/*
 * Registers entries for the event list, its help and a coupon popup, whose event is made by hand
 * because it needs a title in two languages and a reward.
 */
#include "event/CouponPopup.h"
#include "event/Event2.h"
#include "event/EventHelp.h"
#include "event/EventItemInfo2.h"
#include "tests/play/screens/Screens.h"

namespace {

void openCoupon() {
  auto* event = engine::make<EventInfo2>();
  event->title = "주말 쿠폰";
  event->title2 = "The weekend's coupon";
  // The designated initializers name just the good and its count; other members keep their
  // defaults.
  event->reward = {.good = rules::MASTERY_COUPON, .count = 10};
  openPopup<CouponPopup>(engine::create<EventItemInfo2>(nullptr, event));
}

const Screens EVENTS(Screens::RESTAURANT, {
                                              {"Event2", [] { openPopup<Event2>(); }},
                                              {"CouponPopup", openCoupon},
                                              {"EventHelp", [] { openPopup<EventHelp>(EVENT_TAKEOUT); }},
                                          });

}  // namespace
