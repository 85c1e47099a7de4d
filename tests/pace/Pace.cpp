/*
 * Lets a Restaurateur play through simulated hours or months and prints tables of what became
 * available, so that a change of prices or levels shows in numbers. Possibilities remembers what
 * it has seen and hands out just what is new. Pace holds the player, the earnings and the count of
 * refusals; Months adds the daily visits and a closing comparison with the aims. playFor()
 * alternates rounds of play with look(), which gathers news and balances, and tell() prints a row
 * and empties the news. In Months, note() therefore has to run before tell().
 */
#include <algorithm>
#include <array>
#include <cstdlib>
#include <iostream>
#include <map>
#include <set>

#include "Kelpmoor.h"
#include "achievement/AchievementInfo.h"
#include "achievement/AchievementManager.h"
#include "app/Text.h"
#include "bikeOrder/BikeOrder.h"
#include "boatOrder/BoatOrder.h"
#include "carOrder/CarOrder.h"
#include "challenge/ChallengeManager.h"
#include "character/cashier/CashierInfo.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/CashierDeco.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "drone/Drone.h"
#include "engine/input/Input.h"
#include "event/EventInfo2.h"
#include "event/EventManager2.h"
#include "foodBank/FoodBank.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "foodTruck/TruckFoodInfo.h"
#include "franchiseShop/FranchiseShop.h"
#include "grade/GradeQuestion.h"
#include "mission/MissionInfo.h"
#include "mission/MissionManager.h"
#include "rules/Boat.h"
#include "rules/Clubs.h"
#include "rules/Delivery.h"
#include "rules/FoodBank.h"
#include "rules/Friends.h"
#include "rules/Helper.h"
#include "rules/Levels.h"
#include "rules/SeasonalRecipes.h"
#include "rules/Skins.h"
#include "rules/Truck.h"
#include "rules/Whales.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "social/SocialCookBookInfoManager.h"
#include "social/SocialFoodInfo.h"
#include "tests/pace/Restaurateur.h"
#include "tests/play/Fixture.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialPointer.h"
#include "user/UserManager.h"

namespace {

// Bounds the baker index for the cookbooks upstairs, as RECIPE_LINES does for the chefs below.
constexpr int BAKERS = 6;

// What a player can see, do or buy now. Who looks again finds out what is new.
class Possibilities {
 public:
  // What wasn't there at any time before.
  std::vector<std::string> look() {
    m_new.clear();
    // Copied before the search starts. The first piece of a new theme reports the theme, and
    // further pieces found in the same look repeat that name, which add() drops. A piece of it
    // that opens in a later look finds the theme in this copy and is reported by its own name.
    m_roomsBefore = m_known;
    for (const int floor : {0, 1}) {
      if (!ownFloor(floor)) continue;
      lookIntoTheShop(floor);
      lookIntoTheCookBooks(floor);
      lookAtStaff(floor);
    }
    lookAround();
    return m_new;
  }

 private:
  void add(const std::string& what) {
    // The text itself is the identity: the same words count once, even if both floors yield them.
    // Whatever shall be news again, such as a higher level, needs a different text.
    if (m_known.insert(what).second) m_new.push_back(what);
  }

  void lookIntoTheShop(int floor) {
    const auto& catalogue = *m_kelpmoor->shopInfoManager;
    const char* where = floor == 1 ? " upstairs" : "";
    const int manager = managerLevel(floor);
    // One loop over groups and categories: with kind = 2 * DECO_CATEGORIES + 1, the division gives
    // group 2 and the remainder category 1.
    for (int kind = 0; kind < DECO_GROUPS * DECO_CATEGORIES; ++kind) {
      for (const auto& entry : catalogue.items(floor, {kind / DECO_CATEGORIES, kind % DECO_CATEGORIES})) {
        const ItemValues& values = entry->values;
        // What has no price in gold, cash or diamonds can't be bought, so it isn't counted as a
        // possibility, and neither are special and event pieces.
        const bool isSold =
            !values.special && !values.event && values.gold + values.cash + values.diamond > 0;
        if (!isSold || player().level < values.level || player().socialLevel < values.socialLevel ||
            manager < values.mgrLevel)
          continue;
        // A room opens as a whole, but for some pieces of the larger ones.
        if (!m_pieces.insert(values.name2).second) continue;
        // Theme 0 means that a piece belongs to none, so it goes by its own name. Pieces get here
        // once each, and just after passing the level checks, so a piece that is still locked
        // remains to be found later.
        const std::string room = app::fill("theme {}", values.theme);
        add(values.theme && !m_roomsBefore.contains(room) ? room : values.name2);
      }
    }
    for (const ExpandInfo& size : catalogue.expansions(floor))
      if (size.level <= player().level && size.mgrLevel <= manager)
        add(app::fill("room for {}x{}{}", size.h, size.v, where));
  }

