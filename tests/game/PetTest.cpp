/*
 * Covers pets in three settings: their houses and walks in a local restaurant, buying, feeding and
 * naming them against the server, and the fields of a single request. The server tests change the
 * account with become() and fetch it with login(), or deliberately skip the login to let both
 * sides disagree. After a click on a pet they wait for the answer before they look at counters,
 * names or messages.
 */
#include "character/pet/PetInfo.h"

#include "character/pet/PetManager.h"
#include "character/pet/UpgradePet.h"
#include "dailyQuest/DailyQuestManager.h"
#include "deco/Furnishing.h"
#include "deco/PetHouse.h"
#include "engine/input/EditBox.h"
#include "engine/node/Label.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "rules/Pets.h"
#include "tests/game/RequestFixture.h"
#include "tests/game/RestaurantFixture.h"
#include "tests/game/ServedFixture.h"

namespace {

// --- Houses on a floor of 8 x 8

using PetHouseTest = RestaurantTest;

TEST_F(PetHouseTest, AlsoStandAlongTheStreetButNotBeforeTheDoor) {
  open();
  PetHouse* house = place(shop->petHouseList, PET_HOUSE, {3, 3});
  house->Init(shop);
  house->standOn(shop);
  struct {
    // Where the finger is, and the tile on which the house has to end up. The floor runs from 0 to
    // 7, so -1 and 8 are the strips just outside it. {12, -2} lies beyond two edges and comes back
    // to the corner {7, 0}.
    Tile dragged, put;
    bool isFree;
  } constexpr cases[] = {
      {{3, 3}, {3, 3}, true},    {{-3, 4}, {-1, 4}, true},  // the left edge
      {{4, 11}, {4, 8}, true},                              // the right one
      {{12, -2}, {7, 0}, true},                             // there is a wall behind the others
      {{-2, 1}, {-1, 1}, false},                            // the way in
  };
  for (const auto& [dragged, put, isFree] : cases) {
    const engine::Vec2 corner = shop->getTileXY(dragged.x, dragged.y);
    // The offset leads from the tile's corner to its middle, so rounding can't pick a neighbouring
    // tile.
    house->movePosition(corner + engine::Vec2{Shop::TILE_WIDTH, -Shop::TILE_HEIGHT});
    EXPECT_EQ(std::pair(house->tileX, house->tileY), std::pair(put.x, put.y));
    EXPECT_EQ(house->canInstall(), isFree) << put.x << ", " << put.y;
  }
}

// A minute of each: never away from the restaurant, and never through a thing.
TEST_F(PetHouseTest, PetsStayWhereTheyLive) {
  place(shop->tableList, TABLE, {4, 4});
  // One house on the floor and one at each of the two outer edges, so that both branches below
  // have pets to look at.
  for (const Tile tile : {Tile{3, 3}, Tile{-1, 5}, Tile{5, 8}})
    place(shop->petHouseList, PET_HOUSE, tile)->Init(shop);
  open();
  for (int frame = 0; frame < 1200; ++frame) {
    tick();
    for (const auto& house : shop->petHouseList) {
      const PetInfo& pet = *house->pet;
      if (house->isOut(shop)) {
        // The distance to the nearer side of the restaurant. The strip for pets outside descends
        // by half a unit for each unit of it: with end = 200 it starts at Y_TOP + 104 + 100 and is
        // 80 high.
        const float end = std::min(pet.place.x, Kelpmoor::SHOP_WIDTH - pet.place.x);
        const float lane = pet.place.y - MovingCharacter::Y_TOP - 104 - end / 2;
        EXPECT_TRUE(end > 90 && lane >= 0 && lane < 80) << pet.place.x << ", " << pet.place.y;
      } else {
        // The map is addressed by row and then column, so y comes first.
        EXPECT_NE(shop->getMap(pet.tileY, pet.tileX), Shop::TAKEN);
      }
    }
  }
}

// --- What the server has to say

class PetServedTest : public ServedTest {
 protected:
  PetServedTest() {
    // The account is changed at the server, so the login has to follow to bring the new values
    // here, and the shop is opened last to be built with them.
    become({{"level", "12"}, {"gold", "50000"}, {"cash", "300"}});
    login();
    shop = openShop();
  }
  // Buys a puppy's house with all the presses a player needs, from placing it to paying. The pet
  // belongs to the house in this shop, so the reference must not be used after another openShop().
  PetInfo& buyPuppy() {
    Furnishing::place(*game->shopInfoManager->getItemInfoById(PET_HOUSE, rules::PUPPY), 0);
    step(2);
    press("btnBuy");
    EXPECT_EQ(shop->getTipBonus(), 0) << "nothing is paid yet";
    press("btnItemBuy");
    press("btnConfirm");
    press("btnBack");
    return *shop->petHouseList.at(0)->pet;
  }
  std::string told() {
    const auto* text = find<engine::Label>("ttf");
    return text ? text->text() : "";
  }

