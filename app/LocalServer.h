#pragma once

#include <string>
#include <vector>

#include <sys/types.h>

namespace app {

// The game server that comes with the game, on a free port of this machine. It ends with this object, and
// also when the program is killed.
class LocalServer {
 public:
  // Throws std::runtime_error when the server doesn't start.
  LocalServer(const std::string& executable, std::vector<std::string> arguments);
  ~LocalServer();
  LocalServer(const LocalServer&) = delete;
  LocalServer& operator=(const LocalServer&) = delete;

  const std::string& url() const { return m_url; }

 private:
  void start(std::vector<std::string> command);
  // The first line that the server prints; what came of it when it ends or says nothing for long.
  std::string readFirstLine() const;
  void end();

  pid_t m_process = -1;
  int m_output = -1;  // stays open, so that the server may go on printing
  std::string m_url;
};

}  // namespace app