  void lookIntoTheCookBooks(int floor) {
    const auto& books = *m_kelpmoor->userManager->cookBookInfoManager;
    for (int chef = 0; chef < (floor == 1 ? BAKERS : RECIPE_LINES); ++chef)
      for (const auto& recipe : books.getCookBookInfo(chef, floor)->recipes)
        if (recipe->isOpen()) {
          add(recipe->name2);
          // A recipe that rises from grade 2 to 3 yields a new text and so counts as new.
          // Months::note() knows these by the words "side dishes" and doesn't take them for
          // lasting news, so the wording must stay the same in both places.
          if (recipe->grade > 1) add(app::fill("{} side dishes with {}", recipe->grade, recipe->name2));
        }
    // The recipes that follow don't depend on the upper floor, so they are looked at once, with
    // floor 0.
    if (floor == 1) return;
    const auto addOpen = [this](const auto& recipes) {
      for (const auto& recipe : recipes)
        if (recipe->isOpen()) add(recipe->name2);
    };
    if (ownFloor()->thing<FoodTruck>()->upgradeLevel > 0)
      addOpen(m_kelpmoor->userManager->truckCookBookInfoManager->foods);
    addOpen(m_kelpmoor->userManager->socialCookBookInfoManager->foods);
    // The position of the current month in SEASONAL_MONTHS. It serves twice, for the level that a
    // recipe needs and for its category: the third month in the list gives set 2 and category
    // FIRST_SEASONAL_CATEGORY + 2.
    const int set =
        static_cast<int>(std::ranges::find(rules::SEASONAL_MONTHS, player().month) - rules::SEASONAL_MONTHS);
    for (int place = 0; place < rules::RECIPES_OF_SET; ++place)
      if (player().level >= rules::levelFor({set, place}))
        add("this month's " + books.getFoodInfo(FIRST_SEASONAL_CATEGORY + set, place, 0)->name2);
  }

  // A training opens clothes, too.
  void lookAtStaff(int floor) {
    const Shop& shop = *ownFloor(floor);
    const auto addClothes = [&](const char* whose, const CharacterInfo& who) {
      // Somebody of level 3 opens the clothes of levels 2, 3 and 4; at level 0 there are none.
      // Colleagues of equal level yield equal texts, which add() merges.
      for (int level = 1; level <= who.getUpgradeLevel(); ++level)
        add(app::fill("clothes for {} of level {}", whose, level + 1));
    };
    for (const auto& oven : shop.ovenList) addClothes(floor == 1 ? "bakers" : "chefs", *oven->chef);
    for (const auto& waiter : shop.serverList) addClothes("waiters", *waiter);
    for (const auto& till : shop.cashierList) addClothes("cashiers", *till->cashier);
    if (shop.manager) addClothes("managers", *shop.manager);
  }
  // Without a manager this is 0, so pieces and expansions that ask for a manager's level stay
  // closed.
  static int managerLevel(int floor) {
    const Shop* shop = ownFloor(floor);
    return shop->manager ? shop->manager->upgradeLevel : 0;
  }

