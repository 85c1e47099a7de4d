/*
 * Checks what the cafe on the upper floor earns, while somebody plays and while they are away. The
 * constructor leaves a stopped game whose cafe has been opened once; a test then changes the
 * record with become(), starts the game and compares what the player owns before and after a
 * restart. Taps go to the middle of the screen, after lookAt() has moved the floor beneath it.
 */
#include "Kelpmoor.h"
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "cipher/Base64.h"
#include "cookbook/FoodInfo.h"
#include "deco/FoodTable.h"
#include "shop/MyShop.h"
#include "shop/Report.h"
#include "shop/Restaurant.h"
#include "shop/ShopLayer.h"
#include "tests/play/Fixture.h"
#include "tests/server/LargeFloor.h"
#include "tests/server/Record.h"
#include "treasure/Treasure.h"
#include "user/UserManager.h"

namespace {

// Somebody whose cafe has been open for a while.
class CafeGuestsPlayTest : public PlayTest {
 protected:
  CafeGuestsPlayTest() {
    startGame();
    playFile("new_player.play");
    endGame();
    become({{"level", "100"},
            {"sizeIndex", "26"},
            {"decoInfo", cipher::base64_encode("<di h='13' v='13'><ti i='0' h='0' v='4' d='2'/></di>")},
            {"upgradeInfo",
             cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0</itemId>"
                                   "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}});
    // The cafe is opened once and the game ended again, so that a test can still change the record
    // before its own start.
    open();
    endGame();
  }
  void become(const std::map<std::string, std::string>& values) { changeRecord(playersFile(), 1, values); }
  void open() {
    startGame();
    play("wait btnStair 20\nframes 20");
  }

  static TakeoutGuests& takeout() { return *ownCafe()->thing<TakeoutGuests>(); }
  // So that this point of the floor is in the middle of the screen.
  static void lookAt(engine::Vec2 point) {
    ShopLayer& map = *m_kelpmoor->myShop->map();
    // The map moves by what separates the point from the middle (540, 360). A point shown at (700,
    // 400) moves it by (-160, -40).
    map.setPosition(map.position() + engine::Vec2{540, 360} - ownCafe()->shopLayer()->toScreen(point));
  }
  static engine::Vec2 middleOf(Tile tile) {
    return ownCafe()->getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, -Shop::TILE_HEIGHT};
  }
  // All that the player can count there.
  std::vector<double> belongings() const {
    // The order matters, as a test reads the portions by index 2. A table without food counts as 0
    // portions; there must be at least one table.
    const auto& table = ownCafe()->foodTableList.front();
    return {std::stod(state("gold")), std::stod(state("exp")),
            static_cast<double>(table->food ? table->food->quantity : 0),
            static_cast<double>(ownCafe()->treasureList.size())};
  }
};

TEST_F(CafeGuestsPlayTest, ItEarnsServesATakeoutGuestAndIsCleanedAlsoAfterARestart) {
  become({{"cafe.foodInfo", cipher::base64_encode("<fi><o c='0' i='0' q='400' f='1'/></fi>")},
          {"cafe.togoGuestTime1", "1"},
          {"cafe.treasureCnt", "2"}});
  open();
  play("press btnStair\nframes 5");
  ASSERT_EQ(ownCafe()->treasureList.size(), 2U);
  lookAt(middleOf(ownCafe()->treasureList.front()->tile()));
  // The treasure lies in the middle of the screen now, so this tap cleans it up.
  play("frames 2\ntap 540 360\nframes 100");
  EXPECT_EQ(ownCafe()->treasureList.size(), 1U);
  EXPECT_EQ(state("exp"), "5");

  lookAt(middleOf({3, 3}));
  const double gold = std::stod(state("gold"));
  play("wait btnBalloon 100\npress balloonClicked\nwait btnConfirm\npress btnConfirm\nframes 3000");
  // Five from the cleaning above and six from the guest make eleven.
  EXPECT_EQ(state("exp"), "11") << "four portions bring six";
  const int served = 4;
  // What neither the takeout guest took nor the table still holds was eaten in the cafe. With 390
  // portions left that is 400 - 4 - 390 = 6.
  const int eaten = 400 - served - static_cast<int>(belongings()[2]);
  EXPECT_GT(eaten, 2);
  // Three portions may still be unpaid. With six eaten, the gold must have grown by at least (4 +
  // 6 - 3) * 50 = 350.
  EXPECT_GE(std::stod(state("gold")), gold + (served + eaten - 3) * 50);
  EXPECT_EQ(takeout().guestOf(0)->stage(), ToGoGuestInfo::WAITING);

  // The guests' gold is collected before the comparison, so that none of it is still on its way
  // when the game goes to the background.
  ownRestaurant()->scene()->collectGuestsGold();
  play("frames 5");
  host->application()->enterBackground();
  play("frames 60");
  const std::vector<double> left = belongings();
  const int wait = takeout().secondsLeft(0);
  now = host->clock().now();
  open();
  EXPECT_EQ(belongings(), left);
  // Some seconds pass while the game starts, so the wait is compared with a tolerance of 10.
  EXPECT_NEAR(takeout().secondsLeft(0), wait, 10);
}

// Both floors sell overnight.
TEST_F(CafeGuestsPlayTest, TheMorningsReportIsWhatBothFloorsHaveEarned) {
  constexpr double evening = 1000;
  const std::string dishes = cipher::base64_encode("<fi><o c='0' i='0' q='400' f='1'/></fi>");
  become({{"gold", "1000"},
          {"decoInfo", largeFloor()},
          {"sizeIndex", "24"},
          {"foodInfo", dishes},
          {"cafe.foodInfo", dishes}});
  // The eight hours pass before the start, so these sales happen without a running game.
  now += 8 * 3600;
  startGame();
  play("wait labelComment1 20");
  const auto* report = openedPopup<Report>();
  ASSERT_TRUE(report);
  EXPECT_GT(report->kitchen.sales, 0);
  EXPECT_GT(report->cafe.sales, 0);
  // Reckoned while the report is still open, as the popup may be gone once it is confirmed.
  const double morning = evening + report->totalGold();
  // One frame is enough to book the gold, and leaves hardly any time for a new sale that would
  // spoil the exact comparison.
  play("press btnConfirm\nframes 1");
  EXPECT_EQ(std::stod(state("gold")), morning);

  now = host->clock().now();
  startGame();
  play("wait btnStair 20");
  // The night has been paid for once; a further start at the same time must not pay for it again.
  EXPECT_EQ(std::stod(state("gold")), morning);
}

}  // namespace
