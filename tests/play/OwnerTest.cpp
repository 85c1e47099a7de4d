/*
 * Runs the whole program once per visit, with a profile folder and either the game's own server or
 * one started by hand on a given players' file. Between the visits the tests copy, move and swap
 * these files, then check whose restaurant opens. begin() makes a newcomer, goOn() expects a known
 * one by name and expectNobody() the start screen; all of them go through play(). Profiles and
 * files live in one test folder, and what a visit leaves there is the starting point of the next.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "Classes/AppDelegate.h"
#include "app/LocalServer.h"
#include "app/Options.h"
#include "app/Program.h"
#include "tests/Folders.h"
#include "tests/engine/Fixture.h"

namespace {

// The whole program with real servers, their players' files moved about as their owners do.
class OwnerTest : public testing::Test {
 protected:
  // Nobody is known there, and somebody begins. Two letters make a name.
  void begin(const std::string& profile, const std::string& name, const std::string& data = "") {
    std::string script = app::readNamedFile(SOURCE_DIR + "/tests/play/new_player.play");
    const std::string usual = "미나";
    // Puts the name in place of each occurrence of the usual one. The search starts from the front
    // every time, so the new name must not contain the old one, or the loop wouldn't end.
    for (std::size_t at; (at = script.find(usual)) != script.npos;) script.replace(at, usual.size(), name);
    play(profile, data, script);
  }
  void deleteAccount(const std::string& profile) {
    play(profile, "",
         "wait myShop 20\nframes 60\n" + app::readNamedFile(SOURCE_DIR + "/tests/play/delete_account.play"));
  }
  void expectNobody(const std::string& profile) { play(profile, "", "wait btnStart 20\nexpect-not myShop"); }
  // The restaurant opens by itself.
  void goOn(const std::string& profile, const std::string& name, const std::string& data = "") {
    play(profile, data, "wait myShop 20\nexpect-state nickName \"" + name + " 미\"");
  }
  // Makes the folder of the target first, since copy_file() doesn't, and replaces a file that is
  // there.
  void copy(const std::string& from, const std::string& to) {
    std::filesystem::create_directories(std::filesystem::path(folder.path + to).parent_path());
    std::filesystem::copy_file(folder.path + from, folder.path + to,
                               std::filesystem::copy_options::overwrite_existing);
  }
  // The file is gone from its old place afterwards, and one at the new place is replaced.
  void move(const std::string& from, const std::string& to) {
    std::filesystem::rename(folder.path + from, folder.path + to);
  }

  engine::TestFolder folder;

 private:
  // `data`: the players' file of a server that was started by hand; none for the game's own.
  void play(const std::string& profile, const std::string& data, const std::string& script) {
    // A failure is reported with the profile, the players' file and the last line of the script,
    // which is mostly the expectation. The script needs a line break for that.
    SCOPED_TRACE(profile + " " + data + ": " + script.substr(script.rfind('\n')));
    m_now += 10;
    std::vector<std::string> arguments{
        "--headless",          "--time",   std::to_string(m_now),      "--profile",
        folder.path + profile, "--script", folder.path + "script.play"};
    // The path of the script is still the last argument here; the server's address is added below.
    // The unnamed stream closes at the end of the statement, so the file is complete before the
    // game reads it.
    std::ofstream(arguments.back()) << script << "\n";
    // Lives until play() returns and so outlasts the game that talks to it.
    std::unique_ptr<app::LocalServer> byHand;
    if (!data.empty()) {
      byHand = std::make_unique<app::LocalServer>(
          BINARY_DIR + "/gameserver",
          std::vector<std::string>{"--data", folder.path + data, "--files", serverFiles(), "--game-time"});
      arguments.insert(arguments.end(), {"--server", byHand->url()});
    }
    const app::Game game{.make = [] { return std::make_unique<AppDelegate>(); },
                         .assets = {BINARY_DIR + "/assets", SOURCE_DIR + "/assets"}};
    EXPECT_EQ(app::run(arguments, game), 0);
  }

  // By the machine's clock, minutes might pass between two visits, or a day begin.
  int m_now = 1'800'000'000;
};

// "whole" has a copy of the entire profile, "alone" just the players' file, and "tried" had a
// player of its own before the file was replaced. The last two are opened twice, as the second
// visit has to cope with what the first one wrote.
TEST_F(OwnerTest, ACopyOpensTheRestaurantAlsoWithThePlayersFileAlone) {
  begin("home", "Mi");
  std::filesystem::copy(folder.path + "home", folder.path + "whole");
  begin("tried", "Ju");
  for (const char* other : {"alone", "tried"}) copy("home/server.db", std::string(other) + "/server.db");
  for (const char* other : {"whole", "alone", "alone", "tried", "tried"}) goOn(other, "Mi");
}

// The server by hand uses the file in the profile folder, the same place where the game's own
// server finds it at the end. Gi is in that file as well and must still get in after Mi's account
// is deleted.
TEST_F(OwnerTest, ADeletedAccountComesBackWithYesterdaysFileAndOpensNobodyElses) {
  std::filesystem::create_directory(folder.path + "home");
  begin("home", "Mi", "home/server.db");
  begin("guest", "Gi", "home/server.db");
  copy("home/server.db", "yesterday.db");
  deleteAccount("home");
  expectNobody("home");
  goOn("guest", "Gi", "home/server.db");
  move("yesterday.db", "home/server.db");
  goOn("home", "Mi");
}

// One profile meets two players' files in turn. Mi's opens when it is back in place, and Ju's
// still opens from a server by hand, so beginning anew must not cost the profile its access to the
// first.
TEST_F(OwnerTest, TheOwnServerWithoutItsFileForAWhileCostsNothing) {
  begin("home", "Mi");
  move("home/server.db", "minas.db");
  begin("home", "Ju");
  move("home/server.db", "junos.db");
  move("minas.db", "home/server.db");
  goOn("home", "Mi");
  goOn("home", "Ju", "junos.db");
}

// The same profile is a different player on each server. The guest who begins on a.db in between
// must not change whom that server knows as An.
TEST_F(OwnerTest, ServersInTurnNeverOpenSomebodyElsesRestaurant) {
  begin("home", "An", "a.db");
  begin("home", "Bo", "b.db");
  goOn("home", "An", "a.db");
  goOn("home", "Bo", "b.db");
  begin("guest", "Gi", "a.db");
  goOn("home", "An", "a.db");
}

}  // namespace
