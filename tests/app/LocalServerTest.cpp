/*
 * Tests how LocalServer starts, watches and ends the server process, with small shell scripts in
 * the server's place. A script notes its process id and port in the data file, and the tests look
 * that process up in /proc to see whether it lives. They cover a normal end, a program killed
 * while the server runs or is just starting, a restart at the same port, and servers that don't
 * start.
 */
#include "app/LocalServer.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <thread>

#include "app/EndSignals.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/LogLines.h"

namespace app {
namespace {

// A server of a few lines, that notes its process and the port that it was asked for in the data file.
class LocalServerTest : public testing::Test {
 protected:
  // The note is written just when the arguments come as --port, a number, --data and a file. It
  // precedes the test's own lines, so it is there before the script prints that it listens.
  std::string writeServer(const std::string& lines) const {
    const std::string path = folder.path + "server";
    std::ofstream(path) << "#!/bin/sh\n[ \"$1 $3\" = '--port --data' ] && echo $$ $2 > \"$4\"\n" << lines;
    std::filesystem::permissions(path, std::filesystem::perms::owner_all);
    return path;
  }

  std::string dataFile() const { return folder.path + "players.db"; }

  std::pair<pid_t, int> noted() const {
    // Both numbers are 0 as long as there is no note.
    std::pair<pid_t, int> values;
    std::ifstream(dataFile()) >> values.first >> values.second;
    return values;
  }

  // A dead process may still wait for its parent to notice.
  bool serverRuns() const {
    const pid_t process = noted().first;
    std::ifstream file("/proc/" + std::to_string(process) + "/stat");
    std::string status;
    // The third word is the state, as in 812 (sleep) S. This works because the names of these
    // programs hold no spaces. Without such a process the file can't be opened and status stays
    // empty.
    file >> status >> status >> status;
    return process != 0 && !status.empty() && status != "Z";
  }

  engine::TestFolder folder;
};

TEST_F(LocalServerTest, TellsItsAddressAndEndsWithItsObject) {
  // exec keeps the process id, so the noted one is that of the sleep. The words behind "for" are
  // what onlyPlayer gives back.
  const std::string program = writeServer("echo listening on 4711 for 1234567890 5 17\nexec sleep 600\n");
  {
    const LocalServer server(program, {"--data", dataFile()});
    EXPECT_EQ(server.url(), "http://127.0.0.1:4711");
    EXPECT_EQ(server.onlyPlayer(), "1234567890 5 17");
    EXPECT_TRUE(serverRuns());
  }
  // Looked at without waiting: the destructor must have ended the process before it returns.
  EXPECT_FALSE(serverRuns());
}

TEST_F(LocalServerTest, EndsWhenTheProgramIsKilled) {
  const std::string program = writeServer("echo listening on 4711\nexec sleep 600\n");
  int ends[2];
  ASSERT_EQ(pipe(ends), 0);
  // The forked copy plays the game. Its byte in the pipe says that the constructor has returned;
  // SIGKILL then gives no destructor a chance to run.
  const pid_t game = fork();
  if (game == 0) {
    const LocalServer server(program, {"--data", dataFile()});
    (void)!write(ends[1], "!", 1);
    pause();
    _exit(0);
  }
  char started;
  ASSERT_EQ(read(ends[0], &started, 1), 1);
  EXPECT_TRUE(serverRuns());
  kill(game, SIGKILL);
  waitpid(game, nullptr, 0);
  // Nothing reports the server's end to this process, so it looks again every 10 ms, for a minute
  // at most.
  for (int i = 0; i < 6000 && serverRuns(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_FALSE(serverRuns());
}

// The server's process is there then, but not yet the server.
TEST_F(LocalServerTest, EndsWhenTheProgramIsKilledWhileItStartsIt) {
  // No exec this time: the shell has to stay, since its command line holds the data file's path,
  // by which the servers are counted. That of a sleep wouldn't.
  const std::string program = writeServer("echo listening on 4711\nwhile :; do sleep 1; done\n");
  const auto textOf = [](const std::filesystem::path& path) {
    std::ifstream file(path);
    return std::string{std::istreambuf_iterator<char>(file), {}};
  };
  const auto servers = [&] {
    // The path lies in this test's own folder, so servers of other tests don't count. A process
    // that ends meanwhile reads as empty.
    return std::ranges::count_if(std::filesystem::directory_iterator("/proc"), [&](const auto& process) {
      return textOf(process.path() / "cmdline").find(dataFile()) != std::string::npos;
    });
  };
  for (int i = 0; i < 100; ++i) {
    const pid_t game = fork();
    if (game == 0) {
      const EndSignals signals;
      const LocalServer server(program, {"--data", dataFile()});
      pause();
      _exit(0);
    }
    const std::string id = std::to_string(game);
    while (textOf("/proc/" + id + "/task/" + id + "/children").empty()) std::this_thread::yield();
    // From the moment the game has a child, the kill comes 0 to 390 microseconds later, in steps
    // of 10, to hit different points of the start. It spins because a sleep could overshoot such
    // short times.
    const auto moment = std::chrono::steady_clock::now() + std::chrono::microseconds(10 * (i % 40));
    while (std::chrono::steady_clock::now() < moment) std::this_thread::yield();
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
  }
  for (int i = 0; i < 1200 && servers() > 0; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(50));
  EXPECT_EQ(servers(), 0);
}

TEST_F(LocalServerTest, RunsAgainAtTheSameAddressWhenItHasEnded) {
  const engine::LogLines log;
  const std::string program = writeServer("echo listening on 4711\nexec sleep 600\n");
  LocalServer server(program, {"--data", dataFile()});
  // Port 0 was asked for, which leaves the choice to the server. The restart below must ask for
  // 4711, the port that it printed, so that the address stays good.
  const auto [first, any] = noted();
  EXPECT_EQ(any, 0);
  server.keepRunning();
  EXPECT_EQ(noted().first, first) << "was running";

  kill(first, SIGKILL);
  while (serverRuns()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  server.keepRunning();
  EXPECT_TRUE(serverRuns());
  EXPECT_EQ(noted().second, 4711);

  // One that can't start is tried again, but not in every frame, and tells why once.
  writeServer("echo the disk is gone\n");
  // The note is read anew, as the restart has put another process there.
  kill(noted().first, SIGKILL);
  while (serverRuns()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  log.lines().clear();
  // About 2.5 seconds of frames, with one line expected in the log however many attempts fall into
  // them.
  for (int i = 0; i < 250; ++i) {
    server.keepRunning();
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  EXPECT_EQ(log.lines(), std::vector<std::string>{"the game server doesn't start: the disk is gone"});
}

TEST_F(LocalServerTest, SaysWhyThereIsNone) {
  // An empty text means that the server started, and the searches below then fail.
  const auto complaint = [&](const std::string& program) {
    try {
      const LocalServer server(program, {"--data", dataFile()});
      return std::string();
    } catch (const std::runtime_error& error) {
      return std::string(error.what());
    }
  };
  EXPECT_NE(complaint(folder.path + "none").find("doesn't start"), std::string::npos);
  EXPECT_NE(complaint(writeServer("echo the file is broken\n")).find("doesn't start: the file is broken"),
            std::string::npos);
}

}  // namespace
}  // namespace app