  void lookAround() {
    const double now = m_kelpmoor->userManager->getServerTimeSecs();
    for (const auto& mission : m_kelpmoor->missionManager->getOpenMissions())
      add("mission \"" + mission->title2 + "\"");
    for (const auto& event : m_kelpmoor->eventManager2->events())
      if (event->isRunning(now)) add("event \"" + event->title2 + ": " + event->subtitle2 + "\"");
    // Each level looks different and does more.
    const auto addLevel = [this](const char* what, const Upgradable* thing) {
      // Level 0 counts as not there yet. As the level is part of the text, each upgrade is news.
      if (thing && thing->upgradeLevel > 0) add(app::fill("{} of level {}", what, thing->upgradeLevel));
    };
    addLevel("truck", ownFloor()->thing<FoodTruck>());
    addLevel("bike", ownFloor()->thing<BikeOrder>());
    addLevel("boat", ownFloor()->thing<BoatOrder>());
    addLevel("drone", ownFloor()->thing<Drone>());
    addLevel("clubhouse", ownFloor()->thing<FranchiseShop>());
    addLevel("food bank", ownFloor()->thing<FoodBank>());
    addLevel("car", ownFloor()->thing<CarOrder>());
    const auto& storage = ownFloor()->foodStorage;
    // Stops before STORAGE_SKIN_OF_SKILL, so that skin isn't reported here. Names are one ahead of
    // the index: skin 1 is "look 2".
    for (int skin = 1; skin < rules::STORAGE_SKIN_OF_SKILL; ++skin)
      if (storage && rules::opensStorageSkin(skin, storage->upgradeLevel, 0))
        add(app::fill("look {} for the food storage", skin + 1));
    const int grade = m_kelpmoor->shopInfoManager->getGrade();
    // Asked afresh at each look, since grades and levels rise meanwhile; add() sees to it that a
    // feature is reported just the first time it is open.
    const struct {
      const char* what;
      bool isOpen;
    } features[] = {
        {"food truck", hasGrade(rules::TIER_FOR_TRUCK)},
        {"delivery bike", hasGrade(rules::TIER_FOR_BIKE)},
        {"baby whale", hasGrade(rules::TIER_FOR_BABY_WHALE)},
        {"drone", hasGrade(rules::TIER_FOR_DRONE)},
        {"clubs", player().level >= rules::CLUB_FROM_LEVEL},
        {"the food bank", player().level >= rules::LEVEL_FOR_FOOD_BANK},
        {"the stair", player().level >= 100},
        {"the cafe", ownFloor(1) != nullptr},
    };
    for (const auto& feature : features)
      if (feature.isOpen) add(feature.what);
    add("grade " + m_kelpmoor->shopInfoManager->getGradeInfo(grade)->name2);
  }

  std::set<std::string> m_known, m_roomsBefore;
  std::set<std::string> m_pieces;  // of decoration
  std::vector<std::string> m_new;
};

// Reads a number from the environment. An unset name gives the default, while text that isn't a
// number gives 0, as atoi does.
int setting(const char* name, int otherwise) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

// A newcomer who keeps playing, for whoever changes prices and levels: prints what was new, as tables.
//
//   tools/pace 120
//
// plays as many days with each of six fates, and tells how that compares with what is aimed at.
class Pace : public PlayTest {
 protected:
  static constexpr double MINUTE = 60, DAY = 86'400;

  Pace() {
    serverFolder = SOURCE_DIR + "/server";
    restartServer({});
  }

  // Plays a script and tells whether it went through. A game that has ended is opened first. If
  // the script leaves the game without a restaurant, the main screen is awaited here, so that the
  // next script can start from there; the result still speaks of the script that was asked for.
  // Such a loss counts as a refusal unless the game was told to exit.
  bool can(const std::string& script) {
    if (host->hasEnded()) open();
    const auto failure = tryToPlay(script);
    // A refusal starts the game again.
    if (m_kelpmoor->m_bExit || !m_kelpmoor->myShop) {
      if (!m_kelpmoor->m_bExit) ++m_restarts;
      tryToPlay("wait btnMain 30\nframes 10");
    }
    return !failure;
  }
  void begin() {
    startGame();
    // The same FATE gives the same seeds again, and each start within a run gets its own: FATE 2
    // leads to 2, 102, 202 and so on. Fates below 100 therefore share no seed.
    host->random().seed(static_cast<unsigned>(setting("FATE", 1) + 100 * m_starts++));
  }
  void open() {
    begin();
    play("wait btnMain 30\nframes 10");
  }

