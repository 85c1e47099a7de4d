/*
 * Plays a newcomer's game for two hours or for a number of days and prints, as table rows, what
 * became available in each stretch of time. The player acts through can(), and after each of its
 * steps look() asks m_seen for all that is open now; Possibilities remembers what it has named
 * before and hands back just the rest. These names pile up in the fixture's m_new until tell()
 * prints them and empties the list, so each stretch ends with one tell().
 */
#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <map>
#include <set>

#include "Kelpmoor.h"
#include "app/Text.h"
#include "challenge/ChallengeManager.h"
#include "character/cashier/CashierInfo.h"
#include "character/server/ServerInfo.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/CashierDeco.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "engine/input/Input.h"
#include "event/EventInfo2.h"
#include "event/EventManager2.h"
#include "grade/GradeQuestion.h"
#include "mission/MissionInfo.h"
#include "mission/MissionManager.h"
#include "rules/Boat.h"
#include "rules/Clubs.h"
#include "rules/Delivery.h"
#include "rules/Friends.h"
#include "rules/Helper.h"
#include "rules/SeasonalRecipes.h"
#include "rules/Truck.h"
#include "rules/Whales.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "tests/play/Fixture.h"
#include "tests/play/Restaurateur.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialPointer.h"
#include "user/UserManager.h"

namespace {

// Themes above this number are the larger rooms, whose fence and floor accessory are listed by
// their own names.
constexpr int LAST_SMALL_ROOM = 6;

// What a player can see, do or buy now. Who looks again finds out what is new.
class Possibilities {
 public:
  // What wasn't there at any time before.
  std::vector<std::string> look() {
    // Only the list of this call is emptied. m_known stays, so a thing is reported once in the
    // life of the object, even if it goes away and comes back. The three calls below set the order
    // of the names in a row.
    m_new.clear();
    lookIntoTheShop();
    lookIntoTheCookBooks();
    lookAround();
    return m_new;
  }

 private:
  void add(const std::string& what) {
    // The text itself is the key: insert() tells in .second whether it was new. Things that share
    // a text therefore count as one, which is how the many pieces of a theme become a single
    // entry.
    if (m_known.insert(what).second) m_new.push_back(what);
  }

  void lookIntoTheShop() {
    const auto& catalogue = *m_kelpmoor->shopInfoManager;
    const UserInfo& player = *m_kelpmoor->userManager->userInfo;
    // One counter walks through all pairs of group and category: the quotient is the group, the
    // remainder the category.
    for (int kind = 0; kind < DECO_GROUPS * DECO_CATEGORIES; ++kind) {
      for (const auto& entry : catalogue.items(0, {kind / DECO_CATEGORIES, kind % DECO_CATEGORIES})) {
        const ItemValues& values = entry->values;
        // A piece without a price in any of the three currencies isn't for sale, and neither are
        // special and event pieces, so they never count as new.
        const bool isSold =
            !values.special && !values.event && values.gold + values.cash + values.diamond > 0;
        if (!isSold || player.level < values.level || player.socialLevel < values.socialLevel) continue;
        // A room opens as a whole, but for two pieces of the larger ones.
        const bool comesLater =
            values.theme > LAST_SMALL_ROOM && (entry->kind == FENCE || entry->kind == FLOOR_ACC);
        // A piece of theme 3 gives "theme 3", whatever the piece. A fence of theme 7 gives its own
        // name, as does a piece of theme 0, which belongs to no theme.
        add(values.theme && !comesLater ? app::fill("theme {}", values.theme) : values.name2);
      }
    }
    for (const ExpandInfo& size : catalogue.expansions(0))
      if (size.level <= player.level) add(app::fill("room for {}x{}", size.h, size.v));
  }

