/*
 * Gives tests their folders and keeps one test's environment from the next. serverFiles copies the
 * server's data once per process, adapts the starter files in the copy, and removes it when the
 * process ends normally. makeFolder makes that folder and the others, and on its first call clears
 * away what killed test processes left behind. Two constants, set while the program starts, fix
 * the time zone and hook the listener into GoogleTest.
 */
#include "tests/Folders.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <stdlib.h>
#include <unistd.h>

#include <cerrno>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <initializer_list>
#include <mutex>
#include <sstream>
#include <stdexcept>
#include <string_view>
#include <system_error>
#include <utility>
#include <vector>

const std::string SOURCE_DIR = SOURCE_FOLDER;
const std::string BINARY_DIR = BINARY_FOLDER;

namespace {

// Tests run in one time zone everywhere; those about days set others (Zone.h).
[[maybe_unused]] const int ZONE = setenv("TZ", "UTC0", 1);

// What a test sets in the environment ends with it. Else the next one in the same process would find it.
class Environment : public testing::EmptyTestEventListener {
 public:
  void OnTestStart(const testing::TestInfo&) override { m_before = variables(); }
  void OnTestEnd(const testing::TestInfo&) override {
    if (variables() == m_before) return;
    // Emptied first, so that variables which the test added vanish too.
    clearenv();
    for (const std::string& variable : m_before) {
      // The first equals sign ends the name, and the value may hold more of them: A=b=c gives A
      // and b=c.
      const std::size_t equals = variable.find('=');
      setenv(variable.substr(0, equals).c_str(), variable.c_str() + equals + 1, 1);
    }
  }

 private:
  static std::vector<std::string> variables() {
    std::vector<std::string> all;
    // environ itself can be null after clearenv, hence the first condition.
    for (char** variable = environ; variable && *variable; ++variable) all.emplace_back(*variable);
    return all;
  }

  std::vector<std::string> m_before;
};
[[maybe_unused]] const bool RESTORED = [] {
  // GoogleTest owns the listener from here on and deletes it.
  testing::UnitTest::GetInstance()->listeners().Append(new Environment);
  return true;
}();

using Changes = std::initializer_list<std::pair<const char*, const char*>>;

class ServerFiles {
 public:
  ServerFiles() {
    path = makeFolder("serverfiles");
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_DIR + "/server")) {
      // The folder requests holds source code, which a running server doesn't read.
      const bool isData =
          file.path().extension() == ".xml" || (file.is_directory() && file.path().filename() != "requests");
      if (isData)
        std::filesystem::copy(file, std::filesystem::path(path) / file.path().filename(),
                              std::filesystem::copy_options::recursive);
    }
    change("/starter/player.xml",
           {{"<level>1</level>", "<level>1</level><tutorial>-1</tutorial><cafe.tutorial>-1</cafe.tutorial>"},
            {">10000<", ">20000<"}});
    change("/starter/cafe/player.xml", {{"<tutorial>0<", "<tutorial>-1<"}});
    change("/starter/decoInfo.xml", {{R"(<ov i="0" h="3" v="6" d="3"/>)",
                                      R"(<ov i="0" h="3" v="6" d="3"/><ov i="1" h="1" v="6" d="3"/>)"},
                                     {R"(h="4" v="0" d="1" f="2")", R"(h="7" v="4" d="0" f="2")"}});
    change("/starter/chefInfo.xml",
           {{"</ci>", R"(<c i="1" b="0" h="0" f="0" a="0" bs="0," fs="0," hs="0," as="0,"/></ci>)"}});
  }
  ~ServerFiles() { std::filesystem::remove_all(path); }

  std::string path;

 private:
  void change(const char* file, Changes changes) const {
    std::ostringstream read;
    read << std::ifstream(path + file).rdbuf();
    std::string text = read.str();
    for (const auto& [before, after] : changes) {
      // Replaces just the first match, in the text as the earlier pairs left it. A missing pattern
      // throws, so a starter file that was edited since is noticed, not used half adapted.
      const std::size_t place = text.find(before);
      if (place == std::string::npos) throw std::runtime_error(std::string(file) + " has no " + before);
      text.replace(place, std::string(before).size(), after);
    }
    std::ofstream(path + file) << text;
  }
};

}  // namespace

const std::string& serverFiles() {
  // Built at the first call, and once even when threads race for it.
  static const ServerFiles files;
  return files.path;
}

namespace {

constexpr std::string_view OURS = "kelpmoor-tests-";

// Whoever was killed couldn't clear up.
void removeFoldersOfTheDead(const std::filesystem::path& place) {
  std::error_code gone;  // another test may clear away the same
  for (const auto& folder : std::filesystem::directory_iterator(place, gone)) {
    const std::string name = folder.path().filename();
    if (!name.starts_with(OURS)) continue;
    // atoi stops at the dash behind the process id.
    const int process = std::atoi(name.c_str() + OURS.size());
    // Signal 0 only asks whether the process exists. ESRCH alone means dead; with EPERM it lives
    // under another user. Ids below 1 would address groups of processes, so they never get to
    // kill.
    if (process > 0 && kill(process, 0) != 0 && errno == ESRCH) std::filesystem::remove_all(folder, gone);
  }
}

}  // namespace

std::string makeFolder(const std::string& name) {
  constexpr std::uintmax_t enough = 1 << 30;
  const std::filesystem::path memory = "/dev/shm";
  std::error_code none;
  // On an error, space fills in the largest number there is, which would look like plenty of room.
  // So the error has to be checked as well.
  const bool hasRoom = std::filesystem::space(memory, none).available >= enough && !none;
  const std::filesystem::path place = hasRoom ? memory : std::filesystem::temp_directory_path();
  static std::once_flag once;
  std::call_once(once, removeFoldersOfTheDead, place);
  std::string path =
      (place / (std::string(OURS) + std::to_string(getpid()) + "-" + name + "-XXXXXX")).string();
  // mkdtemp writes over the six X in path itself, which then holds the real name.
  if (!mkdtemp(path.data())) throw std::runtime_error("no folder for " + name);
  return path;
}
