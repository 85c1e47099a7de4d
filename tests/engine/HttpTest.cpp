/*
 * Drives the host's HTTP client against a Responder whose replies are scripted by path, and checks
 * what reaches the callbacks. A request goes out through send(), settle() alternates between
 * waiting for an answer and stepping a frame until few enough are pending, and a Receiver keeps
 * what it was handed. Timeouts are set on the client before a request is sent. The tests cover
 * broken transfers, the lifetime of receivers, resets and background stays from inside a callback,
 * and the client's destruction in mid-request.
 */
#include "engine/system/Http.h"

#include <vector>

#include "tests/engine/Fixture.h"
#include "tests/engine/Responder.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
using namespace std::string_literals;

// Stores a copy of each answer, then may act on the client from inside the callback. The answer is
// stored first, so it counts even if the reset that follows drops everything else.
class Receiver : public Object {
 public:
  void take(const HttpResponse& response) {
    answers.push_back(response);
    if (resets) host().http().reset();
    if (leaves) host().enterBackground();
  }
  Callback<const HttpResponse&> callback() { return {this, &Receiver::take}; }

  std::vector<HttpResponse> answers;
  bool resets = false;
  bool leaves = false;
};

class HttpTest : public HostTest {
 protected:
  static constexpr std::chrono::milliseconds FOREVER = 1h;
  static constexpr int PATIENCE = 250;  // seconds; no machine is as busy as that

  // With timeouts this long, an answer marked late means a silent server and not a busy machine.
  HttpTest() { host.http().setTimeouts(PATIENCE, PATIENCE); }

  // The last field is null because the fixture's own Ref keeps the receiver alive; a receiver
  // without such an owner has to be passed there.
  void send(std::string url, bool post = false, std::string body = {}) {
    host.http().send({std::move(url), post, std::move(body), receiver->callback(), nullptr});
  }
  // Steps until nothing more is awaited than that.
  void settle(int left = 0) {
    // The loop has no limit of its own: it ends because each request is answered, times out or is
    // dropped. With left = 1 it returns while one request is still open.
    while (host.http().pending() > left) {
      host.http().waitForAnswer(10s);
      step();
    }
  }

  Ref<Receiver> receiver = make<Receiver>();
};

