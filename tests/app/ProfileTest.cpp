#include "app/Profile.h"

#include <filesystem>

#include "app/Trouble.h"
#include "tests/engine/Fixture.h"

namespace app {
namespace {

TEST(ProfileTest, WhatCantBeUsedIsNamed) {
  const auto complaint = [](const std::string& path) -> std::string {
    try {
      const Profile profile(path);
      return "";
    } catch (const Trouble& trouble) {
      return trouble.what();
    }
  };
  EXPECT_TRUE(complaint("/proc/self/kelpmoor").starts_with("can't write /proc/self/kelpmoor: "));

  // Whoever runs the tests may read every file, but nobody follows a link to itself.
  const engine::TestFolder folder;
  const std::string mine = folder.path + "mine";
  const std::string settings = mine + "/settings";
  std::filesystem::create_directory(mine);
  std::filesystem::create_symlink("settings", settings);
  EXPECT_TRUE(complaint(mine).starts_with("can't read " + settings + ": "));
  EXPECT_TRUE(std::filesystem::is_symlink(settings));
}

}  // namespace
}  // namespace app
