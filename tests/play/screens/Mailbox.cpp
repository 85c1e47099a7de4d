/*
 * Registers entries for attendance, VIP level and news, where the templates turn a day or a number
 * of cards into functions that the table can hold.
 */
#include "Kelpmoor.h"
#include "news/News.h"
#include "present/Attendance.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"
#include "user/VipLevel.h"

namespace {

template <int day>
void openAttendance() {
  // Overwrites the stored day instead of adding to it, so the entries can run in any order.
  player().attendance = day;
  openPopup<Attendance>();
}

template <int cards>
void openVipLevel() {
  // Set before opening; 250 and 1000 show a level on the way and the highest one.
  player().vipExp = cards;
  openPopup<VipLevel>();
}

const Screens MAILBOX(Screens::RESTAURANT, {
                                               {"Attendance", openAttendance<8>},
                                               {"Attendance, complete", openAttendance<28>},
                                               {"VipLevel", openVipLevel<250>},
                                               {"VipLevel, highest", openVipLevel<1000>},
                                               {"News", [] { openPopup<News>(); }},
                                           });

}  // namespace
