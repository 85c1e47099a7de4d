/*
 * Checks the mailbox, the daily presents and the rewards of events by moving the server's clock
 * and claiming what is listed. Request 906 lists presents and 907 takes one by its id; what it
 * brought shows only after another login, which is why logins stand between a claim and the
 * numbers compared. Some presents come from the server itself, some from another player, and one
 * is written straight into the record.
 */
#include <pugixml.hpp>

#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Refusal.h"
#include "tests/Zone.h"

namespace {

constexpr int HOUR = 3600;
constexpr int DAY = 24 * HOUR;

class MailboxServerTest : public ServerTest {
 protected:
  // Whatever a present holds ends up in text as name and value, so a test can compare it without
  // knowing the kind beforehand.
  struct Present {
    std::string id, text;  // "giftCard 5"
    std::string sender, message, minute;
  };
  std::vector<Present> presents(Client& client) {
    pugi::xml_document document;
    const Client::Answer answer =
        client.plain(906, {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}});
    document.load_string(answer.body.at("presentList").c_str());
    std::vector<Present> listed;
    for (const pugi::xml_node present : document.first_child()) {
      // Only the id is set here; the other strings stay empty until the lines below fill them.
      Present& one = listed.emplace_back(present.child_value("presentId"));
      one.sender = present.child_value("nickName");
      one.message = present.child_value("message");
      one.minute = present.child_value("minute");
      // The blanks at both ends let whole names match only: a value called "present" would still
      // be listed, though "presentId" contains it.
      const std::string known = " presentId userId nickName level message minute ";
      for (const pugi::xml_node value : present) {
        if (known.find(" " + std::string(value.name()) + " ") == known.npos)
          one.text += std::string(value.name()) + " " + value.child_value();
      }
    }
    return listed;
  }
  int claim(Client& client, const std::string& id) { return client.play(907, {{"presentId", id}}).result; }
};

// In Havana the clock goes back to midnight, and the hour after it comes twice.
TEST_F(MailboxServerTest, ADayThatBeginsTwiceBringsOnePresent) {
  const Zone zone("CST5CDT,M3.2.0/0,M11.1.0/1");
  // This is half past midnight in the first of the two hours, since summer time here is four hours
  // behind UTC. The second midnight is still half an hour ahead, and a login a minute later must
  // not count as another day.
  now = 1'825'561'800;
  Client client = player();
  now = now + 60;
  client.login(client.user());
  EXPECT_EQ(client.value("attendance"), "1");
}

TEST_F(MailboxServerTest, FourWeeksBringAPresentAndAFreeDrawADay) {
  Client client = player();
  const double giftCards = client.number("giftCard");
  // Day 29 is there for the wrap: (29 - 1) % 28 + 1 is 1 again.
  for (int day = 1; day <= 29; ++day) {
    SCOPED_TRACE(day);
    const std::string number = std::to_string((day - 1) % 28 + 1);
    EXPECT_EQ(client.value("attendance"), number);
    EXPECT_EQ(client.value("attendanceCheck"), "0");
    // Until report 11011 arrives a start doesn't count, so this second login has to offer the
    // day's present and free draw once more.
    client.login(client.user());
    EXPECT_EQ(client.value("attendanceCheck"), "0") << "the start before has failed";
    EXPECT_EQ(client.value("freeGacha"), "1");
    EXPECT_EQ(client.counted(11011, {{"gold", "0"}}).result, 0);
    const Present gift = presents(client).back();
    EXPECT_EQ(gift.message, "A gift for day " + number);
    EXPECT_EQ(claim(client, gift.id), 0);
    EXPECT_EQ(client.play(912, {{"freeGacha", "1"}, {"gold", "1000"}}).result, 0);

    now = now + HOUR;
    client.login(client.user());
    EXPECT_EQ(client.value("attendanceCheck"), "1");
    EXPECT_EQ(client.value("attendance"), number);
    EXPECT_EQ(client.value("freeGacha"), "0");
    EXPECT_EQ(presents(client).size(), 1U) << "the one of the beginning";
    // Together with the hour above this makes exactly one day, and the login after it supplies
    // what the next round checks first.
    now = now + DAY - HOUR;
    client.login(client.user());
  }
  EXPECT_EQ(client.number("giftCard"), giftCards + 50);
}

TEST_F(MailboxServerTest, APresentTellsWhoSentItAndWhen) {
  Client mina = player("Mina");
  Client juno = player("Juno");
  change(juno, {{"giftCard", "9"}});
  EXPECT_EQ(juno.play(928, {{"friendId", std::to_string(mina.user())}, {"giftCard", "4"}}).result, 0);
  now = now + 90 * 60;
  // The list runs from old to new: the opening present is in front, the gift just sent at the
  // back.
  const Present gift = presents(mina).back();
  EXPECT_EQ(gift.text, "giftCard 4");
  EXPECT_EQ(gift.sender, "Juno");
  EXPECT_EQ(gift.message, "");
  EXPECT_EQ(gift.minute, "90");
  EXPECT_EQ(presents(mina).front().message, "A little something for your opening day!");
  mina.language = 0;
  EXPECT_EQ(presents(mina).front().message, "개업을 축하합니다!");

  const double before = mina.number("giftCard");
  EXPECT_EQ(claim(mina, gift.id), 0);
  // A present that was taken is remembered as such, so a claim sent twice pays once.
  EXPECT_EQ(claim(mina, gift.id), server::REPEATED);
  mina.login(mina.user());
  EXPECT_EQ(mina.number("giftCard"), before + 4);

  // Its number doesn't come again.
  EXPECT_EQ(juno.play(928, {{"friendId", std::to_string(mina.user())}, {"giftCard", "5"}}).result, 0);
  // Juno's second gift lies in the box by now. Had it been given the old id, this claim would take
  // it.
  EXPECT_EQ(claim(mina, gift.id), server::REPEATED);
}

TEST_F(MailboxServerTest, AWhaleComesAsAPresent) {
  Client client = player();
  change(client,
         {{"presentInfo", cipher::base64_encode("<presentList><present><presentId>7</presentId><whale>2"
                                                "</whale></present></presentList>")}});
  EXPECT_EQ(claim(client, "7"), 0);
  client.login(client.user());
  EXPECT_NE(client.state("whaleInfo").find("<whaleId>2</whaleId>"), std::string::npos);
  EXPECT_EQ(client.number("cookingMasterCoupon"), 30);
}

TEST_F(MailboxServerTest, AnEventsRewardCanBeClaimedForAnHourMore) {
  now = 1'800'000'000 - 60;
  replaceFile("news.xml",
              "<newsInfo><eventList><eventInfo eventId='1' endTime='1800000000' rewardType='8' reward='3'/>"
              "</eventList></newsInfo>");
  Client late = player("Mina");
  Client later = player("Juno");
  const auto claimEvent = [](Client& client) { return client.play(1021, {{"eventId", "1"}}).result; };
  // The last second that counts: the end plus 3599. One second later the hour is over.
  now = 1'800'000'000 + HOUR - 1;
  EXPECT_EQ(claimEvent(late), 0);
  EXPECT_EQ(claimEvent(late), server::NOT_POSSIBLE);
  now = now + 1;
  // Juno hasn't claimed anything yet, so only the time can be the reason here.
  EXPECT_EQ(claimEvent(later), server::NOT_POSSIBLE);
}

}  // namespace
