/*
 * Checks that unpacking an archive writes its folders and files, refuses entries that would land
 * outside the target folder, and reports a damaged or absent archive as failure. Each test writes
 * a small zip into its own temporary folder, unpacks it to a subfolder and looks at the disk and
 * at the shared Unpacking state.
 */
#include "title/Unpacker.h"

#include <fstream>
#include <utility>
#include <vector>

#include "tests/engine/Fixture.h"
#include "tests/game/Archive.h"

namespace {

using Entries = std::vector<std::pair<std::string, std::string>>;

class UnpackerTest : public testing::Test {
 protected:
  std::string archive(const Entries& entries) const {
    const std::string path = folder.path + "assets.zip";
    writeArchive(path, entries);
    return path;
  }
  bool unpackAll(const Entries& entries) {
    return unpack(archive(entries), folder.path + "in/assets", state);
  }

  // Every file below the test's folder, the archive aside.
  std::vector<std::string> files() const {
    // Lists regular files only, so a stray empty folder has to be looked for separately.
    std::vector<std::string> found;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder.path)) {
      const std::string path = file.path().string().substr(folder.path.size());
      if (file.is_regular_file() && path != "assets.zip") found.push_back(path);
    }
    return found;
  }

  engine::TestFolder folder;
  Unpacking state;
};

TEST_F(UnpackerTest, WritesFoldersAndFiles) {
  const std::string large(100'000, 'x');
  ASSERT_TRUE(unpackAll({{"info/", ""}, {"info/deep/shop.xml", large}}));
  EXPECT_EQ(state.unpacked, 2);
  std::ifstream file(folder.path + "in/assets/info/deep/shop.xml");
  EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}), large);
  // The same state is used again: an empty archive succeeds and sets the entry count back to 0.
  EXPECT_TRUE(unpackAll({}));
  EXPECT_EQ(state.entries, 0);
}

TEST_F(UnpackerTest, NoEntryLeavesTheFolder) {
  for (const std::string& name : {std::string("../out.txt"), std::string("a/../../out.txt"),
                                  folder.path + "out.txt", std::string("../out/"), std::string(600, 'n')}) {
    EXPECT_FALSE(unpackAll({{name, "bad"}})) << name;
    EXPECT_TRUE(files().empty()) << files()[0];
    // The entry "../out/" is a folder, which files() would miss; from in/assets it would become
    // in/out.
    EXPECT_FALSE(std::filesystem::exists(folder.path + "in/out")) << name;
  }
  // Dots in a name lead nowhere.
  EXPECT_TRUE(unpackAll({{"..a/b..", "good"}}));
}

TEST_F(UnpackerTest, ADamagedArchiveIsNoSuccess) {
  const std::string path = archive({{"a.txt", "some text that is long enough"}});
  std::fstream file(path, std::ios::in | std::ios::out | std::ios::binary);
  // A zip entry's local header takes 30 bytes and this name 5, so without an extra field offset 40
  // lies in the entry's data.
  file.seekp(40);
  file.write("????", 4);
  file.close();
  EXPECT_FALSE(unpack(path, folder.path + "in", state));
  EXPECT_FALSE(unpack(folder.path + "none.zip", folder.path + "in", state));
}

}  // namespace
