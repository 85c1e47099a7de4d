/*
 * Measures a frame with a hundred animated figures, once with just the host's step and once with a
 * picture drawn after it, so that the difference is the cost of drawing. Crowd sets up the host
 * and its scene for both.
 */
#include <benchmark/benchmark.h>

#include <string>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/skeleton/Skeleton.h"
#include "tests/Folders.h"

namespace engine {
namespace {

constexpr int FIGURES = 100;

// A restaurant's crowd, walking.
struct Crowd {
  Crowd() : host(options()) {
    const Ref<Scene> scene = create<Scene>();
    host.runScene(scene);
    const Ref<SkeletonData> people = create<SkeletonData>("char_f.json", "char.atlas");
    for (int i = 0; i < FIGURES; ++i) {
      auto* figure = create<Skeleton>(people);
      // Five rows of twenty: figure 47 stands at x = 50 + 7 * 50 = 400 and y = 20 + 2 * 120 = 260.
      // Those with odd numbers are mirrored.
      figure->setPosition(static_cast<float>(50 + i % 20 * 50), static_cast<float>(20 + i / 20 * 120));
      figure->setScaleX(i % 2 ? -1 : 1);
      figure->setAnimation(0, "move", true);
      scene->addChild(figure);
    }
  }

  static HostOptions options() {
    HostOptions result;
    result.assets = {BINARY_DIR + "/assets", SOURCE_DIR + "/assets"};
    return result;
  }

  Host host;
};

void frameOf100FiguresNotDrawn(benchmark::State& state) {
  Crowd crowd;
  for (auto _ : state) crowd.host.step();
}
BENCHMARK(frameOf100FiguresNotDrawn)->Unit(benchmark::kMicrosecond);

void frameOf100FiguresDrawn(benchmark::State& state) {
  Crowd crowd;
  for (auto _ : state) {
    crowd.host.step();
    benchmark::DoNotOptimize(crowd.host.picture());
  }
}
BENCHMARK(frameOf100FiguresDrawn)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