  void learn() {
    // The limit keeps a tutorial that doesn't advance from holding up the run forever.
    for (int taps = 0; taps < 400 && !m_kelpmoor->tutorialManager->isTutorialCompleted(); ++taps)
      followHand();
  }
  // The columns have to match the order in which tell() prints its values. The leading line break
  // sets the table apart from what was printed before.
  static void beginTable(const char* when) {
    std::cout << app::fill(
        "\n| {} | level | best score | gold | Viroru | diamonds | new |\n|---|---|---|---|---|---|---|\n",
        when);
  }
  void tell(const std::string& when) {
    std::cout << app::fill("| {} | {} | {} | {} | {} | {} | ", when, player().level, player().bestScore,
                           static_cast<std::int64_t>(player().gold), player().cash, player().diamond);
    for (std::size_t i = 0; i < m_new.size(); ++i) std::cout << (i ? ", " : "") << m_new[i];
    // endl flushes, so each row of a long run can be read as soon as it is there.
    std::cout << " |" << std::endl;
    m_new.clear();
  }
  void look() {
    if (!ownRestaurant()) return;
    for (std::string& what : m_seen.look()) m_new.push_back(std::move(what));
    m_gold.add(player().gold);
    m_viroru.add(player().cash);
    // Experience is summed from level 1 on, so that a new level doesn't look like a loss: at level
    // 3 with 40 points, this is what levels 1 and 2 took, plus 40.
    m_exp.add(expUntil(player().level) + player().exp);
  }
  static double expUntil(int level) {
    double sum = 0;
    for (int passed = 1; passed < level; ++passed) sum += static_cast<double>(rules::expToNextLevel(passed));
    return sum;
  }
  // Plays rounds until the time is up, and may run over, as the clock is read just between them.
  // Dishes of up to a minute are cooked while at least a minute is left; after that, dishes may
  // take until the next visit. With playFor(600, 300), a round that starts 100 seconds before the
  // end asks for 60, and one that starts 50 seconds before it asks for 300.
  void playFor(double seconds, double untilNextVisit) {
    const double end = host->clock().now() + seconds;
    while (host->clock().now() < end) {
      m_player.goOn(static_cast<int>(std::max(end - host->clock().now() < 60 ? untilNextVisit : 60.0, 60.0)));
      look();
    }
  }

  // What comes in, whatever is spent meanwhile.
  class Earned {
   public:
    void add(double balance) {
      // Just rises count. Balances of 100, 150, 120 and 200 add 100, 50, 0 and 80, which makes
      // 230. What is earned and spent between two looks cancels out, so add() has to be called
      // often.
      m_sum += std::max(balance - m_last, 0.0);
      m_last = balance;
    }
    std::int64_t sum() const { return static_cast<std::int64_t>(m_sum); }

   private:
    double m_last = 0, m_sum = 0;
  };

  // Every script of the player goes through Pace::can(), which brings the game back after a
  // refusal and counts it.
  Restaurateur m_player{[this](const std::string& script) { return can(script); }};
  Possibilities m_seen;
  std::vector<std::string> m_new;
  Earned m_gold, m_viroru, m_exp;
  int m_starts = 0;
  int m_restarts = 0;
};

TEST_F(Pace, TheFirstTwoHours) {
  begin();
  playFile("new_player.play");
  const double start = host->clock().now();
  learn();
  beginTable("minutes");
  for (int part = 1; part <= 12; ++part) {
    if (part % 3 == 0) m_player.takeGradeTest();
    // Measured from the common start, so that the time taken by the tutorial, a grade test or a
    // long round is taken off the next part instead of shifting all that follow.
    playFor(start + part * 10 * MINUTE - host->clock().now(), 300);
    tell(app::fill("{} to {}", part * 10 - 10, part * 10));
  }
}

class Months : public Pace {
 protected:
  // Three visits of nine minutes each, with a look upstairs once there is a cafe.
  void playDay(int day) {
    // Seconds since the day began. The last entry is the first visit of the next day, so that the
    // pauses come out as 5, 5 and 14 hours.
    constexpr double VISITS[] = {0, 5 * 3600, 10 * 3600, 24 * 3600};
    for (int visit = 0; visit < 3; ++visit) {
      // The very first visit simply goes on from the tutorial, with the game already open.
      if (day > 1 || visit > 0) {
        leave();
        // Set from the start of the run, not from the last visit, so that overlong visits don't
        // shift later days. The second visit of day 3 is at m_start + 2 * DAY + 5 hours.
        now = m_start + (day - 1) * DAY + VISITS[visit];
        open();
      }
      const double untilNext = VISITS[visit + 1] - VISITS[visit];
      const bool hasCafe = ownFloor(1) != nullptr;
      double minutes = visit == 2 ? 7 : 10;
      if (visit == 0) m_player.beginDay();
      // The comparison picks the entry: day 10 still goes to m_sales[0], day 20 to m_sales[1].
      if (visit == 1 && (day <= FIRST_DAYS || day % 10 == 0)) watch(m_sales[day > FIRST_DAYS]);
      if (visit == 2) {
        // With a cafe, the grade test is taken upstairs on odd days and downstairs on even ones.
        m_player.goTo(hasCafe && day % 2 ? 1 : 0);
        playFor(0.5 * MINUTE, 60);
        m_player.takeGradeTest();
      }
      // The time is shared: of ten minutes, five are spent upstairs and five below. Both halves
      // get the long pause as cooking time, so that both floors are left with dishes that last.
      if (hasCafe) {
        m_player.goTo(1);
        playFor(minutes / 2 * MINUTE, untilNext);
        minutes /= 2;
        m_player.goTo(0);
      }
      playFor(minutes * MINUTE, untilNext);
    }
  }

