/*
 * Walks a guest through a visit to the cafe by calling process() on them directly, and then lets a
 * friend's whole cafe run for a while. The fixture clears the floor, lowers the reputation and
 * lets guests in again, so that the front guest can be pushed from status to status. Between two
 * pushes the tests compare portions, gold, chairs and sounds. Obstacles such as taken chairs are
 * set up before the push that has to meet them.
 */
#include "cafe/FriendCafeManager.h"
#include "character/guest/GuestInfo.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/FoodTable.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/system/Sound.h"
#include "shop/Restaurant.h"
#include "social/FriendManager.h"
#include "tests/game/CafeFixture.h"

namespace {

// One guest comes upstairs, and nobody else is there.
class CafeGuestTest : public CafeTest {
 protected:
  // The reputation is set before InitGuests(), and the first test checks that exactly one guest
  // comes of it. If several tables hold food, the last one gives the dish; if none did, it would
  // stay null.
  CafeGuestTest() {
    cafe->clearNpcs();
    game->cafeManager->specialPoint = 150;
    cafe->InitGuests();
    for (const auto& table : cafe->foodTableList) {
      if (table->food) dish = table->food;
    }
  }

  GuestInfo& guest() { return *cafe->guestList.front(); }
  // Looks at the status before it moves the guest, so a status that is already there returns at
  // once. After 5000 frames it gives up, and a stuck guest fails the test instead of hanging it.
  bool comesTo(int status) {
    for (int frame = 0; frame < 5000 && guest().status != status; ++frame) guest().process();
    return guest().status == status;
  }

