/*
 * Exercises the food storage manager against a bare shop: putting dishes into slots and taking
 * them out, merging and sorting, reading and writing the slots as text, and the requests that
 * report changes. The fixture builds one manager and one storage object, and each test works on
 * that pair. Most expectations compare slots(), which prints the whole storage, so a changed order
 * or a left-over empty slot fails as plainly as a wrong count. Slot contents arrive as base64
 * text, while the requests are checked by the fields they send.
 */
#include "foodStorage/FoodStorageManager.h"

#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingInfo.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "shop/ShopInfoManager.h"
#include "tests/game/RequestFixture.h"
#include "tutorial/TutorialManager.h"
#include "whale/Whale.h"

namespace {

// A new player's storage has four slots of 1000 portions.
class FoodStorageTest : public RequestTest {
 protected:
  // The manager is handed to the game before Init(), and the same object is kept in storage. The
  // floor object has to be in the shop's list and also in shop->foodStorage, since the upgrade
  // test reaches it through the latter.
  FoodStorageTest() : shop(openBareShop()) {
    EXPECT_TRUE(game->shopInfoManager->Init());
    game->foodStorageManager = engine::make<FoodStorageManager>();
    storage = game->foodStorageManager;
    storage->Init();
    const engine::Ref<FloorAcc> object = engine::make<FloorAcc>(0, FLOOR_ACC, FloorAcc::FOOD_STORAGE);
    shop->floorAccList.push_back(object);
    shop->foodStorage = object;
  }

  const FoodInfo* dish(int category, int id = 0) {
    return user.cookBookInfoManager->getFoodInfoById(category, id, 0);
  }
  // "category/dish:portions" of each slot.
  std::string slots() {
    std::string text;
    // The manager answers with null past its last slot, which ends the loop. Each slot adds a
    // trailing space, so the expected strings end with one too.
    for (int i = 0; const FoodStorageInfo* slot = storage->getFoodStorageInfo(i, 0); ++i) {
      text += std::to_string(slot->category) + "/" + std::to_string(slot->foodId) + ":" +
              std::to_string(slot->count) + " ";
    }
    return text;
  }

