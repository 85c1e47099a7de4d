/*
 * Keeps the game running over midnights, hours and the start of a season, and checks what comes
 * with them: attendance, quests, badges, events and the calendar, also when the server refuses a
 * request or an answer is lost. A test makes a player with begin or beginAsRegular, moves the
 * clock with stayUntil or stayOverMidnight, and then plays frames in which the game can notice.
 * Whoever starts the game again leaves first and sets `now`, from which the next start takes its
 * time. How often the game asked is read from the server's log.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "app/Sight.h"
#include "character/guest/GuestInfo.h"
#include "dailyQuest/DailyQuestManager.h"
#include "deco/Furnishing.h"
#include "effect/TextInfo.h"
#include "event/EventInfo2.h"
#include "event/EventManager2.h"
#include "network/QtHttpQueue.h"
#include "news/NewsManager.h"
#include "present/Attendance.h"
#include "rules/Restaurant.h"
#include "server/Store.h"
#include "server/requests/Friendship.h"
#include "setting/Setting.h"
#include "shop/MyShop.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "social/FriendRequest.h"
#include "social/FriendShop.h"
#include "social/Ranking.h"
#include "tests/play/Fixture.h"
#include "tests/play/Regular.h"
#include "tests/server/ClubRecord.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

// Somebody leaves the window open.
class DayPlayTest : public PlayTest {
 protected:
  // Riches are written into the player's record between two starts, since the running game has
  // already read it. Without riches the first start is enough.
  void begin(const std::map<std::string, std::string>& riches = {}) {
    startGame();
    playFile("new_player.play");
    play("wait btnGold 20\nframes 20");
    if (riches.empty()) return;
    leave();
    changeRecord(playersFile(), 1, riches);
    now = host->clock().now();
    startGame();
    play("wait btnGold 20\nframes 20");
  }
  // `away` is in seconds and comes on top of the time that becomeRegular returns: 86'400 lets the
  // player come a day later.
  void beginAsRegular(const std::map<std::string, std::string>& riches = {}, double away = 0) {
    begin();
    leave();
    now = becomeRegular(playersFile(), 60) + away;
    changeRecord(playersFile(), 1, riches);
    startGame();
    play("wait btnGold 20\nframes 60");
  }
  // The clock goes on, and nothing else happens: the machine is awake.
  void stayUntil(double time) { host->clock().set(time - player().timeDiff); }
  // Both times are the server's, and stayUntil takes timeDiff off before it sets the host's clock.
  // The frames before midnight let the game settle in the old day, and those after it let the game
  // notice the new one.
  void stayOverMidnight() {
    stayUntil(player().tomorrow - 3);
    play("frames 20");
    stayUntil(player().tomorrow + 1);
    play("frames 20");
  }
  // Counts the log's lines that begin with the opcode. The line break before it and the space
  // after it keep "1075" from being found in "11075" or "10751". A first line of the log has no
  // break before it and isn't counted.
  int requests(const std::string& opcode) const {
    const std::string log = serverLog();
    int count = 0;
    for (std::size_t at = log.find("\n" + opcode + " "); at != log.npos;
         at = log.find("\n" + opcode + " ", at + 1))
      ++count;
    return count;
  }
};

TEST_F(DayPlayTest, EachMidnightBringsWhatAFirstLoginDoes) {
  begin();
  play("pinch 540 428 600 60\nframes 5");
  // The first login was day 1, so the first midnight brings day 2, and the attendance expected
  // below is the loop's number.
  for (int day = 2; day <= 5; ++day) {
    SCOPED_TRACE(day);
    const int quest = m_kelpmoor->dailyQuestManager->getMaxQuestId();
    const int presents = player().newCnt.present;
    UserInfo& user = player();
    // Anything but 0 will do: counters that were 0 already couldn't show that midnight resets
    // them.
    user.likePress = user.videoAdCnt = user.videoAdCookingFinishCnt = user.droneItemBuy[0] = 3;
    // A copy, so that it still tells who was first when the shop's own list changes.
    std::vector<engine::Ref<GuestInfo>> guests = m_kelpmoor->myShop->guestList;
    stayOverMidnight();
    closeCalendar();
    play(
        "frames 20\nexpect-not sprFrame\nexpect-state freeGacha 1\nexpect-state likePress 0\nexpect-state "
        "videoAdCnt 0\nexpect-state videoAdCookingFinishCnt 0\nexpect-state droneItemBuy1 0\nexpect-state "
        "attendance " +
        std::to_string(day));
    EXPECT_GE(player().newCnt.present, presents + 1);
    EXPECT_GT(m_kelpmoor->dailyQuestManager->getMaxQuestId(), quest);
    const double time = m_kelpmoor->userManager->getServerTimeSecs();
    EXPECT_TRUE(std::ranges::any_of(m_kelpmoor->eventManager2->events(),
                                    [time](const auto& event) { return event->isRunning(time); }));
    EXPECT_EQ(m_kelpmoor->myShop->guestList.front(), guests.front()) << "nobody has left";
    // Uses up what is free today. With freeGacha back at 0, the 1 expected after the next midnight
    // must be a new one.
    play(
        "press btnBalloon\nframes 20\npress btnConfirm\nframes 100\npress btnClose\nframes 5\nexpect-state "
        "freeGacha 0");
  }
  EXPECT_EQ(requests("1075"), 1);
}

TEST_F(DayPlayTest, TheNewDaysQuestsAreNewUntilTheyAreSeen) {
  begin();
  play("press btnQuest\nframes 10\npress btnClose\nframes 5\nexpect-not sprQuestNew");
  stayOverMidnight();
  closeCalendar();
  play("frames 20\nexpect sprQuestNew\npress btnQuest\nframes 20");
  // The window of the quests is open during this midnight, and the first request for new ones is
  // refused, so the old ones have to stay until a later request succeeds.
  restartServer({"refuse 1051 7105 x1"});
  stayOverMidnight();
  EXPECT_GT(m_kelpmoor->dailyQuestManager->getQuestCnt(), 0) << "yesterday's, until there are others";
  // The frames leave time for another request. Quests that came while the window was open count as
  // seen when it closes.
  play("frames 300\npress btnClose\nframes 5\nexpect-not sprQuestNew");
}

TEST_F(DayPlayTest, TodaysQuestsAreNewAlsoWhenAnAnswerGotLost) {
  begin();
  leave();
  // Here the answer is lost at a start instead of at midnight, and the mark has to appear all the
  // same once the game has asked again.
  restartServer({"cut 1051 x1"});
  now = host->clock().now();
  startGame();
  play("wait btnGold 20\nframes 300\nexpect sprQuestNew");
}

// A contest's prizes are counted at once, and what others do within the hour.
TEST_F(DayPlayTest, BadgesCountWhatComesDuringTheDay) {
  beginAsRegular();
  constexpr double monday = 1'805'641'200;  // in Korea
  stayUntil(monday - 3);
  play("frames 60");
  // A reference, so later reads see the current badges, while the two numbers below keep the old
  // ones.
  const auto& counts = player().newCnt;
  const int presents = counts.present;
  const int asking = counts.friendRequest;
  stayUntil(monday + 1);
  play("frames 60");
  EXPECT_GT(counts.present, presents);

  const auto time = static_cast<std::int64_t>(monday);
  server::Store(playersFile()).add(server::Deed{.kind = server::ASKED, .from = 9, .to = 1, .at = time});
  // A little more than an hour after the last stop, so that an hourly look at the server is due.
  stayUntil(monday + 3700);
  play("frames 60");
  EXPECT_GT(counts.friendRequest, asking);
}

TEST_F(DayPlayTest, OpenScreensTellWhatOthersDo) {
  beginAsRegular();
  openPopup<FriendRequest>();
  play("frames 20");
  play("expect-not btnAccept");
  const auto time = static_cast<std::int64_t>(host->clock().now());
  // Goes straight into the server's store, so the game can learn of it only by asking.
  server::Store(playersFile()).add(server::Deed{.kind = server::ASKED, .from = 9, .to = 1, .at = time});
  stayUntil(host->clock().now() + 3700);
  play("frames 20\nexpect btnAccept");

  openPopup<Setting>();
  play("frames 10");
  // Set behind the window's back: the text has to follow the value while the window is open.
  player().likeCnt = 777;  // as a new day tells it
  play("frames 2\nexpect \"777 Likes\"");
}

TEST_F(DayPlayTest, WhoeverIsDeclinedGoesFromAListThatHasComeAnew) {
  beginAsRegular();
  const auto ask = [this](std::int64_t from) {
    const auto time = static_cast<std::int64_t>(host->clock().now());
    server::Store(playersFile()).add(server::Deed{.kind = server::ASKED, .from = from, .to = 1, .at = time});
  };
  ask(9);
  auto* requests = openPopup<FriendRequest>();
  play("frames 20\npress btnDecline\nframes 5");
  // Comes between the press on btnDecline and its confirmation, so the list is renewed while the
  // question is still open.
  ask(12);
  stayUntil(host->clock().now() + 3700);
  play("frames 20");
  ASSERT_EQ(requests->cellCount(nullptr), 2);
  play("press btnConfirm\nframes 20");
  // One of two rows is left: the confirmation still finds somebody to remove after the rows have
  // been replaced.
  EXPECT_EQ(requests->cellCount(nullptr), 1);
}

TEST_F(DayPlayTest, AStartCountsWhatYesterdaysQuestsPaid) {
  beginAsRegular({{"questFrom.0", "-9000"}, {"questClaimed.0", "0"}}, 86'400);
  // The badge of the start has to be complete already. Asking again with getNewCnt mustn't change
  // it.
  const int shown = player().newCnt.present;
  m_kelpmoor->newsManager->getNewCnt();
  play("frames 5");
  EXPECT_EQ(shown, player().newCnt.present);
}

TEST_F(DayPlayTest, TrashComesAgainAfterAFailure) {
  begin();
  restartServer({"refuse 910 7105 x1"});
  // The list is looked at before each period, so the second round shows that the refused request
  // brought nothing. The 1 expected at the end also shows that the pile missed in the first period
  // isn't made up for.
  for (int period = 0; period < 2; ++period) {
    EXPECT_TRUE(ownFloor()->treasureList.empty());
    stayUntil(m_kelpmoor->userManager->getServerTimeSecs() + rules::TREASURE_SECONDS + 1);
    play("frames 20");
  }
  EXPECT_EQ(ownFloor()->treasureList.size(), 1);
}

// It brings new badges, which the player hasn't asked for.
TEST_F(DayPlayTest, ANewLevelIsntSpoiltByALostAnswer) {
  begin();
  // The log goes on when the server restarts, so earlier requests are taken into account. The two
  // new ones are the one whose answer is cut and the one that repeats it.
  const int asked = requests("3023");
  restartServer({"cut 3023 x1"});
  ownFloor()->addExp(m_kelpmoor->userManager->getNextExp());
  play("frames 400");
  EXPECT_EQ(requests("3023"), asked + 2);
  EXPECT_FALSE(m_kelpmoor->m_bExit);
}

TEST_F(DayPlayTest, AnOpenRankingIsThisWeeksAlsoAfterALostAnswer) {
  beginAsRegular();
  constexpr double monday = 1'805'641'200;  // in Korea
  stayUntil(monday - 3);
  openPopup<Ranking>();
  play("frames 20");
  restartServer({"cut 2015 x1"});
  // The first stop is just after the week has changed and meets the cut answer. The others are
  // more than an hour apart, which gives the game time to ask again.
  for (const double later : {1, 3700, 7400}) {
    stayUntil(monday + later);
    play("frames 60");
  }
  EXPECT_EQ(requests("2015"), 3);
}

// The windows of the news and of the events stay open for weeks.
TEST_F(DayPlayTest, OpenNewsAreTodays) {
  begin();
  play("press btnNews\nframes 10");
  // News with an endTime of 0 doesn't end, so the check in the loop would hold without testing
  // much. This makes sure that at least one had an end.
  bool hadCoupon = false;
  for (int day = 0; day < 30; ++day) {
    stayOverMidnight();
    play("frames 20");
    for (const auto& news : m_kelpmoor->newsManager->news) {
      hadCoupon = hadCoupon || news->endTime > 0;
      EXPECT_TRUE(news->endTime == 0 || news->endTime > m_kelpmoor->userManager->getServerTimeSecs());
    }
  }
  EXPECT_TRUE(hadCoupon);
}

TEST_F(DayPlayTest, EventsThatCameWhileTheyWereOpenAreSeen) {
  begin();
  play("press btnEvent\nframes 10");
  for (int day = 0; day < 7; ++day) stayOverMidnight();
  play("frames 20\npress btnClose\nframes 10");
  leave();
  now = host->clock().now();
  startGame();
  play("wait btnGold 20\nframes 20");
  // The badge comes from a new start, so what was seen in the open window must have reached the
  // server.
  EXPECT_EQ(player().newCnt.event2, 0);
}

// The game's clock may be ahead, and an answer may get lost. Nobody is told.
TEST_F(DayPlayTest, AsksAgainUntilItIsANewDay) {
  begin();
  restartServer({"refuse 1051 7105 x1", "cut 3023 x1"});
  // A reference into the queue, which all requests share: exchange shortens the wait to a second
  // and keeps the usual value, which has to be put back before the answer to 1079 is awaited.
  int& patience = QtHttpQueue::getInstance()->answerSeconds;
  const int usual = std::exchange(patience, 1);
  stayUntil(player().tomorrow + 1);
  beforeAnswer(1079, [&] {
    patience = usual;  // on a busy machine, any answer may take a second
    host->http().waitForAnswer(std::chrono::minutes(1));
  });
  play("frames 1000\nexpect sprFrame\nexpect-state attendance 2");
  EXPECT_EQ(requests("1079"), 2);
  play("press btnClose\nframes 20\nexpect-not sprFrame\nexpect-not ttf");
  EXPECT_GE(m_kelpmoor->dailyQuestManager->getQuestCnt(), 3);
  EXPECT_EQ(player().newCnt.present, 3);
}

TEST_F(DayPlayTest, TheCalendarOpenOverMidnightIsLikeANewOne) {
  begin();
  stayOverMidnight();
  play("wait sprFrame 20");
  // Describes the open calendar by the frame's x and by how many nodes layerDays has. at(0) throws
  // if there is no such node, so a calendar that isn't shown fails the test.
  const auto look = [this] {
    return std::pair(app::nodesNamed(*host, "sprFrame").at(0)->position().x,
                     app::nodesNamed(*host, "layerDays").at(0)->children().size());
  };
  const auto yesterday = look();
  stayOverMidnight();
  play("frames 20\nexpect-state attendance 3");
  const auto stayed = look();
  // Without this, the comparison with a newly opened calendar would also pass if a calendar looked
  // the same on both days.
  EXPECT_NE(stayed, yesterday);
  closeCalendar();
  play("frames 20\nexpect-not sprFrame");
  openPopup<Attendance>();
  EXPECT_EQ(look(), stayed);
}

// The machine falls asleep after midnight, and in the morning the game begins anew.
TEST_F(DayPlayTest, TheNightsCalendarIsStillThereInTheMorning) {
  begin();
  stayOverMidnight();
  // Seven hours pass between two frames. The report of the absence comes first and has to be
  // confirmed before the calendar can be closed.
  host->clock().advance(7 * 3600);
  play("frames 1\nwait labelComment1 20\npress btnConfirm");
  closeCalendar();
}

// The player has come just before midnight, and reads what was sold until then.
TEST_F(DayPlayTest, TheCalendarOfANightInWhichTheReportWasOpenIsShownOnce) {
  begin();
  leave();
  changeRecord(playersFile(), 1, {{"cashierGold1", "50"}});  // from a friend
  // Half a minute before the server's midnight: if its time is 1000 and tomorrow is 5000, the
  // start comes 5000 - 1000 - 30 = 3970 seconds from now.
  now = host->clock().now() + player().tomorrow - m_kelpmoor->userManager->getServerTimeSecs() - 30;
  startGame();
  play("wait labelComment1 20");
  stayOverMidnight();
  play("press btnConfirm");
  closeCalendar();
  play("frames 100\nexpect-not sprFrame");
}

TEST_F(DayPlayTest, TheCalendarWaitsForWhoeverFurnishes) {
  begin();
  ownRestaurant()->enter<Furnishing>();
  stayOverMidnight();
  // Two midnights pass, but closing one calendar is enough below, while attendance 3 shows that
  // both days were counted.
  stayOverMidnight();
  play("frames 100\nexpect-not sprFrame");
  EXPECT_TRUE(ownRestaurant()->mode<Furnishing>());
  ownRestaurant()->mode()->cancel();
  closeCalendar();
  play("frames 20\nexpect-not sprFrame\nexpect-state attendance 3");
}

TEST_F(DayPlayTest, TheCalendarWaitsForTheEndOfAGradeTest) {
  begin();
  play("press btnGrade\nframes 5\npress btnStart\nwait labelCurrent\nframes 100");
  stayOverMidnight();
  play("frames 100\nexpect-not sprFrame\nexpect labelCurrent");
  EXPECT_TRUE(ownRestaurant()->isInGradeTest());
  // The day itself doesn't wait, only its calendar does.
  play("expect-state attendance 2");
}

TEST_F(DayPlayTest, ANewSeasonWaitsForTheEndOfAGradeTest) {
  constexpr double february = 1'801'440'000;
  begin();
  play("press btnGrade\nframes 5\npress btnStart\nwait labelCurrent\nframes 100");
  stayUntil(february - 3);
  play("frames 20");
  stayUntil(february + 1);
  play("frames 100\nexpect labelCurrent");
  // The notice has to be kept for later: it is there, and still no popup has opened.
  EXPECT_TRUE(m_kelpmoor->notices->has(Notice::SEASON_OPENS));
  EXPECT_TRUE(openPopups().empty());
}

// The calendar would cover it after a moment.
TEST_F(DayPlayTest, NewsWaitsForTheCalendarOfANewDay) {
  begin();
  stayUntil(player().tomorrow - 3);
  play("frames 20");
  stayUntil(player().tomorrow + 1);
  constexpr int newDay = 1079;
  // Runs before the answer about the new day arrives. The news is added in that gap, has to stay
  // hidden, and must show up once the calendar is closed rather than get lost.
  beforeAnswer(newDay, [&] {
    ownFloor()->addText(MapNews::BIKE_ARRIVES, 0);
    play("rush 3\nexpect-not sprText");
  });
  closeCalendar();
  play("frames 5\nexpect sprText");
}

TEST_F(DayPlayTest, AVisitGoesOnWithTheActsOfANewDay) {
  // 30 days before the start, cut to whole seconds as the record holds them. It has to be worked
  // out before begin, which moves `now` on.
  const std::string monthAgo = std::to_string(static_cast<std::int64_t>(now) - 30 * 86'400);
  begin({{"socialLevel", "5"}, {"neighboursSince", monthAgo}, {"neighboursAt", monthAgo}});
  play(R"(
      press btnSocial
      frames 6
      press btnFriends
      frames 10
      press btnSearch
      frames 5
      tap 448 398
      type "보름"
      press btnSearch
      wait btnVisit
      press btnVisit
      wait btnHome
      frames 5
      press btnLike
      frames 20
      expect-state likePress 1)");
  stayOverMidnight();
  play("frames 20\nexpect-state likePress 0\nexpect-state attendance 2\nexpect-not sprFrame");
  // The midnight mustn't have ended the visit, or the second like would be pressed in another
  // place.
  ASSERT_TRUE(m_kelpmoor->friendShop);
  play("press btnLike\nframes 20\nexpect-state likePress 1\npress btnHome\nframes 40");
}

TEST_F(DayPlayTest, TheCalendarWaitsForWhoeverWrites) {
  begin(readyForClubs());
  playFile("found_club.play");
  play("back\nframes 5\nback\nframes 20\npress btnOpen\nframes 20\ntap 800 594\nframes 5");
  stayOverMidnight();
  // The day is counted at once, but the calendar appears only after the message has been sent. The
  // text typed after midnight must arrive whole.
  play(
      "frames 50\nexpect-state attendance 2\nexpect-not sprFrame\ntype \"Good night\"\npress btnSend\n"
      "wait sprFrame\npress btnClose\nframes 5\nexpect \"Good night\"");
  EXPECT_EQ(requests("802"), 1);
}

}  // namespace
