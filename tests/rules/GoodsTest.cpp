/*
 * Checks the table of goods: the name of the balance for each kind, and the numbers under which
 * event, quest and season records refer to it.
 */
#include "Classes/rules/Goods.h"

#include <gtest/gtest.h>

namespace rules {
namespace {

TEST(Goods, EachKindHasABalanceOfItsOwn) {
  EXPECT_EQ(balanceOf(VIRORU), "cash");
  EXPECT_EQ(balanceOf(BOAT_PART), "boatItem1");
  EXPECT_EQ(balanceOf(BOAT_PART + 9), "boatItem10");
  EXPECT_EQ(balanceOf(BOAT_PART + 10), "cookingMasterCoupon");
  EXPECT_EQ(balanceOf(PANTRY_PART + 2), "cafe.pantryItem3");
  EXPECT_EQ(balanceOf(INGREDIENT + 5), "");
  EXPECT_EQ(balanceOf(NOTHING), "");
}

TEST(Goods, NoNumberMeansTwoThings) {
  for (const auto record : {&GoodNames::event, &GoodNames::quest, &GoodNames::season}) {
    // If two goods had the same number in one sort of record, the lookup would give the same good
    // for both, and one of them would fail here.
    for (const GoodNames& names : GOODS)
      EXPECT_EQ(goodOf(record, names.*record), names.*record == NO ? NOTHING : names.good);
  }

  // A good takes up as many numbers as it has kinds. Each entry has to start at or after the end
  // of the one before, which keeps the table in order and free of overlaps.
  int end = 0;
  for (const GoodNames& names : GOODS) {
    EXPECT_GE(names.good, end);
    end = names.good + names.kinds;
  }
}

TEST(Goods, RecordsMayGiveNothing) {
  EXPECT_EQ(goodOf(&GoodNames::event, 7), NOTHING);
  EXPECT_EQ(goodOf(&GoodNames::season, -1), NOTHING);
}

}  // namespace
}  // namespace rules