  void lookIntoTheCookBooks() {
    const auto& books = *m_kelpmoor->userManager->cookBookInfoManager;
    const UserInfo& player = *m_kelpmoor->userManager->userInfo;
    for (int chef = 0; chef < RECIPE_LINES; ++chef)
      for (const auto& recipe : books.getCookBookInfo(chef, 0)->recipes)
        if (recipe->isOpen()) {
          add(recipe->name2);
          // The count is part of the text, so a recipe that rises from grade 2 to 3 is new again:
          // "3 side dishes with" it follows "2 side dishes with" it. Grade 1 adds nothing beyond
          // the name.
          if (recipe->grade > 1) add(app::fill("{} side dishes with {}", recipe->grade, recipe->name2));
        }
    // The place of the player's month in SEASONAL_MONTHS is the number of the set, and added to
    // FIRST_SEASONAL_CATEGORY it gives the category of its recipes.
    const int set =
        static_cast<int>(std::ranges::find(rules::SEASONAL_MONTHS, player.month) - rules::SEASONAL_MONTHS);
    for (int place = 0; place < rules::RECIPES_OF_SET; ++place)
      if (player.level >= rules::levelFor({set, place}))
        add("this month's " + books.getFoodInfo(FIRST_SEASONAL_CATEGORY + set, place, 0)->name2);
  }

  void lookAround() {
    const UserInfo& player = *m_kelpmoor->userManager->userInfo;
    const double now = m_kelpmoor->userManager->getServerTimeSecs();
    // A training opens clothes, too.
    const auto addClothes = [this](const char* whose, const CharacterInfo& who) {
      // Level n opens the clothes of level n + 1: somebody at upgrade level 2 adds those of levels
      // 2 and 3, at level 0 none. The text names the trade and not the person, so a second chef of
      // the same level brings nothing new.
      for (int level = 1; level <= who.getUpgradeLevel(); ++level)
        add(app::fill("clothes for {} of level {}", whose, level + 1));
    };
    for (const auto& oven : ownFloor()->ovenList) addClothes("chefs", *oven->chef);
    for (const auto& waiter : ownFloor()->serverList) addClothes("waiters", *waiter);
    for (const auto& till : ownFloor()->cashierList) addClothes("cashiers", *till->cashier);
    for (const auto& mission : m_kelpmoor->missionManager->getOpenMissions())
      add("mission \"" + mission->title2 + "\"");
    for (const auto& event : m_kelpmoor->eventManager2->events())
      if (event->isRunning(now)) add("event \"" + event->title2 + ": " + event->subtitle2 + "\"");
    const int grade = m_kelpmoor->shopInfoManager->getGrade();
    // The conditions are worked out anew in each call, from the grade, the level or the social
    // level. A new feature needs just a row here.
    const struct {
      const char* what;
      bool isOpen;
    } features[] = {
        {"food truck", hasGrade(rules::TIER_FOR_TRUCK)},
        {"delivery bike", hasGrade(rules::TIER_FOR_BIKE)},
        {"baby whale", hasGrade(rules::TIER_FOR_BABY_WHALE)},
        {"drone", hasGrade(rules::TIER_FOR_DRONE)},
        {"clubs", player.level >= rules::CLUB_FROM_LEVEL},
        {"likes", player.socialLevel >= rules::LIKES_FROM_SOCIAL_LEVEL},
        {"a helper", player.socialLevel >= rules::HELPER_FROM_SOCIAL_LEVEL},
    };
    for (const auto& feature : features)
      if (feature.isOpen) add(feature.what);
    // Only the present grade is named, so one that is passed between two looks doesn't show.
    add("grade " + m_kelpmoor->shopInfoManager->getGradeInfo(grade)->name2);
  }

  std::set<std::string> m_known;
  std::vector<std::string> m_new;
};

// A newcomer who keeps playing, for whoever changes prices and levels. Prints what was new, as tables; all
// thirty days take two minutes:
//
//   DAYS=30 build/release/play_tests --gtest_filter='NewThings*'
class NewThingsTest : public PlayTest {
 protected:
  // In seconds, like the clock of the host.
  static constexpr double MINUTE = 60, DAY = 86'400;

  NewThingsTest() {
    serverFolder = SOURCE_DIR + "/server";
    restartServer({});
  }
  void SetUp() override {
    // Both tests need the variable to be set. The second one hands it to atoi(), which must not
    // get a null pointer, so skipping here also protects that call.
    if (!std::getenv("DAYS")) GTEST_SKIP() << "these are tables to read";
  }

  // Tells the player whether a script went through. A refused step is an ordinary answer here and
  // doesn't fail the test, but the game has to be running again before the next one: it is opened
  // first if it has ended, and waited for below if the refusal left it without a shop.
  bool can(const std::string& script) {
    if (host->hasEnded()) open();
    const auto failure = tryToPlay(script);
    // A refusal starts the game again.
    if (m_kelpmoor->m_bExit || !m_kelpmoor->myShop) tryToPlay("wait btnMain 30\nframes 10");
    return !failure;
  }
  void open() {
    startGame();
    play("wait btnMain 30\nframes 10");
  }

