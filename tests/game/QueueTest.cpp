/*
 * Runs requests of the game against a local server and checks who hears about each answer, in
 * which order the requests leave, and what a failure leaves behind. A test picks the server's
 * behaviour with sendTo, sets a listener with callBack, makes a request through user, and lets
 * everything finish with settle. Then it reads the listeners' strings and the server's list of
 * opCodes. Where order matters, holdAnswers keeps an answer back so that the test can act while a
 * request is still waiting.
 */
#include "network/QtHttpQueue.h"

#include <string_view>
#include <thread>

#include "network/Messages.h"
#include "network/RequestFields.h"
#include "rules/Results.h"
#include "tests/game/RequestFixture.h"

namespace {

class Listener : public engine::Object {
 public:
  // Appends instead of setting a flag, so a string tells how often it was called as well: "" is
  // not at all, "--" is two failures.
  void hear(bool ok) { heard += ok ? '+' : '-'; }
  void agree() { hear(true); }
  std::string heard;
};

class QueueTest : public RequestTest {
 protected:
  void callBack(Listener* listener) { user.setHttpRequestCallback(listener, &Listener::hear); }

  engine::Ref<Listener> first = engine::make<Listener>();
  engine::Ref<Listener> second = engine::make<Listener>();
  engine::Ref<Listener> earlier = engine::make<Listener>();
};

TEST_F(QueueTest, EachRequestKeepsItsOwnCallback) {
  callBack(first);
  user.togoDecline(1);
  callBack(second);
  user.togoDecline(2);
  settle();
  EXPECT_EQ(first->heard, "+");
  EXPECT_EQ(second->heard, "+");
}

TEST_F(QueueTest, ACallbackMayComeRightAfterItsRequest) {
  callBack(earlier);
  user.togoDecline(1);
  callBack(first);
  callBack(second);
  user.togoDecline(2);
  settle();
  // Adding up the strings leaves open whether the other request told earlier or second, but there
  // must be exactly two calls, both successes.
  EXPECT_EQ(earlier->heard + first->heard + second->heard, "++");
  EXPECT_EQ(first->heard, "+");
}

TEST_F(QueueTest, ALaterRequestDoesNotTakeTheCallbackOfOneThatStillWaits) {
  holdAnswers();
  callBack(earlier);
  user.togoDecline(1);
  callBack(first);
  // What is set before this step still replaces earlier for the waiting request; what is set after
  // it belongs to the next one.
  step();
  callBack(second);
  user.togoDecline(2);
  settle();
  EXPECT_EQ(first->heard, "+");
  EXPECT_EQ(second->heard, "+");
  EXPECT_EQ(earlier->heard, "");
}

class Hasty : public QtHttpClient {
 public:
  using QtHttpClient::sendDirect;
};

TEST_F(QueueTest, ADirectRequestWaitsForNobodyAndNeedsNobody) {
  holdAnswers();
  user.togoDecline(1);
  user.togoDecline(2);
  auto hasty = engine::Ref<Hasty>(engine::make<Hasty>());
  hasty->setHttpRequestCallback(first.get(), &Listener::hear);
  hasty->sendDirect("<wabri><header><opCode>5</opCode></header></wabri>");
  // The test gives up its client while the request is on its way, and the listener must still be
  // told.
  hasty = nullptr;
  while (opCodes().size() < std::string_view("909 5").size()) std::this_thread::yield();
  // The loop above counts characters: "909 5" and "5 909" are equally long, so the direct request
  // has arrived although the first 909 has had no answer. The second 909 can go out from here on
  // and must come last.
  settle();
  EXPECT_EQ(first->heard, "+");
  EXPECT_TRUE(opCodes().ends_with(" 909")) << opCodes();
}

TEST_F(QueueTest, AFailureIsToldOnceAndTheNextRequestGoesOut) {
  sendTo("/nothing");
  callBack(first);
  user.togoDecline(1);
  // The address changes before the first request has settled, yet that one must fail: it belongs
  // to the address that was set when it was made.
  sendTo("/r");
  callBack(second);
  user.togoDecline(2);
  settle();
  EXPECT_EQ(first->heard, "-");
  EXPECT_EQ(second->heard, "+");
  EXPECT_TRUE(QtHttpQueue::getInstance()->isIdle());
}

// The state of before is gone by then, so an old answer must not be applied to the new one.
TEST_F(QueueTest, ARestartForgetsWhatWasOnItsWay) {
  holdAnswers();
  callBack(first);
  user.togoDecline(1);
  user.togoDecline(2);
  // The restart has to meet both kinds: one request whose answer is there but not handed over, and
  // one that is still queued behind it.
  ASSERT_TRUE(host.http().waitForAnswer(std::chrono::minutes(1)));
  game->restartGame();
  callBack(second);
  user.togoDecline(3);
  settle();
  EXPECT_EQ(first->heard, "");
  EXPECT_EQ(second->heard, "+");
}

TEST_F(QueueTest, AReceiverThatHasGoneIsSkipped) {
  callBack(first);
  user.togoDecline(1);
  first = nullptr;
  // The pool may still hold the listener after the reference is gone; draining it makes sure that
  // the answer finds no receiver.
  engine::Pool::drain();
  settle();
  EXPECT_TRUE(QtHttpQueue::getInstance()->isIdle());
}

// Earnings that couldn't be saved on one pause must not keep the next save from being sent.
TEST_F(QueueTest, AFailedSaveOfAPauseLetsTheNextOneThrough) {
  openShop();
  player.earnGold(EARN_FOOD, 100);
  sendTo("/nothing");
  game->onPause();
  EXPECT_FALSE(game->checkLock());
  settle();
  EXPECT_TRUE(game->checkLock());
  EXPECT_FALSE(host.hasEnded());
  step();
  EXPECT_TRUE(find("ttf")) << "the player is told";
}

// A save that has no answer may not have arrived, and its number is worth nothing after a later one's.
TEST_F(QueueTest, AReportWithoutAnAnswerGoesBeforeWhatBuildsOnIt) {
  openShop();
  sendTo("/nothing");
  user.updateDeco(0);
  settle();
  // Each round sends the report again first. As that fails, the 909 behind it stays unsent and its
  // listener hears a minus.
  for (const char* trouble : {"/nothing", "/full"}) {
    sendTo(trouble);
    callBack(first);
    user.togoDecline(1);
    settle();
  }
  EXPECT_EQ(first->heard, "--") << "it would come too early";

  // The next run of the game finds it, too.
  game->httpQueue = nullptr;
  sendTo("/r");
  user.getWeeklyRank();
  user.login();
  user.togoDecline(2);
  settle();
  // The first three are the report and its two repeats. The rank, 2015, doesn't wait for it, but
  // the login does: the fourth 11025 is accepted, and so 1075 and 909 follow without another.
  EXPECT_EQ(opCodes(), "11025 11025 11025 2015 11025 1075 909");
}

TEST_F(QueueTest, AReportThatTheServerCantReadDoesNotKeepTheGameFromStarting) {
  openShop();
  sendTo("/unreadable");
  user.updateDeco(0);
  settle();
  callBack(first);
  user.login();
  user.login();
  settle();
  // The report is repeated once before the first login. After the second 400 it is given up, so
  // neither login is held back by it.
  EXPECT_EQ(opCodes(), "11025 11025 1075 1075");
}

TEST_F(QueueTest, OnlyTheServersOwnDocumentIsAnAnswer) {
  constexpr const char* broken = "There is an error in the data from the server.";
  // What counts is a header inside a wabri element: without a body it is still a success, and a
  // missing result reads as 0. The message joins plain text and CDATA, so "A", "&" and "B" become
  // "A&B".
  struct {
    const char* answer;
    bool ok;
    int result;
    const char* message;
  } const cases[] = {
      {"<wabri><header><result>9</result></header><body><errMsg>A<![CDATA[&]]>B</errMsg></body></wabri>",
       false, 9, "A&B"},
      {"<wabri><header/><body/></wabri>", true, 0, ""},
      {"<wabri><body/></wabri>", false, rules::SERVER_ERROR, broken},
      {"<wabri><header/></wabri>", true, 0, ""},
      {"<html><header/>Please log in</html>", false, rules::SERVER_ERROR, broken},
      {"Bad gateway", false, rules::SERVER_ERROR, broken},
      {"", false, rules::SERVER_ERROR, broken},
  };
  for (const auto& one : cases) {
    first->heard.clear();
    user.onHttpRequestCompleted(one.answer, {first.get(), &Listener::hear});
    EXPECT_EQ(first->heard, one.ok ? "+" : "-") << one.answer;
    EXPECT_EQ(user.getResult(), one.result) << one.answer;
    EXPECT_EQ(user.getErrMsg(), one.message) << one.answer;
  }
}

class Puzzled : public QtHttpClient {
 public:
  Request* ask() { return sendSigned(5, RequestFields().user()); }

 private:
  // Fails whatever the server says, which stands for an answer that agrees but has unusable
  // contents.
  bool readAnswer(int, const pugi::xml_node&) override { return fail(MSG_PARSE_ERROR); }
};

// The server has agreed, and the game can't tell to what.
TEST_F(QueueTest, AfterAnAnswerThatCantBeReadTheGameBeginsAnew) {
  openShop();
  step();
  ASSERT_TRUE(game->checkMyShop());
  askServer(engine::make<Puzzled>()->ask(), first.get(), &Listener::agree);
  settle();
  EXPECT_EQ(first->heard, "");
  EXPECT_TRUE(game->m_bExit);
}

}  // namespace
