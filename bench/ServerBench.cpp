#include <benchmark/benchmark.h>

#include <filesystem>
#include <string>

#include "server/Game.h"
#include "server/Request.h"
#include "tests/Folders.h"
#include "tests/server/ClubRecord.h"

namespace {

// A player of a neighbours' club who comes back after a month. All that has happened meanwhile has to be
// worked out before the first answer.
void monthAway(benchmark::State& state) {
  const std::string file = std::filesystem::temp_directory_path() / "server-bench.db";
  std::filesystem::remove(file);
  double now = 1'800'000'000;
  server::Game game({.data = file,
                     .folder = SOURCE_DIR + "/server",
                     .assets = SOURCE_DIR + "/assets",
                     .defaultKey = "",
                     .storeKey = "",
                     .clock = [&] { return now; }});
  server::Store& store = game.store();
  server::Player player(store.create(), {});
  for (const auto& [name, value] : game.starter()) player.set(name, value);
  for (const auto& [name, value] : readyForClubs()) player.set(name, value);
  store.save(player);

  const std::string user = "<userId>" + std::to_string(player.id()) + "</userId>";
  const auto ask = [&](int opcode, const std::string& body) {
    const std::string text = "<wabri><header><opCode>" + std::to_string(opcode) +
                             "</opCode><lang>1</lang></header><body>" + body + "</body></wabri>";
    const server::Game::Reply reply = game.answer(server::Request(text));
    if (reply.document.find("<result>0</result>") == std::string::npos)
      state.SkipWithError(reply.note.c_str());
    return reply.document;
  };
  const auto login = [&] {
    ask(1075, "<userInfo>" + cipher::base64_encode("<xmlData>" + user + "</xmlData>") + "</userInfo>");
  };
  login();
  const std::string session = user + "<sessionId>" + store.value(player.id(), "sessionId") + "</sessionId>";
  ask(7011, session + "<search/>");
  ask(7021, session + "<frId>" + std::to_string(store.clubs().front().id) + "</frId>");
  for (auto _ : state) {
    now += 30 * 86400.0;
    login();
  }
  std::filesystem::remove(file);
}
BENCHMARK(monthAway)->Iterations(12)->Unit(benchmark::kMillisecond);

}  // namespace