  // Portions.
  struct Sales {
    int open = 0, closed = 0;
    int percent() const { return 100 * open / std::max(closed, 1); }
  };
  // Ten minutes in which guests and waiters are left to themselves, or as long as the food lasts.
  void watch(Sales& sales) {
    const Shop& floor = *ownFloor();
    // Counts what stands on the tables, not what is in the food storage.
    const auto stock = [&floor] {
      int portions = 0;
      for (const auto& table : floor.foodTableList) portions += table->food ? table->food->quantity : 0;
      return portions;
    };
    m_player.goOn(60);
    // Ends while there are still more than two portions per guest, because bare tables would lower
    // the sales for a reason that has nothing to do with the guests' pace.
    for (int minute = 0; minute < 10 && ownRestaurant() && stock() > 2 * floor.getGuestCnt(); ++minute) {
      const int before = stock();
      // Just lets time pass, without serving or cooking. If the game was started again, floor
      // refers to a shop that is gone, so the minute is dropped.
      if (!can("frames 1200") || !ownRestaurant()) return;
      sales.open += before - stock();
      // Half a portion per guest and minute, the rate that Restaurateur::cook() reckons with too,
      // but no more than there are usable chairs: 30 guests on 20 chairs make 15, 50 guests make
      // 20.
      sales.closed += std::min(floor.getGuestCnt() / 2, floor.getValidChairCnt());
    }
  }

  void note(int day) {
    const auto isLasting = [](const std::string& what) {
      return !what.starts_with("event ") && what.find("side dishes") == what.npos;
    };
    int& longest = day <= FIRST_MONTHS ? m_longestAtFirst : m_longestLater;
    // A day that brings just events or side dishes counts as one without news. The row of such
    // days runs on across the boundary: from day 58 to 63 it enters 3 as the longest at first and
    // 6 as the longest later.
    m_daysWithoutNews = std::ranges::any_of(m_new, isLasting) ? 0 : m_daysWithoutNews + 1;
    longest = std::max(longest, m_daysWithoutNews);
    if (m_level100 == 0 && player().level >= 100) m_level100 = day;
    if (m_cafe == 0 && ownFloor(1)) m_cafe = day;
    if (day == FIRST_DAYS)
      m_firstDays = app::fill("{} gold, {} Viroru, {} experience", m_gold.sum(), m_viroru.sum(), m_exp.sum());
  }
  void compare() const {
    const int boats = m_kelpmoor->achievementManager->getAchievementInfo(ACHIEVEMENT_BOAT)->cnt;
    std::cout << app::fill(
        "\n| | aim | seen |\n|---|---|---|\n"
        "| level 100 on day | 38 to 52 | {} |\n"
        "| the cafe, days after that | at most 14 | {} |\n"
        "| days in a row without news, up to day {} | at most 1 | {} |\n"
        "| and later | at most 2 | {} |\n"
        "| boats filled | one every few days | {} |\n"
        "| left to itself, an open restaurant sells, days 1 to {} | as much as a closed one | {} % |\n"
        "| and later | likewise | {} % |\n"
        "| refusals | none | {} |\n"
        "| earned up to day {} | as before | {} |\n",
        m_level100, m_cafe - m_level100, FIRST_MONTHS, m_longestAtFirst, m_longestLater, boats, FIRST_DAYS,
        m_sales[0].percent(), m_sales[1].percent(), m_restarts, FIRST_DAYS, m_firstDays);
  }

  double m_start = 0;

 private:
  static constexpr int FIRST_MONTHS = 60, FIRST_DAYS = 10;

  int m_daysWithoutNews = 0, m_longestAtFirst = 0, m_longestLater = 0;
  int m_level100 = 0, m_cafe = 0;  // the day that brought them
  std::array<Sales, 2> m_sales;    // in the first days, and later
  std::string m_firstDays;
};

TEST_F(Months, Pass) {
  begin();
  playFile("new_player.play");
  // Taken before the tutorial, so its time belongs to day 1.
  m_start = host->clock().now();
  learn();
  const int days = setting("DAYS", 120);
  beginTable("day");
  for (int day = 1; day <= days; ++day) {
    playDay(day);
    note(day);
    tell(app::fill("{}", day));
  }
  compare();
}

}  // namespace
