#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <string>

#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "engine/system/Random.h"
#include "tests/Folders.h"

namespace engine {

// An empty folder that goes with the test.
class TestFolder {
 public:
  TestFolder() : path(makeFolder("kelpmoor") + "/") {}
  ~TestFolder() { std::filesystem::remove_all(path); }
  TestFolder(const TestFolder&) = delete;
  TestFolder& operator=(const TestFolder&) = delete;

  std::string path;  // ends in "/"
};

// A host of its own for each test, with a running scene, a clock that only moves with the frames, and the
// repository's assets.
class HostTest : public testing::Test {
 protected:
  explicit HostTest(HostOptions options = {}) : host(withFolders(std::move(options))) {
    host.clock().set(1'700'000'000);
    host.random().seed(1);
    scene = create<Scene>();
    host.runScene(scene);
  }

  void step(int frames = 1) {
    for (int i = 0; i < frames; ++i) {
      host.clock().advance(FRAME_SECONDS);
      host.step();
    }
  }

  HostOptions withFolders(HostOptions options) const {
    options.assets.push_back(BINARY_DIR + "/assets");
    options.assets.push_back(SOURCE_DIR + "/assets");
    options.assets.push_back(SOURCE_DIR + "/tests/assets");
    if (options.profile.empty()) options.profile = folder.path;
    return options;
  }

  TestFolder folder;
  Host host;
  Ref<Scene> scene;
};

}  // namespace engine
