/*
 * Builds a folder of data files with a list of their checksums and checks that the game notices an
 * altered file or a wrong list. The folder and its list are written before the game is created,
 * which gets the folder as its assets and the key as a device value. After that each check loads
 * the list anew and compares.
 */
#include "common/CrcManager.h"

#include <fstream>
#include <sstream>

#include "cipher/Signature.h"
#include "tests/game/GameFixture.h"

namespace {

// The list is made with this key and the game is given the same one; with two different keys even
// unaltered files would fail.
constexpr const char* KEY = "Kelpmoor";

// An installation's data files, each with its own name as its content, and the list of their checksums.
class Installation {
 public:
  Installation() {
    constexpr std::pair<const char*, const char*> folders[] = {
        {"cook/", "food food_upgrade ingredient social_food truck_food"},
        {"deco/deco", "00 01 02 03 04 05 06 07 10 11 12 13 14 15 16 20 21 22 23 24 28 30 31 32 33 34"},
        {"etc/",
         "cashier_upgrade chef_upgrade deco_upgrade drone_upgrade food_storage_upgrade food_store_upgrade "
         "food_truck_upgrade franchise_upgrade gacha_upgrade grade manager_upgrade pantry_upgrade "
         "pet_upgrade "
         "server_upgrade"},
        {"fooddeco/", "bdeco"},
        {"quest/", "achievement. mission. mission_fr."},
        {"character/",
         "cashier_m cashier_w chef_00 chef_01 chef_02 chef_03 chef_04 chef_05 chef_06 chef_07 chef_08 "
         "server_m server_m_info2. server_w server_w_info2. manager_m manager_w"}};
    for (const auto& [folder, words] : folders) {
      std::istringstream names(words);
      // So "food" in "cook/" becomes info/cook/food_info.xml, and "mission." in "quest/" becomes
      // info/quest/mission.xml. The order of the 66 names matters, since the check expects the
      // list in this order.
      for (std::string name; names >> name;) {
        // A name with a full stop is complete.
        files.push_back("info/" + std::string(folder) + name + (name.ends_with('.') ? "xml" : "_info.xml"));
      }
    }
    for (const std::string& file : files) write(file, file);
    writeList(files);
  }

  void write(const std::string& file, const std::string& content) {
    // Opening a stream for writing doesn't create missing folders.
    std::filesystem::create_directories(std::filesystem::path(data.path + file).parent_path());
    std::ofstream(data.path + file) << content;
  }
  void writeList(const std::vector<std::string>& listed) {
    std::string list = "<crc>";
    for (const std::string& file : listed) {
      // The checksum is taken from the name, because the name is also the content. A file
      // rewritten with anything else no longer fits its entry.
      list += "<crcinfo filename='" + file + "' crc='" + cipher::getEncCrc(file, KEY) + "'/>";
    }
    write("info/crc.xml", list + "</crc>");
  }
  engine::HostOptions options() const {
    engine::HostOptions options;
    options.assets = {data.path};
    options.device["defaultKey"] = KEY;
    return options;
  }

  engine::TestFolder data;
  std::vector<std::string> files;
};

// The list as the build makes it, in an installation with another key.
class OtherKeyTest : public GameTest {
 protected:
  OtherKeyTest() : GameTest({.device = {{"defaultKey", "OtherKey"}}}) {}
};

TEST_F(OtherKeyTest, TheAppsOwnFilesAreStillKnown) {
  game->crcManager->Init();
  EXPECT_TRUE(game->crcManager->checkCrc());
}

// The order of the base classes matters: Installation is constructed first, so its files and list
// are there when options() is called for GameTest.
class CrcTest : public Installation, public GameTest {
 protected:
  CrcTest() : GameTest(options()) {}

  bool isIntact() {
    game->crcManager->Init();
    return game->crcManager->checkCrc();
  }
};

TEST_F(CrcTest, AnyAlteredFileIsFound) {
  EXPECT_TRUE(isIntact());
  for (const std::string& file : {files.front(), files.back()}) {
    // A single added space must be enough, in the first file as in the last. The file is then
    // restored, so that the next round has only one altered file.
    write(file, file + " ");
    EXPECT_FALSE(isIntact()) << file;
    write(file, file);
  }
  EXPECT_TRUE(isIntact());
}

TEST_F(CrcTest, TheListIsCompleteAndInOrder) {
  std::vector<std::string> listed = files;
  // Both entries stay correct in themselves; only their order is wrong.
  std::swap(listed[3], listed[40]);
  writeList(listed);
  EXPECT_FALSE(isIntact());
  listed = files;
  listed.push_back(files.back());
  writeList(listed);
  EXPECT_FALSE(isIntact());
  // The list has 67 entries after the duplicate was added. Cutting it to 65 leaves out the last of
  // the 66 files.
  listed.resize(65);
  writeList(listed);
  EXPECT_FALSE(isIntact());
}

}  // namespace
