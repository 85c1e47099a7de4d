/*
 * Speaks plain HTTP over sockets of this machine, so that tests can send any bytes, even broken
 * requests, and see what comes back. The functions build on each other: connect, send, read to the
 * end, and split the answer into status and body.
 */
#include "Wire.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

int connectTo(int port) {
  const int socket = ::socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<std::uint16_t>(port));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  // A server that falls silent ends the reading after two minutes instead of holding up the tests
  // for good.
  const timeval patience{120, 0};
  ::setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
  // If no socket could be made, its number is -1 and connecting fails too, so this check covers
  // both.
  if (::connect(socket, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0) {
    ::close(socket);
    throw std::runtime_error("nobody listens on port " + std::to_string(port));
  }
  return socket;
}

int connectAndSend(int port, const std::string& bytes) {
  const int socket = connectTo(port);
  for (std::size_t sent = 0; sent < bytes.size();) {
    // One call may take just a part of the bytes. Without the flag, a server that hangs up early
    // would end the whole test program with a signal.
    const ssize_t count = ::send(socket, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
    if (count <= 0) break;
    sent += static_cast<std::size_t>(count);
  }
  return socket;
}

std::string sendRaw(int port, const std::string& bytes) {
  const int socket = connectAndSend(port, bytes);
  ::shutdown(socket, SHUT_WR);
  std::string answer;
  char buffer[4096];
  for (ssize_t count; (count = ::recv(socket, buffer, sizeof buffer, 0)) > 0;)
    answer.append(buffer, static_cast<std::size_t>(count));
  ::close(socket);
  return answer;
}

Page readPage(const std::string& answer) {
  const std::size_t end = answer.find("\r\n\r\n");
  const std::size_t size = answer.find("Content-Length: ");
  if (end == answer.npos || size == answer.npos) return {};
  // The status follows the nine characters of "HTTP/1.1 ", and the body the four that end the
  // headers.
  Page page{std::stoi(answer.substr(9)), answer.substr(end + 4)};
  // A body cut short is told by its length, and 0 marks it as no whole answer.
  if (page.body.size() != std::stoul(answer.substr(size + 16))) page.status = 0;
  return page;
}

Page post(int port, const std::string& path, const std::string& body, const std::string& headers) {
  return readPage(sendRaw(port, "POST " + path + " HTTP/1.1\r\nHost: localhost\r\n" + headers +
                                    "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body));
}
