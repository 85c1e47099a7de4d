/*
 * Measures how long a popup of many nodes takes to be built from its layout text, and how long a
 * label takes to change its text and be measured. SetUp writes the layout and one small picture
 * into a temporary folder, starts a Host on it and makes the Screen whose members and selectors
 * the layout's names are bound to. Each timed reading is followed by an untimed step of the host,
 * which clears up behind it.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "engine/Host.h"
#include "engine/draw/PictureFile.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "engine/node/Layouts.h"

namespace engine {
namespace {

// A popup of 60 nodes as it is written by hand: panels, pictures, captions, buttons, a timeline.
std::string popupOf60() {
  // One layer, eleven rows of five nodes and four nodes at the end: 1 + 55 + 4 = 60. Row 3 stands
  // at 60 * 3 = 180 and has the labelName3 that Screen binds.
  std::string text = "layer layerPopup 1080x720\n";
  for (int i = 0; i < 11; ++i) {
    const std::string n = std::to_string(i);
    text += "  slice sprRow" + n + " 540," + std::to_string(60 * i) + " 760x56 popup/picture.png border=12\n";
    text += "    sprite sprIcon" + n + " 40,28 popup/picture.png scale=0.8\n";
    text += "    label labelName" + n + " 240,28 300x50 font=26 color=#503020 align=left \"Kimchi stew\"\n";
    text += "    label labelPrice" + n + " 520,28 font=24 color=#c0392b \"1,200\"\n";
    text += "    button btnBuy" + n + " 680,28 120x48 popup/picture.png press=buyClicked events=drag #" + n +
            "\n";
  }
  text += "  sprite sprGlow 540,360 popup/picture.png opacity=0\n  label 540,680 font=34 \"Menu\"\n";
  text += "  button btnClose 1010,680 popup/picture.png press=closeClicked\n  node nodeEffect\n";
  text += "timeline \"Default Timeline\" 0.5\n  sprGlow opacity 0:0 0.2:255 0.5:0\n";
  return text;
}

class Screen : public Object {
 public:
  Bindings bindings() {
    return Bindings()
        .member("btnClose", close)
        .member("sprGlow", glow)
        .member("labelName3", name)
        .selector("closeClicked", this, &Screen::clicked)
        .selector("buyClicked", this, &Screen::clicked);
  }
  void clicked(Object*, ButtonEvent) {}

  Weak<Button> close;
  Weak<Node> glow;
  Weak<Label> name;
};

class LayoutBench : public benchmark::Fixture {
 public:
  void SetUp(const benchmark::State&) override {
    const std::string folder = std::filesystem::temp_directory_path() / "kelpmoor-layout-bench";
    std::filesystem::create_directories(folder + "/ccb");
    std::filesystem::create_directories(folder + "/popup");
    std::ofstream(folder + "/ccb/popup60.layout") << popupOf60();
    writePng({32, 32, std::vector<std::uint32_t>(32 * 32, 0xFFFFFFFF)}, folder + "/popup/picture.png");
    HostOptions options;
    options.assets = {folder};
    options.profile = folder;
    host = std::make_unique<Host>(options);
    screen = make<Screen>();
    readLayout("ccb/popup60.ccbi");
  }
  void TearDown(const benchmark::State&) override {
    // The screen goes first, while the host that it was made under still stands.
    screen = nullptr;
    host = nullptr;
  }

  std::unique_ptr<Host> host;
  Ref<Screen> screen;
};

BENCHMARK_F(LayoutBench, Of60NodesTheFirstTime)(benchmark::State& state) {
  for (auto _ : state) {
    // A Layouts made on the spot has nothing left from earlier rounds, so find() starts from the
    // file. The nodes are then built by the second call.
    benchmark::DoNotOptimize(Layouts(host->files()).find("ccb/popup60.ccbi"));
    benchmark::DoNotOptimize(readLayout("ccb/popup60.ccbi", screen->bindings()));
    state.PauseTiming();
    // The step ends by draining the pool, so that nodes which only the pool still holds go without
    // being timed.
    host->step();
    state.ResumeTiming();
  }
}

BENCHMARK_F(LayoutBench, Of60NodesAgain)(benchmark::State& state) {
  for (auto _ : state) {
    benchmark::DoNotOptimize(readLayout("ccb/popup60.ccbi", screen->bindings()));
    state.PauseTiming();
    host->step();
    state.ResumeTiming();
  }
}

BENCHMARK_F(LayoutBench, LabelSetAndMeasured)(benchmark::State& state) {
  const Ref<Label> label = create<Label>("", 26);
  int gold = 0;
  for (auto _ : state) {
    // The number grows with each round, so setText gets a text that the label doesn't have yet.
    label->setText("골드 " + std::to_string(++gold) + " / 1,000,000");
    benchmark::DoNotOptimize(label->size());
  }
}

}  // namespace
}  // namespace engine