  MyShop* shop = nullptr;
};

TEST_F(PetServedTest, HelpFromTheDayOnWhichTheirHouseIsPaid) {
  buyPuppy();
  EXPECT_EQ(shop->getTipBonus(), 20);
  // A fresh login takes the bonus from what the server has stored, not from what the purchase left
  // in memory.
  login();
  shop = openShop();
  EXPECT_EQ(shop->getTipBonus(), 20);
}

TEST_F(PetServedTest, HaveTheNextGiftAtOnceForFood) {
  PetInfo& pet = buyPuppy();
  pet.characterClicked();
  settle();
  ASSERT_EQ(pet.getTouchCnt(), 1);
  const int cash = player.cash;

  // The first gift has just been taken, so a second click brings the offer to pay for the food
  // instead of another gift.
  pet.characterClicked();
  touch({540, 108});
  step(3);
  EXPECT_EQ(told(), "Get food now\nwith 276 viroru?");
  press("btnConfirm");
  EXPECT_EQ(player.cash, cash - 276);
  // Paying ends the wait but doesn't count as a touch. Only the next click raises the count to 2.
  EXPECT_EQ(pet.getGiftWait(), 0);
  press("btnConfirm");
  pet.characterClicked();
  settle();
  EXPECT_EQ(pet.getTouchCnt(), 2);
}

// What the player has by now only a new start can tell.
TEST_F(PetServedTest, GetNoFoodForMoneyThatIsGone) {
  PetInfo& pet = buyPuppy();
  pet.characterClicked();
  settle();
  // There is no login after this, so the game still believes in the old amount and offers the
  // food. The server then refuses, the game has to end, and the wait stays as it was.
  become({{"cash", "0"}});
  pet.characterClicked();
  touch({540, 108});
  step(3);
  press("btnConfirm");
  EXPECT_NE(told(), "");
  EXPECT_TRUE(game->m_bExit);
  EXPECT_GT(pet.getGiftWait(), 0);
}

TEST_F(PetServedTest, KeepTheirOldNameWhenTheServerRefusesTheNewOne) {
  PetInfo& pet = buyPuppy();
  // Enters a name as the edit box would report it, and waits for the server's answer before the
  // screen is closed.
  const auto call = [&](const char* name) {
    auto* screen = openPopup<UpgradePet>(&pet);
    auto* box = find<engine::EditBox>("editName");
    box->setText(name);
    screen->editingEnded(box);
    settle();
    screen->closeClicked();
  };
  // Spaces at both ends are cut off.
  call(" Rex ");
  EXPECT_EQ(pet.getName(), "Rex");
  // The server knows no rabbit of this player, so it refuses the name, and the previous one has to
  // come back together with a message.
  pet.setId(rules::RABBIT);  // which has no house
  call("Max");
  EXPECT_EQ(pet.getName(), "Rex");
  EXPECT_NE(told(), "");
}

TEST_F(PetServedTest, ANewNameTakesNoPressAway) {
  auto* screen = openPopup<UpgradePet>(&buyPuppy());
  step(2);
  auto* box = find<engine::EditBox>("editName");
  box->setText("Rex");
  screen->editingEnded(box);
  // Nothing waits for the answer between the end of the editing and this tap, so the tap has to
  // work while the name is still being settled.
  tap("btnClose");
  EXPECT_FALSE(openedPopup<UpgradePet>());
}

TEST_F(PetServedTest, AddToTheReputationAsSoonAsTheyHaveANewLevel) {
  PetInfo& pet = buyPuppy();
  const int before = player.specialPoint;
  // One touch short of the next level, so that the single click below reaches it.
  pet.setTouchCnt(game->shopInfoManager->petLevels().at(1).cnt - 1);
  pet.characterClicked();
  settle();
  step(200);
  EXPECT_GT(player.specialPoint, before);
  // The player's stored number has to agree with the one that the shop computes anew.
  EXPECT_EQ(player.specialPoint, shop->getSpecialPoint());
}

// The quests of the days take turns.
TEST_F(PetServedTest, AQuestAsksForOneKindOfStray) {
  DailyQuestManager& quests = *game->dailyQuestManager;
  const auto list = [&] { return agreesTo(quests, [&] { quests.getQuestList(); }); };
  ASSERT_TRUE(list());
  const DailyQuestInfo* quest = quests.getQuestInfowithType(QUEST_STREET_PET);
  ASSERT_TRUE(quest);
  const int wanted = quest->questSubType;
  // The wrong kind comes first: it must leave the count at 0, and the wanted one then makes it 1.
  // In the other order the first success would hide whether the wrong kind counts.
  for (const int kind : {(wanted + 1) % rules::PET_KINDS, wanted}) {
    become({{"strayAt", "0"}, {"petId", std::to_string(kind)}});
    ASSERT_TRUE(agreesTo(*game->petManager, [&] { game->petManager->touchStreetPet(kind, 500); }));
    ASSERT_TRUE(list());
    EXPECT_EQ(quests.getQuestInfowithType(QUEST_STREET_PET)->achievedCnt, kind == wanted ? 1 : 0);
  }
}

// --- Requests

using PetRequestTest = RequestTest;

TEST_F(PetRequestTest, NameOneGift) {
  EXPECT_TRUE(game->shopInfoManager->Init());
  const engine::Ref<PetHouse> house = engine::make<PetHouse>(0, PET_HOUSE, rules::CAT);
  const engine::Ref<PetInfo> pet = engine::make<PetInfo>(house);
  pet->upgradeLevel = 2;
  const auto take = [&](const Reward& gift) {
    return fields([&] { game->petManager->touchPet(*pet, gift); });
  };
  const std::string start = "1087 signed: userId=7 sessionId=session1 petId=1 exp=70";
  EXPECT_EQ(take({.good = rules::DIAMOND}), start + " diamond=1");
  // Pieces of recipes are numbered upwards from RECIPE_PIECE, while the request counts from one:
  // an offset of 3 is sent as coupon 4.
  EXPECT_EQ(take({.good = rules::RECIPE_PIECE + 3}), start + " coupon=4");
  EXPECT_EQ(take({.good = rules::GOLD, .count = 700}), start + " gold=700");
  EXPECT_EQ(take({.good = rules::SIDE_DISH}), start) << "there are no side dishes";
  // Category and id are sent as id1 and id3. The field between them was never set here and goes
  // out as 0.
  auto* dish = engine::make<FoodDecoItemInfo>();
  dish->category = 2;
  dish->id = 5;
  EXPECT_EQ(take({.good = rules::SIDE_DISH, .sideDish = dish}),
            start + " id1=2 id2=0 id3=5 foodstuffStorageInfo=<si>");
}

}  // namespace
