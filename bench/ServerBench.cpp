/*
 * Measures requests that leave the game server much to catch up on: a login after a month, a
 * request after many accounts were deleted, and the first login after a contest week. Served holds
 * a game on a fresh database with one player who is already logged in, and its clock is the plain
 * number `now`, which the benchmarks move forward by hand. ask() wraps a body into a request and
 * stops the benchmark if the answer isn't a success, so a refusal can't pass for a fast answer.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <string>

#include "Classes/rules/Contests.h"
#include "Classes/rules/Week.h"
#include "server/Club.h"
#include "server/Game.h"
#include "server/Request.h"
#include "server/requests/Contests.h"
#include "tests/Folders.h"
#include "tests/server/ClubRecord.h"

namespace {

// The server with one player, who asks and is granted.
class Served {
 public:
  explicit Served(benchmark::State& state) : m_state(state) {
    // The values for clubs come second, so they win where both have the same name. The player is
    // saved before the login, which works on the stored one.
    for (const auto& [name, value] : game.starter()) player.set(name, value);
    for (const auto& [name, value] : readyForClubs()) player.set(name, value);
    store.save(player);
    login();
  }
  ~Served() { std::filesystem::remove(m_file); }

  void ask(int opcode, const std::string& body) {
    const std::string text = "<wabri><header><opCode>" + std::to_string(opcode) +
                             "</opCode><lang>1</lang></header><body>" + body + "</body></wabri>";
    const server::Game::Reply reply = game.answer(server::Request(text));
    if (reply.document.find("<result>0</result>") == std::string::npos)
      m_state.SkipWithError(reply.note.c_str());
  }
  void login() {
    ask(1075, "<userInfo>" + cipher::base64_encode("<xmlData>" + m_user + "</xmlData>") + "</userInfo>");
  }
  // The id is read from the store, where the login has left it; `player` here doesn't have it.
  std::string session() {
    return m_user + "<sessionId>" + store.value(player.id(), "sessionId") + "</sessionId>";
  }

 private:
  static std::string emptyFile() {
    const std::string file = std::filesystem::temp_directory_path() / "server-bench.db";
    std::filesystem::remove(file);
    return file;
  }

  benchmark::State& m_state;
  // The members are made in this order: an old file is gone before the game opens it, `now` has
  // its value before the game's clock can read it, and the player has a number before m_user is
  // put together.
  const std::string m_file = emptyFile();

 public:
  double now = 1'800'000'000;
  server::Game game{{.data = m_file,
                     .folder = SOURCE_DIR + "/server",
                     .assets = SOURCE_DIR + "/assets",
                     .defaultKey = "",
                     .storeKey = "",
                     .clock = [this] { return now; }}};
  server::Store& store = game.store();
  server::Player player{store.create(), {}};

 private:
  const std::string m_user = "<userId>" + std::to_string(player.id()) + "</userId>";
};

// A player of a neighbours' club who comes back after a month. All that has happened meanwhile has to be
// worked out before the first answer.
void monthAway(benchmark::State& state) {
  Served served(state);
  const std::string session = served.session();
  served.ask(7011, session + "<search/>");
  // A club must be in the store by now, for front() to have one.
  served.ask(7021, session + "<frId>" + std::to_string(served.store.clubs().front().id) + "</frId>");
  for (auto _ : state) {
    // The clock isn't set back, so each round adds a new month: twelve rounds cover 360 days.
    served.now += 30 * 86400.0;
    served.login();
  }
}
BENCHMARK(monthAway)->Iterations(12)->Unit(benchmark::kMillisecond);

// One request of somebody who plays, while so many others have deleted their accounts today.
void othersHaveLeft(benchmark::State& state) {
  Served served(state);
  {
    server::Store::Transaction transaction(served.store);
    for (int i = 0; i < state.range(0); ++i) {
      server::Player gone(served.store.create(), {});
      gone.set("level", "1");
      // Cast to a whole number first, since to_string of a double would append six decimals.
      gone.set("deletedAt", std::to_string(static_cast<long>(served.now)));
      served.store.save(gone);
    }
    transaction.commit();
  }
  const std::string session = served.session();
  for (auto _ : state) served.ask(3009, session + "<noti>1</noti>");
}
BENCHMARK(othersHaveLeft)->Arg(0)->Arg(5000)->Unit(benchmark::kMicrosecond);

// --- Thousands of players, each in a club

constexpr int CROWD = 20'000;
// 20,000 players in 800 clubs make 25 members each.
constexpr int CLUBS = 800;

void letThemIn(Served& served) {
  const auto now = static_cast<std::int64_t>(served.now);
  std::vector<server::Club> clubs(CLUBS, {.founded = now, .livedUntil = now, .week = rules::weekOf(now)});
  // A single transaction for the whole crowd, instead of one for each save.
  server::Store::Transaction transaction(served.store);
  for (int i = 0; i < CROWD; ++i) {
    server::Player player(served.store.create(), {});
    for (const auto& [name, value] : served.player.values()) player.set(name, value);
    served.store.save(player);
    // The first 800 players each lead a club, and the later ones join in turn: players 0, 800 and
    // 1600 are all in club 0, with 0 at its head.
    clubs[i % CLUBS].members.push_back(
        {.player = player.id(), .role = i < CLUBS ? server::CEO : server::MEMBER, .since = now});
  }
  for (server::Club& club : clubs) served.store.save(club);
  transaction.commit();
}

// Everybody has a result in every contest.
void playAWeek(Served& served) {
  // Taken before the clock moves on below, so that the results belong to the week that is then
  // over.
  const auto now = static_cast<std::int64_t>(served.now);
  server::Store::Transaction transaction(served.store);
  for (const std::int64_t one : served.store.everyNumber()) {
    server::Player player(one, {});
    player.set("contestWeek", rules::weekOf(now));
    // The results are scattered but the same in each run: number 1 gets 7919, number 2 gets 15,838
    // - 10,007 = 5831. Numbers that are 10,007 apart tie.
    for (const int floor : {0, 1})
      for (int contest = 0; contest < rules::CONTESTS; ++contest)
        player.set(server::resultOfWeek(floor, static_cast<rules::Contest>(contest)), one * 7919 % 10'007);
    served.store.save(player);
  }
  transaction.commit();
  served.now += rules::WEEK;
}

// It is answered once all prizes of the last one are paid.
void firstRequestOfAWeek(benchmark::State& state) {
  Served served(state);
  letThemIn(served);
  for (auto _ : state) {
    // Filling in the results is left out, so that just the login that follows the week's end is
    // timed.
    state.PauseTiming();
    playAWeek(served);
    state.ResumeTiming();
    served.login();
  }
}
BENCHMARK(firstRequestOfAWeek)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
