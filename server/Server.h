#pragma once

#include <functional>
#include <string>
#include <vector>

#include "server/Faults.h"
#include "server/Game.h"
#include "server/HttpServer.h"

namespace server {

struct ServerSettings {
  int port = 0;                // 0: any that is free
  bool hasControl = false;     // lets POST /control set faults
  bool keepsGameTime = false;  // goes by the clock of whoever asks, and not by `game.clock`
  GameSettings game;
  std::function<void(const std::string&)> log;  // one line for each request; never its values
  bool isQuiet = false;                         // only of what is wrong
};

// The game server on its port. Works on the thread that calls `run`.
class Server {
 public:
  explicit Server(ServerSettings settings);

  int port() const { return m_http.port(); }
  // Who plays here, when it is one alone, and behind that whoever else has ever had an account here; else
  // nobody.
  std::vector<std::int64_t> onlyPlayer();
  bool addFault(const std::string& line) { return m_faults.set(line); }

  // Until `stop`, which any thread may call, or until `parent` reaches its end when one is given.
  void run(int parent = -1) { m_http.run(parent); }
  void stop() { m_http.stop(); }

 private:
  HttpAnswer answer(const HttpRequest& request);
  HttpAnswer play(const HttpRequest& sent);

  ServerSettings m_settings;
  std::time_t m_gameTime = 0;  // of the last request
  HttpServer m_http;           // a port that is taken leaves no new file of players behind
  Game m_game;
  Faults m_faults;
};

}  // namespace server
