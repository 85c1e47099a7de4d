/*
 * Times how a new game server answers one player's request when a month has passed since the
 * stored state was made.
 */
#include <benchmark/benchmark.h>

#include "bench/Neighbourhood.h"

namespace {

constexpr std::int64_t MONTH = 30 * 86'400;

// What the neighbours have done meanwhile is worked out first.
void friendsAfterAMonth(benchmark::State& state) {
  Neighbourhood neighbourhood;
  neighbourhood.now += MONTH;
  const server::Request request("<wabri><header><opCode>2017</opCode><lang>1</lang></header><body><userId>" +
                                std::to_string(neighbourhood.player) + "</userId></body></wabri>");
  std::size_t length = 0;
  for (auto _ : state) {
    state.PauseTiming();
    // The file is put back before the game opens it, so that each round has the whole month to
    // work out.
    neighbourhood.beginAnew();
    server::Game game(neighbourhood.settings());
    state.ResumeTiming();
    length = game.answer(request).document.size();
  }
  state.counters["bytes"] = static_cast<double>(length);
}
BENCHMARK(friendsAfterAMonth)->Unit(benchmark::kMillisecond);

}  // namespace