  engine::Ref<FoodInfo> dish;
};

TEST_F(CafeGuestTest, TheyPayBeforeTheMealAndTipAfterIt) {
  ASSERT_EQ(cafe->guestList.size(), 1U);
  const int portions = dish->quantity;
  const double gold = player.gold;
  ASSERT_TRUE(comesTo(GuestInfo::TO_CASHIER));
  // The portion is gone, and its reservation with it, before any gold has come in.
  EXPECT_EQ(dish->quantity, portions - 1);
  EXPECT_EQ(dish->reserved, 0);
  ASSERT_TRUE(comesTo(GuestInfo::EATING));
  EXPECT_EQ(player.gold, gold + dish->getPrice());
  ASSERT_TRUE(comesTo(GuestInfo::TO_DOOR));
  // The tip is multiplied before it is divided: a whole price of 30 gives 150 / 100 = 1, while 5 /
  // 100 first would give 0.
  EXPECT_EQ(player.gold, gold + dish->getPrice() + dish->getPrice() * 5 / 100);
  for (const auto& chair : cafe->chairList) EXPECT_EQ(chair->seatState, ChairInfo::FREE);
  ASSERT_TRUE(comesTo(GuestInfo::WALKING));
  EXPECT_EQ(guest().floor, 0) << "they are down again";
}

TEST_F(CafeGuestTest, WithoutAChairTheyStrollUntilOneIsFree) {
  for (const auto& chair : cafe->chairList) chair->seatState = ChairInfo::TAKEN;
  ASSERT_TRUE(comesTo(GuestInfo::PAYING));
  // A fixed number of frames, since nothing is expected to happen that could be waited for.
  for (int frame = 0; frame < 2000; ++frame) guest().process();
  EXPECT_FALSE(guest().chair);
  EXPECT_EQ(guest().floor, 1);
  cafe->chairList.front()->seatState = ChairInfo::FREE;
  EXPECT_TRUE(comesTo(GuestInfo::EATING));
}

TEST_F(CafeGuestTest, WhoFindsNothingToEatGoesDownAgain) {
  // Every portion is spoken for, though the table isn't empty.
  dish->reserved = dish->quantity;
  ASSERT_TRUE(comesTo(GuestInfo::ENTERED));
  ASSERT_TRUE(comesTo(GuestInfo::EXITING));
  EXPECT_TRUE(comesTo(GuestInfo::WALKING));
  EXPECT_EQ(guest().floor, 0);
}

TEST_F(CafeGuestTest, WhoCouldNotPayTakesNothing) {
  for (const auto& counter : cafe->cashierList) counter->noPath = true;
  const int portions = dish->quantity;
  ASSERT_TRUE(comesTo(GuestInfo::ENTERED));
  EXPECT_TRUE(comesTo(GuestInfo::EXITING));
  EXPECT_EQ(dish->quantity, portions);
}

TEST_F(CafeGuestTest, AreHeardOnlyWhileTheirFloorIsInView) {
  const auto isHeard = [this] {
    // Drops what sounded earlier, so that one round from the meal to the street is judged by
    // itself.
    host.sound().takePlayed();
    EXPECT_TRUE(comesTo(GuestInfo::EATING) && comesTo(GuestInfo::WALKING));
    const std::set<std::string> played = host.sound().takePlayed();
    return played.contains("mp3/food_move.mp3") || played.contains("mp3/leave_tip.mp3");
  };
  EXPECT_TRUE(isHeard());
  shop->setFloor(0);
  EXPECT_FALSE(isHeard());
  shop->setFloor(1);
  ownRestaurant()->show(false);
  EXPECT_FALSE(isHeard()) << "a window hides the map";
}

// --- Somebody else's ---

// A first floor to visit, as far as the second one needs it.
class VisitedFloor : public Shop {
 public:
  bool init() {
    if (!Shop::init()) return false;
    engine::make<Restaurant>(m_kelpmoor->friendManager->friendInfo,
                             m_kelpmoor->friendManager->cookBookInfoManager, false)
        ->setFloor(0, this);
    // The visited floor borrows the character layers of the player's own restaurant.
    const Restaurant& own = *ownRestaurant();
    restaurant->charFront = own.charFront;
    restaurant->charBack = own.charBack;
    auto* layer = engine::create<engine::Layer>();
    addChild(layer);
    setShopLayer(layer);
    sizeH = sizeV = 13;
    resetShopPos();
    return true;
  }
};

TEST_F(CafeGuestTest, AFriendsCafeLivesAndEarnsNothing) {
  // Both are kept before become() and the new account replace the player whose cafe is visited.
  const int owner = player.userId;
  const std::string layout = game->cafeManager->texts[DECO_INFO];
  become({{"cafe.skill1", "2"}});
  ASSERT_TRUE(agreesTo([&] { user.registerUser("", "", "", "", ""); })) << user.getErrMsg();
  login();
  ASSERT_NE(player.userId, owner);
  openShop();
  FriendCafeManager& record = *game->friendCafeManager;
  game->friendManager->friendInfo = engine::make<FriendInfo>();
  game->friendManager->friendInfo->userId = player.userId;
  EXPECT_FALSE(agreesTo(record, [&] { record.getFriendCafeInfo(); })) << "the visitor has no cafe";
  game->friendManager->friendInfo->userId = owner;
  ASSERT_TRUE(agreesTo(record, [&] { record.getFriendCafeInfo(); })) << record.getErrMsg();
  EXPECT_EQ(record.texts[DECO_INFO], layout);

  game->m_bVisiting = true;
  auto* below = engine::create<VisitedFloor>();
  host.runningScene()->addChild(below);
  Cafe* visited = Cafe::open(below);
  ASSERT_TRUE(visited);
  // The owner got skill 2 after told was taken, which adds 3000.
  EXPECT_EQ(record.specialPoint, told + CafeManager::getSkillSp(2)) << "reckoned from what stands there";
  const double gold = player.gold;
  EXPECT_EQ(static_cast<int>(visited->guestList.size()), visited->getGuestCnt());
  EXPECT_GT(visited->getGuestCnt(), 0);
  // Without a meal, unchanged gold would prove nothing.
  bool someoneAte = false;
  for (int frame = 0; frame < 6000; ++frame) {
    visited->processShop();
    for (const auto& guest : visited->guestList) someoneAte |= guest->status == GuestInfo::EATING;
  }
  EXPECT_TRUE(someoneAte);
  EXPECT_EQ(player.gold, gold);
  EXPECT_TRUE(visited->things.empty() && visited->treasureList.empty());
}

}  // namespace
