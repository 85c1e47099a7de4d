/*
 * Asks a running server which events it tells a player, and checks their order, whom they are for,
 * and how long after its end a reward or a bonus is still accepted. events() lists them, and
 * waitFor() repeats that day by day until one of a kind runs, which leaves the clock on that day.
 * Time passes by moving the fixture's `now`, which the server reads as its own clock.
 * expForServing() writes a finished dish straight into the player's record, serves it with the
 * bonus that the game claims, and reads back the experience.
 */
#include <algorithm>
#include <pugixml.hpp>

#include "Classes/cipher/Base64.h"
#include "Classes/rules/Events.h"
#include "Fixture.h"
#include "server/Refusal.h"

namespace {

constexpr int HOUR = 3600;
constexpr int DAY = 24 * HOUR;

class EventTest : public ServerTest {
 protected:
  EventTest() {
    now = 1'800'000'000;  // a Friday, the second Saturday of that month begins the next day
  }

  // Times are seconds of the server's clock. `end` is the last second that still belongs to the
  // event, so one of two days has end + 1 - start == 172800. An attribute that the answer lacks is
  // read as 0.
  struct Event {
    int id = 0, kind = 0, percent = 0;
    double start = 0, end = 0;
    int level = 0, upgrade = rules::FOR_EVERYBODY;  // that it is for
  };
  // As the player is told them, those that run first. The game shows some later.
  std::vector<Event> events(Client& client, const char* lastSeen = "0") {
    const Client::Answer answer = client.plain(1024, {{"userId", std::to_string(client.user())},
                                                      {"sessionId", client.session()},
                                                      {"lastEventId", lastSeen}});
    pugi::xml_document document;
    document.load_string(answer.body.at("eventList").c_str());
    std::vector<Event> listed;
    for (const pugi::xml_node event : document.first_child()) {
      const auto number = [&event](const char* name) { return event.attribute(name).as_int(); };
      listed.push_back({number("eventId"), number("eventType"), number("discountRatio"),
                        event.attribute("startTime").as_double(), event.attribute("endTime").as_double(),
                        number("level"), number("upgrade")});
    }
    return listed;
  }
  // Moves the clock to the first day of one.
  Event waitFor(Client& client, int kind) {
    // The list also has events that are still to come, hence the look at `start`. If none is
    // found, the clock has moved on by 60 days.
    for (int day = 0; day < 60; ++day, now = now + DAY) {
      for (const Event& event : events(client))
        if (event.kind == kind && event.start <= now) return event;
    }
    throw std::runtime_error("it doesn't come");
  }
  int newEvents(Client& client) {
    const auto answer = client.plain(3023, {{"userId", std::to_string(client.user())}, {"lastEventId", "0"}});
    return std::stoi(answer.body.at("event2Cnt"));
  }
  // The first chef has sixty portions ready, which bring six experience.
  std::string expForServing(Client& client, Client::Values told) {
    // Starts from zero each time, so the calls don't add up, and a "0" afterwards means that the
    // serving was refused. The end time of 1 is long past: the dish is ready.
    change(client, {{"exp", "0"},
                    {"foodInfo", cipher::base64_encode("<fi/>")},
                    {"cookingInfo", cipher::base64_encode(
                                        "<cookingInfo><cooking><chefId>0</chefId><slotId>0</slotId>"
                                        "<foodCategory>0</foodCategory><foodId>0</foodId><qty>60</qty>"
                                        "<status>0</status><endTime>1</endTime></cooking></cookingInfo>")}});
    told.insert(told.end(), {{"chefId", "0"},
                             {"slotId", "0"},
                             {"foodInfo", cipher::base64_encode("<fi><o c='0' i='0' q='60' f='1'/></fi>")}});
    client.counted(6016, told);
    return record(client)["exp"];
  }
};

TEST_F(EventTest, AreNewUntilTheyAreListed) {
  Client client = player();
  // Asking with -1 must leave them new, unlike the call with 0 below. Otherwise the count that
  // follows would be zero already.
  const std::vector<Event> told = events(client, "-1");
  const auto isShown = [](const Event& event) {
    return event.level <= 1 && event.upgrade == rules::FOR_EVERYBODY;
  };
  EXPECT_EQ(newEvents(client), std::ranges::count_if(told, isShown)) << "the event shop doesn't show them";
  events(client);
  EXPECT_EQ(newEvents(client), 0);
  change(client, {{"level", "230"}});
  EXPECT_EQ(newEvents(client), 2) << "the themes of this week and the next, which others have seen for days";
  events(client);
  EXPECT_EQ(newEvents(client), 0);
  // A bonus lasts two days, so within three there must be one that this player hasn't been told.
  now = now + 3 * DAY;
  EXPECT_GT(newEvents(client), 0);
}

TEST_F(EventTest, AlwaysHaveABonusForEverybodyAndTellTheNextOne) {
  Client client = player();
  for (int day = 0; day < 30; ++day, now = now + DAY) {
    SCOPED_TRACE(day);
    std::vector<Event> bonuses = events(client);
    // Two have to be left: the one that runs and the one that follows it without a gap.
    std::erase_if(bonuses,
                  [](const Event& event) { return event.kind < 5 || event.upgrade != rules::FOR_EVERYBODY; });
    ASSERT_EQ(bonuses.size(), 2U);
    EXPECT_LE(bonuses[0].start, now);
    EXPECT_EQ(bonuses[0].end + 1, bonuses[1].start);
    EXPECT_EQ(bonuses[0].end + 1 - bonuses[0].start, 2 * DAY);
    EXPECT_NE(bonuses[0].kind, bonuses[1].kind);
  }
}

TEST_F(EventTest, TheThemeOfTheWeekIsForThoseWhoCanBuyFromIt) {
  Client client = player();
  // The clock isn't set back between the levels, so each has 16 weeks of its own. The player's
  // level stays as it is; the list names the level of each event, and it is compared here.
  for (const auto& [level, themes] : {std::pair(2, 0), std::pair(23, 8), std::pair(230, 16)}) {
    int told = 0;
    for (int week = 0; week < 16; ++week, now = now + 7 * DAY)
      told += static_cast<int>(std::ranges::count_if(events(client), [&](const Event& event) {
        return event.kind == rules::EVENT_DECO_DISCOUNT && event.start <= now && event.level <= level;
      }));
    EXPECT_EQ(told, themes) << level;
  }
}

TEST_F(EventTest, ARewardCanBeClaimedForAnHourMore) {
  // It takes two players. Whoever has claimed it is refused as REPEATED, which would hide that the
  // time is over.
  Client late = player("Mina");
  Client later = player("Juno");
  const Event gift = waitFor(late, 0);
  const auto claim = [&](Client& client) {
    return client.play(1023, {{"eventId", std::to_string(gift.id)}}).result;
  };
  now = gift.end + HOUR - 1;
  EXPECT_EQ(claim(late), 0);
  EXPECT_EQ(claim(late), server::REPEATED);
  now = gift.end + HOUR + 1;
  EXPECT_EQ(claim(later), server::NOT_POSSIBLE);
}

TEST_F(EventTest, ABonusCountsAsLongAsItCanHaveBeenShown) {
  Client client = player();
  const Event bonus = waitFor(client, 16);
  const auto serve = [&](int percent) {
    return expForServing(client, {{"bonusExp", std::to_string(percent)}});
  };
  client.counted(11011, {{"gold", "0"}});
  // Six becomes nine, half as much again. A claim of 1000 percent isn't cut down to the real
  // bonus: the whole serving is refused, and no experience comes.
  EXPECT_EQ(serve(bonus.percent), "9");
  EXPECT_EQ(serve(0), "6") << "this game hasn't heard of it";
  EXPECT_EQ(serve(1000), "0");
  client.login(client.user());  // and never tells what was sold meanwhile
  now = bonus.end + HOUR / 2;
  EXPECT_EQ(serve(bonus.percent), "9") << "it had ended when the dish was there";
  now = bonus.end + 2 * HOUR;
  EXPECT_EQ(serve(bonus.percent), "0");
}

// At a friend's, the own restaurant stands still.
TEST_F(EventTest, NobodyKeepsABonusByBeingOut) {
  Client client = player();
  const Event bonus = waitFor(client, 16);
  client.counted(11011, {{"gold", "0"}});
  // As late as the last refusal in the test above. Naming a friend must not make it pass.
  now = bonus.end + 2 * HOUR;
  EXPECT_EQ(expForServing(client, {{"bonusExp", std::to_string(bonus.percent)}, {"friendId", "1"}}), "0");
}

}  // namespace
