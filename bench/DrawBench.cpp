#include <benchmark/benchmark.h>

#include <cmath>
#include <filesystem>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/node/Shapes.h"
#include "engine/node/Sprite.h"

namespace engine {
namespace {

// An isometric tile: a diamond with soft edges in an otherwise empty picture.
Picture tile(int width, int height, std::uint32_t color) {
  Pixels pixels{width, height, {}};
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const double away = std::abs(2 * (x + 0.5) / width - 1) + std::abs(2 * (y + 0.5) / height - 1);
      const auto alpha = static_cast<unsigned>(std::clamp((1 - away) * height / 2 + 0.5, 0.0, 1.0) * 255);
      unsigned pixel = alpha << 24;
      for (int shift = 0; shift < 24; shift += 8) pixel |= (color >> shift & 255) * alpha / 255 << shift;
      pixels.data.push_back(pixel);
    }
  }
  const auto w = static_cast<float>(width);
  const auto h = static_cast<float>(height);
  return {make<Texture>(std::move(pixels)), {0, 0, w, h}, "tile"};
}

HostOptions options(Size frame, bool canvas) {
  HostOptions result;
  result.frame = frame;
  result.canvas = canvas;
  result.profile = std::filesystem::temp_directory_path().string() + "/";
  return result;
}

// A room of overlapping tiles that fills the screen, on a map layer of the given scale and rotation.
Node* room(Host& host, int sprites, float scale, float degrees) {
  const Picture light = tile(140, 70, 0x80c0f0);
  const Picture dark = tile(140, 70, 0x4070a0);
  Node* map = create<Layer>();
  map->setScale(scale);
  map->setRotation(degrees);
  const Size visible = host.visibleSize();
  const int columns = 25;
  for (int i = 0; i < sprites; ++i) {
    auto* sprite = create<Sprite>(i % 2 ? light : dark);
    sprite->setPosition(
        static_cast<float>(i % columns) * visible.width / scale / columns,
        static_cast<float>(i / columns * columns) * visible.height / scale / static_cast<float>(sprites));
    map->addChild(sprite);
  }
  return map;
}

// Everything moves, so everything is drawn. The CPU time is that of all cores.
void drawnFrame(benchmark::State& state) {
  const Size frame{static_cast<float>(state.range(0)), static_cast<float>(state.range(1))};
  Host host(options(frame, true));
  Scene* scene = create<Scene>();
  host.runScene(scene);
  Node* map = room(host, 800, static_cast<float>(state.range(2)) / 100, static_cast<float>(state.range(3)));
  scene->addChild(map);
  for (auto _ : state) {
    map->setX(1 - map->x());
    host.step();
  }
}
BENCHMARK(drawnFrame)
    ->ArgNames({"width", "height", "scale%", "degrees"})
    ->Args({1080, 720, 100, 0})
    ->Args({1080, 720, 75, 0})
    ->Args({1080, 720, 40, 0})
    ->Args({1080, 720, 150, 0})
    ->Args({1080, 720, 100, 10})
    ->Args({2400, 1080, 100, 0})
    ->MeasureProcessCPUTime()
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

void walkWithoutDrawing(benchmark::State& state) {
  Host host(options({1080, 720}, false));
  Scene* scene = create<Scene>();
  host.runScene(scene);
  struct Stepping : Layer {
    bool init() {
      useDrawStep();
      startUpdate();
      return true;
    }
  };
  // Thirty screens' worth of groups; each node is stepped, and each group has a draw step.
  for (int group = 0; group < 30; ++group) {
    Node* layer = create<Stepping>();
    scene->addChild(layer);
    for (int i = 0; i < 99; ++i) {
      auto* sprite = create<Sprite>();
      sprite->startUpdate();
      layer->addChild(sprite);
    }
  }
  for (auto _ : state) host.step();
}
BENCHMARK(walkWithoutDrawing)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
