/*
 * Asks the server for news, presents and events, takes what they offer and asks again. agreesTo()
 * runs a request of one manager and tells whether it was granted, so a refusal is a plain false
 * that a test can expect. Claims are repeated to see that a reward is given only once, and a login
 * afterwards shows what the server itself has kept. The last two tests look only at texts built
 * from presents and rewards.
 */
#include "common/Age.h"
#include "event/EventManager.h"
#include "news/News.h"
#include "news/NewsManager.h"
#include "present/PresentItemInfo.h"
#include "present/PresentManager.h"
#include "tests/game/ServedFixture.h"

namespace {

class MailboxTest : public ServedTest {
 protected:
  NewsManager& news = *game->newsManager;
  PresentManager& presents = *game->presentManager;
  EventManager& events = *game->eventManager;

  // Puts the numbers of what is waiting into player.newCnt.
  bool count() {
    return agreesTo(news, [&] { news.getNewCnt(); });
  }
};

TEST_F(MailboxTest, NewsAreNewUntilTheyAreSeen) {
  ASSERT_TRUE(count());
  const int fresh = player.newCnt.news;
  EXPECT_GT(fresh, 0);
  // Fetching the list is what makes the news seen; the count falls to 0 without a further call.
  ASSERT_TRUE(agreesTo(news, [&] { news.getNewsList(); }));
  ASSERT_EQ(std::ssize(news.news), fresh);
  EXPECT_FALSE(news.news.front()->titleTop2.empty());
  const double now = game->userManager->getServerTimeSecs();
  EXPECT_TRUE(player.startTime <= now && now < player.endTime) << "the month of " << player.month;
  login();
  ASSERT_TRUE(count());
  EXPECT_EQ(player.newCnt.news, 0);
}

TEST_F(MailboxTest, APresentIsTakenOut) {
  ASSERT_TRUE(count());
  EXPECT_EQ(player.newCnt.present, 2) << "one for the opening, and one for the first day";
  ASSERT_TRUE(agreesTo(presents, [&] { presents.getPresentList(); }));
  ASSERT_EQ(presents.presents.size(), 2U);
  // Held by a reference of its own, as the present is claimed once more when it may have left the
  // list.
  const engine::Ref<PresentInfo> present = presents.presents.front();
  EXPECT_EQ(present->reward.decoId, -1);
  const double gold = player.gold;
  const auto claim = [&] { return agreesTo(presents, [&] { presents.getPresent(present); }); };
  EXPECT_TRUE(claim()) << presents.getErrMsg();
  EXPECT_FALSE(claim());
  login();
  EXPECT_EQ(player.gold, gold + present->reward.count);
  ASSERT_TRUE(agreesTo(presents, [&] { presents.getPresentList(); }));
  EXPECT_EQ(presents.presents.size(), 1U);
}

TEST_F(MailboxTest, AnEventRewardWaitsForItsLevel) {
  ASSERT_TRUE(agreesTo(events, [&] { events.getEventList(); }));
  const std::size_t listed = events.events.size();
  ASSERT_GT(listed, 0U);
  const engine::Ref<EventInfo> gift = events.events.front();
  const auto claim = [&] { return agreesTo(events, [&] { events.getEventReward(gift); }); };
  // The refusal mustn't use up the reward: the same gift is granted at level 3.
  EXPECT_FALSE(claim());
  become({{"level", "3"}});
  EXPECT_TRUE(claim()) << events.getErrMsg();
  EXPECT_FALSE(claim());
  ASSERT_TRUE(agreesTo(events, [&] { events.getEventList(); }));
  EXPECT_EQ(events.events.size(), listed - 1);
}

// Midnight counts what waits, and brings a present, an event's reward or both.
TEST_F(MailboxTest, TheOpenMailboxShowsWhateverIsNew) {
  openShop();
  openPopup<News>();
  settle();
  press("btnMailbox");
  for (int* waiting : {&player.newCnt.present, &player.newCnt.event}) {
    // One more than the server knows of; only a new count from there brings the old number back.
    const int listed = (*waiting)++;
    openedPopup<News>()->offersChanged();
    settle();
    EXPECT_EQ(*waiting, listed) << "asked again";
  }
}

TEST_F(MailboxTest, APresentTellsWhoSentItAndWhen) {
  const auto from = [](int userId, const char* name, const char* message, int minute) {
    PresentInfo* present = engine::make<PresentInfo>();
    present->presentId = 1;
    present->userId = userId;
    present->nickName = name;
    present->message = message;
    present->moment = momentBefore(minute);
    return present;
  };
  // A message takes the place of the sender. Ages are rounded down to the largest whole unit: 90
  // minutes are 1 hour, 1439 are one short of a day and still 23 hours, and 3000 are 2 days though
  // 120 minutes are left over.
  const std::tuple<PresentInfo*, std::string, std::string> cases[] = {
      {from(7, "Juno", "", 0), "From Juno", "a moment ago"},
      {from(0, "Kelpmoor", "", 1), "From Admin", "1 minute ago"},
      {from(0, "", "", 59), "From friends", "59 minutes ago"},
      {from(7, "Juno", "Hello!", 90), "Hello!", "1 hour ago"},
      {from(7, "Juno", "", 1439), "From Juno", "23 hours ago"},
      {from(7, "Juno", "", 1440), "From Juno", "1 day ago"},
      {from(7, "Juno", "", 3000), "From Juno", "2 days ago"},
  };
  for (const auto& [present, sender, age] : cases) {
    auto* row = engine::create<PresentItemInfo>(nullptr, present);
    EXPECT_EQ(dynamic_cast<engine::Label*>(findIn(row, "labelTop"))->text(), sender);
    EXPECT_EQ(dynamic_cast<engine::Label*>(findIn(row, "labelTime"))->text(), age);
  }
}

TEST_F(MailboxTest, RewardsAreNamedInBothLanguages) {
  EventInfo gift;
  gift.reward = {rules::GOLD, 1234567};
  EXPECT_EQ(gift.getName(), "1,234,567 Gold");
  // The name is made at each call, so the same object follows the change of language.
  speakKorean();
  EXPECT_EQ(gift.getName(), "1,234,567 골드");
  gift.reward = {rules::MASTERY_COUPON, 3};
  EXPECT_EQ(gift.getName(), "요리의 달인 쿠폰 3개");
  gift.reward = {rules::goodOf(&rules::GoodNames::event, 7), 3};
  EXPECT_EQ(gift.getName(), "");
}

}  // namespace
