#include <filesystem>

#include "engine/node/Layout.h"
#include "tests/Folders.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/LogLines.h"

namespace engine {
namespace {

using AllLayoutsTest = HostTest;

// Reads each layout file of the game as the game does; the log says which line of which file is wrong.
TEST_F(AllLayoutsTest, CanBeRead) {
  namespace fs = std::filesystem;
  const fs::path assets = fs::path(SOURCE_DIR) / "assets";
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(assets / "ccb")) {
    const fs::path file = fs::relative(entry.path(), assets);
    if (file.extension() != ".layout") continue;
    const LogLines log;
    if (file != "ccb/styles.layout") {
      EXPECT_TRUE(readLayout(fs::path(file).replace_extension(".ccbi").string())) << file;
    }
    for (const std::string& line : LogLines::lines()) {
      EXPECT_EQ(line.find(".layout"), std::string::npos) << line;
    }
  }
}

}  // namespace
}  // namespace engine
