#include "app/LocalServer.h"

#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <stdexcept>
#include <string_view>
#include <thread>
#include <utility>

#include "app/Text.h"

namespace app {

namespace {

using Time = std::chrono::steady_clock;

constexpr auto START_TIME = std::chrono::seconds(10);
constexpr auto END_TIME = std::chrono::seconds(3);
constexpr std::string_view GREETING = "listening on ";

}  // namespace

LocalServer::LocalServer(const std::string& executable, std::vector<std::string> arguments) {
  arguments.insert(arguments.begin(), {executable, "--port", "0"});
  start(std::move(arguments));
  const std::string line = readFirstLine();
  const auto port =
      line.starts_with(GREETING) ? toNumber<unsigned short>(line.substr(GREETING.size())) : std::nullopt;
  if (!port || *port == 0) {
    end();
    throw std::runtime_error("the game server " + executable + " doesn't start" +
                             (line.empty() ? "" : ": " + line));
  }
  m_url = "http://127.0.0.1:" + std::to_string(*port);
}

LocalServer::~LocalServer() {
  end();
}

void LocalServer::start(std::vector<std::string> command) {
  std::vector<char*> words;
  for (std::string& word : command) words.push_back(word.data());
  words.push_back(nullptr);

  int ends[2];
  if (pipe2(ends, O_CLOEXEC) != 0) throw std::runtime_error("no pipe for the game server");
  const pid_t parent = getpid();
  m_process = fork();
  if (m_process == 0) {
    // The signal comes when the program dies; it may have died before this line.
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    if (getppid() != parent) _exit(1);
    // Ctrl+C in a terminal is for the game alone, which then still saves here.
    setpgid(0, 0);
    dup2(ends[1], STDOUT_FILENO);
    execv(words[0], words.data());
    _exit(127);
  }
  close(ends[1]);
  m_output = ends[0];
}

std::string LocalServer::readFirstLine() const {
  std::string line;
  const auto deadline = Time::now() + START_TIME;
  while (true) {
    const auto left = std::chrono::duration_cast<std::chrono::milliseconds>(deadline - Time::now()).count();
    pollfd wanted{m_output, POLLIN, 0};
    char letter;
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
