#pragma once

#include <chrono>
#include <ctime>
#include <functional>
#include <list>
#include <string>

#include "server/Descriptor.h"

namespace server {

struct HttpRequest {
  std::string method;
  std::string path;   // without the query
  std::string query;  // what follows the question mark
  std::string type;   // of the body, as the client calls it
  std::string body;
  std::time_t date = 0;  // the client's clock; 0 when it doesn't tell
};

struct HttpAnswer {
  int status = 200;
  std::string type = "text/xml; charset=utf-8";
  std::string body;
  std::chrono::milliseconds delay{0};  // how long the answer waits before it goes out
  bool cut = false;                    // hangs up in the middle of the body
};

// Answers HTTP/1.1 on the loopback address, one request a connection. One thread serves all connections, so
// the handler needs no locks; what a connection may take is bounded in bytes and in time.
class HttpServer {
 public:
  using Handler = std::function<HttpAnswer(const HttpRequest&)>;

  // Listens from now on; port 0 takes a free one. Throws std::runtime_error when it can't.
  HttpServer(int port, Handler handler);

  int port() const { return m_port; }
  // Serves until `stop`, or until `parent` reaches its end when one is given.
  void run(int parent = -1);
  // From any thread.
  void stop();

 private:
  using Clock = std::chrono::steady_clock;
  struct Connection {
    enum class Phase { Reading, Waiting, Writing, Draining, Closed };
    Descriptor socket;
    Phase phase = Phase::Reading;
    Clock::time_point until;  // the end of the phase
    Clock::time_point heard;  // when the client last sent or took something
    std::string input;
    std::string output;
    bool continued = false;  // the client asked whether to send the body, and was told to

    // Others who want to come in may take its place then. Who waits for an answer keeps it.
    Clock::time_point mayGoFrom() const;
  };

  void accept();
  Clock::time_point roomFrom() const;  // for one more
  // Closes whoever takes nothing of their answer, or else has been silent for longest.
  void makeRoom();
  void serve(Connection& connection, short events);
  void read(Connection& connection);
  void write(Connection& connection);
  void expire(Connection& connection);
  void answer(Connection& connection, const HttpAnswer& answer);

  Handler m_handler;
  Descriptor m_listener;
  Descriptor m_wakeReader;
  Descriptor m_wakeWriter;
  int m_port = 0;
  std::list<Connection> m_connections;
};

}  // namespace server
