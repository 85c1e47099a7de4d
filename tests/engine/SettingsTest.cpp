/*
 * Checks that settings survive the way to the disk and back, and that a damaged file costs as
 * little as possible. The tests save through one Settings or write raw bytes to the path, then
 * read with a fresh Settings, so that values come from the disk and not from memory. The log lines
 * are part of the result: damage is reported, a good file is read in silence.
 */
#include "engine/system/Settings.h"

#include "engine/system/Files.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/LogLines.h"

namespace engine {
namespace {

using namespace std::string_literals;

class SettingsTest : public testing::Test {
 public:
  LogLines log;
  TestFolder folder;
  // Built from folder, which therefore has to be declared first. Nothing here creates "new
  // folder", so save() and writeWhole() must manage without it.
  const std::string path = folder.path + "new folder/settings";
};

TEST_F(SettingsTest, ValuesComeBackFromTheDisk) {
  // Each text is used in the key as well, so "=", line ends, backslashes, zero bytes and outer
  // spaces must survive on both sides. The s suffix keeps "a\0b" from ending at its zero.
  const std::string texts[] = {"", "키친 = 부엌", "two\nlines\r\n", "back\\slash\\n", "a\0b"s, " edges "};
  {
    Settings settings(path);
    for (const std::string& text : texts) settings.setText("key=" + text, text);
    settings.setInt("lowest", -2147483648);
    settings.setText("removed", "x");
    settings.remove("removed");
    EXPECT_TRUE(settings.save());
  }
  const Settings settings(path);
  for (const std::string& text : texts) EXPECT_EQ(settings.getText("key=" + text, "missing"), text);
  EXPECT_EQ(settings.getInt("lowest"), -2147483648);
  EXPECT_EQ(settings.getText("removed", "missing"), "missing");
  EXPECT_EQ(settings.getInt("key= edges ", 7), 7) << "no number";
  EXPECT_TRUE(log.lines().empty());
}

TEST_F(SettingsTest, DamagedLinesCostOnlyThemselves) {
  // The last line has no line end, so its 123 could be the beginning of a longer number; it counts
  // as missing. All the damage together gives a single log line.
  ASSERT_TRUE(writeWhole(path, "gold=12\nno value\nbad=\\x\nzero=\0\0\ncash=5\n=none\ncut=123"s));
  Settings settings(path);
  EXPECT_EQ(log.lines().size(), 1);
  EXPECT_EQ(settings.getInt("gold"), 12);
  EXPECT_EQ(settings.getInt("cash"), 5);
  for (const char* key : {"bad", "zero", "cut"})
    EXPECT_EQ(settings.getText(key, "missing"), "missing") << key;

  EXPECT_TRUE(settings.save());
  log.lines().clear();
  EXPECT_EQ(Settings(path).getInt("gold"), 12);
  EXPECT_TRUE(log.lines().empty());
}

TEST_F(SettingsTest, ADamagedFileLosesNothing) {
  const std::string whole = "gold=12\nuserId=abc\n";
  const auto restore = [&] {
    std::filesystem::remove_all(path);
    Settings settings(path);
    settings.setInt("gold", 12);
    settings.setText("userId", "abc");
    ASSERT_TRUE(settings.save());
  };
  // The second text is well formed line by line and yet lacks userId, so checking single lines
  // isn't enough to notice the loss. The last one has the right length, 19 bytes, but holds only
  // zeros.
  for (const std::string& damaged :
       {""s, "gold=12\n"s, "gold=12\nuserI"s, "gold=12\nuserId=a"s, std::string(whole.size(), '\0')}) {
    SCOPED_TRACE(damaged);
    restore();
    ASSERT_TRUE(writeWhole(path, damaged));
    Settings settings(path);
    EXPECT_EQ(settings.getInt("gold"), 12);
    EXPECT_EQ(settings.getText("userId"), "abc");
    EXPECT_TRUE(settings.save());
    EXPECT_EQ(readWhole(path), whole);
  }
  restore();
  std::filesystem::remove(path);
  std::filesystem::create_directory(path);
  Settings settings(path);
  EXPECT_EQ(settings.getText("userId"), "abc") << "a folder in its place";
  EXPECT_TRUE(settings.save());
}

TEST_F(SettingsTest, WhatCouldntBeReadIsKept) {
  for (const char* damaged : {"userId", "gold"}) {
    ASSERT_TRUE(writeWhole(path, damaged));
    EXPECT_TRUE(Settings(path).save());
  }
  // The second damaged file gets a name of its own instead of replacing the first.
  EXPECT_EQ(readWhole(path + ".damaged"), "userId");
  EXPECT_EQ(readWhole(path + ".damaged2"), "gold");
}

TEST_F(SettingsTest, WhatIsSavedBesideTheFramesIsThereInTheEnd) {
  {
    Settings settings(path);
    for (int gold = 1; gold <= 20; ++gold) {
      settings.setInt("gold", gold);
      settings.saveSoon();
    }
  }
  // The block above ends without save(), so the Settings must have written the latest value, 20,
  // by the time it is gone.
  EXPECT_EQ(Settings(path).getInt("gold"), 20);
  Settings settings(path);
  settings.setInt("gold", 21);
  settings.saveSoon();
  settings.setInt("gold", 22);
  // The 21 may still be on its way to the disk here; it must not land on top of the 22.
  EXPECT_TRUE(settings.save());
  EXPECT_EQ(Settings(path).getInt("gold"), 22);
}

TEST_F(SettingsTest, SavingWhereNothingCanBeWrittenSaysSo) {
  // /dev/null is no folder, so no file can be made below it, whatever rights the user has.
  Settings settings("/dev/null/settings");
  EXPECT_FALSE(settings.save());
  EXPECT_EQ(log.lines().size(), 1);
}

}  // namespace
}  // namespace engine
