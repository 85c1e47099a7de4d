#include <filesystem>

#include "Kelpmoor.h"
#include "character/guest/GuestInfo.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "engine/system/Http.h"
#include "shop/MyShop.h"
#include "tests/play/Fixture.h"
#include "user/UserManager.h"

namespace {

struct Evening {
  const char* name;
  const char* language;
  std::vector<std::string> faults;
};

void PrintTo(const Evening& evening, std::ostream* out) {
  *out << evening.name;
}

class EveningTest : public PlayTest {
 protected:
  // The script's pictures go with the test's folder.
  EveningTest() { std::filesystem::current_path(folder.path); }
  ~EveningTest() override { std::filesystem::current_path("/"); }

  // The game saves, and nothing happens after that.
  void leave() {
    play("frames 1");
    host->enterBackground();
    host->http().waitForAnswer(std::chrono::seconds(10));
  }

  // What the player would miss first.
  struct Belongings {
    double gold = 0;  // with what guests who have been served are about to pay
    std::string exp;
    int cookings = 0;  // of the first recipe
    std::vector<int> portions;

    friend bool operator==(const Belongings& a, const Belongings& b) = default;
    friend void PrintTo(const Belongings& all, std::ostream* out) {
      *out << all.gold << " gold, " << all.exp << " exp, " << all.cookings << " cooked, dishes:";
      for (int portions : all.portions) *out << " " << portions;
    }
  };
  Belongings belongings() const {
    Belongings all;
    all.gold = std::stod(state("gold"));
    for (const auto& guest : m_kelpmoor->myShop->guestList) all.gold += guest->payment;
    all.exp = state("exp");
    all.cookings = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0)->cookingCnt;
    for (const auto& table : m_kelpmoor->myShop->foodTableList) {
      all.portions.push_back(table->food ? table->food->quantity : 0);
    }
    return all;
  }
};

class EveningsTest : public EveningTest, public testing::WithParamInterface<Evening> {};

TEST_P(EveningsTest, IsAllThereAfterTheProgramWasKilled) {
  restartServer(GetParam().faults);
  startGame(GetParam().language);
  playFile("evening.play");
  leave();
  const Belongings evening = belongings();
  EXPECT_GE(evening.gold, 19'700 + 10 * 20) << "at least ten guests have paid";
  EXPECT_EQ(evening.cookings, 1);

  startGame(GetParam().language);
  play("wait btnGold 20");
  EXPECT_EQ(belongings(), evening);
}

// A player who cooks all evening while one request in ten is refused, and does what the game offers then.
class TroubledEveningTest : public EveningTest {
 protected:
  bool can(const std::string& line) { return !tryToPlay(line); }

  void goOn() {
    if (host->hasEnded()) return startGame();
    if (can("expect ttf") && can("press btnConfirm")) return;  // the game says what is wrong
    if (can("press btnStart") || !can("expect btnGold")) return;
    if (can("press balloon02Clicked")) {
      can("frames 5\npress btnLeft\nframes 5\ntap 760 640");
    } else if (can("press balloon01Clicked")) {
      can("frames 10\npress btnCook\nframes 10\npress btnClose");
    }
  }

  // The player's gold and what their dishes are worth.
  double worth() const {
    double sum = belongings().gold;
    for (const auto& table : m_kelpmoor->myShop->foodTableList) {
      if (table->food) sum += table->food->quantity * table->food->getPrice();
    }
    for (const auto& oven : m_kelpmoor->myShop->ovenList) {
      for (const auto& cooking : oven->cookings) sum += cooking->quantity * RAMEN_PRICE;
    }
    return sum;
  }
  int cookings() const {
    int count = belongings().cookings;
    for (const auto& cooking : m_kelpmoor->myShop->ovenList[0]->cookings) {
      count += cooking->status == CookingInfo::COOKING;
    }
    return count;
  }

  static constexpr int RAMEN_PRICE = 32;
  static constexpr int RAMEN_COST = 300;
  static constexpr int PORTIONS = 30;
};

TEST_F(TroubledEveningTest, NothingIsPaidTwiceAndNothingConfirmedIsLost) {
  startGame();
  playFile("new_player.play");
  play("frames 1");
  const double before = worth();

  restartServer({"refuse any 7103 /10"});
  for (int i = 0; i < 120; ++i) {
    goOn();
    if (!host->hasEnded()) can("frames 100");
  }
  restartServer({});
  startGame();
  play("wait btnGold 20");
  const int cooked = cookings();
  EXPECT_GE(cooked, 3) << "there always was a way on";
  const double expected = before + cooked * (PORTIONS * RAMEN_PRICE - RAMEN_COST);
  EXPECT_GE(worth(), expected);
  EXPECT_LE(worth(), expected * 1.05) << "tips come on top";
}

INSTANTIATE_TEST_SUITE_P(Evenings, EveningsTest,
                         testing::Values(Evening{"English", "en", {}}, Evening{"Korean", "ko", {}},
                                         Evening{"SlowServer", "en", {"late any 2"}}),
                         [](const auto& test) { return std::string(test.param.name); });

}  // namespace
