#pragma once

#include <chrono>
#include <condition_variable>
#include <list>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace engine {

// A web server on this machine that does what a test tells it to: answer, fail, be late, hang up half-way.
class Responder {
 public:
  struct Reply {
    std::string bytes;                   // sent as they are; none: nothing is sent
    std::chrono::milliseconds delay{0};  // before the first byte
    bool hangUp = false;                 // afterwards
    bool endless = false;                // the same bytes again and again, until the client has enough
  };

  // By path, with its leading "/". Every other path gets 404.
  explicit Responder(std::map<std::string, Reply> replies);
  ~Responder();
  Responder(const Responder&) = delete;
  Responder& operator=(const Responder&) = delete;

  std::string address(std::string_view path) const;
  // "METHOD PATH BODY" of each request, in the order in which they came.
  std::vector<std::string> requests();

  static std::string answer(int status, std::string_view body);

 private:
  void accept();
  void serve(int socket);
  void pause(std::chrono::milliseconds time);

  const std::map<std::string, Reply> m_replies;
  int m_listener;
  int m_port = 0;
  std::mutex m_mutex;  // for all below
  std::condition_variable m_ending;
  bool m_end = false;
  std::vector<std::string> m_requests;
  std::vector<int> m_sockets;
  std::list<std::thread> m_connections;
  std::thread m_acceptor;
};

}  // namespace engine
