#pragma once

#include <chrono>
#include <string>
#include <string_view>
#include <vector>

#include <sys/types.h>

namespace app {

// The game server that comes with the game, on a free port of this machine. It ends with this object, and
// also when the program is killed. When it ends by itself, it can be started again at the same address.
class LocalServer {
 public:
  // Throws Trouble when the server doesn't start.
  LocalServer(const std::string& executable, std::vector<std::string> arguments);
  ~LocalServer();
  LocalServer(const LocalServer&) = delete;
  LocalServer& operator=(const LocalServer&) = delete;

  std::string url() const { return "http://127.0.0.1:" + std::to_string(m_port); }
  // The number of the only player in the server's file and, behind it, of whoever else has ever been there;
  // empty when nobody plays there, or more than one.
  const std::string& onlyPlayer() const { return m_onlyPlayer; }
  // For every frame: costs next to nothing while the server runs.
  void keepRunning();

 private:
  void start();
  // Takes over what the server says when it is ready: its port and, behind it, its only player.
  bool understands(std::string_view greeting);
  void launch();
  // The next line that the server prints; what came of it when it ends or says nothing for long.
  std::string readLine() const;
  void end();

  std::vector<std::string> m_command;
  unsigned short m_port = 0;  // any that is free, until there is one
  std::string m_onlyPlayer;
  pid_t m_process = -1;
  int m_output = -1;  // stays open, so that the server may go on printing
  std::chrono::steady_clock::time_point m_nextTry;
  std::string m_lastTrouble;
};

}  // namespace app
