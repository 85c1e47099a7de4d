#include "app/Profile.h"

#include <filesystem>

#include "app/Trouble.h"
#include "engine/system/Settings.h"
#include "tests/engine/Fixture.h"

namespace app {
namespace {

TEST(ProfileTest, EveryServerHasItsOwnAccounts) {
  const engine::TestFolder folder;
  const std::string path = folder.path + "settings";
  // As at each start; then the game signs in as `account`.
  const auto visit = [&](const std::string& server, const std::string& account) {
    engine::Settings settings(path);
    chooseAccounts(settings, server, OWN_SERVER);
    const std::string known = settings.getText("userId");
    settings.setText("userId", account);
    settings.save();
    return known;
  };
  {
    engine::Settings older(path);
    older.setText("userId", "mine");
    older.save();
  }
  EXPECT_EQ(visit("play.example", "guest"), "");
  EXPECT_EQ(visit("other.example", "stranger"), "");
  EXPECT_EQ(visit(OWN_SERVER, "mine"), "mine");
  EXPECT_EQ(visit("play.example", "guest"), "guest");
  EXPECT_EQ(visit("other.example", ""), "stranger");
  EXPECT_EQ(visit("other.example", ""), "") << "the server doesn't know it any more";
  EXPECT_EQ(visit(OWN_SERVER, "mine"), "mine");
}

TEST(ProfileTest, AServerIsKnownByItsHost) {
  for (const auto& [address, host] :
       {std::pair("http://127.0.0.1:8080", "127.0.0.1"), std::pair("http://127.0.0.1:9090/", "127.0.0.1"),
        std::pair("https://Play.Example", "play.example"), std::pair("http://[::1]:80/x", "[::1]"),
        std::pair("http://[::1]", "[::1]"), std::pair("play.example:80", "play.example")})
    EXPECT_EQ(hostOf(address), host) << address;
}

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
