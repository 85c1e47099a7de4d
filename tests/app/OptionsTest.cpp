/*
 * Checks how a command line becomes Options: an option wins over the device file, the locale
 * variables decide the language, each wrong argument gets a complaint of its own, and the profile
 * folder has a default. Good arguments go straight to readOptions, wrong ones through a helper
 * that turns the thrown UsageError into its text. The device files are written into the fixture's
 * folder. Two tests change the environment of the process and don't put it back, so a test that
 * depends on those variables has to set them itself.
 */
#include "app/Options.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <fstream>

#include "tests/engine/Fixture.h"

namespace app {
namespace {

using Arguments = std::vector<std::string>;

// An empty result means that the arguments were accepted. An exception of another kind passes
// through and fails the test.
std::string complaint(const Arguments& arguments) {
  try {
    readOptions(arguments);
    return "";
  } catch (const UsageError& error) {
    return error.what();
  }
}

class OptionsTest : public testing::Test {
 protected:
  std::string write(const std::string& name, const std::string& content) {
    std::ofstream(folder.path + name) << content;
    return folder.path + name;
  }

  engine::TestFolder folder;
};

TEST_F(OptionsTest, WhatIsAskedForIsWhatCounts) {
  // One file with all that the reader has to put up with: a comment, no blanks around the sign, a
  // Windows line end, an empty line, an indented line, and a second `=` that belongs to the value.
  const std::string device = write("device", "# the phone\nversion = 1.4.2\nlang=ko\r\n\n  model = a = b \n");
  const Options options =
      readOptions({"--size", "2400x1080", "--headless", "--lang", "en", "--device", device, "--server",
                   "http://localhost:80/", "--time", "1700000000.5", "--seed", "7", "--profile", "here"});
  EXPECT_EQ(options.frame, (engine::Size{2400, 1080}));
  EXPECT_TRUE(options.headless);
  EXPECT_EQ(options.time, 1700000000.5);
  EXPECT_EQ(options.seed, 7U);
  EXPECT_EQ(options.profile, "here");
  // What an option says rules over the file, whatever comes first.
  EXPECT_EQ(options.device, (std::map<std::string, std::string>{{"lang", "en"},
                                                                {"langAsked", "yes"},
                                                                {"model", "a = b"},
                                                                {"server", "http://localhost:80"},
                                                                {"version", "1.4.2"}}));
}

TEST_F(OptionsTest, TheDesktopSaysWhatItSpeaks) {
  // LANGUAGE is asked first, as a list in which the first known language counts, then LC_ALL,
  // LC_MESSAGES and LANG. The C locale overrules even LANGUAGE, and kok is another language that
  // merely begins like ko.
  const struct {
    const char *all, *messages, *lang, *language, *spoken;
  } cases[] = {
      {"", "", "ko_KR.UTF-8", "", "ko"},
      {"", "ko", "en_US.UTF-8", "", "ko"},
      {"C", "ko_KR", "ko_KR", "ko", "en"},
      {"", "", "kok_IN.UTF-8", "", "en"},
      {"", "", "", "", "en"},
      {"ko_KR@x", "en", "en", "", "ko"},
      {"", "", "en_US.UTF-8", "de:ko_KR:en", "ko"},
      {"", "", "ko_KR.UTF-8", "en", "en"},
  };
  for (const auto& desktop : cases) {
    // An empty variable counts like one that isn't set, so the rows needn't unset anything.
    setenv("LC_ALL", desktop.all, 1);
    setenv("LC_MESSAGES", desktop.messages, 1);
    setenv("LANG", desktop.lang, 1);
    setenv("LANGUAGE", desktop.language, 1);
    EXPECT_EQ(desktopLanguage(), desktop.spoken)
        << desktop.all << " " << desktop.messages << " " << desktop.lang << " " << desktop.language;
  }
}

TEST_F(OptionsTest, WrongOnesSayWhatIsWrong) {
  struct Case {
    Arguments arguments;
    std::string complaint;
  };
  const Case cases[] = {
      {{"--fast"}, "there is no option --fast"},
      {{"shop"}, "there is no option shop"},
      {{"--size"}, "--size wants WIDTHxHEIGHT"},
      {{"--size", "1080"}, "not `1080`"},
      {{"--size", "0x720"}, "not `0x720`"},
      {{"--size", "-5x720"}, "not `-5x720`"},
      {{"--size", "1080x720x2"}, "not `1080x720x2`"},
      {{"--size", "99999x99999"}, "up to 8192x8192"},
      {{"--lang", "fr"}, "--lang wants ko or en, not `fr`"},
      {{"--time", "noon"}, "--time wants seconds since 1970, not `noon`"},
      {{"--time", "nan"}, "not `nan`"},
      {{"--seed", "-1"}, "--seed wants a whole number"},
      {{"--server", "localhost:80"}, "--server wants an address"},
      {{"--server", "http://"}, "--server wants an address"},
      {{"--server", "http://a b"}, "--server wants an address"},
      {{"--device", folder.path}, "can't read the file"},
      {{"--device", folder.path + "none"}, "can't read the file"},
      {{"--device", write("bad", "lang = ko\n\nversion\n")}, "bad:3: wants `name = value`, not `version`"},
  };
  for (const Case& given : cases) {
    EXPECT_NE(complaint(given.arguments).find(given.complaint), std::string::npos)
        << given.complaint << "\nbut got: " << complaint(given.arguments);
  }
}

TEST_F(OptionsTest, ProfileFollowsTheDesktopsRules) {
  setenv("HOME", "/home/mina", 1);
  unsetenv("XDG_DATA_HOME");
  EXPECT_EQ(readOptions({}).profile, "/home/mina/.local/share/kelpmoor");
  // A relative path in this variable is ignored, as the desktop's rules want it, so HOME still
  // decides.
  setenv("XDG_DATA_HOME", "not/absolute", 1);
  EXPECT_EQ(readOptions({}).profile, "/home/mina/.local/share/kelpmoor");
  setenv("XDG_DATA_HOME", "/data", 1);
  EXPECT_EQ(readOptions({}).profile, "/data/kelpmoor");
  unsetenv("XDG_DATA_HOME");
  unsetenv("HOME");
  // With neither variable there is no default left, and the complaint has to name the option that
  // helps.
  EXPECT_NE(complaint({}).find("--profile"), std::string::npos);
}

}  // namespace
}  // namespace app
