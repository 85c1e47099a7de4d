/*
 * Tests the counts of what a player owns: pieces in storage, pieces placed in the restaurant, and
 * side dishes. The two storages are filled by add() or by a Base64 text of XML, and written back
 * as XML, which shows their whole content in a fixed order. InteriorManager instead counts what
 * stands in the shop's lists. Which floor the shop is on decides which scenery is counted, so the
 * tests switch floors between checks.
 */
#include "cipher/Base64.h"
#include "deco/ChairInfo.h"
#include "deco/FloorAcc.h"
#include "deco/OuterWallAccInfo.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/InteriorManager.h"
#include "shop/StorageManager.h"
#include "tests/game/CatalogueFixture.h"

namespace {

using cipher::base64_encode;

class StorageTest : public CatalogueTest {
 protected:
  StorageManager storage;
};

TEST_F(StorageTest, KeepsItemsByIdAndGrade) {
  storage.add(CHAIR, 12, 0, 1, true);
  storage.add(CHAIR, 12, 4);
  storage.add(CHAIR, 12, 0, 2);
  storage.add(CHAIR, 5, 3);
  storage.add(OVEN, 1, 0);  // ovens can't be stored
  // Entries are sorted by id and then by grade, whatever the order they came in. The same id and
  // grade share one entry: 1 + 2 = 3 of chair 12 with grade 0.
  EXPECT_EQ(
      storage.storageInfoToXml2(),
      "<di>\n\t<ch i='5' g='3' c='1' />\n\t<ch i='12' g='0' c='3' />\n\t<ch i='12' g='4' c='1' />\n</di>\n");
  EXPECT_FALSE(storage.checkNew());
  // The second argument is a place in that sorted list, not an id. Three entries take the places 0
  // to 2, so 3 gives null.
  EXPECT_EQ(storage.getStorageInfo(CHAIR, 1)->cnt, 3);
  EXPECT_FALSE(storage.getStorageInfo(CHAIR, 3));
  EXPECT_EQ(storage.getCnt(CHAIR, 12), 4);
  EXPECT_EQ(storage.getMaxGrade(CHAIR, 12), 4);
  EXPECT_TRUE(shop->restaurant->storageChanged);

  // Taking more than there is fails and takes nothing: the three stay.
  EXPECT_FALSE(storage.subtract(CHAIR, 12, 0, 4));
  EXPECT_EQ(storage.getCnt(CHAIR, 12, 0), 3);
  EXPECT_TRUE(storage.subtract(CHAIR, 12, 0, 3));
  EXPECT_TRUE(storage.subtract(CHAIR, 12, 4, 1));
  // An entry that reaches zero is removed. There is no grade left for chair 12, and chair 5 is
  // alone at place 0.
  EXPECT_EQ(storage.getMaxGrade(CHAIR, 12), -1);
  EXPECT_FALSE(storage.getStorageInfo(CHAIR, 1));
}

TEST_F(StorageTest, EachFloorHasItsOwnScenery) {
  storage.add(BACKGROUND, 1, 0);
  storage.add(DOOR, 2, 0);
  storage.add(DOOR, 2, 0);
  // Doors belong to the upper floor, so the count by id is zero down here, while the lookup by
  // place still finds them.
  EXPECT_EQ(storage.getCnt(DOOR, 2), 0);
  EXPECT_EQ(storage.getStorageInfo(DOOR, 0)->cnt, 2);
  shop->setFloor(1);
  EXPECT_EQ(storage.getCnt(DOOR, 2), 2);
  EXPECT_EQ(storage.getCnt(BACKGROUND, 1), 0);
  // Added while upstairs, the background is written under another name, st instead of ba.
  storage.add(BACKGROUND, 7, 1);
  EXPECT_EQ(
      storage.storageInfoToXml2(),
      "<di>\n\t<ba i='1' g='0' c='1' />\n\t<st i='7' g='1' c='1' />\n\t<do i='2' g='0' c='2' />\n</di>\n");
}

TEST_F(StorageTest, ReadsBothDialects) {
  const std::string today = "<di>\n\t<ft i='1' g='2' c='3' />\n\t<oc i='4' g='0' c='1' />\n</di>\n";
  ASSERT_TRUE(storage.storageInfoToObj(base64_encode(today)));
  EXPECT_EQ(storage.storageInfoToXml2(), today);

  // Today's names mean nothing there, and a missing value is the one before.
  ASSERT_TRUE(storage.storageInfoToObj(
      base64_encode("<storageInfo><chair id='9' grade='1'/><chair id='3' cnt=''/><foodTable id='1' "
                    "cnt='7'/><cl id='1'/></storageInfo>")));
  // Food tables are read before chairs, so their count of 7 carries over to both chairs, even to
  // the one whose cnt is empty. Chair 3 takes its grade from chair 9. What was stored before is
  // replaced.
  EXPECT_EQ(
      storage.storageInfoToXml2(),
      "<di>\n\t<ft i='1' g='0' c='7' />\n\t<ch i='3' g='1' c='7' />\n\t<ch i='9' g='1' c='7' />\n</di>\n");
}

TEST_F(StorageTest, ATextThatCantBeReadLosesNothing) {
  storage.add(CHAIR, 1, 0);
  EXPECT_TRUE(storage.storageInfoToObj(""));
  EXPECT_FALSE(storage.storageInfoToObj("?"));
  EXPECT_FALSE(storage.storageInfoToObj(base64_encode("<di><ch i='2'")));
  EXPECT_FALSE(storage.storageInfoToObj(base64_encode("<si/>")));
  EXPECT_EQ(storage.getCnt(CHAIR, 1), 1);
  // A readable text without entries does replace the content, unlike the broken ones above.
  EXPECT_TRUE(storage.storageInfoToObj(base64_encode("<di/>")));
  EXPECT_EQ(storage.getCnt(CHAIR, 1), 0);
}

TEST_F(StorageTest, MarksWhatThePlayerHasntSeen) {
  storage.add(DOOR, 0, 0, 1, true);
  // The new door is reported on the floor where doors are used, not on the one where it was added.
  EXPECT_FALSE(storage.checkNew(2));
  shop->setFloor(1);
  EXPECT_TRUE(storage.checkNew(2));
  EXPECT_FALSE(storage.checkNew());
  storage.add(WALL, 0, 0, 1, true);
  EXPECT_TRUE(storage.checkNew());
  EXPECT_TRUE(storage.checkNew2(WALL));
  EXPECT_FALSE(storage.checkNew2(FLOOR));
}

// --- What is placed ---

TEST_F(StorageTest, CountsWhatStandsOnTheFloor) {
  // The element type is taken from the list, so one helper can fill lists of different pieces.
  const auto place = [](auto& list, DecoKind kind, int id, int grade) {
    list.emplace_back(engine::make<std::remove_reference_t<decltype(*list[0])>>(0));
    list.back()->kind = kind;
    list.back()->itemId = id;
    list.back()->grade = grade;
  };
  place(shop->chairList, CHAIR, 4, 1);
  place(shop->chairList, CHAIR, 4, 0);
  place(shop->chairList, CHAIR, 4, 0);
  for (const int id : {FloorAcc::LOTTERY_MACHINE, FloorAcc::FOOD_STORAGE, 2, FloorAcc::PANTRY}) {
    place(shop->floorAccList, FLOOR_ACC, id, 0);
  }
  place(shop->outerWallAccList, OUTER_WALL_ACC, 0, 0);
  shop->wall = {.id = 5, .grade = 0, .paidId = 3, .paidGrade = 1};  // another one is tried out

  InteriorManager placed(shop);
  ASSERT_EQ(placed.getCnt(CHAIR), 2);
  // Places are sorted by grade here too: the two of grade 0 come before the one of grade 1.
  EXPECT_EQ(placed.getInteriorInfo(CHAIR, 0)->cnt, 2);
  EXPECT_EQ(placed.getCnt(CHAIR, 4, 1), 1);
  EXPECT_FALSE(placed.getInteriorInfo(CHAIR, -1));
  // Of the four accessories only number 2 counts. The lottery machine, the food storage and the
  // pantry are left out.
  EXPECT_EQ(placed.getCnt(FLOOR_ACC), 1);
  // The paid wall counts, not number 5 that is being tried out.
  EXPECT_EQ(placed.getCnt(WALL, 3, 1), 1);
  EXPECT_EQ(placed.getCnt(WALL), 1);
  EXPECT_EQ(placed.getCnt(DOOR) + placed.getCnt(OUTER_WALL_ACC), 0);

  shop->chairList.pop_back();
  // Counts afresh instead of adding to the earlier result, so two become one.
  placed.Init();
  EXPECT_EQ(placed.getCnt(CHAIR, 4, 0), 1);
  shop->restaurant->setFloor(1, shop);
  const InteriorManager upstairs(shop);
  EXPECT_EQ(upstairs.getCnt(DOOR) + upstairs.getCnt(OUTER_WALL_ACC), 2);
}

// --- Side dishes ---

class SideDishTest : public CatalogueTest {
 protected:
  FoodstuffStorageManager storage;
};

TEST_F(SideDishTest, CountsWhatIsThere) {
  put("fooddeco/bdeco_info.xml",
      "<category><bdeco id1='0' id2='0' id3='5'/><bdeco id1='0' id2='0' id3='3'/><bdeco id1='0' id2='0' "
      "id3='4'/>"
      "<bdeco id1='0' id2='1' id3='0'/><bdeco id1='0' id2='3' id3='0'/></category>");
  ASSERT_TRUE(catalogue.InitFoodDecoInfo());
  storage.add(0, 0, 3, 2);
  storage.add(0, 0, 5);
  storage.add(0, 1, 99);
  storage.add(7, 4, 99);
  storage.subtract(0, 0, 4);
  storage.add(0, 0, 3, -1);
  // Each is one step outside a range: ids end at 99, categories at 7 and subcategories at 4, and
  // nothing may be negative.
  for (const auto& [category, subCategory, id] : {std::array{2, 1, 100}, {8, 0, 0}, {0, 5, 0}, {0, 0, -1}}) {
    storage.add(category, subCategory, id);
    EXPECT_EQ(storage.getCnt(category, subCategory, id), 0);
  }
  // Taking away one that was never there leaves -1. It doesn't lower the next count: dishes 3 and
  // 5 still give 2.
  EXPECT_EQ(storage.getCnt(0, 0, 4), -1);
  EXPECT_EQ(storage.getCnt(0, 0), 2);
  EXPECT_EQ(storage.getTotalCnt(0, 0), 3);
  EXPECT_EQ(storage.getSubCategoryCnt(0), 2);
  EXPECT_EQ(storage.getCnt(0), 3);
  // Nobody sees one that was withdrawn.
  EXPECT_EQ(storage.getTotalCnt(0), 3);
  EXPECT_EQ(storage.getTotalCnt(), 3);
  EXPECT_EQ(storage.getTotalCnt(-1) + storage.getTotalCnt(0, 5), 0);
  // The keys follow the order of the catalogue and leave out number 4, which isn't in stock.
  EXPECT_EQ(storage.getKeys(0, 0), (std::vector{5, 3}));
}

TEST_F(SideDishTest, ReadsBothDialects) {
  const std::string today =
      "<si>\n\t<o a='0' b='0' i='3' c='2' />\n\t<o a='7' b='4' i='99' c='1' />\n</si>\n";
  ASSERT_TRUE(storage.storageInfoToObj(base64_encode(today)));
  EXPECT_EQ(storage.storageInfoToXml2(), today);

  storage.Init();
  ASSERT_TRUE(storage.storageInfoToObj(
      base64_encode("<storageInfo><stuff sub='1' id='1' cnt='4'/><stuff ca='2'/><stuff id='100'/><stuff "
                    "id='0' cnt='1'/></storageInfo>")));
  // The first entry has no category yet and is dropped. The second takes sub, id and cnt from it
  // and becomes 2/1/1 with 4. Id 100 is out of range, and the last one gets category 2 and sub 1.
  EXPECT_EQ(storage.storageInfoToXml2(),
            "<si>\n\t<o a='2' b='1' i='0' c='1' />\n\t<o a='2' b='1' i='1' c='4' />\n</si>\n");
  EXPECT_FALSE(storage.storageInfoToObj(base64_encode("<si>")));
  EXPECT_TRUE(storage.storageInfoToObj(""));
  EXPECT_EQ(storage.getCnt(2, 1, 1), 4);
}

}  // namespace