  engine::Ref<MyShop> shop;
  engine::Ref<FoodStorageManager> storage;
};

// The 1500 portions first top up the slot of 700 with 300, then fill a new one with 1000 and leave
// 200 in the fourth. That slot has room for 800 more, so 801 don't pass checkSlot(), and addFood()
// returns 800 of the 900 it was offered. Another dish finds no slot at all and gets 0.
TEST_F(FoodStorageTest, ADishFillsItsSlotsBeforeItTakesNewOnes) {
  EXPECT_EQ(storage->addFood(dish(1), 700, 0), 700);
  EXPECT_EQ(storage->addFood(dish(0, 2), 5, 0), 5);
  EXPECT_EQ(storage->addFood(dish(1), 1500, 0), 1500);
  // The slots come out ordered by dish, although 1/0 was stored before 0/2.
  EXPECT_EQ(slots(), "0/2:5 1/0:1000 1/0:1000 1/0:200 ");
  EXPECT_FALSE(storage->checkSlot(dish(2), 1, 0));
  EXPECT_TRUE(storage->checkSlot(dish(1), 800, 0));
  EXPECT_FALSE(storage->checkSlot(dish(1), 801, 0));
  EXPECT_EQ(storage->addFood(dish(1), 900, 0), 800);
  EXPECT_EQ(storage->addFood(dish(2), 9, 0), 0);

  // 3000 portions less 1300 are 1700: the rest is packed as 1000 and 700, and the emptied slot
  // disappears. A demand for 1701 is refused as a whole, so the 1700 are still there afterwards.
  EXPECT_TRUE(storage->minusFoodStorage(1, 0, 1300, 0));
  EXPECT_EQ(slots(), "0/2:5 1/0:1000 1/0:700 ");
  EXPECT_FALSE(storage->minusFoodStorage(1, 0, 1701, 0));
  EXPECT_EQ(storage->getQuantity(1, 0, 0), 1700);
}

// Capacity and slot number are reckoned from the level, the whale and the skill each time they are
// asked for: 3000 portions a slot and 14 slots with skill 2. Floor 1 keeps its four slots.
TEST_F(FoodStorageTest, WhoHelpsMakesRoom) {
  const FoodStorageUpgradeInfo& level = *storage->getFoodStorageUpgradeInfo(0, 0);
  shop->add(engine::make<Whale>(shop, rules::MOMMY_WHALE));
  player.foodStorageSkill = 2;
  EXPECT_EQ(storage->getCapacity(level, 0), 1000 + 1000 + 2 * 500);
  EXPECT_EQ(storage->getSlotNumber(level, 0), 4 + 2 * 5);
  EXPECT_EQ(storage->getSlotNumber(level, 1), 4);

  // What has been stored stays when the whale has left.
  storage->addFood(dish(1), 3000, 0);
  // Without the whale a slot holds 1000 again. The one with 3000 is neither cut nor topped up, so
  // the 10 new portions open a second slot.
  shop->things.clear();
  EXPECT_EQ(storage->addFood(dish(1), 10, 0), 10);
  EXPECT_EQ(slots(), "1/0:3000 1/0:10 ");
}

TEST_F(FoodStorageTest, RestsComeTogether) {
  // Each call replaces the contents with those of the text, so the two cases below don't mix.
  const auto gathered = [&](const char* xml) {
    EXPECT_TRUE(storage->foodStorageInfoToObj(cipher::base64_encode(xml), 0));
    storage->gather(0);
    return slots();
  };
  // 700, 400 and 900 portions make 2000, exactly two full slots, and the other dish keeps its own.
  EXPECT_EQ(gathered("<fi><o c='1' i='0' q='700'/><o c='0' i='1' q='9'/><o c='1' i='0' q='400'/>"
                     "<o c='1' i='0' q='900'/></fi>"),
            "0/1:9 1/0:1000 1/0:1000 ");
  // A slot from the time when a whale was there doesn't take another's place.
  EXPECT_EQ(gathered("<fi><o c='1' i='0' q='30'/><o c='1' i='0' q='2500'/><o c='1' i='0' q='20'/></fi>"),
            "1/0:2500 1/0:50 ");
}

TEST_F(FoodStorageTest, TablesFillUpTheSlotsThatHaveTheirDish) {
  const auto addTable = [&](const FoodInfo* recipe, int portions, int reserved) {
    const engine::Ref<FoodTable> table = engine::make<FoodTable>(0, FOOD_TABLE, 0);
    // The recipe is cloned because quantity and reserved are set on it. Without the copy the
    // cookbook's own entry would change, and two tables with the same dish would share one count.
    table->food = recipe->clone();
    table->food->quantity = portions;
    table->food->reserved = reserved;
    shop->foodTableList.push_back(table);
    return table;
  };
  const engine::Ref<FoodTable> large = addTable(dish(1), 50, 3);
  const engine::Ref<FoodTable> small = addTable(dish(1), 10, 0);
  const engine::Ref<FoodTable> other = addTable(dish(0), 40, 0);
  storage->addFood(dish(1), 970, 0);
  // There is room for 30 portions. The smaller table is emptied first, though it was added later:
  // it gives its 10, and the large one gives 20 and keeps 30.
  EXPECT_EQ(storage->fillFromTables(0), 30);
  EXPECT_EQ(slots(), "1/0:1000 ");
  EXPECT_EQ(small->food->quantity, 0);
  EXPECT_EQ(large->food->quantity, 30);

  // Now 100 portions are left and 900 fit, so room no longer limits anything. The large table has
  // 30 with 3 reserved and gives 27. The third table keeps its 40, because its dish has no slot to
  // fill up.
  EXPECT_TRUE(storage->minusFoodStorage(1, 0, 900, 0));
  EXPECT_EQ(storage->fillFromTables(0), 27) << "three are promised to guests";
  EXPECT_EQ(other->food->quantity, 40);
}

TEST_F(FoodStorageTest, ThePlayerChoosesTheOrder) {
  // The same unsorted text is read before each sort, so no result depends on the order that the
  // previous one left.
  const auto sorted = [&](StorageOrder order) {
    EXPECT_TRUE(storage->foodStorageInfoToObj(
        cipher::base64_encode("<fi><o c='0' i='0' q='5'/><o c='1' i='0' q='7'/><o c='0' i='1' q='6'/>"
                              "<o c='0' i='0' q='8'/></fi>"),
        0));
    storage->sortFoodStorage(0, order);
    return slots();
  };
  EXPECT_EQ(sorted(BY_QUANTITY), "0/0:8 1/0:7 0/1:6 0/0:5 ");
  // Dishes with the same price or the same number fall back on quantity: 0/0:8 stands before 0/0:5
  // although the text has them the other way round.
  EXPECT_EQ(sorted(BY_PRICE), "1/0:7 0/1:6 0/0:8 0/0:5 ");  // 39, 33 and 32 gold
  EXPECT_EQ(sorted(BY_DISH), "0/0:8 0/0:5 0/1:6 1/0:7 ");
}

TEST_F(FoodStorageTest, AnUpgradeThatIsOverCountsOnceTheServerAgrees) {
  FloorAcc& object = *shop->foodStorage;
  // Moves the clock on, lets the object notice it, and waits for the server's answer before the
  // level is read. With 0 seconds it only gives the object another turn.
  const auto process = [&](double seconds) {
    host.clock().set(host.clock().now() + seconds);
    object.process();
    settle();
    return object.upgradeLevel;
  };
  const auto start = [&] {
    // The end is given in the server's time, 60 seconds ahead, and process() moves the clock
    // towards it.
    object.upgrading = true;
    object.upgradeEndTime = static_cast<int>(user.getServerTimeSecs()) + 60;
  };
  start();
  // After 50 seconds the upgrade isn't over. After 70 it is, but the spinner holds it back, and
  // the first turn without the spinner raises the level to 1. One more turn leaves it at 1, so a
  // finished upgrade counts once.
  EXPECT_EQ(process(50), 0);
  game->showSpinner(scene, true);
  EXPECT_EQ(process(20), 0) << "the player is busy";
  game->showSpinner(scene, false);
  EXPECT_EQ(process(0), 1);
  EXPECT_EQ(process(0), 1);
  start();
  // When the server refuses, the level stays at 1 and a window tells the player, although the 60
  // seconds have passed.
  sendTo("/refused");
  EXPECT_EQ(process(70), 1);
  EXPECT_TRUE(find("btnConfirm"));
}

TEST_F(FoodStorageTest, TheTutorialsFirstDishGoesOntoATable) {
  // The storage is empty and has four slots, so it is the tutorial step and not lack of room that
  // makes checkSlot() say no.
  teach(rules::FILL_TABLE);
  EXPECT_FALSE(storage->checkSlot(dish(0), 1, 0));
}

TEST_F(FoodStorageTest, TheServersTextInBothDialects) {
  const auto read = [&](const char* xml) {
    return storage->foodStorageInfoToObj(cipher::base64_encode(xml), 0);
  };
  ASSERT_TRUE(read("<foodStorageInfo><foodStorage chefId='3' foodId='1' quantity='8'/></foodStorageInfo>"));
  // The long form is understood when reading, but writing uses the short one, with c, i and q for
  // chefId, foodId and quantity.
  EXPECT_EQ(storage->foodStorageInfoToXml2(0), "<fi>\n\t<o c=\"3\" i=\"1\" q=\"8\" />\n</fi>\n");
  // An entry with a category that the cookbook doesn't have and one with no portions are dropped.
  // The others keep the order of the text, since reading doesn't sort.
  ASSERT_TRUE(read(
      "<fi><o c='1' i='0' q='7'/><o c='99' i='0' q='7'/><o c='0' i='0' q='0'/><o c='0' i='1' q='2'/></fi>"));
  EXPECT_EQ(slots(), "1/0:7 0/1:2 ");
  // Text that breaks off is refused and leaves the slots from the last good text in place.
  EXPECT_FALSE(read("<fi><o"));
  EXPECT_TRUE(storage->foodStorageInfoToObj("", 0));
  EXPECT_EQ(slots(), "1/0:7 0/1:2 ");
}

// fields() returns what a call sends, with the request number in front. The expected texts stop at
// the opening tag of the slots, so the slots themselves aren't compared here.
TEST_F(FoodStorageTest, Requests) {
  const std::string who = " signed: userId=7 sessionId=session1 ";
  const engine::Ref<CookingInfo> cooking = engine::make<CookingInfo>();
  cooking->chefId = 4;
  cooking->slotId = 0;
  EXPECT_EQ(fields([&] { storage->updateFoodStorage(4, 1, 12, 0); }),
            "6018" + who + "category=4 foodId=1 cnt=12 floor=0 foodStorageInfo=<fi>");
  // While this step is being taught, CookingMove() sends a tutorial field. The cafe's variant is
  // called with the same arguments in the same step and sends none, and its third argument goes
  // out as pantryItem instead of foodLevel.
  teach(rules::FILL_STORAGE);
  EXPECT_EQ(
      fields([&] { storage->CookingMove(cooking, 30, 2, 50); }),
      "6023" + who + "chefId=4 slotId=0 foodCnt=30 foodLevel=2 bonusExp=50 tutorial=4 foodStorageInfo=<fi>");
  EXPECT_EQ(fields([&] { storage->CafeCookingMove(cooking, 30, 2, 50); }),
            "16019" + who + "chefId=4 slotId=0 foodCnt=30 bonusExp=50 pantryItem=2 foodStorageInfo=<fi>");
  EXPECT_TRUE(fields([&] { storage->fillUpStorage(0); }).starts_with("11100" + who + "updateCnt="));
  EXPECT_TRUE(
      fields([&] {
        // The three numbers in braces become pantryItem1 to pantryItem3 in their order, and the 1
        // after them is the floor.
        storage->CookingMoveAll({}, 9, {1, 0, 2}, 1, 50);
      })
          .ends_with(
              "exp=9 floor=1 bonusExp=50 pantryItem1=1 pantryItem2=0 pantryItem3=2 foodStorageInfo=<fi>"));

  const std::string all = document([&] { storage->CookingMoveAll({{4, {30, 20}}, {5, {7}}}, 9, {}, 0, 0); });
  // The user's block is base64 inside the document. The 10 is the length of its opening tag, so
  // the piece cut out runs from behind that tag to the closing one. Each chef's line then has the
  // number of slots and their portions joined by commas: 30 and 20 give slotCnt 2 and foodCnt
  // 30,20.
  const std::size_t block = all.find("<userInfo>") + 10;
  EXPECT_NE(cipher::base64_decode(all.substr(block, all.find("</userInfo>") - block))
                .find("\t<chefInfo chefId=\"4\" slotCnt=\"2\" foodCnt=\"30,20\" />\n"
                      "\t<chefInfo chefId=\"5\" slotCnt=\"1\" foodCnt=\"7\" />\n"),
            std::string::npos);
}

}  // namespace
