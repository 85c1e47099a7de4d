/*
 * Runs the whole program in the test's own process, without a window, and judges it by its exit
 * code, its output and the files in its profile. Most tests go through start(), which adds the
 * common arguments and captures both outputs. Those that need an application of their own call
 * run() with a small Game, whose application reports through pointers into the test. Scripts,
 * device files and profiles all lie in the fixture's folder.
 */
#include "app/Program.h"

#include <gtest/gtest.h>

#include <csignal>
#include <cstring>
#include <fstream>

#include "app/Profile.h"
#include "tests/Folders.h"
#include "tests/app/sample/SampleScene.h"
#include "tests/engine/Fixture.h"

namespace app {
namespace {

// The whole program with the sample restaurant in it.
class ProgramTest : public testing::Test {
 protected:
  // Neither `new` nor `profile` exists at first, so the program has to make both. Each start
  // replaces the texts in out and errors, so they have to be checked before the next one.
  int start(std::vector<std::string> arguments) {
    arguments.insert(arguments.end(), {"--headless", "--profile", folder.path + "new/profile"});
    testing::internal::CaptureStdout();
    testing::internal::CaptureStderr();
    const int code =
        run(arguments, {[] { return std::make_unique<sample::SampleApplication>(); }, sample::assets()});
    out = testing::internal::GetCapturedStdout();
    errors = testing::internal::GetCapturedStderr();
    return code;
  }

  // Naming any server keeps the program from starting its own. Port 1 is one on which nothing is
  // expected to answer.
  static constexpr const char* NOBODY = "http://127.0.0.1:1";

  engine::TestFolder folder;
  std::string out;
  std::string errors;
};

TEST_F(ProgramTest, SampleRestaurantIsPlayedThrough) {
  EXPECT_EQ(start({"--server", NOBODY, "--script", SOURCE_DIR + "/tests/app/sample.play"}), 0) << errors;
  EXPECT_FALSE(std::filesystem::exists(folder.path + "new/profile/server.db"));
}

TEST_F(ProgramTest, StartsAServerOfItsOwnWhenNoneIsNamed) {
  const std::string script = folder.path + "short.play";
  std::ofstream(script) << "frames 1\n";
  const std::string device = folder.path + "device";
  std::ofstream(device) << "defaultKey = OtherKey\n";
  EXPECT_EQ(start({"--script", script, "--device", device}), 0) << errors;
  // The counterpart of the test above: without --server the database of the program's own server
  // appears in the profile.
  EXPECT_TRUE(std::filesystem::exists(folder.path + "new/profile/server.db"));
}

// Takes the first number that chance gives, and ends.
class Dice : public engine::Application {
 public:
  // The number goes out through a pointer because run() makes the application itself and the test
  // never holds it. The int has to outlive the run.
  explicit Dice(int* thrown) : m_thrown(thrown) {}
  bool launched() override {
    *m_thrown = engine::host().random().next();
    engine::host().end();
    return true;
  }

 private:
  int* m_thrown;
};

TEST_F(ProgramTest, EveryStartHasAChanceOfItsOwn) {
  const auto roll = [this](const char* option, const char* value) {
    int thrown = -1;
    const Game game{[&thrown] { return std::make_unique<Dice>(&thrown); }, {}};
    EXPECT_EQ(run({option, value, "--server", NOBODY, "--headless", "--profile", folder.path}, game), 0);
    return thrown;
  };
  // Without --seed the start time decides, and one second more is enough for another number. With
  // the same seed the number repeats.
  EXPECT_NE(roll("--time", "1800000000"), roll("--time", "1800000001"));
  EXPECT_EQ(roll("--seed", "5"), roll("--seed", "5"));
}

TEST_F(ProgramTest, ASecondStartOnTheSameProfileIsRefused) {
  const std::string script = folder.path + "short.play";
  std::ofstream(script) << "frames 1\n";
  {
    // This lock is held by the test's own process, so the refusal has to name getpid(). The end of
    // the block gives the profile free, and the same start then succeeds.
    const Profile first(folder.path + "new/profile");
    EXPECT_EQ(start({"--server", NOBODY, "--script", script}), 1);
    EXPECT_NE(errors.find("already open with the profile " + folder.path + "new/profile (process " +
                          std::to_string(getpid())),
              std::string::npos)
        << errors;
  }
  EXPECT_EQ(start({"--server", NOBODY, "--script", script}), 0) << errors;
}

TEST_F(ProgramTest, ADamagedPlayersFileIsNamed) {
  std::filesystem::create_directories(folder.path + "new/profile");
  // No database begins like this. The start below names no server, so the program has to open the
  // file for its own.
  std::ofstream(folder.path + "new/profile/server.db") << std::string(9999, 'x');
  EXPECT_EQ(start({}), 1);
  EXPECT_NE(errors.find("new/profile/server.db: The file is damaged."), std::string::npos) << errors;
}

// Is ended from outside in its first frame.
class Ended : public engine::Application {
 public:
  Ended(int signal, int* saved) : m_signal(signal), m_saved(saved) {}
  bool launched() override {
    // The signal is handled before raise() returns, so it arrives while the game is still being
    // launched.
    raise(m_signal);
    return true;
  }
  void enterBackground() override { ++*m_saved; }

 private:
  int m_signal;
  int* m_saved;
};

TEST_F(ProgramTest, WhateverEndsItFromOutsideLetsItSave) {
  for (const int signal : {SIGINT, SIGTERM, SIGHUP, SIGPIPE}) {
    SCOPED_TRACE(strsignal(signal));
    // nohup and the background of a script have some ignored, and the program would go on for ever.
    void (*const before)(int) = std::signal(signal, SIG_DFL);
    int saved = 0;
    const Game game{[&] { return std::make_unique<Ended>(signal, &saved); }, {}};
    EXPECT_EQ(run({"--server", NOBODY, "--headless", "--profile", folder.path}, game), 0);
    // Exactly once: a signal must neither skip the saving nor bring it about twice.
    EXPECT_EQ(saved, 1);
    std::signal(signal, before);
  }
}

TEST_F(ProgramTest, ExitCodeAndErrorTellWhatWentWrong) {
  const std::string script = folder.path + "fails.play";
  std::ofstream(script) << "frames 1\nexpect \"Closed\"\n";
  EXPECT_EQ(start({"--server", NOBODY, "--script", script}), 1);
  EXPECT_NE(errors.find("fails.play: line 2: expect \"Closed\": texts in sight: "), std::string::npos)
      << errors;

  EXPECT_EQ(start({"--fast"}), 2);
  EXPECT_NE(errors.find("there is no option --fast"), std::string::npos) << errors;
  EXPECT_EQ(start({"--script", folder.path + "none.play"}), 2);

  EXPECT_EQ(start({"--help"}), 0);
  EXPECT_NE(out.find("--profile DIR"), std::string::npos) << out;
}

}  // namespace
}  // namespace app
