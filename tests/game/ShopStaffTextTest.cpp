/*
 * Reads the restaurant's saved texts about staff, training, pets and whales through
 * ShopInfoManager and checks the objects they leave behind. The fixture lays out two ovens, a
 * cashier and two pet houses, because chefs, cashiers and pets are reached through the furniture
 * they belong to. Looks make the full trip, from text to object and back to the same text.
 * Training levels are read by two methods, one for categories up to 20 and one for those above.
 * Broken or exaggerated texts are fed in as well, to show what is dropped, capped or refused.
 */
#include "bikeOrder/BikeOrder.h"
#include "boatOrder/BoatOrder.h"
#include "cafe/Stair.h"
#include "carOrder/CarOrder.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "deco/CashierDeco.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "drone/Drone.h"
#include "drone/DroneManager.h"
#include "foodBank/FoodBank.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodStore/FoodStore.h"
#include "foodStore/FoodStoreManager.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/FoodTruckManager.h"
#include "franchiseShop/FranchiseShop.h"
#include "gacha/GachaManager.h"
#include "pantry/PantryManager.h"
#include "tests/game/ShopTextFixture.h"
#include "whale/Whale.h"

namespace {

class ShopStaffTextTest : public ShopTextTest {
 protected:
  ShopStaffTextTest() {
    // The ovens have ids 0 and 4, so an id can't be mistaken for a place in the list: chef 4 is
    // found at ovenList[1]. The pet houses 0 and 1 are there for the pet records below.
    EXPECT_TRUE(readLayout(R"(<di h="8" v="8"><ov i="0"/><ov i="4"/><ca i="0"/><ph i="0"/><ph i="1"/>)"
                           R"(<fc i="0"/><fc i="1"/><fc i="20000"/></di>)"));
    shop->manager = engine::make<ManagerInfo>(shop.get());
    game->foodStorageManager = engine::make<FoodStorageManager>();
    game->foodStorageManager->Init();
    EXPECT_TRUE(game->gachaManager->Init() && game->foodStoreManager->Init() && game->pantryManager->Init() &&
                game->foodTruckManager->Init() && game->droneManager->Init());
  }
};

// Writing must reproduce the text byte for byte, tabs, line breaks and trailing commas included.
// The names hold markup characters, quotes and Korean letters, which have to survive inside the
// CDATA.
TEST_F(ShopStaffTextTest, LooksComeBackAsTheyWere) {
  const std::string chefs =
      "<ci>\n"
      "\t<c i=\"0\" b=\"3\" h=\"0\" f=\"1\" a=\"0\" bs=\"0,3,\" fs=\"0,1,\" hs=\"0,\" as=\"0,\" >\n"
      "\t\t<n><![CDATA[Jo <& \"Jay\"]]></n>\n\t</c>\n"
      "\t<c i=\"4\" b=\"0\" h=\"0\" f=\"0\" a=\"7\" bs=\"0,\" fs=\"0,\" hs=\"0,\" as=\"0,2,7,\" >\n"
      "\t\t<n><![CDATA[미나]]></n>\n\t</c>\n"
      "</ci>\n";
  ASSERT_TRUE(texts.chefInfoToObj(shop, sent(chefs)));
  EXPECT_EQ(texts.chefInfoToXml2(shop), chefs);

  // Cashiers and servers share this record, so one sample does for both. Unlike the chefs' record
  // it has an x, the gender.
  const std::string one =
      "\t<c i=\"0\" x=\"1\" b=\"0\" h=\"2\" f=\"0\" a=\"0\" bs=\"0,\" fs=\"0,\" hs=\"0,2,\" as=\"0,\" >\n"
      "\t\t<n><![CDATA[Kim]]></n>\n\t</c>\n";
  ASSERT_TRUE(texts.cashierInfoToObj(shop, sent("<ci>\n" + one + "</ci>\n")));
  EXPECT_EQ(texts.cashierInfoToXml2(shop), "<ci>\n" + one + "</ci>\n");
  ASSERT_TRUE(texts.serverInfoToObj(shop, sent("<ci>\n" + one + "</ci>\n")));
  EXPECT_EQ(texts.serverInfoToXml2(shop), "<ci>\n" + one + "</ci>\n");

  // There is one manager, so the record has no id and no list around it.
  const std::string manager =
      "<c x=\"1\" b=\"0\" h=\"0\" f=\"5\" a=\"0\" bs=\"0,\" fs=\"0,5,\" hs=\"0,\" as=\"0,\" >\n"
      "\t\t<n><![CDATA[Lee]]></n>\n</c>\n";
  ASSERT_TRUE(texts.managerInfoToObj(shop, sent(manager)));
  EXPECT_EQ(texts.managerInfoToXml2(), manager);
}

TEST_F(ShopStaffTextTest, ALookAddsToWhatIsOwned) {
  CashierInfo& cashier = *shop->cashierList.front()->cashier;
  // Of the storage "3,,x5,-1,7,3," only 3 and 7 count: the gap, the word and the negative number
  // are dropped, and the second 3 adds nothing. The worn 9 joins them, as does 0, giving 0, 3, 7,
  // 9. The second record has no id and must not touch cashier 0, or a 1 would turn up among them.
  ASSERT_TRUE(texts.cashierInfoToObj(
      shop,
      sent(R"(<cashierInfo><cashier cashierId="0" bust="9" bustStorage="3,,x5,-1,7,3,"><name>Kim</name>)"
           R"(</cashier><cashier sex="0" bust="1"/></cashierInfo>)")));
  EXPECT_EQ(cashier.ownedBust, (std::vector{0, 3, 7, 9}));
  EXPECT_EQ(cashier.gender, FEMALE);
  // A later text without a storage takes nothing away, and an empty name leaves "Kim" in place.
  // The gender, which the text does give, changes.
  ASSERT_TRUE(texts.cashierInfoToObj(shop, sent(R"(<ci><c i="0" x="0" b="3"><n></n></c></ci>)")));
  EXPECT_EQ(cashier.ownedBust, (std::vector{0, 3, 7, 9}));
  EXPECT_EQ(cashier.name, "Kim");
  EXPECT_EQ(cashier.gender, MALE);
}

TEST_F(ShopStaffTextTest, WhoHasNoNameHasTheCataloguesOne) {
  // No text has been read, so the name is looked up in the catalogue whenever it is asked for:
  // name2 at first, name once the language is Korean.
  const ChefInfo& chef = *shop->ovenList.front()->chef;
  EXPECT_EQ(chef.getName(), texts.getItemInfoById(0, OVEN, 0)->values.name2);
  speakKorean();
  EXPECT_EQ(chef.getName(), texts.getItemInfoById(0, OVEN, 0)->values.name);
}

// Every saved text names everybody, in the language of that day.
TEST_F(ShopStaffTextTest, ASavedNameOfTheCatalogueFollowsTheLanguage) {
  const ItemValues& puppy = texts.getItemInfoById(PET_HOUSE, 0)->values;
  const WhaleInfo& baby = *texts.getWhaleInfo(rules::BABY_WHALE);
  // These texts are written before the switch to Korean, so they carry the catalogue's names in
  // the other language. Read back afterwards, such a name has to be recognised as the catalogue's
  // own and not kept as one the player chose.
  const std::string chefs = texts.chefInfoToXml2(shop);
  const std::string manager = texts.managerInfoToXml2();
  speakKorean();
  ASSERT_TRUE(texts.chefInfoToObj(shop, sent(chefs)) && texts.managerInfoToObj(shop, sent(manager)));
  ASSERT_TRUE(texts.processPetInfo(shop, sent("<petInfo><pet><petId>0</petId><petName>" + puppy.name2 +
                                              "</petName><touchCnt>1</touchCnt></pet></petInfo>")));
  ASSERT_TRUE(texts.processWhaleInfo(shop, sent("<whaleInfo><whale><whaleId>0</whaleId><whaleName>" +
                                                baby.name2 + "</whaleName></whale></whaleInfo>")));
  EXPECT_EQ(shop->ovenList.front()->chef->getName(), texts.getItemInfoById(0, OVEN, 0)->values.name);
  EXPECT_EQ(shop->manager->getName(), "매니저");
  EXPECT_EQ(shop->petHouseList.front()->pet->getName(), puppy.name);
  EXPECT_EQ(Whale::of(shop, rules::BABY_WHALE)->getName(), baby.name);
}

// Another player's server may tell anything, and it would be drawn over the head.
TEST_F(ShopStaffTextTest, NobodyIsCalledABook) {
  // A million letters are refused as a name, but not the record that carries them: reading
  // succeeds, and the catalogue's name is shown.
  const std::string book(1'000'000, 'o');
  ASSERT_TRUE(texts.chefInfoToObj(shop, sent("<ci><c i='0'><n>" + book + "</n></c></ci>")));
  ASSERT_TRUE(texts.processPetInfo(shop, sent("<petInfo><pet><petId>0</petId><petName>" + book +
                                              "</petName><touchCnt>1</touchCnt></pet></petInfo>")));
  EXPECT_EQ(shop->ovenList.front()->chef->getName(), texts.getItemInfoById(0, OVEN, 0)->values.name2);
  EXPECT_EQ(shop->petHouseList.front()->pet->getName(), texts.getItemInfoById(PET_HOUSE, 0)->values.name2);
}

TEST_F(ShopStaffTextTest, ServersComeWithTheirText) {
  // The layout places no servers, so reading the text creates them. Their ids are their places in
  // the list: the second record says 9 and becomes server 1.
  ASSERT_TRUE(texts.serverInfoToObj(shop, sent(R"(<ci><c i="5"/><c i="9" x="1"/><c i="2"/></ci>)")));
  ASSERT_EQ(shop->serverList.size(), 3U);
  EXPECT_EQ(std::pair(shop->serverList[1]->getId(), shop->serverList[1]->gender), std::pair(1, int{FEMALE}));
  // An empty text is accepted, while one that is cut off or has another root is refused. Either
  // way the three servers stay.
  for (const char* nothing : {"", "<ci><c i=", "<fi></fi>"}) {
    EXPECT_EQ(texts.serverInfoToObj(shop, sent(nothing)), *nothing == 0) << nothing;
    EXPECT_EQ(shop->serverList.size(), 3U) << nothing;
  }
}

// --- Levels ---

std::string training(int category, int itemId, const char* more = "", int level = 3) {
  // The end time has a fraction on purpose, as the reader keeps whole seconds: 100.7 becomes 100.
  return "<upgrade><category>" + std::to_string(category) + "</category><itemId>" + std::to_string(itemId) +
         "</itemId><upgradeLevel>" + std::to_string(level) +
         "</upgradeLevel><upgradeEndTime>100.7</upgradeEndTime>" + more + "</upgrade>";
}

TEST_F(ShopStaffTextTest, EverythingHasItsLevel) {
  // Two servers are needed because the record for category 3 below names item 1.
  for (int i = 0; i < 2; ++i) shop->serverList.emplace_back(engine::make<ServerInfo>());
  shop->add(engine::make<BikeOrder>(shop));
  shop->add(engine::make<BoatOrder>(shop));
  shop->add(engine::make<CarOrder>(shop));
  shop->add(engine::make<Drone>(shop));
  shop->add(engine::make<FoodBank>(shop));
  shop->add(engine::make<FoodStore>(shop));
  shop->add(engine::make<FoodTruck>(shop));
  shop->add(engine::make<FranchiseShop>(shop));
  shop->add(engine::make<Stair>(shop.get()));
  // For the chefs the item id is the oven's id, not its place: item 4 is ovenList[1]. Where the
  // level is 1, the record still says 3, but the training ends earlier.
  const struct {
    int category, itemId;
    Upgradable* trained;
    int level = 3;  // that a record of the third one gives it
  } cases[] = {{0, 4, shop->ovenList[1]->chef},
               {1, 0, shop->lotteryMachine},
               {1, 1, shop->foodStorage},
               {2, 0, shop->cashierList[0]->cashier},
               {3, 1, shop->serverList[1]},
               {5, 0, shop->thing<BoatOrder>()},
               {6, 0, shop->thing<BikeOrder>()},
               {7, 0, shop->thing<FoodTruck>()},
               {8, 0, shop->thing<FranchiseShop>(), 1},
               {9, 0, shop->thing<Drone>()},
               {10, 0, shop->thing<CarOrder>()},
               {15, 0, shop->thing<FoodBank>(), 1},
               {20, 0, shop->thing<Stair>(), 1},
               {21, 0, shop->ovenList[0]->chef},
               {22, 0, shop->cashierList[0]->cashier},
               {23, 0, shop->manager},
               {24, 4, shop->thing<FoodStore>()->getShelfInfo(4)},
               {25, 0, shop->pantry},
               {26, 1, shop->foodStorage}};
  for (const auto& one : cases) {
    // Each floor has a text of its own, which says nothing about the other one.
    const bool second = one.category > 20;
    // Cashier 0 and the food storage each appear twice in the table, so the reset after this line
    // is needed: a level left by the earlier case would break the check for 0. The method for the
    // other floor is tried first and must return true without changing anything.
    const std::string text = sent("<upgradeInfo>" + training(one.category, one.itemId) + "</upgradeInfo>");
    *one.trained = {};
    EXPECT_TRUE(second ? texts.processUpgradeInfo(shop, text) : texts.processUpgradeInfo2(shop, text));
    EXPECT_EQ(one.trained->upgradeLevel, 0) << one.category;
    EXPECT_TRUE(second ? texts.processUpgradeInfo2(shop, text) : texts.processUpgradeInfo(shop, text));
    EXPECT_EQ(std::tuple(one.trained->upgradeLevel, one.trained->upgradeEndTime, one.trained->upgrading),
              std::tuple(one.level, 100, true))
        << one.category;
    // A level of two thousand million must end at the last one the catalogue knows: that level has
    // an entry, and the one above it has none.
    const std::string lie =
        sent("<upgradeInfo>" + training(one.category, one.itemId, "", 2'000'000'000) + "</upgradeInfo>");
    EXPECT_TRUE(second ? texts.processUpgradeInfo2(shop, lie) : texts.processUpgradeInfo(shop, lie));
    const int highest = one.trained->upgradeLevel;
    EXPECT_TRUE(one.trained->getLevelInfo(highest) && !one.trained->getLevelInfo(highest + 1))
        << one.category << " ends at " << highest;
  }
}

TEST_F(ShopStaffTextTest, LevelsOfNobodyAreSkippedAndBoostsRun) {
  std::string text = "<upgradeInfo>";
  // None of these finds anybody: there is no oven 9, no cashier 5 and no server yet, and -2 and 99
  // are no categories. The record for chef 0 comes last, so it is reached only if the others are
  // skipped without ending the read.
  for (const auto& [category, itemId] :
       {std::pair(0, 9), {1, 2}, {2, 5}, {3, 0}, {4, 0}, {7, 0}, {-2, 0}, {99, 0}}) {
    text += training(category, itemId);
  }
  text += training(0, 0, "<boostStartTime>5.5</boostStartTime><boostEndTime>9.5</boostEndTime>") +
          "</upgradeInfo>";
  ASSERT_TRUE(texts.processUpgradeInfo(shop, sent(text)));
  const ChefInfo& chef = *shop->ovenList.front()->chef;
  EXPECT_EQ(std::tuple(chef.boosted, chef.boostStartTime, chef.boostEndTime), std::tuple(true, 5.5, 9.5));

  // One record that lacks its level spoils the text.
  text = "<upgradeInfo>" + training(0, 4) +
         "<upgrade><category>0</category><itemId>0</itemId></upgrade></upgradeInfo>";
  // The first record is complete, yet chef 4 stays at level 0, so a refused text leaves no half of
  // itself behind.
  EXPECT_FALSE(texts.processUpgradeInfo(shop, sent(text)));
  EXPECT_EQ(shop->ovenList.back()->chef->upgradeLevel, 0);

  // A single category.
  text = "<upgradeInfo>" + training(21, 4) + training(26, 1) + "</upgradeInfo>";
  // The last argument picks category 26, and the valid record for chef 4 in the same text is
  // passed over.
  EXPECT_TRUE(texts.processUpgradeInfo2(shop, sent(text), 26));
  EXPECT_EQ(shop->ovenList.back()->chef->upgradeLevel, 0);
  EXPECT_EQ(shop->foodStorage->upgradeLevel, 3);
}

TEST_F(ShopStaffTextTest, PetsAndWhalesGrowWithTheirTouches) {
  // The number of touches comes from the level table, so the test holds when the table is changed.
  // Exactly that many must be enough for level 2.
  const int second = texts.petLevels().at(2).cnt;
  const std::string touched = "<touchCnt>" + std::to_string(second) + "</touchCnt><touchTime>8.5</touchTime>";
  // Pet 5 has no house in this layout. Its record is skipped, and pet 0 after it is still read.
  ASSERT_TRUE(texts.processPetInfo(shop, sent("<petInfo><pet><petId>5</petId><touchCnt>1</touchCnt></"
                                              "pet><pet><petId>0</petId><petName>Rex</petName>" +
                                              touched + "</pet></petInfo>")));
  const PetInfo& pet = *shop->petHouseList.front()->pet;
  EXPECT_EQ(std::tuple(pet.name, pet.upgradeLevel, pet.lastTouchTime), std::tuple("Rex", 2, 8.5));
  EXPECT_EQ(shop->getTipBonus(), 60);
  // The second record lacks its touches, so the whole text is refused, and the zero touches in the
  // first don't throw the pet back from level 2.
  EXPECT_FALSE(texts.processPetInfo(shop, sent("<petInfo><pet><petId>0</petId><touchCnt>0</touchCnt></"
                                               "pet><pet><petId>1</petId></pet></petInfo>")));
  EXPECT_EQ(pet.upgradeLevel, 2);

  // A whale's record may consist of its id alone. The second one gives everything, and its
  // touchTime ends up in lastOrderTime.
  ASSERT_TRUE(texts.processWhaleInfo(
      shop, sent("<whaleInfo><whale><whaleId>1</whaleId></whale><whale><whaleId>2</whaleId><whaleName>Mo</"
                 "whaleName>" +
                 touched +
                 "<maxTouchCnt>60</maxTouchCnt><chefId>1</chefId><foodId>3</foodId><foodCnt>20</foodCnt>"
                 "</whale></whaleInfo>")));
  EXPECT_TRUE(Whale::of(shop, rules::DADDY_WHALE));
  ASSERT_TRUE(Whale::of(shop, rules::MOMMY_WHALE));
  const Whale& whale = *Whale::of(shop, rules::MOMMY_WHALE);
  EXPECT_EQ(std::tuple(whale.name, whale.getWhaleLevel(), whale.maxTouchCnt, whale.lastOrderTime),
            std::tuple("Mo", 2, 60, 8.5));
  EXPECT_EQ(std::tuple(whale.chefId, whale.foodId, whale.foodCnt), std::tuple(1, 3, 20));
}

}  // namespace