TEST_F(HttpTest, TellsHowMuchHasCome) {
  const std::string page(100'000, 'x');
  Responder server({{"/", {Responder::answer(200, page)}}});
  HttpRequest request;
  request.url = server.address("/");
  request.receiver = receiver->callback();
  request.progress = std::make_shared<HttpProgress>();
  // The request is moved away below, so the shared progress needs a second owner to be read
  // afterwards.
  const std::shared_ptr<HttpProgress> progress = request.progress;
  host.http().send(std::move(request));
  settle();
  EXPECT_EQ(progress->received, 100'000);
  EXPECT_EQ(progress->total, 100'000);
}

TEST_F(HttpTest, EveryRequestIsAnsweredOnce) {
  // The s suffix keeps the zero byte, so the body is three bytes long and would show a client that
  // stops at the first zero.
  const std::string zeros = "a\0b"s;
  // "/cut" and "/stuck" send the same first 50 bytes. Only "/cut" has the last field set, and its
  // failure comes at once, while "/stuck" has to run into the timeout.
  Responder server({{"/fine", {Responder::answer(200, zeros)}},
                    {"/empty", {Responder::answer(204, "")}},
                    {"/broken", {Responder::answer(500, "sorry")}},
                    {"/cut", {Responder::answer(200, "only half of this").substr(0, 50), 0ms, true}},
                    {"/cut-head", {"HTTP/1.1 200 O", 0ms, true}},
                    {"/hang-up", {"", 0ms, true}},
                    {"/silent", {"", FOREVER}},
                    {"/stuck", {Responder::answer(200, "only half of this").substr(0, 50)}}});

  struct Case {
    std::string url;
    bool ok;
    int status;
    std::string body;
    bool isSilent = false;
  };
  // A complete reply keeps its status and body even when it isn't ok, as with 500. A transfer that
  // breaks off gives status 0 and no body, so half a page is never taken for a whole one.
  const std::vector<Case> cases{{server.address("/fine"), true, 200, zeros},
                                {server.address("/empty"), true, 204, ""},
                                {server.address("/broken"), false, 500, "sorry"},
                                {server.address("/nowhere"), false, 404, ""},
                                {server.address("/cut"), false, 0, ""},
                                {server.address("/cut-head"), false, 0, ""},
                                {server.address("/hang-up"), false, 0, ""},
                                {server.address("/silent"), false, 0, "", true},
                                {server.address("/stuck"), false, 0, "", true},
                                {"http://127.0.0.1:1/", false, 0, ""},
                                {"file:///etc/hostname", false, 0, ""},
                                {"no address", false, 0, ""},
                                {"", false, 0, ""}};

  // One receiver for each request, so that an answer given twice or to the wrong one shows up.
  std::vector<Ref<Receiver>> receivers;
  for (const Case& row : cases) {
    receivers.emplace_back(make<Receiver>());
    // The silent rows get 1 so that they run out soon; the others keep PATIENCE, so that they
    // can't become late by accident.
    host.http().setTimeouts(PATIENCE, row.isSilent ? 1 : PATIENCE);
    host.http().send({row.url, false, "", receivers.back()->callback(), nullptr});
  }
  // Even the unusable addresses are still pending here: their failure comes through the callback
  // later and not from inside send().
  EXPECT_EQ(host.http().pending(), static_cast<int>(cases.size()));
  settle();
  // A few more frames, in which a second answer would arrive.
  step(3);

  for (std::size_t i = 0; i < cases.size(); ++i) {
    SCOPED_TRACE(cases[i].url);
    ASSERT_EQ(receivers[i]->answers.size(), 1);
    const HttpResponse& answer = receivers[i]->answers[0];
    EXPECT_EQ(answer.ok, cases[i].ok);
    EXPECT_EQ(answer.status, cases[i].status);
    EXPECT_EQ(answer.body, cases[i].body);
    EXPECT_EQ(answer.error.empty(), cases[i].ok);
    EXPECT_EQ(answer.isLate, cases[i].isSilent);
  }
}

// The head gives no length, so in HTTP/1.0 only the closing of the connection would end the body.
// The client has to stop at a limit of its own and hand over none of what it has read.
TEST_F(HttpTest, AnAnswerWithoutEndIsGivenUp) {
  const std::string page = "HTTP/1.0 200 OK\r\n\r\n" + std::string(1 << 20, 'x');
  Responder server({{"/", {.bytes = page, .endless = true}}});
  send(server.address("/"));
  settle();
  ASSERT_EQ(receiver->answers.size(), 1);
  EXPECT_FALSE(receiver->answers[0].ok);
  EXPECT_EQ(receiver->answers[0].body, "");
  EXPECT_NE(receiver->answers[0].error.find("longer than"), std::string::npos);
}

// The first request gives the client a connection it may use again. A client may quietly repeat a
// request when such a connection closes without a reply, which for a purchase would mean paying
// twice; the server must have seen a single POST.
TEST_F(HttpTest, PostIsNeverSentTwice) {
  Responder server({{"/first", {Responder::answer(200, "")}}, {"/buy", {"", 0ms, true}}});
  send(server.address("/first"));
  settle();
  const std::string body = "price=3\0&"s;
  send(server.address("/buy"), true, body);
  settle();
  ASSERT_EQ(receiver->answers.size(), 2);
  EXPECT_FALSE(receiver->answers[1].ok);
  EXPECT_EQ(server.requests(), (std::vector<std::string>{"GET /first ", "POST /buy " + body}));
}

TEST_F(HttpTest, SlowRequestHoldsUpNoOther) {
  Responder server({{"/slow", {"", FOREVER}}, {"/fast", {Responder::answer(200, "fast")}}});
  send(server.address("/slow"));
  send(server.address("/fast"));
  // Returns with one request left, the slow one, which would otherwise hold the test for an hour.
  settle(1);
  ASSERT_EQ(receiver->answers.size(), 1);
  EXPECT_EQ(receiver->answers[0].body, "fast");
}

TEST_F(HttpTest, ReceiverThatIsGoneIsSkippedAndAKeptOneLives) {
  Responder server({{"/", {Responder::answer(200, "")}}});
  // A Weak doesn't own, so until the pool is drained the pool alone keeps both receivers.
  const Weak<Receiver> gone = make<Receiver>();
  const Weak<Receiver> kept = make<Receiver>();
  host.http().send({server.address("/"), false, "", gone->callback(), nullptr});
  // The last field makes the request an owner of the receiver until the answer is given;
  // afterwards nobody holds it and the handle is empty.
  host.http().send({server.address("/"), false, "", kept->callback(), kept.get()});
  Pool::drain();
  EXPECT_FALSE(gone);
  ASSERT_TRUE(kept);
  settle();
  EXPECT_FALSE(kept);
}

// The first answer resets the client while it is delivering. The second request and the slow one
// are dropped unanswered, and pending() falls to 0, which lets settle() return.
TEST_F(HttpTest, ResetDropsEverythingEvenFromInsideAnAnswer) {
  Responder server({{"/", {Responder::answer(200, "")}}, {"/slow", {Responder::answer(200, ""), FOREVER}}});
  receiver->resets = true;
  send(server.address("/"));
  send(server.address("/"));
  send(server.address("/slow"));
  settle();
  EXPECT_EQ(receiver->answers.size(), 1);

  receiver->resets = false;
  send(server.address("/"));
  settle();
  EXPECT_EQ(receiver->answers.size(), 2) << "the client works on";
}

TEST_F(HttpTest, AnswersWaitWhileTheAppIsAway) {
  Responder server({{"/", {Responder::answer(200, "")}}});
  receiver->leaves = true;
  send(server.address("/"));
  settle();
  ASSERT_TRUE(host.isInBackground());
  send(server.address("/"));
  // The transfer goes on in the background, but deliver() holds the answer back and it stays
  // pending until the first frame in the foreground.
  EXPECT_TRUE(host.http().waitForAnswer(1min)) << "sent all the same";
  host.http().deliver();
  EXPECT_EQ(receiver->answers.size(), 1);
  EXPECT_EQ(host.http().pending(), 1);

  receiver->leaves = false;
  host.enterForeground();
  step();
  EXPECT_EQ(receiver->answers.size(), 2);
}

TEST_F(HttpTest, EndingWaitsForNoServer) {
  Responder server({{"/slow", {"", FOREVER}}});
  const auto start = std::chrono::steady_clock::now();
  {
    Http http;
    http.setTimeouts(PATIENCE, PATIENCE);
    // The loop below waits until the server has seen the request, so that the client is destroyed
    // while it is waiting for a reply. A minute is well under the 250 seconds of its timeout, so
    // passing means that the destructor didn't wait for that.
    http.send({server.address("/slow"), true, "", receiver->callback(), nullptr});
    while (server.requests().empty()) std::this_thread::sleep_for(1ms);
  }
  EXPECT_LT(std::chrono::steady_clock::now() - start, 1min);
}

}  // namespace
}  // namespace engine
