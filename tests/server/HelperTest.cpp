/*
 * Sends a helper from one player to another and checks what she brings, what she costs and when
 * she can't be hired. The fixture makes Mina and Juno friends and gives Mina the level and the
 * cash for it. Hiring is 3027, looking at what was brought is 3016 and taking it is 3024; between
 * them the tests move `now` on, as she is on her way for a while.
 */
#include <functional>

#include "Fixture.h"
#include "server/requests/Friendship.h"

// What the helper does at friends', and what she may bring.

namespace {

class HelperTest : public ServerTest {
 protected:
  HelperTest() {
    change(mina, {{"socialLevel", "3"}, {"cash", "10"}});
    befriend(juno);
  }

  // One deed in each direction, written straight into the database file with the test's own clock;
  // the tests count the two as friends from then on.
  void befriend(const Client& other) {
    server::Store store(folder / "players.db");
    const auto since = static_cast<std::int64_t>(now);
    store.add(server::Deed{.kind = server::ASKED, .from = mina.user(), .to = other.user(), .at = since});
    store.add(server::Deed{.kind = server::ASKED, .from = other.user(), .to = mina.user(), .at = since});
  }

  std::string brought(const char* what) {
    return mina.plain(3016, {{"userId", std::to_string(mina.user())}}).body[what];
  }
  // The leading 0 lets an empty balance read as 0, where std::stoll would throw; "9" becomes "09",
  // which is still 9.
  std::int64_t has(const char* balance) { return std::stoll("0" + record(mina)[balance]); }

  Client::Answer hireFor(const Client& other) {
    return mina.playXml(3027, "<friendList><friendInfo><friendId>" + std::to_string(other.user()) +
                                  "</friendId></friendInfo></friendList>");
  }
  // The request comes as a function, so that the record can be read before it is sent.
  void expectRefused(const char* why, const std::function<Client::Answer()>& ask) {
    const server::Player::Values before = record(mina);
    EXPECT_NE(ask().result, 0) << why;
    EXPECT_EQ(record(mina), before) << why;
  }

  Client mina = player("Mina"), juno = player("Juno");
};

TEST_F(HelperTest, SheDoesWhatIsLeftOnceADay) {
  const std::string tip = "3";
  EXPECT_EQ(
      mina.play(3010, {{"type", tip}, {"friendId", std::to_string(juno.user())}, {"gold", "500"}}).result, 0);
  const Client::Answer hired = hireFor(juno);
  EXPECT_EQ(hired.result, 0);
  // Ten less one for the hire. Mina has left today's tip herself, so the helper brings no tip but
  // one treasure, "01", and Juno's cashier still has 500.
  EXPECT_EQ(has("cash"), 9);
  EXPECT_EQ(brought("tipCnt") + brought("treasureCnt"), "01");
  EXPECT_EQ(record(juno).at("cashierGold1"), "500");
  expectRefused("on her way", [&] { return hireFor(juno); });
  expectRefused("on her way", [&] { return mina.play(3015, {{"gold", "1000"}}); });

  now = now + 61;
  change(mina, {{"helper.gold", "700"}, {"helper.cashierGold", "500"}, {"helper.cash", "1"}});
  const std::int64_t gold = has("gold");
  const std::int64_t cash = has("cash");
  change(mina, {{"helper.boatItemCnt", "0"}, {"helper.couponCnt", "0"}});
  EXPECT_EQ(mina.play(3024, {{"cash", "0"}}).result, 0);
  // Her own gold and the cashier's are paid out together: 700 + 500.
  EXPECT_EQ(has("gold"), gold + 1200);
  EXPECT_EQ(has("cash"), cash + 1);
  expectRefused("she has nothing more", [&] { return mina.play(3024, {{"cash", "0"}}); });
  expectRefused("a second time", [&] { return hireFor(juno); });

  now = now + 86'400;
  EXPECT_EQ(hireFor(juno).result, 0);
  // A day later both are open again, and Juno's cashier gets a second 500.
  EXPECT_EQ(brought("tipCnt") + brought("treasureCnt"), "11");
  EXPECT_EQ(record(juno).at("cashierGold1"), "1000");
  EXPECT_EQ(record(mina).at("done.friendTipCnt"), "2");
}

TEST_F(HelperTest, AStrangerIsPaidForAndLeftAlone) {
  const Client theo = player("Theo");
  EXPECT_EQ(hireFor(theo).result, 0);
  EXPECT_EQ(brought("tipCnt") + brought("treasureCnt") + brought("socialExp"), "000");
  EXPECT_EQ(record(theo).count("cashierGold1"), 0U);
}

TEST_F(HelperTest, WhatIsDrawnIsNoMoreThanSheBrings) {
  EXPECT_EQ(hireFor(juno).result, 0);
  now = now + 61;
  change(mina, {{"helper.boatItemCnt", "1"}, {"helper.couponCnt", "2"}});
  // One part and two pieces make three draws. Cash may take their place, but 3 cash and a piece
  // are four, and three pieces are one more than the two that are due.
  expectNothingFor(mina, {{3024, "viroru in place of three, and a piece", {{"cash", "3"}, {"coupon_1", "1"}}},
                          {3024, "a piece for the boat's part", {{"cash", "0"}, {"coupon_1", "3"}}},
                          {3024, "for a chef who isn't there", {{"cash", "2"}, {"coupon_9", "1"}}},
                          {3024, "for a boat that isn't there", {{"cash", "2"}, {"boatItem_1", "1"}}}});
  // What she brings in cash anyway is added first; one more cash and two pieces then use up all
  // three draws.
  const std::int64_t cash = has("cash") + std::stoll(brought("cash"));
  EXPECT_EQ(mina.play(3024, {{"cash", "1"}, {"coupon_1", "2"}}).result, 0);
  EXPECT_EQ(has("cash"), cash + 1);
  EXPECT_EQ(has("coupon1"), 2);
}

}  // namespace
