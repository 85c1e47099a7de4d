/*
 * Serves prepared HTTP replies on the loopback address and notes what was asked. One thread
 * accepts connections and starts another for each, which reads requests, looks up the reply by
 * path and sends it. The mutex guards the sockets, the noted requests and the flag for the end,
 * while the replies stay as they were given. The destructor wakes and joins every thread before it
 * closes a socket.
 */
#include "tests/engine/Responder.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <cstdlib>

namespace engine {

namespace {

// One request with its body; false when the client has gone.
bool readRequest(int socket, std::string& buffer, std::string& request, std::string& body) {
  // Bytes may come in any pieces, so it goes on receiving until the head and its whole body are
  // there. What follows them stays in the buffer for the next call.
  for (;;) {
    const std::size_t headEnd = buffer.find("\r\n\r\n");
    if (headEnd != std::string::npos) {
      const std::size_t length = buffer.find("Content-Length: ");
      // The header counts just if it stands within the head. If it is missing, `find` gives the
      // largest number there is, so the body is taken as empty. The 16 is the length of
      // "Content-Length: ".
      const std::size_t bodySize = length < headEnd ? std::strtoul(&buffer[length + 16], nullptr, 10) : 0;
      if (buffer.size() >= headEnd + 4 + bodySize) {
        request = buffer.substr(0, buffer.find(" HTTP/"));
        body = buffer.substr(headEnd + 4, bodySize);
        buffer.erase(0, headEnd + 4 + bodySize);
        return true;
      }
    }
    std::array<char, 4096> piece{};
    const ssize_t count = ::recv(socket, piece.data(), piece.size(), 0);
    if (count <= 0) return false;
    buffer.append(piece.data(), static_cast<std::size_t>(count));
  }
}

}  // namespace

Responder::Responder(std::map<std::string, Reply> replies)
    : m_replies(std::move(replies)), m_listener(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  sockaddr_in place{};
  place.sin_family = AF_INET;
  place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof(place);
  auto* address = reinterpret_cast<sockaddr*>(&place);
  // The port is still 0 here, which lets the system choose a free one; it is read back below.
  if (::bind(m_listener, address, size) != 0 || ::listen(m_listener, 16) != 0) std::abort();
  ::getsockname(m_listener, address, &size);
  m_port = ntohs(place.sin_port);
  m_acceptor = std::thread([this] { accept(); });
}

Responder::~Responder() {
  {
    const std::scoped_lock lock(m_mutex);
    m_end = true;
    // Shutting a socket down ends a `recv` or `send` its thread is waiting in. Closing must wait
    // for the joins, or the number could be given to another socket while still in use.
    for (const int socket : m_sockets) ::shutdown(socket, SHUT_RDWR);
  }
  m_ending.notify_all();
  ::shutdown(m_listener, SHUT_RDWR);
  // The acceptor goes first, as it adds to `m_connections`; after this the list no longer changes.
  m_acceptor.join();
  for (std::thread& connection : m_connections) connection.join();
  for (const int socket : m_sockets) ::close(socket);
  ::close(m_listener);
}

std::string Responder::address(std::string_view path) const {
  return "http://127.0.0.1:" + std::to_string(m_port) + std::string(path);
}

std::vector<std::string> Responder::requests() {
  const std::scoped_lock lock(m_mutex);
  return m_requests;
}

std::string Responder::answer(int status, std::string_view body) {
  return "HTTP/1.1 " + std::to_string(status) + " Said So\r\nContent-Length: " + std::to_string(body.size()) +
         "\r\n\r\n" + std::string(body);
}

void Responder::accept() {
  for (;;) {
    const int socket = ::accept4(m_listener, nullptr, nullptr, SOCK_CLOEXEC);
    if (socket < 0) return;
    const std::scoped_lock lock(m_mutex);
    // Noted before the check, so a client that comes during the end is closed too, though no
    // thread serves it.
    m_sockets.push_back(socket);
    if (m_end) return;
    m_connections.emplace_back([this, socket] { serve(socket); });
  }
}

void Responder::serve(int socket) {
  std::string buffer;
  std::string request;
  std::string body;
  while (readRequest(socket, buffer, request, body)) {
    {
      const std::scoped_lock lock(m_mutex);
      // A request without a body keeps the space at its end, as in "GET /3 ".
      m_requests.push_back(std::string(request).append(" ").append(body));
    }
    // Looks for the part after the method, so "GET /3" finds "/3". Unknown paths get a 404.
    const auto found = m_replies.find(request.substr(request.find(' ') + 1));
    const Reply reply = found == m_replies.end() ? Reply{answer(404, "")} : found->second;
    pause(reply.delay);
    // Sends once, or for an endless reply until sending fails, as it does when the client leaves
    // or the destructor shuts the socket.
    while (::send(socket, reply.bytes.data(), reply.bytes.size(), MSG_NOSIGNAL) >= 0 && reply.endless) {
    }
    if (reply.hangUp) {
      ::shutdown(socket, SHUT_RDWR);
      return;
    }
  }
}

void Responder::pause(std::chrono::milliseconds time) {
  std::unique_lock lock(m_mutex);
  // Waits the full delay unless the end comes first. The wait gives up the mutex, so other
  // connections go on meanwhile.
  m_ending.wait_for(lock, time, [this] { return m_end; });
}

}  // namespace engine
