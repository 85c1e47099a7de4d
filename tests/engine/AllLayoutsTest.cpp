/*
 * Finds the game's layout files on disk and reads each by the name the game uses. One test watches
 * the log for complaints about a layout; the other lays each screen with a top bar out again at a
 * greater height and compares positions before and after. Both get their names from layouts(), so
 * a new file is covered without being listed.
 */
#include <algorithm>
#include <filesystem>

#include "engine/node/Layout.h"
#include "tests/Folders.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/LogLines.h"

namespace engine {
namespace {

class AllLayoutsTest : public HostTest {
 protected:
  // As the game names them.
  static std::vector<std::string> layouts() {
    namespace fs = std::filesystem;
    const fs::path assets = fs::path(SOURCE_DIR) / "assets";
    std::vector<std::string> names;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(assets / "ccb")) {
      fs::path file = fs::relative(entry.path(), assets);
      // The styles file is left out, as it isn't read as a screen of its own.
      if (file.extension() == ".layout" && file != "ccb/styles.layout")
        names.push_back(file.replace_extension(".ccbi").string());
    }
    return names;
  }
  static void collect(const Node* node, std::vector<const Node*>& all) {
    all.push_back(node);
    for (const auto& child : node->children()) collect(child, all);
  }
  static float middleOf(const Node* node) {
    return node->toScreen({node->size().width / 2, node->size().height / 2}).y;
  }
  static bool isTopBar(const Node* node) {
    const Size size = node->size();
    // The upper edge must lie exactly at the design height, so a bar even slightly lower isn't
    // taken for a top bar.
    return node->kind() == "slice" && size.width >= DESIGN.width && size.height < 100 &&
           node->toScreen({0, size.height}).y == DESIGN.height;
  }
};

// Reads each layout file of the game as the game does; the log says which line of which file is wrong.
TEST_F(AllLayoutsTest, CanBeRead) {
  for (const std::string& name : layouts()) {
    // Made anew for each name, so that a complaint is reported with the layout that caused it.
    const LogLines log;
    EXPECT_TRUE(readLayout(name)) << name;
    for (const std::string& line : LogLines::lines()) {
      EXPECT_EQ(line.find(".layout"), std::string::npos) << line;
    }
  }
}

TEST_F(AllLayoutsTest, ATopBarStaysAtTheTopWithAllThatLiesOnIt) {
  constexpr float higher = 200;
  int bars = 0;
  for (const std::string& name : layouts()) {
    const Ref<Node> root = readLayout(name);
    std::vector<const Node*> nodes;
    collect(root, nodes);
    const auto bar = std::ranges::find_if(nodes, isTopBar);
    if (bar == nodes.end()) continue;
    ++bars;
    const float lowest = DESIGN.height - (*bar)->size().height;
    // Keeps the nodes whose middle lies within the bar's height: with a bar 80 high, those in the
    // top 80 units.
    std::erase_if(nodes, [&](const Node* node) {
      const bool isGroup = node->kind() == "layer";  // as large as the screen, wherever its nodes are
      return isGroup || middleOf(node) < lowest || middleOf(node) > DESIGN.height;
    });
    // Measured before layOut() moves the same nodes; the reference in root keeps them alive
    // meanwhile.
    std::vector<float> before;
    for (const Node* node : nodes) before.push_back(middleOf(node));
    layOut(root, Size{DESIGN.width, DESIGN.height + higher});
    for (std::size_t i = 0; i < nodes.size(); ++i)
      EXPECT_EQ(middleOf(nodes[i]), before[i] + higher) << name << ": " << nodes[i]->name();
  }
  // Without this the test would pass even if isTopBar() matched nothing.
  EXPECT_GT(bars, 0);
}

}  // namespace
}  // namespace engine
