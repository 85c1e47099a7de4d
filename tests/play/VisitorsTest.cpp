#include <cmath>

#include "Kelpmoor.h"
#include "achievement/AchievementInfo.h"
#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "dailyQuest/DailyQuestManager.h"
#include "deco/OvenDeco.h"
#include "engine/system/Http.h"
#include "shop/MyShop.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "user/UserManager.h"

namespace {

// A new player, who has two chefs.
class VisitorsTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  static TakeoutGuests& takeout() { return *m_kelpmoor->myShop->thing<TakeoutGuests>(); }
  static ToGoGuestInfo& guest(int oven) { return *takeout().guestOf(oven); }
  // They come within a minute.
  static bool isThere(int oven) { return guest(oven).stage() == ToGoGuestInfo::ARRIVED; }
  void await(int oven) {
    for (int second = 0; second < 60 && !isThere(oven); ++second) play("frames 20");
    ASSERT_TRUE(isThere(oven));
  }

  void cook(OvenDeco& oven, int recipe) {
    oven.openFood();
    play("frames 10\npress btnBack#" + std::to_string(recipe + 1) +
         "\npress btnCook\nframes 10\npress btnClose");
  }
  struct Belongings {
    double gold = Cook::gold();
    int exp = player().exp;
    std::map<int, int> done = Cook::counts();
    std::size_t piles = m_kelpmoor->myShop->treasureList.size();

    friend bool operator==(const Belongings&, const Belongings&) = default;
    friend void PrintTo(const Belongings& all, std::ostream* out) {
      *out << all.gold << " gold, " << all.exp << " exp, " << all.piles << " piles, done:";
      for (const auto& [what, count] : all.done)
        if (count != 0) *out << " " << what << "=" << count;
    }
  };
};

TEST_P(VisitorsTest, AreAllAnsweredOnTheFirstEvening) {
  startGame(GetParam());
  playFile("new_player.play");
  play("wait btnGold 20\nframes 20");
  EXPECT_GE(m_kelpmoor->dailyQuestManager->getQuestCnt(), 3);
  for (const int oven : {0, 1}) await(oven);

  guest(1).characterClicked();
  play("frames 5\npress btnDecline\nframes 2");
  EXPECT_TRUE(guest(1).isAngry());
  const std::pair order{guest(0).dish->id, guest(0).portions()};
  cook(*m_kelpmoor->myShop->ovenList[0], order.first);

  // Some dishes take longer than a guest stays, who comes again for theirs.
  play("away 2800\nframes 20\nwait btnConfirm 20\npress btnConfirm\nframes 20");
  await(0);
  EXPECT_EQ(std::pair(guest(0).dish->id, guest(0).portions()), order);
  play("press balloon02Clicked\nwait btnLeft\npress btnLeft\nframes 5\ntap 751 515\nframes 5");
  guest(0).characterClicked();
  play("frames 5\npress btnConfirm\nframes 100");
  EXPECT_TRUE(guest(0).isServed());
  // The stray stops now and then on its way.
  playWhenPossible("press btnAnimalBalloon");
  play("frames 100");
  ASSERT_EQ(m_kelpmoor->myShop->treasureList.size(), 1U);
  play("tap " + Cook::placeOfPile() + "\nframes 200");

  const Belongings before;
  for (const int counted :
       {ACHIEVEMENT_COOKING, ACHIEVEMENT_TOGO, ACHIEVEMENT_STREET_PET, ACHIEVEMENT_TREASURE})
    EXPECT_EQ(before.done.at(counted), 1) << counted;
  const int waits[] = {takeout().secondsLeft(0), takeout().secondsLeft(1)};
  host->enterBackground();
  host->http().waitForAnswer(std::chrono::minutes(1));

  now = host->clock().now();
  startGame(GetParam());
  play("wait btnGold 20\nframes 20");
  EXPECT_EQ(Belongings(), before);
  for (const int oven : {0, 1}) EXPECT_NEAR(takeout().secondsLeft(oven), waits[oven], 5);
}

INSTANTIATE_TEST_SUITE_P(Languages, VisitorsTest, testing::Values("en", "ko"));

}  // namespace