  // The limit of 400 taps ends the loop if the tutorial gets stuck.
  void learn() {
    for (int taps = 0; taps < 400 && !m_kelpmoor->tutorialManager->isTutorialCompleted(); ++taps)
      followHand();
  }
  // A row of the table.
  void tell(const std::string& when) {
    std::cout << "| " << when << " | " << m_kelpmoor->userManager->userInfo->level << " | ";
    for (std::size_t i = 0; i < m_new.size(); ++i) std::cout << (i ? ", " : "") << m_new[i];
    std::cout << " |" << std::endl;
    // The next row starts from nothing, so whoever wants to count the things has to do it before
    // this.
    m_new.clear();
  }
  // Adds to the fixture's own list, because the one in m_seen starts afresh with each look while a
  // row covers many of them.
  void look() {
    for (std::string& what : m_seen.look()) m_new.push_back(std::move(what));
  }
  // Goes on in steps until the clock has moved by `seconds`, which relies on goOn() to move it.
  // Zero or less plays nothing.
  void playFor(double seconds, double untilNextVisit) {
    const double end = host->clock().now() + seconds;
    while (host->clock().now() < end) {
      // The player is told how long it will be until they can act again: with 200 seconds left
      // that is 60, with 45 left it is the time until the next visit, say 300. It is never less
      // than 60.
      m_player.goOn(static_cast<int>(std::max(end - host->clock().now() < 60 ? untilNextVisit : 60.0, 60.0)));
      look();
    }
  }

  Restaurateur m_player{[this](const std::string& script) { return can(script); }};
  Possibilities m_seen;
  std::vector<std::string> m_new;
};

TEST_F(NewThingsTest, ComeInEachTenMinutesOfTheFirstTwoHours) {
  startGame();
  playFile("new_player.play");
  const double start = host->clock().now();
  learn();
  constexpr int parts = 12;
  int empty = 0;
  for (int part = 1; part <= parts; ++part) {
    if (part % 3 == 0) m_player.takeGradeTest();
    // The end is reckoned from the start and not from the last part, so overruns don't add up:
    // part 2 ends 1200 seconds after the start. The tutorial counts as part of the first ten
    // minutes.
    playFor(start + part * 10 * MINUTE - host->clock().now(), 300);
    // Counted before tell() empties the list. Up to 4 of the 12 parts may bring nothing.
    empty += m_new.empty();
    tell(app::fill("{} to {}", part * 10 - 10, part * 10));
  }
  // How fast this player gets on depends on what guests they have.
  EXPECT_LE(empty, parts / 3);
}

TEST_F(NewThingsTest, ComeOnEachOfTheFirstThirtyDays) {
  startGame();
  playFile("new_player.play");
  const double start = host->clock().now();
  learn();
  const int days = std::atoi(std::getenv("DAYS"));
  // Seconds from the beginning of a day to its three visits. The fourth value is the first visit
  // of the next day and serves only for the gap after the third: 24 - 10 = 14 hours.
  constexpr double VISITS[] = {0, 5 * 3600, 10 * 3600, 24 * 3600};
  for (int day = 1; day <= days; ++day) {
    for (int visit = 0; visit < 3; ++visit) {
      // The very first visit goes on in the game in which the tutorial was played. For the others
      // the time is set between leaving and opening: the second visit of day 2 is at start + 86400
      // + 18000.
      if (day > 1 || visit > 0) {
        leave();
        now = start + (day - 1) * DAY + VISITS[visit];
        open();
      }
      // The last visit of a day begins with half a minute of play, then the grade test, then seven
      // minutes more. The first stretch passes 60 as its gap, since the player stays.
      if (visit == 2) {
        playFor(0.5 * MINUTE, 60);
        m_player.takeGradeTest();
      }
      playFor((visit == 2 ? 7 : 10) * MINUTE, VISITS[visit + 1] - VISITS[visit]);
    }
    EXPECT_FALSE(m_new.empty()) << day;
    tell(app::fill("{}", day));
  }
}

}  // namespace
