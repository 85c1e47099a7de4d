/*
 * Runs the game server as a child process and learns its port from the first line it prints. start
 * launches it and reads that line; when the line isn't a greeting, the child is ended and Trouble
 * thrown. keepRunning looks after the child and starts it again through the same path, asking for
 * the port that m_port has kept, so that the address can stay the same.
 */
#include "app/LocalServer.h"

#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <string_view>
#include <thread>
#include <utility>

#include "app/Text.h"
#include "app/Trouble.h"
#include "engine/system/Log.h"

namespace app {

namespace {

using Time = std::chrono::steady_clock;

constexpr auto START_TIME = std::chrono::seconds(10);
constexpr auto RETRY_TIME = std::chrono::seconds(1);
constexpr auto END_TIME = std::chrono::seconds(3);
constexpr std::string_view GREETING = "listening on ";
constexpr std::string_view FOR_PLAYER = " for ";

}  // namespace

LocalServer::LocalServer(const std::string& executable, std::vector<std::string> arguments)
    : m_command(std::move(arguments)) {
  m_command.insert(m_command.begin(), executable);
  start();
}

LocalServer::~LocalServer() {
  end();
}

void LocalServer::keepRunning() {
  // waitpid gives 0 while the child runs. Once it has reaped the child, the number must be
  // forgotten, or end() could signal another process that has got it since.
  if (m_process > 0 && waitpid(m_process, nullptr, WNOHANG) == 0) return;
  m_process = -1;
  if (Time::now() < m_nextTry) return;
  m_nextTry = Time::now() + RETRY_TIME;
  try {
    start();
    m_lastTrouble.clear();
    engine::log("The game server had ended; it runs again");
  } catch (const Trouble& trouble) {
    // The same failure may come back with each try, so it is logged only when its text changes.
    if (m_lastTrouble != trouble.what()) engine::log("%s", trouble.what());
    m_lastTrouble = trouble.what();
  }
}

void LocalServer::start() {
  launch();
  const std::string line = readLine();
  if (understands(line)) return;
  const std::string korean = line.empty() ? "" : readLine();
  // The constructor may be the caller, and when it throws, no destructor runs, so the child has to
  // end here.
  end();
  throw Trouble("the game server doesn't start" + (line.empty() ? "" : ": " + line),
                "게임 서버를 시작할 수 없습니다" + (korean.empty() ? "" : ": " + korean));
}

bool LocalServer::understands(std::string_view greeting) {
  if (!greeting.starts_with(GREETING)) return false;
  greeting.remove_prefix(GREETING.size());
  // "listening on 40123 for 7" gives port 40123 and player 7; without " for " the whole rest is
  // the port and the player stays empty.
  const std::size_t player = greeting.find(FOR_PLAYER);
  const auto port = toNumber<unsigned short>(greeting.substr(0, player));
  if (!port || *port == 0) return false;
  m_port = *port;
  m_onlyPlayer = player == greeting.npos ? "" : greeting.substr(player + FOR_PLAYER.size());
  return true;
}

void LocalServer::launch() {
  end();
  std::vector<std::string> command = m_command;
  command.insert(command.begin() + 1, {"--port", std::to_string(m_port)});
  std::vector<char*> words;
  for (std::string& word : command) words.push_back(word.data());
  words.push_back(nullptr);

  int ends[2];
  if (pipe2(ends, O_CLOEXEC) != 0)
    throw Trouble("there is no pipe for the game server", "게임 서버와 연결할 수 없습니다");
  const pid_t parent = getpid();
  m_process = fork();
  if (m_process == 0) {
    // The signal comes when the program dies; it may have died before this line. Until the server has taken
    // this process over, it must not be the game that hears of it, and goes on.
    signal(SIGTERM, SIG_DFL);
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    if (getppid() != parent) _exit(1);
    // Ctrl+C in a terminal and its end are for the game alone, which then still saves here.
    setsid();
    // The copy made by dup2 lacks O_CLOEXEC and outlives execv; the pipe's own two ends don't.
    dup2(ends[1], STDOUT_FILENO);
    execv(words[0], words.data());
    _exit(127);
  }
  // With this end still open here, read would never see the end of the output when the server
  // dies.
  close(ends[1]);
  m_output = ends[0];
}

std::string LocalServer::readLine() const {
  std::string line;
  const auto deadline = Time::now() + START_TIME;
  while (true) {
    const auto left = std::chrono::duration_cast<std::chrono::milliseconds>(deadline - Time::now()).count();
    pollfd wanted{m_output, POLLIN, 0};
    char letter;
    // One letter at a time, so that what follows the line stays in the pipe for the next call.
    if (left <= 0 || poll(&wanted, 1, static_cast<int>(left)) <= 0 || read(m_output, &letter, 1) != 1)
      return line;
    if (letter == '\n') return line;
    line += letter;
  }
}

void LocalServer::end() {
  if (m_process > 0) {
    kill(m_process, SIGTERM);
    const auto deadline = Time::now() + END_TIME;
    while (waitpid(m_process, nullptr, WNOHANG) == 0) {
      if (Time::now() > deadline) kill(m_process, SIGKILL);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    m_process = -1;
  }
  if (m_output >= 0) close(m_output);
  m_output = -1;
}

}  // namespace app
